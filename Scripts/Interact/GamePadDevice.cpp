/*
 * Translates the raw controls of an attached pad into the game's buttons and axes, and keeps track
 * of whether the pad is awake and who holds it. Reading a used control through GetButton,
 * GetButtonDown, GetButtonUp or GetAxis is itself what wakes the pad and restarts its idle time.
 * The holder is stored in the cursor's handler, so GetClaimee and whatever builds on it depend on
 * that cursor. Changes of holder, of carried item or of what lies under the cursor end in
 * UpdateGamePadHints, which works out the new hints and passes them on.
 */
#include "Scripts/Interact/GamePadDevice.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Platform/Pads.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/ButtonCombination.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/GamePadHints.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/InputHandlers/GamepadUIBaseInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Interact/ObjectHighlightHandler.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"

#include <algorithm>
#include <optional>

GamePadDevice::GamePadDevice(int index) : mIndex(index)
{
    // The slot keeps just a Ref to its cursor and doesn't destroy it. Several methods below
    // therefore test for a cursor that is gone.
    mCursorHandler = SceneObject::Create("Cursor")->Add<CursorInputHandler>();
    mCursorHandler->Init(*this);
}

// ---------------------------------------------------------------- Buttons and sticks

static std::optional<PadControl> ControlOf(GamePadButton button)
{
    switch (button)
    {
    case GamePadButton::kButtonA: return PadControl::kAction1;
    case GamePadButton::kButtonB: return PadControl::kAction2;
    case GamePadButton::kButtonX: return PadControl::kAction3;
    case GamePadButton::kButtonY: return PadControl::kAction4;
    case GamePadButton::kButtonLeftShoulderUpper: return PadControl::kLeftBumper;
    case GamePadButton::kButtonRightShoulderUpper: return PadControl::kRightBumper;
    case GamePadButton::kButtonPushAnalogRight: return PadControl::kRightStickButton;
    case GamePadButton::kButtonPushAnalogLeft: return PadControl::kLeftStickButton;
    // Start, Select and kNone have no control, so asking for them gives false.
    default: return {};
    }
}

// Hands its argument back, so a query can return it directly. The idle time is set to zero here as
// well, because SetIsActive does nothing for a pad that is already active.
bool GamePadDevice::StaysAwake(bool used)
{
    if (!used)
        return false;
    SetIsActive(true);
    mLastInputTime = 0;
    return true;
}

bool GamePadDevice::GetButton(GamePadButton button)
{
    const auto control = ControlOf(button);
    return StaysAwake(mAttachedDevice && control && mAttachedDevice->Value(*control) > 0);
}

bool GamePadDevice::GetButtonDown(GamePadButton button)
{
    const auto control = ControlOf(button);
    return StaysAwake(mAttachedDevice && control && mAttachedDevice->Changed(*control) && mAttachedDevice->Value(*control) > 0);
}

bool GamePadDevice::GetButtonUp(GamePadButton button)
{
    const auto control = ControlOf(button);
    // Letting go counts as use too: the idle time starts anew at the release.
    return StaysAwake(mAttachedDevice && control && mAttachedDevice->Changed(*control) && mAttachedDevice->Value(*control) == 0);
}

float GamePadDevice::GetAxis(GamePadAxis axis)
{
    if (!mAttachedDevice)
        return 0;
    const Pad& pad = *mAttachedDevice;
    const float value = [&] {
        switch (axis)
        {
        case GamePadAxis::kAxisRightAnalogX: return pad.Stick(PadStick::kRight).x;
        case GamePadAxis::kAxisRightAnalogY: return pad.Stick(PadStick::kRight).y;
        case GamePadAxis::kAxisDPadX: return pad.Stick(PadStick::kDPad).x;
        case GamePadAxis::kAxisDPadY: return pad.Stick(PadStick::kDPad).y;
        case GamePadAxis::kAxisLeftAnalogX: return pad.Stick(PadStick::kLeft).x;
        case GamePadAxis::kAxisLeftAnalogY: return pad.Stick(PadStick::kLeft).y;
        case GamePadAxis::kAxisShoulderLeft: return pad.Value(PadControl::kLeftTrigger);
        case GamePadAxis::kAxisShoulderRight: return pad.Value(PadControl::kRightTrigger);
        }
        return 0.f;
    }();
    // There is no dead zone at this point: any value other than zero, negative ones included,
    // keeps the pad awake.
    StaysAwake(value != 0);
    return value;
}

