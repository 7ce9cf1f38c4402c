/*
 * Picks a random sprite for each stage of a conifer and one animation for the whole tree, then
 * plays it. The choice is made once in Start; enabling the tree again replays the same animation.
 */
#include "Scripts/World/ConiferRandomizer.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Items/RollTarget.h"

static const RecordClass<ConiferRandomizer::Stage> stage = RecordClass<ConiferRandomizer::Stage>("ConiferRandomizer.Stage")
    .Field("renderer", &ConiferRandomizer::Stage::renderer)
    .Field("variations", &ConiferRandomizer::Stage::variations);

const ComponentClass<ConiferRandomizer> ConiferRandomizer::registered = ComponentClass<ConiferRandomizer>("ConiferRandomizer")
    .Field("stages", &ConiferRandomizer::mStages)
    .Field("animations", &ConiferRandomizer::mAnimations);

void ConiferRandomizer::Start()
{
    // A stage without a renderer or variations keeps the picture it has.
    for (const Stage& part : mStages)
        if (part.renderer && !part.variations.empty())
            part.renderer->setSprite(Random::Pick(part.variations));
    if (mAnimations.empty())
        return;
    mAnimation = Random::Pick(mAnimations);
    // The roll target gets the same name, so that its default animation agrees with the sway.
    if (auto* hit = Get<RollTarget>())
        hit->defaultAnimation = mAnimation;
    Sway();
}

// Does nothing while mAnimation is empty, as when Enabled comes before Start has picked.
void ConiferRandomizer::Sway() const
{
    if (auto* animator = Get<Animator>(); animator && !mAnimation.empty())
        animator->Play(mAnimation);
}
