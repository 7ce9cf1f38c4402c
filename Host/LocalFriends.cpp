/*
 * Lets players exchange gifts and wishes through files in a shared folder: one file for each
 * player and one for each letter. Enter() makes a player known, and Send() addresses a letter to
 * all others known at that moment. Each recipient has a flag in the letter, which Accept() and
 * Dismiss() set through UseUp(); accepting a wish also writes a gift back. As several processes
 * may change the same letter, UseUp() holds a file lock from reading to writing.
 */
#include "Host/LocalFriends.h"

#include "Engine/Core/Date.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Data.h"
#include "Engine/Files/Preferences.h"
#include "Host/WholeNumber.h"

#include <algorithm>
#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

static std::string Folder() { return Settings::Text("host.friends.folder", Files::DataFolder() + "friends") + "/"; }
static std::string PathOf(const std::string& name, const char* ending) { return Folder() + Text::Replace(name, "/", "_") + ending; }

void LocalFriends::Enter(const std::string& player)
{
    // The file holds the name itself, because its path has lost any slashes; Others() takes the
    // names from the contents for that reason.
    if (!Files::Exists(PathOf(player, ".player")))
        Files::WriteText(PathOf(player, ".player"), player);
}

std::vector<std::string> LocalFriends::Others(const std::string& player)
{
    std::vector<std::string> others;
    for (const std::string& path : Files::List(Folder(), ".player", false))
        if (std::string name; Files::ReadText(path, name) && name != player)
            others.push_back(name);
    return others;
}

// ---------------------------------------------------------------- Letters as files

std::optional<LocalFriends::Letter> LocalFriends::Read(const std::string& path)
{
    std::string text;
    if (!Files::ReadText(path, text))
        return {};
    try
    {
        const Data file = Data::Parse(text, path);
        Letter letter = { file["id"].text(), file["sender"].text(), WholeNumber<int>(file["kind"]), {}, {} };
        // The content is stored as a list of numbers. One outside 0 to 255 is pulled to the nearer
        // end, so 300 becomes 255 instead of wrapping round to 44.
        for (const Data& byte : file["content"].items())
            letter.content.push_back(static_cast<uint8_t>(std::clamp(byte.number(), 0.0, 255.0)));
        for (const auto& [name, isUsedUp] : file["recipients"].members())
            letter.recipients[name] = isUsedUp.flag();
        return letter;
    }
    catch (const DataError& error)
    {
        LogWarning(error.what());
        return {};
    }
}

bool LocalFriends::Write(const Letter& letter)
{
    Data content = Data::List();
    for (const uint8_t byte : letter.content)
        content.items().emplace_back(static_cast<int>(byte));
    Data recipients = Data::Record();
    for (const auto& [name, isUsedUp] : letter.recipients)
        recipients.Set(name, isUsedUp);
    Data file = Data::Record();
    file.Set("id", letter.id);
    file.Set("sender", letter.sender);
    file.Set("kind", letter.kind);
    file.Set("content", content);
    file.Set("recipients", recipients);
    return Files::WriteText(PathOf(letter.id, ".letter"), file.ToJson(true));
}

std::vector<LocalFriends::Letter> LocalFriends::ReadAll(const std::string& player)
{
    // An empty set makes every file new, and it is thrown away afterwards.
    std::set<std::string> none;
    return ReadNew(player, none);
}

std::vector<LocalFriends::Letter> LocalFriends::ReadNew(const std::string& player, std::set<std::string>& read)
{
    std::vector<Letter> letters;
    for (const std::string& path : Files::List(Folder(), ".letter", false))
        if (read.insert(path).second)
            if (const std::optional<Letter> letter = Read(path); letter && (letter->sender == player || letter->recipients.contains(player)))
                letters.push_back(*letter);
    return letters;
}

// ---------------------------------------------------------------- What players do

bool LocalFriends::Send(const std::string& sender, int kind, const Bytes& content)
{
    // The seconds are filled up to ten digits, so that sorting by name is sorting by time; the
    // Guid keeps letters of the same second apart.
    Letter letter = { Format("{0:0000000000}-{1}", Date::Now().ToUnix(), Numbers::Guid()), sender, kind, content, {} };
    for (const std::string& name : Others(sender))
        letter.recipients[name] = false;
    return !letter.recipients.empty() && Write(letter);
}

namespace
{
// Friends may answer the same letter in the same moment: one after the other reads and writes it.
class Turn
{
public:
    Turn() : mFile(open((Folder() + "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666))
    {
        // A signal can interrupt the waiting, which is no reason to go on without the lock. Each
        // Turn opens the file anew and so has a lock of its own: a second one inside the first
        // would wait forever, even in the same process.
        while (mFile >= 0 && flock(mFile, LOCK_EX) != 0 && errno == EINTR)
            continue;
    }
    // Closing the file also gives up the lock.
    ~Turn()
    {
        if (mFile >= 0)
            close(mFile);
    }
    // A copy would close the same file twice.
    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;

private:
    int mFile;
};
}

bool LocalFriends::UseUp(const std::string& player, const std::string& id, bool accepts)
{
    // Must come before the reading. Otherwise two recipients could read the same letter, and
    // whoever writes last would wipe out the other's flag.
    const Turn turn;
    std::optional<Letter> letter = Read(PathOf(id, ".letter"));
    // Without a letter this is an empty iterator that may not be compared, so the next condition
    // asks for the letter first.
    const auto recipient = letter ? letter->recipients.find(player) : decltype(letter->recipients.end()){};
    if (!letter || recipient == letter->recipients.end() || recipient->second)
        return false;
    // First the gift: without room for it the wish stays open.
    if (accepts && letter->kind == kWish && !Write({ letter->id + "_" + player, player, kGift, letter->content, { { letter->sender, false } } }))
        return false;
    recipient->second = true;
    return Write(*letter);
}

bool LocalFriends::Accept(const std::string& player, const std::string& id) { return UseUp(player, id, true); }
bool LocalFriends::Dismiss(const std::string& player, const std::string& id) { return UseUp(player, id, false); }
