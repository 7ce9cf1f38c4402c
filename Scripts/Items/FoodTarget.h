// FoodTarget.h
// Something other than a sheep that takes food from the player: the parrot.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Challenge/ChallengeNames.h"
#include "Scripts/Interact/Highlightable.h"

#include <string>

class FoodTarget : public Behaviour, public Highlightable
{
public:
    void ConsumeFood(ItemEnum foodType);
    bool CanEat() const;                                    // not when it's broken
    int GetHighlightMask() const override;

private:
    static const ComponentClass<FoodTarget> registered;

    std::string trigger;                                    // of the animator, when it eats
    std::string soundGroup;
    ChallengeNames solvesChallenges;
};
