/*
 * Keeps saves in numbered slots through the native library. Requests go out as plain calls, and
 * their answers come back through OnNativeMessageReceived, which raises the matching event; a
 * request refused here raises the same event itself. The Async forms pair a request with its event
 * and a filter that picks the right answer. Facts and save data are packed with gzip on the way
 * out and unpacked on the way in. To save, both are set for a slot first and SaveSlot is called
 * after that, as SetAndSave does for CloudSaveSlot.
 */
#include "KZ.CoreFramework/CloudSaveManager.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Formats.h"
#include "Host/NativeLibrary.h"
#include "KZ.CoreFramework/EventAnswer.h"

#include <algorithm>
#include <sstream>

using namespace KZ;

namespace
{
NativeFunction<void(int, uint32_t)> initLibrary("CloudSaveManager_init");
NativeFunction<void()> getAccountStatus("CloudSaveManager_getAccountStatus");
NativeFunction<void()> refresh("CloudSaveManager_refresh");
NativeFunction<void(uint32_t)> saveSlot("CloudSaveManager_saveSlot");
NativeFunction<void(uint32_t)> deleteSlot("CloudSaveManager_deleteSlot");
NativeFunction<int(uint32_t)> slotExists("CloudSaveManager_slotExists");
NativeFunction<uint64_t(uint32_t)> getCreatedTime("CloudSaveManager_getCreatedTime");
NativeFunction<uint64_t(uint32_t)> getModifiedTime("CloudSaveManager_getModifiedTime");
NativeFunction<void(uint32_t)> getMetaData("CloudSaveManager_getMetaData");
NativeFunction<int(uint32_t, uint32_t, const uint8_t*)> setMetaData("CloudSaveManager_setMetaData");
NativeFunction<void(uint32_t)> getSaveData("CloudSaveManager_getSaveData");
NativeFunction<int(uint32_t, uint32_t, const uint8_t*)> setSaveData("CloudSaveManager_setSaveData");

enum CallbackMethod
{
    CALLBACK_FIRE_ON_INIT_FINISHED = 0,
    CALLBACK_FIRE_ON_ACCOUNT_STATUS_RECEIVED = 1,
    CALLBACK_FIRE_ON_REFRESH_FINISHED = 2,
    CALLBACK_FIRE_ON_SLOT_SAVED = 3,
    CALLBACK_FIRE_ON_SLOT_DELETED = 4,
    CALLBACK_FIRE_ON_SLOT_METADATA_RECEIVED = 5,
    CALLBACK_FIRE_ON_SLOT_DATA_RECEIVED = 6,
};

// 256 << 20 is 268,435,456 bytes. The limit goes for the unpacked facts as well as for the save
// itself.
constexpr size_t kLargestSave = 256u << 20;             // against archives that unpack without end
// The answer to requests that are turned down here, before the library hears of them.
const CloudSaveManager::Result kFailure = CloudSaveManager::Result::CreateManagedResult(CloudSaveManager::ResultCode::UNKNOWN_ERROR);

// Tests the sign only. It has to come before the casts to uint32_t, which would turn -1 into slot
// 4294967295.
bool IsSlot(int slot)
{
    if (slot < 0)
        LogError(Format("Slot id was {0}. Slot id has to be >= 0", slot));
    return slot >= 0;
}

// Ticks since 1601, as the library counts them, to those since the year 1.
Date ToDate(uint64_t fileTime)
{
    // A file time of 0 gives exactly this, the beginning of 1601. Larger ones are cut, while still
    // unsigned, to what is left up to Date::Max, so neither the cast nor the sum can overflow.
    constexpr int64_t kBegin = 504'911'232'000'000'000;
    return Date(kBegin + static_cast<int64_t>(std::min(fileTime, static_cast<uint64_t>(Date::Max().ticks() - kBegin))));
}

// The text form has no escapes: "=" would end a key or value early, and a line feed would begin
// another pair.
bool IsOneWord(const std::string& text) { return text.find_first_of("=\n") == std::string::npos; }

// Lines of "key=value".
CloudSaveManager::MetaData ReadMetaData(const std::string& text)
{
    CloudSaveManager::MetaData data;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);)
    {
        if (line.empty())
            continue;
        // The value runs from the first "=" to the second, or to the line's end. In "level=3=x"
        // they stand at 5 and 7, so the length is 7 - 5 - 1 = 1 and the value is "3". Without a
        // second one the length becomes huge, and substr stops at the end. A line without "=" or a
        // repeated key throws.
        const size_t middle = line.find('=');
        if (middle == std::string::npos || !data.emplace(line.substr(0, middle), line.substr(middle + 1, line.find('=', middle + 1) - middle - 1)).second)
            throw std::runtime_error("These facts about a save can't be read: " + line);
    }
    return data;
}

