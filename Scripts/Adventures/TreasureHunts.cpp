// Three treasures: the parrot, the scarecrow and the stake carry a compass, and the player carries them.
#include "Engine/Core/Engine.h"
#include "Engine/Core/Random.h"
#include "Scripts/Adventures/Adventure.h"
#include "Scripts/Adventures/Compass.h"
#include "Scripts/Adventures/Ghost.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/Dragable.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/World/FreeSpot.h"
#include "Scripts/World/PlaceableObjectData.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>
#include <cmath>

class AdventureFindScarecrow;
class AdventureFindTrain;
class AdventureFindWaterfall;
class AdventureTreasureHuntParrotFound;
class AdventureTreasureHuntParrotSuccess;
class AdventureTreasureHuntScarecrowFound;
class AdventureTreasureHuntScarecrowSuccess;
class ChallengeAdventureMapParrot;
class ChallengeAdventureMapScarecrow;
class ChallengeAdventureMapStake;

using ObjectType = ObjectPool::ObjectType;

// The distance must be less than this; at exactly 0.75 the treasure isn't found yet.
static constexpr float kFound = 0.75f;                      // from the treasure
static constexpr float kFarEnough = 5;                      // it is hidden at least so far from the prop
static constexpr float kInside = 1;                         // the pasture's limits
// Limits the search, which could otherwise go on forever in a small or crowded pasture.
static constexpr int kTries = 100;

static bool IsOnPasture(Vector2 place)
{
    const WorldConstraints& world = *GlobalGameObjects::WorldConstraints();
    // The limits themselves belong to the pasture. The y of a Vector2 in these hunts is the z of
    // the world, since height plays no part.
    return place.x >= world.worldMin.x && place.x <= world.worldMax.x && place.y >= world.worldMin.y && place.y <= world.worldMax.y;
}

// Where the prop can be put down. In a small pasture it's the farthest place that was tried.
static Vector2 HideTreasure(const SceneObject& prop, Vector2 position)
{
    const WorldConstraints& world = *GlobalGameObjects::WorldConstraints();
    const Vector2 size = prop.Get<PlaceableObjectData>()->size;
    Vector2 hidden;
    // Below every real distance, so the first try is accepted even if it is taken and counts as 0.
    // There is thus a place to return in all cases.
    float farthest = -1;
    // Ends with the first free place at least 5 away. Tries at distances 2, 4, 3 and 6 end with
    // the 6; if nothing beyond 4 turns up, the 4 is returned after 100 tries.
    for (int i = 0; i < kTries && farthest < kFarEnough; ++i)
    {
        // Keeps 1 away from each border: limits of -10 and 10 give places from -9 to 9.
        const Vector2 place = { Random::Float(world.worldMin.x + kInside, world.worldMax.x - kInside),
            Random::Float(world.worldMin.y + kInside, world.worldMax.y - kInside) };
        const float height = GlobalGameObjects::WorldGenerator()->GetGroundHeight({ place.x, 0, place.y });
        // Asks for the longer side of the prop, so that the room suffices in both directions.
        const bool isFree = FreeSpot::IsFree({ place.x, height, place.y }, std::max(size.x, size.y));
        if (const float distance = isFree ? Distance(place, position) : 0; distance > farthest)
        {
            hidden = place;
            farthest = distance;
        }
    }
    return hidden;
}

// ---------------------------------------------------------------- looking for it

