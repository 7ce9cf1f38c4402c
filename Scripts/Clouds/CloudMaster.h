// CloudMaster.h
// The wind that drives the clouds, how much of the sky is in view, and the clouds that were made for the player:
// those torn off others, and those of dead sheep.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Clouds/SizeCategory.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <vector>

class Camera;
class Sprite;
class WorldConstraints;

namespace Cloud
{
class CloudDensityController;

class CloudMaster : public Behaviour, public ISavegameSerializeable
{
public:
    // Where everything is drawn that belongs to the sky.
    static constexpr const char* SORTING_LAYER_CLOUD_NAME = "Clouds";
    static constexpr int SORTING_LAYER_CLOUD_ORDER = 15;

    static SizeCategory GetCloudCategory(int size);
    static int GetCloudSizeForDeadSheep(const Sprite& sprite);         // 0: that part of a sheep becomes no cloud

    float windForce = 0;                                    // along x
    float maxWindForce = 0;                                 // its limits, which the weather sets
    float minWindForce = 0;

    SceneObject* CreateCloud(Vector3 location, int size);
    void RemoveCloud(SceneObject* cloud);                   // it has left the pasture; one that is still in view stays
    int CreateCloudId() { return ++mCloudId; }

    // What the camera sees of the clouds' layer: less in front than behind.
    float GetLeftBoundForDepth(float z);
    float GetRightBoundForDepth(float z);
    float leftBoundBack();
    float rightBoundBack();
    float leftBoundFront();
    float rightBoundFront();

    float GetCloudMaxSpeed() const;
    float cloudMinSpeed() const { return mCloudMinSpeed; }             // a slower cloud stands still
    float cloudBrakeForce() const { return mCloudBrakeForce; }         // part of its speed that a too fast one loses each frame

    void OnLoad(const AttributeKinds&) override {}

protected:
    void Created() override;
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<CloudMaster> registered;

    struct Band
    {
        float left = 0;
        float right = 0;
    };
    void UpdateBounds();
    Band BandAtDepth(const Camera& camera, float z) const;
    void ChangeWind();
    void setWindForce(float force);

    float windChangeInterval = 2.5f;                        // seconds
    float windChangeMin = 0.0025f;                          // per second
    float windChangeMax = 0.01f;
    float mCloudMaxSpeed = 0.3f;
    float mCloudMinSpeed = 0.1f;
    float mCloudBrakeForce = 0.2f;

    float mWindChange = 0;                                  // per second
    float mWindTimer = 0;
    int mCloudId = 0;
    int mLastUpdated = -1;                                  // frame
    Band mBack;
    Band mFront;
    Ref<CloudDensityController> mDensityController;
    Ref<WorldConstraints> mConstraints;
    std::vector<Ref<SceneObject>> clouds;
};
}
