// FruitTree.h
// Fruits ripen on it one after the other; a tap throws a ripe one down. As long as there are any, it gives no wood.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/Items/Fruit.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class FruitTree : public Behaviour, public IActivatableOnTap, public IPoolable, public ISavegameSerializeable
{
public:
    void GrowAll();                                     // all that are unripe, at once
    std::vector<int> GetFruitsWithState(Fruit::FruitState state) const;

    int GetPriority() const override { return 0; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return true; }

    void OnActivated() override { setFruitHarvests({}); }
    int GetPoolPriority() const override { return 1; }
    void OnLoad(const AttributeKinds&) override {}

protected:
    void Start() override;
    void Update() override;
    void Destroyed() override;

private:
    static const ComponentClass<FruitTree> registered;

    std::vector<int> fruitHarvests() const;             // saved
    void setFruitHarvests(const std::vector<int>& harvests);
    void FruitsChanged();
    void ThrowFruit(int index);
    Vector3 GetForce(const Fruit& fruit, int harvestsBefore) const;

    float mTimer = 0;                                   // seconds since the last one was ripe

    // Set in the template.
    std::vector<Fruit> fruits;
    float timeToGrowFruit = 1;                          // seconds
    ObjectPool::ObjectType poolType{};                  // what is thrown down
    bool regrowFruit = false;
    Vector3 randomSpawnForceMin;
    Vector3 randomSpawnForceMax;
    float maxRotationWhenGrown = 25;                    // degrees
};
