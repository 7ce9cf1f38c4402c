// UpgradeStorageSpaceLayout.h
// The offer of a larger storage, beside the thing on the pasture that found no room in it.
#pragma once

#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"

class ResourceInputHandler;

class UpgradeStorageSpaceLayout : public FlexGridLayout
{
public:
    // Beside the thing as it is seen now, towards the middle of the screen.
    Vector3 GetLockedPosition(const ResourceInputHandler& resourceInputHandler) const;

protected:
    void Start() override;
    void Destroyed() override;
    std::string GetTitle() const override;

private:
    static const ComponentClass<UpgradeStorageSpaceLayout> registered;
};
