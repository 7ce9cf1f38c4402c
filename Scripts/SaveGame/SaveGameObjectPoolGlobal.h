// SaveGameObjectPoolGlobal.h
// Of a pooled object that stays when the environment changes.
#pragma once

#include "Scripts/SaveGame/SaveGameObjectPool.h"

class SaveGameObjectPoolGlobal final : public SaveGameObjectPool
{
private:
    static const ComponentClass<SaveGameObjectPoolGlobal> registered;
};
