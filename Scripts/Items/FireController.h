// FireController.h
// A fire burns, lights and warms what is near, or is out.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class LightMeshGenerator;
class LightZone;
class SpriteRenderer;

class FireController : public Behaviour, public ISavegameSerializeable, public IPoolable
{
public:
    static constexpr float FIRE_HEAT = 2;               // per second, for the sheep around it

    Event<> activateFireCallback;
    Event<> deactivateFireCallback;

    bool fireIsActive() const { return mFireIsActive; }
    void ActivateFire();                                // not when it's burnt down
    void DeactivateFire();

    void OnLoad(const AttributeKinds&) override {}
    void OnCreated() override { Init(); }
    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    virtual void Init();
    void Enabled() override { WarmZone(); }
    void Disabled() override { WarmZone(); }            // the player moves it

    float stateChangeDuration = 0.5f;                   // seconds; set in the template

private:
    static const ComponentClass<FireController> registered;
    void OnStateChanged(StateHandler::State previous, StateHandler::State current);
    bool GoOut();                                       // false: it was out
    void WarmZone() const;
    void PlaySound(const std::string& variation);

    bool mFireIsActive = false;
    std::vector<Ref<SpriteRenderer>> fireRenderer;      // the flames; set in the template
    Ref<LightZone> mLightZone;
    Ref<LightMeshGenerator> mLightMeshGenerator;
    SoundHandle mBurning;                               // heard only while the game is played
};
