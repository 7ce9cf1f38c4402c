// The train with Santa, the tribe with its ghost, the waterfall, and the end of the book.
#include "Engine/Animation/Animator.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Adventures/Adventure.h"
#include "Scripts/Adventures/Ghost.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/ScreenshotDisplay.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/DayController.h"

class AdventureEnd;
class AdventureFindSanta;
class AdventureFindTribe;
class AdventureFountain;
class AdventureGhostHunt;
class AdventureShearSheep;
class AdventureStake;
class AdventureTreasureHuntStakeStart;
class ChallengeAdventureBuildFountain;
class ChallengeAdventureBuildStake;
class ChallengeAdventureFindGhost;
class ChallengeAdventureFindSanta;
class ChallengeAdventureFindTrain;
class ChallengeAdventureFindTribe;
class ChallengeAdventureFindWaterfall;
class ChallengeAdventureMapSanta;

// ---------------------------------------------------------------- the train

class AdventureFindTrain : public Adventure
{
    int GetMinLevel() const override { return 12; }
    SceneObject* FindTarget() override { return Book(); }
    void Show() override
    {
        PointAtBook();
        BookBubble("T_ADVENTURE_FIND_TRAIN_03");
        BookBubble("T_ADVENTURE_FIND_TRAIN_04");
        // The callback can't wait until the challenge is met: the report that meets it comes from
        // the arrow of AdventureFindSanta, which is shown only here. Moving the call to Next would
        // leave both steps waiting for each other.
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureFindTrain>()).Then([] { TutorialSystem::ShowTutorial<AdventureFindSanta>(); });
    }
};
TUTORIAL(AdventureFindTrain)

// The train stops while Santa's friends talk.
class AdventureFindSanta : public Adventure
{
    static constexpr int kAfterChallenge = 7;               // elements

    SceneObject* FindTarget() override { return Named("Winter_Train"); }
    void Show() override
    {
        // The arrow is kept for two reasons: StopTrain sees by it whether the train still has to
        // be halted, and OnTargetRemoved can take its callback away.
        mArrow = &PointAtTarget(1).Then([this] { StopTrain(); });
        Bubble("T_ADVENTURE_FIND_TRAIN_06");
        Bubble("T_ADVENTURE_FIND_TRAIN_07");
        Bubble("T_ADVENTURE_FIND_TRAIN_08");
        Bubble("T_ADVENTURE_FIND_TRAIN_09");
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureFindSanta>()).Then([this] { StartTrain(); });
        ActivateBounceOnTap();
    }
    void StopTrain()
    {
        Report<ChallengeAdventureFindTrain>();
        // The exchange empties mArrow, so the train is halted once for each time the step is
        // shown. A further call would only report.
        if (std::exchange(mArrow, nullptr))
            Drive(false);
    }
    // Runs from the challenge's callback, before the challenge is met, because
    // AdventureShearSheep, which is opened here, is the step that reports it.
    void StartTrain()
    {
        DeactivateBounceOnTap();
        Drive(true);
        TutorialSystem::ShowTutorial<AdventureShearSheep>();
        RegisterForUnlockItem(ItemEnum::ItemSingingSanta);
        UnlockPicture(6);
    }
    void Drive(bool drives) const
    {
        // The train may be gone by the time a callback runs, and then there is nothing to halt or
        // to start.
        if (!mTarget)
            return;
        // The animator is searched upwards from the target and the smoke downwards by name; each
        // is skipped if it isn't found. Speed 0 holds the animation where it is, and 1 lets it go
        // on from there.
        if (auto* animator = mTarget->InParents<Animator>())
            animator->setSpeed(drives ? 1 : 0);
        if (SceneObject* smoke = mTarget->FindNamed("smoke_transform"))
            smoke->setActive(drives);
    }
    void OnTargetRemoved(SceneObject* newTarget) override
    {
        DeactivateBounceOnTap();
        // An arrow that hasn't fired yet loses its callback before the base class handles the
        // removal, so a vanished train isn't reported as found. Once StopTrain has run, mArrow is
        // null and there is nothing to take away.
        if (mArrow)
            mArrow->ForgetCallback();
        Adventure::OnTargetRemoved(newTarget);
    }
    // That the train stands isn't saved: it comes again, and tells all once more.
    void OnLoaded() override
    {
        // A saved progress of 6 or less means that StartTrain hasn't been reached for certain. The
        // step then acts as if its train had been removed with no new one in its place.
        if (GetProgress() < kAfterChallenge)
            OnTargetRemoved(nullptr);
    }

    Ref<TutorialElement> mArrow;
};
TUTORIAL(AdventureFindSanta)

