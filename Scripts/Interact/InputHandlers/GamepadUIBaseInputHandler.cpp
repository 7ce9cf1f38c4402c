/*
 * Lets a game pad walk through the buttons of a menu and draws four corners around the one that A
 * would press. Open menus share the list sOpen, from which Current picks the one on top; Activate
 * enters a menu there, and ReleaseInputs takes it out and passes its pads on. While a menu has the
 * pad, GamePadUpdate moves the frame and presses the framed button. AfterUpdate then replaces a
 * button that was lost and draws the frame.
 */
#include "Scripts/Interact/InputHandlers/GamepadUIBaseInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/SceneManager.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"

#include <algorithm>
#include <cmath>

// The frame follows what has moved in this frame.
const ComponentClass<GamepadUIBaseInputHandler> GamepadUIBaseInputHandler::registered =
    ComponentClass<GamepadUIBaseInputHandler>("GamepadUIBaseInputHandler").Base<InputHandler>().AfterOrder(AfterUpdateStep::kGroundMeshes);

// Shared by all menus. Entries can become empty or inactive, so Current skips those, and Activate
// sweeps out the empty ones.
static std::vector<Ref<GamepadUIBaseInputHandler>> sOpen;       // the latest one last

static const Collider* ColliderOf(const InputHandler& handler)
{
    const Collider* own = handler.Get<Collider>();
    return own ? own : handler.InChildren<Collider>();
}

// Null is allowed and can't be pressed, so callers pass the framed button unchecked. A true result
// also means that ColliderOf finds a collider.
static bool CanBePressed(const InputHandler* handler)
{
    if (!handler || !handler->isActiveAndEnabled())
        return false;
    const auto* modular = As<ModularInputHandler>(handler);
    const Collider* collider = ColliderOf(*handler);
    return collider && collider->enabled() && !(modular && modular->IsInputBlocked());
}

static std::vector<GamePadDevice*> ActivePads() { return GamePadController::GetActiveGamePads(); }

// ---------------------------------------------------------------- Who has the pad

void GamepadUIBaseInputHandler::Start()
{
    InputHandler::Start();
    // CursorInputHandler knows the interface by this layer: it stands still and fades out while
    // such a handler is its target.
    object()->setLayer(LayerID::UI);
}

void GamepadUIBaseInputHandler::Destroyed()
{
    ReleaseInputs();
    InputHandler::Destroyed();
}

// More important ones stay above those that open later.
GamepadUIBaseInputHandler* GamepadUIBaseInputHandler::Current()
{
    GamepadUIBaseInputHandler* top = nullptr;
    // At equal priority the later one wins: with 1, 3, 3 and 2 in order of opening, the second 3
    // is on top.
    for (GamepadUIBaseInputHandler* one : sOpen)
        if (one && one->isActiveAndEnabled() && (!top || one->GetPriority() >= top->GetPriority()))
            top = one;
    return top;
}

void GamepadUIBaseInputHandler::Activate()
{
    // Removed before it is added, so a menu that opens again moves to the end instead of standing
    // there twice.
    std::erase_if(sOpen, [this](const Ref<GamepadUIBaseInputHandler>& one) { return !one || one == this; });
    sOpen.push_back(this);
    // Has to come before FrameDefault, which falls back on the first button found.
    FindInputHandlers();
    FrameDefault();
    // A menu that opens below a more important one is ready for later but leaves the pads alone.
    if (Current() != this)
        return;
    for (GamePadDevice* pad : ActivePads())
        pad->GiveToOwner();
}

void GamepadUIBaseInputHandler::ReleaseInputs()
{
    // Taken out before the pads are passed on, so Current can't choose this menu any more.
    std::erase(sOpen, this);
    // When the game quits or a scene loads, nothing but the list entry is dealt with.
    if (Config::applicationHasQuit() || SceneManager::isLoadingScene())
        return;
    Destroy(mHighLightCursorCarrier);
    mHighLightCursorCarrier = nullptr;
    // Only pads that this menu holds are passed on; one that a slider has borrowed stays there.
    for (GamePadDevice* pad : ActivePads())
        if (pad->IsClaimedBy(this))
            pad->GiveToOwner();
    ReleaseAllInputs(false);
}

