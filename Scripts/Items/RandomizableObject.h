// RandomizableObject.h
// Gives a prop one of several looks: a new one gets a look that is rare on the pasture. The player may choose another
// one while placing it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <vector>

class RandomizableObject : public Behaviour, public IPoolable, public ISavegameSerializeable
{
public:
    int GetIndex() const { return mIndex; }
    void ActivateNextObject();                          // after the last look comes the first
    void ActivateObjectByIndex(int index);              // one that doesn't exist changes nothing

    void OnActivated() override;
    void OnDeactivated() override { mIndex = 0; }
    int GetPoolPriority() const override { return 1; }
    void OnLoad(const AttributeKinds& kinds) override;

private:
    static const ComponentClass<RandomizableObject> registered;

    int RareIndex() const;
    void ShowOnlyCurrent();
    void setIndex(int index);
    void setStartIndex(int index) { mStartIndex = index; }
    int startIndex() const { return mStartIndex; }

    // Set in the template.
    std::vector<Ref<SceneObject>> objects;              // the looks
    std::vector<Ref<SceneObject>> brokenObjects;        // and what becomes of each

    int mIndex = 0;
    int mStartIndex = -1;                               // what a new pasture begins with; below 0: none
};
