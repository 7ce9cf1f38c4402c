// SocialQuestDisplay.h
// Shows the service's quests on the pasture: a balloon for each one that runs, and a banner for new and solved ones.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Social/SocialQuestManager.h"

class SocialQuestBalloon;

class SocialQuestDisplay : public Behaviour
{
protected:
    void Created() override;
    void Start() override;
    void Destroyed() override;

private:
    using Quest = SocialQuestManager::Quest;
    static const ComponentClass<SocialQuestDisplay> registered;

    void Init();
    void LoadQuest(const Quest& quest);                 // it gets its balloon
    void LoadNewQuest(const Quest& quest);
    void OnQuestCompleted(const Quest& quest);
    void OnReload();
    void OnStateChanged(StateHandler::State previous, StateHandler::State current);
    void Announce(const Quest& quest, const char* headingKey);
    SocialQuestBalloon* BalloonOf(const Quest& quest) const;

    std::vector<Ref<SocialQuestBalloon>> mBalloons;
    bool mChecked = false;                              // those from before the player came to the pasture were announced
    int mAnnouncements = 0;                             // changes when nobody waits for the older ones any more
};
