/*
 * Keeps a short list of identifiers with their values and turns it into bytes and back. Both the
 * constructor of Request and SetBytes fill it through SetInfo, so an identifier is there at most
 * once and never with the value 0.
 */
#include "Scripts/Social/ResourcePackage.h"

#include "Engine/Core/Log.h"

#include <algorithm>

void ResourcePackage::SetInfo(uint8_t identifier, uint8_t value)
{
    const auto found = std::ranges::find(mRewards, identifier, &std::pair<uint8_t, uint8_t>::first);
    if (found == mRewards.end() && value > 0)
        mRewards.emplace_back(identifier, value);
    else if (found != mRewards.end() && value > 0)
        found->second = value;
    else if (found != mRewards.end())
        mRewards.erase(found);
}

uint8_t ResourcePackage::GetInfo(uint8_t identifier) const
{
    const auto found = std::ranges::find(mRewards, identifier, &std::pair<uint8_t, uint8_t>::first);
    return found == mRewards.end() ? uint8_t(0) : found->second;
}

uint8_t ResourcePackage::GetAmount(Resource resource) const
{
    switch (resource)
    {
    case Resource::HappyStars:
        return GetInfo(HAPPYSTAR_IDENTIFIER);
    case Resource::Wool:
        return GetInfo(WOOL_IDENTIFIER);
    case Resource::Wood:
        return GetInfo(WOOD_IDENTIFIER);
    case Resource::Petal:
        return GetInfo(PETAL_IDENTIFIER);
    case Resource::Gem:
        return GetInfo(GEM_IDENTIFIER);
    }
    return 0;
}

// A new Request for 5 wool becomes 0, 1, 3, 5: the pair for the version, then wool's identifier
// and its amount.
Bytes ResourcePackage::Bytes() const
{
    ::Bytes bytes = { VERSION_IDENTIFIER, CURRENT_VERSION };
    for (const auto& [identifier, value] : mRewards)
        bytes.insert(bytes.end(), { identifier, value });
    return bytes;
}

void ResourcePackage::SetBytes(const ::Bytes& bytes)
{
    // Checked before the old content is cleared, so an odd length leaves the package as it was. No
    // bytes at all pass and empty it.
    if (bytes.size() % 2 != 0)
        return LogInfo("Invalid Quest Reward Data!");
    mRewards.clear();
    // A later pair wins over an earlier one with the same identifier: 3, 5, 3, 0 leaves no wool.
    for (size_t i = 0; i < bytes.size(); i += 2)
        SetInfo(bytes[i], bytes[i + 1]);
}

Request::Request(uint8_t happyStarAmount, uint8_t woolAmount, uint8_t woodAmount, uint8_t petalAmount)
{
    SetInfo(HAPPYSTAR_IDENTIFIER, happyStarAmount);
    SetInfo(WOOL_IDENTIFIER, woolAmount);
    SetInfo(WOOD_IDENTIFIER, woodAmount);
    SetInfo(PETAL_IDENTIFIER, petalAmount);
}
