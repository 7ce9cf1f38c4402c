// ScrollbarInputHandler.h
// Drags a scrollbar's thumb.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UI/ThumbInputHandler.h"

class Scrollbar;

// The base follows the press; this class only answers for the scrollbar: where the thumb is, that
// the vertical screen coordinate counts, and where the share goes.
class ScrollbarInputHandler : public ThumbInputHandler
{
protected:
    void Start() override;
    Bounds Thumb() const override;
    float Along(Vector2 onScreen) const override { return onScreen.y; }
    void MoveTo(float share) override;
    void Push(GamePadDevice& pad) override;

private:
    static const ComponentClass<ScrollbarInputHandler> registered;

    Ref<Scrollbar> mScrollbar;
};
