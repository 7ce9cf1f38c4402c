// Helps a player who doesn't get on with a tutorial: a sheep says what is missing first. To shear one needs wool, to
// buy a tree one needs wood, and hungry sheep don't play.
#include "Engine/Core/Log.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/Tutorials/Lesson.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <algorithm>
#include <optional>

using ObjectType = ObjectPool::ObjectType;

// Takes over the hint type and text of the tutorial that the player is stuck on, then looks for
// the first thing to be done. Each call of Settle either returns a text, which ends the search, or
// changes hintType to what has to come before. The pasture, the shop's prices, the player's
// resources and the worries of the flock decide which. ChooseHintText repeats this up to kMaxSteps
// times and shows the result in a bubble.
static constexpr int kMaxSteps = 25;                        // hints lead to hints

class TutorialHint : public Lesson
{
    void Init() override
    {
        Tutorial::Init();
        saveTutorialStateActive = false;
    }
    bool OnStart() override
    {
        // Looked up anew at each start; with no tutorial to help, the lesson doesn't start.
        targetTutorial = TutorialSystem::GetHintedTutorial();
        return targetTutorial && Lesson::OnStart();
    }
    void Show() override
    {
        mSolveOnQueueEnd = canBeSolvedDuringHighlight = true;
        // The text is chosen in the callback and not here, so it fits the state of the pasture at
        // that moment.
        Arrow().Then([this] { ChooseHintText(); });
    }
    // No lesson follows. This one becomes available again, so that it can help more than once.
    void Next() override { mState = TutorialState::kStateAvailable; }
    bool GetShowCheckmark() const override { return false; }

    void ChooseHintText();
    std::optional<std::string> Settle();
    std::optional<std::string> TellOrBuy(ItemEnum item, const char* text);
    std::optional<std::string> TellOr(bool condition, const std::string& text, HintType otherwise);
    std::optional<std::string> AskFlock();
    static std::optional<Resource> GetMostMissingResource(ItemEnum item);

    Tutorial* targetTutorial = nullptr;
};
TUTORIAL(TutorialHint)

void TutorialHint::ChooseHintText()
{
    if (!targetTutorial)
        return;
    // Reset before the check for kHintNone, so the timer starts over even when there is no hint to
    // give.
    targetTutorial->hintTimer = 0;
    // Copies, because the search changes hintType on its way and the other tutorial has to keep
    // its own.
    hintType = targetTutorial->hintType;
    hintText = targetTutorial->hintText;
    if (hintType == HintType::kHintNone)
        return LogWarning("No hint found for tutorial " + targetTutorial->name());
    std::optional<std::string> text;
    // The limit is needed, as hints can lead in a circle: if a tree seedling lacks wood and the
    // pasture has no trees, kHintTree leads to kHintWood and that back to kHintTree. After 25
    // steps the tutorial's own hintText is shown.
    for (int step = 0; step < kMaxSteps && !text; ++step)
        text = Settle();
    if (!text)
        LogWarning("hint text search stuck in infinite loop!");
    Bubble(text.value_or(hintText));
}

static int Count(ObjectType type) { return static_cast<int>(ObjectPool::GetInstance().GetObjectsInPasture(type).size()); }
// Seedlings count as well: with no flower but one seedling, nobody is sent to plant another.
static bool HasFlowers() { return Count(ObjectType::kConsumableFlower) + Count(ObjectType::kConsumableFlowerSeedling) > 0; }
static bool HasTrees() { return Count(ObjectType::kPropTree) + Count(ObjectType::kPropTreeSeedling) > 0; }
static bool HasRain()
{
    return std::ranges::any_of(ObjectPool::GetInstance().GetObjectsInPasture(ObjectType::kCloudCloud), [](const SceneObject* cloud) {
        const auto* size = cloud->Get<Cloud::CloudSizeController>();
        return size && (size->IsRainCloud() || size->IsThunderCloud());
    });
}
static bool HasWool()
{
    // Only adult sheep are asked, and one with any wool at all is enough.
    return std::ranges::any_of(ObjectPool::GetInstance().GetObjectsInPasture(ObjectType::kSheepAdult), [](const SceneObject* sheep) {
        const auto* wool = sheep->Get<WoolSizeController>();
        return wool && wool->GetWoolSize() != WoolSizeController::WoolSize::kSizeNone;
    });
}

