#include "Scripts/Interact/InputHandlers/GamepadUIBaseInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/SceneManager.h"
#include "Scripts/Interact/GamePadController.h"

const ComponentClass<GamepadUIBaseInputHandler> GamepadUIBaseInputHandler::registered =
    ComponentClass<GamepadUIBaseInputHandler>("GamepadUIBaseInputHandler").Base<InputHandler>();

void GamepadUIBaseInputHandler::Start()
{
    InputHandler::Start();
    object()->setLayer(LayerID::UI);
}

void GamepadUIBaseInputHandler::Destroyed()
{
    ReleaseInputs();
    InputHandler::Destroyed();
}

void GamepadUIBaseInputHandler::OnGamePadBecameActive()
{
    if (GamePadDevice* pad = GamePadController::GetGamePad(0); pad && pad->IsActive() && !pad->IsClaimedBy(this))
        TakePad(*pad);
}

void GamepadUIBaseInputHandler::TakePad(GamePadDevice& pad)
{
    InputHandler* holder = pad.GetClaimee();
    if (!holder)
        return ClaimControllerInput(pad.GetIndex());
    mGamePadIndexToInitialClaimee[pad.GetIndex()] = holder;
    holder->GiveInputsToHandler(*this);
}

void GamepadUIBaseInputHandler::ReleaseInputs()
{
    if (!HasUserInput() || Config::applicationHasQuit() || SceneManager::isLoadingScene())
        return;
    for (GamePadDevice* pad : std::vector<GamePadDevice*>(GamePadController::GetActiveGamePads()))
        if (InputHandler* first = mGamePadIndexToInitialClaimee[pad->GetIndex()]; first && pad->IsClaimedBy(this))
            GiveInputsToHandler(*first);
    ReleaseAllInputs(false);
    mGamePadIndexToInitialClaimee.clear();
    if (GamePadDevice* pad = GamePadController::GetGamePad(0))
        pad->SetCursorScreenPosition({ static_cast<float>(Screen::Width() / 2), static_cast<float>(Screen::Height() / 2) }, true);
}
