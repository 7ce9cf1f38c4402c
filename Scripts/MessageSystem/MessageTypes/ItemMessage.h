// ItemMessage.h
// Shows what the player got, picture by picture. It shows nothing yet, and ends at once.
#pragma once

#include "Scripts/MessageSystem/IMessageType.h"

#include <vector>

class ItemMessage : public IMessageType
{
public:
    void SetIcons(const std::vector<SceneObject*>& icons);      // they belong to it from then on
    void Initialize() override { RemoveObject(); }

private:
    static const ComponentClass<ItemMessage> registered;
};
