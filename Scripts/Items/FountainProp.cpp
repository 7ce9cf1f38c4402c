/*
 * Highlights the fountain as a toy and, when the object is created, looks up its DecayHandler for
 * the member inherited from SheepTargetProp.
 */
#include "Scripts/Items/FountainProp.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Items/DecayHandler.h"

const ComponentClass<FountainProp> FountainProp::registered = ComponentClass<FountainProp>("FountainProp")
    .Base<SheepTargetProp>()
    .Interface<IPoolable>()
    .Interface<Highlightable>();

int FountainProp::GetHighlightMask() const { return HighlightProperties::HIGHLIGHT_TOYS; }
void FountainProp::OnCreated() { mDecayHandler = Get<DecayHandler>(); }
