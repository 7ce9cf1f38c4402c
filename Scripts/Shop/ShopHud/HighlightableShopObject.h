// HighlightableShopObject.h
// What can be pressed in the shop: items, the entries of subcategories and category tabs. It swells under the
// finger, breathes while it is selected, and carries the frame of the pad's cursor.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

#include <vector>

class SceneObject;
class Transform;

class HighlightableShopObject : public Behaviour
{
public:
    static constexpr float BOUNCE_FACTOR = 1.1f;

    void AddHighlight();
    void RemoveHighlight();
    void BounceUp();                                    // pressed
    void BounceDown();                                  // and let go
    void Bounce();                                      // both
    bool IsScaledUp() const { return mIsScaledUp; }
    virtual Vector3 GetAbsoluteSize() const = 0;        // without its scale
    void ScaleHighlightChildren(const std::vector<Transform*>& children);       // the frame's corners

protected:
    void Start() override;
    void Update() override;
    void Enabled() override;

    void SetDefaultScale(Vector3 scale) { mDefaultScale = scale; }

private:
    static const ComponentClass<HighlightableShopObject> registered;

    void FindDefaultScale();
    void RestoreDefaultScale();
    void StartBounce(bool up);
    void AddFrame();
    Routine BounceRoutine(bool up, float duration);
    Routine BounceOnce();
    Routine ContinuallyBounce();

    Vector3 mDefaultScale;                              // at rest; zero until it is known
    Ref<SceneObject> mHighlightEffect;                  // the frame
    bool mIsBreathing = false;
    bool mIsScaledUp = false;
    RoutineHandle mRunningCoroutine;
    RoutineHandle mHighlightCoroutine;
};
