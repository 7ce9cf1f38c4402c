// CloudSaveManager.h
// Saves of the newer framework: a number of slots that all devices of a player share. Each holds some facts about the save
// and the save itself. Every request is answered by an event; the ...Async forms wait for their own answer.
#pragma once

#include "Engine/Core/Date.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Routine.h"
#include "KZ.CoreFramework/Framework.h"

#include <optional>

namespace KZ
{
// Declared ahead because the manager holds a list of slots, while the slot's own aliases need the
// complete manager.
class CloudSaveSlot;

// The one object through which all slots are reached. It receives the library's messages and turns
// them into the events below.
class CloudSaveManager final : public INativeMessageReceiver
{
public:
    // The library's numbers are cast straight to these, so the values must stay as they are. A
    // number not listed here comes through too; a switch needs a default.
    enum class ResultCode
    {
        SUCCESS = 0,
        UNKNOWN_ERROR = 1,
        CANCELLED = 2,
        NOT_AUTHENTICATED = 100,
        ACCOUNT_RESTRICTED = 101,
        PERMISSION_FAILURE = 102,
        CONFLICT = 200,
        QUOTA_EXCEEDED = 201,
        NETWORK_FAILURE = 300,
        NETWORK_UNAVAILABLE = 301,
        SERVER_ERROR = 302,
        SERVICE_UNAVAILABLE = 303,
    };
    // Cast from the library's number in the same way as ResultCode.
    enum class AccountStatus
    {
        COULD_NOT_DETERMINE = 0,
        AVAILABLE = 1,
        RESTRICTED = 2,
        NO_ACCOUNT = 3,
    };
    // Starts out as SUCCESS, so whoever reports a failure has to set the code.
    struct Result
    {
        CloudSaveManager::ResultCode ResultCode = CloudSaveManager::ResultCode::SUCCESS;
        int NativeCode = 0;                             // the platform's own number for it
        std::string NativeDomain;

        // For results that arise on this side: there is no native error behind them, hence the 0.
        static Result CreateManagedResult(CloudSaveManager::ResultCode resultCode) { return { resultCode, 0, "" }; }
    };
    using MetaData = std::map<std::string, std::string>;        // neither "=" nor line feeds

    using InitFinishedHandler = std::function<void(Result result)>;
    using AccountStatusReceivedHandler = std::function<void(Result result, AccountStatus accountStatus)>;
    using RefreshFinishedHandler = InitFinishedHandler;
    using SlotSavedHandler = std::function<void(Result result, int slot)>;
    using SlotDeletedHandler = SlotSavedHandler;
    using SlotMetaDataReceivedHandler = std::function<void(Result result, int slot, const std::optional<MetaData>& metaData)>;
    using SlotDataReceivedHandler = std::function<void(Result result, int slot, const std::optional<Bytes>& data)>;

    static CloudSaveManager& Instance();

    // Can be raised before Init returns, namely when the count isn't above 0. The slot events
    // behave likewise for a negative slot.
    Event<Result> InitFinished;
    Event<Result, AccountStatus> AccountStatusReceived;
    Event<Result> RefreshFinished;
    Event<Result, int> SlotSaved;
    Event<Result, int> SlotDeleted;
    // Holds nothing when the request was refused or failed without content. The facts live only as
    // long as the event is raised, so a handler that wants to keep them must copy them.
    Event<Result, int, const std::optional<MetaData>&> SlotMetaDataReceived;
    Event<Result, int, const std::optional<Bytes>&> SlotDataReceived;

    void Init(int numSlots);
    // Init empties and refills this list, so references into it don't outlast another Init. A
    // copied slot does, as it holds just a number.
    const std::vector<CloudSaveSlot>& Slots() const { return slots; }
    void Refresh();
    void GetAccountStatus();

    // False for a negative slot, too.
    bool SlotExists(int slot) const;
    // Date::Min for a negative slot, here and for the modified time.
    Date GetCreatedTime(int slot) const;                // in UTC
    Date GetModifiedTime(int slot) const;
    // What the next SaveSlot puts there. False when it can't be.
    bool SetSlotMetaData(int slot, const MetaData& metaData);
    bool SetSlotData(int slot, const Bytes& saveData);
    // Set facts and data first. The answer comes as SlotSaved.
    void SaveSlot(int slot);
    void DeleteSlot(int slot);
    void GetSlotMetaData(int slot);
    void GetSlotData(int slot);

    Routine InitAsync(int numSlots, InitFinishedHandler handler = {});
    Routine RefreshAsync(RefreshFinishedHandler handler = {});
    Routine GetAccountStatusAsync(AccountStatusReceivedHandler handler = {});
    // Ends with the answer for this slot; those for others are passed over.
    Routine SaveSlotAsync(int slot, SlotSavedHandler handler = {});
    Routine DeleteSlotAsync(int slot, SlotDeletedHandler handler = {});
    Routine GetSlotMetaDataAsync(int slot, SlotMetaDataReceivedHandler handler = {});
    Routine GetSlotDataAsync(int slot, SlotDataReceivedHandler handler = {});

    static Bytes Compress(const Bytes& data);
    static Bytes Decompress(const Bytes& compressed);           // throws when it's damaged

    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

private:
    // Defined in the source file, where CloudSaveSlot is complete, because making and destroying
    // the list needs that.
    CloudSaveManager();
    ~CloudSaveManager() override;

    // 0 until Init registers the manager.
    int messageReceiverId = 0;
    std::vector<CloudSaveSlot> slots;
};

// A light handle: it stores the slot's number and sends all its work to the manager, so copies of
// it mean the same save.
class CloudSaveSlot
{
public:
    using Result = CloudSaveManager::Result;
    using MetaData = CloudSaveManager::MetaData;
    using SlotSavedHandler = std::function<void(Result result)>;
    using SlotMetaDataReceivedHandler = std::function<void(Result result, const std::optional<MetaData>& metaData)>;
    using SlotSaveDataReceivedHandler = std::function<void(Result result, const std::optional<Bytes>& saveData)>;

    explicit CloudSaveSlot(int slotId) : SlotId(slotId) {}
    int SlotId;

    bool Exists() const { return CloudSaveManager::Instance().SlotExists(SlotId); }
    Date CreatedTime() const { return CloudSaveManager::Instance().GetCreatedTime(SlotId); }
    Date ModifiedTime() const { return CloudSaveManager::Instance().GetModifiedTime(SlotId); }

    // Sets the facts, then the data, then saves. If either can't be set, the handler gets
    // UNKNOWN_ERROR and no save is requested.
    Routine Save(MetaData metaData, Bytes saveData, SlotSavedHandler handler = {}) const;
    Routine GetMetaData(SlotMetaDataReceivedHandler handler) const;
    Routine GetSaveData(SlotSaveDataReceivedHandler handler) const;
};
}
