/*
 * Lets a star rise from where it came out and float there until it is collected.
 * PlayOnHitAnimation then splits the work: a newly spawned plain star flies to the counter, while
 * this one bursts and returns to the pool. mStartPosition, not the floating place, is what the
 * saved game gets, so that a loaded star doesn't start its rise from the height it had already
 * reached.
 */
#include "Scripts/Interact/InputHandlers/CollectableObjects/HappyStarInputHandler.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/WorldConstraints.h"

const ComponentClass<HappyStarInputHandler> HappyStarInputHandler::registered = ComponentClass<HappyStarInputHandler>("HappyStarInputHandler")
    .Base<ResourceInputHandler>()
    .Interface<IResetable>();

void HappyStarInputHandler::OnActivated()
{
    ResourceInputHandler::OnActivated();
    StartRoutine(Rise());
}

void HappyStarInputHandler::Reset()
{
    if (auto* animator = InChildren<Animator>())
        animator->Play("happyStarIdle");
}

// From a balloon it would leave the screen. With a full storage it has to wait where the player can tap it.
static Vector3 KeepInSight(Vector3 place)
{
    constexpr float kHighest = 0.8f;                            // of the screen's height, below the bar of experience
    const Camera* camera = Camera::Game();
    // Without a camera this stays zero and passes the test below, so the camera is there when the
    // last line uses it. On a screen 1000 pixels high, a star at 950 comes down to 800 and keeps
    // its x and depth.
    Vector3 seen = camera ? camera->WorldToScreen(place) : Vector3();
    const float highest = kHighest * static_cast<float>(Screen::Height());
    if (seen.y <= highest)
        return place;
    seen.y = highest;
    return camera->ScreenToWorld(seen);
}

Routine HappyStarInputHandler::Rise()
{
    // Set before the wait, too: a game saved meanwhile would otherwise get the place of an earlier
    // use.
    mStartPosition = transform()->position();
    // A saved one is put into its place first, and the land that the player has bought counts only when all is loaded.
    const Ref<SaveGameManager> saves = GlobalGameObjects::SaveGameManager();
    // At least one frame passes even when everything is loaded, so a position set right after the
    // activation still counts.
    do
        co_await NextFrame();
    while (saves && !saves->FinishedLoading());
    mStartPosition = transform()->position();
    Vector3 end = mStartPosition;
    // From a height of 0.2 it ends between 2.25 and 2.75, from 3 between 3.75 and 4.25.
    end.y = std::max(end.y, 1.5f) + Random::Float(0.75f, 1.25f);
    if (const WorldConstraints* world = GlobalGameObjects::WorldConstraints())
        end.x = Clamp(end.x, world->worldMin.x + 1, world->worldMax.x - 1);
    end = KeepInSight(end);
    // Being collected ends the rise at once, so the star bursts where it was touched. The sine
    // slows it towards the top: after half a second about 71 percent of the way is done.
    for (float time = 0; time < 1 && !isCollected(); co_await NextFrame())
    {
        time += Time::DeltaTime();
        transform()->setPosition(Lerp(mStartPosition, end, std::sin(Clamp01(time) * Maths::kPi / 2)));
    }
}

void HappyStarInputHandler::PlayOnHitAnimation()
{
    SceneObject* carrier = ObjectPool::Spawn(ObjectPool::ObjectType::kDefaultResourceStar);
    auto* star = carrier ? carrier->Get<ResourceInputHandler>() : nullptr;
    // With no plain star to send, this one flies to the counter itself and there is no burst.
    if (!star)
        return FlyToCounter();
    auto* handler = Get<InputHandler>();
    const float half = handler ? handler->colliderSize().y / 2 : 0;
    // The plain star sets out half the collider's height below this one's position.
    carrier->transform()->setPosition(transform()->position() - Vector3(0, half, 0));
    star->FlyToCounter();
    if (auto* mark = Get<SaveGameObjectPool>())
        mark->save = false;                                     // the plain star is what counts now

    const StateHandler* game = GlobalGameObjects::StateHandler();
    ResourceDisplay* display = GlobalGameObjects::ResourceDisplay();
    if (display && game && game->GetState() == StateHandler::State::Game)
        display->ShowResource(resourceType);
    Sound::Play("HappyStarCollect", { .position = transform()->position() });
    StartRoutine(Burst());
}

Routine HappyStarInputHandler::Burst()
{
    // Without an animator there is nothing to wait for, and the star goes back to the pool at
    // once.
    if (auto* animator = InChildren<Animator>())
    {
        animator->Play("happyStarDestroy");
        co_await EndOfFrame();                                  // only then it plays that
        co_await Seconds(animator->Current().length);
    }
    ObjectPool::GetInstance().TryToPoolObject(object(), true);
}
