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

// Saves may be damaged: a cloud that is nowhere would never leave.
void SaveLoadCloud::SetCloudPosition(Vector3 position)
{
    if (std::isfinite(position.sqrMagnitude()))
        transform()->setPosition(position);
}

void SaveLoadCloud::SetSize(int size)
{
    static constexpr int kMost = 10000;                     // far more than ever comes together
    Get<CloudSizeController>()->SetSize(std::min(size, kMost));
}

void SaveLoadCloud::SetVelocity(float velocity)
{
    if (std::isfinite(velocity))
        Get<CloudDrifting>()->SetVelocity(velocity);
}

void SaveLoadCloud::SetTapAchievementTriggered(bool triggered) { Get<CloudData>()->tapAchievementTriggered = triggered; }
}
