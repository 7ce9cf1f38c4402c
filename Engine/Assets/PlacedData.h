// PlacedData.h
// A value read from a file that knows where it stands, for messages: "prefabs/Cloud.json: components.BoxCollider.size".
#pragma once

#include "Engine/Files/Data.h"

struct PlacedData
{
    const Data* data = nullptr;             // none when there is no such value; lives as long as the file's folder is loaded
    std::string place;

    explicit operator bool() const { return data != nullptr; }
    const Data* operator->() const { return data; }

    PlacedData Member(std::string_view name) const { return At(data->Find(name), name); }
    PlacedData At(const Data* member, std::string_view name) const
    {
        if (!member)
            return {};
        return { member, place + (place.ends_with(' ') ? "" : ".") + std::string(name) };
    }
    PlacedData Item(size_t index) const { return { &data->items()[index], place + "[" + std::to_string(index) + "]" }; }
};
