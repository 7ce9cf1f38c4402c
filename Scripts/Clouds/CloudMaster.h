// CloudMaster.h
// The wind that drives the clouds, how much of the sky is in view, and the clouds that were made for the player:
// those torn off others, and those of dead sheep.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Clouds/SizeCategory.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <vector>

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
    // What comes up to the clouds is drawn among them, or they would cover it. True while it's up there.
    static bool DrawInSkyOrBelow(const SceneObject& thing, bool wasInSky);
    static void DrawInSky(const SceneObject& thing);        // it stays there
    static void DrawBeforeClouds(const SceneObject& thing, bool before);        // wherever it is

    static SizeCategory GetCloudCategory(int size);
    static int GetCloudSizeForDeadSheep(const Sprite& sprite);         // 0: that part of a sheep becomes no cloud

    float windForce = 0;                                    // along x; saved
    float maxWindForce = 2;                                 // its limits, which the weather sets
    float minWindForce = 0;

    SceneObject* CreateCloud(Vector3 location, int size);
    void RemoveCloud(SceneObject* cloud);                   // it has left the pasture; while it is in view it lives on
    void Forget(SceneObject* cloud);                        // it's gone
    int CreateCloudId() { return ++mCloudId; }

    // What the camera sees of the clouds' layer: less in front than behind.
    float GetLeftBoundForDepth(float z);
    float GetRightBoundForDepth(float z);
    float leftBoundBack() { return Bounds().leftBack; }
    float rightBoundBack() { return Bounds().rightBack; }
    float leftBoundFront() { return Bounds().leftFront; }
    float rightBoundFront() { return Bounds().rightFront; }

    float GetCloudMaxSpeed() const;                         // more in a storm
    float cloudMaxSpeed = 0.3f;
    float cloudMinSpeed = 0.1f;                             // a slower cloud stands still
    float cloudBrakeForce = 0.2f;                           // part of its speed that a too fast one loses each frame

    void OnLoad(const AttributeKinds&) override {}

protected:
    void Created() override;
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<CloudMaster> registered;
    static void Draw(const SceneObject& thing, bool isInSky, int order);

    struct Band
    {
        float leftBack = 0;
        float rightBack = 0;
        float leftFront = 0;
        float rightFront = 0;
    };
    const Band& Bounds();                                   // measured once a frame
    float PartOfDepth(float z) const;
    void ChangeWind();

    float windChangeInterval = 2.5f;                        // seconds
    float windChangeMin = 0.0025f;                          // per second
    float windChangeMax = 0.01f;

    float mWindChange = 0;                                  // per second
    float mWindTimer = 0;
    int mCloudId = 0;
    int mLastUpdated = -1;                                  // frame
    Band mBand;
    Ref<CloudDensityController> mDensityController;
    Ref<WorldConstraints> mConstraints;
    std::vector<Ref<SceneObject>> clouds;
};
}
