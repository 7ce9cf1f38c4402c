// Wishes and moving things, wood, trees and fire, toys, thunder, mushrooms and cold: what grows out of a game that is
// well on its way.
#include "Engine/Core/Log.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Clouds/CloudDensityController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/ConsumablesSpawnManager.h"
#include "Scripts/Menu/Popups/PopupSpeechbubble.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Tutorial/TutorialElementSpeechBubble.h"
#include "Scripts/Tutorial/Tutorials/Lesson.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

// Teaches what comes later in the game: wishes, props, wood, fire, toys, thunder, mushrooms and
// sheep in need. Some lessons form chains, such as wood, petals, tree, campfire, moving things,
// thunder and mushroom, while the toys and the sheep in need queue nothing after them. Where a
// lesson points at a second thing after its dialog, a callback picks it, and OnLoaded and
// OnHighlightLost pick again when it is missing. Lessons about sheep in need choose their text
// twice, because the sheep's condition can change while the player is on the way.
class AdventureChestStart;
class ChallengeBuyCampfire;
class ChallengeBuyTree;
class ChallengeEatHerbs;
class ChallengeSheepWish;
class ChallengeUseHotWaterBottle;
class TutorialCampfire;
class TutorialMushroom;
class TutorialPickFlowers;
class TutorialRateMe;
class TutorialSheepWish;
class TutorialThunderCloud;
class TutorialTree;

// ---------------------------------------------------------------- sheep and props

class TutorialLongpressSheep : public Lesson
{
    void Show() override
    {
        Arrow();
        Bubble("T_TUTORIAL_LONGPRESS_SHEEP_01");
        Bubble("T_TUTORIAL_LONGPRESS_SHEEP_02");
        Board("T_TUTORIAL_LONGPRESS_SHEEP_03", "tut_longpress", 3);
    }
    // Goes on with the same sheep, so the wish comes from the one the player has just pressed.
    void Next() override { TutorialSystem::ContinueWith<TutorialSheepWish>(mTarget); }
};
TUTORIAL(TutorialLongpressSheep)

class TutorialSheepWish : public Lesson
{
    void Show() override
    {
        canBeSolvedDuringHighlight = true;
        enqueueOnTargetRemoved = false;
        Arrow();
        Challenge(ClassInfo::OfDeclared<ChallengeSheepWish>());
    }
    bool GetShowCheckmark() const override { return false; }
};
TUTORIAL(TutorialSheepWish)

class TutorialMoveObjects : public Lesson
{
    void Show() override
    {
        Arrow();
        Bubble("T_TUTORIAL_LONGPRESS_01");
        Board("T_TUTORIAL_LONGPRESS_02", "move_object", 3);
    }
    void Next() override { TutorialSystem::EnqueueTutorial<TutorialThunderCloud>(); }
};
TUTORIAL(TutorialMoveObjects)

class TutorialWell : public Lesson
{
    // Null as long as no well has anything to give, so there is no target until then.
    SceneObject* FindTarget() override { return FindGlittering(ObjectPool::ObjectType::kPropWell); }
    void Show() override
    {
        enqueueOnTargetRemoved = saveTutorialStateHighlight = false;
        Arrow("T_TUTORIAL_WELL", { .height = 2, .tapToProceed = false });
    }
};
TUTORIAL(TutorialWell)

// That a speech bubble can be tapped.
class TutorialSpeechbubble : public Lesson
{
    static constexpr float kBelowBubble = -0.03f;       // where the arrow hides no word

    // Show uses the popup without a check, so a target outside a speech bubble, or none at all,
    // has to be turned down here.
    bool OnStart() override { return mTarget && mTarget->InParents<PopupSpeechbubble>() && Lesson::OnStart(); }
    void Show() override
    {
        canBeSolvedDuringHighlight = true;
        saveTutorialStateActive = false;
        const auto* bubble = mTarget->InParents<PopupSpeechbubble>();
        // Side and offset come from the bubble itself, so the arrow fits one that faces left as
        // well as one that faces right.
        Arrow({}, { .direction = bubble->facesLeft() ? Direction::kUpLeft : Direction::kUpRight, .height = kBelowBubble, .claimTap = false,
            .offset = bubble->GetTutorialArrowOffset() });
    }
};
TUTORIAL(TutorialSpeechbubble)

// ---------------------------------------------------------------- wood and fire

