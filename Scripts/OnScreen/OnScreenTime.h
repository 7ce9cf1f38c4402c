// OnScreenTime.h
// How fast the game runs.
#pragma once

#include "Scripts/OnScreen/OnScreenButton.h"
#include "Scripts/OnScreen/OnScreenWindow.h"

#include <deque>

class OnScreenTime : public OnScreenWindow
{
public:
    struct PresetButton : OnScreenButton
    {
        // The whole number gives the label and the speed, so 5 becomes "5x" and 5.0f.
        explicit PresetButton(int scale) : OnScreenButton(std::to_string(scale) + "x"), timeScale(static_cast<float>(scale)) {}
        float timeScale;
    };

    std::string windowTitle() const override { return "Time"; }

protected:
    void Created() override;
    void DrawWindow() override;

private:
    static const ComponentClass<OnScreenTime> registered;
    void OnPresetPressed(const PresetButton& pressed);
    void Mark(float timeScale);

    // Must keep its elements in place: the callbacks, the links between buttons and firstSelected
    // all point into it.
    std::deque<PresetButton> mButtons;
};
