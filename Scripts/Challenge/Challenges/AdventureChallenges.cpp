// What the book of adventures asks for, step by step.

#include "Engine/Graphics/Sprite.h"
#include "Scripts/Challenge/Challenges/PastureFacts.h"
#include "Scripts/Challenge/EverydayChallenges.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ColorZones/ColorTarget.h"

using namespace PastureFacts;

// ---------------------------------------------------------------- one thing to find or to do

struct AdventureRules
{
    const char* text;                                       // a key
    ItemEnum item = NO_ITEM;                  // only that one counts
    int target = 1;
    bool showTarget = false;
    // May be 0, as for the fountain and the level.
    int reward = 1;
};

// Base of the tasks below. Each task class passes itself in and so gets a rules of its own, from
// which the shared overrides answer. A task with special needs overrides just the methods that
// differ.
template <class T> class AdventureTask : public ChallengeAdventure
{
public:
    // Filled by the task's AdventureRow while the program starts. Before that the text is null, so
    // nothing may ask a task for it during static initialisation.
    inline static AdventureRules rules;

    std::string GetChallengeDescription() const override { return kzutil::Language::Get(rules.text); }
    int GetAmountOfRepititions(float) const override { return rules.target; }
    int GetRewardAmount(float) const override { return rules.reward; }
    bool ShowTargetAmount() const override { return rules.showTarget; }
    // Copied here, so a task can pick its item itself by overriding this, as
    // ChallengeAdventurePaintScarecrow does.
    void Initialize() override { mItem = rules.item; }
};

// Adventures stand before all others in the first rotation of challenges.
template <class T> struct AdventureRow : PlainClass<T>
{
    AdventureRow(const char* name, const AdventureRules& rules) : PlainClass<T>(name)
    {
        // The base class depends on the template parameter, so Base needs this->template to be
        // found and read as a template.
        this->template Base<Challenge>().Rank(-1);
        T::rules = rules;
    }
};

// Makes the class and its row together, and the class name doubles as the registered one. The
// fields come in through __VA_ARGS__ because their commas would otherwise split them into several
// arguments. They have to keep the order of AdventureRules: text, item, target, showTarget,
// reward.
#define ADVENTURE(Name, ...)                                \
    class Name : public AdventureTask<Name> {};             \
    static const AdventureRow<Name> row##Name = { #Name, { __VA_ARGS__ } };

// Fields left out keep their defaults, so a line with just a text asks for one thing and pays 1.
// Feeding the parrot takes 2 blackberries and shows that number; the fountain pays 0.
ADVENTURE(ChallengeAdventureFindShip, .text = "T_ADVENTURE_BOOK_05")
ADVENTURE(ChallengeAdventureFeedParrot, .text = "T_ADVENTURE_PARROT_FEED_02", .item = ItemEnum::ItemBlackberry, .target = 2, .showTarget = true)
ADVENTURE(ChallengeAdventureMapParrot, .text = "T_ADVENTURE_PARROT_HUNT_START_05")
ADVENTURE(ChallengeAdventureFindScarecrow, .text = "T_ADVENTURE_FIND_SCARECROW_06")
ADVENTURE(ChallengeAdventureMapScarecrow, .text = "T_ADVENTURE_SCARECROW_MAP_04")
ADVENTURE(ChallengeAdventureFindTrain, .text = "T_ADVENTURE_FIND_TRAIN_05")
ADVENTURE(ChallengeAdventureFindSanta, .text = "T_ADVENTURE_FIND_TRAIN_10")
ADVENTURE(ChallengeAdventureFindTribe, .text = "T_ADVENTURE_FIND_TRIBE_05")
ADVENTURE(ChallengeAdventureFindGhost, .text = "T_ADVENTURE_GHOST_HUNT_05")
ADVENTURE(ChallengeAdventureBuildStake, .text = "T_ADVENTURE_GHOST_STAKE_04", .item = ItemEnum::ItemStake)
ADVENTURE(ChallengeAdventureMapStake, .text = "T_ADVENTURE_STAKE_MAP_03")
ADVENTURE(ChallengeAdventureFindWaterfall, .text = "T_ADVENTURE_WATERFALL_04")
ADVENTURE(ChallengeAdventureBuildFountain, .text = "T_ADVENTURE_FOUNTAIN_05", .item = ItemEnum::ItemFountainOfYouth, .reward = 0)
ADVENTURE(ChallengeAdventureMapRail, .text = "T_ADVENTURE_PIRATES_PARROT_05")

// ---------------------------------------------------------------- the book itself: a challenge like others, but never offered

class ChallengeAdventureFindBook : public Challenge
{
public:
    bool IsAvailable() const override { return false; }
    int GetRewardAmount(float) const override { return 3; }
    std::string GetChallengeDescription() const override { return kzutil::Language::Get("T_ADVENTURE_CHEST_START_04"); }
};
// Registered with PlainClass directly, so it has neither the rank nor the rules of the adventures
// above.
static const auto rowFindBook = PlainClass<ChallengeAdventureFindBook>("ChallengeAdventureFindBook").Base<Challenge>();

// ---------------------------------------------------------------- a hat, a colour

