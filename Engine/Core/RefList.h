// RefList.h
// Lists of engine things that others join and leave, and that may hold some that are gone.
#pragma once

#include "Engine/Core/Ref.h"

#include <algorithm>
#include <vector>

template <class T> bool Contains(const std::vector<Ref<T>>& list, const T* thing)
{
    return thing && std::ranges::find(list, thing, [](const Ref<T>& one) { return one.get(); }) != list.end();
}
template <class T> void AddOnce(std::vector<Ref<T>>& list, T* thing)
{
    if (thing && !Contains(list, thing))
        list.push_back(thing);
}
