/*
 * Runs the particles, splashes and sound of one shower. StartRain turns the emission on and starts
 * UpdateVolume, which fades the sound in; StopRain cuts the emission and sets mStopSoundUpdate, on
 * which the same routine fades the sound out and gives the object back to the pool. The object is
 * therefore still busy for a while after StopRain.
 */
#include "Scripts/Clouds/Rain.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/World/WorldGenerator.h"

namespace Cloud
{
const ComponentClass<Rain> Rain::registered = ComponentClass<Rain>("Cloud.Rain").Interface<IPoolable>();

static constexpr const char* kSoundGroup = "Rain";
static constexpr float kFadeTime = 0.75f;

// ---------------------------------------------------------------- The pool

void Rain::OnCreated()
{
    mParticleSystem = object()->InChildren<ParticleSystem>();
    // Kept because StopRain sets the rate to 0; StartRain needs it to let a reused object rain
    // again.
    mDefaultEmissionRate = mParticleSystem->rate();
    if (const SceneObject* splashes = object()->Find("Splash"))
        (mSplashes = splashes->Get<ParticleSystem>())->setEmission(false);
}

void Rain::OnActivated()
{
    if (auto* mark = Get<SaveGameObjectPool>())
        mark->save = false;
}

void Rain::OnDeactivated() { StopRoutine(mSoundUpdate); }

void Rain::Destroyed()
{
    if (!Config::applicationHasQuit())
        Sound::StopAt(object(), kSoundGroup);
}

// ---------------------------------------------------------------- The shower

void Rain::StartRain()
{
    Extensions::SetEmissionRate(*mParticleSystem, mDefaultEmissionRate.x, mDefaultEmissionRate.y);
    mParticleSystem->Play();
    if (mSplashes)
        mSplashes->setEmission(true);
    mSoundResult = Sound::Play(kSoundGroup, { .at = object(), .follow = true });
    mSoundResult.setVolume(0);
    // A routine that still runs has to end first, or two of them would set the volume and each
    // would pool the object.
    StopRoutine(mSoundUpdate);
    mStopSoundUpdate = false;
    mSoundUpdate = StartRoutine(UpdateVolume(kFadeTime));
}

void Rain::StopRain()
{
    Extensions::SetEmissionRate(*mParticleSystem, 0);
    if (mSplashes)
        mSplashes->setEmission(false);
    mStopSoundUpdate = true;
}

void Rain::FallFrom(float height)
{
    // Way divided by time: from a height of 6 with a lifetime of 2 seconds the speed is 3. A cloud
    // below zero gives 0, not drops that rise.
    mParticleSystem->setStartSpeed(std::max(height, 0.f) / mParticleSystem->startLifetime().y);
    WorldGenerator* ground = GlobalGameObjects::WorldGenerator();
    if (!mSplashes || !ground)
        return;
    Vector3 place = transform()->position();
    place.y = ground->GetGroundHeight(place) + 0.05f;
    mSplashes->transform()->setPosition(place);
}

Routine Rain::UpdateVolume(float fadeTime)
{
    float volume = 0;
    do
    {
        // A full fade takes fadeTime; a shower stopped at volume 0.4 is silent after 0.4 * 0.75 =
        // 0.3 seconds.
        volume = MoveTowards(volume, mStopSoundUpdate ? 0 : 1, Time::DeltaTime() / fadeTime);
        mSoundResult.setVolume(volume);
        co_await NextFrame();
    } while (!mStopSoundUpdate || volume > 0);
    Sound::StopAt(object(), kSoundGroup);
    ObjectPool::GetInstance().PoolObject(object(), ObjectPool::ObjectType::kCloudParticle, 0, true);
}
}
