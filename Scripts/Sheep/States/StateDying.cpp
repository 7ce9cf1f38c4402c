/*
 * Takes a sheep out of the game in two phases. BeginState tells everyone at once that it died and
 * blocks its input; the routine Dying then plays the clip, brings in the cloud and finally hands
 * the sheep back to its pool. Meanwhile AfterUpdateState keeps the lying body above the ground.
 */
#include "Scripts/Sheep/States/StateDying.h"

#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/SheepChallengeHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepDied.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/SheepSoundType.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Tutorial/TutorialSystem.h"

const ComponentClass<StateDying> StateDying::registered = StateClass<StateDying>("StateDying");

void StateDying::BeginState(ISheepState*)
{
    TutorialSystem::OnObjectRemoved(object());
    mSheepEventController->Throw("OnSheepDied");
    mSheepStateMachine->SheepDies();
    mFlockSheep->OnSheepDied();
    if (ModularInputHandler* input = mFlockSheep->GetInputHandler())
    {
        // Fingers that hold the sheep let go first; then no new ones may take hold until the
        // routine is through.
        input->ReleaseAllInputs(false);
        input->BlockInput(true);
    }
    if (auto* challenge = Get<SheepChallengeHandler>())
        challenge->RemoveExclamationMark();
    AchievementManager::AddProgress(Achievements::SHEEP_HAPPENS, 1);
    StartRoutine(Dying());
}

// It ends on its back. That lies the higher, the more wool there is.
void StateDying::AfterUpdateState()
{
    SceneObject* body = GetSheepPart<SheepPartBody>();
    if (!body)
        return;
    const float ground = transform()->position().y;
    // Starting from the ground means that the body is only ever lifted, never pulled down. With
    // the ground at 1 and the lowest visible sprite at 0.7, it goes up by 0.3.
    float lowest = ground;
    for (const SpriteRenderer* part : body->AllInChildren<SpriteRenderer>())
        if (part->enabled())
            lowest = std::min(lowest, part->bounds().min().y);
    body->transform()->Translate({ 0, ground - lowest, 0 });
}

Routine StateDying::Dying()
{
    static constexpr float kUntilCloud = 0.2f;                  // of the clip
    // A lamb plays another clip below, but the waits follow this length for it too. With 2 seconds
    // the cloud comes after 0.4 and the sheep goes 1.6 later.
    const float length = Animations::FullSheepDie.GetDuration(100);
    mSheepAnimationController->ForcePlayAnimation(mFlockSheep->IsBaby() ? Animations::FullGotoSleepWool : Animations::FullSheepDie);
    if (mFlockSheep->IsBaby())
        Get<SheepSoundController>()->PlaySound(SheepSoundController::SheepSoundType::kDying);       // not that of going to sleep
    co_await Seconds(kUntilCloud * length);

    ObjectPool& pool = ObjectPool::GetInstance();
    const Color wool = mSheepAnimationController->GetWoolColor();
    Ref<SheepDied> cloud;
    if (SceneObject* object = pool.GetObject(ObjectPool::ObjectType::kSheepDying, 0, false, false, transform()->position()))
    {
        object->transform()->setLocalScale(2 * transform()->localScale());
        cloud = object->Get<SheepDied>();
        // The cloud has the colour of the wool but is fully transparent; RiseToSky gets the opaque
        // colour once the clip is over.
        cloud->SetColor(wool.WithAlpha(0));
    }
    co_await Seconds((1 - kUntilCloud) * length);

    if (cloud)
        cloud->RiseToSky(wool);
    // Undoes the block from BeginState. The object goes back to the pool, and the next sheep made
    // from it must be able to take input.
    if (ModularInputHandler* input = mFlockSheep->GetInputHandler())
        input->BlockInput(false);
    // Lambs and grown sheep have pools of their own, so the age at this moment picks the right
    // one. Pooling comes last, as the routine needs the sheep until then.
    const auto type = mFlockSheep->IsBaby() ? ObjectPool::ObjectType::kSheepBaby : ObjectPool::ObjectType::kSheepAdult;
    pool.PoolObject(object(), type, 0, true);
}
