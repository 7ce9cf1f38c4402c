/*
 * Stands between the game and the service: what the player does goes out as counted events, and
 * what the service says comes back as static events for whoever shows quests. An open quest is
 * accepted, listed, claimed once it is completed, and then taken from the lists and kept in
 * mUnpaid until somebody listens to QuestCompleted. Lists and listeners are static, so quests
 * outlast the display that shows them.
 */
#include "Scripts/Social/SocialQuestManager.h"

#include "Engine/Core/Log.h"
#include "Engine/Files/Preferences.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/ShopItem.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"
#include "SocialGamingManager/SocialGamingManager.h"

using kzutil::SocialGamingManager;

SocialQuestManager::Gaming::Player SocialQuestManager::mPlayer;
std::vector<SocialQuestManager::Quest> SocialQuestManager::mNewQuests;
std::vector<SocialQuestManager::Quest> SocialQuestManager::mAcceptedQuests;
std::vector<SocialQuestManager::Quest> SocialQuestManager::mFailedQuests;
// Claimed quests whose reward nobody has taken yet. Reset leaves them alone, so that the next
// display can still pay them.
std::vector<SocialQuestManager::Quest> SocialQuestManager::mUnpaid;
std::map<std::string, std::vector<SocialQuestManager::IconHandler>> SocialQuestManager::mTextureCallbacks;
Event<> SocialQuestManager::Reload;
Event<const SocialQuestManager::Quest&> SocialQuestManager::NewQuest;
Event<const SocialQuestManager::Quest&> SocialQuestManager::QuestLoaded;
Event<const SocialQuestManager::Quest&> SocialQuestManager::QuestCompleted;

bool SocialQuestManager::GOOGLE_QUESTS() { return Settings::Flag("services.quests", false); }

void SocialQuestManager::Reset()
{
    // Listeners and waiting callbacks go, but the quests stay: the next display reads them from
    // AcceptedQuests and NewQuests.
    mTextureCallbacks.clear();
    Reload.Clear();
    NewQuest.Clear();
    QuestLoaded.Clear();
    QuestCompleted.Clear();
}

void SocialQuestManager::CallEvent(const ISocialQuestEvent& event)
{
    if (!mPlayer || !GOOGLE_QUESTS())
        return;
    // The type decides, not IsIncrementQuest, because Value is a number in one kind and a text in
    // the other.
    if (const auto* counted = dynamic_cast<const IncrementQuestEvent*>(&event))
        SocialGamingManager::Instance()->SendQuestEvent(event.Identifier(), counted->Value);
    else if (const auto* told = dynamic_cast<const NonIncrementQuestEvent*>(&event))
        SocialGamingManager::Instance()->SendQuestEvent(event.Identifier(), told->Value);
}

void SocialQuestManager::OnResourceCollected(Resource resource, int amount)
{
    switch (resource)
    {
    case Resource::HappyStars:
        return CallEvent(CollectHappyStarsEvent(amount));
    case Resource::Wool:
        return CallEvent(CollectWoolEvent(amount));
    case Resource::Wood:
        return CallEvent(CollectWoodEvent(amount));
    case Resource::Petal:
        return CallEvent(CollectFlowerPetalsEvent(amount));
    // Collected gems are not reported.
    case Resource::Gem:
        return;
    }
}

void SocialQuestManager::OnItemPurchased(const ShopItem& item)
{
    // One purchase may count several times: a decoration is reported as an item and as a
    // decoration, each with the amount 1.
    CallEvent(PurchaseAItemEvent());
    if (ShopItemCategoryRelations::IsDecoration(item.category))
        CallEvent(PurchaseADecoItemEvent());
    if (item.category == ShopItem::ShopItemCategory::kSheepColor)
        CallEvent(ColorizeYourSheepEvent());
    if (item.itemIdentifier == ItemEnum::ItemBuySheep)
        CallEvent(PurchaseASheepEvent());
}

