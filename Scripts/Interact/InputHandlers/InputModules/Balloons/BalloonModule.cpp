/*
 * Lets a balloon drift, bob and swing, answer taps and show and pay its reward. While the game
 * runs and mUpdatePosition is set, Update moves it through the base class and, unless it's held,
 * through Float, where pushes from KeepClear and MoveSideways gather in mSpeedX before the balloon
 * is placed. Swing turns the anchor in every update, whatever the state. Taps arrive through the
 * ActivateOnTap on the same object and go to the listeners of OnBalloonTapped or else open the
 * popup. DestroyBallon starts the end; with an animator, Update removes the object once the
 * animation is over.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/BalloonModule.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Ticker.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Scripts/World/WorldConstraints.h"

#include <cmath>

class TutorialReadBalloon;

// The field "tutorialCountdown" fills the default, not the running countdown, which OnActivated
// sets from it.
const ComponentClass<BalloonModule> BalloonModule::registered = ComponentClass<BalloonModule>("BalloonModule")
    .Base<FlyingObjectModule>()
    .Field("moveCountdownValues", &BalloonModule::moveCountdownValues)
    .Field("tutorialCountdown", &BalloonModule::mTutorialCountdownDefault)
    .SavedField("mIdentifier", &BalloonModule::mIdentifier);

static constexpr float kLowest = 2;

// ---------------------------------------------------------------- Coming and going

void BalloonModule::OnCreated()
{
    mAnimator = Get<Animator>();
    mRotationAnchor = object()->FindTagged("AnimatedObject");
    if (auto* taps = Get<ActivateOnTap>())
        taps->RegisterActivatable(this);
    Cloud::CloudMaster::DrawInSky(*object());
}

void BalloonModule::OnActivated()
{
    // Undoes what StopUpdate and DestroyBallon switch off, so that an object activated again moves
    // and takes input.
    mUpdatePosition = true;
    mTutorialCountdown = mTutorialCountdownDefault;
    if (auto* input = Get<ModularInputHandler>())
        input->BlockInput(false);
}

void BalloonModule::OnDeactivated()
{
    if (ChallengeController* balloons = GlobalGameObjects::ChallengeController())
        balloons->ForgetBalloon(*object());
    if (InputHandler* input = GetHandler())
        input->ReleaseAllInputs(false);
}

// A saved one that belongs to nobody any more. Whoever needs a balloon makes a new one.
void BalloonModule::OnLoad(const AttributeKinds&) { ObjectPool::GetInstance().TryToPoolObject(object(), true); }

void BalloonModule::HangAt(Vector3 position)
{
    // The y of the world's limits bounds the z of the position. A height of 0.5 becomes 2, while x
    // is left alone; without constraints the position is taken as it is.
    if (const WorldConstraints* world = GlobalGameObjects::WorldConstraints())
        position = { position.x, std::max(position.y, kLowest), Clamp(position.z, world->worldMin.y, world->worldMax.y) };
    transform()->setPosition(position);
}

void BalloonModule::Start()
{
    HangAt(transform()->position());
    FlyingObjectModule::Start();
    if (InputHandler* input = GetHandler())
        input->SetPriority(InputHandler::PRIORITY_INGAME_RESOURCES);            // or a full well behind it would take its taps
    // The wait, drawn between x and y, before a balloon outside the view heads back to it.
    mMoveCountdown = Random::Float(moveCountdownValues.x, moveCountdownValues.y);
}

void BalloonModule::DestroyBallon(bool)
{
    // Only the first call gets past this, so trigger, sound and tutorial happen once.
    if (std::exchange(mShouldBeDestroyed, true))
        return;
    // With an animator the object lives on until Update sees the end of "Destroy".
    if (mAnimator)
        mAnimator->SetTrigger("Destroy");
    else
        Destroy(object());
    if (mShadow)
        mShadow->StartRoutine(mShadow->FadeShadow({ .fadeIn = false, .duration = 0.5f }));
    // Otherwise a game saved during the animation could still contain the balloon.
    if (auto* mark = Get<SaveGameObjectPool>())
        mark->save = false;
    Helper::PlaySoundWhenUnpaused(*this, "BalloonDestroy", transform()->position());
    TutorialSystem::FinishTutorial<TutorialReadBalloon>();
    // The subclass or base decides here whether the balloon drifts on while its animation plays.
    mUpdatePosition = UpdatePositionOnDestroy();
    if (auto* input = Get<ModularInputHandler>())
    {
        // Presses already held are let go first, then new ones are kept out.
        input->ReleaseAllInputs(true);
        input->BlockInput(true);
    }
}

void BalloonModule::StopUpdate()
{
    // Stops the drift but not Swing, so a balloon that hangs askew still straightens. OnActivated
    // reverses this.
    mUpdatePosition = false;
    if (auto* input = Get<ModularInputHandler>())
        input->BlockInput(true);
}

void BalloonModule::SetMovementCountdownValues(Vector2 values, bool moveInstant)
{
    moveCountdownValues = values;
    mMoveCountdown = Random::Float(values.x, values.y);
    // With moveInstant the balloon heads for the view without waiting for the countdown. CountDown
    // clears the flag again once it's within the margins.
    mMoveTowardsScreen = moveInstant;
}

// ---------------------------------------------------------------- Taps

// Behind a cloud it's worth no more than clouds are. What a lesson points at is before them all.
float BalloonModule::GetInputValue(Vector2 screenPosition)
{
    if (mIsPointedAt)
        return 1;
    static const uint32_t clouds = Layers::Mask({ "Clouds" });
    // The qualified call takes the base class's value and bypasses any override.
    const float value = GetHandler()->InputHandler::GetInputValue(screenPosition);
    const Camera* camera = Camera::Game();
    Hit cloud;
    // A smaller z is nearer to the camera: a cloud hit at z 4 covers a balloon at z 6.
    const bool isBehind = camera && Physics::Ray(camera->ScreenRay(screenPosition), 100, clouds, cloud) && cloud.point.z < transform()->position().z;
    // A value equal to the resources' priority comes out as the clouds' priority. Multiplying
    // first keeps the whole calculation in floats.
    return isBehind ? value * InputHandler::PRIORITY_INGAME_CLOUDS / InputHandler::PRIORITY_INGAME_RESOURCES : value;
}

bool BalloonModule::OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod)
{
    // If somebody above has already taken the tap, nothing happens here. Listeners replace the
    // popup, they don't add to it. The result is false either way, so those below aren't told to
    // merely clean up.
    if (!justCleanUp)
        OnBalloonTapped.Any() ? OnBalloonTapped() : OpenPopup(screenPosition);
    return false;
}

void BalloonModule::OpenPopup(Vector2 screenPosition)
{
    const float now = Time::SinceSceneLoad();
    // A negative mInputTime skips the check of the interval. After a tap at 10.0 one at 10.2 is
    // ignored, and one at 10.4 counts, because ignored taps don't renew the time.
    if ((mInputTime >= 0 && now - mInputTime <= 0.3f) || PopupQueue::GetNextPopupParameters())       // somebody speaks, and one waits
        return;
    mInputTime = now;
    ShowPopup(screenPosition);
}

// ---------------------------------------------------------------- In the player's hand

// A balloon swings about the point where it was grabbed.
void BalloonModule::InputBegin(Vector2 screenPos, bool isGamePad)
{
    FlyingObjectModule::InputBegin(screenPos, isGamePad);
    const Camera* camera = Camera::Game();
    const Collider* collider = InChildren<Collider>();
    if (!camera || !collider || !mRotationAnchor)
        return;
    Transform& anchor = *mRotationAnchor->transform();
    const Ray ray = camera->ScreenRay(screenPos);
    // A ray parallel to the anchor's plane never meets it, and the next step would divide by zero.
    if (ray.direction.z == 0)
        return;
    // Where the ray crosses the plane at the anchor's depth. From z -10 with a direction of 0.5 in
    // z, an anchor at z 0 is reached after 20 lengths of the direction.
    const Vector3 hit = ray.origin + ray.direction * ((anchor.position().z - ray.origin.z) / ray.direction.z);
    const Bounds bounds = collider->bounds();
    // Runs from -1 at the bottom edge through 0 in the middle to 1 at the top. With bounds from 2
    // to 6, a grab at 5 gives (0.75 - 0.5) * 2 = 0.5. A collider without height keeps the earlier
    // strength.
    if (bounds.size().y > 0)
        mRotationStrength = Clamp(((hit.y - bounds.min().y) / bounds.size().y - 0.5f) * 2, -1.f, 1.f);

    // Moving the anchor carries its children along. Their world positions are noted before and
    // restored after, so the pivot shifts to the grabbed point while the picture stays put.
    std::vector<Vector3> places;
    for (int i = 0; i < mRotationAnchor->childCount(); ++i)
        places.push_back(mRotationAnchor->Child(i)->transform()->position());
    anchor.setPosition(hit);
    for (int i = 0; i < mRotationAnchor->childCount(); ++i)
        mRotationAnchor->Child(i)->transform()->setPosition(places[static_cast<size_t>(i)]);
}

void BalloonModule::InputUpdate(Vector2 screenPosition, Vector2 delta)
{
    FlyingObjectModule::InputUpdate(screenPosition, delta);
    if (!mRotationAnchor)
        return;
    // The sign of the strength makes a grab above the middle turn the balloon the opposite way to
    // one below it; in the exact middle it doesn't turn.
    const float angle = Ticker::kTick * mDelta.x * mRotationStrength * -ROTATION_STRENGTH_ON_DRAG;
    Transform& anchor = *mRotationAnchor->transform();
    anchor.setLocalRotation(anchor.localRotation() * Quaternion::Euler(0, 0, angle));
    // Swing raises this from 0 to 1 over half a second, so after a drag the balloon returns
    // gently.
    if (IsDragged())
        factor = 0;
}

void BalloonModule::InputEnd()
{
    FlyingObjectModule::InputEnd();
    // The bob starts again at sin(0) = 0, so letting go causes no jump from the wave itself.
    mTimer = 0;
}

// ---------------------------------------------------------------- Floating

void BalloonModule::Update()
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    if (mUpdatePosition && states && states->GetState() == StateHandler::State::Game)
    {
        FlyingObjectModule::Update();
        if (!mHasInput)
            Float();
    }
    Swing();
    // The drawing order is changed only in the frame in which the answer changes.
    if (const bool isPointedAt = TutorialSystem::IsPointedAt(object()); std::exchange(mIsPointedAt, isPointedAt) != isPointedAt)
        isPointedAt ? Cloud::CloudMaster::DrawBeforeClouds(*object(), true) : Cloud::CloudMaster::DrawInSky(*object());
    if (mShouldBeDestroyed && mAnimator && mAnimator->Current().Is("Destroy") && mAnimator->Current().time >= 1)
        Destroy(object());
}

void BalloonModule::Float()
{
    const Camera* camera = Camera::Game();
    // KeepClear and MoveSideways use the camera and mConstraints without testing them, so they
    // rely on this check.
    if (!camera || !mConstraints)
        return;
    const float margin = ScreenData::dpi() / 2.54f;             // a centimetre
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    const float onScreen = camera->WorldToScreen(transform()->position()).x;
    // The open shop widens the left margin: with a margin of 100 pixels and a shop of 300, a
    // balloon left of 400 is out of view. isRight excludes isLeft, so both can't hold at once.
    const bool isLeft = onScreen < margin + (shop ? shop->GetCurrentWidth() : 0);
    const bool isRight = !isLeft && onScreen > static_cast<float>(Screen::Width()) - margin;
    CountDown(isLeft, isRight);

    Vector3 position = transform()->position();
    if (mAtHighestPoint)
    {
        mTimer += Time::DeltaTime();
        // One wave takes two seconds and reaches 0.05 up and down. Height and depth are set afresh
        // from the cloud layer and mPositionZ, so the offsets don't add up over time.
        const float bob = 0.05f * std::sin(Maths::kPi * mTimer);
        position.y = mConstraints->GetCloudLayerHeight(mPositionZ) + bob;
        position.z = mPositionZ + bob * 0.2079117f;             // along the slope
    }
    // Must come before MoveSideways, which turns the speed changed here into this frame's step.
    KeepClear();
    position.x = MoveSideways(position.x, isLeft, isRight);
    Place(position);
}

void BalloonModule::CountDown(bool isLeft, bool isRight)
{
    // True only in the frame that crosses zero: 0.01 left and a frame of 0.02 give -0.01, and from
    // then on the countdown rests. One that starts at 0 or below never ends.
    const auto hasEnded = [](float& countdown) { return countdown > 0 && (countdown -= Time::DeltaTime()) <= 0; };
    if (hasEnded(mTutorialCountdown))
        TutorialSystem::ShowTutorial<TutorialReadBalloon>(object());
    if (!isLeft && !isRight)
    {
        // Drawn anew in each frame within view, so the full wait begins only when the balloon
        // leaves it.
        mMoveCountdown = Random::Float(moveCountdownValues.x, moveCountdownValues.y);
        mMoveTowardsScreen = false;
    }
    else if (hasEnded(mMoveCountdown))
        mMoveTowardsScreen = true;
}

void BalloonModule::PartFrom(Vector3 way, Vector2 distance)
{
    // Both axes must overlap, but the push is only sideways and grows as they get closer. With a
    // distance of 0.75, a way of 0.25 adds 0.5 per second to the speed and a way of -0.25 takes
    // 0.5 away. A way of 0 pushes to the right.
    if (std::abs(way.x) < distance.x && std::abs(way.y) < distance.y)
        mSpeedX += Time::DeltaTime() * ((way.x >= 0 ? distance.x : -distance.x) - way.x);
}

// They hang at different depths, and a press finds only the first of those that cover each other: they part on the screen.
// They also leave the view to whoever speaks, and to what an arrow shows.
void BalloonModule::KeepClear()
{
    static constexpr Vector2 kDistance = { 0.75f, 1.2f };
    static constexpr float kDeepest = 10;
    const Camera* camera = Camera::Game();
    const Vector3 position = transform()->position();
    // A rough choice by radius, wide enough to take in balloons at other depths; PartFrom then
    // decides by the distance as seen.
    for (const Collider* collider : Physics::Sphere(position, kDeepest, Layers::MaskOf(object()->layer())))
    {
        const auto* other = collider->Get<BalloonModule>();
        if (!other || other == this)
            continue;
        const Vector2 onScreen = camera->WorldToScreen(other->transform()->position());
        // The other balloon's place on the screen is brought to this one's depth, so the
        // difference measures how they cover each other in the view. Only this balloon is pushed;
        // the other sees to itself in its own update.
        PartFrom(position - Helper::ProjectScreenToWorldPositionWithFixedZ(onScreen, position.z), kDistance);
    }
    const TutorialDisplay* lessons = TutorialSystem::GetTutorialDisplay();
    // The tutorial's own target stays, or it would drift away from the arrow that points at it.
    if (!lessons || TutorialSystem::IsTutorialTarget(object()))
        return;
    const Vector3 body = BodyPosition();
    for (const Rect& thing : lessons->FindShownThings())
    {
        const auto onLayer = [&](Vector2 place) {
            // From the UI camera's space to the screen, and from there into the world at the
            // body's depth.
            return Helper::ProjectScreenToWorldPositionWithFixedZ(GlobalGameObjects::UICamera()->WorldToScreen(place), body.z);
        };
        const Vector3 middle = onLayer(thing.center());
        // Half the balloon's distance plus half the thing's size in the world. A thing 2 wide and
        // 1 high gives 0.375 + 1 = 1.375 sideways and 0.6 + 0.5 = 1.1 in height.
        PartFrom(body - middle, kDistance / 2 + Vector2(onLayer({ thing.xMax(), thing.yMax() }) - middle));
    }
}

// The limit also trims what PartFrom has added to the speed before.
void BalloonModule::Accelerate(float direction) { mSpeedX = Clamp(mSpeedX + direction * Time::DeltaTime(), -MAX_SPEED, MAX_SPEED); }

float BalloonModule::MoveSideways(float x, bool isLeft, bool isRight)
{
    static constexpr float kBorder = 0.25f;
    // On its way back, the margins of the view decide; otherwise only the world's borders do, 0.25
    // inside them. So a balloon may float out of view until its countdown ends.
    if (mMoveTowardsScreen ? isLeft : x < mConstraints->worldMin.x + kBorder)
        Accelerate(1);
    else if (mMoveTowardsScreen ? isRight : x > mConstraints->worldMax.x - kBorder)
        Accelerate(-1);
    else
    {
        // Without a push the speed fades, by 2% in a frame of 0.02 seconds. The cap at 1 keeps a
        // frame longer than a second from reversing it, and tiny remainders become a full stop.
        mSpeedX *= 1 - std::min(Time::DeltaTime(), 1.f);
        if (std::abs(mSpeedX) < 0.001f)
            mSpeedX = 0;
    }
    return x + Time::DeltaTime() * mSpeedX;
}

// The balloon hangs down again, also while it's held still.
bool BalloonModule::IsDragged() const
{
    static constexpr float kSpeed = 3;                          // sideways
    // Scaled by the frame's length, so the threshold is a speed: in a frame of 0.02 seconds the
    // move must exceed 0.06.
    return std::abs(mDelta.x) > kSpeed * Time::DeltaTime();
}

void BalloonModule::Swing()
{
    if (!mRotationAnchor)
        return;
    factor = std::min(factor + 2 * Time::DeltaTime(), 1.f);
    Transform& anchor = *mRotationAnchor->transform();
    // Turns a part of the way back to the resting tilt of 12 degrees about x. The cap at 1 keeps a
    // long frame from overshooting.
    if (!IsDragged())
        anchor.setRotation(Quaternion::Slerp(anchor.rotation(), Quaternion::Euler(12, 0, 0), std::min(Time::DeltaTime() * factor * ROTATION_DAMPING_FACTOR, 1.f)));
    Vector3 angles = anchor.localEulerAngles();
    // Angles run from 0 to 360, so this range is whatever leans more than 45 degrees to either
    // side: 60 becomes 45, and 300 becomes 315, which is -45.
    if (angles.z > 45 && angles.z < 315)
    {
        angles.z = angles.z > 180 ? 315 : 45;
        anchor.setLocalRotation(Quaternion::Euler(angles));
    }
}

// ---------------------------------------------------------------- What it pays

Vector3 BalloonModule::BodyPosition() const
{
    const auto* body = Get<Collider>();
    return body ? body->bounds().center : transform()->position();
}

Vector3 BalloonModule::RewardPoint() const
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    const Vector3 point = BodyPosition();
    // Moves the point along the slope until it's at least 3 beyond the world's near edge. With the
    // edge at 0 and the body at z 1 the distance is 2: z becomes 3 and the height drops by about
    // 0.43. A body already farther in keeps its point.
    const float distance = world ? std::max(world->worldMin.y + 3 - point.z, 0.f) : 0;
    return point + Vector3(0, -0.21255657f, 1) * distance;
}

// Only so many fly; of a large reward the rest is there at once.
void BalloonModule::PayResource(Resource resource, int amount, Vector3 place)
{
    // Each spawned object counts as one: if 20 of 50 fly, the other 30 are added directly.
    const auto flying = static_cast<int>(ResourceManager::SpawnResources(resource, amount, place, 0).size());
    if (amount > flying)
        GlobalGameObjects::ResourceManager()->AddResource(resource, amount - flying, true);
}

SceneObject* BalloonModule::CreateCarrier(const char* name)
{
    SceneObject* body = object()->FindNamed("BalloonSprite");
    // mCarrier holds only the latest carrier, and that is the one HideRewards reaches.
    mCarrier = SceneObject::Create(name);
    mCarrier->SetParent(body ? body : object(), Keep::Local);
    const auto* look = body ? body->Get<SpriteRenderer>() : nullptr;
    const Vector3 middle = look && look->sprite() ? look->sprite()->bounds().center : Vector3();
    // A little nearer to the camera than the body's picture, so that the rewards aren't hidden by
    // it.
    mCarrier->transform()->setLocalPosition(middle + Vector3(0, 0, -0.001f));
    return mCarrier;
}

// On an ellipse of half the body's size, each at a distance and a depth of its own. A single one is in the middle.
void BalloonModule::ShowRewards(Sprite* picture, int amount, float scale)
{
    constexpr int kMostPictures = 12;
    amount = std::min(amount, kMostPictures);
    const SceneObject* body = object()->FindNamed("BalloonSprite");
    const auto* look = body ? body->Get<SpriteRenderer>() : nullptr;
    if (!look || !look->sprite())
        return;
    const Bounds bounds = look->sprite()->bounds();
    SceneObject* carrier = CreateCarrier("gemCarrier");
    // Every picture gets a different step in depth, so no two lie in the same plane. Shuffling
    // keeps the overlap from following the order around the ellipse.
    std::vector<int> depths;
    for (int i = 0; i < amount; ++i)
        depths.push_back(i);
    Random::Shuffle(depths);
    const float start = Random::Float(0, 2 * Maths::kPi);
    for (int i = 0; i < amount; ++i)
    {
        SceneObject* gem = SceneObject::Create("gem");
        gem->SetParent(carrier, Keep::Local);
        gem->setLayer(LayerID::ExcludeFromScreenshot);
        gem->transform()->setLocalScale(Vector3::one() * scale);
        auto* renderer = gem->Add<SpriteRenderer>();
        renderer->setSprite(picture);
        renderer->setSharedMaterial(look->sharedMaterial());
        renderer->setSortingLayer(look->sortingLayer());
        renderer->setSortingOrder(look->sortingOrder());
        // Between 0.25 and 0.5 of the extents. For a single picture it's 0, which makes the angle
        // irrelevant.
        const float distance = amount > 1 ? Random::Float(0.5f, 1) * 0.5f : 0;
        // Even steps from a random start: four pictures are 90 degrees apart.
        const float angle = start + 2 * Maths::kPi * static_cast<float>(i) / static_cast<float>(amount);
        const Vector3 extents = bounds.size() * 0.5f;
        gem->transform()->setLocalPosition({ std::sin(angle) * extents.x * distance, std::cos(angle) * extents.y * distance,
            -0.001f * static_cast<float>(depths[static_cast<size_t>(i)]) });
        Helper::AnimateSinY(*this, gem, i);
    }
}

void BalloonModule::HideRewards()
{
    // Only the renderers are switched off; the objects stay under the balloon. Before any
    // ShowRewards there is no carrier and nothing to do.
    if (mCarrier)
        for (Renderer* renderer : mCarrier->AllInChildren<Renderer>())
            renderer->setEnabled(false);
}
