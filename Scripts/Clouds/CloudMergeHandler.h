// CloudMergeHandler.h
// A cloud that the player drags straight towards others, or away from them, pulls them along; when two meet they
// become one. Rain and thunder clouds are made that way.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

#include <deque>
#include <vector>

class CloudInputModule;
class InputHandler;

namespace Cloud
{
class CloudData;

class CloudMergeHandler : public Behaviour
{
public:
    static constexpr float MIN_DIST_SQR_MOVED_BEFORE_ATTRACTED = 0.2f;     // within the last second
    static constexpr float MIN_DIST_TO_ATTRACT = 1.4f;
    static constexpr float MIN_DIST_TO_MERGE = 0.6f;
    static constexpr float ATTRACTION_FACTOR = 0.8f;
    static constexpr float MIN_TIME_BEFORE_COLLISION = 1;      // seconds after one was torn apart

    static std::vector<SceneObject*> GetAllClouds();
    float GetMinDistance(bool hasInput) const;                 // squared
    void AttractCloud(SceneObject& other, const CloudData& otherData, float factor, bool hasInput);
    void MergeWithOther(SceneObject& other);

protected:
    void Start() override;
    void Update() override;

private:
    struct Place
    {
        float time;
        Vector3 position;
    };
    static const ComponentClass<CloudMergeHandler> registered;

    bool IsHeld() const;
    void RememberPlace();
    bool IsMet(const SceneObject& other) const;         // whichever way the held one came
    bool CanAttract(const SceneObject& other, const CloudData& data, Vector3 direction) const;

    float mAttactionMultiplierWhenInput = 2;
    std::deque<Place> mPositionAtInputBegin;                    // of the last second, the oldest first
    Ref<CloudData> mData;
    Ref<CloudInputModule> mInputModule;
    Ref<InputHandler> mHandler;
};
}
