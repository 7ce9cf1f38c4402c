/*
 * Turns raw presses into claims and keeps feeding whoever holds one. Each frame starts new presses
 * first, then updates the handlers in mClaimedHandler, then looks at the developer and back keys,
 * and that order matters because a later step relies on what an earlier one left. Fingers and
 * mouse buttons share one path, BeginPress, while a pad goes by what its cursor highlights or by
 * the shop's own selection. The search under a point asks the interface camera before the game
 * camera, so the world is reached only where the interface has nothing to say. Block counters
 * switch off single devices without touching the others.
 */
#include "Scripts/Interact/InputMaster.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/RefList.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Platform/Input.h"
#include "Engine/Platform/Pads.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/Fingertip.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/IBackButtonReceiver.h"
#include "Scripts/Interact/InputArea.h"
#include "Scripts/Interact/InputCollider.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/MoveCamera.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Interact/ObjectHighlightHandler.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/Popups/InputPreventer.h"
#include "Scripts/OnScreen/OnScreenWindowManager.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"

#include <algorithm>
#include <cmath>
#include <optional>

const ComponentClass<InputMaster> InputMaster::registered = ComponentClass<InputMaster>("InputMaster")
    .Field("fallbackInputHandler", &InputMaster::fallbackInputHandler)
    .Order(UpdateStep::kInput);

namespace
{
// Length of the rays cast in this code; a collider farther from the camera isn't found by these
// searches.
constexpr float kReach = 100;

uint32_t TouchedLayers()
{
    // Built on the first call and kept, so the layer names are looked up once and not for each
    // ray.
    static const uint32_t layers = Layers::Mask({ "RaycastOnly", "UI", "Clouds" });
    return layers;
}

template <class T> void DropDead(std::vector<Ref<T>>& list)
{
    std::erase_if(list, [](const Ref<T>& one) { return !one; });
}

// A handler on the collider's own object comes before the one that an InputCollider refers to.
// Null when there is neither, which callers have to expect: scenery on these layers may have no
// handler.
InputHandler* HandlerOf(const Collider& collider)
{
    InputHandler* own = collider.Get<InputHandler>();
    return own ? own : InputMaster::GetHandlerFromInputCollider(collider);
}

bool IsInsideArea(InputHandler& handler, const Hit& hit)
{
    // The tag lets a collider count in full even if its handler has an area. Without an area the
    // whole collider counts as well.
    if (hit.collider->object()->tag() == "IgnoreInputArea")
        return true;
    const InputArea* area = handler.GetInputArea();
    return !area || area->IsAreaHit(hit.point);
}
}

static bool AreDeveloperWindowsOnPad()
{
    const OnScreenWindowManager* windows = OnScreenWindowManager::instance();
    return windows && windows->GamePadInput();
}

void InputMaster::Start()
{
    GamePadController::Init();
}

// Blocked devices start no new presses here, but FeedClaimedHandlers still runs and tells each
// handler which devices it may read.
void InputMaster::Update()
{
    if (!IsTouchInputBlocked())
        UpdateTouches();
    if (!IsMouseInputBlocked())
        UpdateMouse();
    // Runs even while pads are blocked; only the presses that UpdatePads would start are left out.
    GamePadController::UpdateGamePads();
    if (!IsGamePadInputBlocked())
        UpdatePads();
    // Once a frame is enough for the list, but whoever reads CurrentlyActiveInputHandlers in
    // between must still test each entry for null.
    DropDead(_currentlyActiveInputHandlers);
    const bool wasAtDeveloperWindows = AreDeveloperWindowsOnPad();          // the press that hides them isn't "back"
    // Comes after the new presses, so a handler that one of them put into mClaimedHandler gets its
    // first UpdateInputs in this same frame.
    FeedClaimedHandlers();
    if (!HandleCheatKey() && !wasAtDeveloperWindows)
        UpdateBackKey();
}

// ---------------------------------------------------------------- New presses

