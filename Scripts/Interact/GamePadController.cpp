/*
 * Keeps slot 0 filled with a recognised pad, decides each frame whether that pad is awake, and
 * lets its cursor gather pickups. Init builds the slots, listens for pads that come and go, and
 * takes one that is already plugged in. UpdateGamePads then reads the hardware, puts the pad to
 * sleep or wakes it, attracts pickups and gathers the button bits, in that order. The waking
 * itself happens in GamePadDevice, which enters and leaves the list of active pads through this
 * class. Reset undoes the state but leaves the slots in memory.
 */
#include "Scripts/Interact/GamePadController.h"

#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Platform/Pads.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/CollectableInputHandler.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/TextOnlyMessage.h"

#include <algorithm>

static const ResetHook resetting(ResetHook::Order::kGamePadController, &GamePadController::Reset);
static const FrameHook ending(Engine::Part::kStop, 0, &GamePadController::Reset);

std::vector<std::unique_ptr<GamePadDevice>> GamePadController::sGamePads;
// Borrowed pointers into sGamePads, which owns the slots. Reset has to empty this list before Init
// destroys the slots it points to.
std::vector<GamePadDevice*> GamePadController::sActiveGamePads;
bool GamePadController::sIsInitialized = false;
int GamePadController::mCurrentlyPressedButtons = 0;
std::vector<Ref<CollectableInputHandler>> GamePadController::mCollectableObjects;

static EventToken sAttached = 0;
static EventToken sDetached = 0;

void GamePadController::Init()
{
    // A second call before Reset changes nothing; otherwise both callbacks would be subscribed
    // twice and their first tokens lost.
    if (std::exchange(sIsInitialized, true))
        return;
    Pads::SetUp();
    sGamePads.clear();
    for (int i = 0; i < MAX_CONTROLLERS; ++i)
        sGamePads.push_back(std::make_unique<GamePadDevice>(i));
    // The slots must exist by now, since both callbacks look for slot 0.
    sAttached = Pads::OnAttached().Add(&GamePadController::OnDeviceConnected);
    sDetached = Pads::OnDetached().Add(&GamePadController::OnDeviceDisconnected);
    // No device given: a pad that was plugged in before the start is taken without a banner.
    CheckForActiveGamepads(nullptr);
}

// The slots stay until the next start: somebody may be reading one of them right now.
void GamePadController::Reset()
{
    sIsInitialized = false;
    sActiveGamePads.clear();
    mCollectableObjects.clear();
    mCurrentlyPressedButtons = 0;
    Pads::OnAttached().Remove(sAttached);
    Pads::OnDetached().Remove(sDetached);
}

GamePadDevice* GamePadController::GetGamePad(int index)
{
    // After Reset this gives null even though the slots still exist, so callers have to check the
    // result at any time.
    const bool exists = sIsInitialized && index >= 0 && index < static_cast<int>(sGamePads.size());
    return exists ? sGamePads[static_cast<size_t>(index)].get() : nullptr;
}

void GamePadController::AddActiveGamePad(GamePadDevice* pad)
{
    if (std::find(sActiveGamePads.begin(), sActiveGamePads.end(), pad) == sActiveGamePads.end())
        sActiveGamePads.push_back(pad);
}

void GamePadController::RemoveActiveGamePad(GamePadDevice* pad) { std::erase(sActiveGamePads, pad); }

// ---------------------------------------------------------------- Coming and going

// Only the latest news: a pad that is back isn't reported missing when the banner's turn comes.
static void Tell(const char* key)
{
    static Ref<TextOnlyMessage> told;
    const std::string text = kzutil::Language::Get(key);
    // The message exists but its object isn't active yet, so its turn is still to come and its
    // text can be swapped. A banner that is already showing keeps its text, and the news gets a
    // message of its own.
    const bool isWaiting = told && !told->object()->active();
    if (isWaiting)
        told->MessageText = text;
    else if (MessageSystem* messages = GlobalGameObjects::MessageSystem())
        told = messages->ShowMessage<TextOnlyMessage>(text);
}

void GamePadController::CheckForActiveGamepads(const std::shared_ptr<Pad>& device)
{
    GamePadDevice* slot = GetGamePad(0);
    for (const std::shared_ptr<Pad>& found : Pads::Devices())
    {
        // Tested again on each pass: once a pad has been attached, the next pass ends the search,
        // so the first suitable pad wins. A pad plugged in while the slot is taken changes
        // nothing.
        if (!slot || slot->HasDeviceAttached())
            return;
        if (!found->isRecognised() || (device && device != found))
            continue;
        slot->AttachDevice(found);
        slot->SetIsActive(true);
        if (device)                             // the player plugged it in just now
            Tell("T_MESSAGE_CONTROLLER_CONNECTED");
    }
}