bool GamePadDevice::GetAnyButtonPressed()
{
    // Walks the bits 1, 2, 4 and so on up to 512 and stops before kNone. As it asks through
    // GetButton, a hit also wakes the pad.
    for (int bit = 1; bit < static_cast<int>(GamePadButton::kNone); bit *= 2)
        if (GetButton(static_cast<GamePadButton>(bit)))
            return true;
    return false;
}

// Looks at the two sticks and the directional pad, not at the triggers. Unlike GetAxis it doesn't
// wake the pad; that is left to the caller.
bool GamePadDevice::GetAnyAxisMoved() const
{
    const PadStick sticks[] = { PadStick::kLeft, PadStick::kRight, PadStick::kDPad };
    return mAttachedDevice && std::any_of(std::begin(sticks), std::end(sticks), [&](PadStick stick) { return mAttachedDevice->Stick(stick) != Vector2(); });
}

std::string GamePadDevice::GetName() const { return mAttachedDevice ? mAttachedDevice->name() : ""; }

// ---------------------------------------------------------------- Awake or asleep

static void LookForTargets(CursorInputHandler* cursor, bool look)
{
    if (ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler())
        look ? highlights->AddHighlightRequester(cursor) : highlights->RemoveHighlightRequester(cursor);
}

bool GamePadDevice::UpdateLastInputTime()
{
    if (GetAnyButtonPressed())
        mLastInputTime = 0;
    // Adds a whole frame, so a second call in the same frame would count the time twice. From 4.99
    // seconds, a frame of 0.02 leads to 5.01 and the answer is true. A moved stick resets the time
    // just when somebody reads it through GetAxis.
    mLastInputTime += Time::DeltaTime();
    return mLastInputTime > GamePadController::TIME_TO_INACTIVITY;
}

void GamePadDevice::SetIsActive(bool active)
{
    if (mActive == active)
        return;
    // Set before the callbacks run: a listener that asks for a button comes back here through
    // StaysAwake and has to find the work done.
    mActive = active;
    mLastInputTime = 0;
    if (mCursorHandler)
        mCursorHandler->SetIsVisible(active, false);
    if (active)
    {
        // Listed first, so that listeners already find the pad among the active ones. When it
        // falls asleep, they are told while it is still listed.
        GamePadController::AddActiveGamePad(this);
        becomeActiveCallback();
        if (mCursorHandler && IsClaimedBy(mCursorHandler))
            LookForTargets(mCursorHandler, true);
        return;
    }
    becomeInactiveCallback();
    GamePadController::RemoveActiveGamePad(this);
    LookForTargets(mCursorHandler, false);
    // Has to come after the removal from the list: this updates the hints, and SetHints forgets
    // its measured size just when no pad is active.
    SetCursorOver(nullptr);
}

// ---------------------------------------------------------------- Who holds it

void GamePadDevice::SetIsClaimed(bool claimed, InputHandler* handler)
{
    // Flag and holder are kept apart: IsClaimed reads this flag, while IsClaimedBy compares with
    // the handler stored in the cursor.
    mClaimed = claimed;
    if (mCursorHandler)
        mCursorHandler->SetIsClaimed(handler);
    UpdateGamePadHints();
}

InputHandler* GamePadDevice::GetClaimee() const { return mCursorHandler ? mCursorHandler->ClaimedBy() : nullptr; }

// The menu or dialog on top, what is being placed, the open shop, or the cursor.
InputHandler* GamePadDevice::GetOwner() const
{
    if (GamepadUIBaseInputHandler* menu = GamepadUIBaseInputHandler::Current())
        return menu;
    if (PlaceablePropInputHandler* placing = PlaceablePropInputHandler::Current())
        return placing;
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    // While the cursor carries an item the shop is passed over, so the cursor keeps the pad and
    // can still use or drop it.
    if (shop && shop->IsShopOnScreen() && shop->mShopGamePadInputHandler && !IsOccupied())
        return shop->mShopGamePadInputHandler;
    return mCursorHandler;
}

