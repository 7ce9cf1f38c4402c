// Wool and hats, photos, flowers, love and a lamb, and more room for them all.
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenshotDisplay.h"
#include "Scripts/General/ScreenshotManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/LoveHeartController.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Tutorial/TutorialObject.h"
#include "Scripts/Tutorial/Tutorials/Lesson.h"
#include "Scripts/World/Pasture/PastureLimitter.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"

// Takes the player from wool to hats, photos and planted flowers, and in a second strand from a
// loving couple over its heart to a larger pasture. Within a strand, a Next or a callback starts
// or queues the lesson that follows. Most of the care goes into the flock, which can change while
// a lesson waits: targets are searched for anew, partners may be missing, and a couple's lesson
// goes back to the queue when too few sheep are left. Steps that later lessons build on, such as
// turning on photos or showing the signs, are repeated in OnSkip.
class ChallengeHatRandom;
class TutorialHat;
class TutorialIncreasePasture;
class TutorialLove;
class TutorialPhotoButton;
class TutorialPhotoSheep;
class TutorialPlantFlowers;
class TutorialWood;

// ---------------------------------------------------------------- wool, hats, photos

class TutorialWool : public Lesson
{
    void Init() override
    {
        Tutorial::Init();
        // Comes after Tutorial::Init, so it has the last word on the state. The lesson then waits
        // until TutorialSplitClouds unlocks it.
        mState = TutorialState::kStateLocked;
        mTutorialItems = { ItemEnum::ItemScissors };
    }
    // The woolliest one.
    SceneObject* FindTarget() override
    {
        // The comparison is strict, so of several equally woolly sheep the first in the flock is
        // kept. Empty entries are skipped, and an empty flock gives null.
        const FlockSheep* woolliest = nullptr;
        for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
            if (sheep && (!woolliest || sheep->GetWoolSize() > woolliest->GetWoolSize()))
                woolliest = sheep;
        return woolliest ? woolliest->object() : nullptr;
    }
    void Show() override
    {
        canBeSolvedDuringHighlight = true;
        Hint("T_CHALLENGE_DESC_COLLECT_WOOL", HintType::kHintScissors);
        Arrow();
        Bubble("T_TUTORIAL_WOOL_01");
        Board("T_TUTORIAL_WOOL_02", "tut_use_scissor", 3);
    }
    void Next() override { TutorialSystem::EnqueueTutorial<TutorialHat>(); }
};
TUTORIAL(TutorialWool)

class TutorialHat : public Lesson
{
    void Init() override
    {
        Tutorial::Init();
        mTutorialItems = { ItemEnum::ItemHatBasecap, ItemEnum::ItemHatFemale05 };
    }
    void Show() override
    {
        canBeSolvedDuringHighlight = true;
        Hint("T_HINT_HAT", HintType::kHintHat);
        Arrow();
        Bubble("T_TUTORIAL_HAT_01");
        Bubble("T_TUTORIAL_HAT_02");
        Challenge(ClassInfo::OfDeclared<ChallengeHatRandom>());
    }
    // The oldest ewe lamb is needed for what comes next.
    void Next() override
    {
        // The first ewe lamb becomes the candidate, and a later one takes its place if it has
        // lived longer: with life times of 3, 7 and 5 the second grows up. If there is none, the
        // flock stays as it is.
        FlockSheep* oldest = nullptr;
        for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
            if (sheep && sheep->IsBaby() && sheep->gender() == FlockSheep::SheepGender::Female && (!oldest || sheep->GetLifeTime() > oldest->GetLifeTime()))
                oldest = sheep;
        if (oldest)
            oldest->GrowUp();
        TutorialSystem::EnqueueTutorial<TutorialPhotoSheep>();
    }
    bool GetShowCheckmark() const override { return false; }
};
TUTORIAL(TutorialHat)

class TutorialPhotoSheep : public Lesson
{
    void Show() override
    {
        mSolveOnQueueEnd = true;
        Arrow();
        Bubble("T_TUTORIAL_PHOTO_01");
    }
    void Next() override { TutorialSystem::ShowTutorial<TutorialPhotoButton>(); }
    bool GetShowCheckmark() const override { return false; }
};
TUTORIAL(TutorialPhotoSheep)

class TutorialPhotoButton : public Lesson
{
    SceneObject* FindTarget() override
    {
        const ScreenshotDisplay* display = GlobalGameObjects::ScreenshotDisplay();
        return display ? display->GetButton() : nullptr;
    }
    void Show() override
    {
        // Photos have to be on before the arrow sends the player to their button.
        EnablePhotos();
        canBeSolvedDuringHighlight = true;
        Arrow("T_TUTORIAL_PHOTO_02", { .direction = Direction::kDownRight, .height = 0.2f, .claimTap = false, .hideIfOutOfScreen = true });
    }
    void Next() override { TutorialSystem::EnqueueTutorial<TutorialPlantFlowers>(); }
    // Show may not have run when the lesson is skipped, so photos are turned on here as well.
    void OnSkip() override
    {
        Tutorial::OnSkip();
        EnablePhotos();
    }
    static void EnablePhotos()
    {
        if (ScreenshotManager* photos = GlobalGameObjects::ScreenshotManager())
            photos->EnableScreenshots();
    }
};
TUTORIAL(TutorialPhotoButton)