// For answers that carry no slot, so there is nothing to tell them apart by.
const auto anyAnswer = [](const auto&...) { return true; };
// Slot events carry the slot as their second value. Comparing it keeps a wait for slot 2 from
// ending with the answer for slot 1.
const auto forSlot = [](int slot) { return [slot](const auto&, int answered, const auto&...) { return answered == slot; }; };

// Makes an optional handler callable in any case; calling an empty std::function would throw.
template <class Handler> auto Forward(Handler handler)
{
    return [handler](const auto&... answer) {
        if (handler)
            handler(answer...);
    };
}
}

CloudSaveManager::CloudSaveManager() = default;
CloudSaveManager::~CloudSaveManager() = default;

CloudSaveManager& CloudSaveManager::Instance()
{
    static CloudSaveManager instance;
    return instance;
}

void CloudSaveManager::Init(int numSlots)
{
    // The refusal goes out as an event, so that InitAsync gets its answer too. Earlier slots stay
    // as they were.
    if (numSlots <= 0)
    {
        LogError(Format("Number of slots was {0}. The number of slots has to be > 0", numSlots));
        return InitFinished(kFailure);
    }
    // Rebuilt from 0 upwards, so a slot's place in the list equals its number: a count of 3 gives
    // 0, 1 and 2.
    slots.clear();
    for (int slot = 0; slot < numSlots; ++slot)
        slots.emplace_back(slot);
    // Registered first, because the library needs the number to address its answers.
    messageReceiverId = NativeMessageHandler::RegisterMessageReceiver(this);
    initLibrary(messageReceiverId, static_cast<uint32_t>(numSlots));
}

void CloudSaveManager::Refresh() { refresh(); }
void CloudSaveManager::GetAccountStatus() { getAccountStatus(); }

bool CloudSaveManager::SlotExists(int slot) const { return IsSlot(slot) && slotExists(static_cast<uint32_t>(slot)) != 0; }
// A negative slot reads as Date::Min and the library isn't asked.
Date CloudSaveManager::GetCreatedTime(int slot) const { return IsSlot(slot) ? ToDate(getCreatedTime(static_cast<uint32_t>(slot))) : Date::Min(); }
Date CloudSaveManager::GetModifiedTime(int slot) const { return IsSlot(slot) ? ToDate(getModifiedTime(static_cast<uint32_t>(slot))) : Date::Min(); }

bool CloudSaveManager::SetSlotMetaData(int slot, const MetaData& metaData)
{
    if (!IsSlot(slot))
        return false;
    // The facts become lines in the order of their keys, such as "level=3" with a line feed after
    // it; ReadMetaData takes them apart again.
    std::string text;
    for (const auto& [key, value] : metaData)
    {
        if (!IsOneWord(key))
            LogError(Format("Key \"{0}\" contains an invalid character. Invalid characters are '=' and '\\n'", key));
        else if (!IsOneWord(value))
            LogError(Format("Value \"{0}\" (Key: \"{1}\") contains an invalid character. Invalid characters are '=' and '\\n'", value, key));
        // One bad pair refuses the whole set before anything reaches the library.
        if (!IsOneWord(key) || !IsOneWord(value))
            return false;
        text += key + "=" + value + "\n";
    }
    // Has to live until the call below returns, as the library gets a bare pointer into it.
    const Bytes packed = Compress(ToBytes(text));
    return setMetaData(static_cast<uint32_t>(slot), static_cast<uint32_t>(packed.size()), packed.data()) != 0;
}

