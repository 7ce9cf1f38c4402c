/*
 * Living takers stand in a list in the order they came, and the last one is the current one.
 */
#include "Engine/Platform/InputTaker.h"

#include "Engine/Platform/DeviceQueue.h"
#include "Engine/Platform/PadSystem.h"

static std::vector<InputTaker*> sTakers;

InputTaker* InputTaker::Current() { return sTakers.empty() ? nullptr : sTakers.back(); }

InputTaker::InputTaker() : mPointer(Input::MousePosition())
{
    // Before it joins the list: PadSystem sends its releases to the current taker, so later they
    // would end here instead of reaching the game.
    DeviceQueue::ReleaseAll();
    PadSystem::ReleaseAll();
    sTakers.push_back(this);
}

InputTaker::~InputTaker() { std::erase(sTakers, this); }
