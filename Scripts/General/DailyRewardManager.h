// DailyRewardManager.h
// Gems for playing every day: the more days in a row, the more of them. A reward is offered when the player comes to
// the pasture, and counts once its dialog pays it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Date.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <deque>
#include <vector>

class DailyRewardManager : public Behaviour, public ISavegameSerializeable
{
public:
    int GetConsecutiveDays(Date now = Date::Now()) const;       // the day of the reward that is due then, from 1; -1: none is
    void OnMainMenuStateChanged(bool nowIsInMainMenu);
    void UpdateConsecutiveDays();                       // the reward on offer was taken

    // ---- a film doubles it
    void DoubleDailyRewardStarted() { mDoubleDailyRewardActive = true; }
    void OnDoubleDailySucceeded();
    void OnDoubleDailyFailed() { mDoubleDailyRewardActive = false; }

    void OnLoad(const AttributeKinds&) override {}

protected:
    void Start() override;
    void AppPaused(bool paused) override;

private:
    static const ComponentClass<DailyRewardManager> registered;

    struct TimeData
    {
        int consecutiveDays = 0;
        Date time;
        bool HasValue() const { return consecutiveDays > 0; }
    };
    void CreatePopup(int newConsecutiveDays, bool doubleReward);
    Date LastReward() const;

    int consecutiveDays = 0;
    Date dateOfFirstAppStart;
    Date timeLastPopupShow;
    std::deque<Date> earlierRewards;                    // a few before that one
    std::vector<int> gemRewards;                        // of the first day, the second, ...; set in the scene
    bool mDoubleDailyRewardActive = false;
    TimeData mActiveRewardData;                         // on offer, not yet taken
};
