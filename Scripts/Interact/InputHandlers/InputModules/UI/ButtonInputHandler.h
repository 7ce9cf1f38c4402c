// ButtonInputHandler.h
// Every button on the screen: it swells under the finger and clicks when the finger is lifted on it.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/Interact/Highlightable.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/IObjectHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

class Collider;
class InputHandler;

class ButtonInputHandler : public UIInputModule, public Highlightable, public IObjectHandler<Collider>
{
public:
    static constexpr float MAX_MOVEMENT_DELTA = 0.75f;          // centimetres; a press that travels further clicks nothing

    Event<> OnInputEnd;                                         // the click
    Event<> onBackButtonPressed;

    void ShouldBounce(bool bounce) { mBounceOnTap = bounce; }
    void UseHitAction(bool use) { mUseHitAction = use; }        // clicks, but leaves the press to others
    void SetDefaultScale(Vector3 scale) { mDefaultScale = scale; }
    void AddObject(Collider* collider) override;                // lifting the finger on it clicks too
    void RemoveObject(Collider* collider) override;

    int GetHighlightMask() const override;
    bool WantsToClaim() override;
    bool PressBegin(const Press& press) override;
    bool PressUpdate(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;
    void HitPress(const Press& press) override;
    void ReleasePress(const Press&) override { CancelPress(); }
    bool GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;
    void OnBackButtonPressed() override;

    float bounciness = 0.2f;                                    // how much it swells; may be set in the template

protected:
    void Start() override;
    virtual void InputBegin(Vector2 screenPosition);
    virtual void InputUpdate(Vector2 screenPosition, ActivatedByInputMethod method);
    virtual void InputEnd(Vector2 screenPosition, ActivatedByInputMethod method);
    void OnTap(ActivatedByInputMethod method);

    Ref<InputHandler> mHandler;

private:
    static const ComponentClass<ButtonInputHandler> registered;

    void CancelPress();
    void UnselectButton();
    void StartBounce(bool up);

    Vector3 mDefaultScale;                                      // at rest; zero: as it is when it starts
    bool mBounceOnTap = true;
    bool mUseHitAction = false;
    RoutineHandle mAction;
    Vector2 mPositionOnInputBegin;
    bool mIsPressed = false;
    bool mMovedTooMuch = false;
    std::vector<Ref<Collider>> mCollider;
};
