/*
 * Pauses and resumes the game. Pause and UnPause set the flag, send a request to TimeScaleHandler,
 * switch the panel and fire their event last, so listeners find the new state in place. The panel
 * is created in Start for development builds only; elsewhere ShowPanel returns at once.
 */
#include "Scripts/Menu/PauseHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputMaster.h"

const ComponentClass<PauseHandler> PauseHandler::registered = ComponentClass<PauseHandler>("PauseHandler")
    .Field("btnBackground", &PauseHandler::btnBackground)
    .Field("btnTextMaterial", &PauseHandler::btnTextMaterial)
    .Field("spriteMaterial", &PauseHandler::spriteMaterial)
    .Field("sliderBackground", &PauseHandler::sliderBackground)
    .Field("sliderThumb", &PauseHandler::sliderThumb)
    .Field("sliderIcon", &PauseHandler::sliderIcon);

void PauseHandler::Start()
{
    if (Engine::options().development)
        CreatePanel();
}

void PauseHandler::Destroyed()
{
    // InputMaster may be gone already when this object is destroyed.
    if (InputMaster* input = GlobalGameObjects::InputMaster())
        input->RemoveBackButtonReceiver(this);
}

void PauseHandler::Pause()
{
    mIsPaused = true;
    TimeScaleHandler::RequestStop();
    ShowPanel(true);
    OnGamePaused();
}

void PauseHandler::UnPause()
{
    mIsPaused = false;
    TimeScaleHandler::RequestStart();
    ShowPanel(false);
    OnGameResumed();
    // What the pads held goes on getting their input.
    InputMaster* input = GlobalGameObjects::InputMaster();
    // Walks over a copy of the list, so a claim that changes the active pads can't disturb the
    // loop. Pads that hold nothing are passed over.
    for (GamePadDevice* pad : std::vector<GamePadDevice*>(GamePadController::GetActiveGamePads()))
        if (InputHandler* holder = pad->GetClaimee(); holder && input)
            input->ClaimInputHandler(holder);
}

bool PauseHandler::IsPaused() const { return mIsPaused || TimeScaleHandler::IsPaused(); }
