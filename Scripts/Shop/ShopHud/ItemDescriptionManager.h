// ItemDescriptionManager.h
// Lets only one description show in the shop, and none while the shop opens, closes or moves.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <vector>

class ItemDescription;

class ItemDescriptionManager : public Behaviour
{
public:
    void OnDisplay(ItemDescription* description);       // it is about to show
    void RemoveItemDescriptions();

protected:
    void Start() override;

private:
    static const ComponentClass<ItemDescriptionManager> registered;

    std::vector<Ref<ItemDescription>> mShownDescriptions;
};
