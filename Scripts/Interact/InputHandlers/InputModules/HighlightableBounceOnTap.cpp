/*
 * Adds to the bounce a highlight mask that follows the component's own switch: the props bit while
 * it is enabled, otherwise 0. Each query also writes a log line.
 */
#include "Scripts/Interact/InputHandlers/InputModules/HighlightableBounceOnTap.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Scripts/Interact/HighlightProperties.h"

const ComponentClass<HighlightableBounceOnTap> HighlightableBounceOnTap::registered =
    ComponentClass<HighlightableBounceOnTap>("HighlightableBounceOnTap").Base<BounceOnTap>();

int HighlightableBounceOnTap::GetHighlightMask() const
{
    LogInfo(std::string("highlight mask is ") + (enabled() ? "True" : "False"));
    return enabled() ? HighlightProperties::HIGHLIGHT_PROPS : 0;
}
