// SwipeAreaModule.h
// On the help board's frame: a quick swipe turns the page. Until the finger is lifted the page follows it.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

class PopupHelpBoard;

class SwipeAreaModule : public UIInputModule
{
public:
    bool WantsToClaim() override { return true; }
    bool TouchBegin(int fingerId) override;
    bool TouchUpdate(int fingerId, Vector2 movement, const Touch& touch) override;
    bool TouchEnded(int fingerId, const Touch& touch, bool justCleanUp) override;
    bool MouseBegin(int mouseBtn) override;
    bool MouseUpdate(int btnId, Vector2 movement) override;
    bool MouseEnded(int mouseBtn, bool justCleanUp) override;

protected:
    void Start() override;

private:
    enum class Pointer { kNone, kTouch, kMouse };
    static const ComponentClass<SwipeAreaModule> registered;

    void Begin(Pointer pointer, Vector2 position);
    void Move(Pointer pointer, Vector2 position);
    void End(Pointer pointer);

    Ref<PopupHelpBoard> mHelpBoard;
    Pointer mPointer = Pointer::kNone;                  // the first one counts, as long as it is down
    float time = 0;                                     // real seconds since the press
    Vector2 startPosition;
    Vector2 currentPosition;
};
