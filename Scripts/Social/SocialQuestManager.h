// SocialQuestManager.h
// Quests that the social-gaming service sets its players. The game takes up every open one, reports what counts for
// them, and fetches the reward of those that are completed.
//
// Setting "services.quests" switches them on.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/World/ResourceSystem/Resource.h"
#include "SocialGamingManager/SocialGaming.h"

#include <functional>
#include <map>

class ShopItem;

class SocialQuestManager : public kzutil::SocialGaming::Delegate
{
public:
    using Gaming = kzutil::SocialGaming;
    using Quest = std::shared_ptr<const Gaming::Quest>;
    using IconHandler = std::function<void(const Quest&, const Ref<Texture>&)>;

    static bool GOOGLE_QUESTS();

    // Something that quests may count: how much of it, or a text.
    struct ISocialQuestEvent
    {
        virtual ~ISocialQuestEvent() = default;
        virtual bool IsIncrementQuest() const = 0;
        virtual std::string Identifier() const = 0;             // the service's
    };
    struct IncrementQuestEvent : ISocialQuestEvent
    {
        IncrementQuestEvent(const char* name, int value) : Name(name), Value(value) {}
        bool IsIncrementQuest() const override { return true; }
        std::string Identifier() const override { return Name; }

        const char* Name;
        int Value;
    };
    struct NonIncrementQuestEvent : ISocialQuestEvent
    {
        bool IsIncrementQuest() const override { return false; }

        std::string Value;
    };

    template <int Number> struct CountedEvent : IncrementQuestEvent
    {
        explicit CountedEvent(int amount = 1) : IncrementQuestEvent(kEvents[Number], amount) {}
    };
    using SolveAQuestEvent = CountedEvent<0>;
    using SpendResourcesEvent = CountedEvent<1>;
    using CollectHappyStarsEvent = CountedEvent<2>;
    using CollectWoolEvent = CountedEvent<3>;
    using CollectWoodEvent = CountedEvent<4>;
    using CollectFlowerPetalsEvent = CountedEvent<5>;
    using PurchaseAItemEvent = CountedEvent<6>;
    using PurchaseADecoItemEvent = CountedEvent<7>;
    using ColorizeYourSheepEvent = CountedEvent<8>;
    using PurchaseASheepEvent = CountedEvent<9>;
    using PlantASeedlingEvent = CountedEvent<10>;
    using FindEasterEggsEvent = CountedEvent<11>;

    // Without a player who has signed in these do nothing.
    static void CallEvent(const ISocialQuestEvent& event);
    static void OnResourceCollected(Resource resource, int amount);
    static void OnItemPurchased(const ShopItem& item);
    static void RequestQuestIcon(const Quest& quest, IconHandler callback);

    static const std::vector<Quest>& AcceptedQuests() { return mAcceptedQuests; }       // of this player; some are completed
    static const std::vector<Quest>& NewQuests() { return mNewQuests; }                 // taken up since the player has signed in
    static const std::vector<Quest>& FailedQuests() { return mFailedQuests; }

    static Event<> Reload;                                      // there's another player
    static Event<const Quest&> NewQuest;
    static Event<const Quest&> QuestLoaded;
    static Event<const Quest&> QuestCompleted;                  // its reward is due
    static void PayWhatIsDue();                                 // what was fetched while there was no pasture
    static void Reset();                                        // nobody listens any more

    // ---- what the service says
    void OnLogin(Name module, const Gaming::Player& player) override;
    void OnQuestsLoaded(Name module, const Gaming::QuestList& quests) override;
    void OnFailedToLoadQuests(Name module) override;
    void OnQuestAccepted(Name module, AboutQuest quest) override;
    void OnQuestCompleted(Name module, AboutQuest quest) override;
    void OnQuestClaimed(Name module, AboutQuest quest) override;
    void OnQuestIconReceived(Name module, AboutQuest quest, const Ref<Texture>& icon) override;

private:
    static constexpr const char* kEvents[] = {
        "SolveAQuestEvent", "SpendResourcesEvent", "CollectHappyStarsEvent", "CollectWoolEvent", "CollectWoodEvent", "CollectFlowerPetalsEvent",
        "PurchaseAItemEvent", "PurchaseADecoItemEvent", "ColorizeYourSheepEvent", "PurchaseASheepEvent", "PlantASeedlingEvent", "FindEasterEggsEvent",
    };

    static Gaming::Player mPlayer;
    static std::vector<Quest> mNewQuests;
    static std::vector<Quest> mAcceptedQuests;
    static std::vector<Quest> mFailedQuests;
    static std::vector<Quest> mUnpaid;
    static std::map<std::string, std::vector<IconHandler>> mTextureCallbacks;           // by quest
};
