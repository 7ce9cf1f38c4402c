/*
 * Shows hats and helmets on the lamb, with a picture for each view of its head. Init gathers the
 * hat sprites below the object once, and SetHatSprite makes sure of that before it switches their
 * renderers and the ears. Reset goes back to a bare head and white wool.
 */
#include "Scripts/Animation/BabyAnimationController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Animation/AnimatedBabySprite.h"
#include "Scripts/General/GlobalGameObjects.h"

const ComponentClass<BabyAnimationController> BabyAnimationController::registered = ComponentClass<BabyAnimationController>("BabyAnimationController")
    .Base<BaseAnimationController>()
    .Field("earFront", &BabyAnimationController::earFront)
    .Field("earBack", &BabyAnimationController::earBack)
    .Field("cameraLookRenderer", &BabyAnimationController::cameraLookRenderer)
    .Field("cameraLookSprite", &BabyAnimationController::cameraLookSprite)
    .AfterOrder(AfterUpdateStep::kLooks);

void BabyAnimationController::Init()
{
    if (mInitialized)
        return;
    InitializeHats();
    BaseAnimationController::Init();
}

void BabyAnimationController::InitializeHats()
{
    mHats.clear();
    // Includes inactive objects, which may be switched on later. The middle layer is left out
    // because PictureFor knows only front and back and would give it the back picture.
    for (AnimatedBabySprite* sprite : object()->AllInChildren<AnimatedBabySprite>(Inactive::Include))
        if (sprite->layout != AnimatedSprite::HatLayout::kMiddle && sprite->orientation != HatOrientation::kUp)
            mHats.push_back({ sprite, sprite->Get<SpriteRenderer>() });
}

void BabyAnimationController::SetHatSprite(Hat hat, HatType type)
{
    Init();
    // It takes both a type and a hat: kHelmet with an empty Hat counts as bareheaded, so the ears
    // stay visible.
    const bool isWorn = type != HatType::kNone && hat != Hat();
    mCurrentHat = isWorn ? hat : Hat();
    mHatType = isWorn ? type : HatType::kNone;
    const HatSpriteProvider* pictures = isWorn ? GlobalGameObjects::HatSpriteProvider() : nullptr;
    for (const auto& [sprite, renderer] : mHats)
    {
        if (!sprite || !renderer)
            continue;
        // Sprites of the other type are switched off, so a hat and a helmet never show together.
        const bool isShown = pictures && sprite->type == type;
        renderer->setEnabled(isShown);
        if (isShown)
            renderer->setSprite(PictureFor(*sprite, *pictures));
    }
    for (SceneObject* ear : { earFront.get(), earBack.get() })
        if (ear)
            ear->setActive(mHatType != HatType::kHelmet);
    CheckForAchievements();
}

Sprite* BabyAnimationController::PictureFor(const AnimatedBabySprite& sprite, const HatSpriteProvider& pictures) const
{
    const HatSpriteProvider::Layers layers = pictures.GetBabyHatSprites(mCurrentHat);
    const HatSpriteProvider::HatSprites& views = sprite.layout == AnimatedSprite::HatLayout::kFront ? layers.front : layers.back;
    const auto view = views.find(sprite.orientation);
    // A hat may lack a view. The null then replaces the former hat's picture, which would
    // otherwise stay.
    return view == views.end() ? nullptr : view->second.get();
}

bool BabyAnimationController::IsLookingIntoCamera() const
{
    // Without the checks, an unset picture would match a renderer that shows none.
    return cameraLookRenderer && cameraLookSprite && cameraLookRenderer->sprite() == cameraLookSprite;
}

void BabyAnimationController::Reset()
{
    SetHatSprite(Hat(), HatType::kNone);
    SetSheepColor(SheepColor::kWhite, true);
}