class AdventureShearSheep : public Adventure
{
    // Whatever the class is called, its target is the singing Santa, the item that
    // AdventureFindSanta registers for unlocking.
    ObjectPool::ObjectType GetTargetObjectType() const override { return ObjectPool::ObjectType::kPropSingingSanta; }
    bool GetShowCheckmark() const override { return true; }
    void Show() override
    {
        // Meets the challenge of the step before, which stays open until the arrow gets to the
        // prop.
        PointAtTarget(1.5f).Then([this] { Report<ChallengeAdventureFindSanta>(); });
        Bubble("T_ADVENTURE_ENTERTAIN_SANTA_01");
        Bubble("T_ADVENTURE_ENTERTAIN_SANTA_02");
        Bubble("T_ADVENTURE_ENTERTAIN_SANTA_03");
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureMapSanta>());
    }
};
TUTORIAL(AdventureShearSheep)

class AdventureShearSheepFinish : public Adventure
{
    SceneObject* FindTarget() override { return Book(); }
    bool GetShowCheckmark() const override { return true; }
    void Show() override
    {
        StartActive();
        // No challenge is queued here, so the end of the bubbles has to solve the step and lead to
        // Next.
        mSolveOnQueueEnd = true;
        BookBubble("T_ADVENTURE_FIND_TRIBE_01");
        // Goes with the minimum level of 16 in AdventureFindTribe: a player at level 15 gets this
        // extra page, one at level 16 can go straight on. Change both numbers together.
        if (GlobalGameObjects::PlayerStats()->Level() <= 15)
            BookBubble("T_ADVENTURE_FIND_TRIBE_02");
    }
    void Next() override { TutorialSystem::ShowTutorial<AdventureFindTribe>(); }
};
TUTORIAL(AdventureShearSheepFinish)

// ---------------------------------------------------------------- the tribe and its ghost

class AdventureFindTribe : public Adventure
{
    int GetMinLevel() const override { return 16; }
    SceneObject* FindTarget() override { return Book(); }
    bool GetShowCheckmark() const override { return true; }
    void Show() override
    {
        PointAtBook();
        BookBubble("T_ADVENTURE_FIND_TRIBE_03");
        BookBubble("T_ADVENTURE_FIND_TRIBE_04");
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureFindTribe>()).Then([this] {
            // Shown from the callback and not from Next, since the arrow of AdventureGhostHunt is
            // what reports this challenge.
            TutorialSystem::ShowTutorial<AdventureGhostHunt>();
            RegisterForUnlockEnvironment(Environments::kWildWest);
        });
    }
};
TUTORIAL(AdventureFindTribe)

static Ghost* FindGhost()
{
    // The object is looked up by its name and may be missing, so callers have to test the result
    // for null.
    TutorialObject* ghost = TutorialSystem::GetTutorialObject("Ghost");
    return ghost ? ghost->Get<Ghost>() : nullptr;
}

class AdventureGhostHunt : public Adventure
{
    SceneObject* FindTarget() override { return Named("Adventure_Tribe"); }
    void Show() override
    {
        PointAtTarget().Then([this] {
            Report<ChallengeAdventureFindTribe>();
            // Without a screenshot display the tribe still counts as found; only the camera mode
            // is left out.
            if (ScreenshotDisplay* camera = GlobalGameObjects::ScreenshotDisplay())
                camera->SetGhostCameraMode(true);
        });
        Bubble("T_ADVENTURE_GHOST_HUNT_01");
        Bubble("T_ADVENTURE_GHOST_HUNT_02");
        Bubble("T_ADVENTURE_GHOST_HUNT_03");
        Bubble("T_ADVENTURE_GHOST_HUNT_04");
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureFindGhost>()).Then([this] {
            DeactivateBounceOnTap();
            // The ghost decides in Init how it appears, and may have done so before this hunt was
            // active. Asking it again starts its nightly appearance.
            if (Ghost* ghost = FindGhost())
                ghost->Init();
        });
        ActivateBounceOnTap();
    }
    void Next() override { TutorialSystem::ShowTutorial<AdventureStake>(); }
};
TUTORIAL(AdventureGhostHunt)

class AdventureStake : public Adventure
{
    SceneObject* FindTarget() override { return Named("Ghost"); }
    void Show() override
    {
        // Ends the ghost's night check, so that the arrow and the bubbles have something visible
        // to belong to by day as well.
        if (auto* ghost = mTarget->Get<Ghost>())
            ghost->ShowGhost();
        PointAtTarget(1);
        Bubble("T_ADVENTURE_GHOST_STAKE_01");
        Bubble("T_ADVENTURE_GHOST_STAKE_02");
        Bubble("T_ADVENTURE_GHOST_STAKE_03");
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureBuildStake>()).Then([this] {
            RegisterForUnlockItem(ItemEnum::ItemStake);
            // The player may have put it up as soon as it was in the chest. The step must have gone on to count it.
            Helper::CallInNextFrame([] {
                // Counts as 1 however many stakes stand there, and the first of them gives the
                // position. Nothing is captured, so it doesn't matter whether this step still
                // exists in the next frame.
                if (const auto stakes = ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kPropStake); !stakes.empty())
                    ChallengeController::OnChallengeProgress<ChallengeAdventureBuildStake>(1, true, ItemEnum::ItemStake, stakes.front()->transform()->position());
            }, *TutorialSystem::GetInstance());
        });
    }
    void Next() override { TutorialSystem::ShowTutorial<AdventureTreasureHuntStakeStart>(); }
};
TUTORIAL(AdventureStake)

