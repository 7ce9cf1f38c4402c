// PopupResourceShop.h
// The page of one resource: more of it, and a larger storage. That of the gems sells gems. The player opens it by
// tapping the resource's counter.
#pragma once

#include "Scripts/Menu/Popups/PopupAttributes.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupShopGrid.h"

class PopupResourceShop : public PopupShopGrid, public PopupSupportsResourceBarAttribute
{
public:
    static Popup* Create(const PopupQueue::PopupResourceShopParameters& parameters);

    void ClosePopup() override;

protected:
    void FollowScreen() override;

private:
    static const ComponentClass<PopupResourceShop> registered;

    Action mCloseCallback;
};
