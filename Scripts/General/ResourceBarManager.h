// ResourceBarManager.h
// The counters of resources and gifts on the screen, in their order.
#pragma once

#include "Engine/Core/Ref.h"
#include "Scripts/General/IResourceBarElement.h"

#include <vector>

class ResourceBarManager
{
public:
    static void AddElement(IResourceBarElement* element);
    static void RemoveObject(IResourceBarElement* element);
    static const std::vector<Ref<IResourceBarElement>>& GetList();      // the living ones; copy it before you change anything
    static void Reset();

private:
    static void Sort();
    static std::vector<Ref<IResourceBarElement>> mElements;
};
