// PauseButtonController.h
// The button in the upper left corner of the play screen: it opens the settings. It shrinks away whenever something
// needs the screen: the menu, a dialog, the open shop, a prop that is being placed.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"

class ModularInputHandler;
class Sprite;
class SpriteRenderer;

class PauseButtonController : public ButtonInputHandler
{
public:
    void DisablePauseButton();                  // each is one request, and ends with its own Enable
    void EnablePauseButton();
    bool IsShown() const { return removeClaims == 0; }

    void OnGamePaused();
    void UnPause();

    bool WantsToClaim() override { return true; }

protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<PauseButtonController> registered;

    static Vector3 ShownScale();
    void SetToDefaultPosition();
    void OnTapped();
    void ShowPicture();
    void UpdatePauseButtonVisibility();
    Routine Scale(bool up);

    Ref<Sprite> pauseButtonSprite;
    Ref<Sprite> playButtonSprite;               // while the game is paused
    Ref<SpriteRenderer> mSpriteRenderer;
    Ref<ModularInputHandler> mInputHandler;
    bool mIsPaused = false;
    bool mAdsDisablesAtStart = false;
    int removeClaims = 0;                       // requests to hide it
    RoutineHandle mScaling;
};
