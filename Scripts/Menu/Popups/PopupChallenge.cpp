/*
 * Signs the challenge dialog in with the queue and builds it from its parameters; layout, texts
 * and buttons come from the base class.
 */
#include "Scripts/Menu/Popups/PopupChallenge.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"

const ComponentClass<PopupChallenge> PopupChallenge::registered = ComponentClass<PopupChallenge>("PopupChallenge").Base<PopupChallengeBase>();
static const PopupClass<PopupChallenge> dialog(&PopupChallenge::Create);

Popup* PopupChallenge::Create(const PopupQueue::PopupChallengeParameters& parameters)
{
    auto* popup = SceneObject::Create("Popup_Challenge")->Add<PopupChallenge>();
    // The static Create here hides the base's one, hence the qualified name.
    popup->PopupChallengeBase::Create(parameters, GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_QUEST_POPUP, parameters.CallbackRemove);
    return popup;
}
