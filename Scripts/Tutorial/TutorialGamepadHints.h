// TutorialGamepadHints.h
// Shows something only while a pad is in use: which button to press.
#pragma once

#include "Engine/Core/Behaviour.h"

class TutorialGamepadHints : public Behaviour
{
protected:
    void Update() override;

private:
    static const ComponentClass<TutorialGamepadHints> registered;

    Ref<SceneObject> target;                            // set in the template
};
