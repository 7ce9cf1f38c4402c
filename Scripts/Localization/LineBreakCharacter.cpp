/*
 * Ties the field names of the line break lists to their members, for the asset and for the record
 * it contains.
 */
#include "Scripts/Localization/LineBreakCharacter.h"

#include "Engine/Core/ComponentClass.h"

static const RecordClass<LineBreakCharacterInformation> information = RecordClass<LineBreakCharacterInformation>("LineBreakCharacterInformation")
    .Field("language", &LineBreakCharacterInformation::language)
    .Field("characterIds", &LineBreakCharacterInformation::characterIds);

// The second field is a list of the record registered above.
const AssetClass<LineBreakCharacter> LineBreakCharacter::registered = AssetClass<LineBreakCharacter>("LineBreakCharacter")
    .Field("globalCharacterInformation", &LineBreakCharacter::globalCharacterInformation)
    .Field("characterInformation", &LineBreakCharacter::characterInformation);
