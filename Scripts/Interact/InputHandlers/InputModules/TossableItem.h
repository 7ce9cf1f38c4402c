// TossableItem.h
// A loose thing that does something to whom it is dropped on.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/DragAndTossable.h"
#include "Scripts/Shop/ItemEnum.h"

class TossableItem : public DragAndTossable
{
public:
    ItemEnum itemType = ItemEnum::PlaceHolder;          // the item of the shop that it is
    void UseItem(SceneObject*) {}
};
