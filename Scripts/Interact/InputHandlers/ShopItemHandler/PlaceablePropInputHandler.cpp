#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Shop/ShopItem.h"

const ComponentClass<PlaceablePropInputHandler> PlaceablePropInputHandler::registered =
    ComponentClass<PlaceablePropInputHandler>("PlaceablePropInputHandler").Base<PlaceableObjectInputHandler>();

PlaceablePropInputHandler* PlaceablePropInputHandler::CreateObject(
    ObjectPool::ObjectType, int, AcceptButtonClicked, CancelButtonClicked, DustBinButtonClicked, ShopItem*, bool, std::optional<Vector2>)
{
    return nullptr;
}

PlaceablePropInputHandler* PlaceablePropInputHandler::CreateObject(
    SceneObject*, AcceptButtonClicked, CancelButtonClicked, DustBinButtonClicked, ShopItem*, bool, std::optional<Vector2>)
{
    return nullptr;
}

SceneObject* PlaceablePropInputHandler::currentlyPlaced() { return nullptr; }
PlaceablePropInputHandler* PlaceablePropInputHandler::Current() { return nullptr; }
