// SliderInputHandler.h
// Drags a slider's thumb: a finger takes it along at once, the mouse where it grabbed it, the pad's stick pushes it.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

class BoxCollider;
class InputHandler;
class ModularInputHandler;
class Slider;

class SliderInputHandler : public UIInputModule
{
public:
    bool WantsToClaim() override { return true; }
    bool TouchBegin(int fingerId) override;
    bool TouchUpdate(int fingerId, Vector2 movement, const Touch& touch) override;
    bool TouchEnded(int fingerId, const Touch& touch, bool justCleanUp) override;
    bool MouseBegin(int mouseBtn) override;
    bool MouseUpdate(int btnId, Vector2 movement) override;
    bool MouseEnded(int mouseBtn, bool justCleanUp) override;
    bool GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;
    bool GamePadEnd(int index, bool justCleanUp) override;
    void HitControllerInput(int number) override;
    void OnBackButtonPressed() override;
    std::function<Vector3()> GetHighlightPositionMethodPointer() override;      // the thumb, while it is held
    std::function<Vector3()> GetHighlightSizeMethodPointer() override;

protected:
    void Start() override;

private:
    static const ComponentClass<SliderInputHandler> registered;

    void SetValue(float x, float from, float to);
    void Bounce(bool up);

    Ref<ModularInputHandler> mInputHandler;
    Ref<Slider> mSlider;
    Ref<BoxCollider> mCollider;                         // of the track
    Ref<InputHandler> mClaimee;                         // whom the pad goes back to
    Vector3 mDefaultScale;
    float mStartPosition = 0;                           // from the thumb's middle to the mouse that grabbed it
    RoutineHandle mAction;
};
