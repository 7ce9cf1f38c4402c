/*
 * Fills in what StateConsuming leaves open for water: the clip, the value that is filled up, and
 * what is reported to needs, tutorial and challenges. The course of the drinking itself stays in
 * the base class.
 */
#include "Scripts/Sheep/States/StateDrinking.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class ChallengeSheepDrink;
class TutorialDrinkWater;

const ComponentClass<StateDrinking> StateDrinking::registered = StateClass<StateDrinking, StateConsuming>("StateDrinking");

const AnimationData& StateDrinking::GetAnimation() const { return Animations::FullDrinking; }
const SheepValue& StateDrinking::GetNeed() const { return mFlockSheep->water; }

void StateDrinking::EndState(ISheepState* nextState)
{
    // Finishes however the drinking ends, without asking whether the sheep has had enough.
    TutorialSystem::FinishTutorial<TutorialDrinkWater>(0, false, GetCheckmarkPosition());
    StateConsuming::EndState(nextState);
}

void StateDrinking::OnConsumed() const
{
    auto* needs = Get<SheepNeedHandler>();
    // The kind of water decides which wish it grants: only a puddle and the default bucket grant
    // one, other water just quenches thirst.
    if (needs && mConsumable->poolType == ObjectPool::ObjectType::kPuddlePuddle)
        needs->OnNeedSolved(SheepNeedSolution::Solution::kPuddle);
    else if (needs && mConsumable->poolType == ObjectPool::ObjectType::kDefaultWaterBucket)
        needs->OnNeedSolved(SheepNeedSolution::Solution::kWaterBucket);
}

void StateDrinking::OnMeal() const
{
    ChallengeController::OnChallengeProgress<ChallengeSheepDrink>(GetCheckmarkPosition());
}
