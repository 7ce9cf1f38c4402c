/*
 * Moves a pad's cursor over the pasture, draws its four corners and tells the highlight system
 * what may be framed. GamePadUpdate stores the push of the stick, and AfterUpdate uses it up: it
 * settles who owns the pad, moves the cursor, fades it and places the corners. Target links these
 * steps, because with a target on the pasture the cursor follows that instead of the push, and
 * with one on the interface it waits and fades out. A CursorInteractModule may ride along; while
 * it does, A tries to use it, and X or the back button drops it. Init has to run first, since the
 * pad is found through its index.
 */
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/CursorInteractModule.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Interact/ObjectHighlightHandler.h"
#include "Scripts/Interact/RegisterButtonCombination.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"

#include <algorithm>
#include <cmath>
#include <numbers>

const ComponentClass<CursorInputHandler> CursorInputHandler::registered =
    ComponentClass<CursorInputHandler>("CursorInputHandler").Base<InputHandler>().Interface<IBackButtonReceiver>().Interface<IHighlightRequester>();

// Both hints depend on HasInteractModule: with nothing in hand there is nothing to confirm or to
// cancel.
static const RegisterButtonCombination<CursorInputHandler> kHints[] = {
    { "T_CONTROLS_CONFIRM", 1, { GamePadButton::kButtonA }, &CursorInputHandler::HasInteractModule },
    { "T_CONTROLS_CANCEL", 2, { GamePadButton::kButtonB }, &CursorInputHandler::HasInteractModule },
};

// Without a StateHandler no state matches. The cursor then stays hidden, as it needs Game, while
// checks that rule a state out still pass.
static bool IsState(StateHandler::State state)
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    return states && states->GetState() == state;
}

// The layer alone tells menus from the pasture; GamepadUIBaseInputHandler puts itself on it in
// Start.
static bool IsOnInterface(const InputHandler& handler) { return handler.object()->layer() == LayerID::UI; }
static Vector2 ScreenCenter() { return Vector2(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())) / 2; }

void CursorInputHandler::Init(GamePadDevice& pad)
{
    mGamePadIndex = pad.GetIndex();
    mScreenPosition = ScreenCenter();
    CreatePicture();
    pad.becomeActiveCallback.Add(this, &CursorInputHandler::OnGamePadBecameActive);
    pad.becomeInactiveCallback.Add(this, &CursorInputHandler::OnGamePadBecameInactive);
}

// Looked up at each call instead of being kept, so the result has to be tested for null each time.
GamePadDevice* CursorInputHandler::GetGamePad() const { return GamePadController::GetGamePad(mGamePadIndex); }

void CursorInputHandler::Destroyed()
{
    if (ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler())
        highlights->RemoveHighlightRequester(this);
}

// ---------------------------------------------------------------- Who holds the pad

void CursorInputHandler::SetIsClaimed(InputHandler* handler)
{
    _claimedBy = handler;
    const GamePadDevice* pad = GetGamePad();
    ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler();
    // A pad that nobody holds counts as the cursor's own.
    const bool isMine = !handler || handler == this;
    if (!isMine)
    {
        // Only something on the pasture is remembered; a handler of the interface clears what was
        // remembered before.
        mPressedBefore = IsOnInterface(*handler) ? nullptr : handler;
        if (auto* taps = handler->Get<ActivateOnTap>())
            taps->IgnoreMovementForNextInput();
    }
    if (!highlights)
        return;
    // Another holder ends the cursor's request for highlights. When the pad comes back, the
    // request returns only for an active pad and outside the two changing states.
    if (!isMine)
        highlights->RemoveHighlightRequester(this);
    else if (pad && pad->IsActive() && !IsState(StateHandler::State::Transition) && !IsState(StateHandler::State::EnvironmentChange))
    {
        mIsVisible = true;                              // the shop hides it while it is open
        highlights->AddHighlightRequester(this);
    }
}

