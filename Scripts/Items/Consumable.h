// Consumable.h
// What sheep eat and drink. It holds an amount, and factors that tell what a mouthful does to a sheep. When
// nothing is left it leaves the pasture.
#pragma once

#include "Scripts/Items/Item.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class FlockSheep;

class Consumable : public Item, public IPoolable, public ISavegameSerializeable
{
public:
    static constexpr float MIN_PERCENTAGE_WHEN_CONSUMED = 0.4f;     // a sheep doesn't leave less than that behind

    // ---- how much there is
    float consumeValue() const { return _consumeValue; }
    void setConsumeValue(float value);                  // at 0 it is eaten up
    float maxConsumeValue = 1;                          // set in the template
    void Consume(FlockSheep* sheep, float value);       // value is negative; it does the sheep good or harm
    void DeleteIfBelowMinimumValue();                   // the sheep walks away
    void CheckDie();
    void Remove();                                      // shrinks away and is gone
    bool forceInvestigate = false;                      // sheep only look at it

    // ---- what all that is left would do to a sheep
    float foodValue() const { return _consumeValue * foodFactor; }
    float waterValue() const { return _consumeValue * waterFactor; }
    float loveValue() const { return _consumeValue * loveFactor; }
    float poisonValue() const { return _consumeValue * poisonFactor; }
    float healthValue() const { return _consumeValue * healthFactor; }
    float moodValue() const { return _consumeValue * moodFactor; }

    float foodFactor = 0;                               // per unit; set in the template
    float waterFactor = 0;
    float loveFactor = 0;
    float poisonFactor = 0;
    float healthFactor = 0;
    float moodFactor = 0;

    // ---- searches; the nearest first
    static std::vector<TargetedItem<Consumable>> FindFood(float radius, Vector3 startingPoint, const IItemUser* itemUser);
    static std::vector<TargetedItem<Consumable>> FindWater(float radius, Vector3 startingPoint, const IItemUser* itemUser);

    // "Grass_02": the second kind of grass. What the name doesn't tell stays as it was.
    static void GetObjectTypeAndVariationFromConsumableType(const std::string& name, ObjectPool::ObjectType& type, int& variation);

    Vector2 GetOffset(bool isBaby) const override;
    virtual void UpdateVisual() = 0;                    // shows how much is left

    void OnLoad(const AttributeKinds&) override { CheckDie(); }
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

private:
    static const ComponentClass<Consumable> registered;
    static std::vector<TargetedItem<Consumable>> FindNearest(float radius, Vector3 startingPoint, const IItemUser* itemUser,
        float (Consumable::*value)() const);
    Vector3 Position() const;
    void SetPosition(Vector3 position);

    float _consumeValue = 1;                            // what it starts with; set in the template
};
