// AdventureDisplay.h
// The button of the book of adventures. There is none yet.
#pragma once

#include "Engine/Core/Behaviour.h"

class AdventureDisplay : public Behaviour
{
public:
    void DisableAdventureDisplay() {}           // each is one request, and ends with its own Enable
    void EnableAdventureDisplay() {}
    SceneObject* GetBook() const { return nullptr; }
};
