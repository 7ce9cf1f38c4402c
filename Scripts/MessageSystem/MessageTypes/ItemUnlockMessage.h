// ItemUnlockMessage.h
// Items that can be bought from now on.
#pragma once

#include "Scripts/MessageSystem/MessageTypes/ItemMessage.h"

class ItemUnlockMessage : public ItemMessage
{
private:
    static const ComponentClass<ItemUnlockMessage> registered;
};
