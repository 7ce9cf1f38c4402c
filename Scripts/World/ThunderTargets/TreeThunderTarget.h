// TreeThunderTarget.h
// A tree that is struck drops wood and turns black for a moment. Too much of that is the end of it.
#pragma once

#include "Scripts/World/ThunderTargets/ThunderTarget.h"

class ColorizableObject;
class TweenComponent;

class TreeThunderTarget : public ThunderTarget
{
public:
    void OnHitByThunder(int identifier) override;

    // Not while the player moves it.
    bool IsActive() const { return mIsActive; }
    void SetActive() { mIsActive = true; }
    void SetInactive() { mIsActive = false; }

protected:
    void Start() override;
    void HitByThunder(int identifier) override;

private:
    static const ComponentClass<TreeThunderTarget> registered;
    void Blacken(float part);

    bool mIsActive = true;
    Ref<TweenComponent> mFlash;
    Ref<ColorizableObject> colorizableObject;                   // set in the template; none: no change of colour
};
