/*
 * Registers the component with its anchor field, so that a template can set it.
 */
#include "Scripts/Tutorial/SpeechBubbleAnchor.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<SpeechBubbleAnchor> SpeechBubbleAnchor::registered =
    ComponentClass<SpeechBubbleAnchor>("SpeechBubbleAnchor").Field("anchor", &SpeechBubbleAnchor::anchor);
