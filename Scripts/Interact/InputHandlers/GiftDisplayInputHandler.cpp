/*
 * A button that enters itself in the bar of counters once its base has started and takes itself
 * out when destroyed. Its other methods answer whether it belongs to the open popup and whether it
 * is active.
 */
#include "Scripts/Interact/InputHandlers/GiftDisplayInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/ResourceBarManager.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Social/RequestPositionHandler.h"

const ComponentClass<GiftDisplayInputHandler> GiftDisplayInputHandler::registered =
    ComponentClass<GiftDisplayInputHandler>("GiftDisplayInputHandler").Base<ButtonInputHandler>().Interface<IResourceBarElement>();

void GiftDisplayInputHandler::Start()
{
    ButtonInputHandler::Start();
    // Without a handler there is no priority to raise, but the button still joins the bar.
    if (mHandler)
        mHandler->SetPriority(InputHandler::PRIORITY_HUD_POPUPS);
    ResourceBarManager::AddElement(this);
}

bool GiftDisplayInputHandler::BelongsToCurrentPopup() { return PopupQueue::IsOpenWith<PopupQueue::PopupGoogleGiftOverviewParameters>(); }
bool GiftDisplayInputHandler::IsActive() { return RequestPositionHandler::IsVisible(); }

void GiftDisplayInputHandler::Destroyed() { ResourceBarManager::RemoveObject(this); }
