// ItemMessage.h
// A message that comes with pictures of what the player got. Each kind shows them in its own way.
#pragma once

#include "Scripts/MessageSystem/IMessageType.h"

#include <vector>

class IIconSupplier;

class ItemMessage : public IMessageType
{
public:
    static std::vector<SceneObject*> IconsOf(const std::vector<IIconSupplier*>& things);
    void SetIcons(const std::vector<SceneObject*>& icons);      // they belong to it from then on
    void Initialize() override { RemoveObject(); }

protected:
    std::vector<SceneObject*> TakeIcons();                      // for another message
    std::vector<Ref<SceneObject>> mIcons;

private:
    static const ComponentClass<ItemMessage> registered;
};
