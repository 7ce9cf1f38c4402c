// What is seen of the pasture's limits: the posts and the signs, and how they move out.
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/Pasture/PastureIncreaseHandler.h"
#include "Scripts/World/Pasture/PastureLimitter.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <deque>

class TutorialIncreasePasture;

using Side = PastureLimitter::PastureSide;
using enum ObjectPool::ObjectType;

// The height comes from the terrain at that spot, or is 0 while there is no world generator.
static Vector3 OnGround(float x, float z)
{
    WorldGenerator* ground = GlobalGameObjects::WorldGenerator();
    return { x, ground ? ground->GetGroundHeight(x, z) : 0, z };
}

// An object that isn't saved, since it's put there anew whenever the game is loaded.
static SceneObject* TakeUnsaved(ObjectPool::ObjectType type, Vector3 place)
{
    // The pool may hand out nothing, so callers have to check the result for null before they use
    // it.
    SceneObject* object = ObjectPool::Spawn(type, place);
    if (object)
        object->Get<SaveGameObjectPool>()->save = false;
    return object;
}

// ---------------------------------------------------------------- The posts

void PastureLimitter::RenewFence()
{
    // The old posts have to go first: they are found by the name of their root, and a second root
    // of that name would make the search ambiguous. Without world constraints no new fence is
    // built.
    RemovePastureLimits();
    if (const WorldConstraints* world = GlobalGameObjects::WorldConstraints())
        LimitPasture(*world);
}

// Builds a row of posts along the smallest and the largest x, all below one root, and then brings
// the signs into line with the new bounds. The y of the constraints is depth here and becomes z.
void PastureLimitter::LimitPasture(const WorldConstraints& constraints)
{
    static constexpr float kDistance = 1.66f;
    SceneObject* root = SceneObject::Create(PASTURE_LIMITS_ROOT_NAME);
    // The extra one is the post at the very start of the row. A depth of 10 gives 10 / 1.66 =
    // 6.02, so 6 + 1 = 7 posts, the last at 9.96.
    const int posts = static_cast<int>((constraints.worldMax.y - constraints.worldMin.y) / kDistance) + 1;
    for (const float side : { constraints.worldMin.x, constraints.worldMax.x })
        for (int i = 0; i < posts; ++i)
        {
            const float z = constraints.worldMin.y + kDistance * static_cast<float>(i);
            SceneObject* post = TakeUnsaved(kPropPastureLimitter, OnGround(side + Random::Float(-0.25f, 0.25f), z));
            if (!post)
                continue;
            post->setName("PastureLimitter");
            // The shared root is how RemovePastureLimits and IncreasePastureAnimated find the
            // posts again.
            post->SetParent(root);
            post->Get<InputHandler>()->SetPriority(100);
        }
    for (const Side side : { Side::kSideLeft, Side::kSideRight })
    {
        // A side whose last step is bought loses its sign. Otherwise an existing sign moves along
        // with the edge, but none is created here; that is up to SpawnSigns.
        if (!CanIncreasePasture(side))
            RemoveSign(side);
        else if (SceneObject* sign = SignOf(side))
            sign->transform()->setPosition(PlaceOfSign(side));
    }
}

void PastureLimitter::RemovePastureLimits()
{
    SceneObject* root = Scenes::Named(PASTURE_LIMITS_ROOT_NAME);
    if (!root)
        return;
    // Counting down keeps the remaining indices valid even if pooling takes a post out of the
    // root.
    for (int i = root->childCount(); i-- > 0;)
        ObjectPool::GetInstance().PoolObject(root->Child(i), kPropPastureLimitter, 0, true);
    // It goes at once, not later in the frame, because RenewFence creates a root of the same name
    // right afterwards.
    DestroyNow(root);
}

// ---------------------------------------------------------------- The signs

