// ResourcePackage.h
// A few amounts as bytes, the way they travel between players and as the rewards of quests: pairs of what and how much,
// first of all the format's version. No amount is above 255.
#pragma once

#include "Engine/Files/Files.h"
#include "Scripts/World/ResourceSystem/Resource.h"

#include <cstdint>
#include <utility>
#include <vector>

class ResourcePackage
{
public:
    static constexpr uint8_t VERSION_IDENTIFIER = 0;
    static constexpr uint8_t GEM_IDENTIFIER = 1;
    static constexpr uint8_t HAPPYSTAR_IDENTIFIER = 2;
    static constexpr uint8_t WOOL_IDENTIFIER = 3;
    static constexpr uint8_t WOOD_IDENTIFIER = 4;
    static constexpr uint8_t PETAL_IDENTIFIER = 5;
    static constexpr uint8_t EXPERIENCE_IDENTIFIER = 6;
    static constexpr uint8_t TYPE_IDENTIFIER = 7;               // which decoration a quest's balloon has
    static constexpr uint8_t CURRENT_VERSION = 1;

    ResourcePackage() = default;
    explicit ResourcePackage(const ::Bytes& bytes) { SetBytes(bytes); }

    void SetInfo(uint8_t identifier, uint8_t value);            // 0: there's none of it
    uint8_t GetInfo(uint8_t identifier) const;
    uint8_t GetAmount(Resource resource) const;

    ::Bytes Bytes() const;
    void SetBytes(const ::Bytes& bytes);                        // what can't be read changes nothing

private:
    std::vector<std::pair<uint8_t, uint8_t>> mRewards;          // in the order in which they came
};

// What a gift brings, or a wish asks for.
class Request : public ResourcePackage
{
public:
    // In the order in which they are told and paid. Gems can't be given.
    static constexpr Resource kResources[] = { Resource::HappyStars, Resource::Wool, Resource::Wood, Resource::Petal };

    using ResourcePackage::ResourcePackage;
    Request(uint8_t happyStarAmount, uint8_t woolAmount, uint8_t woodAmount, uint8_t petalAmount);

    uint8_t Version() const { return GetInfo(VERSION_IDENTIFIER); }
    uint8_t HappyStarAmount() const { return GetInfo(HAPPYSTAR_IDENTIFIER); }
    uint8_t WoolAmount() const { return GetInfo(WOOL_IDENTIFIER); }
    uint8_t WoodAmount() const { return GetInfo(WOOD_IDENTIFIER); }
    uint8_t PetalAmount() const { return GetInfo(PETAL_IDENTIFIER); }
    bool VersionCompatible() const { return Version() <= CURRENT_VERSION; }
};
