/*
 * Replaces a text box's key by its translation, once, and scales the object down if that is too
 * wide.
 */
#include "Scripts/Localization/LocalizeText.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Localization/Language.h"

const ComponentClass<LocalizeText> LocalizeText::registered = ComponentClass<LocalizeText>("LocalizeText");

void LocalizeText::Localize()
{
    // A second run would look up the translation as a key.
    if (std::exchange(mLocalized, true))
        return;
    mCCText = Get<TextBox>();
    if (!mCCText)
        return;
    mCCText->setText(kzutil::Language::Get(mCCText->text()));
    const float width = mCCText->meshBounds().size().x;
    // A box 4 wide with a text of 5 is scaled by 0.8.
    if (mCCText->width() < width)
        transform()->setLocalScale(transform()->localScale() * (mCCText->width() / width));
}
