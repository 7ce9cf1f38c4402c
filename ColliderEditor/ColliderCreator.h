// ColliderCreator.h
// Draws a polygon around a picture. It sits on the camera of a scene of its own, whose objects it offers in a window;
// the mouse sets, moves and removes the corners, the wheel moves the view.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Geometry.h"

#include <string>
#include <vector>

class Camera;
class Material;
class MeshFilter;

class ColliderCreator : public Behaviour
{
public:
    static constexpr float HOVER_RADIUS = 0.075f;

    enum class State
    {
        kSelectObject = 0,
        kCreateCollider = 1,
    };

    void Reset();                                               // without the polygon, back to the choice of an object
    int GetHoveredPointId(Vector2 worldPosition, float radius) const;      // the first one that near; -1: none
    static bool LineIntersection(Vector2 axisStart, Vector2 axisEnd, Vector2 point, float radius);     // the point lies on it
    static std::string MeshToString(const MeshFilter& mf);     // as a Wavefront OBJ file

protected:
    void Created() override;
    void Update() override;
    void Destroyed() override;

private:
    static const ComponentClass<ColliderCreator> registered;

    void TakeOver(SceneObject& object);
    Vector3 MousePosition() const;                              // in the world
    void LeftClick(Vector2 place);
    void RightClick(Vector2 place);
    void MoveCamera(Vector3 mouse);

    void DrawPolygon();
    void DrawPoint(Vector2 point, float halfSide, Color color) const;
    void DrawWindow();
    void DrawSelection();
    void DrawHelp();

    std::vector<Vector2> mPoints;                               // the last one is joined with the first
    Ref<Material> mLineMaterial;
    State mState = State::kSelectObject;
    Ref<SceneObject> mTarget;                                   // the only one that is seen
    std::vector<Ref<SceneObject>> mAvailableObjects;
    Rect mWindowRect;                                           // pixels from the upper left
    int mSelectedPointId = -1;                                  // that is being dragged
    Vector3 mLastMousePosWorld;
    Ref<Camera> mCamera;
};