void CursorInputHandler::OnGamePadBecameActive()
{
    if (GamePadDevice* pad = GetGamePad())
        pad->GiveToOwner();
}

void CursorInputHandler::OnGamePadBecameInactive()
{
    ReleaseAllInputs(false);
    // An inactive pad can't use its item, so the item is dropped and its abort callback runs.
    SetInteractModule(nullptr);
}

void CursorInputHandler::SetInteractModule(CursorInteractModule* module)
{
    // Setting the same module again must not destroy it. It also makes dropping harmless when
    // there is nothing to drop, as AfterUpdate does in each frame of an environment change.
    if (module == mCursorInteractModule)
        return;
    // The new value is in place before the old module's callback runs. If that callback drops the
    // item once more, it finds nothing left and returns.
    const Ref<CursorInteractModule> before = std::exchange(mCursorInteractModule, module);
    if (GamePadDevice* pad = GetGamePad())
        pad->SetIsOccupied(module != nullptr);
    // The cursor listens for the back button only while it carries something.
    if (InputMaster* master = GlobalGameObjects::InputMaster())
        module ? master->AddBackButtonReceiver(this) : master->RemoveBackButtonReceiver(this);
    if (!before)
        return;
    Destroy(before->object());
    before->abortCallback();
}

InputHandler* CursorInputHandler::Target() const
{
    const GamePadDevice* pad = GetGamePad();
    // What the pad's cursor is over goes before the handler that holds the pad. The cursor itself
    // doesn't count: if it holds the pad and nothing lies under it, the result is null and it
    // moves freely.
    InputHandler* target = pad && pad->GetCursorOver() ? pad->GetCursorOver() : _claimedBy.get();
    return target == this ? nullptr : target;
}

// ---------------------------------------------------------------- Where it is

void CursorInputHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2 movement)
{
    InputHandler::GamePadUpdate(gamePad, movement);
    // Only stored here; Move takes it in AfterUpdate.
    mCursorDirection = movement;
    if (!mCursorInteractModule)
        return;
    // A goes before X: with both pressed in one frame the item is used and X is not looked at.
    if (gamePad.GetButtonDown(GamePadButton::kButtonA))
        return mCursorInteractModule->OnTriggered();
    if (!gamePad.GetButtonDown(GamePadButton::kButtonX))
        return;
    SetInteractModule(nullptr);
    // The shop's handler is told to skip this frame, so that the X that dropped the item doesn't
    // count there as well.
    if (const ShopHud* shop = GlobalGameObjects::ShopHud())
        shop->mShopGamePadInputHandler->IgnoreInputForTheRestOfTheFrame();
}

void CursorInputHandler::AfterUpdate()
{
    if (IsState(StateHandler::State::EnvironmentChange))
        SetInteractModule(nullptr);
    GamePadDevice* pad = GetGamePad();
    if (pad && pad->IsActive())
    {
        // Ownership is settled first, because Move and the fading below both ask Target, which
        // depends on who holds the pad.
        pad->GiveToOwner();
        Move();
    }
    InputHandler* target = Target();
    Fade(mIsVisible && IsState(StateHandler::State::Game) && (!target || !IsOnInterface(*target)), false);
    // The corners still follow while they fade out; at zero there is nothing to place and the
    // wobble stands still.
    if (mCurrentCursorAlpha > 0)
        PlaceCorners(target);
}