std::optional<Vector3> PastureLimitter::GetRightSignWorldPosition() const
{
    return mIncreaseSignRight ? std::optional(mIncreaseSignRight->transform()->position()) : std::nullopt;
}

// On the edge of the pasture, one unit in from its smallest depth. Without world constraints it is
// the origin.
Vector3 PastureLimitter::PlaceOfSign(PastureSide side) const
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    return world ? OnGround(side == Side::kSideLeft ? world->worldMin.x : world->worldMax.x, world->worldMin.y + 1) : Vector3();
}

void PastureLimitter::RemoveSign(PastureSide side)
{
    // The member is emptied before the sign goes back to the pool, so signsVisible and
    // GetRightSignWorldPosition stop counting it. A side without a sign is left as it is.
    if (SceneObject* sign = std::exchange(SignOf(side), nullptr))
        ObjectPool::GetInstance().PoolObject(sign, kPropIncreasePastureSign, 0, true);
}

// May be called again and again: a side that has its sign standing in the pasture, or has nothing
// left to buy, is skipped.
void PastureLimitter::SpawnSigns()
{
    if (!TutorialSystem::IsTutorialActive<TutorialIncreasePasture>() && !TutorialSystem::IsTutorialFinished<TutorialIncreasePasture>())
        return;
    const std::vector<SceneObject*> signs = ObjectPool::GetInstance().GetObjectsInPasture(kPropIncreasePastureSign);
    for (const Side side : { Side::kSideLeft, Side::kSideRight })
    {
        Ref<SceneObject>& sign = SignOf(side);
        // The pool's list decides, not the member alone, so a reference to a sign that no longer
        // stands in the pasture gets a new one.
        if (!CanIncreasePasture(side) || std::find(signs.begin(), signs.end(), sign) != signs.end())
            continue;
        sign = TakeUnsaved(kPropIncreasePastureSign, PlaceOfSign(side));
        if (!sign)
            continue;
        const Vector3 size(side == Side::kSideLeft ? -1.f : 1.f, 1, 1);            // it points outwards
        sign->transform()->setLocalScale(size);
        // The mirrored size has to be the default here too, or a tap could leave the left sign
        // facing the wrong way.
        sign->Get<BounceOnTap>()->SetDefaultScale(size);
        sign->Get<PastureIncreaseHandler>()->side = side;

        using State = StateHandler::State;
        const StateHandler* states = GlobalGameObjects::StateHandler();
        // Only in the running game, or in a state entered from it, does the sign grow in view.
        // Otherwise it stands there at full size at once.
        if (states && (states->GetState() == State::Game || states->GetLastState() == State::Game))
            StartRoutine(GrowSign(sign));
    }
}

// Scales the sign up from nothing to the size it has when the routine starts, so that size must be
// set before. The reference is checked again after each frame, since the sign may be gone by then.
Routine PastureLimitter::GrowSign(Ref<SceneObject> sign)
{
    static constexpr float kSeconds = 0.3f;
    const Vector3 size = sign->transform()->localScale();
    for (float time = 0; sign && time < kSeconds; time += Time::DeltaTime())
    {
        // Scaling the whole vector keeps the mirroring: after 0.15 of 0.3 seconds the left sign is
        // at -0.5, 0.5, 0.5.
        sign->transform()->setLocalScale(size * (time / kSeconds));
        co_await NextFrame();
    }
    // The loop ends short of the full size, for instance at 0.29 / 0.3, so the exact size is set
    // at the end.
    if (sign)
        sign->transform()->setLocalScale(size);
}

// ---------------------------------------------------------------- Moving out

