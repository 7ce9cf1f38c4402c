// HighlightProperties.h
// What somebody looks for, and from where.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Maths/Vector.h"

class InputHandler;
class SceneObject;

struct HighlightProperties
{
    static constexpr int HIGHLIGHT_PROPS = 1;
    static constexpr int HIGHLIGHT_SHEEP_ADULT = 2;
    static constexpr int HIGHLIGHT_SHEEP_BABY = 4;
    static constexpr int HIGHLIGHT_CLOUD = 8;
    static constexpr int HIGHLIGHT_RESOURCE = 16;
    static constexpr int HIGHLIGHT_HAPPY_STAR = 32;
    static constexpr int HIGHLIGHT_FLOWER = 64;
    static constexpr int HIGHLIGHT_MUSHROOM = 128;
    static constexpr int HIGHLIGHT_HEART = 256;
    static constexpr int HIGHLIGHT_SHEEP_WITH_HAIR = 512;
    static constexpr int HIGHLIGHT_TOYS = 1024;
    static constexpr int HIGHLIGHT_RESOURCE_COLLECTED = 2048;
    static constexpr int HIGHLIGHT_SNOWBALL = 4096;
    static constexpr int HIGHLIGHT_FOOD = 8192;
    static constexpr int HIGHLIGHT_COLOR = 16384;

    Ref<SceneObject> highlightRequester;                // never a target itself
    int bitmask = 0;                                    // the kinds that are wanted
    Vector3 position;                                   // pixels or world units
    bool useScreenSpace = false;
    bool isPress = false;                               // who would take a press there is meant, as with a finger
    Ref<InputHandler> pressedBefore;                    // what is pressed again there, even behind a button
};
