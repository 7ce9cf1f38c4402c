// PauseHandler.h
// Whether the game stands still. In play the settings are the pause, and stop the time themselves; adverts, photos and
// developers pause the game here. In development builds a panel of switches shows then.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Scripts/Interact/IBackButtonReceiver.h"

class Material;
class Slider;
class Sprite;

class PauseHandler : public Behaviour, public IBackButtonReceiver
{
public:
    void Pause();                               // each needs its own UnPause
    void UnPause();
    bool IsPaused() const;                      // here, or by anybody who stops the time

    Event<> OnGamePaused;
    Event<> OnGameResumed;

    void OnBackButtonPressed() override { UnPause(); }
    int GetBackButtonPriority() const override { return 5; }

protected:
    void Start() override;
    void Destroyed() override;

private:
    struct ButtonData;
    static const ComponentClass<PauseHandler> registered;

    // ---- PauseHandlerPanel.cpp
    static const std::vector<ButtonData>& Buttons();
    void CreatePanel();
    void CreateTimeSlider();
    void ShowPanel(bool show);
    void Close();
    void SynchronizeCloud();
    void ToggleCheats();
    Routine FollowTime();

    bool mIsPaused = false;
    Ref<SceneObject> mUiRoot;                   // of the panel; none in other builds
    Ref<Slider> mTimeSlider;

    // How the panel looks; set in the scene.
    Ref<Sprite> btnBackground;
    Ref<Material> btnTextMaterial;
    Ref<Material> spriteMaterial;
    Ref<Sprite> sliderBackground;
    Ref<Sprite> sliderThumb;
    Ref<Sprite> sliderIcon;
};
