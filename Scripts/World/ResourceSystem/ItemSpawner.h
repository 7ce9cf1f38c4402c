// ItemSpawner.h
// Lets a prop give things: trees give wood, flowers petals, the well water. After a while it glitters; then taps
// make things jump out of it, until it has given all and needs time again.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <optional>

class InputHandler;
class Mesh;
class ParticleSystem;

class ItemSpawner : public IInputModule, public ISavegameSerializeable, public IPoolable
{
public:
    Event<> OnItemSpawned;                              // after each charge

    void EmitItem(Vector3 position, float collectTimer);        // one charge; pickups fly to their counters after that time
    void EmitRemainingItems(Vector3 position, float collectTimer);
    void Reset();                                       // whatever it still had is lost

    bool paused = false;                                // a tree that bears fruit gives no wood
    bool canBeHarvested() const { return mIsGlittering; }
    int initialAmount = 3;                              // charges, before it needs time again
    int usedCharges() const { return mUsedCharges; }
    float timeUntilAvailable() const { return mTimeUntilAvailable; }        // seconds
    void setTimeUntilAvailable(float seconds) { mTimeUntilAvailable = seconds; }

    bool WantsToClaim() override { return true; }
    bool PressBegin(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;
    void HitPress(const Press& press) override { OnTapped(press.position); }
    bool GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

    void OnLoad(const AttributeKinds&) override {}
    void OnActivated() override;
    void OnDeactivated() override { StopGlittering(); }
    int GetPoolPriority() const override { return 1; }

    virtual void AllowResourceHarvest();                // it may refuse: then it's asked again later

protected:
    virtual void StartSpawningItems(Vector3 position) { EmitItem(position, 0.1f); }
    virtual void OnResourceHarvested();
    void Update() override;
    void Destroyed() override;

    ObjectPool::ObjectType itemType{};                 // set in the template

private:
    static const ComponentClass<ItemSpawner> registered;

    void Glitter();
    void StopGlittering();
    void StartWaiting();
    void SetPriority(float priority) const;
    void OnTapped(Vector2 screenPosition);
    Vector3 WorldPosition(Vector2 screenPosition) const;

    // Set in the template.
    Ref<SceneObject> glitter;                           // what flies around it; may be none
    Ref<SceneObject> glitteringObject;                  // whose pictures glitter
    int itemsPerCharge = 1;
    int tapsPerEmission = 1;
    float minHarvestInterval = 60;                      // seconds from the last charge to the next glitter
    float maxHarvestInterval = 120;
    bool destroyOnHarvest = false;                      // it's used up then

    int mUsedCharges = 0;
    float mTimeUntilAvailable = 1;
    bool mIsGlittering = false;
    float mTimeGlittering = 0;
    int mTapped = 0;                                    // taps for the next charge
    float mTimeToResetTaps = 0;
    Vector2 mInputLocation;                             // where the press began
    std::optional<float> mTimeInputBegan;               // none: no press
    Ref<ParticleSystem> mParticleInstance;
    Ref<Mesh> mParticleMesh;
};
