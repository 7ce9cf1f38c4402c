// SaveGameRescue.h
// Looks through the saved game before it's loaded. Where a file is damaged, the save before takes its place.
#pragma once

#include <string>

class SaveGameRescue
{
public:
    enum class Result
    {
        kWhole,                                 // or there is no game yet, or the player knows what is damaged
        kEarlier,                               // the save before is back, or its files where this one's were damaged
        kDamaged,                               // something is so in both: what can still be read counts
        kLocked,                                // written with another key, or for another user's eyes only. It must stay as it is
    };
    static Result Run();

    // Takes that file alone from the game to go back to. False when it isn't damaged, is damaged there as well, or can't be moved.
    static bool Mend(const std::string& group);

    // Of a damaged file, before it's replaced. Each damage has a copy of its own; a file that can't be read at all is moved.
    // False when that damage is known: a land stays damaged until the flock goes there.
    static bool KeepCopy(const std::string& path);
};
