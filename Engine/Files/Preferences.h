// Preferences.h
// Small settings of this device, kept in one JSON file beside the saves.
#pragma once

#include <string>

class Preferences
{
public:
    static bool HasKey(const std::string& key);
    static std::string GetText(const std::string& key, const std::string& otherwise = "");
    static int GetInt(const std::string& key, int otherwise = 0);
    static void SetText(const std::string& key, const std::string& value);
    static void SetInt(const std::string& key, int value);
    static void DeleteKey(const std::string& key);
    static void Reload();               // forget what was read; the next question reads the file again
};

// Values that whoever runs the game may change, read from "settings.json" in the data folder
// (server address, cipher key, host stand-ins, pages to open). Missing ones have the defaults given by the caller.
class Settings
{
public:
    static std::string Text(const std::string& key, const std::string& otherwise);
    static int Int(const std::string& key, int otherwise);
    static bool Flag(const std::string& key, bool otherwise);
    static void Override(const std::string& key, const std::string& value);     // for this run: command line, tests
    static void Reload();
};
