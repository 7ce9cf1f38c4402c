/*
 * Moves the cloth and poles of a trampoline and throws off sheep. The rider reports its height to
 * SetHeight, which presses the cloth down or, once the body rises, lets it go into the Bounce
 * routine. A tap runs MoveSurface, which dips cloth and poles and asks for the same bounce halfway
 * through. Both ways share mHeight and mBounceAction, so that one bounce runs at a time. Created
 * has to find the cloth first: without it SetHeight, StartBounce and OnTapped do nothing.
 */
#include "Scripts/Items/Toys/TrampolineController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/MeshCollider.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputCollider.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/ToyStates/StateUseTrampoline.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/Cylinder.h"
#include "Scripts/World/CustomMeshGeneration/Ellipse.h"
#include "Scripts/World/Pasture/PastureLimitCheck.h"

class TutorialTrampoline;

const ComponentClass<TrampolineController> TrampolineController::registered = ComponentClass<TrampolineController>("TrampolineController")
    .Base<Toy>()
    .Field("bonusOnTimedTap", &TrampolineController::bonusOnTimedTap)
    .Field("lossOnBadTap", &TrampolineController::lossOnBadTap)
    .Field("defaultLoss", &TrampolineController::defaultLoss);

static constexpr float kLowest = -0.2f;                 // of the cloth's middle
static constexpr float kHighest = 0.1f;
static constexpr float kSoundPause = 0.5f;              // seconds between two sounds

void TrampolineController::Created()
{
    mEllipse = InChildren<Ellipse>(Inactive::Include);
    if (!mEllipse)
        return Extensions::Log(*this, true, "The cloth is missing");
    mSurfaceDefaultPosition = mEllipse->transform()->localPosition();
    for (Transform* part : object()->AllInChildren<Transform>(Inactive::Include))
        if (part->object()->tag() == "AnimatedObject")
            mPoles.push_back({ part, part->localEulerAngles() });
    MakeSolid();
    if (auto* limits = Get<PastureLimitCheck>())
        limits->OnUnlock.Add(this, [this] { TutorialSystem::ShowTutorial<TutorialTrampoline>(object()); });
}

// A little larger than the cloth, so that nothing sinks into its rim.
void TrampolineController::MakeSolid()
{
    constexpr float larger = 1.1f;
    // One mesh serves all the colliders and the input shape. This object owns it and destroys it
    // in Destroyed.
    mMesh = Cylinder::CreateCylinder(8, mEllipse->radiusX * larger, mEllipse->radiusY * larger, mSurfaceDefaultPosition.y * larger);
    for (MeshCollider* collider : object()->AllInChildren<MeshCollider>(Inactive::Include))
        collider->setMesh(mMesh);
    InputCollider::AddShape(*object(), mMesh);
}

void TrampolineController::Start()
{
    Toy::Start();
    if (auto* taps = Get<ActivateOnTap>())
        taps->RegisterActivatable(this);
}

void TrampolineController::Destroyed()
{
    if (auto* taps = Get<ActivateOnTap>())
        taps->UnregisterActivatable(this);
    Destroy(mMesh);
}

// Whatever moved it ends here.
void TrampolineController::Disabled()
{
    if (!mEllipse)
        return;
    // Two separate movements are undone: Dip puts the cloth and the poles back in place, the mesh
    // update flattens the cloth's middle.
    Dip(0);
    mEllipse->UpdateMesh(mHeight = 0);
}

void TrampolineController::Update()
{
    if (mUser)
        AllowLongPress(false);
}

// ---------------------------------------------------------------- The rider

void TrampolineController::SetUser(StateUseTrampoline* user)
{
    constexpr float fullUse = 20;                       // seconds
    AllowLongPress(!user);
    // A ride of 5 seconds wears the toy by 0.25 of a use. The duration comes from the old rider,
    // so this has to happen before mUser is replaced.
    if (!user && mUser)
        WearOut(mUser->GetCurrentDuration() / fullUse);
    mUser = user;
    user ? OnToyUsed() : OnToyFree();
}

void TrampolineController::StateEnded(bool success) { LogAnalyticsEvents(GoogleAnalyticsHandler::ANALYTICS_EVENT_TOY_TRAMPOLINE, !success); }

