// PopupStorageIncrease.h
// Opens beside a thing on the pasture that found no room in its storage, and offers a larger one. It follows the thing,
// and closes when that is picked up or lost.
#pragma once

#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupShopGrid.h"

class UpgradeStorageSpaceLayout;

class PopupStorageIncrease : public PopupShopGrid
{
public:
    // None when the thing is gone already.
    static Popup* Create(const PopupQueue::PopupStorageIncreaseParameters& parameters);

protected:
    void Start() override;
    void FollowScreen() override;
    Vector3 GetPositionForRootObject() override { return transform()->position(); }

private:
    static const ComponentClass<PopupStorageIncrease> registered;

    Routine LockToTransform();

    Ref<ResourceInputHandler> mThing;
    Ref<UpgradeStorageSpaceLayout> mGrid;
};
