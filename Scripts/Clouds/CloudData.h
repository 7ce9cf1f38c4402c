// CloudData.h
// What all parts of a cloud know about it.
#pragma once

#include "Engine/Core/Component.h"
#include "Scripts/Animation/SheepColor.h"
#include "Scripts/Clouds/SizeCategory.h"
#include "Scripts/ObjectPool/IResetable.h"

namespace Cloud
{
class CloudData : public Component, public IResetable
{
public:
    int size = 0;                                           // adds up when clouds merge
    SizeCategory category = SizeCategory::kNone;
    int cloudId = 0;                                        // the same for the parts of a cloud that was torn apart
    bool userControlled = false;                            // the player holds it
    bool givingBirth = false;
    bool tapAchievementTriggered = false;                   // its first grab was counted

    float lastSplitTimer() const;                           // seconds since it was torn apart
    void StampLastSplit();                                  // that was now
    SheepColor GetColorForCloudSize() const;                // of the lamb that comes out of it
    void Reset() override;

private:
    static const ComponentClass<CloudData> registered;

    float mLastSplitTime = 0;
};
}
