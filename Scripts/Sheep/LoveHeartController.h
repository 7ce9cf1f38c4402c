// LoveHeartController.h
// The heart of two sheep that have cuddled. It rises to the clouds and waits there for a moment. A cloud that the player
// brings to it turns into a lamb; without one it falls apart into petals.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class InputHandler;
class ShadowMeshGenerator;
namespace Cloud { class CloudData; }

class LoveHeartController : public Behaviour, public IPoolable, public ISavegameSerializeable
{
public:
    static constexpr int PETALS_ON_DISSOLVE = 5;
    static constexpr float MAX_ATTRACTION_DISTANCE = 4;
    static constexpr float ATTRACTION_FACTOR = 1;           // units per second, for a cloud that is nearly there

    bool autoRemove = true;                                 // false: it waits as long as it takes

    void RemoveAnimated();                                  // into petals

    void OnActivated() override;
    int GetPoolPriority() const override { return 1; }
    void OnLoad(const AttributeKinds&) override {}

protected:
    void Created() override;
    void Update() override;
    void ContactStays(Collider& other) override;

private:
    static const ComponentClass<LoveHeartController> registered;

    Vector3 Position() const;
    void SetPosition(Vector3 position);
    void SetDestinationHeight(float height);
    void SetTimeToRemove(float seconds);

    bool IsTouched() const;
    void Rise();
    void CountDown();
    void PullCloud();
    SceneObject* FindClosestCloud() const;
    bool Covers(const SceneObject& cloud, float size) const;
    void FindCloudInHand();
    void MeetCloud(const Cloud::CloudData& cloud);
    void DropPetals() const;
    Routine Dissolve();

    float ascendingVelocity = 1;                            // units per second; set in the template, as the next two
    float timeToDissolve = 3;                               // seconds at the top
    float timeBetweenTwoCheckForCloud = 0.5f;

    float mDestinationHeight = 0;
    float mTimeToDissolve = 0;                              // what is left of it
    float mTimeToCheckForClosestCloud = 0;
    bool mIsLeaving = false;
    bool mIsInSky = false;                                  // drawn among the clouds
    Ref<SceneObject> mClosestCloud;                         // that it pulls
    std::vector<Ref<SceneObject>> mRefusedClouds;           // that are still here; the flock is full
    Ref<ShadowMeshGenerator> mShadow;
    Ref<InputHandler> mInputHandler;
};
