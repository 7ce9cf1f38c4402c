/*
 * Runs a menu sheep as a chain of routines on real time: Idle leads to EatGrass or MoveRandomly,
 * EatGrass to MoveRandomly, and that back to Idle. Each of these starts its successor as it ends,
 * while MoveToTarget and TurnAround are awaited inside them. CreatedBackgroundObject must come
 * first, as it fetches the animator, shadow and bounds that the rest works with. Deactivation or a
 * bump into another sheep can cut the chain at any await, so code behind an await may not run.
 */
#include "Scripts/Menu/MainMenuBackground/MainMenuSheep.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Animation/AnimatedSprite.h"
#include "Scripts/Animation/AnimationLoader.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/SheepWoolPart.h"
#include "Scripts/Sheep/SheepWoolSprite.h"
#include "Scripts/Sheep/WoolSpriteProvider.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/WorldGenerator.h"

using WoolSize = WoolSizeController::WoolSize;
using WoolPart = WoolSizeController::WoolPart;

static constexpr float kFade = 0.1f;                            // between two clips, seconds

const ComponentClass<MainMenuSheep> MainMenuSheep::registered = ComponentClass<MainMenuSheep>("MainMenuSheep");

// ---------------------------------------------------------------- How it looks

void MainMenuSheep::CreatedBackgroundObject()
{
    // The animator is used without a check later on, so a sheep needs one; the shadow may be
    // missing.
    mAnimator = Get<Animator>();
    mShadow = Get<ShadowMeshGenerator>();
    mBounds = GlobalGameObjects::MainMenuController()->bounds;
    SetRandomWoolsize();
    DisableHat();
    SetFemale(Random::Chance(0.5f));
}

void MainMenuSheep::SetRandomWoolsize()
{
    // One size serves both the overlays and the main wool below, so that they match.
    const WoolSize size = Random::Chance(0.5f) ? WoolSize::kSizeMinimum : WoolSize::kSizeSmall;
    for (SheepWoolSprite* overlay : object()->AllInChildren<SheepWoolSprite>())
        overlay->spriteRenderer()->setEnabled(overlay->woolSize == size);
    for (SheepWoolPart* part : object()->AllInChildren<SheepWoolPart>(Inactive::Include))
    {
        // Of the wool parts, the main one and the two left thighs are shown; the renderers of the
        // others are switched off.
        const bool isMain = part->woolPart == WoolPart::kPartWoolMain;
        const bool isThigh = part->woolPart == WoolPart::kPartLegLeftBackThigh || part->woolPart == WoolPart::kPartLegLeftFrontThigh;
        part->spriteRenderer()->setEnabled(isMain || isThigh);
        if (isMain)
            part->spriteRenderer()->setSprite(GlobalGameObjects::WoolSpriteProvider()->GetSpriteForWoolSize(size));
    }
}

void MainMenuSheep::DisableHat()
{
    // Whatever carries an AnimatedSprite counts as a hat here, and it must have a SpriteRenderer
    // beside it.
    for (AnimatedSprite* hat : object()->AllInChildren<AnimatedSprite>(Inactive::Include))
        hat->Get<SpriteRenderer>()->setEnabled(false);
}

// Females face to the right at first, males to the left.
void MainMenuSheep::SetFemale(bool female)
{
    // Inactive children are searched too, because the pair of eyes switched off last time may be
    // the one needed when the sheep is put there again.
    if (auto* eyes = InChildren<SheepPartEyesFemale>(Inactive::Include))
        eyes->object()->setActive(female);
    if (auto* eyes = InChildren<SheepPartEyesMale>(Inactive::Include))
        eyes->object()->setActive(!female);
    Vector3 scale = transform()->localScale();
    // The absolute value drops whatever sign an earlier turn has left: -1 becomes 1 for a male and
    // stays -1 for a female.
    scale.x = female ? -std::abs(scale.x) : std::abs(scale.x);
    transform()->setLocalScale(scale);
    if (!mShadow)
        return;
    // A flipped shadow goes with a negative scale.x. The flag has to be set before
    // FlipShadowSmooth, which reads it to choose the side.
    mShadow->SetFlipped(female);
    FlipShadowSmooth(0, false);
}

