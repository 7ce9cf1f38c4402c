#include "Scripts/MessageSystem/MessageTypes/ItemMessage.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ItemMessage> ItemMessage::registered = ComponentClass<ItemMessage>("ItemMessage").Base<IMessageType>();

// Below the message, which sleeps until its turn comes, they aren't seen before that, and end with it.
void ItemMessage::SetIcons(const std::vector<SceneObject*>& icons)
{
    for (SceneObject* icon : icons)
        icon->SetParent(object(), Keep::Local);
}
