/*
 * Gives the tuft one of its sprites at random each time it is put there; showing or hiding the
 * menu changes nothing.
 */
#include "Scripts/Menu/MainMenuBackground/MainMenuGrass.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"

const ComponentClass<MainMenuGrass> MainMenuGrass::registered =
    ComponentClass<MainMenuGrass>("MainMenuGrass").Field("sprites", &MainMenuGrass::sprites);

void MainMenuGrass::CreatedBackgroundObject()
{
    auto* renderer = InChildren<SpriteRenderer>();
    // Without a renderer or sprites it keeps its look.
    if (!renderer || sprites.empty())
        return;
    renderer->setSprite(Random::Pick(sprites));
}
