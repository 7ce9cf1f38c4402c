// MainMenuGrass.h
// A tuft that the menu's sheep graze on.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Menu/MainMenuBackground/IMenuBackgroundObject.h"

class Sprite;

class MainMenuGrass : public Behaviour, public IMenuBackgroundObject
{
public:
    void CreatedBackgroundObject() override;
    void ActivateBackgroundObject() override {}
    void DeactivateBackgroundObject() override {}
    SceneObject* GetGameObject() override { return object(); }

private:
    static const ComponentClass<MainMenuGrass> registered;

    std::vector<Ref<Sprite>> sprites;                   // its looks
};
