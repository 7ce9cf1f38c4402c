/*
 * Turns a size category into a picture. The provider hands over the pictures for the category, one
 * of them is picked by chance and passed to the CloudDeformationController of the same object, and
 * the animator plays "Bounce". Start takes the same path, so a cloud that stays small gets its
 * picture too.
 */
#include "Scripts/Clouds/CloudSpriteController.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/Clouds/CloudDeformationController.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GlobalGameObjects.h"

namespace Cloud
{
const ComponentClass<CloudSpriteController> CloudSpriteController::registered = ComponentClass<CloudSpriteController>("Cloud.CloudSpriteController");

void CloudSpriteController::ChangeCloudSize(SizeCategory newSize)
{
    // Without this check, setting the same category again would pick another picture and bounce.
    if (newSize == mCloudSize)
        return;
    mCloudSize = newSize;
    UpdateSprite();
}

// Of a thunder cloud's pictures only the first of each set is calm.
Sprite* CloudSpriteController::ChooseSprite() const
{
    const CloudSpriteProvider* provider = GlobalGameObjects::CloudSpriteProvider();
    const std::vector<Ref<Sprite>>* sprites = provider ? provider->GetSpritesForCloud(mCloudSize, mFrameType) : nullptr;
    std::vector<Sprite*> candidates;
    if (sprites)
        for (Sprite* sprite : *sprites)
            if (sprite && (mCloudSize != SizeCategory::kThunder || sprite->name().ends_with("_a.png")))
                candidates.push_back(sprite);
    // Empty without a provider, without a row for the category, or when no thunder picture's name
    // ends in _a.png. UpdateSprite then logs it and the old picture stays.
    return candidates.empty() ? nullptr : Random::Pick(candidates);
}

void CloudSpriteController::UpdateSprite()
{
    if (Sprite* sprite = ChooseSprite())
        SetSprite(sprite);
    else
        Extensions::Log(*this, false, "There is no picture of a cloud of the size {0}", NameOf(mCloudSize));
    if (auto* animator = Get<Animator>())
        animator->Play("Bounce");
}

void CloudSpriteController::SetSprite(Sprite* sprite)
{
    if (auto* picture = Get<CloudDeformationController>())
        picture->setSprite(sprite);
}
}
