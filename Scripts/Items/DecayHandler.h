// DecayHandler.h
// Wears a prop down until it breaks: with each use, with time, by damage. A bar above it tells how much it still
// takes. A broken prop shows its broken look and stops working; whoever taps it may have it rebuilt. Some are
// gone after a while.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/Shop/CurrencyPrices.h"

class ActivateOnTap;
class Mesh;
class ParticleSystem;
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
    static bool IsPlayed();                                 // what breaks or burns now is seen and heard
    Mesh* particleMesh() const { return mParticleMesh; }    // the area of its pictures: where sparks on it are born

    void OnObjectUse(float percentage = 1);                 // of one full use; shows the bar
    void OnObjectActive(float timeActive);                  // seconds; wears it as 'minutesToDecay' says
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
    virtual void RequestRebuild();                          // asks the player
    virtual void OnRebuild();
    virtual void OnBuildDone() {}
    virtual void OnDecayed() = 0;
    virtual void OnWillBeRemoved() {}
    void Update() override;
    void Destroyed() override;

    bool mDecayOverTime = false;                            // it wears while it works, used or not

private:
    static const ComponentClass<DecayHandler> registered;

    float valueToSave() const { return mIsRebuilding ? 1 : _decayValue; }      // the rebuild is paid already
    void ShowLook(bool broken);
    void SetTapped(bool tapped);
    Routine StayBroken();
    void ShowBreaking();
    void StopBreaking();
    void LeavePasture();
    bool IsHeld() const;                                    // by the player, who may be moving it

    void OpenBar();
    Routine MoveBar();
    void CloseBar();

    std::vector<CurrencyPrices> GetObjectPrice() const;       // none: it costs nothing
    void OnRebuildAccepted();
    void PayAndRebuild();
    Routine PlayRebuildAnimation();
    void FinishRebuild();
    void Bounce() const;

    float _decayValue = 1;
    Ref<ActivateOnTap> mActivateOnTap;
    Ref<Mesh> mParticleMesh;

    RoutineHandle mDecayedAction;                           // while it is broken
    Ref<ParticleSystem> mDecayParticleInstance;
    bool mPopupAllowed = false;                             // a tap may ask for the rebuild
    bool mIsRebuilding = false;
    Ref<SceneObject> mRebuildFX;

    Ref<ProgressBar> mDecayProgressBar;                     // made when it's first shown
    RoutineHandle mBarUpdateAction;
    bool mIsCurrentlyShowingDecayBar = false;
    int mForcedDecayBar = 0;                                // so many want it to stay
    float mDecayBarTimer = 0;                               // seconds left for the others

    // Set in the template.
    Ref<SceneObject> completeObject;                        // how it looks while it works; may be none
    Ref<SceneObject> brokenObject;                          // and when it's broken
    Ref<SceneObject> decayParticle;                         // what flies about when it breaks
    std::vector<Ref<Component>> completeScripts;            // which work only as long as it does
    float minutesToDecay = 0;                               // in use, from new to broken
    float minutesToBeRemoved = 0;                           // once it's broken; 0: it stays
    float durabilityUsePerActivation = 0;                   // what one full use costs
};
