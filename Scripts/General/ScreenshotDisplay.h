// ScreenshotDisplay.h
// The button in the lower right corner that takes photos. It slides out of the screen whenever something needs the room:
// the menu, a dialog, a thing that is being placed; and it isn't there until the player has learned about it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/General/StateHandler.h"

class Sprite;

class ScreenshotDisplay : public Behaviour
{
public:
    void DisableButton();                       // each is one request, and ends with its own Enable
    void EnableButton();
    SceneObject* GetButton() const { return mButton; }
    void SetGhostCameraMode(bool ghost);        // it shows that there is a ghost to be caught

protected:
    void Start() override;

private:
    static const ComponentClass<ScreenshotDisplay> registered;

    static void TakeScreenshot();
    void OnStateChanged(StateHandler::State oldState, StateHandler::State newState);
    void PlaceButton();
    void MoveButton();
    Routine Slide();

    Ref<Sprite> buttonSprite;                   // set in the scene
    Ref<Sprite> ghostButtonSprite;
    Ref<SceneObject> mButton;
    Vector3 mPositionVisible;
    Vector3 mPositionHidden;
    int mHideCounter = 0;                       // requests to hide it
    RoutineHandle mMoveAction;
};
