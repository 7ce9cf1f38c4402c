// The first lesson of a new game: a hungry sheep wants to be put down beside some grass.
#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Items/ConsumablesSpawnManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Tutorial/TutorialSystem.h"

// Picks the hungriest sheep as target, explains eating in a row of bubbles and a board, and then
// spawns grass for it. SpawnGrass moves the highlight from the sheep to the grass and scrolls the
// camera if the two aren't both well in view. It runs again whenever the highlight is lost, so the
// lesson can go on with new grass. Solving it enqueues the turning lesson.
class TutorialTurnSheep;

class TutorialFeedSheep : public Tutorial
{
public:
    SceneObject* FindTarget() override;
    bool OnStart() override;
    void OnSolved() override;
    void OnHighlightLost() override { SpawnGrass(); }

private:
    void SpawnGrass();
};

static const PlainClass<TutorialFeedSheep> registered = PlainClass<TutorialFeedSheep>("TutorialFeedSheep").Base<Tutorial>().Rank(1).NamedInSaves();

// The hungriest one.
SceneObject* TutorialFeedSheep::FindTarget()
{
    // Empty references are passed over, and an empty flock gives null. Of equals the first stays:
    // with food at 40, 25 and 25 it's the second sheep.
    const FlockSheep* hungriest = nullptr;
    if (const FlockManager* flock = GlobalGameObjects::FlockManager())
        for (const Ref<FlockSheep>& sheep : flock->mSheeps)
            if (sheep && (!hungriest || sheep->food.value() < hungriest->food.value()))
                hungriest = sheep;
    return hungriest ? hungriest->object() : nullptr;
}

bool TutorialFeedSheep::OnStart()
{
    // The base comes first: if it refuses, nothing is queued and mTarget isn't read.
    if (!Tutorial::OnStart())
        return false;
    Hint("T_HINT_EAT");
    InitHighlight("T_TUTORIAL_FLOWERS_01", Direction::kDown, 1);
    const auto* sheep = mTarget->Get<FlockSheep>();
    Arrow("T_TUTORIAL_POKE_SHEEP_01");
    // The sheep's name is itself a text key, so it's translated before it goes into the sentence.
    Bubble(kzutil::Language::GetStringWithParams("T_TUTORIAL_EAT_01", { { "name", kzutil::Language::Get(sheep ? sheep->Name() : "") } }));
    Bubble("T_TUTORIAL_EAT_02");
    Bubble("T_TUTORIAL_EAT_03");
    Board("T_TUTORIAL_EAT_04", "tut_feed_sheep", 3).Then([this] { SpawnGrass(); });
    return true;
}

// Not too near, but where the player sees both: only the grass has an arrow that would lead to it.
void TutorialFeedSheep::SpawnGrass()
{
    ConsumablesSpawnManager* plants = GlobalGameObjects::ConsumablesSpawnManager();
    const SceneObject* sheep = mTarget;
    // Without plants, a sheep or a free result, the highlight and the camera stay as they are.
    SceneObject* grass = plants && sheep ? plants->SpawnAtRandomPosition(plants->grass, 6, sheep, true) : nullptr;
    if (!grass)
        return;
    SetHightlight(grass);
    const Camera& camera = *Camera::Game();
    const float width = static_cast<float>(camera.pixelWidth());
    // Only the sideways position counts, with a tenth of the width kept free at each edge: at 1000
    // pixels, x has to lie between 100 and 900.
    const auto isInView = [&](const SceneObject* thing) {
        const float x = camera.WorldToScreen(thing->transform()->position()).x;
        return x > 0.1f * width && x < 0.9f * width;
    };
    if (isInView(sheep) && isInView(grass))
        return;
    // Halfway between both: with the sheep at x = 2 and the grass at x = 8, the camera aims at 5
    // and puts it in the middle of the screen's width.
    const Vector3 between = (sheep->transform()->position() + grass->transform()->position()) / 2;
    GlobalGameObjects::CameraController()->ScrollToPoint(between, { width / 2, 0 }, 1);
}

void TutorialFeedSheep::OnSolved()
{
    Tutorial::OnSolved();
    TutorialSystem::EnqueueTutorial<TutorialTurnSheep>();
}
