// The shop, the first new level, and what clouds are good for: rain, puddles, grass and water.
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Consumable/PuddleWaterController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/Experience/ExpBubbles.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Tutorial/Tutorials/Lesson.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"

// Leads the player from the shop to clouds and water as a chain of lessons. A Show queues arrow,
// bubbles and board in the order they are to appear, and a Next usually puts the following lesson
// in line. The chain runs from the shop over levelling up, the long press on an item, merging
// clouds, small and large puddles and drinking to splitting clouds and the well. The lessons share
// one sky: cloudsNeeded, KeepClouds and SetWind prepare it for the lesson at hand or for the one
// after it, so the numbers of neighbours belong together.
class TutorialDrinkWater;
class TutorialLevelUp;
class TutorialMergeClouds;
class TutorialPuddlesLarge;
class TutorialPuddlesSmall;
class TutorialSplitClouds;
class TutorialWell;
class TutorialWool;

// ---------------------------------------------------------------- the shop

// Points at the chest.
class ChestLesson : public Lesson
{
protected:
    SceneObject* FindTarget() override
    {
        const ShopHud* shop = GlobalGameObjects::ShopHud();
        return shop ? shop->GetChest() : nullptr;
    }
    // Closes the shop before the arrow is queued, so the lesson begins with a closed shop whatever
    // the player had open.
    void PointAtChest()
    {
        GlobalGameObjects::ShopHud()->CloseShop();
        Arrow("T_TUTORIAL_SHOP_01", { .direction = Direction::kDownLeft, .height = 0.2f, .hideIfOutOfScreen = true });
    }
};

class TutorialShop : public ChestLesson
{
    void Init() override
    {
        Tutorial::Init();
        mTutorialItems = { ItemEnum::ItemBuySheep };
    }
    bool OnStart() override
    {
        // Puts the chest in place of whatever target the lesson was started with. It has to come
        // before Lesson::OnStart, which runs Show.
        mTarget = FindTarget();
        return Lesson::OnStart();
    }
    void Show() override
    {
        GlobalGameObjects::ShopHud()->EnableShop();
        PointAtChest();
        Board("T_TUTORIAL_SHOP_02", "new_sheep", 3);
        KeepClouds(15);
    }
    void Next() override { TutorialSystem::EnqueueTutorial<TutorialLevelUp>(); }
    // Show is where the shop gets enabled, and a skipped lesson may not have come that far.
    // Without this the player could be left without a shop.
    void OnSkip() override
    {
        Tutorial::OnSkip();
        if (ShopHud* shop = GlobalGameObjects::ShopHud())
            shop->EnableShop();
    }
};
TUTORIAL(TutorialShop)

// Again whenever nearly all sheep are gone.
class TutorialMoreSheep : public ChestLesson
{
    void Init() override
    {
        Tutorial::Init();
        mTutorialItems = { ItemEnum::ItemBuySheep };
    }
    void Show() override
    {
        PointAtChest();
        Board("T_TUTORIAL_SHOP_02", "new_sheep", 0);
    }
    // Lesson::OnSolved calls Tutorial::OnSolved first and Next afterwards, so this assignment has
    // the last word and the lesson can come up again.
    void Next() override { mState = TutorialState::kStateAvailable; }
};
TUTORIAL(TutorialMoreSheep)

class TutorialLongpressItem : public ChestLesson
{
    void Show() override
    {
        cloudsNeeded = kCloudsForRain;                          // for what comes next: they take long to drift in
        Hint("T_HINT_LONGPRESS_ITEM");
        PointAtChest();
        // The callback opens the shop that PointAtChest closed and lines up the cloud lesson as
        // soon as the board is through, without waiting until this lesson is solved.
        Board("T_TUTORIAL_ITEM_01", "tut_longpress_item", 3).Then([] {
            GlobalGameObjects::ShopHud()->OpenShopLater();
            TutorialSystem::EnqueueTutorial<TutorialMergeClouds>();
        });
    }
    // Lines up the cloud lesson after loading too, so the chain goes on even if the board's
    // callback no longer runs.
    void OnLoaded() override { TutorialSystem::EnqueueTutorial<TutorialMergeClouds>(); }
};
TUTORIAL(TutorialLongpressItem)

class TutorialLevelUp : public Lesson
{
    void Show() override
    {
        // Nothing is asked of the player here, so the lesson is solved when the arrow and the
        // bubbles are through.
        mSolveOnQueueEnd = true;
        cloudsNeeded = kCloudsForRain;
        Arrow();
        Bubble("T_TUTORIAL_LEVELUP_01");
        Bubble("T_TUTORIAL_LEVELUP_02").Then([] { GlobalGameObjects::ShopHud()->CloseShop(); });
    }
    void Next() override
    {
        // One point more than is missing, so the bubbles carry the player past the threshold: with
        // 40 left, 41 are spawned. They start at the target, or at a default position if it is
        // gone by now.
        ExpBubbles::Spawn(GlobalGameObjects::PlayerStats()->GetExperienceLeftForLevelUp() + 1, mTarget ? mTarget->transform()->position() : Vector3());
        TutorialSystem::EnqueueTutorial<TutorialLongpressItem>(10);
    }
};
TUTORIAL(TutorialLevelUp)

// ---------------------------------------------------------------- clouds and water

