// SheepSpeechbubbleModule.h
// On a sheep that speaks to the player: a tap closes its speech bubble, and nothing else makes it stop talking.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/SpeechbubbleModule.h"

class SheepSpeechbubbleModule : public SpeechbubbleModule
{
protected:
    void Start() override;
    bool InputEnd(ActivatedByInputMethod inputMethod) override;

private:
    static const ComponentClass<SheepSpeechbubbleModule> registered;

    void Talk();
};