// The face begins at any of its quarters, so that two sheep side by side don't blink together.
static void ShowFace(Animator& animator) { animator.Play("head_happy_default", 1, static_cast<float>(Random::Int(0, 4)) / 4); }

// ---------------------------------------------------------------- Menu and game

void MainMenuSheep::ActivateBackgroundObject()
{
    setEnabled(true);
    StartRoutine(Random::Chance(0.5f) ? Idle() : MoveRandomly());
}

void MainMenuSheep::DeactivateBackgroundObject()
{
    setEnabled(false);
    StopAllRoutines();
    // MoveToTarget clears this at its end, which a stopped routine doesn't reach. Left true, a
    // bump during the game would send the sheep walking.
    mIsWalking = false;
    // Turning and grazing set the weight of the head layer to 0; without this the face would stay
    // hidden after them.
    mAnimator->SetLayerWeight(1, 1);
    mAnimator->Play("body_idle_default", 0);
    ShowFace(*mAnimator);
}

// ---------------------------------------------------------------- What it does

void MainMenuSheep::Animate(const char* body, float headWeight)
{
    // Layer 0 is the body and layer 1 the head. With weight 0 the body's clip moves the head as
    // well, so no face is started.
    mAnimator->SetLayerWeight(1, headWeight);
    mAnimator->CrossFadeSeconds(body, kFade, 0);
    if (headWeight > 0)
        ShowFace(*mAnimator);
}

static SceneObject* FindGrass(Vector3 position)
{
    constexpr float kNear = 2;
    // Takes the first tuft that the query returns, which need not be the nearest; null if there is
    // none within 2 units.
    for (const Collider* collider : Physics::Sphere(position, kNear))
        if (collider->object()->tag() == "Grass")
            return collider->object();
    return nullptr;
}

Routine MainMenuSheep::Idle()
{
    Animate("body_idle_default", 1);
    co_await Helper::WaitForRealSeconds(Random::Float(5, 10));
    SceneObject* grass = Random::Chance(0.5f) ? FindGrass(transform()->position()) : nullptr;
    // The next step is started and not awaited, so this routine ends here instead of staying open
    // beneath an endless chain.
    StartRoutine(grass ? EatGrass(grass) : MoveRandomly());
}

Routine MainMenuSheep::MoveRandomly()
{
    co_await MoveToTarget(FindTargetPosition());
    StartRoutine(Idle());
}

Vector3 MainMenuSheep::FindTargetPosition() const
{
    const float x = Random::Float(mBounds.minX, mBounds.maxX);
    const float z = Random::Float(mBounds.minZ, mBounds.maxZ);
    // MoveToTarget keeps the sheep on the ground and measures its distance in three dimensions, so
    // a target above or below the ground might not be reached.
    return { x, GlobalGameObjects::WorldGenerator()->GetGroundHeight(x, z), z };
}

Routine MainMenuSheep::EatGrass(Ref<SceneObject> grass)
{
    constexpr float kReach = 0.75f;                             // of its neck
    // The sheep stops on the side it comes from. From x 3 to grass at 5 it walks to 4.25 and faces
    // the tuft; from 4.8 it backs off to 4.25, looks away and has to turn.
    const float side = transform()->position().x < grass->transform()->position().x ? -kReach : kReach;
    Vector3 target = grass->transform()->position();
    target.x += side;
    target.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(target);
    co_await MoveToTarget(target);
    // The tuft may vanish during the walk or the turn, hence a check after each of them.
    if (grass && FacesAway(grass->transform()->position().x))
        co_await TurnAround();
    if (!grass)
    {
        StartRoutine(Idle());
        co_return;
    }
    Animate("animation_eating2_happy", 0);
    // The wait ends 0.1 seconds before the clip does, so that the next cross-fade overlaps its
    // end.
    co_await Helper::WaitForRealSeconds(AnimationLoader::GetAnimationDuration("animation_eating2_happy") - kFade);
    StartRoutine(MoveRandomly());
}

