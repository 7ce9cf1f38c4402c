/*
 * Remembers which parts carry the second colour by tagging their objects. UpdateColor reads the
 * tag and gives those parts the second colour under the current light and shade, and the others
 * the plain tint.
 */
#include "Scripts/World/ColorZones/ColorizableItemEffect.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/SpriteRenderer.h"

#include <algorithm>

const ComponentClass<ColorizableItemEffect> ColorizableItemEffect::registered =
    ComponentClass<ColorizableItemEffect>("ColorizableItemEffect").Base<ColorizableObject>();

// Parts that have the second colour carry this tag.
static constexpr const char* kColored = "AnimatedObject";

void ColorizableItemEffect::SetSecondaryColor(Color color, const std::vector<std::string>& parts)
{
    // Collects the renderers on first use; without them there would be nothing to tag.
    Init();
    mSecondaryColor = color;
    // Parts not named lose the tag, so an earlier selection does not linger.
    for (const Part& part : mRenderer)
        if (part.renderer)
            part.renderer->object()->setTag(std::ranges::find(parts, part.renderer->name()) != parts.end() ? kColored : "Untagged");
    UpdateColor(true);
}

// With no names given, no part shows the second colour.
void ColorizableItemEffect::ResetColors() { SetSecondaryColor(Color::white(), {}); }

void ColorizableItemEffect::UpdateColor(bool)
{
    for (const Part& part : mRenderer)
        if (part.renderer)
            part.renderer->setColor(part.renderer->object()->tag() == kColored ? Tinted(mSecondaryColor) : Tint());
}
