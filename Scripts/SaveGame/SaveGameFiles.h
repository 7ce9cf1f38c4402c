// SaveGameFiles.h
// Where the save files lie, how they are called and how they are encrypted. Also reachable as
// SaveGameManager::...; it works without a manager.
#pragma once

#include "Engine/Files/Files.h"
#include "Scripts/World/Environments/Environments.h"

#include <functional>

class SaveGameFiles
{
public:
    static constexpr const char* FILENAME_MANAGER = "Manager";
    static constexpr const char* FILENAME_GLOBAL_OBJECTS = "GlobalObjects";
    static constexpr const char* FILENAME_SPECIFIC_OBJECTS = "SpecificObjects";
    static constexpr const char* FILENAME_LOCAL_DATA = "Local";

    static std::string GetCompleteFileName(const std::string& fileName);                // "Manager" -> "/plm2_Manager.xml"
    static std::string GetFileNameForSpecificObject(Environments environment);          // "SpecificObjects_kFarm"
    static std::vector<std::string> GetAllGroups();                                     // one for each file of a game

    // Writers pass true. Readers pass false: they get the external file when there is no internal one.
    static std::string GetFilePath(const std::string& fileName, bool forceInternal);
    static std::string GetFilePath(bool forceInternal);                                 // the folder, with "/" at its end
    static std::string GetFilePath(const char*) = delete;

    // False also for a file of more than 64 MB: no save has a tenth of that, and it would take minutes.
    static bool Read(const std::string& path, Bytes& bytes);

    // A transform for the whole content of one file. Decrypting throws FormatError for bytes that aren't encrypted.
    using Transform = std::function<Bytes(const Bytes&)>;
    static Transform GetEncryptionKey();
    static Transform GetDecryptionKey();
    static Bytes DecryptDamaged(const Bytes& cipher);       // what can still be read of a file that doesn't decrypt
};
