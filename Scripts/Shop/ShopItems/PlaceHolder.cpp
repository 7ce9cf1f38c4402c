/*
 * Registers an item that does nothing when activated and throws if its highlight mask is asked
 * for.
 */
#include "Scripts/Shop/ShopItems/PlaceHolder.h"

#include "Engine/Core/ComponentClass.h"

#include <stdexcept>

const ComponentClass<PlaceHolder> PlaceHolder::registered = ComponentClass<PlaceHolder>("PlaceHolder").Base<ShopItem>();

int PlaceHolder::GetHighlightBitMask() const { throw std::logic_error("The placeholder can't be dropped on anything"); }