void CursorInputHandler::Move()
{
    // Emptied before any return, so a push counts once and the cursor doesn't drift on in a frame
    // that brings no new one.
    const Vector2 pushed = std::exchange(mCursorDirection, {});
    Vector2 position = mScreenPosition + pushed;
    InputHandler* target = Target();
    if (target && IsOnInterface(*target))
        return;                                                 // it waits where the player left it
    // A target on the pasture pulls the cursor to the middle of its collider and the push is
    // ignored. Without a reference camera the push still applies.
    if (const Camera* camera = target ? target->GetReferenceCamera() : nullptr)
        position = camera->WorldToScreen(target->transform()->position() + target->averageColliderCenter());
    // The scrolling below works with the clamped position. On a screen of 1920 x 1080, a push of
    // (50, 0) from (1900, 540) stops at x = 1920; 50 * 960 is above zero, so scrolling is asked
    // for. A push of (-50, 0) gives a negative product and none.
    SetScreenPosition(position.x, position.y, false);
    // Only while it is pushed there: the view doesn't slide away below a cursor that was left near the edge.
    if (!target && Dot(pushed, mScreenPosition - ScreenCenter()) > 0)
        ApplyCameraScrolling(mScreenPosition, ScreenCenter(), true, false);
}

void CursorInputHandler::SetScreenPosition(float x, float y, bool)
{
    mScreenPosition = { std::clamp(x, 0.f, static_cast<float>(Screen::Width())), std::clamp(y, 0.f, static_cast<float>(Screen::Height())) };
}

// ---------------------------------------------------------------- How it looks

void CursorInputHandler::CreatePicture()
{
    const Camera* interface = GlobalGameObjects::UICamera();
    SceneObject* look = interface ? AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "GamepadCursor") : nullptr;
    // With no picture mCorners stays empty and PlaceCorners returns early; the cursor still moves
    // and highlights.
    if (!look)
        return;
    object()->SetParent(interface->object(), Keep::Local);
    // The prefab has to list its corners in the order noted at mCorners, since PlaceCorners goes
    // by index.
    for (SpriteRenderer* corner : Copy(look, object())->AllInChildren<SpriteRenderer>())
        mCorners.push_back(corner);
    // The alpha is zero already, but the new sprites receive it only through this call.
    Fade(false, true);
}

// Without instant only the wish changes and AfterUpdate fades towards it. An instant show lasts
// only while AfterUpdate's own conditions hold as well.
void CursorInputHandler::SetIsVisible(bool visible, bool instant)
{
    mIsVisible = visible;
    if (instant)
        Fade(visible, true);
}

void CursorInputHandler::Fade(bool show, bool instant)
{
    // A full fade takes half a second: a frame of 0.05 seconds changes the alpha by 0.1. The
    // instant step of 1 reaches either end from any value, thanks to the clamp.
    const float step = instant ? 1 : 2 * RealTimesystem::RealDeltaTime();
    mCurrentCursorAlpha = std::clamp(mCurrentCursorAlpha + (show ? step : -step), 0.f, 1.f);
    for (SpriteRenderer* corner : mCorners)
        if (corner)
            corner->setColor(Color::white().WithAlpha(mCurrentCursorAlpha));
}

// Once a second.
float CursorInputHandler::Wobble(float seconds) { return 0.025f * (std::sin(2 * std::numbers::pi_v<float> * seconds) + 1) / 2; }

// With an item over something that can use it the corners spread once a second, too, but wide.
float CursorInputHandler::GetPulse()
{
    const ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler();
    const bool canBeUsed = HasInteractModule() && highlights && highlights->GetHighlightedObject(this);
    mHighlightedTime = canBeUsed ? mHighlightedTime + Time::DeltaTime() : 0;
    // Swings between 0 and 1, starting near 0.5 because the time begins anew with each usable
    // target. PlaceCorners turns that into 0.06 to 0.12 from the middle along each axis.
    return canBeUsed ? std::sin(2 * std::numbers::pi_v<float> * mHighlightedTime) * 0.5f + 0.5f : 0;
}

