/*
 * Plays the cuddling clip of the sheep's sex and, near its end, settles what the cuddle brings:
 * love is used up, the need is solved, tutorials finish and the female spawns the heart. Each
 * partner runs a state of its own. SpawnHeart is reached from the update and from the end of the
 * state, and a flag lets it work only once.
 */
#include "Scripts/Sheep/States/StateCuddling.h"

#include "Engine/Sound/Sound.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/LoveHeartController.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class TutorialHeart;
class TutorialLove;
class TutorialPartnerFemale;
class TutorialPartnerMale;

const ComponentClass<StateCuddling> StateCuddling::registered = StateClass<StateCuddling, TimedState>("StateCuddling");

static bool IsFemale(const FlockSheep& sheep) { return sheep.gender() == FlockSheep::SheepGender::Female; }

void StateCuddling::BeginState(ISheepState*) { PlayWhole(IsFemale(*mFlockSheep) ? Animations::FullLoveFemale : Animations::FullLoveMale); }

void StateCuddling::UpdateState()
{
    static constexpr float kHeartBeforeEnd = 2;                 // seconds
    if (mTimer < kHeartBeforeEnd)
        SpawnHeart();
    TimedState::UpdateState();
}

void StateCuddling::EndState(ISheepState* nextState)
{
    // A cuddle that ends before its last two seconds still has its effect; after a full one this
    // call does nothing.
    SpawnHeart();
    TimedState::EndState(nextState);
}

void StateCuddling::SpawnHeart()
{
    // Sets the flag and reads its old value in one step, so the second caller leaves here.
    if (std::exchange(mSpawnedHeart, true))
        return;
    mFlockSheep->love.setValue(0);
    if (auto* needs = Get<SheepNeedHandler>())
        needs->OnNeedSolved(SheepNeedSolution::Solution::kCuddle);
    const Vector3 checkmark = transform()->position() + Checkmark::OFFSET_SHEEP;
    TutorialSystem::FinishTutorial<TutorialPartnerMale>(0, false, checkmark);
    TutorialSystem::FinishTutorial<TutorialPartnerFemale>(0, false, checkmark);
    TutorialSystem::FinishTutorial<TutorialLove>(0, false, checkmark);
    // Everything above holds for both sexes. The male stops here, otherwise a pair would leave two
    // hearts.
    if (!IsFemale(*mFlockSheep))
        return;

    SceneObject* heart = ObjectPool::Spawn(ObjectPool::ObjectType::kSheepHeart, heartSpawnPosition);
    if (!heart)
        return;
    // While its tutorial is still to be shown, the heart must not remove itself, since the
    // tutorial points at it.
    if (TutorialSystem::GetTutorialState<TutorialHeart>() == Tutorial::TutorialState::kStateAvailable)
    {
        TutorialSystem::ShowTutorial<TutorialHeart>(heart);
        heart->Get<LoveHeartController>()->autoRemove = false;
    }
    Sound::Play("BirthHeartAppears", { .position = heartSpawnPosition });
}
