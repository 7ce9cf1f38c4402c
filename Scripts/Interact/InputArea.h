// InputArea.h
// Narrows what can be touched of a handler above it to a polygon, where its colliders are too coarse.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class InputArea : public Behaviour
{
public:
    bool IsAreaHit(Vector3 worldPoint) const;           // always, while it has no area
    Vector3 GetSize() const;                            // in the world
    Vector3 GetCenter() const;
    void RecalculateBounds();                           // the box around the polygon

    std::vector<Vector2> points;                        // in the object's own plane; set in the template

protected:
    void Created() override;

private:
    static const ComponentClass<InputArea> registered;

    Vector3 mCenter;                                    // the box that is hit when the object has no collider
    Vector3 mSize;
};
