// More sheep, and how they look: births, revivals, colours, hats and wool.

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Animation/CustomColor.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/Challenge/Challenges/PastureFacts.h"
#include "Scripts/Challenge/EverydayChallenges.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Items/SnowballController.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/SheepSaveData.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Shop/ShopItems/ItemSetColor.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <algorithm>
#include <set>

using namespace PastureFacts;
using enum ItemEnum;

// The name alone is enough, since it serves only as the template argument of IsTutorialFinished in
// ChallengeHatRandom.
class TutorialHat;

// Multiplies before it divides, so an odd target keeps most of its half: 3 pays 9 / 2 = 4, where 3
// * (3 / 2) would pay 3. A target of 1 pays 1.
static int HalfAsMuchAgain(int, int target) { return 3 * target / 2; }

// ---------------------------------------------------------------- more sheep

CHALLENGE(ChallengeNewSheep,
    .text = "T_CHALLENGE_DESC_NEW_SHEEP",
    .target = [](int difficulty) { return difficulty / 8 + 1; },
    .reward = [](int, int target) { return 3 * target; },
    .priority = FlockPriority,
    .available = [](int) { return SheepCount() < MaxSheep() / 2; })

CHALLENGE(ChallengePerfumeSheep,
    .text = "T_CHALLENGE_DESC_PERFUME_SHEEP",
    .target = [](int difficulty) { return difficulty / 5 + 1; },
    .reward = TwoThirds,
    .priority = [] { return SheepCount() > 3 ? SpendFor(ItemPerfume) : Challenge::PRIORITY_SHEEP_NEEDS; },
    .available = [](int) { return SheepCount() >= 2 && IsUnlocked(ItemPerfume) && SheepCount() < MaxSheep(); })

CHALLENGE(ChallengeReviveSheep,
    .text = "T_CHALLENGE_DESC_REVIVE_SHEEP",
    .reward = Three,
    .priority = [] { return SheepCount() > 2 ? Spend(Resource::Gem) : Challenge::PRIORITY_SHEEP_NEEDS; },
    .available = [](int) { return SheepCount() < MaxSheep() && Objects(ObjectType::kPropTombstone) + Objects(ObjectType::kPropTombstoneSpecial) > 0; })

CHALLENGE(ChallengeBlackSheep,
    .text = "T_CHALLENGE_DESC_BLACK_SHEEP",
    .reward = Three,
    .priority = FlockPriority,
    .available = [](int) {
        // Compares the colour value itself with that of kBlack. A sheep without an animation
        // controller counts as not black.
        const auto isBlack = [](const FlockSheep& sheep) {
            const auto* look = sheep.Get<BaseAnimationController>();
            return look && look->GetWoolColor() == CustomColor::GetColor(SheepColor::kBlack);
        };
        // Both sides come from Flock(). The half is rounded down: with 7 sheep the limit is 3, so
        // at most 2 may be black already, and a flock of one gives 0 and gets no offer.
        return CountSheep(isBlack) < static_cast<int>(Flock().size()) / 2;
    })

// ---------------------------------------------------------------- counted anew at every report

// Both the aim and the progress of these are counted on the pasture.
template <class T> class CountingChallenge : public EverydayChallenge<T>
{
public:
    // What is already done on the pasture counts from the beginning, so the challenge needn't
    // start at 0.
    int GetInitialAmount() const override { return T::CountDone(); }

    // The reported amount and flag are dropped, because T counts both numbers afresh. The new
    // target is set before the base class gets the count, so that progress is measured against the
    // pasture as it is now. The old target has to be kept first, to tell whether it moved.
    bool OnProgress(int, bool, ItemEnum item) override
    {
        const int before = this->targetAmount;
        this->targetAmount = T::CountWanted();
        // The base call stands on the left so that it runs each time; with the operands swapped, a
        // changed target would skip it. A moved target alone also returns true: 8 of 10 that
        // becomes 8 of 12 is a change, though the count stayed the same.
        return EverydayChallenge<T>::OnProgress(T::CountDone(), false, item) || this->targetAmount != before;
    }
    // Takes the way through ChallengeController, under this challenge's own type and item, instead
    // of calling OnProgress directly.
    void OnFlockSizeChange() override { ChallengeController::OnChallengeProgress(this->GetTypeOfChallenge(), T::CountDone(), false, this->mItem); }
};

