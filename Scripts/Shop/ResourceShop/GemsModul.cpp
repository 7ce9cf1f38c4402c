#include "Scripts/Shop/ResourceShop/GemsModul.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

const ComponentClass<GemsModul> GemsModul::registered = ComponentClass<GemsModul>("GemsModul")
    .Base<FlexGridModule>()
    .Field("buttonSize", &GemsModul::buttonSize)
    .Field("buttonHeightOffset", &GemsModul::buttonHeightOffset)
    .Field("buttonText", &GemsModul::buttonText)
    .Field("buttonColor", &GemsModul::buttonColor)
    .Field("buttonMaterial", &GemsModul::buttonMaterial)
    .Field("roomAtRight", &GemsModul::roomAtRight)
    .Field("background", &GemsModul::background)
    .Field("height", &GemsModul::height)
    .Field("heightOffset", &GemsModul::heightOffset)
    .Field("maxTextSize", &GemsModul::maxTextSize)
    .Field("textHeightOffset", &GemsModul::textHeightOffset)
    .Field("spinnerSprite", &GemsModul::spinnerSprite);

void GemsModul::InitModule()
{
    SceneObject& root = *CreateRoot();
    const Vector2 middle = { 0, buttonHeightOffset };
    AddButtonComponents(root, background ? Vector2(GridWidth, GridHeight) : buttonSize, background ? Vector2() : middle, [this] {
        if (CanProcessInputs())
            OnClicked();
    });
    if (background)
        CreateBackground(root);
    mButton = AddBox(root, buttonSize, 0.3f, { middle, -0.1f }, buttonColor);
    AddText(root, "Label", kzutil::Language::Get(buttonText), buttonMaterial, { buttonSize.x - 0.3f - roomAtRight, 0.5f * buttonSize.y },
        { -roomAtRight / 2, middle.y, -0.2f });
}

void GemsModul::CreateBackground(SceneObject& root)
{
    mBackground = AddPicture(root, "Background", background, height, { 0, heightOffset, 0 });
    if (const std::string title = GetTitle(); !title.empty())
        mParent->AddBehindTitle(*AddText(root, "Title", title, mParent->TitleMaterial, maxTextSize, { 0, heightOffset + textHeightOffset, -0.25f }));
    mSpinner = AddPicture(root, "Spinner", spinnerSprite, 0.35f * GridWidth, { 0, heightOffset, -0.3f });
    mSpinner->object()->setActive(false);
}

void GemsModul::SetWaiting(bool isWaiting)
{
    if (!mBackground)
        return;
    mBackground->material()->setShader(ShaderID::Desaturate());
    mBackground->material()->Set(ShaderID::Saturation, isWaiting ? 0.f : 1.f);
    mButton->SetColor(isWaiting ? Extensions::Grayscale(buttonColor) : buttonColor);
    mSpinner->object()->setActive(isWaiting);
}

void GemsModul::Update()
{
    constexpr float kDegreesPerSecond = -180;
    if (mSpinner && mSpinner->object()->active())
        mSpinner->transform()->Rotate(Vector3::forward(), kDegreesPerSecond * RealTimesystem::RealDeltaTime());
}
