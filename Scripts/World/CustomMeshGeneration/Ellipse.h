// Ellipse.h
// A filled ellipse that lies flat on the ground, with a soft border if it is given one.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"

class Sprite;

class Ellipse : public Behaviour
{
public:
    float radiusX = 1;                          // along x
    float radiusY = 0.5f;                       // along z

    void CreateMesh();
    void UpdateMesh(float center);              // the height of its middle: a cloth that gives way

    // Fill a mesh. 'detail' is the number of corners; the border lies outside the radii. The offsets cut
    // the sprite's picture: x from the left or lower edge, y from the right or upper one.
    static void CreateEllipse(int detail, float radiusX, float radiusY, float borderWidth, Color meshColor, CachedMesh& mesh);
    static void CreateEllipse(int detail, float radiusX, float radiusY, const Sprite* sprite, Vector2 offsetX, Vector2 offsetY, float borderWidth,
        Color meshColor, CachedMesh& mesh);

protected:
    void Created() override { CreateMesh(); }

private:
    static const ComponentClass<Ellipse> registered;

    int detail = 8;
    Ref<Sprite> sprite;
    Vector2 offsetX;
    Vector2 offsetY;
    float borderWidth = 0;
    Color meshColor;
    CachedMesh mMesh{ "Ellipse" };
    float mLastCenter = 0;
};
