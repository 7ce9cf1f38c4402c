/*
 * Lets one plant grow out of a puddle after a wait. Start and Reset begin the wait, SpawnAfter
 * checks at its end whether spawning is still permitted, and SpawnObject chooses between flower
 * and grass and shrinks the puddle. The flag mCanSpawnObjects connects them: ForbidSpawn or an
 * earlier SpawnObject makes a running wait end without effect.
 */
#include "Scripts/Consumable/PuddleController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"
#include "Scripts/World/WorldGenerator.h"

// These types serve here only as template arguments that select a challenge or tutorial, so a
// declaration is enough.
class ChallengeGrowFlowers;
class ChallengeGrowGrass;
class TutorialPuddlesSmall;

const ComponentClass<PuddleController> PuddleController::registered = ComponentClass<PuddleController>("PuddleController")
    .Interface<IResetable>()
    .Field("minTimeToSpawnObject", &PuddleController::minTimeToSpawnObject)
    .Field("maxTimeToSpawnObject", &PuddleController::maxTimeToSpawnObject)
    .Field("tutorialTimeToSpawnObject", &PuddleController::tutorialTimeToSpawnObject)
    .Field("flowerSpawnProbability", &PuddleController::flowerSpawnProbability);

void PuddleController::Start() { StartRoutine(SpawnAfter(TimeToSpawn())); }

void PuddleController::Reset()
{
    mCanSpawnObjects = true;
    // Ends the old wait first; otherwise two would run and the earlier one could spawn too soon.
    StopAllRoutines();
    StartRoutine(SpawnAfter(TimeToSpawn()));
}

float PuddleController::TimeToSpawn() const
{
    // Decided once, when the wait begins: by default 4 seconds in the tutorial, otherwise 20 to
    // 40. A tutorial that ends meanwhile doesn't change a running wait.
    return TutorialSystem::IsTutorialActive<TutorialPuddlesSmall>() ? tutorialTimeToSpawnObject : Random::Float(minTimeToSpawnObject, maxTimeToSpawnObject);
}

Routine PuddleController::SpawnAfter(float seconds)
{
    co_await Seconds(seconds);
    if (mCanSpawnObjects)
        SpawnObject();
}

void PuddleController::SpawnObject()
{
    // With the default 0.3, a draw of 0.2 gives a flower, but only after the tutorial is finished;
    // until then it is grass, which the tutorial waits for.
    if (Random::Value() < flowerSpawnProbability && TutorialSystem::IsTutorialFinished<TutorialPuddlesSmall>())
        SpawnFlower();
    else
        SpawnGrass();
    // SpawnObject can also be called from outside, and this keeps the waiting routine from adding
    // a second plant.
    mCanSpawnObjects = false;
    if (auto* puddle = Get<PuddleMeshGenerator>())
        puddle->Shrink();
}

void PuddleController::SpawnFlower()
{
    WorldGenerator* ground = GlobalGameObjects::WorldGenerator();
    const Vector3 position = transform()->position();
    // The plant stands on the ground at the puddle's x and z. The challenge advances only if it
    // really came up.
    if (ground && ground->SpawnFlower({ position.x, ground->GetGroundHeight(position), position.z }, false))
        ChallengeController::OnChallengeProgress<ChallengeGrowFlowers>(position + Vector3::up());
}

void PuddleController::SpawnGrass()
{
    // Finished before the attempt, so the tutorial ends even if no grass can be placed.
    TutorialSystem::FinishTutorial<TutorialPuddlesSmall>(0, false, {});
    WorldGenerator* ground = GlobalGameObjects::WorldGenerator();
    const Vector3 position = transform()->position();
    if (ground && ground->SpawnGrass({ position.x, ground->GetGroundHeight(position), position.z }, false))
        ChallengeController::OnChallengeProgress<ChallengeGrowGrass>(position + Checkmark::OFFSET_PLANT);
}
