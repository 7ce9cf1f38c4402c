// BabyTrampolineAnimationController.h
// The looks of the lamb that is seen jumping on a trampoline in place of the real one.
#pragma once

#include "Scripts/Animation/BabyAnimationController.h"

class BabyTrampolineAnimationController : public BabyAnimationController
{
public:
    int GetHighlightMask() const override { return 0; }
    void CheckForAchievements() override {}

protected:
    void Start() override { Init(); }
    void AfterUpdate() override {}
    void Init() override;

private:
    static const ComponentClass<BabyTrampolineAnimationController> registered;
};
