/*
 * Combines an input module of the interface with a highlightable whose mask is the cloud, whatever
 * the state.
 */
#include "Scripts/Shop/ShopHud/ShopHighlightable.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Interact/HighlightProperties.h"

const ComponentClass<ShopHighlightable> ShopHighlightable::registered = ComponentClass<ShopHighlightable>("ShopHighlightable").Base<UIInputModule>();

int ShopHighlightable::GetHighlightMask() const { return HighlightProperties::HIGHLIGHT_CLOUD; }