Routine PastureLimitter::IncreasePastureAnimated(PastureSide side, float offset)
{
    static constexpr float kTimeBetweenPosts = 0.2f;
    // Set before the wait for popups, so that PastureGetsUpdated already holds while one is still
    // open.
    mIsUpdatingPasture = true;
    while (const PopupManager* popups = GlobalGameObjects::PopupManager())
    {
        if (!popups->IsPopupOpen())
            break;
        co_await NextFrame();
    }

    std::deque<Ref<SceneObject>> waiting;
    // The sign of the offset picks the side: -2 takes the posts with a negative x. This relies on
    // x = 0 lying between the two rows.
    if (const SceneObject* root = Scenes::Named(PASTURE_LIMITS_ROOT_NAME))
        for (int i = 0; i < root->childCount(); ++i)
            if (root->Child(i)->transform()->position().x * offset > 0)
                waiting.emplace_back(root->Child(i));
    Sound::Play("IncreasePasture");
    ScrollToFence(side, offset);

    // The sign goes down first, and comes up again when all posts are there.
    if (SceneObject* sign = SignOf(side))
        mAnimatedSign.emplace(*sign, offset);
    // The first post starts 0.2 seconds after the sign and the others follow at least 0.2 seconds
    // apart, so the seventh starts after about 1.4 seconds.
    float timer = kTimeBetweenPosts;
    while (!waiting.empty() || !mAnimated.empty() || mAnimatedSign)
    {
        timer -= Time::DeltaTime();
        if (timer <= 0 && !waiting.empty())
        {
            timer = kTimeBetweenPosts;
            // A post that has vanished while waiting is dropped, but still uses up its turn.
            if (SceneObject* post = waiting.front())
                mAnimated.emplace_back(*post, offset);
            waiting.pop_front();
        }
        for (AnimatedLimitterObject& post : mAnimated)
            post.UpdateObject(false);
        std::erase_if(mAnimated, [](const AnimatedLimitterObject& post) { return post.IsDone(); });
        // Asked after the finished posts are erased, so the sign learns in the same frame that the
        // last one has arrived.
        if (mAnimatedSign)
            AnimateSign(side, !waiting.empty() || !mAnimated.empty());
        co_await NextFrame();
    }
    mIsUpdatingPasture = false;
}

// Behind the last step there is nothing to offer.
void PastureLimitter::AnimateSign(PastureSide side, bool postsMove)
{
    mAnimatedSign->UpdateObject(postsMove);
    // The sign is taken away only while it is below, where nobody sees it vanish.
    const bool isGone = mAnimatedSign->IsBelow() && !CanIncreasePasture(side);
    if (isGone)
        RemoveSign(side);
    // After RemoveSign the sign belongs to the pool, so the animation must let go of it. The reset
    // also lets the loop in IncreasePastureAnimated end.
    if (isGone || mAnimatedSign->IsDone())
        mAnimatedSign.reset();
}

void PastureLimitter::ScrollToFence(PastureSide side, float offset) const
{
    CameraController* controller = GlobalGameObjects::CameraController();
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    if (!controller || !world)
        return;
    const bool isLeft = side == Side::kSideLeft;
    const Vector3 place((isLeft ? world->worldMin.x : world->worldMax.x) + offset, 0);
    Vector3 onScreen = controller->Get<Camera>()->WorldToScreen(place);
    // The fence ends up a fifth of the screen's width from its own side, at 200 or 800 of 1000
    // pixels, which leaves most of the view to the pasture. The height on screen stays as
    // projected.
    onScreen.x = static_cast<float>(Screen::Width()) * (isLeft ? 0.2f : 0.8f);
    controller->ScrollToPoint(place, onScreen, 1);
}

void PastureLimitter::StopAnimation()
{
    // The routine stops first, as it works on the same lists. Each object is then restored before
    // its entry, which knows how to do that, is dropped.
    StopRoutine(mIncreasePastureAnimation);
    for (const AnimatedLimitterObject& post : mAnimated)
        post.Restore();
    mAnimated.clear();
    if (mAnimatedSign)
        mAnimatedSign->Restore();
    mAnimatedSign.reset();
    // A stopped routine doesn't reach its own last line, so without this the pasture would count
    // as updating for good.
    mIsUpdatingPasture = false;
}
