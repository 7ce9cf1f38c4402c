// Tutorial.h
// Something that the player learns by doing it.
#pragma once

class Tutorial
{
public:
    // Saves carry the members' names.
    enum class TutorialState
    {
        kStateLocked = 0,
        kStateAvailable = 1,
        kStateHighlight = 2,            // running: points at its target
        kStateActive = 3,               // running: waits for the player to do it
        kStateDone = 4,
    };
};
