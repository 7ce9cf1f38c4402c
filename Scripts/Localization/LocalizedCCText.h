// LocalizedCCText.h
// Gives the text box beside it the fonts of the player's language.
#pragma once

#include "Engine/Core/Behaviour.h"

class LocalizedCCText : public Behaviour
{
protected:
    void Start() override;

private:
    static const ComponentClass<LocalizedCCText> registered;
};