void InputMaster::UpdateTouches()
{
    // Collected with |=, which doesn't stop at the first true: two fingers that land in the same
    // frame both get their BeginPress.
    bool touched = false;
    for (const Touch& touch : Input::Touches())
        if (touch.phase == TouchPhase::kBegan)
            touched |= BeginPress(
                touch.position, true, [&](InputHandler& handler) { handler.ClaimTouch(touch); }, [&](InputHandler& handler) { handler.HitTouch(touch.fingerId); });
    // The player has turned to the screen, so the pads go to rest. A press that BeginPress refuses
    // leaves them active.
    if (touched)
        DeactivateGamePads();
}

// A device with fingers moves the mouse along with them.
void InputMaster::UpdateMouse()
{
    if (!Input::MousePresent() || !Input::Touches().empty())
        return;
    bool clicked = false;
    for (int button = 0; button < 3; ++button)
        if (Input::ButtonDown(button))
            clicked |= BeginPress(
                Input::MousePosition(), false, [&](InputHandler& handler) { handler.ClaimMouseInput(button); },
                [&](InputHandler& handler) { handler.HitMouseInput(button); });
    if (clicked)
        DeactivateGamePads();
}

// False for a press beside the picture, where a window of another shape is black, on the banner or on a developer
// window: it isn't the game's.
bool InputMaster::BeginPress(Vector2 position, bool isFinger, const InputAction& claim, const InputAction& hit)
{
    const bool isBeside = position.x < 0 || position.x > static_cast<float>(Screen::Width()) || position.y < 0;
    // The available share is measured from the lower edge: with a height of 1000 and a share of
    // 0.9, a press at y = 900 or above is refused.
    if (isBeside || position.y >= static_cast<float>(Screen::Height()) * Config::GetAvailableScreenHeight(true))
        return false;
    if (const OnScreenWindowManager* windows = OnScreenWindowManager::instance(); windows && windows->InputIsOnWindow(position))
        return false;
    // HitTargets also returns null after it has told a listener through 'hit'. The fallback then
    // claims the press as well, so a drag that begins on a listener can still be the camera's.
    if (InputHandler* target = HitTargets(position, hit, false, false, isFinger))
        claim(*target);
    else if (InputHandler* fallback = GetFallbackInputHandler(); fallback && (!TimeScaleHandler::IsPaused() || fallback->ContinueOnPause()))
        claim(*fallback);
    // True even if nobody took the press: it was on the game's picture, and that alone is what the
    // callers use to put the pads to rest.
    return true;
}

void InputMaster::UpdatePads()
{
    // Walks a copy, so a press that changes which pads are active can't upset the loop.
    for (GamePadDevice* pad : std::vector<GamePadDevice*>(GamePadController::GetActiveGamePads()))
    {
        const InputHandler* holder = pad->GetClaimee();
        if (!holder || !pad->GetButtonDown(GamePadButton::kButtonA))
            continue;
        // The holder decides what button A means. A cursor that is already occupied starts no
        // second press, and a pad held by any other kind of handler gets none from here.
        if (holder == pad->GetCursorInputHandler())
            pad->IsOccupied() ? void() : PressPad(*pad);
        else if (As<ShopGamePadInputHandler>(holder))
            PressPadInShop(*pad);
    }
}

void InputMaster::PressPad(GamePadDevice& pad)
{
    const int index = pad.GetIndex();
    CursorInputHandler* cursor = pad.GetCursorInputHandler();
    const ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler();
    const auto hit = [&](InputHandler& handler) { handler.HitControllerInput(index); };
    // The highlight is what the player sees framed, so it's asked before the point under the
    // cursor.
    InputHandler* target = highlights ? highlights->GetHighlightedObject(cursor) : nullptr;
    if (!target)
    {
        // With onlyHit set, nothing is claimed here: only a listener under the cursor hears of the
        // press, and something that would claim keeps it from listeners behind it.
        HitTargets(pad.GetCursorScreenPosition(false), hit, true, false);
        return;
    }
    // A highlighted handler that doesn't want to claim is just told, and the cursor keeps the pad.
    if (!target->WantsToClaim())
        return hit(*target);
    cursor->GiveInputsToHandler(*target);
}

