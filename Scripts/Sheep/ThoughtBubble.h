// ThoughtBubble.h
// Floats above a sheep and shows what it thinks of: a need, or a wish. The sheep carries it along and decides when
// it shows.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/IPoolable.h"

class Animator;
class Sprite;

class ThoughtBubble : public Behaviour, public IPoolable
{
public:
    void Init(Sprite* sprite);
    void SetPosition(Vector3 target);
    void SetFlip(bool flip) { mFlipped = flip; }        // to the other side; the picture isn't mirrored
    void SetAlarm(bool alarm);                          // it's urgent
    void Show();
    void Hide();
    bool IsVisible() const { return mVisible; }
    SceneObject* picture() const { return thoughtObject; }

    void OnDeactivated() override { Hide(); }
    int GetPoolPriority() const override { return 1; }

protected:
    void AfterUpdate() override;

private:
    static const ComponentClass<ThoughtBubble> registered;

    Ref<SceneObject> thoughtObject;                     // shows the picture; set in the template
    Ref<Animator> mAnimator;
    bool mFlipped = false;
    bool mVisible = false;
};
