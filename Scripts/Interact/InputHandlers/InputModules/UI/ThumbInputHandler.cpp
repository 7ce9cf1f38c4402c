/*
 * Turns a place on the screen into a share of the track and hands it to the derived class through
 * MoveTo. A finger goes through Follow from the start of the press, while the mouse first notes in
 * mStartPosition how far from the thumb's middle it grabbed. Later updates send both through
 * Follow, but a pad goes to Push.
 */
#include "Scripts/Interact/InputHandlers/InputModules/UI/ThumbInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"

const ComponentClass<ThumbInputHandler> ThumbInputHandler::registered = ComponentClass<ThumbInputHandler>("ThumbInputHandler").Base<UIInputModule>();

void ThumbInputHandler::Start()
{
    UIInputModule::Start();
    releaseGamepadOnAButtonRelease = false;
    mTrack = Get<BoxCollider>();
    // The handler asks only modules with a priority above 0 for a highlight, so the number taken
    // over here also decides whether the thumb gets a frame.
    setPriority(static_cast<int>(Get<ModularInputHandler>()->GetPriority()));
}

struct ThumbInputHandler::Span
{
    float from = 0;
    float to = 0;
    float length() const { return to - from; }
    float middle() const { return (from + to) / 2; }
};

ThumbInputHandler::Span ThumbInputHandler::OnScreen(const Bounds& bounds) const
{
    const Camera* camera = GlobalGameObjects::UICamera();
    // Without a camera the span has length 0, and Follow then moves nothing.
    return camera ? Span{ Along(camera->WorldToScreen(bounds.min())), Along(camera->WorldToScreen(bounds.max())) } : Span();
}

bool ThumbInputHandler::PressBegin(const Press& press)
{
    mStartPosition = 0;
    if (press.device == ActivatedByInputMethod::kTouch)
        Follow(press);
    else if (press.device == ActivatedByInputMethod::kMouse)
    {
        const Span thumb = OnScreen(Thumb());
        const float at = Along(press.position);
        // For a thumb from 100 to 140 and the mouse at 130 the offset is 10. A press beside the
        // thumb has offset 0, so the thumb's middle comes to the mouse.
        mStartPosition = thumb.from < at && at < thumb.to ? at - thumb.middle() : 0;
    }
    return false;
}

bool ThumbInputHandler::PressUpdate(const Press& press)
{
    if (press.pad)
        Push(*press.pad);
    else
        Follow(press);
    return false;
}

// The mouse keeps the thumb where it grabbed it, and so between the ends. A thumb that fills its track has nowhere to go.
void ThumbInputHandler::Follow(const Press& press)
{
    const Span track = OnScreen(mTrack->bounds());
    const float half = press.device == ActivatedByInputMethod::kMouse ? OnScreen(Thumb()).length() / 2 : 0;
    // With a track from 0 to 200 and a thumb 40 long, the middle can travel 160. The mouse at 130
    // with offset 10 gives (130 - 10 - 0 - 20) / 160 = 0.625. The share isn't clamped: past the
    // ends it falls below 0 or rises above 1.
    const float way = track.length() - 2 * half;
    if (way > 0)
        MoveTo((Along(press.position) - mStartPosition - track.from - half) / way);
}

void ThumbInputHandler::HitPress(const Press& press)
{
    if (press.IsPad())
        TakePad(press.number);
}

std::function<Vector3()> ThumbInputHandler::GetHighlightPositionMethodPointer()
{
    return WhileHeld([this] { return Thumb().center; });
}

std::function<Vector3()> ThumbInputHandler::GetHighlightSizeMethodPointer()
{
    return WhileHeld([this] { return Thumb().size(); });
}
