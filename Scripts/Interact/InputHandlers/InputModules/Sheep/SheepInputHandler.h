// SheepInputHandler.h
// The player's hand on a sheep: picks it up, carries it over the pasture, sets it down on a toy, drops or throws it.
// It moves the sheep only through its states and its mover.
//
// A slow finger carries the sheep into the depth, a fast one lifts it.
#pragma once

#include "Scripts/Interact/IHighlightRequester.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"
#include "Scripts/Interact/InputHandlers/InputModules/Toss.h"

class ModularInputHandler;
class PlanController;
class SheepEventController;
class SheepMover;
class SheepStateMachine;

class SheepInputHandler : public IInputModule, public IHighlightRequester
{
public:
    Vector3 touchPosition;                                      // the point under the finger, at the sheep's depth
    bool inputIsGamePad = false;                                // a pad holds the sheep

    bool WantsToClaim() override;
    bool PressBegin(const Press& press) override;
    bool PressUpdate(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;
    HighlightProperties GetHighlightProperties() override;      // a carried sheep looks for toys

protected:
    void Start() override;
    void Update() override;
    void Init() override;

private:
    using HeightMode = InputHandler::InputHeightMode;
    static const ComponentClass<SheepInputHandler> registered;

    void InputBegin(Vector2 screenPos);
    void InputUpdate(Vector2 delta, Vector2 screenPos, HeightMode heightMode);
    bool InputEnd(bool justCleanUp);
    void ShowCarried();
    void UpdateModeMove(Vector2 screenPos, Vector2 delta, HeightMode heightMode);
    Vector3 PointUnderFinger(Vector2 screenPos, Vector2 delta, HeightMode heightMode) const;
    float DepthChange(Vector2 delta, HeightMode heightMode) const;
    float HeightOf(Vector3 target, float minimum, HeightMode heightMode) const;
    void LetGo(InputHandler* target, bool justCleanUp);
    bool InitiateToss(bool justCleanUp);
    bool UseProp(InputHandler* target);
    bool WillCollideWithObstacle() const;
    void Settle();
    void OnLongPress(Vector2 position);
    Vector2 ScreenPosition() const;
    bool IsDying() const;

    // Pixels per second on a screen of 720 lines: up to the first a finger carries it into the depth, from the second on it
    // lifts it. These four may be set in the template.
    float HEIGHT_CHANGE_MIN = 10;
    float DEPTH_CHANGE_MAX = 20;
    float minHeightOnDrag = 0.8f;                               // above the ground
    float fingerOffset = 1.5f;                                  // how far it hangs below the finger at most

    Toss mToss;
    Vector3 mMin;                                               // how far it may be dragged
    Vector3 mMax;
    Vector2 mTouchOffset;                                       // from the finger to the sheep when it was grabbed
    Vector2 mInputStart;
    Vector3 mInputStartWorld;
    Vector2 mDelta;                                             // pixels moved in this press
    bool mFirstUpdate = false;                                  // the first update of the press has run
    bool mIsDragged = false;                                    // the finger has moved
    float mCarriedTime = 0;                                     // seconds since then
    bool mMovedUp = false;                                      // it is shown hanging in the air
    bool mGuessIntentionOnInputEnd = false;                     // the finger went far: the player wants something of it

    Ref<ModularInputHandler> mInputHandler;
    Ref<SheepMover> mSheepMover;
    Ref<SheepStateMachine> mStateMachine;
    Ref<SheepEventController> mSheepEventController;
    Ref<PlanController> mPlanController;
};
