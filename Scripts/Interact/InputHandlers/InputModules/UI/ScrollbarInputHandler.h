// ScrollbarInputHandler.h
// Drags a scrollbar's thumb: a finger takes it along at once, the mouse where it grabbed it, the pad's stick pushes it.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

class BoxCollider;
class InputHandler;
class ModularInputHandler;
class Scrollbar;

class ScrollbarInputHandler : public UIInputModule
{
public:
    bool WantsToClaim() override { return true; }
    bool TouchBegin(int fingerId) override;
    bool TouchUpdate(int fingerId, Vector2 movement, const Touch& touch) override;
    bool MouseBegin(int mouseBtn) override;
    bool MouseUpdate(int btnId, Vector2 movement) override;
    bool GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;
    void HitControllerInput(int number) override;
    std::function<Vector3()> GetHighlightPositionMethodPointer() override;      // the thumb, while it is held
    std::function<Vector3()> GetHighlightSizeMethodPointer() override;

protected:
    void Start() override;

private:
    static const ComponentClass<ScrollbarInputHandler> registered;

    void SetValue(float y, float from, float to);

    Ref<ModularInputHandler> mInputHandler;
    Ref<Scrollbar> mScrollbar;
    Ref<BoxCollider> mCollider;                         // of the whole bar
    Ref<InputHandler> mClaimee;                         // whom the pad goes back to
    float mStartPosition = 0;                           // from the thumb's middle to the mouse that grabbed it
};