bool CloudSaveManager::SetSlotData(int slot, const Bytes& saveData)
{
    if (!IsSlot(slot))
        return false;
    const Bytes packed = Compress(saveData);
    return setSaveData(static_cast<uint32_t>(slot), static_cast<uint32_t>(packed.size()), packed.data()) != 0;
}

void CloudSaveManager::SaveSlot(int slot)
{
    // Raised with the refused number itself, so the filter in SaveSlotAsync recognizes it.
    // DeleteSlot and the two getters below do the same.
    if (!IsSlot(slot))
        return SlotSaved(kFailure, slot);
    saveSlot(static_cast<uint32_t>(slot));
}

void CloudSaveManager::DeleteSlot(int slot)
{
    if (!IsSlot(slot))
        return SlotDeleted(kFailure, slot);
    deleteSlot(static_cast<uint32_t>(slot));
}

void CloudSaveManager::GetSlotMetaData(int slot)
{
    if (!IsSlot(slot))
        return SlotMetaDataReceived(kFailure, slot, std::nullopt);
    getMetaData(static_cast<uint32_t>(slot));
}

void CloudSaveManager::GetSlotData(int slot)
{
    if (!IsSlot(slot))
        return SlotDataReceived(kFailure, slot, std::nullopt);
    getSaveData(static_cast<uint32_t>(slot));
}

Bytes CloudSaveManager::Compress(const Bytes& data) { return Formats::GzipPack(data); }
Bytes CloudSaveManager::Decompress(const Bytes& compressed) { return Formats::GzipUnpack(compressed, kLargestSave); }

void CloudSaveManager::OnNativeMessageReceived(int callbackMethod, const std::string&, const MessageArguments& arguments, const Bytes& binaryData)
{
    // The first three arguments are the same for all answers. The fourth is the account's status
    // or the slot, depending on the message.
    const Result result{ static_cast<ResultCode>(arguments.Int(0)), arguments.Int(1), arguments.Text(2) };
    // A failed request brings nothing to unpack.
    const bool hasContent = result.ResultCode == ResultCode::SUCCESS || !binaryData.empty();
    switch (callbackMethod)
    {
    case CALLBACK_FIRE_ON_INIT_FINISHED:
        return InitFinished(result);
    case CALLBACK_FIRE_ON_ACCOUNT_STATUS_RECEIVED:
        return AccountStatusReceived(result, static_cast<AccountStatus>(arguments.Int(3)));
    case CALLBACK_FIRE_ON_REFRESH_FINISHED:
        return RefreshFinished(result);
    case CALLBACK_FIRE_ON_SLOT_SAVED:
        return SlotSaved(result, arguments.Int(3));
    case CALLBACK_FIRE_ON_SLOT_DELETED:
        return SlotDeleted(result, arguments.Int(3));
    case CALLBACK_FIRE_ON_SLOT_METADATA_RECEIVED:
        // A failure that does bring bytes is unpacked as well; the handlers get nullopt only when
        // it brings none.
        return SlotMetaDataReceived(result, arguments.Int(3), hasContent ? std::optional(ReadMetaData(ToText(Decompress(binaryData)))) : std::nullopt);
    case CALLBACK_FIRE_ON_SLOT_DATA_RECEIVED:
        return SlotDataReceived(result, arguments.Int(3), hasContent ? std::optional(Decompress(binaryData)) : std::nullopt);
    default:
        return;
    }
}

// ---------------------------------------------------------------- Waiting for the answer

