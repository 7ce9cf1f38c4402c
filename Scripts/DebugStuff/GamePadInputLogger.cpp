/*
 * Asks for the axes and buttons of the pads by name in each frame and logs those in use.
 */
#include "Scripts/DebugStuff/GamePadInputLogger.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Platform/Input.h"

#include <cmath>

const ComponentClass<GamePadInputLogger> GamePadInputLogger::registered = ComponentClass<GamePadInputLogger>("GamePadInputLogger");

void GamePadInputLogger::Update()
{
    static constexpr int kPads = 10;
    static constexpr int kControls = 20;        // axes of each pad; buttons of all together
    // Pads count from 1 but controls from 0, which makes 10 times 20, or 200, axis names a frame.
    for (int pad = 1; pad <= kPads; ++pad)
        for (int control = 0; control < kControls; ++control)
        {
            const std::string axis = Format("joystick {0} analog {1}", pad, control);
            // Small values are left out, so a stick at rest doesn't fill the log: 0.05 is skipped,
            // -0.3 is written.
            if (const float value = Input::Axis(axis); std::abs(value) > 0.1f)
                LogInfo(Format("axis : {0} {1}", axis, value));
        }
    for (int control = 0; control < kControls; ++control)
        if (const std::string button = Format("Joystick Button {0}", control); Input::Button(button))
            LogInfo("button : " + button);
}