void SocialQuestManager::RequestQuestIcon(const Quest& quest, IconHandler callback)
{
    if (!mPlayer)
        return;
    // Stored before the request goes out, so even an immediate answer finds it. Several callbacks
    // can wait for one quest, and the first answer serves them all.
    mTextureCallbacks[quest->QuestIdentifier].push_back(std::move(callback));
    SocialGamingManager::Instance()->RequestQuestIcon(quest);
}

// ---------------------------------------------------------------- What the service says

void SocialQuestManager::OnLogin(Name, const Gaming::Player& player)
{
    // The lists describe the player before this one and have to be empty before the new quests are
    // asked for, since OnQuestsLoaded only adds to them.
    mPlayer = player;
    mNewQuests.clear();
    mAcceptedQuests.clear();
    mFailedQuests.clear();
    mTextureCallbacks.clear();
    SocialGamingManager::Instance()->LoadQuests();
    Reload();
}

void SocialQuestManager::OnQuestsLoaded(Name module, const Gaming::QuestList& quests)
{
    using enum Gaming::Quest::State;
    for (const Quest& quest : quests)
    {
        // An open quest isn't listed here. It comes back through OnQuestAccepted, which lists it
        // and announces it as new.
        if (quest->QuestState == STATE_OPEN)
            SocialGamingManager::Instance()->AcceptQuest(quest->QuestIdentifier);
        if (quest->QuestState == STATE_FAILED)
            mFailedQuests.push_back(quest);
        if (quest->QuestState != STATE_ACCEPTED && quest->QuestState != STATE_COMPLETED)
            continue;
        // Completed quests are listed too, before they are claimed, because OnQuestClaimed pays
        // only what it finds in this list.
        mAcceptedQuests.push_back(quest);
        QuestLoaded(quest);
        if (quest->QuestState == STATE_COMPLETED)               // the game ended before the reward was fetched
            OnQuestCompleted(module, quest);
    }
}

void SocialQuestManager::OnFailedToLoadQuests(Name) { LogInfo("==========\nFailed to load quests\n=========="); }

void SocialQuestManager::OnQuestAccepted(Name, AboutQuest quest)
{
    LogInfo("==========\nAccepted Quest\n==========");
    mNewQuests.push_back(quest);
    mAcceptedQuests.push_back(quest);
    NewQuest(quest);
}

// Completion alone pays nothing. The reward is due when the service confirms the claim in
// OnQuestClaimed.
void SocialQuestManager::OnQuestCompleted(Name, AboutQuest quest) { SocialGamingManager::Instance()->ClaimQuest(quest->QuestIdentifier); }

// A quest that is paid needs no balloon any more.
void SocialQuestManager::OnQuestClaimed(Name, AboutQuest quest)
{
    const auto isSame = [&](const Quest& other) { return other->QuestIdentifier == quest->QuestIdentifier; };
    // Whoever isn't in the list has been paid or belongs to another player. This keeps a claim
    // that is reported twice from paying twice.
    if (std::erase_if(mAcceptedQuests, isSame) == 0)
        return;
    std::erase_if(mNewQuests, isSame);
    // Every reward goes through mUnpaid, even when somebody listens, so there is a single way to
    // pay. Without a listener it waits there for PayWhatIsDue.
    mUnpaid.push_back(quest);
    if (QuestCompleted.Any())
        PayWhatIsDue();
}

void SocialQuestManager::PayWhatIsDue()
{
    // The list is emptied before the first call, so a listener that leads back here can't have the
    // same reward paid again.
    for (const Quest& quest : std::exchange(mUnpaid, {}))
        QuestCompleted(quest);
}

void SocialQuestManager::OnQuestIconReceived(Name, AboutQuest quest, const Ref<Texture>& icon)
{
    // The callbacks are taken out of the map before they run, so one that asks for the same
    // picture again starts a new entry and doesn't disturb this loop.
    if (const auto waiting = mTextureCallbacks.extract(quest->QuestIdentifier))
        for (const IconHandler& callback : waiting.mapped())
            callback(quest, icon);
}
