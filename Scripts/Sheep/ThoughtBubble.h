// ThoughtBubble.h
// Floats above a sheep and shows what it thinks of. There is no bubble to be seen yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class Sprite;

class ThoughtBubble : public Behaviour
{
public:
    void Init(Sprite*) {}
    void SetPosition(Vector3) {}
    void SetFlip(bool) {}
    void SetAlarm(bool) {}
    void Show() { mVisible = true; }
    void Hide() { mVisible = false; }
    bool IsVisible() const { return mVisible; }

private:
    bool mVisible = false;
};