// Ends whenever the player puts the prop down, and goes on until that is near enough.
template <ObjectType kProp> class TreasureHunt : public Adventure
{
public:
    ObjectType GetTargetObjectType() const override { return kProp; }
    // Putting the prop down in the wrong place ends the step too, but earns no checkmark. The
    // target is tested first because TreasureFound reads its position.
    bool GetShowCheckmark() const override { return mTarget && TreasureFound(); }

    void Show() override
    {
        // Show queues no bubble and no challenge, yet the step must still notice when the prop is
        // taken away.
        alsoReactToTargetRemovedIfOutOfElements = true;
        // Show runs again after each miss, so a place already chosen is kept. A new one is drawn
        // only if none is set or the old one lies outside this pasture.
        if (treasurePosition == Vector2() || !IsOnPasture(treasurePosition))        // that of another game
            treasurePosition = HideTreasure(*mTarget, PropPosition());
        SetCarried(true);
        UpdateCompass(true);
        StartActive();
    }
    void Next() override
    {
        // The prop has been put down, so it goes back to normal handling whether or not the
        // treasure is there.
        SetCarried(false);
        if (TreasureFound())
        {
            UpdateCompass(false);
            return SpawnMapPiece(mTarget->transform()->position());
        }
        const std::string key = Helper::Choose("T_ADVENTURE_PARROT_HUNT_DISTANCE_01", "T_ADVENTURE_PARROT_HUNT_DISTANCE_02", "T_ADVENTURE_PARROT_HUNT_DISTANCE_03");
        // Rounded to the nearest whole number: 3.4 is told as 3 and 3.5 as 4. A miss is at least
        // 0.75 away, so the player never reads 0.
        const int distance = static_cast<int>(std::lround(Distance(treasurePosition, PropPosition())));
        Bubble(kzutil::Language::GetStringWithParams({ key, "distance", std::to_string(distance) }));
        ShowNextElement();
        // The step has just ended and must be available again before it can be shown anew.
        // classInfo() names the hunt in question, and the same prop stays its target.
        mState = TutorialState::kStateAvailable;
        TutorialSystem::ShowTutorial(classInfo(), mTarget);
    }
    void OnTargetRemoved(SceneObject* newTarget) override
    {
        // Both calls work on mTarget and so come before the base class, which may exchange it for
        // newTarget.
        SetCarried(false);
        UpdateCompass(false);
        Adventure::OnTargetRemoved(newTarget);
    }
    // Back to (0, 0), which Show takes as not hidden yet.
    static void Forget() { treasurePosition = {}; }

private:
    Vector2 PropPosition() const { return { mTarget->transform()->localPosition().x, mTarget->transform()->localPosition().z }; }
    bool TreasureFound() const { return Distance(treasurePosition, PropPosition()) < kFound; }

    // At the first touch, also far behind a tree that has wood to give.
    void SetCarried(bool carried) const
    {
        // While it is carried, the prop can be dragged without a long press and its input gets the
        // priority of the HUD. Both are set back when the hunt pauses or ends.
        if (auto* dragable = mTarget->Get<Dragable>())
            dragable->requiresLongpress = !carried;
        if (auto* input = mTarget->Get<InputHandler>())
            input->SetPriority(carried ? InputHandler::PRIORITY_HUD_DEFAULT : InputHandler::PRIORITY_INGAME_PROPS);
    }
    void UpdateCompass(bool enable) const
    {
        // Compasses are switched off between hunts, so a search that left out inactive objects
        // wouldn't find them again.
        for (Compass* compass : mTarget->AllInChildren<Compass>(Inactive::Include))
        {
            compass->object()->setActive(enable);
            // Needed only when the compass is switched on; one that is being hidden can keep its
            // old angle.
            if (enable)
                compass->UpdateAngle(treasurePosition);
        }
    }

    // A static member of a template exists once per kProp, so the parrot, the scarecrow and the
    // stake each have their own treasure. It also outlasts the loss of the prop, and a replacement
    // goes on looking for the same place.
    inline static Vector2 treasurePosition;                 // as long as the program runs; (0, 0): not hidden yet
};

class AdventureTreasureHuntParrot : public TreasureHunt<ObjectType::kPropParrot> {};
TUTORIAL(AdventureTreasureHuntParrot)
class AdventureTreasureHuntScarecrow : public TreasureHunt<ObjectType::kPropScarecrow> {};
TUTORIAL(AdventureTreasureHuntScarecrow)
class AdventureTreasureHuntStake : public TreasureHunt<ObjectType::kPropStake> {};
TUTORIAL(AdventureTreasureHuntStake)

static const FrameHook forgetting(Engine::Part::kStop, 0, [] {
    // These places are static and would survive into the next game if the engine is started again
    // in the same program. A further hunt needs its own line here.
    AdventureTreasureHuntParrot::Forget();
    AdventureTreasureHuntScarecrow::Forget();
    AdventureTreasureHuntStake::Forget();
});

// ---------------------------------------------------------------- the parrot's story

class AdventureTreasureHuntParrotStart : public Adventure
{
    ObjectType GetTargetObjectType() const override { return ObjectType::kPropParrot; }
    void Show() override
    {
        PointAtTarget();
        Bubble("T_ADVENTURE_PARROT_HUNT_START_01");
        Bubble("T_ADVENTURE_PARROT_HUNT_START_02");
        Bubble("T_ADVENTURE_PARROT_HUNT_START_03");
        Bubble("T_ADVENTURE_PARROT_HUNT_START_04");
        // The hunt runs beside this step: it is opened when the challenge begins, whereas Next
        // follows when the challenge is met.
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureMapParrot>()).Then([this] { TutorialSystem::ShowTutorial<AdventureTreasureHuntParrot>(mTarget); });
    }
    void Next() override { TutorialSystem::ShowTutorial<AdventureTreasureHuntParrotFound>(mTarget); }
};
TUTORIAL(AdventureTreasureHuntParrotStart)

