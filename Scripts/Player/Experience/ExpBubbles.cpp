/*
 * Carries earned experience to the level bar as flying bubbles and credits it when they land.
 * Spawn splits an amount over pooled objects and has Init give each a random flight. Update then
 * moves the bubble from its start to the bar, and Arrive returns it to the pool and pays out its
 * share, so the player's total lags behind by whatever is still in the air. All bubbles share one
 * static target; the rest of a flight is saved with its bubble, and OnLoad brings loaded values
 * back into range.
 */
#include "Scripts/Player/Experience/ExpBubbles.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Player/PlayerStats.h"

#include <cmath>

// targetPosition is not listed, because a running bubble works it out anew on each Update.
const ComponentClass<ExpBubbles> ExpBubbles::registered = ComponentClass<ExpBubbles>("ExpBubbles")
    .Interface<ISavegameSerializeable>()
    .SavedField("startingPosition", &ExpBubbles::startingPosition)
    .SavedField("timer", &ExpBubbles::timer)
    .SavedField("duration", &ExpBubbles::duration)
    .SavedField("amplitude", &ExpBubbles::amplitude)
    .SavedField("waves", &ExpBubbles::waves)
    .SavedField("offset", &ExpBubbles::offset)
    .SavedField("expValue", &ExpBubbles::expValue);

Vector3 ExpBubbles::targetPosition;

static constexpr ObjectPool::ObjectType kType = ObjectPool::ObjectType::kDefaultExpBubble;
static constexpr float kShortestFlight = 1;             // seconds
static constexpr float kLongestFlight = 1.5f;
static constexpr int kMostExperience = 1'000'000;       // in one bubble

void ExpBubbles::Spawn(int amount, Vector3 position)
{
    const auto spawn = [position](int exp) {
        if (SceneObject* bubble = ObjectPool::Spawn(kType))
            bubble->Get<ExpBubbles>()->Init(position, exp);
    };
    // One bubble of the limit is kept for the remainder. With a limit of 20, 30 points become 19
    // bubbles of 1 and one of 11, while 5 points become five bubbles of 1. A limit of 0 makes this
    // -1, hence the max with 0 below.
    const int single = std::min(amount, Config::MaxResourceInstancesAtOnce() - 1);
    for (int i = 0; i < single; ++i)
        spawn(1);
    if (amount > std::max(single, 0))
        spawn(amount - std::max(single, 0));
}

void ExpBubbles::Init(Vector3 position, int exp)
{
    // A pooled object may still hold the values of its last flight, so each saved field is set
    // here.
    timer = 0;
    amplitude = Random::Float(0.5f, 0.75f);
    waves = Random::Float(2, 3);
    offset = Random::Float(0, Maths::kPi);
    duration = Random::Float(kShortestFlight, kLongestFlight);
    expValue = exp;
    startingPosition = position;
    transform()->setPosition(position);
}

// A damaged one must arrive as well: no level comes while one is flying.
void ExpBubbles::OnLoad(const AttributeKinds&)
{
    // Update divides by duration, so it must not be 0. The comparison is false for NaN too, which
    // then ends at the shortest flight; timer below works the same way.
    duration = duration > kShortestFlight ? std::min(duration, kLongestFlight) : kShortestFlight;
    expValue = Clamp(expValue, 0, kMostExperience);
    timer = timer > 0 ? timer : 0;
}

// In the pasture's world, right behind the bubble on the bar.
Vector3 ExpBubbles::GetTargetPosition()
{
    constexpr float kDistance = 13;
    const ExperienceDisplay* bar = GlobalGameObjects::ExperienceDisplay();
    const Camera* interface = GlobalGameObjects::UICamera();
    const Camera* game = Camera::Game();
    // Without the bar or one of the cameras, bubbles head for the last place that was found.
    if (!bar || !interface || !game)
        return targetPosition;
    return game->ScreenToWorld(interface->WorldToScreen(bar->GetBubblePosition()) + Vector3(0, 0, kDistance));
}

void ExpBubbles::Update()
{
    if (Time::Scale() <= 0)
        return;
    targetPosition = GetTargetPosition();
    timer += Time::DeltaTime() / duration;

    // It swings across its way, less and less.
    const Vector3 way = targetPosition - transform()->position();
    // At right angles to the way: for a way straight up atan2 gives pi/2, across becomes 0 and the
    // bubble swings along x. The factor 1 - timer in the next line lets the swing fade to 0 at the
    // target.
    const float across = std::atan2(way.y, way.x) - Maths::kPi / 2;
    const float side = (1 - timer) * amplitude * std::sin(offset + timer * Maths::kPi * waves);
    transform()->setPosition(Lerp(startingPosition, targetPosition, timer) + Vector3(std::cos(across), std::sin(across)) * side);
    if (timer >= 1)
        Arrive();
}

// Away first: the last one brings the level.
void ExpBubbles::Arrive()
{
    ObjectPool::GetInstance().PoolObject(object(), kType, 0, true);
    Sound::Play("ExpBubbleDestroy", { .position = Vector3::zero() });
    if (PlayerStats* player = GlobalGameObjects::PlayerStats())
        player->SetExperience(player->Experience() + expValue);
}
