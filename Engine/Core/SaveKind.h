// SaveKind.h
// What a saved property is for. Each save file holds one kind.
#pragma once

enum class SaveKind
{
    kSaveGameValue,             // the shared game state
    kLocalSaveGameValue,        // stays on the device
    kDefaultSaveGameValue,      // only in default saves
    kDebugSaveGameValue,
};
