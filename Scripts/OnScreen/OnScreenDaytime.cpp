/*
 * Offers four times of day as a row of buttons. A press hands the preset's time to the
 * DayController, which is looked up at that moment; without one the press does nothing.
 */
#include "Scripts/OnScreen/OnScreenDaytime.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/OnScreen/OnScreenWindowManager.h"
#include "Scripts/World/DayController.h"

const ComponentClass<OnScreenDaytime> OnScreenDaytime::registered =
    ComponentClass<OnScreenDaytime>("OnScreenDaytime").Base<OnScreenWindow>();

void OnScreenDaytime::Created()
{
    static constexpr std::pair<const char*, float> kPresets[] = {
        { "Sunrise", 0.2f },
        { "Midday", 0.5f },
        { "Sunset", 0.8f },
        { "Midnight", 0.f },
    };
    rect = { 0, 0, static_cast<float>(Screen::Width() / 3), OnScreenWindowManager::BUTTON_HEIGHT() * 2 + 50 };
    for (const auto& [label, time] : kPresets)
    {
        // Referred to by its callback and later by the links, so it has to stay where it is;
        // appending to a deque doesn't move it.
        PresetButton& preset = mBtnPresets.emplace_back(label, time);
        preset.callback = [&preset] { OnPresetPressed(preset); };
    }
    OnScreenElement::LinkRow(mBtnPresets);
    firstSelected = &mBtnPresets.front();
}

void OnScreenDaytime::OnPresetPressed(const PresetButton& preset)
{
    if (DayController* day = GlobalGameObjects::DayController())
        day->setTimeValue(preset.time);
}

void OnScreenDaytime::DrawWindow() { DrawRow(mBtnPresets); }