void GamePadController::OnDeviceDisconnected(const std::shared_ptr<Pad>& device)
{
    GamePadDevice* slot = GetGamePad(0);
    // Pads that aren't in the slot may go without any effect on the holder, the cursor or the
    // banner.
    if (!slot || !device || slot->GetInputDevice() != device)
        return;
    // Right now: the next pad may come in this very frame, and would never let go of what it doesn't hold.
    if (InputHandler* holder = slot->GetClaimee())
        holder->ReleaseControllerInput(slot->GetIndex());
    slot->SetIsActive(false);
    slot->DetachDevice();
    Tell("T_MESSAGE_CONTROLLER_DISCONNECTED");
    // Another pad that was there all along takes over as soon as it's used.
    const auto other = std::ranges::find_if(Pads::Devices(), [](const std::shared_ptr<Pad>& pad) { return pad->isRecognised(); });
    // It is attached but not made active, so UpdateGamePads wakes it on its first button or stick
    // movement.
    if (other != Pads::Devices().end())
        slot->AttachDevice(*other);
}

// ---------------------------------------------------------------- What the cursor picks up

void GamePadController::AddCollectable(CollectableInputHandler* collectable) { mCollectableObjects.emplace_back(collectable); }

void GamePadController::RemoveCollectable(CollectableInputHandler* collectable)
{
    // Empty references are swept out along with the one that is asked for.
    std::erase_if(mCollectableObjects, [=](const Ref<CollectableInputHandler>& one) { return !one || one == collectable; });
}

// Not while the cursor is hidden behind a dialog or the shop.
void GamePadController::AttractPickups(GamePadDevice& pad)
{
    constexpr float kReach = 1.2f;
    constexpr float kTouch = 0.2f;
    const InputHandler* holder = pad.GetClaimee();
    // The cursor itself may hold the pad, or something outside the UI layer. With no holder at
    // all, nothing is attracted.
    if (!holder || (holder != pad.GetCursorInputHandler() && holder->object()->layer() == LayerID::UI) || TimeScaleHandler::IsPaused())
        return;
    const Vector2 cursor = pad.GetCursorScreenPosition(true);
    // Counted by index because the list may grow inside the loop, which would invalidate
    // iterators.
    for (size_t i = 0; i < mCollectableObjects.size(); ++i)     // one that is picked up may bring others
    {
        CollectableInputHandler* pickup = mCollectableObjects[i];
        if (!pickup || !pickup->isActiveAndEnabled() || pickup->object()->isParked() || !pickup->WantsToClaim())
            continue;
        const Vector3 place = pickup->transform()->position();
        // The cursor is projected onto the pickup's own depth, so the distance is measured within
        // that plane. At 0.15 the pickup is collected, at 0.8 it moves closer if it can be
        // attracted, at 1.5 it stays where it is.
        const float distance = (Helper::ProjectScreenToWorldPositionWithFixedZ(cursor, place.z) - place).magnitude();
        if (distance < kTouch)
            pickup->CollectWithGamepad(pad);
        else if (distance < kReach && pickup->CanBeAttracted())
            pickup->MoveTowards(pad);
    }
}

// ---------------------------------------------------------------- Each frame

void GamePadController::UpdateGamePads()
{
    Pads::Update();
    // Cleared before the early returns, so a missing or sleeping pad leaves no old bits behind.
    mCurrentlyPressedButtons = 0;
    GamePadDevice* pad = GetGamePad(0);
    if (!pad)
        return;
    const StateHandler* states = GlobalGameObjects::StateHandler();
    const bool isPlaying = states && states->GetState() == StateHandler::State::Game;
    // A pad that holds something stays active, however long the player thinks.
    const bool isFree = !pad->IsClaimed() || pad->IsClaimedBy(pad->GetCursorInputHandler());
    // The order of the tests matters: the idle time runs just while the pad is active and the game
    // is being played, but it does run while something is held. isFree comes last and merely keeps
    // the pad from falling asleep.
    if (pad->IsActive() && isPlaying && pad->UpdateLastInputTime() && isFree)
        pad->SetIsActive(false);
    // Comes after the sleep test, so a pad whose stick is pushed at that moment is awake again in
    // the same frame, with its idle time back at zero.
    if (!pad->IsActive() && (pad->GetAnyButtonPressed() || pad->GetAnyAxisMoved()))
        pad->SetIsActive(true);
    if (!pad->IsActive())
        return;
    if (isPlaying)
        AttractPickups(*pad);
    // The bits add up: A and the right shoulder together give 1 + 32 = 33. Stick clicks are left
    // out of this mask.
    for (GamePadButton button : { GamePadButton::kButtonA, GamePadButton::kButtonB, GamePadButton::kButtonX, GamePadButton::kButtonY,
             GamePadButton::kButtonLeftShoulderUpper, GamePadButton::kButtonRightShoulderUpper })
        if (pad->GetButton(button))
            mCurrentlyPressedButtons |= static_cast<int>(button);
}
