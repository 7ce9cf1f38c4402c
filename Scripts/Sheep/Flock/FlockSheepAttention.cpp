// The need that a sheep shows in its thought bubble.
#include "Engine/Core/Random.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/Needs/SheepNeedManager.h"
#include "Scripts/Sheep/States/ISheepState.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/ThoughtBubble.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <algorithm>

// Both tutorials serve only as template arguments below, so the bare declarations are enough here.
class TutorialLongpressSheep;
class TutorialLove;

// Expects the sheep's most urgent value. A refused request leaves hasAttentionSlot false, so the
// next call simply asks again.
void FlockSheep::StepAttention(SheepValue& worst)
{
    // What it may die of has its lesson while it can still be saved, whatever else it shows.
    if (heat.isFreezing() && !mSheepIsAboutToDie)
        TutorialSystem::ShowTutorial(heat.tutorialType(), object());
    if (poison.isPoisoned() && !mSheepIsAboutToDie)
        TutorialSystem::ShowTutorial(poison.tutorialType(), object());
    if (mThoughtBubbleProhibited || worst.value() >= SheepValue::LIMIT_LOW || worst.hasAttentionSlot)
        return;
    // A need between LIMIT_VERY_LOW and LIMIT_LOW waits while another one holds the bubble. Below
    // LIMIT_VERY_LOW it asks even then.
    if (worst.value() < SheepValue::LIMIT_VERY_LOW || !attentionValue)
        RequestAttentionSlot(worst);
}

void FlockSheep::RequestAttentionSlot(SheepValue& value)
{
    // A very low value, or one that is costing health right now, asks the flock with force.
    const bool force = value.value() < SheepValue::LIMIT_VERY_LOW || value.healthChange < 0;
    // Without a flock manager there is no slot, and so no bubble and no tutorial either.
    value.hasAttentionSlot = mFlockManager && mFlockManager->RequestSlot(*this, force);
    if (!value.hasAttentionSlot)
        return;
    attentionValue = &value;
    CreateThoughtBubble(value);

    if (const ClassInfo tutorial = value.tutorialType())
        TutorialSystem::ShowTutorial(tutorial, object());
    // The long press has its lesson only once TutorialLove is finished, and never for love or
    // energy.
    if (value.need != Needs::kLove && value.need != Needs::kEnergy && TutorialSystem::IsTutorialFinished<TutorialLove>())
        TutorialSystem::ShowTutorial<TutorialLongpressSheep>(object());
}

// Takes null as well: the slot is then given back and the bubble destroyed, but nothing is
// rewarded.
void FlockSheep::ReleaseAttentionSlot(SheepValue* value)
{
    if (mFlockManager)
        mFlockManager->ReleaseSlot(*this);
    if (value)
    {
        value->hasAttentionSlot = false;
        // Only a value that is higher than in the last frame counts as resolved. A rise from 20 to
        // 60 adds 25 to the mood, and 15 to the health if that is below LIMIT_VERY_LOW. A need
        // that loses its slot without rising earns nothing.
        if (value->value() > value->valueInLastFrame)
        {
            if (health.value() < SheepValue::LIMIT_VERY_LOW)
                health += HEALTH_BONUS_NEEDRESOLVED;
            mood += MOOD_BONUS_NEEDRESOLVED;
        }
    }
    attentionValue = nullptr;
    DestroyThoughtBubble();
}

void FlockSheep::SetThoughtBubbleVisibilty(bool visible)
{
    // Nothing is hidden here. The shortened timer lets ShowThoughtBubble do it: 8 seconds left
    // become 0.5, while 0.2 stay 0.2. Allowing it again leaves the timer alone, so a hidden bubble
    // returns when its present wait is over.
    mThoughtBubbleAllowed = visible;
    if (!visible)
        mThoughtBubbleTimer = std::min(mThoughtBubbleTimer, 0.5f);
}

void FlockSheep::SetThoughtBubbleForbidden(bool isForbidden)
{
    // While this is set, StepAttention asks for no slot. Lifting it creates no bubble by itself;
    // that is left to the next StepAttention.
    mThoughtBubbleProhibited = isForbidden;
    if (attentionValue)
        ReleaseAttentionSlot(attentionValue);
}

SceneObject* FlockSheep::thought() const
{
    const auto* wishes = Get<SheepNeedHandler>();
    // The sheep's own need goes before a wish of the SheepNeedHandler; with neither of them the
    // result is null.
    const ThoughtBubble* bubble = mThoughtBubble || !wishes ? mThoughtBubble.get() : wishes->thoughtBubble();
    return bubble ? bubble->object() : nullptr;
}

void FlockSheep::CreateThoughtBubble(SheepValue& value)
{
    auto* prefab = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "prefab_thoughtBubble");
    if (!prefab)
        return;
    SceneObject* bubble = Copy(prefab, transform()->position(), Quaternion::Euler(12, 0, 0), Scenes::Named("sheep"));
    mThoughtBubble = bubble->Get<ThoughtBubble>();
    const SheepNeedManager* needs = GlobalGameObjects::SheepNeedManager();
    mThoughtBubble->Init(needs ? needs->GetSpriteForNeed(value.need) : nullptr);
    const ISheepState* state = mStateMachine ? mStateMachine->GetCurrentState() : nullptr;
    mThoughtBubbleAllowed = !state || state->AllowThoughtBubble();         // a wish may have hidden the last one
    if (mThoughtBubbleAllowed)
        mThoughtBubble->Show();
    // A visible bubble stays for 10 seconds at first. A hidden one is looked at again after 2.
    mThoughtBubbleTimer = mThoughtBubbleAllowed ? 10 : 2;
    // Must come after mThoughtBubble is set, as the routine remembers that bubble and ends once it
    // is no longer the current one.
    StartRoutine(ShowThoughtBubble());
}

void FlockSheep::DestroyThoughtBubble()
{
    if (mThoughtBubble)
        Destroy(mThoughtBubble->object());
    // Clearing it also ends the running ShowThoughtBubble.
    mThoughtBubble = nullptr;
}

// Comes and goes, so that the needs of a flock aren't a wall; a need that kills stays.
Routine FlockSheep::ShowThoughtBubble()
{
    const Ref<ThoughtBubble> bubble = mThoughtBubble;
    // The alarm is kept across frames: once raised it lasts as long as this bubble, even if the
    // health recovers.
    for (bool alarm = false; bubble && bubble == mThoughtBubble; co_await NextFrame())
    {
        const Transform* head = mSheepPartHead ? mSheepPartHead->transform() : transform();
        // Position and flip are copied from the sheep in each frame, so the bubble follows the
        // head and turns with it.
        bubble->SetPosition(head->position() - Vector3(0, 0, 0.01f));
        bubble->SetFlip(transform()->localScale().x < 0);
        if (attentionValue && attentionValue->healthChange < 0 && health.value() <= SheepValue::LIMIT_LOW)
            bubble->SetAlarm(alarm = true);

        mThoughtBubbleTimer -= Time::DeltaTime();
        if (mThoughtBubbleTimer > 0)
            continue;
        // Holds when neither branch below applies: a hidden bubble that isn't allowed, or a
        // visible one with an alarm, is checked again in 2 seconds.
        mThoughtBubbleTimer = 2;
        if (!bubble->IsVisible() && mThoughtBubbleAllowed)
        {
            bubble->Show();
            mThoughtBubbleTimer = 10;
        }
        else if (bubble->IsVisible() && !alarm)
        {
            bubble->Hide();
            // The random pause lets bubbles that appeared together drift apart.
            mThoughtBubbleTimer = Random::Float(15, 20);
        }
    }
}
