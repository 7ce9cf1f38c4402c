// FrameLists.h
// Who gets Start, Update and AfterUpdate, in which order. Lists may change while they're walked:
// what joins during a pass waits for the next one, what leaves is passed over.
#pragma once

#include <vector>

class Behaviour;

class FrameLists
{
public:
    static void Add(Behaviour& behaviour);
    static void Remove(Behaviour& behaviour);

    static void RunStarts();                    // repeated until none is left
    static void RunUpdates();
    static void RunAfterUpdates();
};