class TutorialWood : public Lesson
{
    SceneObject* FindTarget() override { return FindGlittering(ObjectPool::ObjectType::kPropTree); }
    void Show() override
    {
        enqueueOnTargetRemoved = false;
        Hint("T_HINT_WOOD", HintType::kHintWood);
        Arrow("T_TUTORIAL_TREE_01", { .height = 2, .tapToProceed = false });
    }
    void Next() override { TutorialSystem::EnqueueTutorial<TutorialPickFlowers>(); }
};
TUTORIAL(TutorialWood)

class TutorialPickFlowers : public Lesson
{
    bool OnStart() override
    {
        // Describes the arrow for the flower before anything can highlight one. SetHightlight in
        // ChooseFlower passes nothing but the object.
        InitHighlight("T_TUTORIAL_FLOWER_PETALS_01", Direction::kDown, 1);
        return Lesson::OnStart();
    }
    void Show() override
    {
        Hint("T_HINT_PICK_FLOWERS", HintType::kHintPickFlowers);
        Arrow();
        Bubble("T_TUTORIAL_FLOWER_PETALS_02");
        // The flower is chosen after the last bubble, so it is a full one at that time and not one
        // that was full when the lesson began.
        Bubble("T_TUTORIAL_FLOWER_PETALS_03").Then([this] { ChooseFlower(); });
    }
    void OnLoaded() override
    {
        // With the dialog through and nothing highlighted, the loaded lesson would have nothing to
        // point at, so a flower is chosen now. While elements are left, the last bubble is still
        // to come.
        if (!HasElementsLeft(true) && !GetHighlightedObject())
            ChooseFlower();
    }
    void OnHighlightLost() override { ChooseFlower(); }
    // Runs at the end of the dialog, after loading and when the highlighted flower is lost. One
    // lesson can therefore mark several flowers, which is why Next goes over the whole pasture to
    // take the marks off.
    void ChooseFlower()
    {
        SceneObject* flower = FindFullFlower();
        if (!flower)
            return;
        SetHightlight(flower);
        // Without this the player could be sent to a flower that has no petals to give yet.
        if (auto* petals = flower->Get<ItemSpawner>())
            petals->AllowResourceHarvest();
        if (auto* food = flower->Get<Consumable>())
            food->forceInvestigate = true;              // sheep may look at it, but leave it to the player
    }
    void Next() override
    {
        TutorialSystem::EnqueueTutorial<TutorialTree>();
        TutorialSystem::EnqueueTutorial<TutorialRateMe>();
        // Takes off the mark from ChooseFlower, so sheep no longer have to leave these flowers
        // alone.
        for (const SceneObject* flower : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kConsumableFlower))
            if (auto* food = flower->Get<Consumable>())
                food->forceInvestigate = false;
    }
};
TUTORIAL(TutorialPickFlowers)

class TutorialTree : public Lesson
{
    void Init() override
    {
        Tutorial::Init();
        mTutorialItems = { ItemEnum::ItemTreeSeedling };
    }
    void Show() override
    {
        Hint("T_TUTORIAL_TREE_03", HintType::kHintTree);
        Arrow();
        Bubble("T_TUTORIAL_TREE_02");
        Challenge(ClassInfo::OfDeclared<ChallengeBuyTree>());
    }
    void Next() override
    {
        // Solving goes through the skip path too. This class has no OnSkip of its own, so it is
        // Tutorial's that runs before the campfire lesson is queued.
        OnSkip();
        TutorialSystem::EnqueueTutorial<TutorialCampfire>();
    }
    bool GetShowCheckmark() const override { return false; }
};
TUTORIAL(TutorialTree)

class TutorialCampfire : public Lesson
{
    void Init() override
    {
        Tutorial::Init();
        mTutorialItems = { ItemEnum::ItemCampFire };
    }
    // The sheep may have to wait for its turn until it is dark.
    void Show() override
    {
        Hint("T_TUTORIAL_CAMPFIRE_02", HintType::kHintCampfire);
        // The text is picked now and once more when the arrow is done. If the lesson starts at a
        // day time of 0.6 and the player gets there at 0.2, the bubble changes to the night text
        // in between.
        TutorialElement& arrow = Arrow();
        auto& bubble = static_cast<TutorialElementSpeechBubble&>(Bubble(TextForNow()));
        // Holds a Ref and tests it, since the bubble may no longer exist when the arrow is done.
        arrow.Then([bubble = Ref(&bubble)] {
            if (bubble)
                bubble->SetDescription(TextForNow());
        });
        Challenge(ClassInfo::OfDeclared<ChallengeBuyCampfire>());
    }
    // Values below 0.5 count as night, and 0.5 itself already gives the other text.
    static std::string TextForNow() { return DayController::dayTimeValue() < 0.5f ? "T_TUTORIAL_CAMPFIRE_01_NIGHT" : "T_TUTORIAL_CAMPFIRE_01"; }

