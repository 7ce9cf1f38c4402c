// InputEvents.h
// The window hands every event of the system to the devices here: fingers, mouse, keys, pads, and whether the
// program is shown, has the focus or is to end.
#pragma once

void HandleInputEvent(const void* sdlEvent);
