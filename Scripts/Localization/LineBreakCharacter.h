// LineBreakCharacter.h
// The characters at which a line may be broken: some in every language, more in those without blanks.
#pragma once

#include "Engine/Assets/Asset.h"

#include <vector>

struct LineBreakCharacterInformation
{
    std::string language;                       // a set of fonts
    std::vector<int> characterIds;
};

class LineBreakCharacter final : public DataAsset
{
public:
    std::vector<int> globalCharacterInformation;
    std::vector<LineBreakCharacterInformation> characterInformation;

private:
    static const AssetClass<LineBreakCharacter> registered;
};