    void Next() override
    {
        // OnSkip holds what solving and skipping have in common: it ends the wait for challenges,
        // unlocks the hot water bottle and queues the chest adventure. The adventure is therefore
        // queued ahead of TutorialMoveObjects, which a skip doesn't queue.
        OnSkip();
        TutorialSystem::EnqueueTutorial<TutorialMoveObjects>();
    }
    void OnSkip() override
    {
        Tutorial::OnSkip();
        if (ChallengeController* challenges = GlobalGameObjects::ChallengeController())
            challenges->SkipWaitTime();
        Unlock(ItemEnum::ItemHotWaterBottle);
        TutorialSystem::EnqueueTutorial<AdventureChestStart>();
    }
    bool GetShowCheckmark() const override { return false; }
};
TUTORIAL(TutorialCampfire)

class TutorialFireWood : public Lesson
{
    void Show() override
    {
        enqueueOnTargetRemoved = saveTutorialStateActive = false;
        Hint("T_TUTORIAL_CAMPFIRE_02", HintType::kHintCampfire);
        Arrow("T_TUTORIAL_CAMPFIRE_04", { .tapToProceed = false });
    }
};
TUTORIAL(TutorialFireWood)

class TutorialReignite : public Lesson
{
    void Show() override
    {
        cloudsNeeded = kCloudsForThunder;
        enqueueOnTargetRemoved = saveTutorialStateActive = false;
        Arrow("T_TUTORIAL_CAMPFIRE_03", { .height = 0.5f, .tapToProceed = false });
        KeepClouds(Cloud::CloudDensityController::DEFAULT_CLOUD_AMOUNT);
    }
};
TUTORIAL(TutorialReignite)

// ---------------------------------------------------------------- toys

// Three taps at the right moment.
class ToyLesson : public Lesson
{
protected:
    // Steps and flags are set in this one place, so another toy needs no more than its text and
    // its animation.
    void ShowToy(const char* text, const char* animation)
    {
        mStepCount = 3;
        enqueueOnTargetRemoved = saveTutorialStateHighlight = false;
        Arrow();
        Board(text, animation, 3);
    }
};

class TutorialTrampoline : public ToyLesson
{
    void Show() override { ShowToy("T_TUTORIAL_TRAMPOLINE", "tut_trampolin"); }
};
TUTORIAL(TutorialTrampoline)

class TutorialSwing : public ToyLesson
{
    void Show() override { ShowToy("T_TUTORIAL_SWING_01", "tut_swing"); }
};
TUTORIAL(TutorialSwing)

class TutorialSeesaw : public ToyLesson
{
    void Show() override { ShowToy("T_TUTORIAL_SEESAW_01", "tut_seesaw"); }
};
TUTORIAL(TutorialSeesaw)

// ---------------------------------------------------------------- thunder and mushrooms

class TutorialThunderCloud : public Lesson
{
    void Show() override
    {
        cloudsNeeded = kCloudsForThunder;
        Arrow();
        Bubble("T_TUTORIAL_THUNDER_01");
        // The end of the board takes the same way as a skip. Both set the cloud target to the
        // default and so replace what an earlier lesson left behind, such as the 30 from the
        // puddles.
        Board("T_TUTORIAL_THUNDER_02", "dark_cloud", 3).Then([this] { OnSkip(); });
    }
    void Next() override { TutorialSystem::EnqueueTutorial<TutorialMushroom>(); }
    void OnSkip() override
    {
        Tutorial::OnSkip();
        KeepClouds(Cloud::CloudDensityController::DEFAULT_CLOUD_AMOUNT);
    }
};
TUTORIAL(TutorialThunderCloud)

class TutorialLightning : public Lesson
{
    void Show() override
    {
        // The arrow is the whole lesson: it is solved when the queue ends, or before that while
        // the arrow is still up.
        mSolveOnQueueEnd = canBeSolvedDuringHighlight = true;
        enqueueOnTargetRemoved = saveTutorialStateActive = false;
        Arrow("T_TUTORIAL_THUNDER_03", { .direction = Direction::kUp, .height = -0.9f, .claimTap = false });
    }
    bool GetShowCheckmark() const override { return false; }
};
TUTORIAL(TutorialLightning)

