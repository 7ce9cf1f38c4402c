/*
 * Runs a pooled beam of light from activation to its end. OnCreated collects the child components
 * once; OnActivated starts a timed call to CleanUp, which StayFor can replace and cancelCleanup
 * can block. Update refreshes the mesh and lights the sheep as the beam changes its width.
 * OnDeactivated undoes what a user of the beam has set, so that the next one starts fresh.
 */
#include "Scripts/Items/ResurrectionBeam.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/World/ColorZones/ColorZone.h"
#include "Scripts/World/ColorZones/ColorizableSheep.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LightMeshGenerator.h"

const ComponentClass<ResurrectionBeam> ResurrectionBeam::registered =
    ComponentClass<ResurrectionBeam>("ResurrectionBeam").Interface<IPoolable>();

static constexpr const char* kCleanUp = "CleanUp";
static constexpr float kSeconds = 3.75f;

void ResurrectionBeam::OnCreated()
{
    mPicture = object()->InChildren<SpriteRenderer>(Inactive::Include);
    mDefaultColor = mPicture->color();
    mGen = object()->InChildren<LightMeshGenerator>(Inactive::Include);
    cZone = object()->InChildren<ColorZone>(Inactive::Include);
}

void ResurrectionBeam::OnActivated()
{
    soundPlayed = false;
    // The beam is left out of the save, as it only lasts for seconds.
    if (auto* mark = Get<SaveGameObjectPool>())
        mark->save = false;
    CallLater(kCleanUp, kSeconds, [this] { CleanUp(); });
}

void ResurrectionBeam::OnDeactivated()
{
    sheep = nullptr;
    colorSheep = nullptr;
    // Must be cleared before the call to CleanUp below, which would otherwise return early and
    // leave tombstoneFx behind.
    cancelCleanup = false;
    mHolds.GiveBack();
    SetColor(mDefaultColor);
    CancelCalls(kCleanUp);
    CleanUp();
}

void ResurrectionBeam::SetColor(Color color) { mPicture->setColor(color); }

void ResurrectionBeam::Glitter()
{
    auto* glitter = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("particles", "pref_TombstoneFX");
    // A second call while the first effect still exists adds no other copy.
    if (glitter && !tombstoneFx)
        tombstoneFx = Copy(glitter, transform()->position(), Quaternion());
}

void ResurrectionBeam::StayFor(float seconds)
{
    // The pending call has to go first, or the beam could still end after the earlier time.
    CancelCalls(kCleanUp);
    CallLater(kCleanUp, seconds, [this] { CleanUp(); });
}

void ResurrectionBeam::CleanUp()
{
    if (cancelCleanup)
        return;
    if (tombstoneFx)
        Destroy(tombstoneFx);
    ObjectPool::GetInstance().PoolObject(object(), ObjectPool::ObjectType::kPropResurrection, 0, true);
}

void ResurrectionBeam::Update()
{
    if (mGen)
        mGen->SetDirty();
    // Played in the first Update rather than on activation, so a soundName set in between is still
    // heard.
    if (!std::exchange(soundPlayed, true))
        Sound::Play(soundName, { .delay = 0.5f, .position = transform()->position() });
    LightSheep();
}

// Dark at first, and ever brighter the wider the beam is.
void ResurrectionBeam::LightSheep()
{
    if (!sheep || !cZone)
        return;
    if (!colorSheep)
        colorSheep = sheep->Get<ColorizableSheep>();
    if (!colorSheep || cZone->forceDefault)
        return;
    // The last value shrinks as the beam widens: a scale of 0.25 gives 0.75, and from 1 upwards it
    // is 0.
    colorSheep->SetLight(object(), Color(0.1f, 0.1f, 0.1f), 1 - Clamp01(transform()->localScale().x));
    colorSheep->UpdateColor(true);
}
