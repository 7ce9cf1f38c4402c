/*
 * Registers Prop as a kind of Item, without fields of its own.
 */
#include "Scripts/Items/Prop.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<Prop> Prop::registered = ComponentClass<Prop>("Prop").Base<Item>();
