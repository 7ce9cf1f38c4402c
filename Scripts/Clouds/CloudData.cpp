/*
 * Holds the state that a cloud's parts share, and clears it in Reset so that a reused cloud starts
 * blank.
 */
#include "Scripts/Clouds/CloudData.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"

namespace Cloud
{
const ComponentClass<CloudData> CloudData::registered = ComponentClass<CloudData>("Cloud.CloudData").Interface<IResetable>();

// A cloud that was never torn apart has a stamp of 0 and so reports the whole time since the scene
// was loaded.
float CloudData::lastSplitTimer() const { return Time::SinceSceneLoad() - mLastSplitTime; }
void CloudData::StampLastSplit() { mLastSplitTime = Time::SinceSceneLoad(); }

SheepColor CloudData::GetColorForCloudSize() const
{
    switch (category)
    {
    case SizeCategory::kThunder: return SheepColor::kBlack;
    case SizeCategory::kRain: return SheepColor::kBrightGrey;
    default: return SheepColor::kWhite;
    }
}

void CloudData::Reset()
{
    size = 0;
    category = SizeCategory::kNone;
    cloudId = 0;
    userControlled = false;
    givingBirth = false;
    tapAchievementTriggered = false;
    mLastSplitTime = 0;
}
}
