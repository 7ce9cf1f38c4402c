/*
 * Lets the frame rate run free or holds it at a preset. The buttons change only the mTmp values
 * and their colours; Update() takes these values over, resizes the window and passes the rate on
 * in each frame. The row of presets is drawn by the value taken over, so it appears together with
 * the new size.
 */
#include "Scripts/OnScreen/OnScreenFrameRate.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/Constant.h"

const ComponentClass<OnScreenFrameRate> OnScreenFrameRate::registered =
    ComponentClass<OnScreenFrameRate>("OnScreenFrameRate").Base<OnScreenWindow>();

static constexpr int kUnlimited = -1;

void OnScreenFrameRate::Created()
{
    rect = { 20, 20, static_cast<float>(Screen::Width() / 5), static_cast<float>(Screen::Height()) / 5 };
    mBtnUnlimitedFps.color = Constant::Color::green;
    mBtnUnlimitedFps.callback = [this] { OnUnlimitedPressed(); };
    for (const int fps : { 1, 2, 5, 10, 30, 60 })
    {
        PresetButton& preset = mPresetButtons.emplace_back(fps);
        preset.callback = [this, &preset] { OnPresetPressed(preset); };
        // Set one way only: LinkBelow() would also overwrite the way down each time and leave it
        // at the last preset, 60, instead of the first.
        preset.gamepadNeighbours[GamePadDirection::Up] = &mBtnUnlimitedFps;
    }
    OnScreenElement::LinkRow(mPresetButtons);
    mBtnUnlimitedFps.gamepadNeighbours[GamePadDirection::Down] = &mPresetButtons.front();
    firstSelected = &mBtnUnlimitedFps;
    Mark(nullptr);
}

void OnScreenFrameRate::Mark(const PresetButton* pressed)
{
    // With nullptr no address matches and all presets turn red.
    for (PresetButton& preset : mPresetButtons)
        preset.color = &preset == pressed ? Constant::Color::green : Constant::Color::red;
}

void OnScreenFrameRate::OnUnlimitedPressed()
{
    mTmpUnlimitedFps = !mTmpUnlimitedFps;
    mBtnUnlimitedFps.color = mTmpUnlimitedFps ? Constant::Color::green : Constant::Color::red;
    Mark(nullptr);
}

void OnScreenFrameRate::OnPresetPressed(const PresetButton& pressed)
{
    Mark(&pressed);
    mTmpTargetFps = pressed.mFps;
}

void OnScreenFrameRate::Update()
{
    const auto width = static_cast<float>(Screen::Width());
    const auto height = static_cast<float>(Screen::Height());
    if (mTmpUnlimitedFps != mUnlimitedFps)
    {
        mUnlimitedFps = mTmpUnlimitedFps;
        // Either switch returns to 60, so an earlier preset isn't kept; OnUnlimitedPressed() has
        // cleared its mark too.
        mTargetFps = mTmpTargetFps = DEFAULT_TARGET_FPS;
        // On a 1920 x 1080 screen: 384 x 384 when unlimited, 540 x about 309 with the presets.
        rect.width = mUnlimitedFps ? width / 5 : height * 0.5f;
        rect.height = mUnlimitedFps ? width / 5 : height / 3.5f;
    }
    if (!mUnlimitedFps)
        mTargetFps = mTmpTargetFps;
    Time::SetTargetFrameRate(mUnlimitedFps ? kUnlimited : mTargetFps);         // the game's window sets its own with each change
}

void OnScreenFrameRate::DrawWindow()
{
    mBtnUnlimitedFps.Draw();
    if (!mUnlimitedFps)
        DrawRow(mPresetButtons);
}
