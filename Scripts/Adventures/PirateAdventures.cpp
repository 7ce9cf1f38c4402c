// The ship, the parrot and the scarecrow.
#include "Scripts/Adventures/Adventure.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/World/ColorZones/ColorTarget.h"

class AdventureFeedParrot;
class AdventurePaintScarecrow;
class AdventurePiratesHat;
class AdventurePiratesMap;
class AdventureTreasureHuntParrotStart;
class AdventureTreasureHuntScarecrowStart;
class ChallengeAdventureFeedParrot;
class ChallengeAdventureFindParrot;
class ChallengeAdventureFindScarecrow;
class ChallengeAdventureFindShip;
class ChallengeAdventurePaintScarecrow;
class ChallengeAdventurePirateHat;

using ObjectType = ObjectPool::ObjectType;

// ---------------------------------------------------------------- the ship

class AdventureFindPirates : public Adventure
{
    SceneObject* FindTarget() override { return VisibleBook(); }
    void Show() override
    {
        StartActive();
        BookBubble("T_ADVENTURE_BOOK_04");
        // The callback opens the step at the ship, and that step's arrow reports this challenge.
        // It therefore has to run while the challenge is still unmet.
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureFindShip>()).Then([this] {
            TutorialSystem::ShowTutorial<AdventurePiratesHat>();
            RegisterForUnlockEnvironment(Environments::kPirate);
        });
    }
};
TUTORIAL(AdventureFindPirates)

class AdventurePiratesHat : public Adventure
{
    SceneObject* FindTarget() override { return Named("Pirate_Ship"); }
    bool GetShowCheckmark() const override { return true; }
    void Show() override
    {
        // Reaching the ship is what AdventureFindPirates waits for, so its challenge is reported
        // from here.
        PointAtTarget().Then([this] { Report<ChallengeAdventureFindShip>(); });
        Bubble("T_ADVENTURE_PIRATES_HAT_01").Then([] { UnlockPicture(2); });
        Bubble("T_ADVENTURE_PIRATES_HAT_02");
        Bubble("T_ADVENTURE_PIRATES_HAT_03");
        // The hat is highlighted only when the bubbles have led up to the challenge, so the player
        // knows by then what it is for. From that moment the ship no longer needs to hop.
        Challenge(ClassInfo::OfDeclared<ChallengeAdventurePirateHat>()).Then([this] {
            HighlightItem(ItemEnum::ItemHatPirate);
            DeactivateBounceOnTap();
        });
        ActivateBounceOnTap();
    }
    void Next() override { TutorialSystem::ShowTutorial<AdventurePiratesMap>(); }
};
TUTORIAL(AdventurePiratesHat)

class AdventurePiratesMap : public Adventure
{
    SceneObject* FindTarget() override { return Named("Pirate_Ship"); }
    bool GetShowCheckmark() const override { return true; }
    void Show() override
    {
        // There is no challenge in this step; it is solved when the second bubble is through and
        // the map piece has been put out.
        mSolveOnQueueEnd = true;
        PointAtTarget();
        Bubble("T_ADVENTURE_PIRATES_PARROT_01");
        Bubble("T_ADVENTURE_PIRATES_PARROT_02").Then([this] {
            // The target's position is read when the callback runs and not while Show builds the
            // queue, so the piece appears where the ship is at that moment.
            SpawnMapPiece(mTarget->transform()->position());
            DeactivateBounceOnTap();
        });
        ActivateBounceOnTap();
    }
};
TUTORIAL(AdventurePiratesMap)

// ---------------------------------------------------------------- the parrot

