/*
 * Maps the groups of a save, such as "Manager", to paths, and turns their content into encrypted
 * bytes and back. Writers take the internal path. Readers are led through SaveFileSet, which knows
 * where a file lies while a save is being put in place, and then to the external folder. Both
 * transforms and the repair use the same Secret.
 */
#include "Scripts/SaveGame/SaveGameFiles.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Files/Formats.h"
#include "Engine/Files/Preferences.h"
#include "Scripts/SaveGame/SaveFileSet.h"

#include <algorithm>
#include <filesystem>

namespace
{
struct Secret
{
    Bytes key = Part("saveKey", "7Tq2mWz9");
    Bytes vector = Part("saveVector", "5kPr8dYu2L");

    // The cipher takes 8 bytes of each.
    static Bytes Part(const std::string& setting, const std::string& otherwise)
    {
        Bytes bytes = ToBytes(Settings::Text(setting, otherwise));
        // Cuts a longer text and fills a shorter one with zero bytes, so a character after the
        // eighth changes nothing.
        bytes.resize(8);
        return bytes;
    }
};

// Another vector, or damage there, spoils the first block only; what stands there in a save is known.
Bytes MendBeginning(Bytes plain)
{
    constexpr std::string_view kBeginning = "<pellmoor2>";
    constexpr size_t kBlock = 8;
    // Looks at what follows the first block: bytes 8 to 10 must be "r2>". Then "<pellmoo" is put
    // in front; otherwise the content stays as it is.
    if (plain.size() >= kBeginning.size() && std::equal(kBeginning.begin() + kBlock, kBeginning.end(), plain.begin() + kBlock))
        std::copy_n(kBeginning.begin(), kBlock, plain.begin());
    return plain;
}
}

std::string SaveGameFiles::GetCompleteFileName(const std::string& fileName)
{
    return "/plm2_" + fileName + ".xml";
}

std::string SaveGameFiles::GetFileNameForSpecificObject(Environments environment)
{
    return std::string(FILENAME_SPECIFIC_OBJECTS) + "_" + NameOf(environment);
}

std::vector<std::string> SaveGameFiles::GetAllGroups()
{
    // SaveFileSet moves just the files of these groups. One that's saved but not listed here would
    // never take its place.
    std::vector<std::string> groups = { FILENAME_MANAGER, FILENAME_GLOBAL_OBJECTS, FILENAME_LOCAL_DATA };
    for (const Environments land : MembersOf<Environments>())
        groups.push_back(GetFileNameForSpecificObject(land));
    return groups;
}

// Folder and name both have their slash: cloud copies made by older versions name the files like that.
std::string SaveGameFiles::GetFilePath(const std::string& fileName, bool forceInternal)
{
    const std::string name = GetCompleteFileName(fileName);
    const std::string internalPath = GetFilePath(true) + name;
    if (forceInternal)
        return internalPath;
    const std::string saved = SaveFileSet::PathToRead(internalPath);
    return Files::Exists(saved) ? saved : GetFilePath(false) + name;
}

std::string SaveGameFiles::GetFilePath(bool forceInternal)
{
    return forceInternal ? Files::InternalFolder() : Files::ExternalFolder();
}

bool SaveGameFiles::Read(const std::string& path, Bytes& bytes)
{
    constexpr uintmax_t kMostBytes = 64 << 20;
    std::error_code problem;
    bytes.clear();
    // When file_size fails, it gives the largest number there is. That's over the limit, so the
    // file isn't opened and bytes stay empty.
    return std::filesystem::file_size(path, problem) <= kMostBytes && Files::Read(path, bytes);
}

SaveGameFiles::Transform SaveGameFiles::GetEncryptionKey()
{
    // The settings are read once, here; the transform keeps its own copy of the key.
    return [secret = Secret()](const Bytes& plain) { return Formats::DesEncrypt(plain, secret.key, secret.vector); };
}

SaveGameFiles::Transform SaveGameFiles::GetDecryptionKey()
{
    return [secret = Secret()](const Bytes& cipher) { return MendBeginning(Formats::DesDecrypt(cipher, secret.key, secret.vector)); };
}

Bytes SaveGameFiles::DecryptDamaged(const Bytes& cipher)
{
    const Secret secret;
    return MendBeginning(Formats::DesDecryptDamaged(cipher, secret.key, secret.vector));
}
