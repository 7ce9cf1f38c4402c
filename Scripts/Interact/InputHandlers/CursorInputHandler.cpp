#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Interact/ObjectHighlightHandler.h"

#include <algorithm>

const ComponentClass<CursorInputHandler> CursorInputHandler::registered =
    ComponentClass<CursorInputHandler>("CursorInputHandler").Base<InputHandler>().Interface<IBackButtonReceiver>().Interface<IHighlightRequester>();

static bool IsState(StateHandler::State state)
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    return states && states->GetState() == state;
}

void CursorInputHandler::Init(GamePadDevice& pad)
{
    mGamePadIndex = pad.GetIndex();
    mScreenPosition = Vector2(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())) / 2;
    pad.becomeActiveCallback.Add(this, &CursorInputHandler::OnGamePadBecameActive);
    pad.becomeInactiveCallback.Add(this, &CursorInputHandler::OnGamePadBecameInactive);
}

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
    const bool isMine = !handler || handler == this;
    if (!isMine)
        if (auto* taps = handler->Get<ActivateOnTap>())
            taps->IgnoreMovementForNextInput();
    if (!highlights)
        return;
    if (!isMine)
        highlights->RemoveHighlightRequester(this);
    else if (pad && pad->IsActive() && !IsState(StateHandler::State::Transition) && !IsState(StateHandler::State::EnvironmentChange))
        highlights->AddHighlightRequester(this);
}

void CursorInputHandler::OnGamePadBecameActive() { ClaimControllerInput(mGamePadIndex); }
void CursorInputHandler::OnGamePadBecameInactive() { ReleaseAllInputs(false); }

InputHandler* CursorInputHandler::Target() const
{
    const GamePadDevice* pad = GetGamePad();
    InputHandler* target = pad && pad->GetCursorOver() ? pad->GetCursorOver() : _claimedBy.get();
    return target == this ? nullptr : target;
}

// ---------------------------------------------------------------- Where it is

void CursorInputHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2 movement)
{
    InputHandler::GamePadUpdate(gamePad, movement);
    mCursorDirection = movement;
}

void CursorInputHandler::AfterUpdate()
{
    const GamePadDevice* pad = GetGamePad();
    if (!pad || !pad->IsActive())
        return;
    if (!_claimedBy)
        ClaimControllerInput(mGamePadIndex);
    Vector2 position = mScreenPosition + std::exchange(mCursorDirection, {});
    InputHandler* target = Target();
    const Camera* camera = target ? target->GetReferenceCamera() : nullptr;
    if (camera)
        position = camera->WorldToScreen(target->transform()->position() + target->averageColliderCenter());
    SetScreenPosition(position.x, position.y, false);
    if (!target)
        ApplyCameraScrolling(mScreenPosition, Vector2(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())) / 2, true, false);
}

void CursorInputHandler::SetScreenPosition(float x, float y, bool)
{
    mScreenPosition = { std::clamp(x, 0.f, static_cast<float>(Screen::Width())), std::clamp(y, 0.f, static_cast<float>(Screen::Height())) };
}

void CursorInputHandler::SetIsVisible(bool visible, bool) { mIsVisible = visible; }

// ---------------------------------------------------------------- What it may do

Camera* CursorInputHandler::GetReferenceCamera() { return GlobalGameObjects::UICamera(); }
bool CursorInputHandler::AllowResourceShopToBeOpened() { return IsState(StateHandler::State::Game); }
bool CursorInputHandler::AllowScreenshot() { return !Target() || Target()->AllowScreenshot(); }

HighlightProperties CursorInputHandler::GetHighlightProperties()
{
    constexpr int everything = HighlightProperties::HIGHLIGHT_PROPS | HighlightProperties::HIGHLIGHT_SHEEP_ADULT | HighlightProperties::HIGHLIGHT_SHEEP_BABY
        | HighlightProperties::HIGHLIGHT_CLOUD | HighlightProperties::HIGHLIGHT_RESOURCE | HighlightProperties::HIGHLIGHT_HAPPY_STAR
        | HighlightProperties::HIGHLIGHT_FLOWER | HighlightProperties::HIGHLIGHT_HEART;
    return { object(), everything, mScreenPosition, true };
}

void CursorInputHandler::OnBackButtonPressed()
{
    if (InputMaster* master = GlobalGameObjects::InputMaster())
        master->OnBackKeyFallback();
}
