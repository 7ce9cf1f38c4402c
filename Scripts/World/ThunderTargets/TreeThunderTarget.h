// TreeThunderTarget.h
// A tree that is struck turns black for a moment.
#pragma once

#include "Scripts/World/ThunderTargets/ThunderTarget.h"

class ColorizableObject;

class TreeThunderTarget : public ThunderTarget
{
public:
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
    Ref<ColorizableObject> colorizableObject;                   // set in the template; none: no change of colour
};
