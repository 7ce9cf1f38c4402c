// Cheats.h
// Helps developers to see something quickly: a new sheep, a thunder cloud, hungry sheep. Each cheat has a key; the
// cheat window asks for the same ones. Without the switch, which only development builds turn on, nothing happens.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Platform/Input.h"

#include <deque>

class Cheats : public Behaviour
{
public:
    void EnableCheats(bool enable);
    bool CheatsEnabled() const { return mCheatsEnabled; }
    Event<> cheatActivationStateChanged;

    std::deque<KeyCode> CheatQueue;             // asked for, the oldest first; carried out in the next update

    // Set in the scene.
    KeyCode keyToSpawnHeart = KeyCode::kNone;
    KeyCode keyToStartTutorial = KeyCode::kNone;
    KeyCode keyToGrowFruits = KeyCode::kNone;
    KeyCode keyToPauseGame = KeyCode::kNone;
    KeyCode keyToSpawnEachConsumable = KeyCode::kNone;
    KeyCode keyToSpawnThunderCloud = KeyCode::kNone;
    KeyCode keyToSpawnHappyStarsFromSheep = KeyCode::kNone;
    KeyCode keyToStartChallenge = KeyCode::kNone;
    KeyCode keyToToggleCheats = KeyCode::kNone;
    KeyCode keyToSpawnSheep = KeyCode::kNone;
    KeyCode keyToRemoveAllConsumables = KeyCode::kNone;
    KeyCode keyToSpawnAPuddle = KeyCode::kNone;
    KeyCode keyToToggleTvLayout = KeyCode::kNone;
    KeyCode keyToKillSheep = KeyCode::kNone;
    KeyCode keyToAddLevel = KeyCode::kNone;
    KeyCode keyToMakeNeedsAppear = KeyCode::kNone;
    KeyCode keyToUnlockAllItems = KeyCode::kNone;
    KeyCode keyToIncreasePasture = KeyCode::kNone;
    KeyCode keyToResetShop = KeyCode::kNone;
    KeyCode keyForUltimateCheat = KeyCode::kNone;
    KeyCode keyToHideHud = KeyCode::kNone;
    KeyCode keyToHideChallenges = KeyCode::kNone;
    KeyCode keyToShowWindowsManager = KeyCode::kNone;
    KeyCode keyToToggleAds = KeyCode::kNone;
    KeyCode keyToSpawnToys = KeyCode::kNone;

protected:
    void Update() override;

private:
    struct Cheat;
    static const ComponentClass<Cheats> registered;
    static const std::vector<Cheat>& All();

    void CarryOut(KeyCode key);
    void Pause();

    bool mCheatsEnabled = false;
    bool mPaused = false;                       // by the cheat
};
