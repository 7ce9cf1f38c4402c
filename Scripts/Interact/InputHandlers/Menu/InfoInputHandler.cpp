/*
 * Shares a pad's tilt between a scrollbar and the way through the buttons. In each frame
 * GamePadUpdate reads the tilt, scrolls by its vertical part and gives the horizontal part to
 * Navigate. The vertical part reaches Navigate only if the bar already stood at the end towards
 * which the tilt points.
 */
#include "Scripts/Interact/InputHandlers/Menu/InfoInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/World/CustomMeshGeneration/Scrollbar.h"

#include <algorithm>
#include <cmath>

const ComponentClass<InfoInputHandler> InfoInputHandler::registered =
    ComponentClass<InfoInputHandler>("InfoInputHandler").Base<PopupInputhandler>().AfterOrder(AfterUpdateStep::kGroundMeshes);

Vector2 InfoInputHandler::GetTilt(GamePadDevice& gamePad)
{
    // Cross at 1 and stick at 0.5 together give 1, not 1.5, so using both scrolls no faster.
    const auto together = [&](GamePadAxis cross, GamePadAxis stick) { return std::clamp(gamePad.GetAxis(cross) + gamePad.GetAxis(stick), -1.f, 1.f); };
    return { together(GamePadAxis::kAxisDPadX, GamePadAxis::kAxisLeftAnalogX), together(GamePadAxis::kAxisDPadY, GamePadAxis::kAxisLeftAnalogY) };
}

Scrollbar* InfoInputHandler::GetScrollbar() const { return object()->InChildren<Scrollbar>(Inactive::Include); }

void InfoInputHandler::Scroll(float push) const
{
    constexpr float SCROLL_SPEED = 2;                   // thumbs a second
    // The step grows with the thumb: at full tilt a thumb of 0.25 moves the value by 1 * 0.1 *
    // 0.25 * 2 = 0.05 in a tenth of a second. A smaller thumb therefore makes smaller steps.
    if (Scrollbar* bar = GetScrollbar())
        bar->SetValue(bar->GetValue() + push * RealTimesystem::RealDeltaTime() * bar->GetThumbSize() * SCROLL_SPEED, false);
}

void InfoInputHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2)
{
    constexpr float THRESHOLD = 0.5f;
    if (HasJustGotThePad())
        return;
    const Vector2 tilt = GetTilt(gamePad);
    const float seen = GetScrollbar() ? GetScrollbar()->GetValue() : 0;
    // Judged before this frame's scroll, so the frame that reaches the end doesn't yet go on to a
    // button.
    const bool isBeyondEnd = (seen <= 0 && tilt.y < 0) || (seen >= 1 && tilt.y > 0);
    if (std::abs(tilt.y) > THRESHOLD)
        Scroll(tilt.y);
    Navigate({ std::abs(tilt.x) > THRESHOLD ? tilt.x : 0, isBeyondEnd ? tilt.y : 0 });
    PressHighlighted(gamePad);
}
