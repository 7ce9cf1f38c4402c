/*
 * Draws a tinted button and runs its callback, with a press on the screen taking the same path as
 * the pad's click.
 */
#include "Scripts/OnScreen/OnScreenButton.h"

#include "Engine/Dev/DevGui.h"
#include "Scripts/OnScreen/OnScreenWindowManager.h"

void OnScreenButton::OnGamepadClick()
{
    if (callback)
        callback();
}

void OnScreenButton::Draw()
{
    static constexpr Color kDarker(0.7f, 0.7f, 0.7f, 0);
    const Color before = DevGui::tint();
    DevGui::setTint(gamepadActive() ? color - kDarker : color);
    const bool pressed = DevGui::Button(text, OnScreenWindowManager::BUTTON_HEIGHT());
    if (updateRect)
        mRect = DevGui::LastRect();
    // Put back before the callback, which thus runs under the caller's tint.
    DevGui::setTint(before);
    if (pressed)
        OnGamepadClick();
}
