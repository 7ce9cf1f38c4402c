// StateEating.h
// The sheep eats. Flowers make grown sheep fall in love.
#pragma once

#include "Scripts/Sheep/States/StateConsuming.h"

class StateEating : public StateConsuming
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;

protected:
    const AnimationData& GetAnimation() const override;
    const SheepValue& GetNeed() const override;
    void Finish() override;
    void OnConsumed() const override;
    void OnMeal() const override;

private:
    static const ComponentClass<StateEating> registered;

    bool EatsLove() const;
    void TeachLove() const;

    bool mInLove = false;                                       // before it began, as the next one
    bool mIsPoisoned = false;
};