void InputMaster::PressPadInShop(GamePadDevice& pad)
{
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    if (!shop || !shop->mShopGamePadInputHandler)
        return;
    // Looks at the interface only and passes no 'hit', so a listener there isn't told of the
    // press.
    InputHandler* target = HitTargets(shop->mShopGamePadInputHandler->GetHighlightedScreenPosition(), {}, false, true);
    if (!target)
        return;
    // The target is known before the shop's handler lets go; with no target the pad would
    // otherwise be left without a holder. The end methods are skipped, since this is a handover
    // and not a finished input.
    pad.GetClaimee()->ReleaseAllInputs(false);
    target->ClaimControllerInput(pad.GetIndex());
}

void InputMaster::DeactivateGamePads()
{
    for (GamePadDevice* pad : std::vector<GamePadDevice*>(GamePadController::GetActiveGamePads()))
        pad->SetIsActive(false);
}

// ---------------------------------------------------------------- Who lies under a point

InputHandler* InputMaster::HitTargets(Vector2 screenpos, const InputAction& hit, bool onlyHit, bool onlyHud, bool isFinger)
{
    // None when nothing at all lies there.
    const auto search = [&](const Ray& ray) -> std::optional<InputHandler*> {
        // The search has three outcomes: an empty optional means go on looking, a null pointer
        // means something lies here but nothing takes the press, and a handler takes it. Mixing up
        // the first two would let presses through the interface.
        InputHandler* best = nullptr;
        InputHandler* touched = nullptr;
        FindTargets(ray, screenpos, best, touched);
        if (best)
            return onlyHit ? nullptr : best;
        if (!touched)
            return {};
        // Some callers pass {} for 'hit', and calling an empty std::function throws.
        if (hit)
            hit(*touched);
        return onlyHit ? touched : nullptr;
    };
    if (const Camera* interface = GlobalGameObjects::UICamera())
    {
        // The interface is searched first, and any answer from it, even null, ends the matter
        // before the world is looked at.
        const auto found = search(interface->ScreenRay(screenpos));
        // What lies behind a dialog's buttons is no answer yet.
        const auto* backdrop = found ? As<InputPreventer>(*found) : nullptr;
        // A finger gets its slack if the interface is empty there or shows only a backdrop. In the
        // second case a small target must outrank that backdrop, so that nothing behind the dialog
        // is picked.
        if (isFinger && (!found || backdrop))
            if (InputHandler* small = FindSmallTarget(*interface, screenpos, backdrop ? backdrop->GetPriority() : 0); small && small->WantsToClaim())
            {
                // A display before the pasture leaves what is seen beside it to the finger that is right there.
                InputHandler* seen = !found && !onlyHud && small->Get<MoveCamera>() ? HitTargets(screenpos, {}, false, false) : nullptr;
                // The inner call can't search for small targets again, as isFinger is false there,
                // and tells no listener, as its 'hit' is empty.
                return seen ? seen : small;
            }
        if (found)
            return *found;
    }
    const Camera* game = Camera::Game();
    if (onlyHud || !game)
        return nullptr;
    const Ray ray = game->ScreenRay(screenpos);
    // Replaces the whole search in the world, but comes after the interface, which stays usable.
    if (HasExclusiveHandler())
        return HitExclusiveHandler(ray);
    // Anything right under the finger, even a listener, rules out the search beside it. Mouse and
    // pad never get that search.
    if (const auto found = search(ray); found || !isFinger)
        return found.value_or(nullptr);
    InputHandler* small = FindSmallTarget(*game, screenpos, 0);
    if (!small || small->WantsToClaim())
        return small;
    if (hit)
        hit(*small);
    return nullptr;
}

// A handler that already holds an input takes no second press, and during a pause only those that
// continue then are open to one.
static bool CanBePressed(InputHandler& handler) { return !handler.HasUserInput() && (!TimeScaleHandler::IsPaused() || handler.ContinueOnPause()); }

