// SaveLoadBabySheepComponent.h
// What of a sheep goes into the save file. A lamb has exactly this.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Animation/AnimatedSprite.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/Sheep/HatSpriteProvider.h"

class BaseAnimationController;

class SaveLoadBabySheepComponent : public Behaviour, public ISavegameSerializeable
{
public:
    void OnLoad(const AttributeKinds&) override {}

private:
    Vector3 SheepPosition() const;
    void SetSheepPosition(Vector3 position);
    ClassInfo CurrentSheepPlan() const;                 // what it goes on with after loading
    void SetCurrentSheepPlan(ClassInfo plan);
    Routine StartPlanWhenLoaded(ClassInfo plan);

    HatSpriteProvider::Hat CurrentHat() const;
    void SetCurrentHat(HatSpriteProvider::Hat hat);
    AnimatedSprite::HatType CurrentHatType() const;
    void SetCurrentHatType(AnimatedSprite::HatType type);
    void ShowHat();
    static const ComponentClass<SaveLoadBabySheepComponent> registered;

    HatSpriteProvider::Hat mCurrentHat{};               // as loaded, until it is shown
    AnimatedSprite::HatType mCurrentHatType{};
};