// The text, or none: then something else has to come first, and hintType names it.
std::optional<std::string> TutorialHint::Settle()
{
    using enum HintType;
    switch (hintType)
    {
    case kHintSpecific: return hintText;
    // A star that already floats only needs a tap; otherwise a sheep has to be made happy first.
    case kHintHappystar: return TellOr(FindFloatingStar(), "T_HINT_HAPPY_STARS", kHintPlay);
    case kHintPlay: return AskFlock();
    case kHintPuddle: return TellOr(HasRain(), hintText, kHintMergeClouds);
    case kHintMergeClouds: return "T_HINT_MERGE_CLOUDS";
    case kHintHungry: return "T_HINT_HUNGRY";
    case kHintThirsty: return "T_HINT_THIRSTY";
    case kHintCold: return "T_HINT_COLD";
    case kHintPoisoned: return "T_HINT_POISONED";
    case kHintScissors: return TellOr(HasWool(), "T_CHALLENGE_DESC_COLLECT_WOOL", kHintWool);
    case kHintWool: return "T_HINT_WOOL";
    // A longer way, for example: if wool is what the hat lacks most, the type becomes
    // kHintScissors. If no sheep has wool either, it becomes kHintWool, and the third step returns
    // its text.
    case kHintHat: return TellOrBuy(ItemEnum::ItemHatBasecap, "T_HINT_HAT");
    case kHintTree: return TellOrBuy(ItemEnum::ItemTreeSeedling, "T_TUTORIAL_TREE_03");
    // What counts for the campfire is the price of a tree seedling, as for kHintTree; only the
    // text differs.
    case kHintCampfire: return TellOrBuy(ItemEnum::ItemTreeSeedling, "T_TUTORIAL_CAMPFIRE_02");
    case kHintPlantFlowers: return TellOrBuy(ItemEnum::ItemFlowerSeedling, "T_HINT_PLANT_FLOWERS");
    case kHintFeedFlowers: return TellOr(HasFlowers(), "T_HINT_FEED_FLOWERS", kHintPlantFlowers);
    case kHintPickFlowers: return TellOr(HasFlowers(), "T_HINT_PICK_FLOWERS", kHintPlantFlowers);
    case kHintWood: return TellOr(HasTrees(), "T_HINT_WOOD", kHintTree);
    // The type stays as it is, so the search runs to its limit and ends with hintText.
    default: return {};
    }
}

// Either the text, or none and a new hintType for the next step. A caller must not go on with the
// old type after an empty result.
std::optional<std::string> TutorialHint::TellOr(bool condition, const std::string& text, HintType otherwise)
{
    if (condition)
        return text;
    hintType = otherwise;
    return {};
}

// Without the money for it, the player has to earn that first.
std::optional<std::string> TutorialHint::TellOrBuy(ItemEnum item, const char* text)
{
    const std::optional<Resource> missing = GetMostMissingResource(item);
    // Nothing is missing if the player can pay, and also if the shop doesn't know the item.
    if (!missing)
        return text;
    switch (*missing)
    {
    case Resource::HappyStars: hintType = HintType::kHintHappystar; return {};
    case Resource::Wool: hintType = HintType::kHintScissors; return {};
    case Resource::Wood: hintType = HintType::kHintWood; return {};
    case Resource::Petal: hintType = HintType::kHintPickFlowers; return {};
    // No hint tells how to earn this resource, so the text is given although the player can't pay
    // yet.
    default: return text;
    }
}

std::optional<Resource> TutorialHint::GetMostMissingResource(ItemEnum item)
{
    const ShopItem* wanted = GlobalGameObjects::ShopItemHolder()->GetItem(item);
    const ResourceManager::Amounts& owned = GlobalGameObjects::ResourceManager()->ResourceAmounts();
    std::optional<Resource> missing;
    // Starting at 0 leaves out what the player has enough of. With prices of 10 wool and 5 wood,
    // and 7 wool and no wood owned, 3 and 5 are missing, so the answer is wood. Of equal gaps the
    // first in the price list wins.
    int most = 0;
    for (const CurrencyPrices& price : wanted ? wanted->itemPrice : std::vector<CurrencyPrices>())
        if (const int amount = price.amount - (owned.contains(price.resource) ? owned.at(price.resource) : 0); amount > most)
        {
            most = amount;
            missing = price.resource;
        }
    return missing;
}

// As long as every sheep has a worry, it's the commonest one.
std::optional<std::string> TutorialHint::AskFlock()
{
    // A sheep counts once, for its first worry in this order: one that is both hungry and thirsty
    // is only hungry here. The first sheep without a worry ends the search, since it can be played
    // with.
    int hungry = 0, thirsty = 0, cold = 0, poisoned = 0;
    for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
        if (!sheep)
            continue;
        else if (sheep->food.hasAttentionSlot)
            hungry++;
        else if (sheep->water.hasAttentionSlot)
            thirsty++;
        else if (sheep->heat.hasAttentionSlot)
            cold++;
        else if (sheep->poison.hasAttentionSlot)
            poisoned++;
        else
            return "T_HINT_PLAY";
    const int most = std::max({ hungry, thirsty, cold, poisoned });
    // Ties go in the same order: with 2 hungry, 2 thirsty and 1 cold it's hunger. The next step
    // turns the type into its text.
    hintType = hungry == most ? HintType::kHintHungry : thirsty == most ? HintType::kHintThirsty : cold == most ? HintType::kHintCold : HintType::kHintPoisoned;
    return {};
}
