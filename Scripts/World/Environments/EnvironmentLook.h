// EnvironmentLook.h
// Some things look different in each environment: a tree is green on the farm, dry in the wild west and white in winter. On
// the object of the picture, or of the particles; where nothing is said it stays as it is.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <vector>

class Sprite;

class EnvironmentLook : public Behaviour
{
protected:
    void Created() override;
    void Enabled() override;
    void Destroyed() override;

private:
    static const ComponentClass<EnvironmentLook> registered;
    void Choose();

    // Set in the template. Of several pictures one is drawn by lot; particles take them all.
    std::vector<Ref<Sprite>> pirate;
    std::vector<Ref<Sprite>> wildWest;
    std::vector<Ref<Sprite>> winter;

    std::vector<Ref<Sprite>> mUsual;
};