void GamepadUIBaseInputHandler::ClaimControllerInput(int number)
{
    InputHandler::ClaimControllerInput(number);
    // GamePadUpdate skips the frame of the claim, so the press that opened the menu doesn't also
    // press its first button.
    mFrameOfClaim = Time::Frame();
    // A stick still held from before counts as used: the frame moves only once it is let go or the
    // waiting time in Navigate is over.
    mAlreadyMoved = true;
    mTimeSinceLastMove = 0;
    FrameDefault();
}

bool GamepadUIBaseInputHandler::HasJustGotThePad() const { return mFrameOfClaim == Time::Frame(); }

// ---------------------------------------------------------------- What can be framed

std::vector<InputHandler*> GamepadUIBaseInputHandler::FindOwnHandlers() const
{
    std::vector<InputHandler*> found;
    // Whether a button can be pressed right now isn't asked here. CanBePressed decides that at
    // each use, so a blocked button comes into play without a new search.
    for (ModularInputHandler* handler : object()->AllInChildren<ModularInputHandler>())
        if (handler->enabled() && handler->offerToGamepad && handler->Get<UIInputModule>())
            found.push_back(handler);
    return found;
}

void GamepadUIBaseInputHandler::FindInputHandlers()
{
    const std::vector<InputHandler*> own = FindOwnHandlers();
    mInputHandlers.assign(own.begin(), own.end());
}

void GamepadUIBaseInputHandler::HighlightInputHandler(InputHandler* ih)
{
    // Null is accepted and clears the frame. A button that can't be pressed leaves the frame where
    // it was, as does the lack of an active pad.
    if (ih && (!CanBePressed(ih) || ActivePads().empty()))
        return;
    mHighlightedInputHandler = ih;
    mTimeWithoutTarget = 0;
}

// A button may still be on its way into the menu: then the frame waits for it.
void GamepadUIBaseInputHandler::FrameDefault()
{
    // Taken without asking CanBePressed; FindLostFrame gives the button its time to become
    // pressable.
    mHighlightedInputHandler = defaultInputHandler;
    mTimeWithoutTarget = 0;
    if (!mHighlightedInputHandler && !mInputHandlers.empty())
        mHighlightedInputHandler = mInputHandlers.front();
}

// The button that was framed is gone for good, or there was none when the menu opened.
void GamepadUIBaseInputHandler::FindLostFrame()
{
    constexpr float kPatience = 0.6f;
    // Any moment in which the button can be pressed sets the waiting time back to zero, so a short
    // block doesn't move the frame.
    mTimeWithoutTarget = CanBePressed(mHighlightedInputHandler) ? 0 : mTimeWithoutTarget + RealTimesystem::RealDeltaTime();
    if (mTimeWithoutTarget < kPatience)
        return;
    FindInputHandlers();
    FrameDefault();
    // If the default can't be pressed either, the first button is framed untested. FrameDefault
    // has reset the time, so the search is repeated after another 0.6 seconds if that one fails as
    // well.
    if (!CanBePressed(mHighlightedInputHandler) && !mInputHandlers.empty())
        mHighlightedInputHandler = mInputHandlers.front();
}

// ---------------------------------------------------------------- From one to the next

// The nearest one that lies about in that direction; straight ahead counts more than near.
InputHandler* GamepadUIBaseInputHandler::GetInputHandlerWithGamepadInput(float x, float y) const
{
    constexpr float kAside = 0.1f;                              // cosine
    const Collider* framed = mHighlightedInputHandler ? ColliderOf(*mHighlightedInputHandler) : nullptr;
    // With nothing framed the search starts at the world's origin.
    const Vector2 origin = framed ? Vector2(framed->bounds().center) : Vector2();
    const Vector2 direction = Vector2(x, y).normalized();
    InputHandler* best = nullptr;
    float bestScore = 0;
    for (InputHandler* handler : mInputHandlers)
    {
        if (!CanBePressed(handler) || !handler->offerToGamepad)
            continue;
        const Vector2 way = Vector2(ColliderOf(*handler)->bounds().center) - origin;
        const float distance = way.magnitude();
        const float ahead = Dot(direction, way.normalized());
        // Leaves out what lies more than about 84 degrees off the push. A distance of zero is the
        // framed button itself, and it would be divided by below.
        if (distance == 0 || ahead <= kAside)
            continue;
        // A button straight ahead at distance 2 scores 1 / 2 = 0.5. One at distance 1 but 60
        // degrees aside scores 0.25 / 1 = 0.25, so the farther one wins.
        if (const float score = ahead * ahead / distance; score > bestScore)
        {
            best = handler;
            bestScore = score;
        }
    }
    return best;
}