// The nearest one: between two of them the border runs in the middle.
InputHandler* InputMaster::FindSmallTarget(const Camera& camera, Vector2 finger, float priority)
{
    constexpr int kDirections = 12;
    // Rays go out on two rings of 12, one every 30 degrees. If Fingertip::Pixels() is 80, reach is
    // 40 and the rings lie at 20 and 40 pixels; i = 1 and i = 13 point the same way on the inner
    // and the outer ring.
    const float reach = Fingertip::Pixels() / 2;
    InputHandler* nearest = nullptr;
    // The rays only gather candidates; the limit is on the distance from the finger itself, here
    // the full Fingertip::Pixels().
    float shortest = 2 * reach;
    for (int i = 0; i < 2 * kDirections; ++i)
    {
        const float angle = 2 * Maths::kPi * static_cast<float>(i) / kDirections;
        const Vector2 beside = finger + Vector2(std::cos(angle), std::sin(angle)) * (i < kDirections ? reach / 2 : reach);
        for (const Hit& hit : Physics::RayAll(camera.ScreenRay(beside), kReach, TouchedLayers()))
        {
            InputHandler* handler = HandlerOf(*hit.collider);
            // Not greater than but equal is refused too: with a priority of 0 given, a handler
            // worth 0 is never found beside the finger.
            if (!handler || handler->GetPriority() <= priority || !CanBePressed(*handler) || !IsInsideArea(*handler, hit))
                continue;
            // Several rays may hit the same collider. The strict comparison keeps the first of
            // equals, so repeats change nothing.
            if (const auto distance = Fingertip::DistanceTo(*hit.collider, finger); distance && *distance < shortest)
            {
                nearest = handler;
                shortest = *distance;
            }
        }
    }
    return nearest;
}

// Both results must come in as null: they are written only when something fits, and bestInput is
// tested along the way. Both may be set at the end, if a listener was met before a claimer, so the
// caller has to look at bestInput first.
void InputMaster::FindTargets(const Ray& ray, Vector2 screenpos, InputHandler*& bestInput, InputHandler*& hitInput) const
{
    InputHandler* top = nullptr;
    float topPriority = 0;
    float bestScore = 0;
    float hitScore = 0;
    for (const Hit& hit : Physics::RayAll(ray, kReach, TouchedLayers()))
    {
        InputHandler* handler = HandlerOf(*hit.collider);
        if (!handler || !CanBePressed(*handler) || !IsInsideArea(*handler, hit))
            continue;
        if (handler->WantsToClaim())
        {
            // Kept apart from the score: this remembers the highest claimer by priority alone, for
            // the check after the loop.
            if (handler->GetPriority() > topPriority)
            {
                top = handler;
                topPriority = handler->GetPriority();
            }
            if (const float score = handler->GetPrioritizedInputValue(screenpos); score > bestScore)
            {
                bestInput = handler;
                bestScore = score;
                continue;
            }
        }
        // Near things weigh more: priority 10 at distance 20 gives 0.5 and loses to priority 4 at
        // distance 5, which gives 0.8. A claimer that didn't raise the best score gets here too,
        // and counts only while there is no bestInput.
        const float value = handler->GetPriority() / hit.distance;
        if (!bestInput && value > hitScore)
        {
            hitInput = handler;
            hitScore = value;
        }
    }
    // The interface always wins over what lies behind it, even where it is worth nothing.
    const float bestPriority = bestInput ? bestInput->GetPriority() : 0;
    // A claimer of interface rank with a score of 0 thus replaces a better scored one of lower
    // rank. If the best is itself of interface rank, its score stands, even against a higher
    // priority.
    if (topPriority >= InputHandler::PRIORITY_HUD_DEFAULT && bestPriority < InputHandler::PRIORITY_HUD_DEFAULT)
        bestInput = top;
}

// Needs mExclusiveHandler to be set, which HitTargets checks. Other colliders in front don't hide
// the handler, because all hits are walked until one belongs to it; that first one decides whether
// the point is inside its area.
InputHandler* InputMaster::HitExclusiveHandler(const Ray& ray) const
{
    static const uint32_t mask = ~Layers::Mask({ "ColorZone" });
    if (mExclusiveHandler->HasUserInput())
        return nullptr;
    for (const Hit& hit : Physics::RayAll(ray, kReach, mask))
        if (HandlerOf(*hit.collider) == mExclusiveHandler || hit.collider->object() == mExclusiveHandler->object())
            return IsInsideArea(*mExclusiveHandler, hit) ? mExclusiveHandler.get() : nullptr;
    return nullptr;
}