// The pasture as full as it may be: every birth, new land and journey counts.
class ChallengeFlockSize : public CountingChallenge<ChallengeFlockSize>
{
public:
    // Static, like CountDone, so that CountingChallenge can reach both through T without a virtual
    // call. As it is asked again at each report, a limit that rises in the middle of the challenge
    // raises the target too.
    static int CountWanted() { return MaxSheep(); }
    static int CountDone() { return SheepCount(); }
    // Reports the flock as it stands at the start, without waiting for the next change of its
    // size.
    void OnChallengeStarted() override { OnFlockSizeChange(); }
};

// Pays 3 for each sheep still missing: with 15 of 20 that is 15. For a limit of 20 the crowding
// test needs at least 14 sheep, so at most 6 are missing and the reward is at most 18 when the
// challenge is offered.
static const EverydayRow<ChallengeFlockSize> rowFlockSize = { "ChallengeFlockSize", {
    .text = "T_CHALLENGE_DESC_FLOCK_LIMIT",
    .target = [](int) { return MaxSheep(); },
    .reward = [](int, int) { return 3 * (MaxSheep() - SheepCount()); },
    .available = [](int) { return IsCrowded() && Level() >= 10 && SheepCount() < MaxSheep(); },
} };

// Only grown sheep matter here, and both counts must leave out babies in the same way, or the
// progress would no longer fit the target.
class ChallengeShearAllSheep : public CountingChallenge<ChallengeShearAllSheep>
{
public:
    // A baby enters the target with the first report after it has grown up, so the target can rise
    // without a new sheep.
    static int CountWanted() { return CountSheep([](const FlockSheep& sheep) { return !sheep.IsBaby(); }); }
    static int CountDone()
    {
        return CountSheep([](const FlockSheep& sheep) {
            // A baby becomes a null pointer here and fails the same test as a sheep without wool
            // controller. If bald babies were let through, 4 shorn adults and 2 babies would make
            // 6 of 4.
            const auto* wool = sheep.IsBaby() ? nullptr : sheep.Get<WoolSizeController>();
            // Only wool of size none counts. A sheep whose wool grows back drops out again, so the
            // progress can fall between two reports.
            return wool && wool->GetWoolSize() == WoolSizeController::WoolSize::kSizeNone;
        });
    }
};

// At least two adults must still carry wool: with 5 adults the offer stands while no more than 3
// are shorn. The priority is that of earning wool, and only if that is 0 the one of spending for
// scissors.
static const EverydayRow<ChallengeShearAllSheep> rowShearAllSheep = { "ChallengeShearAllSheep", {
    .text = "T_CHALLENGE_DESC_SHEAR_ALL_SHEEP",
    .target = [](int) { return ChallengeShearAllSheep::CountWanted(); },
    .reward = TwoThirds,
    .priority = [] { return Otherwise(Create(Resource::Wool), SpendFor(ItemScissors)); },
    .available = [](int adults) { return adults > 1 && ChallengeShearAllSheep::CountDone() < adults - 1 && IsUnlocked(ItemScissors); },
} };

// Every sheep in a colour of its own, those in snowballs too.
class ChallengeMultiColor : public CountingChallenge<ChallengeMultiColor>
{
public:
    // SheepCount includes the sheep in snowballs, which is why CountDone has to look there as well
    // as in the flock.
    static int CountWanted() { return SheepCount(); }
    static int CountDone()
    {
        // A set holds each colour once, so a second sheep of the same colour adds nothing, and a
        // sheep met in both loops can't count twice.
        std::set<SheepColor> colors;
        for (const Ref<FlockSheep>& sheep : Flock())
            if (const auto* look = sheep ? sheep->Get<BaseAnimationController>() : nullptr)
                colors.insert(look->GetWoolColorType());
        // The colour of a sheep in a snowball is read from the save data that its snowball
        // carries. Without this loop the progress could drop whenever a sheep starts to roll.
        // Snowballs that carry no sheep data are passed over.
        for (const SceneObject* snowball : ObjectPool::GetInstance().GetObjectsInPasture(ObjectType::kSheepSnowball))
            if (const auto* controller = snowball->Get<SnowballController>(); controller && controller->sheepData())
                colors.insert(controller->sheepData()->woolColor);
        return static_cast<int>(colors.size());
    }
    // Nothing is done yet while all wear the same.
    float GetProgress() const override
    {
        // A single sheep is finished at once and an empty flock stands at 0. This also keeps the
        // division below from dividing by zero at a target of 1.
        if (targetAmount <= 1)
            return static_cast<float>(targetAmount);
        // The first colour is free, so it is taken off both numbers: of 5 sheep, one colour gives
        // 0 / 4, three give 2 / 4 = 0.5 and five give 1. The max keeps a count of 0 from turning
        // negative.
        return static_cast<float>(std::max(currentAmount - 1, 0)) / static_cast<float>(targetAmount - 1);
    }
};

