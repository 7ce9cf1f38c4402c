// EasterEggSpawner.h
// A thing in which eggs hide. As soon as it or one of its eggs is touched, they jump out.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/ObjectPool/IPoolable.h"

#include <vector>

class ActivateOnTap;

class EasterEggSpawner : public Behaviour, public IPoolable, public IActivatableOnTap
{
public:
    struct SpawnData
    {
        Ref<SceneObject> spawnPosition;
        bool isOccupied = false;
    };

    int GetEmptySlots() const;
    bool ShowEasterEgg();                                       // hides another one; false when there's no room

    void OnActivated() override;
    void OnDeactivated() override;

    int GetPriority() const override { return 1; }              // before the egg itself
    bool OnTapBegan(Vector2 screenPosition, ActivatedByInputMethod inputMethod) override;
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return true; }

private:
    static const ComponentClass<EasterEggSpawner> registered;

    struct HiddenEgg
    {
        Ref<SceneObject> egg;
        size_t index = 0;                                       // of its place
    };
    std::vector<size_t> EmptySlots() const;
    bool CreateEgg(size_t index);
    void OnTapped();
    void FindEgg(const HiddenEgg& hiddenEgg);
    void ActivateEgg(SceneObject& egg);
    ActivateOnTap* OwnTaps() const;

    std::vector<SpawnData> spawnData;                           // set in the template
    std::vector<HiddenEgg> mHiddenEggs;
};
