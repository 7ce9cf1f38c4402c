// PlayerStats.h
// How far the player has come: the level, the experience collected in it, and the time played. Enough experience
// brings the next level, and with it items for the shop and new environments.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/Shop/CurrencyPrices.h"
#include "Scripts/World/Environments/Environments.h"

#include <functional>
#include <vector>

class EnvironmentData;
class IIconSupplier;

class PlayerStats : public Behaviour, public ISavegameSerializeable
{
public:
    using Action = std::function<void()>;

    int MaxLevel = 99;                                  // no experience leads further; set in the scene

    // ---- saved
    int Level() const { return mLevel; }                // from 1
    void SetLevel(int level);
    int Experience() const { return mExperience; }      // in this level
    void SetExperience(int experience);                 // may bring new levels
    float TimePlayed() const { return static_cast<float>(mTimePlayed); }
    void SetTimePlayed(float seconds);
    Environments DueOffer() const { return mDueOffer; }
    void SetDueOffer(Environments environment) { mDueOffer = environment; }

    // ---- the way to the next level
    int GetExperienceRequiredForLevelUp() const;
    int GetExperienceLeftForLevelUp() const { return GetExperienceRequiredForLevelUp() - mExperience; }
    float GetLevelProgress();                           // 0..1. A level that is due comes first
    bool CheckLevelUp();                                // true when it brought one or more

    // ---- what levels unlock
    void CheckUnlocks(bool intoMainmenu);               // when the player comes to the pasture
    // Offers an environment that is new to the player; false when there is none. The callbacks hear of the answer.
    bool CheckEnvironmentUnlocks(const Action& callbackSuccess, const Action& callbackFailure);
    // Pays, with gems for what is missing. Who doesn't want that may get another choice.
    static void MoveToUnlockedEnvironment(EnvironmentData& environment, CurrencyPrices price, const Action& onCancel = {});

    void OnLoad(const AttributeKinds& kinds) override;

protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<PlayerStats> registered;

    Routine TriggerLevelUp();

    int mLevel = 1;
    int mExperience = 0;
    Environments mDueOffer = Environments::kUndefined;  // unlocked, but the player hasn't seen the offer yet
    double mTimePlayed = 0;                             // exact: beside days, a frame is nothing to a float
    RoutineHandle mLevelUpAction;                       // waits to tell the player
    std::vector<IIconSupplier*> mUnlockedItems;         // by the levels that it will tell of
};
