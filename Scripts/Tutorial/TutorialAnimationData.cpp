/*
 * Swaps the pad buttons drawn in a tutorial animation for those that GamePadHints gives. Start
 * collects the pictures under the child "hand" once, and after each update their present sprites
 * are compared by name with a short list.
 */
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
    // Inactive pictures are collected too, so one that is switched on later is found. Without a
    // hand the list stays empty and the update does nothing.
    const SceneObject* hand = object()->FindNamed("hand");
    const std::vector<SpriteRenderer*> pictures = hand ? hand->AllInChildren<SpriteRenderer>(Inactive::Include) : std::vector<SpriteRenderer*>();
    mButtons.assign(pictures.begin(), pictures.end());
}

// The clips know the buttons of one make of pad; the player may have another.
void TutorialAnimationData::AfterUpdate()
{
    static constexpr std::pair<const char*, GamePadButton> kButtons[] = { { "xbox_A", GamePadButton::kButtonA },
        { "xbox_LB", GamePadButton::kButtonLeftShoulderUpper }, { "xbox_RB", GamePadButton::kButtonRightShoulderUpper } };
    const GamePadHints* hints = GlobalGameObjects::GamePadHints();
    // The name is looked at anew each time, because an animation may set its own sprite again.
    // Pictures with other names stay as they are.
    for (SpriteRenderer* picture : mButtons)
        for (const auto& [name, button] : kButtons)
            if (hints && picture && picture->sprite() && picture->sprite()->name() == name)
                picture->setSprite(hints->GetSpriteForButton(button));
}
