#include "Scripts/Shop/ResourceShop/GemsModul.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Scripts/Localization/Language.h"

const ComponentClass<GemsModul> GemsModul::registered = ComponentClass<GemsModul>("GemsModul")
    .Base<FlexGridModule>()
    .Field("buttonSize", &GemsModul::buttonSize)
    .Field("buttonText", &GemsModul::buttonText)
    .Field("buttonColor", &GemsModul::buttonColor)
    .Field("buttonMaterial", &GemsModul::buttonMaterial)
    .Field("roomAtRight", &GemsModul::roomAtRight);

void GemsModul::InitModule()
{
    SceneObject& root = *CreateRoot();
    AddButtonComponents(root, buttonSize, {}, [this] {
        if (CanProcessInputs())
            OnClicked();
    });
    AddBox(root, buttonSize, 0.3f, {}, buttonColor);
    AddText(root, "Label", kzutil::Language::Get(buttonText), buttonMaterial, { buttonSize.x - 0.3f - roomAtRight, 0.5f * buttonSize.y },
        { -roomAtRight / 2, 0, -0.2f });
}
