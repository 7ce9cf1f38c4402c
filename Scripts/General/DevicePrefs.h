// DevicePrefs.h
// Flags that belong to this device and not to the game: never in a save, never in the cloud.
#pragma once

#include <string>

class DevicePrefs
{
public:
    static bool GetBool(const std::string& key, bool defaultValue);
    static void SetBool(const std::string& key, bool value);        // in memory, until Save
    static bool Save();                                             // false when it can't be written
    static void Reload();                                           // forget what was read; the next question reads the file again
};
