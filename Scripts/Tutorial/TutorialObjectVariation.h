// TutorialObjectVariation.h
// A tutorial object among several looks of which only one is meant.
#pragma once

#include "Scripts/Tutorial/TutorialObject.h"

class TutorialObjectVariation : public TutorialObject
{
protected:
    void Start() override;

private:
    static const ComponentClass<TutorialObjectVariation> registered;

    int validVariation = 0;                             // set in the template: the look of its RandomizableObject
};