// ---------------------------------------------------------------- flowers and love

class TutorialPlantFlowers : public Lesson
{
    void Init() override
    {
        Tutorial::Init();
        mTutorialItems = { ItemEnum::ItemFlowerSeedling };
    }
    void Show() override
    {
        Hint("T_HINT_PLANT_FLOWERS", HintType::kHintPlantFlowers);
        Arrow();
        Bubble("T_TUTORIAL_PLANT_FLOWERS_01");
        Board("T_TUTORIAL_PLANT_FLOWERS_02", "tut_plant_flowers", 3);
    }
};
TUTORIAL(TutorialPlantFlowers)

// For two. When one of them is gone, it waits for better times.
class CoupleLesson : public Lesson
{
protected:
    // Two sheep are enough to go on. With 1 or 0 left the lesson is cleaned up, reset, queued
    // again and then stopped. It is queued by classInfo() because this base class isn't registered
    // itself. The count says nothing about sex: with two sheep left FindPartner can still return
    // null, so its callers check for that.
    void OnSheepDied(int numberOfSheepLeft) override
    {
        if (numberOfSheepLeft >= 2)
            return;
        CleanUp(false);
        Reset();
        TutorialSystem::EnqueueTutorial(classInfo());
        TutorialSystem::StopTutorial(*this, false);
    }
    // Returns the first grown sheep of the other sex in flock order, whatever its distance or
    // love. As long as the flock stays the same, the same sheep gets the same partner, so the one
    // that TutorialPartner names is the one that TutorialLove picks.
    static FlockSheep* FindPartner(const FlockSheep& sheep)
    {
        for (const Ref<FlockSheep>& other : GlobalGameObjects::FlockManager()->mSheeps)
            if (other && other != &sheep && other->gender() != sheep.gender() && !other->IsBaby())
                return other;
        return nullptr;
    }
};

class TutorialFlower : public CoupleLesson
{
    SceneObject* FindTarget() override { return FindFullFlower(); }         // the one before may be gone
    void Show() override
    {
        Hint("T_HINT_FEED_FLOWERS", HintType::kHintFeedFlowers);
        Arrow("T_TUTORIAL_FLOWERS_01", { .height = 1, .tapToProceed = false });
    }
};
TUTORIAL(TutorialFlower)

// A sheep that has eaten a flower looks for somebody of the other sex, who needs a flower, too.
class TutorialPartner : public CoupleLesson
{
protected:
    TutorialPartner(FlockSheep::SheepGender gender, const char* text) : mGender(gender), mText(text) {}

    // A sheep that is in love.
    SceneObject* FindTarget() override
    {
        // Takes the first adult that isn't of mGender and has a partner. With mGender set to Male
        // that is a ewe, provided that a grown ram is in the flock. Love itself isn't looked at
        // here. If nobody fits, the base class decides.
        for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
            if (sheep && !sheep->IsBaby() && sheep->gender() != mGender && FindPartner(*sheep))
                return sheep->object();
        return Lesson::FindTarget();
    }
    // A target that is no sheep is turned down, because Show dereferences TargetSheep(). A missing
    // target is let through to the base class.
    bool OnStart() override { return (!mTarget || TargetSheep()) && Lesson::OnStart(); }
    void Show() override
    {
        canBeSolvedDuringHighlight = true;
        Hint("T_HINT_FEED_FLOWERS", HintType::kHintFeedFlowers);
        // Text, direction and height for the flower's arrow are laid down now, since SetHightlight
        // later gets nothing but the object.
        InitHighlight("T_TUTORIAL_FLOWERS_01", Direction::kDown, 1);
        Arrow("T_TUTORIAL_POKE_SHEEP_03");
        const FlockSheep& sheep = *TargetSheep();
        // If the target is itself of the partner's sex, or has no partner, the lesson stays with
        // its hint and arrow: there is no name to put into the text.
        const FlockSheep* partner = sheep.gender() == mGender ? nullptr : FindPartner(sheep);
        if (!partner)
            return;
        // The partner's name goes through the language lookup itself before it is filled in for
        // "name".
        Bubble(kzutil::Language::GetStringWithParams(mText, { { "name", kzutil::Language::Get(partner->Name()) } }));
        // The lesson can be solved while the board is still up, and then no flower may be
        // highlighted any more. The flower is looked for when the board is done, as one chosen in
        // Show could be eaten by then.
        Board("T_TUTORIAL_FLOWERS_04", "tut_partner", 3).Then([this] {
            if (mState != TutorialState::kStateDone)
                SetHightlight(FindFullFlower());
        });
    }
    // Another flower takes the place of the lost one. FindFullFlower spawns one if no flower is
    // more than half full.
    void OnHighlightLost() override { SetHightlight(FindFullFlower()); }
    // Passes on the same sheep, so TutorialLove doesn't have to look for one.
    void Next() override { TutorialSystem::ContinueWith<TutorialLove>(mTarget); }

private:
    FlockSheep::SheepGender mGender;                    // of the partner
    const char* mText;
};

