/*
 * Passes the text box's present material to BitmapManager at the start, which swaps it for the
 * mapped one and sets the font.
 */
#include "Scripts/Localization/LocalizedCCText.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Localization/BitmapManager.h"

const ComponentClass<LocalizedCCText> LocalizedCCText::registered = ComponentClass<LocalizedCCText>("LocalizedCCText");

void LocalizedCCText::Start()
{
    // No own copy: the material stays shared.
    if (auto* text = Get<TextBox>())
        BitmapManager::SetupMaterial(text, text->sharedMaterial(), false);
}
