/*
 * Turns a resource's counter into a button that also takes part in the resource bar. Start joins
 * the ResourceBarManager and Destroyed leaves it again, so that the manager isn't left with a
 * destroyed counter. A tap and ActivateElement both end in OnTapped, while IsActive, GetOrder and
 * BelongsToCurrentPopup answer afresh from the display or the open popup.
 */
#include "Scripts/Interact/InputHandlers/ResourceDisplayInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ResourceBarManager.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

const ComponentClass<ResourceDisplayInputHandler> ResourceDisplayInputHandler::registered =
    ComponentClass<ResourceDisplayInputHandler>("ResourceDisplayInputHandler").Base<ButtonInputHandler>().Interface<IResourceBarElement>();

void ResourceDisplayInputHandler::Start()
{
    ButtonInputHandler::Start();
    if (mHandler)
        mHandler->SetPriority(InputHandler::PRIORITY_HUD_POPUPS);
    ResourceBarManager::AddElement(this);
    OnInputEnd.Add(this, &ResourceDisplayInputHandler::OnTapped);
}

void ResourceDisplayInputHandler::Destroyed() { ResourceBarManager::RemoveObject(this); }

void ResourceDisplayInputHandler::OnTapped()
{
    // Closing comes first, since CloseCurrentPopup afterwards could hit whatever the request has
    // opened.
    if (PopupQueue::currentlyOpenPopupParameters())
        PopupQueue::CloseCurrentPopup();
    // For the gems, which have no limit, that leads to where they are sold.
    if (ResourceManager* purse = GlobalGameObjects::ResourceManager())
        purse->RequestStorageIncrease(resource, false);
}

bool ResourceDisplayInputHandler::BelongsToCurrentPopup()
{
    // The cast gives null for no popup as well as for one of another kind, so both count as not
    // belonging.
    const auto* shop = dynamic_cast<const PopupQueue::PopupResourceShopParameters*>(PopupQueue::currentlyOpenPopupParameters().get());
    return shop && shop->Resource == resource;
}

bool ResourceDisplayInputHandler::IsActive()
{
    const ResourceDisplay* display = GlobalGameObjects::ResourceDisplay();
    return display && display->IsVisible(resource);
}

int ResourceDisplayInputHandler::GetOrder()
{
    const ResourceDisplay* display = GlobalGameObjects::ResourceDisplay();
    return display ? display->GetResourceDisplayOrder()[resource] : 0;
}
