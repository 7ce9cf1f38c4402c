// TutorialElementArrow.h
// An arrow with a few words that points at something. Either the player taps what it points at and the tutorial goes
// on, or it only points, while the tutorial waits for what the player does.
#pragma once

#include "Engine/Maths/Vector.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/Tutorial/TutorialElement.h"

#include <string>

class InputHandler;
class SceneObject;

class TutorialElementArrow : public TutorialElement, public IActivatableOnTap
{
public:
    enum class Direction
    {
        kDown = 0,
        kUp = 1,
        kDownLeft = 2,
        kDownRight = 3,
        kRight = 4,
        kUpRight = 5,
        kUpLeft = 6,
    };
    struct Look
    {
        Direction direction = Direction::kDown;
        float height = 0.35f;                           // above the target
        bool tapToProceed = true;                       // false: only points
        bool claimTap = true;                           // false: the target reacts to the tap too
        bool hideIfOutOfScreen = false;
        Vector3 offset = {};
        Ref<SceneObject> target = {};                   // none: the tutorial's
    };

    TutorialElementArrow(Tutorial& tutorial, std::string description, Look look);
    ~TutorialElementArrow() override;

    void Show() override;
    void Hide() override;

    int GetPriority() const override;
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return true; }

private:
    void ListenToTaps(bool listen);
    void LiftPriority(bool lift);

    std::string mDescription;                           // a key
    Look mLook;
    Ref<SceneObject> mTarget;
    Ref<InputHandler> mLifted;
    float mPriorityBefore = 0;                          // of the target
    int mDisplayHighlightIndex = -1;
};
