/*
 * Keeps a list of what one owner has asked of the game around it, so that the same requests can be
 * undone later. Take notes a hold and has Apply put it into effect; GiveBack empties the list and
 * runs Apply the other way for what was on it. Apply turns a hold into a call on the scene object
 * concerned, through Tell, which skips objects that aren't there.
 */
#include "Scripts/Menu/Popups/PopupHolds.h"

#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenshotDisplay.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Menu/PauseButtonController.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Sheep/Flock/FlockSizeDisplay.h"
#include "Scripts/Shop/DiscountManager.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

#include <type_traits>
#include <utility>

using Scene = GlobalGameObjects;
using Hold = PopupHolds::Hold;

// The scene may lack any of them.
template <class T, class... Taken> static void Tell(T* (*find)(), void (T::*call)(Taken...), std::type_identity_t<Taken>... values)
{
    // The argument types come from the method pointer alone, as type_identity_t keeps the values
    // out of deduction; the values are then converted to fit.
    if (T* thing = find())
        (thing->*call)(values...);
}

static void StopTime(bool stop)
{
    // Time is asked for through static calls, so it stops and starts even in a scene without a
    // camera controller.
    stop ? TimeScaleHandler::RequestStop() : TimeScaleHandler::RequestStart();
    using enum CameraController::CameraState;
    Tell(&Scene::CameraController, &CameraController::SetState, stop ? kBlockUserInputs : kDefault);
}

// 'take' asks for it, otherwise it is given back.
static void Apply(Hold hold, bool take)
{
    // There is no default: a new Hold without a case here would be noted by Take and yet change
    // nothing.
    switch (hold)
    {
    case Hold::kTimeStands:
        return StopTime(take);
    case Hold::kMessagesWait:
        return Tell(&Scene::MessageSystem, take ? &MessageSystem::Pause : &MessageSystem::Unpause);
    case Hold::kShopAway:
        // The flag says "into the screen", so it is the opposite of 'take'; the experience display
        // below is asked the other way round and gets 'take' as it is.
        return Tell(&Scene::ShopHud, &ShopHud::MoveShopIntoScreen, !take);
    case Hold::kExperienceAway:
        return Tell(&Scene::ExperienceDisplay, &ExperienceDisplay::MoveOutOfScreen, take);
    case Hold::kBookAway:
        return Tell(&Scene::AdventureDisplay, take ? &AdventureDisplay::DisableAdventureDisplay : &AdventureDisplay::EnableAdventureDisplay);
    case Hold::kFlockSizeAway:
        return Tell(&Scene::FlockSizeDisplay, take ? &FlockSizeDisplay::DisableFlocksizeDisplay : &FlockSizeDisplay::EnableFlocksizeDisplay);
    case Hold::kPauseButtonAway:
        return Tell(&Scene::PauseButtonController, take ? &PauseButtonController::DisablePauseButton : &PauseButtonController::EnablePauseButton);
    case Hold::kPhotoButtonAway:
        return Tell(&Scene::ScreenshotDisplay, take ? &ScreenshotDisplay::DisableButton : &ScreenshotDisplay::EnableButton);
    case Hold::kResourcesAway:
        return Tell(&Scene::ResourceDisplay, take ? &ResourceDisplay::HideAllResources : &ResourceDisplay::UnhideResources);
    case Hold::kResourcesShown:
        // One method wants a bool and the other nothing, so their pointers have different types
        // and the choice must be made between two whole calls.
        return take ? Tell(&Scene::ResourceDisplay, &ResourceDisplay::ShowAllResources, true)
                    : Tell(&Scene::ResourceDisplay, &ResourceDisplay::ReleaseAllResources);
    case Hold::kDiscountWaits:
        return Tell(&Scene::DiscountManager, &DiscountManager::UpdateDiscountTimer, !take);
    }
}

void PopupHolds::Take(Hold hold)
{
    // The same hold taken twice stands in the list twice, and is given back twice.
    mTaken.push_back(hold);
    Apply(hold, true);
}

void PopupHolds::GiveBack()
{
    // The list is emptied before the first call, so a second GiveBack finds nothing to do. Holds
    // go back in the order they were taken.
    for (const Hold hold : std::exchange(mTaken, {}))
        Apply(hold, false);
}
