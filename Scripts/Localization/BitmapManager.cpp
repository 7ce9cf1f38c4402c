#include "Scripts/Localization/BitmapManager.h"

#include "Engine/Graphics/Material.h"
#include "Engine/Text/TextBox.h"

void BitmapManager::SetupMaterial(TextBox* text, Material* material, bool createInstance)
{
    if (!text || !material)
        return;
    text->setSharedMaterial(material);
    if (createInstance)
        text->material();
}
