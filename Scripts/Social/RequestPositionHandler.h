// RequestPositionHandler.h
// Where the button for gifts and wishes is: below the counters of resources, as long as a friend waits for an answer.
// It slides in and out, and says how many there are.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class Collider;

class RequestPositionHandler : public Behaviour
{
public:
    static bool IsVisible();

protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<RequestPositionHandler> registered;

    void OnRequestCountChanged(int count, int outgoing, int incoming);
    bool ShouldBeVisible() const;

    Vector3 mInScreenOffset;                            // from its place below the counters; set in the scene, like the next one
    Ref<SceneObject> mCounter;                          // a badge with a text
    int mRequestCount = 0;                              // of friends
    bool mIsVisible = false;
    Ref<Collider> mCollider;
};
