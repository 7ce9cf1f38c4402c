// StateDrinking.h
// The sheep drinks from the water that it stands at.
#pragma once

#include "Scripts/Sheep/States/StateConsuming.h"

class StateDrinking : public StateConsuming
{
public:
    void EndState(ISheepState* nextState) override;

protected:
    const AnimationData& GetAnimation() const override;
    const SheepValue& GetNeed() const override;
    void OnConsumed() const override;
    void OnMeal() const override;

private:
    static const ComponentClass<StateDrinking> registered;
};
