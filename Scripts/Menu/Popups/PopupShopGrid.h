// PopupShopGrid.h
// A dialog whose whole content is a grid of things to buy, made from a template of the bundle "prefabs".
#pragma once

#include "Engine/Core/SceneObject.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/World/ResourceSystem/Resource.h"

class FlexGridLayout;

class PopupShopGrid : public Popup
{
public:
    void ClosePopup() override { RemovePopup(object()); }

protected:
    // Around the dialog's place, no larger than the room.
    FlexGridLayout* CreateGrid(const std::string& templateName, Resource resource, Vector2 room);
    static Vector2 RoomBesideCounters();                // between the shop's panel and the counters

    Ref<FlexGridLayout> mLayout;

private:
    static const ComponentClass<PopupShopGrid> registered;
};
