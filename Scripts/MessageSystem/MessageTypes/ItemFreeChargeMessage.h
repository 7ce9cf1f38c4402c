// ItemFreeChargeMessage.h
// Items that the player may use for nothing.
#pragma once

#include "Scripts/MessageSystem/MessageTypes/ItemMessage.h"

class ItemFreeChargeMessage : public ItemMessage
{
public:
    int itemCount = 1;

private:
    static const ComponentClass<ItemFreeChargeMessage> registered;
};
