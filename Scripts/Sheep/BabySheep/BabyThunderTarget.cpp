/*
 * Handles lightning that strikes a lamb: the strike is reported as an interruption, may make the
 * lamb dodge, and warms it. One strike can advance two challenges, both marked at the same spot.
 */
#include "Scripts/Sheep/BabySheep/BabyThunderTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Clouds/Thunder.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepThunderTarget.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateAvoidFlash.h"
#include "Scripts/Sheep/States/StateUserInputLook.h"

class ChallengeBabyLightning;
class ChallengeFreezingLightning;

const ComponentClass<BabyThunderTarget> BabyThunderTarget::registered =
    ComponentClass<BabyThunderTarget>("BabyThunderTarget").Base<ThunderTarget>();

void BabyThunderTarget::HitByThunder(int)
{
    const Vector3 mark = transform()->position() + Checkmark::OFFSET_SHEEP;
    SheepThunderTarget::ReportInterruption(*object());
    auto* states = Get<SheepStateMachine>();
    // A lamb that the player is handling keeps its state and doesn't count for
    // ChallengeBabyLightning.
    if (!Get<ModularInputHandler>()->HasUserInput() && !states->Is<StateUserInputLook>())
    {
        states->Force<StateAvoidFlash>();
        ChallengeController::OnChallengeProgress<ChallengeBabyLightning>(mark);
    }
    auto* lamb = Get<FlockSheep>();
    // The heat is compared before the strike adds its own; the other way round, the lightning
    // could lift a freezing lamb over the limit and the challenge would miss it.
    if (lamb->heat.value() < SheepValue::LIMIT_LOW)
        ChallengeController::OnChallengeProgress<ChallengeFreezingLightning>(mark);
    lamb->heat += Cloud::Thunder::HEAT;
}