static const EverydayRow<ChallengeMultiColor> rowMultiColor = { "ChallengeMultiColor", {
    .text = "T_CHALLENGE_DESC_MULTI_COLOR",
    .target = [](int) { return SheepCount(); },
    .reward = HalfAsMuchAgain,
    .priority = [] { return Spend(Resource::Wool); },
    .available = [](int sheep) {
        // There must be more colours to be had than sheep in the flock, so 6 sheep need at least
        // 7. The challenge is also held back when all colours differ already, or when there is
        // just one sheep.
        return Available(Category::kSheepColor) > static_cast<int>(Flock().size()) && ChallengeMultiColor::CountDone() < sheep && sheep > 1;
    },
} };

// ---------------------------------------------------------------- colours and hats

CHALLENGE(ChallengeColorRandom,
    .text = "T_CHALLENGE_DESC_COLOR_RANDOM",
    .target = [](int difficulty) { return difficulty / 5 + 2; },
    .reward = HalfAsMuchAgain,
    .priority = [] { return Spend(Resource::Wool); },
    .available = [](int) { return Available(Category::kSheepColor) > 1; })

CHALLENGE(ChallengeHatRandom,
    .text = "T_CHALLENGE_DESC_HAT_RANDOM",
    .reward = Three,
    .priority = [] { return Spend(Resource::Wool); },
    .available = [](int) { return Available(Category::kSheepHat) > 1 && TutorialSystem::IsTutorialFinished<TutorialHat>(); })

// Only one item counts for these challenges, and they pay half of its price.
template <class T> class ChosenItemChallenge : public EverydayChallenge<T>
{
public:
    // The order matters: the item is settled first, then looked up, then the reward is taken from
    // its price and the experience from the reward.
    void Initialize() override
    {
        // An item that is already set is kept; only a challenge without one draws from the list of
        // its own class. If that list is empty, the item stays NO_ITEM and the reward below falls
        // back to 1.
        if (this->mItem == NO_ITEM)
            if (std::vector<const ShopItem*> items = T::GetChoice(); !items.empty())
                this->mItem = Random::Pick(items)->itemIdentifier;
        const ShopItem* item = Chosen();
        // Half the price is rounded down but is never less than 1: a price of 5 pays 2, and a
        // price of 1 would pay 0 and is raised to 1.
        this->rewardAmount = item ? std::max(SumOf(item->itemPrice) / 2, 1) : 1;
        this->experience = 3 * this->rewardAmount;
    }
    std::string GetChallengeDescription() const override
    {
        // Without a shop item there is no name to put in, so the plain text is returned.
        const ShopItem* item = Chosen();
        return item ? kzutil::Language::GetStringWithParams({ this->rules.text, "name", item->GetLocalizedDisplayName() }) : kzutil::Language::Get(this->rules.text);
    }

protected:
    // Looks the item up by its identifier at each call instead of keeping a pointer. The result
    // can be null, and the callers here test for that.
    const ShopItem* Chosen() const { return GlobalGameObjects::ShopItemHolder()->GetItem(this->mItem); }
};

class ChallengeColorSpecific : public ChosenItemChallenge<ChallengeColorSpecific>
{
public:
    static std::vector<const ShopItem*> GetChoice();        // all but the colour that most of the flock wears

