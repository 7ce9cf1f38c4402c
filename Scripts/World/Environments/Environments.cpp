/*
 * Registers the environments' names for conversion to and from text.
 */
#include "Scripts/World/Environments/Environments.h"

#include "Engine/Core/EnumNames.h"

static const EnumNames<Environments> names(EnvironmentsMembers);