void GamepadUIBaseInputHandler::OnDirectionalInput(float x, float y)
{
    if ((x == 0 && y == 0) || mAlreadyMoved)
        return;
    for (InputHandler* handler : FindOwnHandlers())             // some come while the menu is open
        if (std::find(mInputHandlers.begin(), mInputHandlers.end(), handler) == mInputHandlers.end())
            mInputHandlers.push_back(handler);
    if (InputHandler* next = GetInputHandlerWithGamepadInput(x, y))
    {
        HighlightInputHandler(next);
        // Only a button that was found uses up the push. Otherwise the next frame tries again, for
        // instance when the stick has turned a little further.
        mAlreadyMoved = true;
    }
}

Vector2 GamepadUIBaseInputHandler::GetPush(GamePadDevice& gamePad)
{
    // Chosen for each axis by itself and not summed: 1 on the cross and -0.3 on the stick give 1.
    // The sign is kept, and the cross wins a tie.
    const auto stronger = [&](GamePadAxis cross, GamePadAxis stick) {
        const float first = gamePad.GetAxis(cross);
        const float second = gamePad.GetAxis(stick);
        return std::abs(first) >= std::abs(second) ? first : second;
    };
    return { stronger(GamePadAxis::kAxisDPadX, GamePadAxis::kAxisLeftAnalogX), stronger(GamePadAxis::kAxisDPadY, GamePadAxis::kAxisLeftAnalogY) };
}

void GamepadUIBaseInputHandler::Navigate(Vector2 push)
{
    constexpr float kUntilNext = 0.3f;
    mTimeSinceLastMove += RealTimesystem::RealDeltaTime();
    // Letting go allows the next step at once. A stick that is held moves the frame immediately
    // and then again about every 0.3 seconds, in real time.
    if (push == Vector2() || mTimeSinceLastMove > kUntilNext)
    {
        mAlreadyMoved = false;
        mTimeSinceLastMove = 0;
    }
    OnDirectionalInput(push.x, push.y);
}

void GamepadUIBaseInputHandler::PressHighlighted(GamePadDevice& gamePad)
{
    // The frame may be waiting for a button that can't be pressed yet; a press in that time is
    // dropped.
    if (CanBePressed(mHighlightedInputHandler) && gamePad.GetButtonDown(GamePadButton::kButtonA))
        mHighlightedInputHandler->HitControllerInput(gamePad.GetIndex());
}

void GamepadUIBaseInputHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2 movement)
{
    if (HasJustGotThePad())
        return;
    InputHandler::GamePadUpdate(gamePad, movement);
    // Moving comes before pressing, so a push and A in the same frame press the newly framed
    // button.
    Navigate(GetPush(gamePad));
    PressHighlighted(gamePad);
}

// ---------------------------------------------------------------- The frame

void GamepadUIBaseInputHandler::SetupHighlighting()
{
    constexpr int kInFrontOfAll = 15000;
    // Hangs on the interface camera and not on the menu, so it doesn't vanish with the menu;
    // ReleaseInputs destroys it.
    mHighLightCursorCarrier = SceneObject::Create("cursorCarrier", GlobalGameObjects::UICamera()->object());
    const std::vector<Ref<Sprite>>& corners = PopupConfiguration::HighlightFrames();
    for (size_t i = 0; i < mHighlightCursorParts.size(); ++i)
    {
        SceneObject* corner = SceneObject::Create(std::to_string(i), mHighLightCursorCarrier);
        mHighlightCursorParts[i] = corner->Add<SpriteRenderer>();
        // With fewer than four sprites the remaining corners stay empty instead of reading past
        // the end.
        mHighlightCursorParts[i]->setSprite(i < corners.size() ? corners[i].get() : nullptr);
        mHighlightCursorParts[i]->setSortingOrder(kInFrontOfAll);
    }
    // Comes after the loop so that the corners are there to receive the layer, too.
    mHighLightCursorCarrier->SetLayer(LayerID::UI, true);
}

