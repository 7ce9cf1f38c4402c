/*
 * Runs one drawing of water as a routine that follows the bucket's animation and emits the water
 * when the bucket disappears. StartSpawningItems() starts it and mDrawing holds it; a long press
 * or deactivation stops it. The emitted item, the challenge, the lesson and the wear all come
 * after the last wait, so a routine stopped earlier yields none of them.
 */
#include "Scripts/World/ResourceSystem/WellSpawner.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class ChallengeFetchWater;
class TutorialDrinkWater;
class TutorialWell;

const ComponentClass<WellSpawner> WellSpawner::registered = ComponentClass<WellSpawner>("WellSpawner").Base<ItemSpawner>();

void WellSpawner::Start()
{
    ItemSpawner::Start();
    if (auto* press = Get<LongPressable>())
        press->callbackSuccess.Add(this, &WellSpawner::OnLongPress);
}

void WellSpawner::OnDeactivated()
{
    StopRoutine(mDrawing);
    ItemSpawner::OnDeactivated();
}

void WellSpawner::AllowResourceHarvest()
{
    ItemSpawner::AllowResourceHarvest();
    if (TutorialSystem::IsTutorialFinished<TutorialDrinkWater>())       // first the player learns that clouds bring water
        TutorialSystem::ShowTutorial<TutorialWell>(object());
}

void WellSpawner::StartSpawningItems(Vector3)
{
    // While the handle is set, another call starts nothing, so two drawings don't overlap.
    if (!mDrawing)
        mDrawing = StartRoutine(DrawWater());
}

// The animation shows the bucket, and hides it at the moment at which a real one takes its place.
Routine WellSpawner::DrawWater()
{
    const Ref<SceneObject> bucket = object()->FindTagged("AnimatedObject");
    auto* animator = InChildren<Animator>();
    if (!bucket || !animator)
        co_return;
    animator->SetTrigger("GetWater");
    Sound::Play("Well", { .delay = 0.2f, .at = object() });
    // The trigger need not show the bucket in the same frame. Without this first wait the next
    // loop could end at once, and the water would come before the animation.
    while (bucket && !bucket->active())
        co_await NextFrame();
    while (bucket && bucket->active())
        co_await NextFrame();
    // The bucket may be destroyed during a wait; both loops then end, and there is no position
    // left to emit from.
    if (!bucket)
        co_return;

    EmitItem(bucket->transform()->position(), 30);
    const Vector3 place = transform()->position();
    ChallengeController::OnChallengeProgress<ChallengeFetchWater>(place + Vector3::up());
    TutorialSystem::FinishTutorial<TutorialWell>(0, false, place + Checkmark::OFFSET_SHEEP);
    if (auto* wear = Get<DecayHandler>())
        wear->OnObjectUse();
}
