// FlockManager.h
// Knows the flock: who belongs to it, how many the pasture can feed, who may show a need right now, and which
// names are free.
#pragma once

#include "Scripts/Sheep/Flock/FlockSheep.h"

class Material;

class FlockManager : public Behaviour
{
public:
    std::vector<Ref<FlockSheep>> mSheeps;                       // the living ones, in the order in which they came
    Event<> OnSheepAmountChanged;                               // or the limit

    int GetSheepCount() const;                                  // with those that are something else for a while
    int maxSheep() const { return _maxSheep; }
    void setMaxSheep(int sheep);
    bool IsNewSheepAllowed() const { return GetSheepCount() < _maxSheep; }
    void ShowTooManySheepPopup();                               // why there is no new one

    void RegisterSheep(FlockSheep& sheep);
    void UnregisterSheep(FlockSheep& sheep);
    void RegisterSheepObject();                                 // a sheep became something else: a snowball
    void UnRegisterSheepObject();
    void SheepDied(FlockSheep& sheep);
    void SheepAmountUpdate();
    void UpdateSheepCounterAchievment();

    // ---- so that the pasture isn't full of thought bubbles
    int maxFlockSlots() const;
    bool RequestSlot(FlockSheep& sheep, bool forceSlot);
    void ReleaseSlot(FlockSheep& sheep);

    // ---- of a new sheep
    FlockSheep::SheepGender DecideGender() const;               // rather the rarer one
    std::string GetUniqueSheepName(FlockSheep::SheepGender gender) const;
    Material* GetNameMaterial(FlockSheep::SheepGender gender) const;

protected:
    void Start() override;

private:
    std::vector<std::string> UsedNames() const;
    void ShowHowToGetMoreSheep() const;
    static const ComponentClass<FlockManager> registered;

    std::vector<Ref<FlockSheep>> mSheepActionSlots;             // who shows a need
    Ref<Material> nameMaleMaterial;                             // set in the scene
    Ref<Material> nameFemaleMaterial;
    int mSheepObjects = 0;
    int _maxSheep = 10;
};