// Where it gets on: beyond the rim on its side.
Vector3 TrampolineController::GetPositionToPlay(Vector3 userPosition) const
{
    if (!mEllipse)
        return Toy::GetPositionToPlay(userPosition);
    constexpr float fromTheRim = 0.9f;
    const Vector3 position = transform()->position();
    const Vector3 way = userPosition - position;
    const Vector3 direction = way.normalized();
    // The angle picks a point on the rim, and the rider stands 0.9 further out. With radiusX 2 and
    // a user level with the toy, straight along x, that is 2.9 from the middle.
    const float angle = std::atan2(way.z, way.x);
    return OnGround(position.x + std::cos(angle) * mEllipse->radiusX + fromTheRim * direction.x,
        position.z + std::sin(angle) * mEllipse->radiusY + fromTheRim * direction.z);
}

// ---------------------------------------------------------------- The cloth

// Of all who press it in the same frame the lowest counts.
void TrampolineController::SetOffset(float offset)
{
    // Presses of -0.05 and -0.12 in one frame leave -0.12, whichever comes first. In a new frame
    // the first press replaces the old height, even if it's higher.
    mHeight = mFrame == Time::Frame() ? std::min(mHeight, offset) : offset;
    mFrame = Time::Frame();
    mEllipse->UpdateMesh(mHeight);
}

void TrampolineController::SetHeight(float height)
{
    if (!mEllipse)
        return;
    // Measured from where the cloth is now, which is a little lower while a tap dips it.
    const float offset = Clamp(height - mEllipse->transform()->position().y, kLowest, kHighest);
    // The second condition keeps a resting rider in contact. A deep landing is clamped to -0.2 in
    // several frames running; without it the second of them would count as taking off.
    if (offset < mHeight || (mIsHeldDown && offset == mHeight))
    {
        // A running bounce would go on setting its own height against the rider's.
        StopRoutine(mBounceAction);
        SetOffset(offset);
        mFlying = false;
        mIsHeldDown = true;
    }
    else if (!mFlying)
    {
        // Cleared before StartBounce, which refuses while the cloth is held down. mFlying lets
        // this happen once per jump, until the rider presses the cloth again.
        mIsHeldDown = false;
        mFlying = true;
        StartBounce();
    }
}

void TrampolineController::StartBounce()
{
    if (!mEllipse || mBounceAction || mIsHeldDown)
        return;
    // Asks the base class, because Toy's own test also wants a free seat and would fail whenever
    // somebody rides.
    if (SheepTargetProp::CanBeUsed(transform()->position()))
        mBounceAction = StartRoutine(Bounce());
    else
        mEllipse->UpdateMesh(mHeight = 0);              // what is broken throws nobody
}

Routine TrampolineController::Bounce()
{
    if (Time::SinceSceneLoad() - mLastSoundPlayed > kSoundPause)
    {
        Sound::Play("TrampolineBounce", { .position = transform()->position() });
        mLastSoundPlayed = Time::SinceSceneLoad();
    }
    // Sheep are thrown once per bounce, at the start, from the height at which the cloth was let
    // go.
    BounceOffSheep();

    // Each stage begins where the cloth is and eases to its goal along half a cosine wave: from
    // -0.2 to 0.1 it's at -0.05 halfway. The swings get smaller, take about 0.45 seconds together
    // and end at rest.
    static constexpr struct
    {
        float duration;                                 // seconds
        float to;
    } stages[] = { { 0.15f, kHighest }, { 0.12f, -0.15f }, { 0.1f, 0.075f }, { 0.08f, 0 } };
    for (const auto& stage : stages)
    {
        const float from = mHeight;
        for (float t = 0; t < 1;)
        {
            t += Time::DeltaTime() / stage.duration;
            // Capped at 1, so that a long frame ends a stage at its goal and not beyond.
            SetOffset(Lerp(from, stage.to, (1 - std::cos(Maths::kPi * std::min(t, 1.f))) / 2));
            co_await NextFrame();
        }
    }
}

// ---------------------------------------------------------------- Sheep that fall onto it