InputHandler* InputMaster::GetHandlerFromInputCollider(const Collider& collider)
{
    const InputCollider* stand = collider.Get<InputCollider>();
    return stand ? stand->handler.get() : nullptr;
}

float InputMaster::MouseWheel()
{
    const OnScreenWindowManager* windows = OnScreenWindowManager::instance();
    const bool isGames = Input::MousePresent() && !(windows && windows->InputIsOnWindow(Input::MousePosition()));
    return isGames ? Input::Axis("Mouse ScrollWheel") : 0;
}

// ---------------------------------------------------------------- Who holds what

void InputMaster::RegisterInputHandler(InputHandler* handler) { AddOnce(_currentlyActiveInputHandlers, handler); }
// Leaves mClaimedHandler alone, so an input that the handler holds goes on being fed.
void InputMaster::RemoveInputHandler(InputHandler* handler) { std::erase(_currentlyActiveInputHandlers, handler); }
void InputMaster::ClaimInputHandler(InputHandler* handler) { AddOnce(mClaimedHandler, handler); }

void InputMaster::FeedClaimedHandlers()
{
    // Handlers that join meanwhile get their turn in the next frame.
    for (size_t i = 0, count = mClaimedHandler.size(); i < count; ++i)
        if (InputHandler* handler = mClaimedHandler[i])
            handler->UpdateInputs(!IsTouchInputBlocked(), !IsMouseInputBlocked(), !IsGamePadInputBlocked());
    // Entries leave the list only here, after the loop. Handlers may claim or let go during
    // UpdateInputs without shifting the indices, and the loop goes by index because a claim can
    // make the vector move its storage.
    std::erase_if(mClaimedHandler, [](const Ref<InputHandler>& handler) { return !handler || !handler->HasUserInput(); });
}

// Goes from the newest to the oldest, so handlers that join during a release aren't visited. The
// entries themselves stay until FeedClaimedHandlers next clears them out.
void InputMaster::ReleaseAllInputs(bool callInputEndMethods)
{
    for (size_t i = mClaimedHandler.size(); i-- > 0;)
        if (InputHandler* handler = mClaimedHandler[i])
            handler->ReleaseAllInputs(callInputEndMethods);
}

// A pad's cursor and the shop's pad handler hold their pad just to move about. They don't count as
// activity, except for a cursor that has an interact module.
bool InputMaster::HasActiveInputs() const
{
    return std::any_of(mClaimedHandler.begin(), mClaimedHandler.end(), [](const Ref<InputHandler>& handler) {
        const auto* cursor = As<CursorInputHandler>(handler.get());
        return handler && handler->HasUserInput() && !As<ShopGamePadInputHandler>(handler.get()) && (!cursor || cursor->HasInteractModule());
    });
}

// Looked up on first use and then kept. Stays null if no object is set or it carries no
// ModularInputHandler, so callers must check.
ModularInputHandler* InputMaster::GetFallbackInputHandler()
{
    if (!mFallbackInputHandler && fallbackInputHandler)
        mFallbackInputHandler = fallbackInputHandler->Get<ModularInputHandler>();
    return mFallbackInputHandler;
}

void InputMaster::SetExclusiveHandler(InputHandler* handler) { mExclusiveHandler = handler; }
bool InputMaster::HasExclusiveHandler() const { return mExclusiveHandler != nullptr; }

// ---------------------------------------------------------------- Blocks

static void Count(int& requests, bool block) { requests = std::max(requests + (block ? 1 : -1), 0); }

// The counter rises and falls by one but stops at 0: two blocks need two unblocks, and a surplus
// unblock can't drop it to -1, where it would swallow the next block.
void InputMaster::BlockTouchInput(bool block) { Count(mBlockTouchInputCount, block); }
void InputMaster::BlockMouseInput(bool block) { Count(mBlockMouseInputCount, block); }

void InputMaster::BlockAllInputs(bool block)
{
    BlockTouchInput(block);
    BlockMouseInput(block);
    BlockGamePadInput(block);
}

