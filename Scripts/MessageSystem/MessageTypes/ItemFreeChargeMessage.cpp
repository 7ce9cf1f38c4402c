#include "Scripts/MessageSystem/MessageTypes/ItemFreeChargeMessage.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ItemFreeChargeMessage> ItemFreeChargeMessage::registered =
    ComponentClass<ItemFreeChargeMessage>("ItemFreeChargeMessage").Base<ItemMessage>();
