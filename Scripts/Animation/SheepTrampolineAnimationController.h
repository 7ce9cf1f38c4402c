// SheepTrampolineAnimationController.h
// The looks of the sheep that is seen jumping on a trampoline in place of the real one.
#pragma once

#include "Scripts/Animation/SheepAnimationController.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"

class SheepTrampolineAnimationController : public SheepAnimationController
{
public:
    void SetEyes(FlockSheep::SheepGender gender) { ShowEyes(gender == FlockSheep::SheepGender::Female); }
    int GetHighlightMask() const override { return 0; }
    void CheckForAchievements() override {}
    void Reset() override {}

protected:
    void Start() override { Init(); }
    void AfterUpdate() override {}
    void Init() override;

private:
    static const ComponentClass<SheepTrampolineAnimationController> registered;
};