class TutorialMergeClouds : public Lesson
{
    void Show() override
    {
        cloudsNeeded = kCloudsForRain;
        Hint("T_HINT_MERGE_CLOUDS", HintType::kHintMergeClouds);
        Arrow();
        Bubble("T_TUTORIAL_CLOUDS_01").Then([] { GlobalGameObjects::ShopHud()->CloseShop(); });     // the lesson before opened it, before the clouds
        Board("T_TUTORIAL_CLOUDS_02", "tut_merge_clouds", 3);
        KeepClouds(25);
    }
    void Next() override
    {
        TutorialSystem::EnqueueTutorial<TutorialPuddlesSmall>();
        // Half the speed that StartWind sets later on: clouds drift at 0.05 to 0.15 until the next
        // lesson stops them.
        SetWind(0.05f, 0.15f);
    }
};
TUTORIAL(TutorialMergeClouds)

// The clouds stand still while the sheep explains them.
class TutorialPuddlesSmall : public Lesson
{
    void Show() override
    {
        cloudsNeeded = kCloudsForRain;                          // the one that was just made may be gone
        Hint("T_HINT_PUDDLES_SMALL", HintType::kHintPuddle);
        // The wind stops when the arrow is done, not when Show runs, so the clouds go on drifting
        // until the player has come to the sheep.
        Arrow().Then([] { SetWind(0, 0); });
        Bubble("T_TUTORIAL_PUDDLE_SMALL_01");
        Board("T_TUTORIAL_PUDDLE_SMALL_02", "tut_small_waterpuddle", 3).Then(StartWind);
        KeepClouds(30);
    }
    void Next() override { TutorialSystem::EnqueueTutorial<TutorialPuddlesLarge>(); }
    // A skip can come while the wind is at 0, before the board's callback has started it again.
    // Without this call the clouds would go on standing still.
    void OnSkip() override
    {
        Tutorial::OnSkip();
        StartWind();
    }
    static void StartWind() { SetWind(0.1f, 0.3f); }
};
TUTORIAL(TutorialPuddlesSmall)

class TutorialPuddlesLarge : public Lesson
{
    void Show() override
    {
        cloudsNeeded = kCloudsForRain;
        Hint("T_HINT_PUDDLES_LARGE", HintType::kHintPuddle);
        Arrow();
        Bubble("T_TUTORIAL_PUDDLE_LARGE_01");
        Bubble("T_TUTORIAL_PUDDLE_LARGE_02");
        Board("T_TUTORIAL_PUDDLE_LARGE_03", "tut_big_waterpuddle", 3);
        KeepClouds(30);
    }
    void Next() override { TutorialSystem::ShowTutorial<TutorialDrinkWater>(); }
};
TUTORIAL(TutorialPuddlesLarge)

// At a big puddle, which doesn't dry out meanwhile.
class TutorialDrinkWater : public Lesson
{
    // Asks for a PuddleMeshGenerator before isBigPuddle, so objects without one are passed over.
    // At equal distance the earlier puddle stays, and without a big one the result is null.
    SceneObject* FindTarget() override
    {
        SceneObject* nearest = nullptr;
        for (SceneObject* puddle : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kPuddlePuddle))
            if (const auto* water = puddle->Get<PuddleMeshGenerator>(); water && water->isBigPuddle())
                if (!nearest || DistanceToMiddle(*puddle) < DistanceToMiddle(*nearest))
                    nearest = puddle;
        return nearest;
    }
    void Show() override
    {
        cloudsNeeded = kCloudsToTear;                           // for what comes next: they take long to drift in
        Hint("T_HINT_DRINK");
        Arrow("T_TUTORIAL_DRINK_WATER", { .height = 1, .tapToProceed = false });
        if (auto* water = mTarget->Get<PuddleWaterController>())
            water->SetLoss(0);
    }
    void Next() override
    {
        TutorialSystem::EnqueueTutorial<TutorialSplitClouds>();
        TutorialSystem::EnqueueTutorial<TutorialWell>();                // where one may glitter already
    }
};
TUTORIAL(TutorialDrinkWater)

class TutorialSplitClouds : public Lesson
{
    void Show() override
    {
        cloudsNeeded = kCloudsToTear;
        Arrow();
        Bubble("T_TUTORIAL_CLOUDS_SPLIT_01");
        Board("T_TUTORIAL_CLOUDS_SPLIT_02", "tut_split_clouds", 3);
    }
    // Some wool for the next lesson.
    void Next() override
    {
        // TutorialWool locks itself in its Init, so it has to be unlocked before it can come up.
        TutorialSystem::UnlockTutorial<TutorialWool>();
        // Looks for the adult nearest the middle of the screen whose wool hasn't reached its
        // largest size. Lambs and sheep in full wool are passed over, and if nobody is left, no
        // wool is given out.
        FlockSheep* nearest = nullptr;
        for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
            if (sheep && !sheep->IsBaby() && sheep->GetWoolSize() != WoolSizeController::WoolSize::kSizeMaximum)
                if (!nearest || DistanceToMiddle(*sheep->object()) < DistanceToMiddle(*nearest->object()))
                    nearest = sheep;
        if (nearest)
            nearest->wool = 25;
    }
};
TUTORIAL(TutorialSplitClouds)
