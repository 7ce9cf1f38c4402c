// OnlyInstance.h
// Two programs that play with the same data folder would overwrite each other's saves, so the second one calls the
// first one's window to the front and ends.
#pragma once

#include <string>

class OnlyInstance
{
public:
    // For as long as this program runs. False: another one has the folder, and has been called.
    static bool Claim(const std::string& folder);
    static bool TakeCall();                     // true once after somebody called
};