// Sheep are drawn looking to the left.
bool MainMenuSheep::FacesAway(float x) const
{
    const float way = x - transform()->position().x;
    // A positive scale looks left. At x 3 with scale 1, a target at 5 gives way 2, so the sheep
    // faces away. Straight ahead in depth, with way 0, no turn is needed.
    return way != 0 && (way > 0) == (transform()->localScale().x > 0);
}

Routine MainMenuSheep::MoveToTarget(Vector3 target)
{
    constexpr float kSpeed = 0.5f;                              // units per second
    constexpr float kThere = 0.05f;                             // squared
    // Set before the turn, so that a bump while turning counts too.
    mIsWalking = true;
    if (FacesAway(target.x))
        co_await TurnAround();
    Animate("body_walking_default", 1);
    // The limit is compared with the squared length, so the sheep stops about 0.22 units from the
    // target.
    for (Vector3 way = target - transform()->position(); way.sqrMagnitude() > kThere; way = target - transform()->position())
    {
        Vector3 position = transform()->position() + way.normalized() * (kSpeed * RealTimesystem::RealDeltaTime());
        position.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(position);
        transform()->setPosition(position);
        MarkShadow();
        co_await NextFrame();
    }
    mIsWalking = false;
}

// Two sheep that bump into each other don't walk around each other: this one walks off somewhere else.
void MainMenuSheep::ContactBegan(Collider& other)
{
    if (!mIsWalking || other.object()->tag() != "Sheep")
        return;
    // The old chain has to end first, or two routines would move the sheep at once.
    StopAllRoutines();
    FlipShadowSmooth(0, false);                                 // perhaps it was just turning
    StartRoutine(MoveRandomly());
}

// ---------------------------------------------------------------- Turning

Routine MainMenuSheep::TurnAround()
{
    for (const bool turnToCenter : { false, true })
    {
        const char* clip = turnToCenter ? "body_turn_02" : "body_turn_01";
        const float duration = AnimationLoader::GetAnimationDuration(clip);
        Animate(clip, 0);
        // A clip of length 0 skips the loop, so there is no division by zero.
        for (float time = 0; time < duration; time += RealTimesystem::RealDeltaTime())
        {
            FlipShadowSmooth(time / duration, turnToCenter);
            co_await NextFrame();
        }
        if (turnToCenter)
            break;
        const Vector3 scale = transform()->localScale();
        // Picture and shadow flag change with no await between them, so a turn that is stopped
        // midway leaves the two in agreement.
        transform()->setLocalScale({ -scale.x, scale.y, scale.z });
        if (mShadow)
            mShadow->SetFlipped(scale.x > 0);
    }
    // The last step of the loop stays below full progress; this brings the shadow exactly to rest.
    FlipShadowSmooth(0, false);
}

// Halfway the shadow points at the player, and the picture is mirrored.
void MainMenuSheep::FlipShadowSmooth(float progress, bool turnToCenter)
{
    constexpr float kOffset = 0.1f;
    if (!mShadow)
        return;
    // Turned runs from 0 to 1 in the first half and back in the second. Unflipped at progress 0.5,
    // the anchor is 0.55 and the angle 45 degrees. After the flip, progress 0.25 gives turned
    // 0.75, anchor 0.475 and -67.5 degrees.
    const float turned = turnToCenter ? 1 - progress : progress;
    const float side = mShadow->IsFlipped() ? -1 : 1;
    mShadow->shadowAnchor.x = 0.5f + kOffset * side * (1 - turned);
    mShadow->SetTurnAngle(turned * side * Maths::kPi / 2);
    MarkShadow();
}

void MainMenuSheep::MarkShadow()
{
    if (mShadow)
        mShadow->SetDirty();
}
