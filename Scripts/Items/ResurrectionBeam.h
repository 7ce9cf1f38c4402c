// ResurrectionBeam.h
// A beam of light from the sky. It brings a sheep back from its tombstone, and does other wonders to sheep.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Maths/Color.h"
#include "Scripts/Menu/Popups/PopupHolds.h"
#include "Scripts/ObjectPool/IPoolable.h"

#include <string>

class ColorZone;
class ColorizableSheep;
class FlockSheep;
class LightMeshGenerator;
class SpriteRenderer;

class ResurrectionBeam : public Behaviour, public IPoolable
{
public:
    Ref<FlockSheep> sheep;                                      // whom it lights
    Ref<SceneObject> tombstoneFx;                               // ends with it
    std::string soundName = "ResurrectionBeam";
    bool cancelCleanup = false;                                 // it doesn't end by itself

    void Glitter();                                             // until it's over
    void KeepMessagesAway() { mHolds.Take(PopupHolds::Hold::kMessagesWait); }      // likewise
    void StayFor(float seconds);                                // in place of its usual time
    void SetColor(Color color);                                 // likewise
    void CleanUp();

    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void Update() override;

private:
    static const ComponentClass<ResurrectionBeam> registered;

    void LightSheep();

    Ref<SpriteRenderer> mPicture;
    Color mDefaultColor;
    Ref<LightMeshGenerator> mGen;
    Ref<ColorZone> cZone;
    Ref<ColorizableSheep> colorSheep;
    bool soundPlayed = false;
    PopupHolds mHolds;
};
