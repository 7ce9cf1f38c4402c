// UpgradeStorageSpaceLayout.h
// The offer of a larger storage, beside the thing on the pasture that found no room in it.
#pragma once

#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"

class ResourceInputHandler;

class UpgradeStorageSpaceLayout : public FlexGridLayout
{
public:
    static constexpr float GAP = 0.1f;                  // to the thing, which stays visible, and to the screen's edges

    // Beside the thing as it is seen now, towards the middle of the screen.
    Vector3 GetLockedPosition(const ResourceInputHandler& resourceInputHandler) const;

protected:
    void Start() override;
    void Destroyed() override;
    std::string GetTitle() const override;

private:
    static const ComponentClass<UpgradeStorageSpaceLayout> registered;
};
