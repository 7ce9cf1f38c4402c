// LocalQuests.h
// Quests as a service might set them: a few each week, which count what the game reports. How far they are stands in
// "quests.json" of the data folder.
#pragma once

#include "Engine/Files/Files.h"

#include <optional>
#include <string>
#include <vector>

class LocalQuests
{
public:
    enum State
    {
        kOpen = 2,
        kAccepted = 3,
        kCompleted = 4,
        kClaimed = 5,
        kExpired = 6,
    };
    struct Quest
    {
        std::string id;
        const char* text;                               // its key
        const char* event;                              // what counts
        int64_t total;
        Bytes reward;
        int64_t begin;                                  // seconds since 1970
        int64_t end;
        State state = kOpen;
        int64_t progress = 0;
    };

    static int64_t ThisWeek();
    static std::vector<Quest> OfWeek(int64_t week);     // those of another than this one have expired
    static std::vector<Quest> OfThisWeek() { return OfWeek(ThisWeek()); }
    static bool Accept(const std::string& id);
    static bool Claim(const std::string& id);           // false: it isn't completed
    static std::vector<Quest> Count(const std::string& event, int64_t increment);       // those that are completed by it

private:
    static bool Move(const std::string& id, State from, State to);
    static void Keep(const Quest& quest);
};
