// OnScreenDaytime.h
// Sets the pasture's clock.
#pragma once

#include "Scripts/OnScreen/OnScreenButton.h"
#include "Scripts/OnScreen/OnScreenWindow.h"

#include <deque>

// A window with one row of buttons, each of which carries the time it sets. They are made in
// Created() and merely drawn after that.
class OnScreenDaytime : public OnScreenWindow
{
public:
    struct PresetButton : OnScreenButton
    {
        PresetButton(const std::string& label, float dayTime) : OnScreenButton(label), time(dayTime) {}
        float time;                             // 0..1 over one day
    };

    std::string windowTitle() const override { return "Daytime"; }

protected:
    void Created() override;
    void DrawWindow() override;

private:
    static const ComponentClass<OnScreenDaytime> registered;
    static void OnPresetPressed(const PresetButton& preset);

    // Not a vector: its growth would move the buttons, which can't be copied and are referred to
    // by address.
    std::deque<PresetButton> mBtnPresets;
};
