#include "Scripts/MessageSystem/MessageTypes/ItemUnlockMessage.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ItemUnlockMessage> ItemUnlockMessage::registered = ComponentClass<ItemUnlockMessage>("ItemUnlockMessage").Base<ItemMessage>();
