/*
 * Fades the wool from its present colour to targetColor while a brush effect plays on the sheep.
 * UpdateState first polls for the length of that effect, and the fade begins once it isn't 0. If
 * none turns up within kLongestWait, the state ends as failed, but EndState still applies the full
 * colour and reports challenge progress.
 */
#include "Scripts/Sheep/States/StateChangeColor.h"

#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/ItemEffectController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"

class ChallengeMultiColor;

const ComponentClass<StateChangeColor> StateChangeColor::registered = StateClass<StateChangeColor>("StateChangeColor");

static constexpr float kPaintDuration = 3;                      // seconds
static constexpr float kLongestWait = 1;

void StateChangeColor::BeginState(ISheepState*)
{
    // Every sheep likes it.
    const float mood = std::exchange(mFlockSheep->mood, 100);
    mSheepAnimationController->PlayAnimation(mSheepAnimationController->isBaby() ? Animations::BabyFullColorize : Animations::FullColorize);
    // The mood of 100 lasts only while the clip is started; without this line the sheep would keep
    // it.
    mFlockSheep->mood = mood;
    mStartColor = mSheepAnimationController->GetWoolColorType();
}

void StateChangeColor::EndState(ISheepState*)
{
    // An effect shorter than kPaintDuration stops the fade early: after 2 of 3 seconds it stands
    // at about 0.67. Setting the colour outright closes that gap, and does the same after an
    // abort.
    mSheepAnimationController->SetSheepColor(targetColor, true);
    ChallengeController::OnChallengeProgress<ChallengeMultiColor>(transform()->position() + Checkmark::OFFSET_SHEEP);
    (mDuration > 0 && mTimer >= mDuration ? OnStateSucceded : OnStateFailed)();
}

void StateChangeColor::UpdateState()
{
    // A length of 0 doubles as the mark that no brush has been found yet.
    if (mDuration == 0)
        return WaitForBrush();
    mTimer += Time::DeltaTime();
    mSheepAnimationController->FadeSheepColor(mStartColor, targetColor, mTimer / kPaintDuration, true);
    if (mTimer >= mDuration)
        mSheepStateMachine->EndState();
}

void StateChangeColor::WaitForBrush()
{
    if (const auto* effects = Get<ItemEffectController>())
        mDuration = effects->GetEffectLength(mSheepAnimationController->isBaby() ? "item_brush_baby" : "item_brush_man");
    mWaited += Time::DeltaTime();
    if (mDuration == 0 && mWaited > kLongestWait)
        mSheepStateMachine->EndState();                         // nobody holds one
}
