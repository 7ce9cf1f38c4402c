#include "Scripts/Tutorial/TutorialAnimationData.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/GamePadHints.h"

const ComponentClass<TutorialAnimationData> TutorialAnimationData::registered = ComponentClass<TutorialAnimationData>("TutorialAnimationData")
    .Field("spriteMaterial", &TutorialAnimationData::spriteMaterial)
    .Field("textMaterial", &TutorialAnimationData::textMaterial);

void TutorialAnimationData::Start()
{
    const SceneObject* hand = object()->FindNamed("hand");
    mHand = hand ? hand->Get<SpriteRenderer>() : nullptr;
    const SceneObject* button = hand ? hand->FindNamed("pad_button") : nullptr;
    mPadButton = button ? button->Get<SpriteRenderer>() : nullptr;
}

// The clips know the buttons of one make of pad; the player may have another.
void TutorialAnimationData::AfterUpdate()
{
    const GamePadHints* hints = GlobalGameObjects::GamePadHints();
    for (SpriteRenderer* picture : { mHand.get(), mPadButton.get() })
    {
        const std::string name = hints && picture && picture->sprite() ? picture->sprite()->name() : "";
        if (name == "xbox_A")
            picture->setSprite(hints->GetSpriteForButton(GamePadButton::kButtonA));
        else if (name == "xbox_LB")
            picture->setSprite(hints->GetSpriteForButton(GamePadButton::kButtonLeftShoulderUpper));
        else if (name == "xbox_RB")
            picture->setSprite(hints->GetSpriteForButton(GamePadButton::kButtonRightShoulderUpper));
    }
}
