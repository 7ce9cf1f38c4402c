/*
 * Fills in what StateConsuming leaves open for food, and adds love and poison. BeginState notes
 * how the sheep was before the meal; OnConsumed and Finish compare that with how it is now, to
 * find out whether it has just been cured or has just fallen in love. OnConsumed also grants
 * wishes and moves the love tutorials on, while OnMeal counts for challenges and achievements.
 */
#include "Scripts/Sheep/States/StateEating.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Interact/InputHandlers/InputModules/TossableItem.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateWaitForEndOfAnimation.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <map>

class ChallengeFeedApples;
class ChallengeSheepEat;
class TutorialFeedSheep;
class TutorialFlower;
class TutorialPartnerFemale;
class TutorialPartnerMale;

using ObjectType = ObjectPool::ObjectType;
using Solution = SheepNeedSolution::Solution;

const ComponentClass<StateEating> StateEating::registered = StateClass<StateEating, StateConsuming>("StateEating");

const AnimationData& StateEating::GetAnimation() const { return Animations::FullEating; }
const SheepValue& StateEating::GetNeed() const { return mFlockSheep->food; }

void StateEating::BeginState(ISheepState* previousState)
{
    // A low value means love: below LIMIT_LOW the sheep is in love. Both flags have to be taken
    // before the food changes the values.
    mInLove = mFlockSheep->love.value() < SheepValue::LIMIT_LOW;
    mIsPoisoned = mFlockSheep->poison.isPoisoned();
    StateConsuming::BeginState(previousState);
}

void StateEating::EndState(ISheepState* nextState)
{
    TutorialSystem::FinishTutorial<TutorialFeedSheep>(0, false, GetCheckmarkPosition());
    StateConsuming::EndState(nextState);
}

// The food must carry love and the eater must be grown up; a lamb can eat the same flower without
// any effect on love.
bool StateEating::EatsLove() const { return mConsumable->loveFactor > 0 && !mSheepAnimationController->isBaby(); }

void StateEating::Finish()
{
    // Only a meal that brought love from the limit or above to below it goes on. A sheep that was
    // in love already, or isn't yet, finishes like any other.
    if (mInLove || !EatsLove() || mFlockSheep->love.value() >= SheepValue::LIMIT_LOW)
        return StateConsuming::Finish();
    const bool female = mFlockSheep->gender() == FlockSheep::SheepGender::Female;
    // Takes the place of the usual finish: the sheep plays the head clip of falling in love, and
    // no other state may cut in on it.
    mSheepStateMachine->Force<StateWaitForEndOfAnimation>([&](StateWaitForEndOfAnimation& falls) {
        falls.animationToEnd = female ? &Animations::HeadFallInLoveFemale : &Animations::HeadFallInLoveMale;
        falls.isHeadAnimation = true;
        falls.abortableByOtherState = false;
    });
}

void StateEating::OnConsumed() const
{
    if (EatsLove())
        TeachLove();
    // Once it's well again it wouldn't come back for the rest, and whoever brought it here would wait for that.
    if (mIsPoisoned && mConsumable->poolType == ObjectType::kConsumableHerb && !mFlockSheep->poison.isPoisoned())
        mConsumable->setConsumeValue(0);
    static const std::map<ObjectType, Solution> kWishes = {
        { ObjectType::kConsumableGrass, Solution::kGrass },
        { ObjectType::kConsumableFlower, Solution::kFlower },
        { ObjectType::kConsumableHerb, Solution::kHealingHerb },
        { ObjectType::kConsumableClover, Solution::kClover },
    };
    // Food that isn't in the table, such as a kind without a wish, is eaten without solving a
    // need.
    const auto wish = kWishes.find(mConsumable->poolType);
    if (auto* needs = Get<SheepNeedHandler>(); needs && wish != kWishes.end())
        needs->OnNeedSolved(wish->second);
}

// The first sheep in love is to find a partner of the other sex.
void StateEating::TeachLove() const
{
    const bool female = mFlockSheep->gender() == FlockSheep::SheepGender::Female;
    const Vector3 mark = GetCheckmarkPosition();
    // The result tells whether this meal finished the flower tutorial. If a female did so, the
    // male partner is asked for and the female tutorial locked. When a male then eats love, the
    // flower tutorial no longer finishes, and he completes the one for the male partner.
    if (!TutorialSystem::FinishTutorial<TutorialFlower>(0, false, mark))
    {
        if (female)
            TutorialSystem::FinishTutorial<TutorialPartnerFemale>(0, false, mark);
        else
            TutorialSystem::FinishTutorial<TutorialPartnerMale>(0, false, mark);
    }
    else if (female)
    {
        TutorialSystem::ContinueWith<TutorialPartnerMale>(object());
        TutorialSystem::LockTutorial<TutorialPartnerFemale>();
    }
    else
    {
        TutorialSystem::ContinueWith<TutorialPartnerFemale>(object());
        TutorialSystem::LockTutorial<TutorialPartnerMale>();
    }
}

void StateEating::OnMeal() const
{
    const Vector3 mark = GetCheckmarkPosition();
    ChallengeController::OnChallengeProgress<ChallengeSheepEat>(mark);
    // The meal has counted by now; what follows depends on the kind of food and needs the
    // consumable to be still there.
    if (!mConsumable)
        return;
    // Apples are told by their shop item rather than by their pool type.
    if (const auto* tossed = mConsumable->Get<TossableItem>(); tossed && tossed->itemType == ItemEnum::ItemApple)
        ChallengeController::OnChallengeProgress<ChallengeFeedApples>(mark);
    if (mConsumable->poolType == ObjectType::kConsumableGrass)
        AchievementManager::AddProgress(Achievements::LAWN_MOWER, 1);
}