void GamePadDevice::SetIsOccupied(bool value)
{
    mIsOccupied = value;
    UpdateGamePadHints();
}

void GamePadDevice::GiveToOwner()
{
    InputHandler* holder = GetClaimee();
    InputHandler* owner = GetOwner();
    // The cursor, the shop and menus give way to another owner; any other holder is something the
    // player has taken, and keeps the pad. If the shop opens while the cursor holds the pad, the
    // shop's handler gets it; once the shop is off the screen, the cursor is the owner again.
    const bool isFree = !holder || holder == mCursorHandler || As<ShopGamePadInputHandler>(holder) || As<GamepadUIBaseInputHandler>(holder);
    if (!isFree || !owner || owner == holder || !owner->WantsToClaim())
        return;
    // A present holder hands the pad over itself; without one, the new owner claims it by index.
    if (holder)
        holder->GiveInputsToHandler(*owner);
    else
        owner->ClaimControllerInput(mIndex);
}

// ---------------------------------------------------------------- Hints

// Hints are for what the pad holds, or for what its cursor points at. While the cursor carries an item, the buttons
// use or drop that, and do nothing else with what lies below.
InputHandler* GamePadDevice::GetHintTarget() const
{
    if (mIsOccupied)
        return mCursorHandler;
    if (mCursorOver)
        return mCursorOver;
    const ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler();
    // When the cursor holds the pad but nothing is highlighted, the result is null and the hints
    // go away.
    return highlights && IsClaimedBy(mCursorHandler) ? highlights->GetHighlightedObject(mCursorHandler) : GetClaimee();
}

void GamePadDevice::UpdateGamePadHints()
{
    GamePadHints* hints = GlobalGameObjects::GamePadHints();
    // A sleeping pad has no target, so an empty list is sent and the old rows disappear.
    const InputHandler* target = mActive ? GetHintTarget() : nullptr;
    if (!hints)
        return;
    std::vector<ButtonCombination> combinations = target ? ButtonCombination::AllOf(*target) : std::vector<ButtonCombination>();
    // What is only pointed at has to be taken first.
    if (target != GetClaimee() && target != mCursorOver)
        for (ButtonCombination& combination : combinations)
            if (std::ranges::find(combination.ButtonCombis, GamePadButton::kButtonA) == combination.ButtonCombis.end())
                combination.ButtonCombis.insert(combination.ButtonCombis.begin(), GamePadButton::kButtonA);
    hints->SetHints(combinations);
}

// ---------------------------------------------------------------- The cursor

void GamePadDevice::SetCursorBlocked(bool blocked)
{
    mBlockCursorPosition = blocked;
    // Lifting the block resumes the search just when the cursor holds the pad.
    LookForTargets(mCursorHandler, !blocked && IsClaimedBy(mCursorHandler));
}

void GamePadDevice::SetCursorOver(InputHandler* handler)
{
    mCursorOver = handler;
    UpdateGamePadHints();
}

Vector2 GamePadDevice::GetCursorScreenPosition(bool onlyCursorPosition)
{
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    // While the shop is still sliding, its highlighted item isn't used and the cursor's own
    // position is returned.
    if (!onlyCursorPosition && shop && shop->IsShopOnScreen() && !shop->mShopIsMoving && shop->mShopGamePadInputHandler)
        return shop->mShopGamePadInputHandler->GetHighlightedScreenPosition();
    return mCursorHandler ? mCursorHandler->GetScreenPosition() : Vector2();
}

void GamePadDevice::SetCursorScreenPosition(Vector2 point, bool instant)
{
    if (mCursorHandler)
        mCursorHandler->SetScreenPosition(point.x, point.y, instant);
}

void GamePadDevice::ShowCursorIfActive(bool instant)
{
    if (mActive && mCursorHandler)
        mCursorHandler->SetIsVisible(true, instant);
}
