// Files.h
// The program's folders and files. Writing goes to a temporary file first, which then takes the
// old one's place in one step: a kill or a full disk leaves the old content.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

using Bytes = std::vector<uint8_t>;

class Files
{
public:
    // Each ends in "/". All writes go to the internal folder; the external one is only read.
    static const std::string& InternalFolder();         // $XDG_DATA_HOME/pellmoor2/files/
    static const std::string& ExternalFolder();         // $XDG_DATA_HOME/pellmoor2/external/
    static const std::string& SharedFolder();           // $XDG_DATA_HOME/pellmoor2/shared/
    static const std::string& DataFolder();             // the folder above these three
    static void SetDataFolder(const std::string& folder);
    static const std::string& AssetsFolder();
    static void SetAssetsFolder(const std::string& folder);

    static bool Exists(const std::string& path);
    static bool FolderExists(const std::string& path);
    static bool Read(const std::string& path, Bytes& bytes);            // false when there is none or it can't be read
    static bool ReadText(const std::string& path, std::string& text);
    // Makes missing folders. The reason of a failure is logged, and the old file stays.
    static bool Write(const std::string& path, const Bytes& bytes);
    static bool WriteText(const std::string& path, std::string_view text);
    // For several new files: all begin before the first is waited for, which takes the disk hardly longer than one. A file is
    // whole only after both.
    static bool BeginWrite(const std::string& path, const Bytes& bytes);
    static bool FinishWrite(const std::string& path);
    static bool Delete(const std::string& path);                        // true when there is no such file afterwards
    static bool Move(const std::string& from, const std::string& to);   // replaces the target
    // What was moved and deleted in that folder stays so after a power cut. Else some disks forget it, but not what was
    // written later.
    static void FinishMoves(const std::string& folder);
    static bool MakeFolder(const std::string& path);
    static std::vector<std::string> List(const std::string& folder, const std::string& ending, bool withSubfolders);  // full paths, sorted
    static int64_t ModifiedTime(const std::string& path);               // seconds since 1970, 0 when there is none
};

Bytes ToBytes(std::string_view text);
std::string ToText(const Bytes& bytes);