class TutorialMushroom : public Lesson
{
    bool OnStart() override
    {
        // Lays down the arrow for the mushroom, which SpawnMushroom highlights later on.
        InitHighlight("T_TUTORIAL_MUSHROOM_01", Direction::kDown, 0.5f);
        return Lesson::OnStart();
    }
    void Show() override
    {
        cloudsNeeded = kCloudsForThunder;
        Arrow();
        Bubble("T_TUTORIAL_LIGHTNING_01");
        // The mushroom is spawned after the board, so it doesn't stand there unexplained or get
        // lost during the dialog.
        Board("T_TUTORIAL_LIGHTNING_02", "thundercloud hits mushroom", 5).Then([this] { SpawnMushroom(); });
    }
    void OnLoaded() override
    {
        // Makes up for the board's callback if the dialog was through when the game was saved and
        // no mushroom is highlighted.
        if (!HasElementsLeft(true) && !GetHighlightedObject())
            SpawnMushroom();
    }
    // A mushroom that is gone is replaced at once, so the lesson keeps something to point at.
    void OnHighlightLost() override { SpawnMushroom(); }
    // Far back the pasture is so flat to the eye that nobody sees what a cloud's shadow lies on.
    void SpawnMushroom()
    {
        // This is a copy, so the distance of 2.5 to the border holds for this mushroom and leaves
        // the manager's own settings as they are.
        ConsumableSpawnData inTheMiddle = GlobalGameObjects::ConsumablesSpawnManager()->mushrooms;
        inTheMiddle.minDistnaceToBorder = 2.5f;
        SetHightlight(Spawn(inTheMiddle));
    }

    void Next() override { AllowGemQuests(); }
    // Gem quests wait for this lesson, so a skip has to allow them just as solving does.
    void OnSkip() override
    {
        Tutorial::OnSkip();
        AllowGemQuests();
    }
    static void AllowGemQuests()
    {
        if (ChallengeController* challenges = GlobalGameObjects::ChallengeController())
            challenges->AllowGemQuests();
    }
};
TUTORIAL(TutorialMushroom)

// ---------------------------------------------------------------- cold and poisoned sheep

// What the sheep says depends on how it is when the player comes. When it's in need, the player is to help; any sheep
// will do once that one has got well by itself.
class NeedLesson : public Lesson
{
protected:
    // ShowNeed runs at once, so that the dialog stands in the queue behind the arrow, and again
    // when the arrow is done. ForgetElementsLeft has to come before the second run, or the sheep
    // would say both dialogs. A sheep that was freezing at the start and has warmed up by the time
    // the player arrives gets the harmless text and no challenge.
    void Show() override
    {
        enqueueOnTargetRemoved = false;
        mOpenShopOnQueueEnd = false;
        Arrow().Then([this] {
            ForgetElementsLeft();
            ShowNeed();
        });
        ShowNeed();
    }
    // A challenge that is still there keeps the lesson going, even with an empty queue, because it
    // can still bring it to an end.
    void OnLoaded() override
    {
        // Loaded with its dialog still open, it has nothing left to show and no challenge that could end it.
        if (!HasElementsLeft(true) && !ChallengeController::GetChallenge(GetTask()))
            TutorialSystem::FailTutorial(classInfo(), true);
    }
    // Can run twice in one lesson with different results, so it has to set mSolveOnQueueEnd anew
    // on each run and not just when it turns true.
    virtual void ShowNeed() = 0;
    // Has to name the challenge that ShowNeed queues. OnLoaded looks it up to tell whether the
    // lesson can still end.
    virtual ClassInfo GetTask() const = 0;
};

class TutorialHeat : public NeedLesson
{
    void Show() override
    {
        Hint("T_HINT_COLD", HintType::kHintCold);
        NeedLesson::Show();
    }
    void ShowNeed() override
    {
        const FlockSheep* sheep = TargetSheep();
        // Without a sheep, or with one that isn't freezing, the bubble is the whole dialog and its
        // end solves the lesson. With a freezing one the value is false, and the challenge
        // follows.
        mSolveOnQueueEnd = !sheep || !sheep->heat.isFreezing();
        Bubble(mSolveOnQueueEnd ? "T_TUTORIAL_HEAT_01" : "T_TUTORIAL_HEAT_02", false);
        if (!mSolveOnQueueEnd)
            Challenge(GetTask());
    }
    ClassInfo GetTask() const override { return ClassInfo::OfDeclared<ChallengeUseHotWaterBottle>(); }
};
TUTORIAL(TutorialHeat)

