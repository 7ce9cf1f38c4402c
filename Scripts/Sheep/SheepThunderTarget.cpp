/*
 * Carries out a lightning strike on a sheep. The LightningController, where there is one, hears of
 * every strike; the effects follow only if the current state can be flashed and the player isn't
 * busy with the sheep. Then some wool burns off, an interrupted sleep or meeting is reported,
 * StateFlashed takes over and the sheep's values change.
 */
#include "Scripts/Sheep/SheepThunderTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Clouds/Thunder.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/AI/PlanInteraction.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/LightningController.h"
#include "Scripts/Sheep/SheepRainTarget.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateFlashed.h"
#include "Scripts/Sheep/States/StateShearWool.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class ChallengeFreezingLightning;
class ChallengeInterruptTalk;
class ChallengeShearAllSheep;
class ChallengeSleepLightning;
class TutorialWool;

using Cloud::Thunder;

const ComponentClass<SheepThunderTarget> SheepThunderTarget::registered =
    ComponentClass<SheepThunderTarget>("SheepThunderTarget").Base<ThunderTarget>();

void SheepThunderTarget::HitByThunder(int identifier)
{
    if (LightningController* lightning = GlobalGameObjects::LightningController())
    {
        lightning->InformSheepStrike(identifier);
        // The delay runs on the controller and the lambda copies only its pointer and the
        // identifier, nothing of the sheep. It's set up before the check below, so a strike
        // without effect gets its end reported too.
        lightning->CallLater("StrikeEnd", LightningController::TIME_FLASHED, [=] { lightning->InformSheepStrikeEnd(identifier); });
    }
    auto* states = Get<SheepStateMachine>();
    const bool isFree = !states->GetCurrentState() || states->GetCurrentState()->CanBeFlashed();
    if (!isFree || Get<ModularInputHandler>()->HasUserInput())
        return;
    BurnWool();
    // Has to come before StateFlashed is forced: it looks at the current state, and a sleeping
    // sheep would no longer be found asleep.
    ReportInterruption(*object());
    states->Force<StateFlashed>();
    Sound::Play("LightningHit", { .position = transform()->position() });
    InvokeDamage();
}

void SheepThunderTarget::BurnWool() const
{
    // Without wool nothing burns, and neither the tutorial nor a challenge moves on.
    auto* wool = Get<WoolSizeController>();
    if (!wool || wool->GetWoolSize() == WoolSizeController::WoolSize::kSizeNone)
        return;
    const Vector3 mark = transform()->position() + Checkmark::OFFSET_SHEEP;
    TutorialSystem::FinishTutorial<TutorialWool>(0, false, mark);
    wool->DecreaseWoolsize(false);
    StateShearWool::ReportCut(transform()->position());
    // The size is read again after the decrease, so only the strike that takes the last of the
    // wool counts here.
    if (wool->GetWoolSize() == WoolSizeController::WoolSize::kSizeNone)
        ChallengeController::OnChallengeProgress<ChallengeShearAllSheep>(mark);
    ObjectPool::Spawn(ObjectPool::ObjectType::kDefaultResourceWool, Get<Collider>()->bounds().center);
}

void SheepThunderTarget::ReportInterruption(const SceneObject& sheep)
{
    const Vector3 mark = sheep.transform()->position() + Checkmark::OFFSET_SHEEP;
    const auto* meeting = sheep.Get<PlanInteraction>();
    // Sleep is asked first, so one strike moves at most one of the two challenges on.
    if (sheep.Get<SheepStateMachine>()->Is<StateSleeping>())
        ChallengeController::OnChallengeProgress<ChallengeSleepLightning>(mark);
    else if (meeting && meeting->interacting)
        ChallengeController::OnChallengeProgress<ChallengeInterruptTalk>(mark);
}

void SheepThunderTarget::InvokeDamage() const
{
    static constexpr float kSaved = -45;                        // the health of one that lightning saves from the cold
    auto* sheep = Get<FlockSheep>();
    if (!sheep)
        return;
    sheep->health -= Thunder::DAMAGE;
    sheep->energy += Thunder::ENERGY;
    sheep->mood -= Thunder::MOOD;
    if (auto* rain = Get<SheepRainTarget>())
        rain->setRainAmount(0);
    // The cold is judged before the warmth of the strike is added at the end. Added first, it
    // could lift the sheep over the limit and the challenge would miss it.
    if (sheep->heat.value() < SheepValue::LIMIT_LOW && ChallengeController::GetChallenge<ChallengeFreezingLightning>())
    {
        ChallengeController::OnChallengeProgress<ChallengeFreezingLightning>(1, true, NO_ITEM,
            transform()->position() + Vector3(0, 1, 0));
        // The damage is already taken off here. Health that is now under LIMIT_VERY_LOW becomes
        // -45 however low it was; any other stays as the strike left it.
        if (sheep->health.value() < SheepValue::LIMIT_VERY_LOW)
            sheep->health.setValue(kSaved);
        // Adds back the amount of mood taken above.
        sheep->mood += Thunder::MOOD;
    }
    sheep->heat += Thunder::HEAT;
}
