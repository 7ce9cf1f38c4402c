// The native library's saves in the cloud: numbered slots in the folder where snapshots are kept, too. What is set for a
// slot waits until the slot is saved.
#include "Engine/Core/Date.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Data.h"
#include "Engine/Files/Preferences.h"
#include "Host/NativeLibrary.h"
#include "Host/PhoneAccount.h"

#include <algorithm>
#include <map>

namespace
{
enum Answer
{
    kInitialised = 0,
    kAccount = 1,
    kRefreshed = 2,
    kSaved = 3,
    kDeleted = 4,
    kFacts = 5,
    kContent = 6,
};
constexpr int kSuccess = 0;
constexpr int kFailed = 1;
constexpr int kSignedOut = 100;
constexpr int kNoNetwork = 301;

// On disk a slot is one line of JSON, then the facts, then the content, with nothing between the
// two parts.
struct Slot
{
    int64_t created = 0;                        // seconds since 1970
    int64_t modified = 0;
    Bytes facts;
    Bytes content;
};

// An empty optional means "not set" and keeps the old part. Empty Bytes were set on purpose and
// replace it with nothing.
struct Changes
{
    std::optional<Bytes> facts;
    std::optional<Bytes> content;
};

// Read when an answer goes out, not when it was asked for, so a second Initialise also redirects
// the answers that still wait.
int sReceiver = 0;
uint32_t sSlots = 0;
std::map<uint32_t, Changes> sSet;               // and not saved yet

std::string PathOf(uint32_t slot) { return Settings::Text("host.cloud.folder", Files::DataFolder() + "cloud") + "/slot" + std::to_string(slot); }

// One line with the times and the length of the facts, then both parts.
std::optional<Slot> Read(uint32_t number)
{
    Bytes bytes;
    if (!Files::Read(PathOf(number), bytes))
        return {};
    // The first line break ends the header. Later ones belong to the parts and do no harm, but
    // ToJson must not put one into the header itself.
    const auto lineEnd = std::find(bytes.begin(), bytes.end(), '\n');
    if (lineEnd == bytes.end())
        return {};
    try
    {
        const Data times = Data::Parse(std::string(bytes.begin(), lineEnd), PathOf(number));
        const auto rest = lineEnd + 1;
        // The range is checked before the cast, because a double that doesn't fit into int64_t has
        // no defined result. NaN fails both comparisons and is thrown out, too.
        const auto value = [&](const char* name, double most) {
            const double read = times[name].number();
            return read >= 0 && read <= most ? static_cast<int64_t>(read) : throw DataError(PathOf(number) + ": no such " + name);
        };
        // This limit also keeps ToFileTime within 64 bits: the last second gives about 2.65e18.
        constexpr double kLastSecond = 253'402'300'799;         // of the year 9999
        // The facts can't be longer than what follows the line, so both ranges below stay inside
        // the file. With 40 bytes left and a length of 12, the facts get 12 and the content 28.
        const int64_t length = value("facts", static_cast<double>(bytes.end() - rest));
        return Slot{ value("created", kLastSecond), value("modified", kLastSecond), Bytes(rest, rest + length), Bytes(rest + length, bytes.end()) };
    }
    catch (const DataError&)
    {
        // A damaged header counts as a missing slot. The next Keep with something set then starts
        // it afresh.
        return {};
    }
}

bool Write(uint32_t number, const Slot& slot)
{
    Data times = Data::Record();
    times.Set("created", static_cast<double>(slot.created));
    times.Set("modified", static_cast<double>(slot.modified));
    // Nothing else marks where the facts end, so this must be the size of exactly the bytes that
    // are appended below.
    times.Set("facts", static_cast<double>(slot.facts.size()));
    Bytes bytes = ToBytes(times.ToJson() + "\n");
    bytes.insert(bytes.end(), slot.facts.begin(), slot.facts.end());
    bytes.insert(bytes.end(), slot.content.begin(), slot.content.end());
    return Files::Write(PathOf(number), bytes);
}

// Being signed out is reported before a missing network. Callers ask here first and leave the
// files alone unless it's kSuccess.
int Trouble()
{
    if (!PhoneAccount::IsSignedIn())
        return kSignedOut;
    return Settings::Text("host.cloud", "") == "fail" ? kNoNetwork : kSuccess;
}

// The arguments begin with the result, "0" and an empty text; what else there is to say comes
// fourth. Arguments and data are copied into the function, since it may run after the caller's own
// are gone.
void Say(Answer answer, int result, const std::string& more = "", const Bytes& data = {})
{
    MessageArguments arguments{ std::to_string(result), "0", "" };
    if (!more.empty())
        arguments.Add(more);
    NativeLibrary::After(0, [=] { NativeLibrary::Answer(sReceiver, answer, "", arguments, data); });
}

void Initialise(int receiver, uint32_t slots)
{
    sReceiver = receiver;
    sSlots = slots;
    sSet.clear();
    Say(kInitialised, kSuccess);
}

// What wasn't set stays as it was.
bool Keep(uint32_t number)
{
    const std::optional<Slot> before = Read(number);
    const auto set = sSet.find(number);
    // With nothing set there's nothing to write: an existing slot counts as saved and keeps its
    // time of change, a missing one is a failure.
    if (set == sSet.end())
        return before.has_value();
    Slot slot = before.value_or(Slot());
    slot.modified = Date::Now().ToUnix();
    // A new slot gets the same time twice; an old one keeps its first.
    slot.created = before ? before->created : slot.modified;
    slot.facts = set->second.facts.value_or(slot.facts);
    slot.content = set->second.content.value_or(slot.content);
    if (!Write(number, slot))
        return false;
    // Forgotten only after the file was written, so a failed save can be tried again with the same
    // changes.
    sSet.erase(set);
    return true;
}

void Save(uint32_t number)
{
    // A number out of range fails before the account is asked. With three slots, 0 to 2 are valid.
    const int trouble = number < sSlots ? Trouble() : kFailed;
    Say(kSaved, trouble != kSuccess ? trouble : Keep(number) ? kSuccess : kFailed, std::to_string(number));
}

void Delete(uint32_t number)
{
    const int trouble = Trouble();
    Say(kDeleted, trouble != kSuccess ? trouble : Files::Delete(PathOf(number)) ? kSuccess : kFailed, std::to_string(number));
}

// The pointer to a member picks facts or content. An empty part is answered with kFailed, just
// like a missing slot.
void Send(Answer answer, uint32_t number, Bytes Slot::*part)
{
    const int trouble = Trouble();
    const Bytes found = trouble == kSuccess ? Read(number).value_or(Slot()).*part : Bytes();
    Say(answer, trouble != kSuccess ? trouble : found.empty() ? kFailed : kSuccess, std::to_string(number), found);
}

// Counts steps of 100 nanoseconds: 0 seconds become 116'444'736'000'000'000.
uint64_t ToFileTime(int64_t seconds) { return static_cast<uint64_t>(seconds + 11'644'473'600) * 10'000'000; }      // since 1601
// A missing slot gives the start of 1970, not 0, so slotExists is the way to tell.
uint64_t TimeOf(uint32_t number, int64_t Slot::*time)
{
    const std::optional<Slot> slot = Read(number);
    return ToFileTime(slot ? (*slot).*time : 0);
}

// Copies the bytes, so the caller may reuse its buffer. Setting a part twice before saving keeps
// the later one. 1 means taken, 0 that there's no such slot.
int Set(uint32_t number, std::optional<Bytes> Changes::*part, uint32_t size, const uint8_t* bytes)
{
    if (number >= sSlots)
        return 0;
    sSet[number].*part = Bytes(bytes, bytes + size);
    return 1;
}

// The plus turns a lambda into a plain function pointer. The account's state is the fourth
// argument of an answer that reports success even when nobody is signed in.
const NativeLibrary::Entry entries[] = {
    { "CloudSaveManager_init", &Initialise },
    { "CloudSaveManager_getAccountStatus", +[] { Say(kAccount, kSuccess, PhoneAccount::IsSignedIn() ? "1" : "3"); } },
    { "CloudSaveManager_refresh", +[] { Say(kRefreshed, Trouble()); } },
    { "CloudSaveManager_saveSlot", &Save },
    { "CloudSaveManager_deleteSlot", &Delete },
    { "CloudSaveManager_slotExists", +[](uint32_t number) { return static_cast<int>(Read(number).has_value()); } },
    { "CloudSaveManager_getCreatedTime", +[](uint32_t number) { return TimeOf(number, &Slot::created); } },
    { "CloudSaveManager_getModifiedTime", +[](uint32_t number) { return TimeOf(number, &Slot::modified); } },
    { "CloudSaveManager_getMetaData", +[](uint32_t number) { Send(kFacts, number, &Slot::facts); } },
    { "CloudSaveManager_setMetaData", +[](uint32_t number, uint32_t size, const uint8_t* bytes) { return Set(number, &Changes::facts, size, bytes); } },
    { "CloudSaveManager_getSaveData", +[](uint32_t number) { Send(kContent, number, &Slot::content); } },
    { "CloudSaveManager_setSaveData", +[](uint32_t number, uint32_t size, const uint8_t* bytes) { return Set(number, &Changes::content, size, bytes); } },
};
}
