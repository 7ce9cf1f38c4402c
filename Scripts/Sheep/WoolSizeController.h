// WoolSizeController.h
// The fleece of a sheep: from shorn to a full ball of wool in five steps.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/NamedEnum.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/Sheep/WoolRenderer.h"

#include <map>

class SheepAnimationController;

class WoolSizeController : public Behaviour, public IPoolable
{
public:
    NAMED_ENUM(WoolSize,
        kSizeNone = 0,
        kSizeMinimum = 1,
        kSizeSmall = 2,
        kSizeMedium = 3,
        kSizeBig = 4,
        kSizeMaximum = 5,
    );
    NAMED_ENUM(WoolPart,
        kPartNeck = 0,
        kPartShoulder = 1,
        kPartLegLeftBackThigh = 2,
        kPartLegLeftFrontThigh = 3,
        kPartWool1 = 4,
        kPartWool2 = 5,
        kPartWool3 = 6,
        kPartWoolMain = 7,
        kPartBody = 8,
    );
    NAMED_ENUM(WoolLayout,
        kFront = 0,                     // before the body
        kBack = 1,
    );

    // These answer how long the sheep is seen changing; 0 when it happens at once or not at all. The wool
    // itself changes a little after the middle of that time.
    virtual float SetWoolSize(WoolSize newSize, bool showAnimation);
    float IncreaseWoolsize();
    float DecreaseWoolsize(bool showAnimation);

    virtual WoolSize GetWoolSize() const { return mWoolSize; }

    void OnActivated() override;
    void OnDeactivated() override;
    void OnCreated() override;
    int GetPoolPriority() const override { return 1; }

private:
    Routine ShowNewSizeAfter(float seconds);
    void ShowNewSize();
    static const ComponentClass<WoolSizeController> registered;

    WoolSize mWoolSize = WoolSize::kSizeNone;
    WoolSize mNewWoolSize = WoolSize::kSizeNone;        // the last request, while it waits
    std::map<WoolPart, Ref<SpriteRenderer>> mWoolPart;
    std::map<WoolSize, WoolRenderer> mWoolOverlay;
    Ref<SheepAnimationController> mAnimationController;
};