void CursorInputHandler::PlaceCorners(InputHandler* target)
{
    const Camera* interface = GlobalGameObjects::UICamera();
    // Offsets, sides and frame all have exactly four entries that belong to the corners by index.
    if (mCorners.size() != 4 || !interface)
        return;
    mWobbleTime += RealTimesystem::RealDeltaTime();
    const float wobble = Wobble(mWobbleTime);
    const float distance = DEFAULT_DISTANCE * (1 + GetPulse());
    const Vector3 middle = interface->ScreenToWorld({ mScreenPosition, 0.1f });
    std::array<Vector3, 4> frame;
    if (target)
    {
        // The helper returns the corners in another order than mCorners keeps them, so they are
        // rearranged here.
        const auto [upperRight, upperLeft, lowerRight, lowerLeft] = Helper::CalculateCursorWorldPositionForInputHandler(*target, *interface);
        frame = { upperRight, lowerLeft, lowerRight, upperLeft };
    }
    // They frame what it holds at once and come back slowly, but never lag behind the cursor itself.
    const float part = std::min(5 * RealTimesystem::RealDeltaTime(), 1.f);
    constexpr Vector2 sides[] = { { 1, 1 }, { -1, -1 }, { 1, -1 }, { -1, 1 } };
    for (size_t i = 0; i < 4; ++i)
    {
        const Vector3 free = sides[i] * distance;
        // With a frame of 0.05 seconds the part is 0.25: a corner 0.4 away from its free place is
        // 0.3 away afterwards. The part stops at 1, so a long frame can't overshoot.
        mCornerOffsets[i] = target ? frame[i] - middle : mCornerOffsets[i] + (free - mCornerOffsets[i]) * part;
        // The wobble is added only to the position. Kept in the offset, it would pile up from
        // frame to frame.
        mCorners[i]->transform()->setPosition(middle + mCornerOffsets[i] + Vector3(sides[i] * wobble));
    }
}

// ---------------------------------------------------------------- What it may do

Camera* CursorInputHandler::GetReferenceCamera() { return GlobalGameObjects::UICamera(); }
bool CursorInputHandler::AllowResourceShopToBeOpened() { return !HasInteractModule() && IsState(StateHandler::State::Game); }
bool CursorInputHandler::AllowScreenshot() { return !Target() || Target()->AllowScreenshot(); }

static bool LiesOnMiddle(Vector2 cursor, InputHandler& handler)
{
    constexpr float kNear = 20;                                 // what is pressed hops, and a thumb is never quite still
    const Camera* camera = handler.isActiveAndEnabled() ? handler.GetReferenceCamera() : nullptr;
    const Vector3 middle = handler.transform()->position() + handler.averageColliderCenter();
    // The distance is in pixels and grows with the density: at a scale of 2 the limit is 40. A
    // handler that is disabled or has no camera never lies on the middle.
    return camera && (Vector2(camera->WorldToScreen(middle)) - cursor).magnitude() < kNear * ScreenData::densityScale();
}

HighlightProperties CursorInputHandler::GetHighlightProperties()
{
    // Forgotten for good: coming back to the middle doesn't restore it, only a new claim does.
    if (mPressedBefore && !LiesOnMiddle(mScreenPosition, *mPressedBefore))
        mPressedBefore = nullptr;
    constexpr int everything = HighlightProperties::HIGHLIGHT_PROPS | HighlightProperties::HIGHLIGHT_SHEEP_ADULT | HighlightProperties::HIGHLIGHT_SHEEP_BABY
        | HighlightProperties::HIGHLIGHT_CLOUD | HighlightProperties::HIGHLIGHT_RESOURCE | HighlightProperties::HIGHLIGHT_HAPPY_STAR
        | HighlightProperties::HIGHLIGHT_FLOWER | HighlightProperties::HIGHLIGHT_HEART;
    // With an item in hand its own mask replaces the full one, so only what the item can be used
    // on is asked for.
    return { object(), mCursorInteractModule ? mCursorInteractModule->GetHighlightBitmask() : everything, mScreenPosition, true, !mCursorInteractModule,
        mPressedBefore };
}

void CursorInputHandler::OnBackButtonPressed()
{
    // With an item the press is spent on dropping it; only without one does it go on to the
    // InputMaster.
    if (HasInteractModule())
        return SetInteractModule(nullptr);
    if (InputMaster* master = GlobalGameObjects::InputMaster())
        master->OnBackKeyFallback();
}