Routine CloudSaveManager::InitAsync(int numSlots, InitFinishedHandler handler)
{
    // Init is passed as a function instead of being called here: a refused count raises the event
    // during the call, too early for anyone who begins to listen afterwards.
    return WaitForAnswer(InitFinished, [this, numSlots] { Init(numSlots); }, anyAnswer, Forward(std::move(handler)));
}
Routine CloudSaveManager::RefreshAsync(RefreshFinishedHandler handler)
{
    return WaitForAnswer(RefreshFinished, [this] { Refresh(); }, anyAnswer, Forward(std::move(handler)));
}
Routine CloudSaveManager::GetAccountStatusAsync(AccountStatusReceivedHandler handler)
{
    return WaitForAnswer(AccountStatusReceived, [this] { GetAccountStatus(); }, anyAnswer, Forward(std::move(handler)));
}
Routine CloudSaveManager::SaveSlotAsync(int slot, SlotSavedHandler handler)
{
    return WaitForAnswer(SlotSaved, [this, slot] { SaveSlot(slot); }, forSlot(slot), Forward(std::move(handler)));
}
Routine CloudSaveManager::DeleteSlotAsync(int slot, SlotDeletedHandler handler)
{
    return WaitForAnswer(SlotDeleted, [this, slot] { DeleteSlot(slot); }, forSlot(slot), Forward(std::move(handler)));
}
Routine CloudSaveManager::GetSlotMetaDataAsync(int slot, SlotMetaDataReceivedHandler handler)
{
    return WaitForAnswer(SlotMetaDataReceived, [this, slot] { GetSlotMetaData(slot); }, forSlot(slot), Forward(std::move(handler)));
}
Routine CloudSaveManager::GetSlotDataAsync(int slot, SlotDataReceivedHandler handler)
{
    return WaitForAnswer(SlotDataReceived, [this, slot] { GetSlotData(slot); }, forSlot(slot), Forward(std::move(handler)));
}

// ---------------------------------------------------------------- One slot

// For handlers that needn't be told the number of the slot: they belong to it.
template <class Handler> static auto WithoutSlot(Handler handler)
{
    // Drops the second value and passes on the rest, so one wrapper fits both the answer to a
    // save, which has no data, and those that bring some.
    return [handler](const auto& result, int, const auto&... data) {
        if (handler)
            handler(result, data...);
    };
}

// A free function that takes its values by copy, so the running routine doesn't depend on the
// CloudSaveSlot it came from, which a new Init would remove from the list.
static Routine SetAndSave(int slot, CloudSaveSlot::MetaData metaData, Bytes saveData, CloudSaveSlot::SlotSavedHandler handler)
{
    CloudSaveManager& manager = CloudSaveManager::Instance();
    const bool hasFacts = manager.SetSlotMetaData(slot, metaData);
    // Without its facts the save data isn't set either, and nothing is saved. The handler hears of
    // it here, since no event will follow.
    if (!hasFacts || !manager.SetSlotData(slot, saveData))
    {
        LogError(Format(hasFacts ? "Failed to set savedata for CloudSaveSlot {0}" : "Failed to set metadata for CloudSaveSlot {0}", slot));
        if (handler)
            handler(kFailure);
        co_return;
    }
    // This request names just the slot; what goes into it was handed over above.
    co_await manager.SaveSlotAsync(slot, WithoutSlot(handler));
}

Routine CloudSaveSlot::Save(MetaData metaData, Bytes saveData, SlotSavedHandler handler) const
{
    return SetAndSave(SlotId, std::move(metaData), std::move(saveData), std::move(handler));
}
Routine CloudSaveSlot::GetMetaData(SlotMetaDataReceivedHandler handler) const
{
    return CloudSaveManager::Instance().GetSlotMetaDataAsync(SlotId, WithoutSlot(std::move(handler)));
}
Routine CloudSaveSlot::GetSaveData(SlotSaveDataReceivedHandler handler) const
{
    return CloudSaveManager::Instance().GetSlotDataAsync(SlotId, WithoutSlot(std::move(handler)));
}
