/*
 * Looks up the recipients of a request, and brings a known quest up to date.
 */
#include "SocialGamingManager/SocialGaming.h"

using namespace kzutil;

std::vector<std::string> SocialGaming::Request::Recipients() const
{
    std::vector<std::string> identifiers;
    for (const auto& [identifier, data] : mRecipientData)
        identifiers.push_back(identifier);
    return identifiers;
}

SocialGaming::Request::RecipientData SocialGaming::Request::Recipient(const std::string& identifier) const
{
    // Whoever is not a recipient counts as pending and not consumed.
    const auto found = mRecipientData.find(identifier);
    return found == mRecipientData.end() ? RecipientData() : found->second;
}

void SocialGaming::Quest::Update(Quest told)
{
    // What stays is copied into told first, because the assignment at the end replaces every
    // field.
    told.IconImageUrl = IconImageUrl;
    told.BannerImageUrl = BannerImageUrl;
    told.StartTimestamp = StartTimestamp;
    told.EndTimestamp = EndTimestamp;
    *this = std::move(told);
}
