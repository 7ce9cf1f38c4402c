// DrawList.h
// What a renderer hands over to be drawn: triangles with a material. Neighbours in the drawing order
// with the same material and texture become one call to the graphics card.
#pragma once

#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"

#include <cstdint>

class Material;
class Texture;

struct DrawVertex
{
    Vector3 position;                       // in the world
    Vector2 uv;
    Vector2 uv2;
    uint32_t color = 0xffffffff;            // red in the lowest byte, alpha in the highest
};
uint32_t PackColor(Color color);            // clamped to 0..1

struct DrawList
{
    // Room for one piece of triangles: fill 'vertices', then 'indices' counted from 0. Valid until the next call.
    // 'texture' wins over the material's main texture; none: the material's own.
    struct Piece
    {
        DrawVertex* vertices;
        uint32_t* indices;
    };
    virtual Piece Add(const Material& material, Texture* texture, int vertexCount, int indexCount) = 0;

protected:
    ~DrawList() = default;
};
