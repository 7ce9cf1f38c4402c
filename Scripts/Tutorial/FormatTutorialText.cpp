/*
 * Centres the rows once at the start: it measures from the left edge of the picture to the end of
 * the longest text, and moves the whole object by the middle of that.
 */
#include "Scripts/Tutorial/FormatTutorialText.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Localization/LocalizeText.h"

#include <algorithm>

const ComponentClass<FormatTutorialText> FormatTutorialText::registered = ComponentClass<FormatTutorialText>("FormatTutorialText")
    .Field("tutorialTexts", &FormatTutorialText::tutorialTexts)
    .Field("lowestSprite", &FormatTutorialText::lowestSprite);

void FormatTutorialText::Start()
{
    if (!lowestSprite)
        return;
    const auto place = [](const Transform& part, float x) { return part.localPosition().x + x * part.localScale().x; };
    const Bounds picture = lowestSprite->localBounds();
    const float left = place(*lowestSprite->transform(), picture.center.x - picture.extents.x);
    float right = 0;
    for (const Ref<LocalizeText>& text : tutorialTexts)
    {
        if (!text)
            continue;
        // Has to come before the measuring, as the bounds depend on the words in the player's
        // language.
        text->Localize();
        const Bounds words = text->ccText() ? text->ccText()->meshBounds() : Bounds();
        right = std::max(right, place(*text->transform(), words.center.x + words.extents.x));
    }
    // From -3 to 5 the middle is 1, so the object moves 1 to the left.
    transform()->setLocalPosition(transform()->localPosition() - Vector3((left + right) / 2, 0, 0));
}
