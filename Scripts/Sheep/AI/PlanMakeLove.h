// PlanMakeLove.h
// Two sheep in love court and cuddle. A love heart comes of it.
#pragma once

#include "Scripts/Sheep/AI/PlanInteraction.h"

class PlanMakeLove : public PlanInteraction
{
public:
    bool skipFlirting() const;                          // the player brought them together, or has yet to see it

    void StartWaiting() override;
    void StartFlirting();
    void StartGrinning();
    void ComeCloser() { MoveToPartner(CUDDLING_DISTANCE); }
    void StartCuddling(Vector3 heartSpawnPosition);
    void OnSuccess() override;

protected:
    float GetDistanceToTarget() const override { return skipFlirting() ? CUDDLING_DISTANCE : MAX_DISTANCE; }

private:
    static constexpr float CUDDLING_DISTANCE = 0.75f;
    static const ComponentClass<PlanMakeLove> registered;
};