// A block also acts on what is already held: handlers on the UI layer are released without their
// end methods, the others with them.
void InputMaster::BlockGamePadInput(bool block)
{
    const bool wasBlocked = IsGamePadInputBlocked();
    Count(mBlockGamePadInputCount, block);
    if (!block)
        return wasBlocked ? GivePadsBack() : void();
    // Nothing is clicked, but what the player holds on the pasture is let go: it would hang in the air for ever.
    for (size_t i = mClaimedHandler.size(); i-- > 0;)
        if (InputHandler* handler = mClaimedHandler[i]; handler && handler->GetClaimedGamepadIndex() < 0)
            handler->ReleaseAllInputs(handler->object()->layer() != LayerID::UI);
    for (GamePadDevice* pad : GamePadController::GetActiveGamePads())
        pad->SetCursorBlocked(true);
}

void InputMaster::GivePadsBack()
{
    for (GamePadDevice* pad : std::vector<GamePadDevice*>(GamePadController::GetActiveGamePads()))
    {
        pad->SetCursorBlocked(false);
        pad->GiveToOwner();
    }
}

// ---------------------------------------------------------------- The back key

void InputMaster::AddBackButtonReceiver(IBackButtonReceiver* receiver) { AddOnce(mBackButtonReceiver, receiver); }
void InputMaster::RemoveBackButtonReceiver(IBackButtonReceiver* receiver) { std::erase(mBackButtonReceiver, receiver); }

// In development builds the right stick, pressed, hands the pad to the developer windows and back. While they have
// it, "back" is theirs too.
bool InputMaster::HandleCheatKey()
{
    OnScreenWindowManager* windows = OnScreenWindowManager::instance();
    if (!windows || !Engine::options().development)
        return false;
    // Any active pad may switch, and several sticks pressed in one frame still switch only once.
    const std::vector<GamePadDevice*> pads = GamePadController::GetActiveGamePads();
    if (std::any_of(pads.begin(), pads.end(), [](GamePadDevice* pad) { return pad->GetButtonDown(GamePadButton::kButtonPushAnalogRight); }))
    {
        windows->SetGamePadInput(!windows->GamePadInput());
        // Toggles the windows only if they disagree with the new state. If a key has already shown
        // the main window and the pad now takes over, both are true and the window stays open.
        if (windows->IsMainWindowShown() != windows->GamePadInput())        // a key may have opened it
            windows->GamepadInputToggleWindows();
    }
    // The state after the switch, so the press that hands the pad over already keeps UpdateBackKey
    // from running.
    return windows->GamePadInput();
}

void InputMaster::UpdateBackKey()
{
    // Escape counts even while pads are blocked; button B doesn't.
    bool pressed = Input::KeyDown(KeyCode::kEscape);
    if (!IsGamePadInputBlocked())
        for (GamePadDevice* pad : std::vector<GamePadDevice*>(GamePadController::GetActiveGamePads()))
            pressed |= pad->GetButtonDown(GamePadButton::kButtonB);
    if (!pressed)
        return;
    // The comparison below dereferences each receiver, so dead ones have to go first.
    DropDead(mBackButtonReceiver);
    // Priorities change while a receiver waits: the cursor's, for one.
    const auto first = std::max_element(mBackButtonReceiver.begin(), mBackButtonReceiver.end(),
        [](const auto& a, const auto& b) { return a->GetBackButtonPriority() < b->GetBackButtonPriority(); });
    // Exactly one receiver gets the press. Among equal priorities max_element picks the first,
    // which is the one added earliest. The shop and the settings have their turn only when no
    // receiver is left.
    if (first != mBackButtonReceiver.end())
        return (*first)->OnBackButtonPressed();
    if (ShopHud* shop = GlobalGameObjects::ShopHud(); shop && shop->shopVisible)
        return shop->CloseShop();
    OnBackKeyFallback();
}

void InputMaster::OnBackKeyFallback()
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    MainMenuController* menu = GlobalGameObjects::MainMenuController();
    // Does nothing during a transition between states. The first argument tells the settings
    // whether they are opened from the menu.
    if (menu && states && states->GetState() != StateHandler::State::Transition)
        menu->OpenSettingsMenu(states->GetState() == StateHandler::State::Menu, false);
}
