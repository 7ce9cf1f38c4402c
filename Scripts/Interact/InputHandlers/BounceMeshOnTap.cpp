/*
 * Answers a touch with a sound, a call through BounceOnTap and a short swelling of the mesh.
 * TriggerBounce leaves a puddle to its own generator; for others it notes the size at rest and
 * starts a quarter-second tween, which feeds its progress to UpdateSize.
 */
#include "Scripts/Interact/InputHandlers/BounceMeshOnTap.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"
#include "Scripts/Tween/TweenComponent.h"
#include "Scripts/Tween/TweenValueCustom.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"

const ComponentClass<BounceMeshOnTap> BounceMeshOnTap::registered = ComponentClass<BounceMeshOnTap>("BounceMeshOnTap")
    .Base<InputHandler>()
    .Field("bounceChildren", &BounceMeshOnTap::bounceChildren)
    .Field("soundGroup", &BounceMeshOnTap::soundGroup);

void BounceMeshOnTap::Start()
{
    InputHandler::Start();
    SetPriority(PRIORITY_DEFAULT);
    mMeshGenerator = Get<MeshGenerator>();
    mTweenComponent = object()->GetOrAdd<TweenComponent>();
    // The same component runs the next bounce, so it has to outlast a finished tween.
    mTweenComponent->destroyOnFinish = false;
}

void BounceMeshOnTap::TriggerBounce()
{
    BounceOnTap::CallSheep(*object());
    if (!soundGroup.empty())
        Sound::Play(soundGroup, { .position = transform()->position() });
    if (auto* puddle = dynamic_cast<PuddleMeshGenerator*>(mMeshGenerator.get()))
        return puddle->Bounce();
    if (!mMeshGenerator || !mTweenComponent)
        return;
    mTweenComponent->Skip();                            // back to its size at rest
    // Read only after the skip: a size taken in mid-swing would become the new rest, and quick
    // touches would make the mesh grow.
    mShadowsize = mMeshGenerator->shadowSize;
    mTweenComponent->RunInternally({ std::make_shared<TweenValueCustom>([this](float progress) { UpdateSize(progress); }, 0.25f,
        Tween::TweenType::kTweenLinear) });
}

void BounceMeshOnTap::UpdateSize(float progress)
{
    // One full wave: 1 at progress 0, 1.2 at a half and 1 again at the end.
    const float factor = 1 + 0.2f * (1 - std::cos(2 * Maths::kPi * progress)) / 2;
    mMeshGenerator->shadowSize = mShadowsize * factor;
    mMeshGenerator->SetDirty();
    if (!bounceChildren)
        return;
    // The object itself is left out, as the search can return its own picture, too.
    for (SpriteRenderer* picture : object()->AllInChildren<SpriteRenderer>())
        if (picture->object() != object())
            picture->transform()->setLocalScale({ 1, factor, 1 });
}
