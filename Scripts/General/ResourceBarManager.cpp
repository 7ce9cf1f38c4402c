/*
 * Keeps one shared list of bar elements, sorted by GetOrder. It holds them by Ref, so a destroyed
 * element leaves an empty entry that GetList drops the next time it is called.
 */
#include "Scripts/General/ResourceBarManager.h"

#include "Engine/Core/EngineObject.h"
#include "Scripts/General/GlobalGameObjects.h"

#include <algorithm>

static const ResetHook resetting(ResetHook::Order::kResourceBarManager, &ResourceBarManager::Reset);

std::vector<Ref<IResourceBarElement>> ResourceBarManager::mElements;

const std::vector<Ref<IResourceBarElement>>& ResourceBarManager::GetList()
{
    std::erase_if(mElements, [](const Ref<IResourceBarElement>& element) { return !element; });
    return mElements;
}

void ResourceBarManager::AddElement(IResourceBarElement* element)
{
    // GetList also clears out empty entries here, which matters because Sort calls GetOrder on
    // each entry without checking it.
    if (std::find(GetList().begin(), GetList().end(), element) != mElements.end())
        return;
    mElements.push_back(element);
    Sort();
}

void ResourceBarManager::RemoveObject(IResourceBarElement* element)
{
    if (std::erase(mElements, element) > 0)
        Sort();
}

void ResourceBarManager::Sort()
{
    // Stable, so elements with the same order stay as they were added.
    std::stable_sort(mElements.begin(), mElements.end(),
        [](const Ref<IResourceBarElement>& a, const Ref<IResourceBarElement>& b) { return a->GetOrder() < b->GetOrder(); });
}

void ResourceBarManager::Reset() { mElements.clear(); }
