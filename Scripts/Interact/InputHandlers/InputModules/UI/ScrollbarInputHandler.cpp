/*
 * Ties the dragging in ThumbInputHandler to a scrollbar: it reads the thumb's bounds from it and
 * writes the new value to it, for the pad as a step added each frame.
 */
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollbarInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/World/CustomMeshGeneration/Scrollbar.h"

#include <algorithm>

const ComponentClass<ScrollbarInputHandler> ScrollbarInputHandler::registered =
    ComponentClass<ScrollbarInputHandler>("ScrollbarInputHandler").Base<ThumbInputHandler>();

void ScrollbarInputHandler::Start()
{
    ThumbInputHandler::Start();
    mScrollbar = Get<Scrollbar>();
}

Bounds ScrollbarInputHandler::Thumb() const { return mScrollbar->GetThumbColliderBounds(); }
void ScrollbarInputHandler::MoveTo(float share) { mScrollbar->SetValue(share, false); }

void ScrollbarInputHandler::Push(GamePadDevice& pad)
{
    const float push = std::clamp(pad.GetAxis(GamePadAxis::kAxisDPadY) + pad.GetAxis(GamePadAxis::kAxisLeftAnalogY), -1.f, 1.f);
    // A full push moves the value by two thumb sizes a second, so a small thumb moves slowly: with
    // a size of 0.25 it is 0.5 a second.
    mScrollbar->SetValue(mScrollbar->GetValue() + RealTimesystem::RealDeltaTime() * push * mScrollbar->GetThumbSize() * 2, false);
    if (pad.GetButtonUp(GamePadButton::kButtonB))
        GiveBackPad();
}