// What carried the compass says that there is a piece of the map.
class TreasureFound : public Adventure
{
    void Show() override
    {
        StartActive();
        // One bubble and no challenge, so the step is over when the bubble is. Derived classes
        // supply the target and what comes next.
        mSolveOnQueueEnd = true;
        Bubble("T_ADVENTURE_PARROT_HUNT_END");
    }
};

class AdventureTreasureHuntParrotFound : public TreasureFound
{
    ObjectType GetTargetObjectType() const override { return ObjectType::kPropParrot; }
    void Next() override
    {
        // Leads on without a target, because the following step takes place at the book and not at
        // the parrot.
        TutorialSystem::ShowTutorial<AdventureTreasureHuntParrotSuccess>();
        UnlockPicture(4);
    }
};
TUTORIAL(AdventureTreasureHuntParrotFound)

class AdventureTreasureHuntParrotSuccess : public Adventure
{
    SceneObject* FindTarget() override { return Book(); }
    void Show() override
    {
        mSolveOnQueueEnd = true;
        PointAtBook();
        BookBubble("T_ADVENTURE_FIND_SCARECROW_01");
        BookBubble("T_ADVENTURE_FIND_SCARECROW_02");
        // AdventureFindScarecrow starts at level 10, so this page is for those who still have to
        // wait: level 9 gets it, level 10 doesn't.
        if (GlobalGameObjects::PlayerStats()->Level() <= 9)
            BookBubble("T_ADVENTURE_FIND_SCARECROW_03");
    }
    void Next() override { TutorialSystem::ShowTutorial<AdventureFindScarecrow>(); }
};
TUTORIAL(AdventureTreasureHuntParrotSuccess)

// ---------------------------------------------------------------- the scarecrow's

class AdventureTreasureHuntScarecrowStart : public Adventure
{
    ObjectType GetTargetObjectType() const override { return ObjectType::kPropScarecrow; }
    void Show() override
    {
        PointAtTarget();
        Bubble("T_ADVENTURE_SCARECROW_MAP_01");
        Bubble("T_ADVENTURE_SCARECROW_MAP_02");
        Bubble("T_ADVENTURE_SCARECROW_MAP_03");
        // The scarecrow that was painted is handed over as the prop to carry, as with the parrot.
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureMapScarecrow>()).Then([this] { TutorialSystem::ShowTutorial<AdventureTreasureHuntScarecrow>(mTarget); });
    }
    void Next() override { TutorialSystem::ShowTutorial<AdventureTreasureHuntScarecrowFound>(mTarget); }
};
TUTORIAL(AdventureTreasureHuntScarecrowStart)

class AdventureTreasureHuntScarecrowFound : public TreasureFound
{
    ObjectType GetTargetObjectType() const override { return ObjectType::kPropScarecrow; }
    void Next() override
    {
        TutorialSystem::ShowTutorial<AdventureTreasureHuntScarecrowSuccess>();
        UnlockPicture(5);
    }
};
TUTORIAL(AdventureTreasureHuntScarecrowFound)

class AdventureTreasureHuntScarecrowSuccess : public Adventure
{
    SceneObject* FindTarget() override { return Book(); }
    void Show() override
    {
        // Book pages only, with nothing for the player to do, so reading them to the end solves
        // the step.
        mSolveOnQueueEnd = true;
        PointAtBook();
        BookBubble("T_ADVENTURE_FIND_TRAIN_01");
        BookBubble("T_ADVENTURE_FIND_TRAIN_02");
    }
    void Next() override { TutorialSystem::ShowTutorial<AdventureFindTrain>(); }
};
TUTORIAL(AdventureTreasureHuntScarecrowSuccess)

// ---------------------------------------------------------------- the ghost's, which leaves in a beam of light

class AdventureTreasureHuntStakeStart : public Adventure
{
    SceneObject* FindTarget() override { return Named("Ghost"); }
    void Show() override
    {
        PointAtTarget(1);
        Bubble("T_ADVENTURE_STAKE_MAP_01");
        Bubble("T_ADVENTURE_STAKE_MAP_02");
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureMapStake>()).Then([this] {
            // Opened without a target, unlike the other two hunts: mTarget is the ghost here,
            // while the hunt needs a stake.
            TutorialSystem::ShowTutorial<AdventureTreasureHuntStake>();
            // The hunt is already open at this point, so a missing ghost costs only the farewell.
            if (mTarget)
                FreeGhost(*mTarget);
        });
    }
    void Next() override { TutorialSystem::ShowTutorial<AdventureFindWaterfall>(); }

    static void FreeGhost(const SceneObject& target)
    {
        // The light goes to the place where the ghost still hovers; HideGhost then lets it rise
        // from there for 2.5 seconds.
        ShineOn(target.transform()->position());
        if (auto* ghost = target.Get<Ghost>())
            ghost->HideGhost();
    }
};
TUTORIAL(AdventureTreasureHuntStakeStart)
