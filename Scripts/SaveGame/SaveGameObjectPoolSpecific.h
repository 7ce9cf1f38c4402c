// SaveGameObjectPoolSpecific.h
// Of a pooled object that belongs to one environment.
#pragma once

#include "Scripts/SaveGame/SaveGameObjectPool.h"

class SaveGameObjectPoolSpecific final : public SaveGameObjectPool
{
private:
    static const ComponentClass<SaveGameObjectPoolSpecific> registered;
};
