// EnvironmentData.h
// One of the places where the flock can live: how it looks, what it costs, and whether the player has it.
#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Engine/Core/Ref.h"
#include "Engine/Maths/Curve.h"
#include "Scripts/Shop/IIconSupplier.h"
#include "Scripts/World/Environments/Environments.h"

#include <string>
#include <vector>

class Sprite;
template <class T> class RecordClass;

class EnvironmentData : public IIconSupplier
{
public:
    NAMED_ENUM(State,
        kStateLocked = 0,
        kStateBuyable = 1,                              // unlocked, but still to be bought
        kStateAvailable = 2,
        kStateActive = 3,                               // the flock lives there
    );

    // ---- set by designers
    Environments environmentType = Environments::kFarm;
    std::string mEnumIdentifier;
    std::string materialName;                           // of the ground, in the bundle "materials"
    Gradient skyGradientTop;                            // from day to night
    Gradient skyGradientBottom;
    Color grassColor;                                   // tints of what grows and lies there
    Color stoneColor;
    Color menuGroundColor;
    std::string resourceName;                           // the scenery behind the pasture, in the bundle "prefabs"
    Ref<Sprite> icon;
    Ref<Sprite> iconSmall;
    std::vector<std::string> environmentSpecificObjects;        // classes that only live there
    Color iconBackgroundColor;
    int priceToBuy = 0;                                 // happy stars
    bool unlockedFromStart = false;                     // its unlock is no news

    // ---- whether the player has it
    int GetFinalPrice() const;                          // half of it in its season
    bool CheckUnlock();                                 // true when that is news for the player
    bool Unlock();
    void Buy();                                         // the caller pays
    void Activate();
    void Deactivate();
    State GetState() const { return mState; }
    void SetState(State state) { mState = state; }
    bool HasUnseenUnlock() const { return mHasUnseenUnlock; }
    void SetUnseenUnlock() { mHasUnseenUnlock = true; }
    void UnlockSeen();

    std::string GetUnlockText() const;                  // which level it takes
    const std::string& GetEnumIdentifier() const { return mEnumIdentifier; }
    const std::string& GetName() const;
    static std::string GetName(Environments environment);
    SceneObject* SupplyIcon(int layer) const override;

private:
    static const RecordClass<EnvironmentData> record;

    State mState = State::kStateLocked;
    bool mHasUnseenUnlock = false;
    mutable std::string mName;
};