    // Starts from the icon that Challenge itself makes and replaces only the overlay, so the
    // picture below stays the same for each colour.
    ChallengeController::ChallengeIcon GetChallengeIcon() const override
    {
        ChallengeController::ChallengeIcon icon = Challenge::GetChallengeIcon();
        if (const ShopItem* item = Chosen())
        {
            icon.OverlayIcon = item->overlayImage;
            icon.OverlayColor = item->overlayColor;
        }
        return icon;
    }
};

// Works in two passes: the first tallies what the flock wears, the second collects the unlocked
// colours and skips the one worn most. A flock of white, black, black, white ties at 2 each, and
// white is left out because it was met first.
std::vector<const ShopItem*> ChallengeColorSpecific::GetChoice()
{
    std::vector<std::pair<SheepColor, int>> worn;           // in the order of the flock: the first of equals wins
    for (const Ref<FlockSheep>& sheep : Flock())
        if (const auto* look = sheep ? sheep->Get<BaseAnimationController>() : nullptr)
        {
            const SheepColor color = look->GetWoolColorType();
            // A linear search in a vector keeps the colours in the order they were met. A sorted
            // map would lose that order, and with it the rule for ties.
            const auto entry = std::ranges::find(worn, color, &std::pair<SheepColor, int>::first);
            if (entry == worn.end())
                worn.emplace_back(color, 1);
            else
                entry->second++;
        }
    // Gives the first of the largest entries, or end() when no sheep had a colour. It points into
    // worn, so worn mustn't change from here on.
    const auto most = std::ranges::max_element(worn, {}, &std::pair<SheepColor, int>::second);

    std::vector<const ShopItem*> items;
    // With no colour worn this starts as true, and the test in the loop then never reads through
    // the end iterator.
    bool leftOut = most == worn.end();
    for (const ShopItem* item : GlobalGameObjects::ShopItemHolder()->GetAllShopItems())
    {
        const auto* paint = dynamic_cast<const ItemSetColor*>(item);
        if (!paint || item->IsLocked() || item->category != Category::kSheepColor)
            continue;
        // Only the first item of that colour is dropped. Another item that paints the same colour
        // would stay in the list.
        if (!leftOut && paint->GetColor() == most->first)
            leftOut = true;
        else
            items.push_back(item);
    }
    if (items.empty())
        LogInfo("No colors found!");
    return items;
}

// Needs more than one colour, because GetChoice may leave one out. No reward is given here, since
// Initialize works it out from the price.
static const EverydayRow<ChallengeColorSpecific> rowColorSpecific = { "ChallengeColorSpecific", {
    .text = "T_CHALLENGE_DESC_COLOR_SPECIFIC",
    .priority = [] { return Spend(Resource::Wool); },
    .available = [](int) { return Available(Category::kSheepColor) > 1; },
} };

class ChallengeHatSpecific : public ChosenItemChallenge<ChallengeHatSpecific>
{
public:
    // ItemHatNone is left out even when it is unlocked, so the player is never asked for it.
    static std::vector<const ShopItem*> GetChoice()
    {
        std::vector<const ShopItem*> hats;
        for (const ShopItem* item : GlobalGameObjects::ShopItemHolder()->GetAllShopItems())
            if (item->category == Category::kSheepHat && !item->IsLocked() && item->itemIdentifier != ItemHatNone)
                hats.push_back(item);
        return hats;
    }
    // Unlike the colour challenge this builds the whole icon from the item, picture and overlay
    // together. Without an item it is an empty icon.
    ChallengeController::ChallengeIcon GetChallengeIcon() const override
    {
        const ShopItem* item = Chosen();
        return item ? ChallengeController::ChallengeIcon{ ToString(), item->icon, item->overlayImage, item->overlayColor } : ChallengeController::ChallengeIcon{};
    }
};

// Asks the same list that Initialize draws from, so an offer is made only when there is a hat to
// pick.
static const EverydayRow<ChallengeHatSpecific> rowHatSpecific = { "ChallengeHatSpecific", {
    .text = "T_CHALLENGE_DESC_HAT_SPECIFIC",
    .priority = [] { return Spend(Resource::Wool); },
    .available = [](int) { return !ChallengeHatSpecific::GetChoice().empty(); },
} };
