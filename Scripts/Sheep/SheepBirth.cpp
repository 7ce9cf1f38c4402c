/*
 * Stages the birth of a lamb with an object from the pool. OnActivated spawns the real lamb at
 * once but hides it, while the pictures of this object play the scene after StartAnimation.
 * BringLamb makes the lamb wait one frame later and returns this object to the pool after the
 * delay. OnDeactivated reveals the lamb, so a birth that ends early takes the same path as a
 * complete one. The colour has to arrive through SetSheepColor before that first frame is over, or
 * the lamb gets the previous one.
 */
#include "Scripts/Sheep/SheepBirth.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Animation/CustomColor.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/Sheep/SheepSprite.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateWaiting.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/World/ColorZones/ColorizableSheep.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"

class ChallengeBlackSheep;
class ChallengeNewSheep;

// Names of the child objects that ShowPictures switches. A child that isn't found is skipped
// silently, so these have to match the object's tree.
static constexpr const char* kCloud = "cloud_all_transform";
static constexpr const char* kSheep = "sheep_transform";

const ComponentClass<SheepBirth> SheepBirth::registered = ComponentClass<SheepBirth>("SheepBirth")
    .Interface<IPoolable>()
    .Field("delay", &SheepBirth::delay);

// ---------------------------------------------------------------- The pictures

void SheepBirth::ShowPictures(bool shown)
{
    for (const char* part : { kCloud, kSheep })
        if (SceneObject* picture = object()->Find(part))
            picture->setActive(shown);
}

void SheepBirth::SetSheepColor(SheepColor color)
{
    mSheepColor = color;
    if (color == SheepColor::kBlack)
        ChallengeController::OnChallengeProgress<ChallengeBlackSheep>(1, true, NO_ITEM,
            transform()->position() + Checkmark::OFFSET_SHEEP);
    if (auto* look = Get<ColorizableSheep>())
        look->WoolColorChanged(CustomColor::GetColor(color));
    // Wool without the tag is there for white lambs only.
    for (SheepSprite* sprite : object()->AllInChildren<SheepSprite>(Inactive::Include))
        if (sprite->spriteType == SheepSprite::SheepSpriteType::kWool)
            sprite->spriteRenderer()->setEnabled(color == SheepColor::kWhite || sprite->object()->tag() == "Sheep");
}

void SheepBirth::StartAnimation()
{
    ShowPictures(true);
    // The last result goes back in, so the call knows where the object was drawn before.
    mIsInSky = Cloud::CloudMaster::DrawInSkyOrBelow(*object(), mIsInSky);
    if (auto* animator = Get<Animator>())
        animator->Play("birth");
}

// ---------------------------------------------------------------- The lamb

void SheepBirth::OnActivated()
{
    Get<SaveGameObjectPool>()->save = false;
    ShowPictures(false);
    SheepSpawner* spawner = GlobalGameObjects::SheepSpawner();
    // Without a spawner there is no lamb; the birth still runs its time and goes back to the pool.
    mBabySheep = spawner ? spawner->SpawnBabySheep(transform()->position(), false) : nullptr;
    if (mBabySheep)
        HideLamb();
    StartRoutine(BringLamb());
}

// When the birth is cut short the lamb is there all the same.
void SheepBirth::OnDeactivated()
{
    // Has to happen before the pictures are hidden, because ShowLamb takes the lamb's position
    // from the picture only while that is active.
    if (mBabySheep)
        ShowLamb();
    ShowPictures(false);
}

Routine SheepBirth::BringLamb()
{
    co_await NextFrame();                                   // now the lamb has started, and the cloud has told its colour
    if (mBabySheep)
        MakeLambWait();
    co_await Seconds(delay);
    ObjectPool::GetInstance().PoolObject(object(), ObjectPool::ObjectType::kSheepBabyBirth, 0, true);
}

// Switches off single parts instead of the whole lamb, so that its other components keep running
// and it can start and be given a state. Gravity goes off as well, since its colliders no longer
// hold it.
void SheepBirth::HideLamb()
{
    mHiddenParts.clear();
    for (Component* part : mBabySheep->AllInChildren<Component>(Inactive::Include))
    {
        // Parts that are already off are not remembered, so ShowLamb doesn't turn on something
        // that was meant to be off.
        if (!part->enabled() || !(As<Renderer>(part) || As<Collider>(part) || As<ShadowMeshGenerator>(part)))
            continue;
        part->setEnabled(false);
        mHiddenParts.emplace_back(part);
    }
    mBabySheep->Get<SheepMover>()->useGravity = false;
}

void SheepBirth::MakeLambWait()
{
    // Keeps the lamb in place without reacting to input until ShowLamb releases it.
    mBabySheep->Get<SheepStateMachine>()->Force<StateWaiting>([](StateWaiting& state) { state.acceptInputs = false; });
    // A game that is saved now keeps the colour.
    mBabySheep->Get<BaseAnimationController>()->SetSheepColor(mSheepColor, true);
    ChallengeController::OnChallengeProgress<ChallengeNewSheep>(transform()->position() + Checkmark::OFFSET_SHEEP);
}

void SheepBirth::ShowLamb()
{
    // Clears the member at once, so a second deactivation finds no lamb to show. The caller has to
    // make sure there is one.
    SceneObject& lamb = *std::exchange(mBabySheep, nullptr);
    // A part may have been destroyed during the birth; its reference is then empty and is skipped.
    for (const Ref<Component>& part : mHiddenParts)
        if (part)
            part->setEnabled(true);
    mHiddenParts.clear();
    lamb.Get<SheepMover>()->useGravity = true;
    // Parts and gravity are restored even then, so the lamb isn't left half switched off; only
    // placing it and changing its state are left out.
    if (!lamb.activeInTree())                          // it was taken away with everything else
        return;
    // The lamb stands up where the clip has left its picture.
    if (const SceneObject* picture = object()->Find(kSheep); picture && picture->active())
        lamb.transform()->setPosition(picture->transform()->position());
    lamb.Get<BaseAnimationController>()->SetHatSprite(HatSpriteProvider::Hat(), AnimatedSprite::HatType::kNone);
    // Only a lamb that still waits is made to fall; one that has got another state in the meantime
    // keeps it.
    if (auto* states = lamb.Get<SheepStateMachine>(); states->Is<StateWaiting>())
        states->Force<StateFalling>();
}
