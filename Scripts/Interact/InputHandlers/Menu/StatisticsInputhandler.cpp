/*
 * Feeds the vertical tilt straight into Scroll, without the threshold of InfoInputHandler and
 * without navigation, so half a tilt scrolls at half the speed.
 */
#include "Scripts/Interact/InputHandlers/Menu/StatisticsInputhandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"

const ComponentClass<StatisticsInputhandler> StatisticsInputhandler::registered =
    ComponentClass<StatisticsInputhandler>("StatisticsInputhandler").Base<InfoInputHandler>().AfterOrder(AfterUpdateStep::kGroundMeshes);

void StatisticsInputhandler::GamePadUpdate(GamePadDevice& gamePad, Vector2)
{
    if (HasJustGotThePad())
        return;
    Scroll(GetTilt(gamePad).y);
    PressHighlighted(gamePad);
}
