// DrawBatches.h
// Takes the triangles of one camera's view, puts neighbours that look alike together and sends them to the
// graphics card.
#pragma once

#include "Engine/Graphics/DrawList.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/Look.h"
#include "Engine/Maths/Matrix4.h"

#include <unordered_map>
#include <vector>

class Camera;
struct SheetPlace;

class DrawBatches final : public DrawList
{
public:
    static DrawBatches& Get();

    void Begin(const Camera& camera);           // clears its part of the picture
    Piece Add(const Material& material, Texture* texture, int vertexCount, int indexCount) override;
    void Flush();
    void End();

    void CountRenderers(int count) { mFigures.renderers += count; }
    Graphics::Figures TakeFigures();
    void Forget();                              // the context is gone

private:
    struct Batch
    {
        const Look* look;
        unsigned texture;                       // 0: any will do; kAtlas: that of the sprites
        size_t firstIndex;
        size_t indexCount;
    };
    static constexpr unsigned kAtlas = ~0u;     // its name changes when it grows

    const Look& LookOf(const Material& material);
    void Join(const Look& look, unsigned texture, size_t indexCount);
    void ClosePiece();
    void Upload();
    void Draw(const Batch& batch);

    std::vector<DrawVertex> mVertices;          // these three only grow
    std::vector<float> mLayers;                 // in the texture; below 0: no texture
    std::vector<uint32_t> mIndices;
    size_t mVertexCount = 0;
    size_t mIndexCount = 0;

    struct
    {
        size_t firstVertex = 0;
        size_t firstIndex = 0;
        const Look* look = nullptr;
        const SheetPlace* place = nullptr;      // of its picture in the atlas
        bool isSeen = true;                     // its picture is there
    } mPiece;                                   // handed out last

    std::vector<Batch> mBatches;
    std::unordered_map<const Material*, Look> mLooks;       // of this view
    struct
    {
        const Material* material = nullptr;
        const Look* look = nullptr;
    } mLastLook;                                // neighbours mostly have the same
    float mViewProjection[16] = {};
    Graphics::Figures mFigures;

    unsigned mLayout = 0;                       // on the graphics card
    unsigned mBuffers[3] = {};
};