// Ends with two things: there is a parrot, and the player has found it.
class AdventurePiratesParrot : public Adventure
{
    SceneObject* FindTarget() override { return Named("Pirate_Ship"); }
    bool GetShowCheckmark() const override { return true; }
    void Show() override
    {
        // Step 0 stands for a parrot in the pasture and step 1 for the player having found it.
        // Both are needed before this adventure is solved.
        mStepCount = 2;
        PointAtTarget();
        Bubble("T_ADVENTURE_PIRATES_PARROT_03");
        Bubble("T_ADVENTURE_PIRATES_PARROT_04").Then([] { UnlockPicture(3); });
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureFindParrot>()).Then([this] {
            // The item is registered before AdventureFeedParrot is opened, since that step needs a
            // parrot as its target and the player may not have one yet.
            RegisterForUnlockItem(ItemEnum::ItemParrot);
            TutorialSystem::ShowTutorial<AdventureFeedParrot>();
            DeactivateBounceOnTap();
        });
        ActivateBounceOnTap();
    }
    // It may have stood there before the player was asked for one.
    bool FinishStep(int step, bool increment) override
    {
        // When step 1 is reported and a parrot already stands in the pasture, step 0 is settled
        // first. The base class is called by name, so this override isn't entered again, and the
        // result returned is that of the step asked for. Without a parrot, step 0 stays open.
        if (step == 1 && !ObjectPool::GetInstance().GetObjectsInPasture(ObjectType::kPropParrot).empty())
            Adventure::FinishStep(0, false);
        return Adventure::FinishStep(step, increment);
    }
};
TUTORIAL(AdventurePiratesParrot)

class AdventureFeedParrot : public Adventure
{
    ObjectType GetTargetObjectType() const override { return ObjectType::kPropParrot; }
    bool GetShowCheckmark() const override { return true; }
    void Show() override
    {
        // This step has a parrot for its target, so the search for one has nothing left to wait
        // for and is closed from here.
        TutorialSystem::FinishTutorial<AdventurePiratesParrot>();
        PointAtTarget().Then([this] { Report<ChallengeAdventureFindParrot>(Vector3::up()); });
        Bubble("T_ADVENTURE_PARROT_FEED_01");
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureFeedParrot>()).Then([this] { RegisterForUnlockItem(ItemEnum::ItemBlackberry); });
    }
    // The same parrot is handed on, so with several in the pasture the story stays with the one
    // that was fed.
    void Next() override { TutorialSystem::ShowTutorial<AdventureTreasureHuntParrotStart>(mTarget); }
};
TUTORIAL(AdventureFeedParrot)

// ---------------------------------------------------------------- the scarecrow

class AdventureFindScarecrow : public Adventure
{
    // The extra page in AdventureTreasureHuntParrotSuccess is shown up to level 9 and has to
    // follow this number.
    int GetMinLevel() const override { return 10; }
    SceneObject* FindTarget() override { return Book(); }
    void Show() override
    {
        PointAtBook();
        BookBubble("T_ADVENTURE_FIND_SCARECROW_04");
        BookBubble("T_ADVENTURE_FIND_SCARECROW_05");
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureFindScarecrow>()).Then([] {
            // Opened before the player has a scarecrow to show: the arrow of
            // AdventurePaintScarecrow meets the challenge once there is one to point at.
            TutorialSystem::ShowTutorial<AdventurePaintScarecrow>();
            HighlightItem(ItemEnum::ItemScareCrow);
        });
    }
};
TUTORIAL(AdventureFindScarecrow)

class AdventurePaintScarecrow : public Adventure
{
    ObjectType GetTargetObjectType() const override { return ObjectType::kPropScarecrow; }
    bool GetShowCheckmark() const override { return true; }
    void Show() override
    {
        PointAtTarget().Then([this] { Report<ChallengeAdventureFindScarecrow>(Checkmark::OFFSET_SHEEP); });
        Bubble("T_ADVENTURE_PAINT_SCARECROW_01");
        Bubble("T_ADVENTURE_PAINT_SCARECROW_02");
        Challenge(ClassInfo::OfDeclared<ChallengeAdventurePaintScarecrow>()).Then([this] {
            const auto* paint = mTarget ? mTarget->Get<ColorTarget>() : nullptr;
            // The player is to repaint it, so the colour offered must differ from the one it has.
            // A turquoise scarecrow gets purple; one of another colour gets turquoise, and so does
            // a missing target or one without a ColorTarget.
            RegisterForUnlockItem(paint && paint->targetColor() == SheepColor::kTurquois ? ItemEnum::ItemColorPurple : ItemEnum::ItemColorTurquois);
        });
    }
    // Passes on the painted scarecrow, which is the one that will carry the compass.
    void Next() override { TutorialSystem::ShowTutorial<AdventureTreasureHuntScarecrowStart>(mTarget); }
};
TUTORIAL(AdventurePaintScarecrow)
