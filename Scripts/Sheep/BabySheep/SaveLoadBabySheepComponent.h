// SaveLoadBabySheepComponent.h
// What of a sheep goes into the save file. A lamb has exactly this.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/Sheep/SheepSaveData.h"

class SaveLoadBabySheepComponent : public Behaviour, public ISavegameSerializeable
{
public:
    void OnLoad(const AttributeKinds&) override {}

protected:
    FlockSheep& Sheep() const;
    // The look needs the whole rig: it is applied when the rest was loaded.
    void InNextFrame(std::function<void()> action);

private:
    template <class T, T FlockSheep::*value> T GetValue() const;
    template <class T, T FlockSheep::*value, class Saved> void SetValue(const Saved& loaded);

    Vector3 SheepPosition() const;
    void SetSheepPosition(Vector3 position);
    SheepColor WoolColor() const;
    void SetWoolColor(SheepColor color);
    ClassInfo CurrentSheepPlan() const;                 // what it goes on with after loading
    void SetCurrentSheepPlan(ClassInfo plan);
    Routine StartPlanWhenLoaded(ClassInfo plan);
    HatSpriteProvider::Hat CurrentHat() const;
    void SetCurrentHat(HatSpriteProvider::Hat hat);
    AnimatedSprite::HatType CurrentHatType() const;
    void SetCurrentHatType(AnimatedSprite::HatType type);
    void ShowHat();
    static const ComponentClass<SaveLoadBabySheepComponent> registered;

    mutable Ref<FlockSheep> mFlockSheep;
    HatSpriteProvider::Hat mCurrentHat{};               // as loaded, until it is shown
    AnimatedSprite::HatType mCurrentHatType{};
};