// ---------------------------------------------------------------- the fountain of youth

static void PlayJingle() { Sound::Play("AdventureJingle", { .position = Camera::Game()->transform()->position() }); }

class AdventureFindWaterfall : public Adventure
{
    SceneObject* FindTarget() override { return Book(); }
    void Show() override
    {
        StartActive();
        // The picture hangs on the first page, which closes the parrot's story; the pages after it
        // already lead to the waterfall.
        BookBubble("T_ADVENTURE_PARROT_HUNT_END").Then([] { UnlockPicture(8); });
        BookBubble("T_ADVENTURE_WATERFALL_01");
        BookBubble("T_ADVENTURE_WATERFALL_02");
        BookBubble("T_ADVENTURE_WATERFALL_03");
        // Same order as with the train: the arrow of AdventureFountain reports this challenge, so
        // that step must be open before the challenge can be met.
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureFindWaterfall>()).Then([] { TutorialSystem::ShowTutorial<AdventureFountain>(); });
    }
};
TUTORIAL(AdventureFindWaterfall)

class AdventureFountain : public Adventure
{
    void Init() override
    {
        Adventure::Init();
        // Set after the base class's Init, so that nothing done there can replace the list.
        mTutorialItems = { ItemEnum::ItemFountainOfYouth };
    }
    SceneObject* FindTarget() override { return Named("Waterfall"); }
    void Show() override
    {
        PointAtTarget(0.75f).Then([this] {
            Report<ChallengeAdventureFindWaterfall>();
            // The shop may still be open when the arrow gets to the waterfall, and is closed
            // before the pages begin.
            GlobalGameObjects::ShopHud()->CloseShop();
        });
        BookBubble("T_ADVENTURE_FOUNTAIN_01");
        BookBubble("T_ADVENTURE_FOUNTAIN_02");
        BookBubble("T_ADVENTURE_FOUNTAIN_03");
        BookBubble("T_ADVENTURE_FOUNTAIN_04");
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureBuildFountain>()).Then([this] { DeactivateBounceOnTap(); });
        ActivateBounceOnTap();
    }
    void Next() override
    {
        PlayJingle();
        UnlockPicture(9);
        GlobalGameObjects::DayController()->LetSunRise();                   // nobody reads the last page in the dark
        TutorialSystem::ShowTutorial<AdventureEnd>();
    }
};
TUTORIAL(AdventureFountain)

class AdventureEnd : public Adventure
{
    SceneObject* FindTarget() override { return Book(); }
    bool GetShowCheckmark() const override { return true; }
    void Show() override
    {
        // The last step asks for nothing more, so it is solved when its pages are through.
        mSolveOnQueueEnd = true;
        PointAtBook();
        BookBubble("T_ADVENTURE_END_01");
        BookBubble("T_ADVENTURE_END_02");
        BookBubble("T_ADVENTURE_END_03");
        BookBubble("T_ADVENTURE_END_04");
    }
    void Next() override
    {
        // Everything that doesn't need the fountain comes first, because the search below may
        // leave the method early. The achievement counts even if no fountain is found.
        AchievementManager::AddProgress(Achievements::ADVENTURER, 1);
        PlayJingle();
        GlobalGameObjects::ShopHud()->CloseShop();
        const std::vector<SceneObject*> fountains = ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kPropFountainOfYouth);
        if (fountains.empty())
            return;                                         // it stands in another landscape
        // With several fountains the last one in the list is taken, for the scrolling as well as
        // for the light.
        const Vector3 fountain = fountains.back()->transform()->position();
        const Camera* camera = Camera::Game();
        const Vector3 place = camera->WorldToScreen(fountain);
        // Only x is replaced, while y and z stay as projected, so the view moves sideways. On a
        // screen 1000 pixels wide, a fountain seen at x = 800 and y = 300 is to end up at x = 500
        // and y = 300.
        GlobalGameObjects::CameraController()->ScrollToPoint(fountain, { static_cast<float>(camera->pixelWidth()) / 2, place.y, place.z }, 1);
        ShineOn(fountain);
    }
};
TUTORIAL(AdventureEnd)
