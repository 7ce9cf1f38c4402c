// SheepChallengeHandler.h
// The mark above a sheep that has a challenge for the player, or a lesson. No sheep has one yet.
#pragma once

#include "Engine/Core/Behaviour.h"

class SheepChallengeHandler : public Behaviour
{
public:
    bool hasTutorial = false;               // a lesson points at this sheep
    bool hasExclamationMark = false;
    void RemoveExclamationMark() { hasExclamationMark = false; }
};
