// AttributeKinds.h
// Kinds of saved properties: those that a save asks for, or those that a component got back. Each
// is in it once, in the order in which it came.
#pragma once

#include "Engine/Core/SaveKind.h"

#include <algorithm>
#include <initializer_list>
#include <vector>

class AttributeKinds
{
public:
    AttributeKinds() = default;
    AttributeKinds(std::initializer_list<SaveKind> kinds)
    {
        for (const SaveKind kind : kinds)
            Add(kind);
    }
    static AttributeKinds All();

    void Add(SaveKind kind)
    {
        if (!Has(kind))
            mKinds.push_back(kind);
    }
    bool Has(SaveKind kind) const { return std::find(mKinds.begin(), mKinds.end(), kind) != mKinds.end(); }
    bool empty() const { return mKinds.empty(); }
    auto begin() const { return mKinds.begin(); }
    auto end() const { return mKinds.end(); }
    bool operator==(const AttributeKinds&) const = default;

private:
    std::vector<SaveKind> mKinds;
};

inline AttributeKinds AttributeKinds::All()
{
    return { SaveKind::kSaveGameValue, SaveKind::kLocalSaveGameValue, SaveKind::kDefaultSaveGameValue, SaveKind::kDebugSaveGameValue };
}
