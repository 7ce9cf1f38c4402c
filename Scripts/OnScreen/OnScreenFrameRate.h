// OnScreenFrameRate.h
// Frees the frame rate or holds it at a preset, to see how the game copes with slow devices.
#pragma once

#include "Scripts/OnScreen/OnScreenButton.h"
#include "Scripts/OnScreen/OnScreenWindow.h"

#include <deque>

class OnScreenFrameRate : public OnScreenWindow
{
public:
    static constexpr int DEFAULT_TARGET_FPS = 60;

    struct PresetButton : OnScreenButton
    {
        explicit PresetButton(int fps) : OnScreenButton(std::to_string(fps)), mFps(fps) {}
        int mFps;
    };

    std::string windowTitle() const override { return "Frame Rate"; }

protected:
    void Created() override;
    void Update() override;
    void DrawWindow() override;

private:
    static const ComponentClass<OnScreenFrameRate> registered;
    void OnUnlimitedPressed();
    void OnPresetPressed(const PresetButton& pressed);
    void Mark(const PresetButton* pressed);

    // What holds, and what the buttons ask for: that holds from the next frame on.
    bool mUnlimitedFps = true;
    bool mTmpUnlimitedFps = true;
    int mTargetFps = DEFAULT_TARGET_FPS;
    int mTmpTargetFps = DEFAULT_TARGET_FPS;
    OnScreenButton mBtnUnlimitedFps{ "Unlimited FPS" };
    std::deque<PresetButton> mPresetButtons;
};