// Also while a slider or a list has borrowed the pad: then it goes with their thumb.
bool GamepadUIBaseInputHandler::ShouldShowFrame() const
{
    const InputMaster* master = GlobalGameObjects::InputMaster();
    // UpdateCursorHighlight relies on this test when it uses the framed button without checking it
    // for null.
    return Current() == this && !ActivePads().empty() && CanBePressed(mHighlightedInputHandler) && master && !master->IsGamePadInputBlocked();
}

void GamepadUIBaseInputHandler::AfterUpdate()
{
    InputHandler::AfterUpdate();
    // Time without a target counts only while this menu has input; the frame below is updated
    // either way.
    if (HasUserInput())
        FindLostFrame();
    UpdateCursorHighlight();
}

// A bubble may reach to the edge of the screen.
static void KeepInView(SpriteRenderer& corner)
{
    const Vector3 lower = ScreenHelper::GetScreenLowerLeftCorner(false);
    const Vector3 upper = ScreenHelper::GetScreenUpperRightCorner(false, true);
    const Bounds seen = corner.bounds();
    // Both terms are zero for a corner in full view. If its left edge is at -2.1 and the view
    // begins at -2.0, it moves 0.1 to the right.
    const Vector3 in = { std::max(lower.x - seen.min().x, 0.f) + std::min(upper.x - seen.max().x, 0.f),
        std::max(lower.y - seen.min().y, 0.f) + std::min(upper.y - seen.max().y, 0.f) };
    corner.transform()->setPosition(corner.transform()->position() + in);
}

void GamepadUIBaseInputHandler::UpdateCursorHighlight()
{
    constexpr float kSmallest = 0.1f;
    constexpr float kRound = 0.85f;
    // Upper left, upper right, lower left, lower right: the sprites from PopupConfiguration have
    // to come in the same order.
    constexpr Vector2 kSides[] = { { -1, 1 }, { 1, 1 }, { -1, -1 }, { 1, -1 } };
    const bool isShown = ShouldShowFrame();
    if (isShown && !mHighLightCursorCarrier)
        SetupHighlighting();
    if (!mHighLightCursorCarrier)
        return;
    // While hidden the corners are only switched off, so showing them again needs no new setup.
    mHighLightCursorCarrier->setActive(isShown);
    if (!isShown)
        return;
    mWobbleTime += RealTimesystem::RealDeltaTime();
    const float wobble = CursorInputHandler::Wobble(mWobbleTime);
    Bounds framed(mHighlightedInputHandler->GetHighlightedPosition(), mHighlightedInputHandler->GetHighlightedSize());
    // Small buttons can be touched beside their picture, too. Those with one are round: corners nearer to them hide no words.
    if (const auto* picture = mHighlightedInputHandler->Get<SpriteRenderer>(); picture && picture->bounds().extents.x <= framed.extents.x)
        framed = Bounds(picture->bounds().center, picture->bounds().size() * kRound);
    // Each half side is at least 0.05 before the wobble: a button with extents of 0.02 x 0.3 gets
    // a frame of 0.05 x 0.3.
    const Vector2 half = { std::max(framed.extents.x, kSmallest / 2) + wobble, std::max(framed.extents.y, kSmallest / 2) + wobble };
    Transform* carrier = mHighLightCursorCarrier->transform();
    carrier->setPosition(framed.center);
    // The corners are placed relative to the carrier, so the whole frame turns with a tilted
    // button.
    carrier->setRotation(mHighlightedInputHandler->transform()->rotation());
    // Around a small button the corners are small, too.
    const float scale = 0.2f * std::clamp(std::min(half.x, half.y) / 0.16f, 0.7f, 1.f);
    for (size_t i = 0; i < mHighlightCursorParts.size(); ++i)
    {
        Transform* corner = mHighlightCursorParts[i]->transform();
        corner->setLocalPosition({ kSides[i].x * half.x, kSides[i].y * half.y, -0.1f });
        // A shorter half side of 0.08 gives 0.5, which is raised to 0.7, so the corner is scaled
        // by 0.14. From 0.16 upwards it keeps the full 0.2.
        corner->setLocalScale(Vector3::one() * scale);
        // Has to follow the position and the scale, since the bounds it measures depend on both.
        // Each corner is moved by itself, so the frame may become narrower at the edge.
        KeepInView(*mHighlightCursorParts[i]);
    }
}
