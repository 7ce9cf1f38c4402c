// ItemFreeChargeMessage.h
// Items that the player may use for nothing.
#pragma once

#include "Scripts/MessageSystem/MessageTypes/ItemUnlockMessage.h"

class ItemFreeChargeMessage : public ItemUnlockMessage
{
public:
    void Initialize() override;

    int itemCount = 1;

private:
    static const ComponentClass<ItemFreeChargeMessage> registered;
};
