/*
 * Builds the yes-or-no question about analytics from a headline, a text and a row of buttons, with
 * a link to the privacy policy added to that row. GetButtons extends the inherited row, and Create
 * stacks the parts with Arrange.
 */
#include "Scripts/Menu/Popups/PopupGoogleAnalytics.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupInfo.h"

const ComponentClass<PopupGoogleAnalytics> PopupGoogleAnalytics::registered =
    ComponentClass<PopupGoogleAnalytics>("PopupGoogleAnalytics").Base<PopupYesNoText>();
static const PopupClass<PopupGoogleAnalytics> dialog(&PopupGoogleAnalytics::Create);

Popup* PopupGoogleAnalytics::Create(const PopupQueue::PopupGoogleAnalyticsParameters& parameters)
{
    constexpr float kWidth = 2;
    auto* popup = NewDialog<PopupGoogleAnalytics>();
    TextBox* text = CreateDescription(parameters.Text);
    // Has to come before Arrange, which is given the height of the fitted text.
    FitTextBoxInSpace(*text, 1.6f, 0.7f, 0.1f);
    popup->Arrange(kWidth, { GetHeadline(parameters.Title), { text->object()->parent(), text->renderedHeight() }, popup->GetButtons(kWidth, parameters) });
    // The only dialog that is as large on every screen.
    popup->transform()->setLocalScale(Vector3::one());
    PlaceInMidOfScreen(*popup->object(), false);
    return popup;
}

// The way to the privacy policy lies between no and yes.
PopupOK::Row PopupGoogleAnalytics::GetButtons(float width, const PopupQueue::PopupYesNoParameters& parameters)
{
    const Row row = PopupYesNoText::GetButtons(width, parameters);
    // Measured by the row's height: a row 0.2 high gets a link of 0.7 by 0.15.
    SceneObject* policy = PopupInfo::CreatePrivacyPolicyButton({ 3.5f * row.height, 0.75f * row.height }, 0.85f);
    // As a child of the row, the link moves along when Arrange places it.
    policy->SetParent(row.object, Keep::Local);
    policy->transform()->setLocalPosition({ 0, 0, -1 });
    return row;
}
