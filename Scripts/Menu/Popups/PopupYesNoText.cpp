/*
 * Builds a yes/no dialog around a longer text. The text is made first, a height is estimated from
 * it, and the text is then fitted into that height before headline, text and buttons are arranged.
 */
#include "Scripts/Menu/Popups/PopupYesNoText.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/Menu/Popups/PopupClass.h"

const ComponentClass<PopupYesNoText> PopupYesNoText::registered = ComponentClass<PopupYesNoText>("PopupYesNoText").Base<PopupYesNo>();
static const PopupClass<PopupYesNoText> dialog(&PopupYesNoText::Create);

Popup* PopupYesNoText::Create(const PopupQueue::PopupYesNoTextParameters& parameters)
{
    constexpr float kWidth = 1.25f * DEFAULT_SIZE.x;
    constexpr float kScale = 0.1f;
    auto* popup = NewDialog<PopupYesNoText>();
    TextBox* text = CreateDescription(parameters.Text);
    // About as many lines as it will have, so that long texts get a higher dialog.
    const float lines = text->renderedWidth() * kScale / DEFAULT_SIZE.x * ScreenData::densityScale() * Config::GetAvailableScreenHeight(true);
    // The estimate from the width counts as one line at least. An estimate of 2.6 and a line count
    // of 3 give 0.25 * 5.6 = 1.4.
    const float height = 0.25f * (std::max(1.f, lines) + static_cast<float>(text->lineCount()));
    FitTextBoxInSpace(*text, DEFAULT_SIZE.x, height, kScale);
    popup->Arrange(kWidth, { GetHeadline(parameters.Title), { text->object()->parent(), height }, popup->GetButtons(kWidth, parameters) });
    return popup;
}

PopupOK::Row PopupYesNoText::GetButtons(float width, PopupQueue::PopupYesNoParameters parameters)
{
    // The base class gets a callback that does nothing in place of an empty one. The parameters
    // are a copy, so the caller's stay as they are.
    if (!parameters.CallbackConfirm)
        parameters.CallbackConfirm = [] {};
    return PopupYesNo::GetButtons(width, parameters);
}
