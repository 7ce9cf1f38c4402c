/*
 * Offers fixed game speeds as a column of buttons. Created builds and links them, DrawWindow draws
 * them, and a press goes through OnPresetPressed, which sets the time scale and has Mark recolour
 * the column.
 */
#include "Scripts/OnScreen/OnScreenTime.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/Constant.h"
#include "Scripts/OnScreen/OnScreenWindowManager.h"

const ComponentClass<OnScreenTime> OnScreenTime::registered = ComponentClass<OnScreenTime>("OnScreenTime").Base<OnScreenWindow>();

void OnScreenTime::Created()
{
    for (const int scale : { 0, 1, 2, 3, 5, 10, 15 })
    {
        PresetButton& preset = mButtons.emplace_back(scale);
        // The callback keeps a reference to its own button, which stays valid because a deque
        // doesn't move its elements when more are added at the end.
        preset.callback = [this, &preset] { OnPresetPressed(preset); };
        if (mButtons.size() > 1)
            OnScreenElement::LinkBelow(mButtons[mButtons.size() - 2], preset);
    }
    // One row more than the seven presets, for the Hide button that OnScreenWindow::Draw puts
    // below them.
    const float rows = static_cast<float>(mButtons.size() + 1);
    rect = { 0, 0, static_cast<float>(Screen::Width() / 4), (OnScreenWindowManager::BUTTON_HEIGHT() + 12) * rows + 20 };
    firstSelected = &mButtons.front();
    // Only colours the 1x button; the time scale itself isn't touched until a press.
    Mark(1);
}

void OnScreenTime::Mark(float timeScale)
{
    for (PresetButton& preset : mButtons)
        preset.color = preset.timeScale == timeScale ? Constant::Color::green : Constant::Color::red;
}

// A pause that somebody asked for ends with it.
void OnScreenTime::OnPresetPressed(const PresetButton& pressed)
{
    Time::SetScale(pressed.timeScale);
    Mark(pressed.timeScale);
}

void OnScreenTime::DrawWindow()
{
    for (PresetButton& preset : mButtons)
        preset.Draw();
}
