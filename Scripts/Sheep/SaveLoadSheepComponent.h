// SaveLoadSheepComponent.h
// What of a grown sheep goes into the save file: its wool as well.
#pragma once

#include "Scripts/Sheep/BabySheep/SaveLoadBabySheepComponent.h"
#include "Scripts/Sheep/WoolSizeController.h"

class SaveLoadSheepComponent : public SaveLoadBabySheepComponent
{
private:
    WoolSizeController::WoolSize WoolSize() const;
    void SetWoolSize(WoolSizeController::WoolSize size);
    static const ComponentClass<SaveLoadSheepComponent> registered;
};
