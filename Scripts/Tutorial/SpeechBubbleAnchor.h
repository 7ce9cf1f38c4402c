// SpeechBubbleAnchor.h
// On something that talks to the player: where its mouth is.
#pragma once

#include "Engine/Core/Component.h"

class SpeechBubbleAnchor : public Component
{
public:
    Ref<SceneObject> anchor;                            // set in the template

private:
    static const ComponentClass<SpeechBubbleAnchor> registered;
};
