// WoolRenderer.h
// What lies over the body when the wool has a certain size.
#pragma once

#include "Engine/Core/Ref.h"

class SpriteRenderer;

struct WoolRenderer
{
    void SetEnabled(bool enabled) const;

    Ref<SpriteRenderer> mFront;
    Ref<SpriteRenderer> mBack;
};
