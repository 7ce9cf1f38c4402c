/*
 * Takes the fleece off in step with a scissors clip and drops one piece of wool for each size
 * lost. The first UpdateState starts the clip and sets the time of the first cut; later ones
 * advance mTimer, cut when mNextStep is reached and end the state with the clip. ShearWool does
 * the cutting for both UpdateState and EndState, and the latter forces off whatever is left. The
 * cut that removes the last wool also reports to the challenge and the sheep's needs.
 */
#include "Scripts/Sheep/States/StateShearWool.h"

#include "Engine/Core/Time.h"
#include "Scripts/Adventures/Adventure.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/ResourceInputHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Sheep/ItemEffectController.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Shop/NoItem.h"

class ChallengeAdventureMapSanta;
class ChallengeShearAllSheep;

const ComponentClass<StateShearWool> StateShearWool::registered = StateClass<StateShearWool>("StateShearWool");

static constexpr const char* kScissors = "item_scissors";
static constexpr int kWoolOfOneCut = 3;                         // sizes
// A clip of 2 seconds cuts a thick fleece at 0.8 and again at 1.6 seconds, a thinner one at 1.6.
static constexpr float kFirstCut = 0.4f;                        // of the clip; only for a thick fleece
static constexpr float kLastCut = 0.8f;

void StateShearWool::BeginState(ISheepState*)
{
    mWoolSizeController = Get<WoolSizeController>();
    mEffects = Get<ItemEffectController>();
    mSheepAnimationController->PlayAnimation(Animations::BodyIdleSeparated);
}

void StateShearWool::EndState(ISheepState*)
{
    // Does nothing after a full shearing; if the state is broken off, the rest comes off at once.
    ShearWool(true);
    AchievementManager::AddProgress(Achievements::SHEAR_LEADER, 1);
    (mDuration > 0 && mTimer >= mDuration ? OnStateSucceded : OnStateFailed)();
}

void StateShearWool::UpdateState()
{
    // Zero means that the clip hasn't started, so mTimer begins to count on a later update.
    if (mDuration == 0)
        return TakeScissors();
    mTimer += Time::DeltaTime();
    if (mTimer >= mNextStep)
        ShearWool(false);
    if (mTimer >= mDuration)
        mSheepStateMachine->EndState();
}

void StateShearWool::TakeScissors()
{
    if (!mEffects)
        return mSheepStateMachine->EndState();                  // nothing to see: at once
    mEffects->PlayItemEffect(kScissors, { 0, 0, -0.05f }, WoolSizeController::WoolPart::kPartBody, mSheepAnimationController->GetWoolColor(),
        { "fx2_sprite", "fx3_sprite", "fx4_sprite", "fx5_sprite" });
    mDuration = mEffects->GetEffectLength(kScissors);
    const bool isThick = mWoolSizeController->GetWoolSize() > WoolSizeController::WoolSize::kSizeMedium;
    mNextStep = mDuration * (isThick ? kFirstCut : kLastCut);
}

void StateShearWool::ShearWool(bool forceShearAll)
{
    const int size = static_cast<int>(mWoolSizeController->GetWoolSize());
    // After the last cut mNextStep lies in the past, so UpdateState keeps calling until the clip
    // ends; this stops repeated reports.
    if (size == 0)
        return;
    const int cuts = forceShearAll ? size : std::min(size, kWoolOfOneCut);
    for (int i = 0; i < cuts; ++i)
    {
        mWoolSizeController->DecreaseWoolsize(false);
        DropWool();
    }
    ReportCut(transform()->position());
    // Here size is still the one before the cut. At 5, an unforced cut takes 3 and books the next;
    // that one takes 2 and reports the sheep shorn.
    if (cuts < size)
        mNextStep = mDuration * kLastCut;
    else
        ReportShorn();
}

// The wool is collected without a tap.
void StateShearWool::DropWool() const
{
    SceneObject* wool =
        ObjectPool::Spawn(ObjectPool::ObjectType::kDefaultResourceWool, transform()->position());
    if (auto* resource = wool ? wool->Get<ResourceInputHandler>() : nullptr)
        resource->autoCollectTimer = 0.1f;
}

void StateShearWool::ReportCut(Vector3 position)
{
    if (!ChallengeController::GetChallenge<ChallengeAdventureMapSanta>())
        return;
    ChallengeController::OnChallengeProgress<ChallengeAdventureMapSanta>(position + Checkmark::OFFSET_SHEEP);
    // The challenge was there a moment ago, so if it is gone now, this cut completed it and the
    // map piece appears.
    if (!ChallengeController::GetChallenge<ChallengeAdventureMapSanta>())
        Adventure::SpawnMapPiece(position);
}

void StateShearWool::ReportShorn() const
{
    ChallengeController::OnChallengeProgress<ChallengeShearAllSheep>(1, true, NO_ITEM,
        transform()->position() + Checkmark::OFFSET_SHEEP);
    if (auto* needs = Get<SheepNeedHandler>())
        needs->OnNeedSolved(SheepNeedSolution::Solution::kScissors);
}
