/*
 * Shows a sheep's wish in a thought bubble and rewards the sheep when that wish is met.
 * DisplayMostUrgentNeed keeps the last wish while it still fits, otherwise has SheepNeedManager
 * draw a new one, and opens the bubble; a routine then moves the bubble along with the head and
 * closes it after four seconds. The wish outlives its bubble: mCurrentNeed stays until
 * OnNeedSolved reports the same solution, a new draw replaces it or OnDeactivated clears it.
 */
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/Needs/SheepNeedManager.h"
#include "Scripts/Sheep/SheepParts/SheepPartHead.h"
#include "Scripts/Sheep/ThoughtBubble.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <algorithm>

class ChallengeSheepWish;
class TutorialLongpressSheep;
class TutorialSheepWish;

const ComponentClass<SheepNeedHandler> SheepNeedHandler::registered = ComponentClass<SheepNeedHandler>("SheepNeedHandler");

void SheepNeedHandler::Created()
{
    mFlockSheep = Get<FlockSheep>();
    const auto* head = object()->InChildren<SheepPartHead>(Inactive::Include);
    // A sheep without a head part uses its own object, so the routine can follow mSheepHead either
    // way.
    mSheepHead = head ? head->object() : object();
}

void SheepNeedHandler::Disabled()
{
    CloseThoughtBubble();
}

// Unlike Disabled this drops the wish too, so a sheep reused from the pool doesn't start with an
// old one.
void SheepNeedHandler::OnDeactivated()
{
    CloseThoughtBubble();
    mCurrentNeed.reset();
}

// ---------------------------------------------------------------- The wish

void SheepNeedHandler::DisplayMostUrgentNeed()
{
    SheepNeedManager* wishes = GlobalGameObjects::SheepNeedManager();
    if (!mFlockSheep || !wishes || mThoughtBubble)
        return;
    // The draw can come back empty; PictureOfWish then looks for another picture, and the bubble
    // opens without a wish to fulfil.
    if (!IsStillWished())
        mCurrentNeed = wishes->SelectSheepNeed(*mFlockSheep);
    CreateThoughtBubble(PictureOfWish());
}

// The need must still be among those the sheep reports, and a need that holds the sheep's
// attention displaces a wish for a different one.
bool SheepNeedHandler::IsStillWished() const
{
    if (!mCurrentNeed)
        return false;
    const std::vector<SheepNeeds> needs = mFlockSheep->GetNeedsByImportance(0);
    const SheepValue* shown = mFlockSheep->attentionValue;
    return std::ranges::count(needs, mCurrentNeed->need) && (!shown || shown->need == mCurrentNeed->need);
}

// A sheep that needs what the player can't give yet at least tells what it lacks.
Sprite* SheepNeedHandler::PictureOfWish() const
{
    if (mCurrentNeed)
        return mCurrentNeed->sprite;
    SheepNeedManager* wishes = GlobalGameObjects::SheepNeedManager();
    const std::optional<SheepNeeds> need = SheepNeedManager::GetMostUrgentNeed(*mFlockSheep);
    return need ? wishes->GetSpriteForNeed(*need) : wishes->GetRandomFallbackIcon();
}

void SheepNeedHandler::OnNeedSolved(SheepNeedSolution::Solution solution)
{
    // Only the solution counts: a wish for kApple isn't met by kBanana, even if both would help
    // against the same need.
    if (mCurrentNeed && mCurrentNeed->solution == solution)
        OnCurrentNeedSolved();
}

void SheepNeedHandler::OnCurrentNeedSolved()
{
    // The need has to be read before the reset below empties mCurrentNeed.
    if (mCurrentNeed->need == SheepNeeds::kPlay)
        mFlockSheep->playValue += PLAY_INCREASE_PER_SOLVED_PLAY_NEED;
    mCurrentNeed.reset();
    mFlockSheep->mood += MOOD_INCREASE_PER_SOLVED_NEED;
    ChallengeController::OnChallengeProgress<ChallengeSheepWish>(transform()->position() + Checkmark::OFFSET_SHEEP);
    if (TutorialSystem::GetTutorialState<TutorialSheepWish>() == Tutorial::TutorialState::kStateHighlight)
        TutorialSystem::FinishTutorial<TutorialSheepWish>();
}

// ---------------------------------------------------------------- Its bubble

// As large as the bubble has room for, but never enlarged.
static void FitPicture(const ThoughtBubble& bubble, const Sprite* sprite)
{
    const SceneObject* thought = bubble.object()->FindNamed("Thought");
    const auto* renderer = thought ? thought->Get<SpriteRenderer>() : nullptr;
    if (!renderer || !renderer->sprite() || !sprite || !bubble.picture())
        return;
    constexpr float kRoom = 0.7f;
    const Vector2 room = renderer->sprite()->size() * kRoom;
    // The tighter side decides. A bubble sprite of 2 x 1 leaves room for 1.4 x 0.7, so a picture
    // of 1 x 1 gets scale 0.7; one of 0.5 x 0.5 would get 1.4 and is held at 1.
    const float scale = std::clamp(std::min(room.x / sprite->size().x, room.y / sprite->size().y), 0.f, 1.f);
    bubble.picture()->transform()->setLocalScale({ scale, scale, scale });
}

void SheepNeedHandler::CreateThoughtBubble(Sprite* sprite)
{
    auto* prefab = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "prefab_thoughtBubbleSheepNeed");
    if (!prefab)
        return;
    mThoughtBubble = Copy(prefab, transform()->position(), Quaternion::Euler(12, 0, 0), Scenes::Named("sheep"))->Get<ThoughtBubble>();
    mThoughtBubble->Init(sprite);
    FitPicture(*mThoughtBubble, sprite);
    mThoughtBubble->Show();
    // Stays in force until CloseThoughtBubble lifts it, so each way of ending the bubble has to go
    // through there.
    mFlockSheep->SetThoughtBubbleForbidden(true);
    mFlockSheep->SetThoughtBubbleVisibilty(false);
    TutorialSystem::FinishTutorial<TutorialLongpressSheep>(0, false, mThoughtBubble->transform()->position());
    StartRoutine(ShowThoughtBubble());
}

Routine SheepNeedHandler::ShowThoughtBubble()
{
    constexpr float kShown = 3;
    constexpr float kGone = 4;
    // Testing mThoughtBubble ends the loop if Disabled or OnDeactivated has closed the bubble
    // meanwhile; the call after the loop then finds nothing to do.
    for (float time = 0; time < kGone && mThoughtBubble; time += Time::DeltaTime())
    {
        mThoughtBubble->SetPosition(mSheepHead->transform()->position());
        mThoughtBubble->SetFlip(transform()->localScale().x < 0);
        const HealthSheepValue& health = mFlockSheep->health;
        // From -50 up the alarm is off. Below that it goes on once health falls between two
        // frames, and stays as it was while health holds or climbs.
        if (health.value() >= SheepValue::LIMIT_LOW)
            mThoughtBubble->SetAlarm(false);
        else if (health.value() < health.valueInLastFrame)
            mThoughtBubble->SetAlarm(true);
        // The last second, from three to four, leaves the bubble time to hide before it is
        // destroyed.
        if (time >= kShown)
            mThoughtBubble->Hide();
        co_await NextFrame();
    }
    CloseThoughtBubble();
}

// However it ends: the sheep may show its needs again.
void SheepNeedHandler::CloseThoughtBubble()
{
    if (!mThoughtBubble)
        return;
    Destroy(mThoughtBubble->object());
    mThoughtBubble = nullptr;
    if (mFlockSheep)
        mFlockSheep->SetThoughtBubbleForbidden(false);
}
