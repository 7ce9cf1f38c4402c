// ResourceDisplayInputHandler.h
// A resource's counter as a button: the gems lead to the gem shop, the others to a larger storage.
#pragma once

#include "Scripts/General/IResourceBarElement.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/World/ResourceSystem/Resource.h"

class ResourceDisplayInputHandler : public ButtonInputHandler, public IResourceBarElement
{
public:
    Resource resource = Resource::HappyStars;           // set by who makes the counter

    void ActivateElement() override { OnTapped(); }
    bool BelongsToCurrentPopup() override;
    bool IsActive() override;
    int GetOrder() override;
    InputHandler* GetInputHandler() override { return mHandler; }

protected:
    void Start() override;
    void Destroyed() override;

private:
    static const ComponentClass<ResourceDisplayInputHandler> registered;

    void OnTapped();
};