static const ShopItem* Find(ItemEnum item) { return GlobalGameObjects::ShopItemHolder()->GetItem(item); }
// An item that isn't found leaves the name empty.
static std::string TextWithItem(const char* key, ItemEnum item)
{
    const ShopItem* named = Find(item);
    return kzutil::Language::GetStringWithParams({ key, "name", named ? named->GetLocalizedDisplayName() : std::string() });
}

class ChallengeAdventurePirateHat : public AdventureTask<ChallengeAdventurePirateHat>
{
public:
    // The hat stands here and as .item in the row below. The two have to change together, or the
    // text would name another hat than the one that counts.
    std::string GetChallengeDescription() const override { return TextWithItem(rules.text, ItemEnum::ItemHatPirate); }
};
static const AdventureRow<ChallengeAdventurePirateHat> rowPirateHat = { "ChallengeAdventurePirateHat",
    { .text = "T_CHALLENGE_DESC_HAT_SPECIFIC", .item = ItemEnum::ItemHatPirate } };

// In a colour that the scarecrow doesn't wear yet.
class ChallengeAdventurePaintScarecrow : public AdventureTask<ChallengeAdventurePaintScarecrow>
{
public:
    // Replaces the inherited Initialize(), so the row needs no item. Turquoise is the first
    // choice; purple takes its place if a scarecrow that the tutorial points at has turquoise as
    // its target colour. Other scarecrows don't matter, and with none at all turquoise stays.
    void Initialize() override
    {
        mItem = ItemEnum::ItemColorTurquois;
        for (const SceneObject* scarecrow : ObjectPool::GetInstance().GetObjectsInPasture(ObjectType::kPropScarecrow))
            if (const auto* paint = scarecrow->Get<ColorTarget>(); paint && TutorialSystem::IsTutorialTarget(scarecrow) && paint->targetColor() == SheepColor::kTurquois)
                mItem = ItemEnum::ItemColorPurple;
    }
    // Uses mItem, not rules.item, which is NO_ITEM for this task.
    std::string GetChallengeDescription() const override { return TextWithItem(rules.text, mItem); }
    ChallengeController::ChallengeIcon GetChallengeIcon() const override
    {
        ChallengeController::ChallengeIcon icon = Challenge::GetChallengeIcon();
        // The usual icon is tinted with the chosen paint; if that isn't found, the icon stays as
        // it is.
        if (const ShopItem* paint = Find(mItem))
            icon.OverlayColor = paint->overlayColor;
        return icon;
    }
};
static const AdventureRow<ChallengeAdventurePaintScarecrow> rowPaintScarecrow = { "ChallengeAdventurePaintScarecrow", { .text = "T_ADVENTURE_PAINT_SCARECROW_03" } };

// ---------------------------------------------------------------- rules of their own

// It only ends the second half of its step: the first one is having a parrot.
class ChallengeAdventureFindParrot : public AdventureTask<ChallengeAdventureFindParrot>
{
public:
    void Solved() override
    {
        // Without a tutorial there is no step to end, so nothing is logged or finished.
        if (!tutorialType)
            return;
        GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_TUTORIAL_SOLVED, ToString(), activeSeconds());
        TutorialSystem::FinishTutorial(tutorialType, 1, false, {}, nullptr);
    }
};
static const AdventureRow<ChallengeAdventureFindParrot> rowFindParrot = { "ChallengeAdventureFindParrot", { .text = "T_ADVENTURE_PIRATES_PARROT_05" } };

// Four cuts, or as many as the flock has wool for.
class ChallengeAdventureMapSanta : public AdventureTask<ChallengeAdventureMapSanta>
{
public:
    bool OnProgress(int fulfilled, bool increment, ItemEnum item) override
    {
        const int woolly = CountSheep([](const FlockSheep& sheep) { return sheep.GetWoolSize() != WoolSizeController::WoolSize::kSizeNone; });
        // While 4 can still be reached, the cut counts as usual. With 1 done, 1 reported now and 2
        // woolly sheep the sum is 4 and normal counting goes on. With 1 woolly sheep it is 3, so
        // the amount jumps to the target and the player isn't left waiting for wool.
        if (fulfilled + woolly + currentAmount >= rules.target)
            return AdventureTask::OnProgress(fulfilled, increment, item);
        currentAmount = rules.target;
        return true;
    }
};
static const AdventureRow<ChallengeAdventureMapSanta> rowMapSanta = { "ChallengeAdventureMapSanta", { .text = "T_ADVENTURE_ENTERTAIN_SANTA_04", .target = 4 } };

// The next chapter begins at a higher level.
class ChallengeAdventureLevelUp : public AdventureTask<ChallengeAdventureLevelUp>
{
public:
    // Once targetAmount is set it stays the goal, even if GetAdventureNextLevel() moves on. Before
    // that, a next level of 12 gives a goal of 12.
    int GetAmountOfRepititions(float) const override { return targetAmount > 0 ? targetAmount : TutorialSystem::GetAdventureNextLevel(); }
    std::string GetChallengeDescription() const override
    {
        // Asks the same method that sets the goal, so text and goal agree. The argument is ignored
        // there, so 0 will do.
        return kzutil::Language::GetStringWithParams({ rules.text, "number", std::to_string(GetAmountOfRepititions(0)) });
    }
};
static const AdventureRow<ChallengeAdventureLevelUp> rowLevelUp = { "ChallengeAdventureLevelUp", { .text = "T_ADVENTURE_LEVEL_UP", .reward = 0 } };