bool TrampolineController::IsThrownOff(const Collider& sheep) const
{
    // The search in BounceOffSheep covers a sphere, so the ellipse cuts it down to the cloth.
    // Sheep under user input, on the ground, or in a state that refuses are left alone; one
    // without a current state is thrown.
    if (sheep.object()->tag() != "Sheep"
        || !Helper::CheckEllipse(transform()->position(), { mEllipse->radiusX, mEllipse->radiusY }, sheep.transform()->position()))
        return false;
    const auto* hand = sheep.Get<ModularInputHandler>();
    const auto* mover = sheep.Get<SheepMover>();
    const auto* machine = sheep.Get<SheepStateMachine>();
    if (!hand || hand->HasUserInput() || !mover || mover->isGrounded() || !machine)
        return false;
    const ISheepState* state = machine->GetCurrentState();
    return !state || state->BounceOffTrampoline();
}

// The nearer to the middle, the higher.
void TrampolineController::BounceOffSheep() const
{
    const Vector3 position = transform()->position();
    const Vector2 radius(mEllipse->radiusX, mEllipse->radiusY);
    const Vector3 cloth = position + Vector3(0, mHeight);
    for (const Collider* sheep : Physics::Sphere(cloth, 0.95f * std::max(radius.x, radius.y), Layers::Mask({ "CollideWithSheep" })))
    {
        if (!IsThrownOff(*sheep))
            continue;
        const Vector3 way = sheep->transform()->position() - position;
        const float x = Clamp(way.x, -radius.x, radius.x);
        const float z = Clamp(way.z, -radius.y, radius.y);
        // What the way from the middle leaves of both radii, at most 1. With radii of 1 the middle
        // gives a force of 0, 4, 0, and a sheep at 0.8, 0.6 gets 1.6, 2.4, 1.2: lower, and
        // outwards.
        const float up = std::min(radius.x + radius.y - std::abs(x) - std::abs(z), 1.f);
        // The state machine needs no test here, since IsThrownOff turns down sheep without one.
        sheep->Get<SheepStateMachine>()->Force<StateFalling>([&](StateFalling& fall) { fall.force = { 2 * x, 4 * up, 2 * z }; });
    }
}

// ---------------------------------------------------------------- Taps

bool TrampolineController::OnTapSuccess(Vector2, bool justCleanUp, ActivatedByInputMethod)
{
    if (!justCleanUp)
        OnTapped();
    return false;
}

void TrampolineController::OnTapped()
{
    // A push lasts a quarter of a second. Taps during it are dropped before they are judged, so
    // they neither help nor harm the rider.
    if (mPushAction || !mEllipse || !enabled())
        return;
    const bool isTimed = mUser && mUser->OnTrampolineTapped();
    Sound::Play(isTimed ? "TouchedTrampolineTimed" : "TouchedTrampoline", { .position = transform()->position() });
    // Without a rider there's no jump to judge, and the tally stays as it is.
    if (mUser)
        SetTapState(isTimed ? TapState::kSuccess : TapState::kFail);
    // The bounce follows about an eighth of a second later, within kSoundPause, so it adds no
    // second sound to the tap's.
    mLastSoundPlayed = Time::SinceSceneLoad();
    mPushAction = StartRoutine(MoveSurface());
}

Routine TrampolineController::MoveSurface()
{
    bool hasBounced = false;
    for (float t = 0; t < 1;)
    {
        t += 4 * Time::DeltaTime();
        Dip(std::sin(Maths::kPi * std::min(t, 1.f)));
        // At half time the dip is deepest, and there the cloth springs back. The flag makes it ask
        // once, though later frames pass the same test.
        if (t >= 0.5f && !std::exchange(hasBounced, true))
            StartBounce();
        co_await NextFrame();
    }
    Dip(0);
}

// The poles lean in towards the cloth.
void TrampolineController::Dip(float part)
{
    mEllipse->transform()->setLocalPosition(mSurfaceDefaultPosition - Vector3(0, 0.03f * part));
    for (const Pole& pole : mPoles)
        if (pole.transform)
        {
            // The lean grows with the distance from the middle: at a full dip a pole 1 away along
            // x turns by 4 around z, one 1 away along z by -12 around x. It's added to the angles
            // at rest, so repeated calls don't pile up.
            const Vector3 inwards = transform()->position() - pole.transform->position();
            pole.transform->setLocalEulerAngles(pole.angles + Vector3(12 * inwards.z, 0, -4 * inwards.x) * part);
        }
}
