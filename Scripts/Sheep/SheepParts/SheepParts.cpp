/*
 * Registers the marker components under the names of their classes, so that the engine knows them
 * as component types. The objects do their work in their constructors, when the program's statics
 * are set up, and nothing here refers to them afterwards.
 */
#include "Scripts/Sheep/SheepParts/SheepParts.h"

#include "Engine/Core/ComponentClass.h"

static const ComponentClass<SheepPart> part("SheepPart");
static const ComponentClass<SheepPartBody> body("SheepPartBody");
static const ComponentClass<SheepPartEarLeft> earLeft("SheepPartEarLeft");
static const ComponentClass<SheepPartEarRight> earRight("SheepPartEarRight");
static const ComponentClass<SheepPartEyesFemale> eyesFemale("SheepPartEyesFemale");
static const ComponentClass<SheepPartEyesMale> eyesMale("SheepPartEyesMale");
static const ComponentClass<SheepPartFoot> foot("SheepPartFoot");
static const ComponentClass<SheepPartLegLeftBack> legLeftBack("SheepPartLegLeftBack");
static const ComponentClass<SheepPartLegLeftFront> legLeftFront("SheepPartLegLeftFront");
static const ComponentClass<SheepPartLegRightBack> legRightBack("SheepPartLegRightBack");
static const ComponentClass<SheepPartLegRightFront> legRightFront("SheepPartLegRightFront");
// The one marker here derived from SheepPart, so its base is named as well. Statics in one file
// are set up from top to bottom, so SheepPart is registered before it.
static const ComponentClass<SheepPartPoisonFX> poisonFX = ComponentClass<SheepPartPoisonFX>("SheepPartPoisonFX").Base<SheepPart>();
static const ComponentClass<SheepPartTail> tail("SheepPartTail");
static const ComponentClass<SheepPartTailCollider> tailCollider("SheepPartTailCollider");
static const ComponentClass<SheepPartTailSource> tailSource("SheepPartTailSource");
static const ComponentClass<SheepPartWoolOverlay> woolOverlay("SheepPartWoolOverlay");
