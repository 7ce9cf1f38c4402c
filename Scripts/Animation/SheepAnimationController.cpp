/*
 * Dresses a sheep and keeps its hat turned with its head. InitializeHats sorts the sprites of the
 * rig into three sets of layers: hat, flying hat and helmet. SetHatSprite then fills and enables
 * the sets that suit the hat type. The clips move hatOrientation, and AfterUpdate turns it into an
 * orientation that is passed to the layers of the three sets. The eyes follow the gender, at Init
 * and whenever the flock sheep reports a change.
 */
#include "Scripts/Animation/SheepAnimationController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/Hats.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"

#include <cmath>

const ComponentClass<SheepAnimationController> SheepAnimationController::registered = ComponentClass<SheepAnimationController>("SheepAnimationController")
    .Base<BaseAnimationController>()
    .Field("hatOrientation", &SheepAnimationController::hatOrientation)
    .Field("earFront", &SheepAnimationController::earFront)
    .Field("earBack", &SheepAnimationController::earBack)
    .AfterOrder(AfterUpdateStep::kLooks);

void SheepAnimationController::Init()
{
    // SetHatSprite calls Init too, so a later run must not add the gender listener a second time.
    if (mInitialized)
        return;
    InitializeHats();
    BaseAnimationController::Init();
    if (mFlockSheep)
        mFlockSheep->OnGenderChanged.Add(this, &SheepAnimationController::HandleEyes);
    HandleEyes();
}

void SheepAnimationController::InitializeHats()
{
    // Inactive children count as well, or a part that is hidden at this moment would never get its
    // layer set up.
    for (AnimatedSprite* sprite : object()->AllInChildren<AnimatedSprite>(Inactive::Include))
        if (HatSpriteAnimationData* layer = LayerOf(*sprite))
            layer->Init(*sprite->object(), mSharedMaterial);
    // AfterUpdate reacts to a change from this starting value.
    mCurrentHatOrientation = hatOrientation;
}

HatSpriteAnimationData* SheepAnimationController::LayerOf(const AnimatedSprite& sprite)
{
    // The layout serves as array index, so its values must run from 0 to 2 in the order that Show
    // uses: front, middle, back.
    const auto layout = static_cast<size_t>(sprite.layout);
    // The helmet's middle layer is never bound to a renderer. Calls on it do nothing visible, so
    // the loops over the sets need no special case.
    if (sprite.type == HatType::kHelmet)
        return sprite.layout == AnimatedSprite::HatLayout::kMiddle ? nullptr : &mHelmet[layout];
    if (sprite.type == HatType::kHat)
        return sprite.usage == AnimatedSprite::HatUsage::kFlying ? &mHatFlying[layout] : &mHat[layout];
    return nullptr;
}

void SheepAnimationController::SetHatSprite(Hat hat, HatType type)
{
    // A hat may be set before the usual start, and the layers need their renderers first.
    Init();
    mCurrentHat = hat;
    mHatType = type;
    // Everything goes off first, so a change from hat to helmet or to no hat leaves no old layer
    // visible.
    for (Layers* layers : { &mHat, &mHatFlying, &mHelmet })
        for (HatSpriteAnimationData& layer : *layers)
            layer.SetActive(false);
    const HatSpriteProvider* pictures = type == HatType::kNone ? nullptr : GlobalGameObjects::HatSpriteProvider();
    if (pictures && type == HatType::kHelmet)
        Show(mHelmet, *pictures);
    else if (pictures)
    {
        Show(mHat, *pictures);
        Show(mHatFlying, *pictures);
    }
    // The helmet covers the ears; with another type they come back.
    for (SpriteRenderer* ear : { earFront.get(), earBack.get() })
        if (ear)
            ear->setEnabled(type != HatType::kHelmet);
    // Forced, because the orientation is usually the same as before and would otherwise not be
    // passed on to the layers.
    SetHatOrientation(mOrientation, true);
    CheckForAchievements();
}

void SheepAnimationController::Show(Layers& layers, const HatSpriteProvider& pictures)
{
    const HatSpriteProvider::Layers sprites = pictures.GetHatSprites(mCurrentHat);
    const HatSpriteProvider::HatSprites* ofLayer[] = { &sprites.front, &sprites.middle, &sprites.back };
    for (size_t i = 0; i < layers.size(); ++i)
    {
        layers[i].SetSprites(*ofLayer[i]);
        layers[i].SetActive(true);
    }
}

void SheepAnimationController::SetHatOrientation(HatOrientation orientation, bool forced)
{
    if (orientation == mOrientation && !forced)
        return;
    mOrientation = orientation;
    for (Layers* layers : { &mHat, &mHatFlying, &mHelmet })
        for (HatSpriteAnimationData& layer : *layers)
            layer.SetOrientation(orientation);
}

void SheepAnimationController::AfterUpdate()
{
    // Clips may blend through fractions, so the nearest whole step counts: (0.2, 0.9) becomes (0,
    // 1), and 0 + 2 * 1 gives 2, kFront. The enum's numbers must keep fitting this sum.
    const Vector2 rounded{ std::nearbyint(hatOrientation.x), std::nearbyint(hatOrientation.y) };
    if ((rounded - mCurrentHatOrientation).sqrMagnitude() >= 1e-10f)
    {
        mCurrentHatOrientation = rounded;
        SetHatOrientation(static_cast<HatOrientation>(static_cast<int>(rounded.x + 2 * rounded.y)), false);
    }
    BaseAnimationController::AfterUpdate();
}

void SheepAnimationController::HandleEyes()
{
    if (mFlockSheep)
        ShowEyes(mFlockSheep->gender() == FlockSheep::SheepGender::Female);
}

void SheepAnimationController::ShowEyes(bool female)
{
    // The hidden pair is inactive, so the search has to include inactive parts to be able to show
    // it again.
    if (const auto* eyes = InChildren<SheepPartEyesFemale>(Inactive::Include))
        eyes->object()->setActive(female);
    if (const auto* eyes = InChildren<SheepPartEyesMale>(Inactive::Include))
        eyes->object()->setActive(!female);
}

void SheepAnimationController::GetRandomLook()
{
    using enum HatSpriteProvider::Hat;
    // No hat stands twice among the ten entries, so an even pick gives a bare head in two cases of
    // ten.
    static constexpr Hat hats[] = { kHatNone, kHatFootball, kHatCowboy, kHatZylinder, kHatBasecap, kHatBeret, kHatChinese, kHatSombrero, kHatViking, kHatNone };
    const Hat hat = Random::Pick(hats);
    SetHatSprite(hat, hat == kHatNone ? HatType::kNone : hat == kHatFootball ? HatType::kHelmet : HatType::kHat);
    SetHatOrientation(HatOrientation::kDown, false);
    SetSheepColor(RandomColor(), true);
}

void SheepAnimationController::Reset()
{
    // The gender may differ from that of the last use, so the eyes are set afresh along with the
    // bare head and white wool.
    HandleEyes();
    SetHatSprite(Hat::kHatNone, HatType::kNone);
    SetSheepColor(SheepColor::kWhite, true);
}
