// Dummy.h
// Shows developers the banner of a quest, without a service that sets one.
#pragma once

#include "Engine/Core/Behaviour.h"

class Sprite;

class Dummy : public Behaviour
{
protected:
    void Start() override;

private:
    static const ComponentClass<Dummy> registered;

    Routine ShowMessage();

    Ref<Sprite> Icon;                                   // all set in the scene
    std::string Text;
    std::string Heading;
};
