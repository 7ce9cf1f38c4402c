/*
 * Creates the gem quest's offer as a thin layer over PopupChallengeBase, which receives the
 * parameters and the analytics view to report.
 */
#include "Scripts/Menu/Popups/PopupGemChallenge.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"

const ComponentClass<PopupGemChallenge> PopupGemChallenge::registered = ComponentClass<PopupGemChallenge>("PopupGemChallenge").Base<PopupChallengeBase>();
static const PopupClass<PopupGemChallenge> dialog(&PopupGemChallenge::Create);

Popup* PopupGemChallenge::Create(const PopupQueue::PopupGemChallengeParameters& parameters)
{
    auto* popup = SceneObject::Create("Popup_Challenge")->Add<PopupGemChallenge>();
    // The base must be named, because this class's own static Create hides the inherited one.
    popup->PopupChallengeBase::Create(parameters, GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_SPECIAL_QUEST_POPUP, {});
    return popup;
}
