/*
 * Tells whether sheep may use a prop now. Start looks up the DecayHandler once, and CanBeUsed asks
 * it anew on each call.
 */
#include "Scripts/Items/SheepTargetProp.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Items/DecayHandler.h"

const ComponentClass<SheepTargetProp> SheepTargetProp::registered = ComponentClass<SheepTargetProp>("SheepTargetProp")
    .Base<Prop>()
    .Field("UseActionScript", &SheepTargetProp::UseActionScript);

void SheepTargetProp::Start() { mDecayHandler = Get<DecayHandler>(); }

// The position plays no part here; it is there for overrides that care where the sheep stands.
bool SheepTargetProp::CanBeUsed(Vector3) const
{
    const bool isBroken = mDecayHandler && mDecayHandler->isDecayed();
    return enabled() && !isBroken && PlaceablePropInputHandler::currentlyPlaced() != object();
}
