// Shepherd.h
// Looks after a flock as a player does, for hours if need be: one thing at a time, and each takes its time. It plays
// with the things themselves and not through touches, so that nothing depends on what is in view.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Sheep/Needs/SheepNeeds.h"

class FlockSheep;
class Item;
class Player;
class SheepValue;

class Shepherd
{
public:
    enum class Kind
    {
        kNone,                                  // nobody is there, and nothing was ever bought
        kCareless,                              // bought a few things, and looks after one sheep every two minutes
        kGood,                                  // does something every eight seconds
    };
    enum class Pace
    {
        kQuick,                                 // ten frames a second
        kLikeTheGame,                           // sixty
    };
    Shepherd(Kind kind, Player& player, Pace pace = Pace::kQuick) : mKind(kind), mPace(pace), mPlayer(player) {}

    void BuyThings() const;                     // what a player with room for that flock can have
    void Watch();                               // about a second; longer when something is to do
    Event<float> OnTimePassed;                  // a second, or a part of one

private:
    void Pass(float seconds) const;
    void Help();
    const SheepValue* TroubleOf(const FlockSheep& sheep) const;         // none: it's well, or helps itself
    void Help(FlockSheep& sheep, SheepNeeds need);
    void LookAfterPasture();

    bool Bring(FlockSheep& sheep, Item* item) const;        // carries it there; false: nothing to carry it to
    void Warm(FlockSheep& sheep) const;
    static void Inject(FlockSheep& sheep);
    void Throw(FlockSheep& sheep) const;
    bool Provide();
    bool CheerUp();
    bool Shear();
    static void Repair();
    static void DispelThunder();
    void LetItRain(float seconds) const;        // holds a rain cloud over dry ground, here and there
    bool TapFruitTree(size_t enough = 1) const;
    bool DrawWater() const;
    void Sow();

    Kind mKind;
    Pace mPace;
    Player& mPlayer;
    float mUntilNextHelp = 0;                   // seconds
    float mUntilNextSeeds = 0;
    size_t mNextJob = 0;
};
