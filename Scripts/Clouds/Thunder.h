// Thunder.h
// A bolt of lightning: it shoots from its cloud to the ground, and the sky flashes.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/IResetable.h"
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"

class SpriteRenderer;

namespace Cloud
{
class Thunder : public Behaviour, public IResetable
{
public:
    // What a strike does to a sheep.
    static constexpr float DAMAGE = 25;
    static constexpr float HEAT = 100;
    static constexpr float ENERGY = 50;
    static constexpr float MOOD = 25;

    void StartThunder(Behaviour& cloud, Vector3 hitPoint, float duration);
    static Routine CameraFlash(float delay);

    void Reset() override;                                  // its cloud is reused

protected:
    void Update() override;

private:
    static const ComponentClass<Thunder> registered;
    void CreateStrip(const SpriteRenderer& picture);

    CachedMesh mStrip{ "Thunder" };
    Ref<SceneObject> mCloud;
    Vector3 mHitPoint;
    Vector3 mScale;
    float mTimer = 0;                                       // seconds, as the next one
    float mFlashDuration = 0;
};
}
