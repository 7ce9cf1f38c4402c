// XpBoostManager.h
// Who has watched a film gains half as much experience again for ten minutes, also while the game is closed.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/Event.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class XpBoostManager : public Behaviour, public ISavegameSerializeable
{
public:
    static constexpr int XP_BOOST_DURATION_MINUTES = 10;

    static int GetBoostedExperience(int amount);        // what a reward is worth right now
    bool CanStartXpBoost() const;
    bool IsBoostActive() const { return boostActive; }

    // ---- the film
    void XpBoostInterstitialSucceeded();                // watched to its end
    void XpBoostInterstitialFailed();
    static Event<> OnXpBoostSuccess;
    static Event<> OnXpBoostFailed;
    static void Reset();

    void OnLoad(const AttributeKinds& kinds) override;

protected:
    void Update() override;

private:
    static const ComponentClass<XpBoostManager> registered;

    Date timeLastBoostStarted;
    bool boostActive = false;
};
