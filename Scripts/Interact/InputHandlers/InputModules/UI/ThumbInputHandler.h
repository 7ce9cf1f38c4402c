// ThumbInputHandler.h
// The base of what has a thumb on a track: a finger takes it along at once, the mouse where it grabbed it, and the
// pad's stick pushes it.
#pragma once

#include "Engine/Maths/Geometry.h"
#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

class BoxCollider;

class ThumbInputHandler : public UIInputModule
{
public:
    bool WantsToClaim() override { return true; }
    bool PressBegin(const Press& press) override;
    bool PressUpdate(const Press& press) override;
    void HitPress(const Press& press) override;         // a pad that is pointed at it is held from then on
    std::function<Vector3()> GetHighlightPositionMethodPointer() override;      // the thumb, while it is held
    std::function<Vector3()> GetHighlightSizeMethodPointer() override;

protected:
    void Start() override;

    virtual Bounds Thumb() const = 0;                   // in the world
    virtual float Along(Vector2 onScreen) const = 0;    // the coordinate in which it moves
    virtual void MoveTo(float share) = 0;               // 0 to 1 is the way from one end of the track to the other
    virtual void Push(GamePadDevice& pad) = 0;          // in each frame

private:
    static const ComponentClass<ThumbInputHandler> registered;

    struct Span;
    Span OnScreen(const Bounds& bounds) const;
    void Follow(const Press& press);

    Ref<BoxCollider> mTrack;
    float mStartPosition = 0;                           // from the thumb's middle to the mouse that grabbed it
};
