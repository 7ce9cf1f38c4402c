// SheepBirth.h
// The small cloud out of which a lamb jumps. The lamb belongs to the flock from the beginning, but is hidden until its
// picture has jumped out.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Animation/SheepColor.h"
#include "Scripts/ObjectPool/IPoolable.h"

#include <vector>

class SheepBirth : public Behaviour, public IPoolable
{
public:
    void SetSheepColor(SheepColor color);                   // of the lamb
    void StartAnimation();

    void OnCreated() override { ShowPictures(false); }
    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

private:
    static const ComponentClass<SheepBirth> registered;

    void ShowPictures(bool shown);
    Routine BringLamb();
    void HideLamb();
    void MakeLambWait();
    void ShowLamb();

    float delay = 1;                                        // seconds until the lamb is seen; set in the template

    SheepColor mSheepColor = SheepColor::kWhite;
    bool mIsInSky = false;                                  // drawn among the clouds
    Ref<SceneObject> mBabySheep;                            // while it is hidden
    std::vector<Ref<Component>> mHiddenParts;               // its pictures, colliders and shadow
};
