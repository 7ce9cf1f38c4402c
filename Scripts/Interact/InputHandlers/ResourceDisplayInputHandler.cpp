#include "Scripts/Interact/InputHandlers/ResourceDisplayInputHandler.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ResourceDisplayInputHandler> ResourceDisplayInputHandler::registered =
    ComponentClass<ResourceDisplayInputHandler>("ResourceDisplayInputHandler").Base<ButtonInputHandler>().Interface<IResourceBarElement>();

void ResourceDisplayInputHandler::Start() { ButtonInputHandler::Start(); }
void ResourceDisplayInputHandler::Destroyed() {}
void ResourceDisplayInputHandler::OnTapped() {}
bool ResourceDisplayInputHandler::BelongsToCurrentPopup() { return false; }
bool ResourceDisplayInputHandler::IsActive() { return true; }
int ResourceDisplayInputHandler::GetOrder() { return 0; }
