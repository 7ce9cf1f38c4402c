/*
 * Switches both pictures of an overlay together; a side without a renderer is skipped.
 */
#include "Scripts/Sheep/WoolRenderer.h"

#include "Engine/Graphics/SpriteRenderer.h"

void WoolRenderer::SetEnabled(bool enabled) const
{
    for (SpriteRenderer* renderer : { mFront.get(), mBack.get() })
        if (renderer)
            renderer->setEnabled(enabled);
}
