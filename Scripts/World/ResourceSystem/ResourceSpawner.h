// ResourceSpawner.h
// Trees give wood and flowers give petals. The player learns to harvest them here.
#pragma once

#include "Scripts/World/ResourceSystem/ItemSpawner.h"

class ResourceSpawner : public ItemSpawner
{
public:
    void AllowResourceHarvest() override;

protected:
    void OnResourceHarvested() override;

private:
    static const ComponentClass<ResourceSpawner> registered;
};