class TutorialPartnerMale : public TutorialPartner
{
public:
    TutorialPartnerMale() : TutorialPartner(FlockSheep::SheepGender::Male, "T_TUTORIAL_FLOWERS_03") {}
};
TUTORIAL(TutorialPartnerMale)

class TutorialPartnerFemale : public TutorialPartner
{
public:
    TutorialPartnerFemale() : TutorialPartner(FlockSheep::SheepGender::Female, "T_TUTORIAL_FLOWERS_02") {}
};
TUTORIAL(TutorialPartnerFemale)

class TutorialLove : public CoupleLesson
{
    bool OnStart() override
    {
        canBeSolvedDuringHighlight = true;
        return (!mTarget || TargetSheep()) && Lesson::OnStart();
    }
    // Goes past CoupleLesson to Tutorial, so the rule of two sheep doesn't reset and requeue this
    // lesson.
    void OnSheepDied(int numberOfSheepLeft) override { Tutorial::OnSheepDied(numberOfSheepLeft); }
    void Show() override
    {
        Arrow({}, { .claimTap = false });
        Board("T_TUTORIAL_FLOWERS_05", "tut_love", 3);
        FlockSheep& sheep = *TargetSheep();
        // Both values go to the lower limit together. If the partner is gone, the target's is
        // still set.
        if (FlockSheep* partner = FindPartner(sheep))
            partner->love.setValue(SheepValue::LIMIT_MIN);
        sheep.love.setValue(SheepValue::LIMIT_MIN);
    }
};
TUTORIAL(TutorialLove)

class TutorialHeart : public Lesson
{
    void Show() override
    {
        enqueueOnTargetRemoved = false;
        Arrow("T_TUTORIAL_FLOWERS_06", { .direction = Direction::kUp, .height = -0.2f, .tapToProceed = false });
    }
    void Next() override
    {
        TutorialSystem::EnqueueTutorial<TutorialIncreasePasture>();
        // Marks the hearts in the pasture to go by themselves, not just the one that the arrow
        // pointed at.
        for (const SceneObject* heart : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kSheepHeart))
            if (auto* controller = heart->Get<LoveHeartController>())
                controller->autoRemove = true;
    }
};
TUTORIAL(TutorialHeart)

// ---------------------------------------------------------------- more room

class TutorialIncreasePasture : public Lesson
{
    void Show() override
    {
        Arrow();
        // Follows the end of the queue, so the callback below hangs on the board if there is one
        // and otherwise on the bubble.
        TutorialElement* last = &Bubble("T_TUTORIAL_PASTURE_01");
        // At a right limit of -5 the board is shown and the player has to act. From 0 on there is
        // no board, and the lesson is solved when the bubble is through.
        if (GlobalGameObjects::PastureLimitter()->GetCurrentLimitRight() < 0)
            last = &Board("T_TUTORIAL_PASTURE_02", "expand_meadow", 3);
        else
            mSolveOnQueueEnd = true;
        last->Then([] {
            ShowSigns();
            TutorialSystem::EnqueueTutorial<TutorialWood>();            // land costs some
        });
    }
    void Next() override
    {
        TutorialSystem::EnqueueTutorial<TutorialWood>();
        // TutorialWood accepts no tree but one that can be harvested. If there is none, the tree
        // registered as TutorialWood has its waiting time set to 1, so that a target turns up
        // soon. If one glitters already, tree stays null and no timer is touched.
        const TutorialObject* tree = FindGlittering(ObjectPool::ObjectType::kPropTree) ? nullptr : TutorialSystem::GetTutorialObject("TutorialWood");
        if (auto* spawner = tree ? tree->Get<ItemSpawner>() : nullptr)
            spawner->setTimeUntilAvailable(1);
    }
    void OnSkip() override
    {
        Tutorial::OnSkip();
        ShowSigns();
    }
    static void ShowSigns()
    {
        PastureLimitter* limits = GlobalGameObjects::PastureLimitter();
        if (!limits)
            return;
        limits->SpawnSigns();
        // ScrollAside puts a place with x above 0 at 0.8 of the screen's width and others at 0.2.
        // A right sign at x = -2 is raised to 0.01 and so still lands on the right. If there is no
        // sign, nothing scrolls.
        if (const std::optional<Vector3> sign = limits->GetRightSignWorldPosition())
            ScrollAside({ std::max(sign->x, 0.01f), sign->y, sign->z });
    }
};
TUTORIAL(TutorialIncreasePasture)
