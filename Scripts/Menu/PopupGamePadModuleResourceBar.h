// PopupGamePadModuleResourceBar.h
// The shoulder buttons step from this dialog's counter on the screen to the next one, whose dialog opens then. Their
// pictures stand where they lead: above the counters and below them.
#pragma once

#include "Scripts/Menu/PopupGamePadModule.h"

class IResourceBarElement;
class SceneObject;
enum class GamePadAxis;
enum class GamePadButton;

class PopupGamePadModuleResourceBar : public PopupGamePadModule
{
public:
    using PopupGamePadModule::PopupGamePadModule;
    ~PopupGamePadModuleResourceBar() override;

    void FindInputHandler(std::vector<Ref<InputHandler>>& handlers) override;
    void GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

private:
    static void ShowHint(Ref<SceneObject>& hint, GamePadButton shoulder, InputHandler& counter, float side);
    static bool IsPressed(GamePadDevice& gamePad, GamePadButton shoulder, GamePadAxis trigger, bool& wasPulled);

    // The trigger that brought the player here may still be held.
    bool mLeftTriggerWasPressed = true;
    bool mRightTriggerWasPressed = true;
    Ref<IResourceBarElement> mPreviousElement;
    Ref<IResourceBarElement> mNextElement;
    Ref<SceneObject> mHintAbove;
    Ref<SceneObject> mHintBelow;
};
