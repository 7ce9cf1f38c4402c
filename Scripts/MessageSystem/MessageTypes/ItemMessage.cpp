/*
 * Carries icons from their suppliers to the message that shows them: IconsOf makes them, SetIcons
 * ties them to this message, and TakeIcons hands them on.
 */
#include "Scripts/MessageSystem/MessageTypes/ItemMessage.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Shop/IIconSupplier.h"

const ComponentClass<ItemMessage> ItemMessage::registered = ComponentClass<ItemMessage>("ItemMessage").Base<IMessageType>();

std::vector<SceneObject*> ItemMessage::IconsOf(const std::vector<IIconSupplier*>& things)
{
    std::vector<SceneObject*> icons;
    for (const IIconSupplier* thing : things)
        icons.push_back(thing->SupplyIcon(LayerID::UI));
    return icons;
}

// Below the message, which sleeps until its turn comes, they aren't seen before that, and end with it.
void ItemMessage::SetIcons(const std::vector<SceneObject*>& icons)
{
    mIcons.assign(icons.begin(), icons.end());
    for (SceneObject* icon : icons)
        icon->SetParent(object(), Keep::Local);
}

std::vector<SceneObject*> ItemMessage::TakeIcons()
{
    std::vector<SceneObject*> icons;
    // The exchange leaves mIcons empty, so a second call returns none. The icons still hang below
    // this message; the taker has to give them another parent before it is removed.
    for (const Ref<SceneObject>& icon : std::exchange(mIcons, {}))
        if (icon)
            icons.push_back(icon);
    for (SceneObject* icon : icons)
        icon->setActive(true);
    return icons;
}
