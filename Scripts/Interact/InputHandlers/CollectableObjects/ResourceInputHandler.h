// ResourceInputHandler.h
// A resource on the pasture. Picked up, it flies to its counter and counts there. When the storage is full it
// stays, and after a while it's lost.
#pragma once

#include "Scripts/Interact/Highlightable.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/CollectableInputHandler.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/World/ResourceSystem/Resource.h"

class ResourceInputHandler : public CollectableInputHandler, public Highlightable, public ISavegameSerializeable
{
public:
    static constexpr float TIME_WITH_FULL_STORAGE = 60;         // seconds until it's lost

    Resource resourceType = Resource::HappyStars;               // set in the template
    bool DoNotCollect = false;                                  // it just jumps out of where it was

    bool isCollected() const { return mIsCollected; }
    void FlyToCounter();                                        // it counts already as collected
    bool WantsToClaim() override { return !mIsCollected; }
    bool CanBeAttracted() const override;
    void CollectWithGamepad(GamePadDevice& gamePad) override;
    int GetHighlightMask() const override;

    void OnActivated() override;
    void OnDeactivated() override;
    void OnLoad(const AttributeKinds&) override {}

protected:
    void Start() override;
    void Destroyed() override;
    void OnHit(bool isInput) override;
    virtual void PlayOnHitAnimation() { FlyToCounter(); }
    virtual Vector3 GetPositionForSaveGame() const;

private:
    static const ComponentClass<ResourceInputHandler> registered;

    void CollectResource();
    void ReportChallenges() const;
    void OfferLargerStorage();
    Routine GetLost();
    void SetPosition(Vector3 position);
    void SetCollected(bool collected);

    bool mIsCollected = false;
    RoutineHandle mGettingLost;
};
