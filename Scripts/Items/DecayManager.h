// DecayManager.h
// What the bars above worn props look like.
#pragma once

#include "Engine/Core/Behaviour.h"

class Material;
class ProgressBar;
class Sprite;

class DecayManager : public Behaviour
{
public:
    ProgressBar* CreateDecayBar(float decayValue) const;

private:
    static const ComponentClass<DecayManager> registered;

    // Set in the scene.
    Ref<Material> decayBarMaterial;
    Ref<Sprite> decayBarFrontA;
    Ref<Sprite> decayBarFrontB;
    Ref<Sprite> decayBarBack;
};
