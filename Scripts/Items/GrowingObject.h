// GrowingObject.h
// A seedling: it grows in steps, faster in the rain, until the real plant takes its place.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class Sprite;
class SpriteRenderer;

class GrowingObject : public Behaviour, public IPoolable, public ISavegameSerializeable
{
public:
    struct Range
    {
        float maxValue = 1;                             // the progress with which it ends
        float minVisibility = 0.85f;                       // how far it has come out of the ground at its begin and its end
        float maxVisibility = 1;
        std::vector<Ref<Sprite>> sprites;               // one of them is shown
    };

    float Progress() const { return mProgress; }        // 0..1
    void GrowBy(float seconds);                         // as if that time had passed
    ObjectPool::ObjectType GetGrownPoolType() const { return grownPoolType; }

    void OnActivated() override;
    int GetPoolPriority() const override { return 1; }
    void OnLoad(const AttributeKinds&) override;

protected:
    void Update() override;

private:
    static const ComponentClass<GrowingObject> registered;

    Routine Appear();
    Routine ChangeStage();
    void ShowStage();
    void SetHeight(float part);                         // 0..1 from the stage's begin to its end
    void FitCollider();
    void BecomeGrown();
    void Pop(SceneObject& object, Vector3 startScale, float duration, float factor, float shrinkFactor) const;
    int lastStage() const { return static_cast<int>(ranges.size()) - 1; }

    float mDuration = 1;                                // seconds
    float mProgress = 0;
    int mCurrentIndex = 0;                              // the stage
    int mFinalObjectIndex = 0;                          // which kind of plant it becomes
    bool mGrowing = false;                              // a step is being shown: time stands still
    Ref<SpriteRenderer> mRenderer;

    // Set in the template.
    float minDuration = 1;
    float maxDuration = 1;
    std::vector<Range> ranges;
    ObjectPool::ObjectType grownPoolType{};
    float consumableFactor = 1;                         // how full a plant to eat starts
};