class TutorialPoison : public NeedLesson
{
    bool OnStart() override
    {
        // Describes the arrow for the herbs, which are highlighted much later and without a text
        // of their own.
        InitHighlight("T_TUTORIAL_MUSHROOM_04", Direction::kDown, 1);
        return Lesson::OnStart();
    }
    void Show() override
    {
        Hint("T_HINT_POISONED", HintType::kHintPoisoned);
        NeedLesson::Show();
    }
    void ShowNeed() override
    {
        FlockSheep* sheep = TargetSheep();
        // Works as in TutorialHeat, with poison in place of cold: a sheep that has recovered gets
        // a bubble and no task.
        mSolveOnQueueEnd = !sheep || !sheep->poison.isPoisoned();
        Bubble(mSolveOnQueueEnd ? "T_TUTORIAL_MUSHROOM_05" : "T_TUTORIAL_MUSHROOM_02", false);
        // Herbs are spawned behind the challenge and not in Show, so a sheep that has got well by
        // itself leaves none lying about.
        if (!mSolveOnQueueEnd)
            Challenge(GetTask()).Then([this] { SpawnHerbs(); });
    }
    void OnLoaded() override
    {
        NeedLesson::OnLoaded();
        // NeedLesson::OnLoaded may just have failed the lesson. IsRunning keeps herbs from being
        // spawned for one that is over.
        if (IsRunning() && !HasElementsLeft(true) && !GetHighlightedObject())
            SpawnHerbs();
    }
    // Herbs that are gone before the lesson is solved are replaced, as the task can't be done
    // without them.
    void OnHighlightLost() override { SpawnHerbs(); }
    void SpawnHerbs() { SetHightlight(Spawn(GlobalGameObjects::ConsumablesSpawnManager()->herbs)); }
    ClassInfo GetTask() const override { return ClassInfo::OfDeclared<ChallengeEatHerbs>(); }

    // The seedling is unlocked by solving and by skipping. Next doesn't go through OnSkip here,
    // unlike in TutorialCampfire, so a change to one has to be made in the other too.
    void Next() override { Unlock(ItemEnum::ItemHerbSeedling); }
    void OnSkip() override
    {
        Tutorial::OnSkip();
        Unlock(ItemEnum::ItemHerbSeedling);
    }
    bool GetShowCheckmark() const override { return false; }
};
TUTORIAL(TutorialPoison)

// ---------------------------------------------------------------- balloons and storage

class TutorialReadBalloon : public Lesson
{
    void Show() override
    {
        mSolveOnQueueEnd = canBeSolvedDuringHighlight = true;
        enqueueOnTargetRemoved = saveTutorialStateHighlight = false;         // the next balloon asks for it again
        Arrow("T_TUTORIAL_BALLOONS", { .direction = Direction::kUp, .height = -0.9f, .claimTap = false });
    }
    bool GetShowCheckmark() const override { return false; }
};
TUTORIAL(TutorialReadBalloon)

class TutorialIncreaseStorage : public Lesson
{
    SceneObject* FindTarget() override
    {
        // The first resource at its limit gives the target, in the order of ResourceAmounts, and
        // further full ones are passed over. If none is full, the result is null.
        for (const auto& [resource, amount] : GlobalGameObjects::ResourceManager()->ResourceAmounts())
            if (GlobalGameObjects::ResourceManager()->IsAtResourceLimit(resource))
                return GlobalGameObjects::ResourceDisplay()->GetResourceDisplay(resource);
        return nullptr;
    }
    void Show() override
    {
        canBeSolvedDuringHighlight = true;
        enqueueOnTargetRemoved = false;
        // The board is queued ahead of the arrow, so the explanation comes before the player is
        // shown the full resource.
        Board("T_TUTORIAL_INCREASE_STORAGE_01", "increase storage", 3);
        Arrow({}, { .direction = Direction::kRight, .height = 0.25f, .claimTap = false, .hideIfOutOfScreen = true });
    }
};
TUTORIAL(TutorialIncreaseStorage)
