// SwipeAreaModule.h
// On the help board's frame: a quick swipe turns the page. Until the finger is lifted the page follows it.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

#include <optional>

class PopupHelpBoard;

class SwipeAreaModule : public UIInputModule
{
public:
    bool WantsToClaim() override { return true; }
    bool PressBegin(const Press& press) override;
    bool PressUpdate(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;

protected:
    void Start() override;

private:
    static const ComponentClass<SwipeAreaModule> registered;

    Ref<PopupHelpBoard> mHelpBoard;
    std::optional<ActivatedByInputMethod> mDevice;      // that swipes right now
    float time = 0;                                     // real seconds since the press
    Vector2 startPosition;
    Vector2 currentPosition;
};
