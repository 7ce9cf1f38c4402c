/*
 * Passes a cloud's saved values between the save system and the components that own them. It keeps
 * no copy: getters read the transform, CloudData and CloudDrifting at the moment of saving, and
 * setters write back when a save is loaded. The cloud therefore needs those components, and
 * CloudSizeController, on the same object.
 */
#include "Scripts/Clouds/SaveLoadCloud.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudDrifting.h"
#include "Scripts/Clouds/CloudSizeController.h"

namespace Cloud
{
// In this order: a new size takes the achievement's flag away.
const ComponentClass<SaveLoadCloud> SaveLoadCloud::registered = ComponentClass<SaveLoadCloud>("Cloud.SaveLoadCloud")
    .Interface<ISavegameSerializeable>()
    .Saved("CloudPosition", &SaveLoadCloud::CloudPosition, &SaveLoadCloud::SetCloudPosition)
    .Saved("Size", &SaveLoadCloud::Size, &SaveLoadCloud::SetSize)
    .Saved("Velocity", &SaveLoadCloud::Velocity, &SaveLoadCloud::SetVelocity)
    .Saved("TapAchievementTriggered", &SaveLoadCloud::TapAchievementTriggered, &SaveLoadCloud::SetTapAchievementTriggered);

Vector3 SaveLoadCloud::CloudPosition() const { return transform()->position(); }
int SaveLoadCloud::Size() const { return Get<CloudData>()->size; }
float SaveLoadCloud::Velocity() const { return Get<CloudDrifting>()->GetVelocity(); }
bool SaveLoadCloud::TapAchievementTriggered() const { return Get<CloudData>()->tapAchievementTriggered; }

void SaveLoadCloud::SetCloudPosition(Vector3 position) { transform()->setPosition(position); }
void SaveLoadCloud::SetVelocity(float velocity) { Get<CloudDrifting>()->SetVelocity(velocity); }

// Goes through CloudSizeController, although Size() reads CloudData, so the controller can do what
// a change of size involves. A saved 0 becomes 1 and 50000 becomes 10000.
void SaveLoadCloud::SetSize(int size)
{
    static constexpr int kMost = 10000;                     // far more than ever comes together; a damaged save may say so
    Get<CloudSizeController>()->SetSize(Clamp(size, 1, kMost));
}

// Written straight into CloudData, so a later SetSize could undo it.
void SaveLoadCloud::SetTapAchievementTriggered(bool triggered) { Get<CloudData>()->tapAchievementTriggered = triggered; }
}
