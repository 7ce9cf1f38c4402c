// DecayHandler.h
// Wears a prop down until it breaks: with each use, with time, by damage. A bar above it tells how much it still
// takes. A broken prop shows its broken look and stops working; whoever taps it may have it rebuilt, otherwise
// it is gone after a while.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/Shop/ShopItem.h"

class ActivateOnTap;
class ProgressBar;

class DecayHandler : public Behaviour, public ISavegameSerializeable, public IPoolable, public IActivatableOnTap
{
public:
    static constexpr float REBUILD_PARTICLE_FACTOR = 20;    // per second and square unit of the prop
    static constexpr float FADE_DURATION = 0.25f;           // seconds, of the bar

    Event<> ObjectDecayed;                                  // it has just broken
    Event<> ObjectRebuild;                                  // a rebuild begins

    float decayValue() const { return _decayValue; }        // 1 when it's as new; saved
    void setDecayValue(float value);
    bool isDecayed() const;                                 // broken, or burnt out

    virtual void OnObjectUse(float percentage);             // of one full use; shows the bar
    void OnObjectUse() { OnObjectUse(1); }
    void ObjectLostDurability(float durability) { setDecayValue(_decayValue - durability); }

    void ShowDecayBar(float duration);                      // seconds, at least
    void ShowDecayBar(bool stayOpen);                       // until everybody who asked for it hides it again
    void HideDecayBar(bool stayOpen);

    void OnLoad(const AttributeKinds&) override {}
    void OnActivated() override;
    void OnDeactivated() override;
    void OnCreated() override { Init(); }
    int GetPoolPriority() const override { return 1; }

    int GetPriority() const override { return 0; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return true; }

protected:
    virtual void Init();
    virtual std::string GetPopupDescription() const { return "T_POPUP_REBUILD_OBJECT"; }
    virtual void RequestRebuild(Vector2 screenPosition);    // asks the player
    virtual void OnRebuild();
    virtual void OnBuildDone() {}
    virtual void OnDecayed() = 0;
    virtual void OnWillBeRemoved() = 0;
    void Destroyed() override;

private:
    static const ComponentClass<DecayHandler> registered;

    float _decayValue = 1;

    // Set in the template.
    Ref<SceneObject> completeObject;                        // how it looks while it works; may be none
    Ref<SceneObject> brokenObject;                          // and when it's broken
    Ref<SceneObject> decayParticle;                         // what flies about when it breaks
    std::vector<Ref<Component>> completeScripts;            // which work only as long as it does
    float minutesToDecay = 0;                               // in use, from new to broken
    float minutesToBeRemoved = 0;                           // once it's broken; 0: it stays
    float durabilityUsePerActivation = 0;                   // what one full use costs
};
