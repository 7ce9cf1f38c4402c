/*
 * Gathers triangles from many callers into shared lists and draws neighbours that fit together
 * with one call. Begin sets up the frame, viewport and matrix of a camera. Add then hands out room
 * for one piece, which the caller fills before the next Add or Flush; only then does ClosePiece
 * adapt it to the shared lists. Flush uploads and draws what was gathered, and must come before
 * End and before the next Begin, since batches point to looks that Begin throws away.
 */
#include "Engine/Graphics/DrawBatches.h"

#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/PictureAtlas.h"
#include "Engine/Graphics/ShaderProgram.h"
#include "Engine/Graphics/ShaderTable.h"
#include "Engine/Graphics/SheetPlace.h"
#include "Engine/Graphics/TextureCard.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <utility>

// Without a graphics card other cores draw these while the next ones are collected.
static constexpr size_t kVerticesAtOnce = 5000;

// Red goes into the lowest byte, so on a little-endian machine the bytes lie in memory as r, g, b,
// a. The added half rounds: 0.5 becomes 127.5 + 0.5 = 128.
uint32_t PackColor(Color color)
{
    const auto byte = [](float value) { return static_cast<uint32_t>(Clamp01(value) * 255 + 0.5f); };
    return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

DrawBatches& DrawBatches::Get()
{
    // Never destroyed, so no destructor runs at the end of the program.
    static auto* batches = new DrawBatches;
    return *batches;
}

// The names are dropped without deleting them. A layout of 0 makes the next Upload create new
// ones.
void DrawBatches::Forget()
{
    mLayout = 0;
    std::fill(std::begin(mBuffers), std::end(mBuffers), 0);
    mLooks.clear();
    mLastLook = {};
}

Graphics::Figures DrawBatches::TakeFigures() { return std::exchange(mFigures, {}); }

// ---------------------------------------------------------------- Begin and end

static void ClearBehind(const Camera& camera)
{
    const Color color = camera.backgroundColor();
    // Colours are premultiplied, as the blending in Begin expects: red at half alpha clears to
    // 0.5, 0, 0, 0.5.
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    // glClear obeys the depth mask, which the last Draw may have switched off.
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT | (camera.background() == Camera::Background::kColor ? GL_COLOR_BUFFER_BIT : 0));
}

void DrawBatches::Begin(const Camera& camera)
{
    float detail = 1;
    if (Texture* target = camera.target())
        glBindFramebuffer(GL_FRAMEBUFFER, target->card().Frame());
    else if (camera.usesDepth() && camera.viewport() == Rect{ 0, 0, 1, 1 })
        detail = Canvas::BindLandscape();
    else
        detail = Canvas::Bind();

    // The lower left corner of the viewport, taken to pixels. At the near plane and not at 0,
    // where a perspective camera has no extent and the corner would fall into the middle.
    const Vector3 corner = camera.ViewportToWorld({ 0, 0, camera.nearPlane() });
    const Vector3 start = camera.WorldToScreen(corner);
    // A frame with half the detail turns 1920 pixels into 960.
    const auto pixels = [detail](float length) { return static_cast<int>(std::lround(length * detail)); };
    const int x = pixels(start.x);
    const int y = pixels(start.y);
    const int width = pixels(static_cast<float>(camera.pixelWidth()));
    const int height = pixels(static_cast<float>(camera.pixelHeight()));
    glViewport(x, y, width, height);
    // glClear ignores the viewport but obeys the scissor, so a camera clears its own part only.
    glScissor(x, y, width, height);
    glEnable(GL_SCISSOR_TEST);
    ClearBehind(camera);

    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_CULL_FACE);
    // With equal depth the later one is drawn over the earlier.
    glDepthFunc(GL_LEQUAL);
    if (camera.usesDepth())
        glEnable(GL_DEPTH_TEST);
    else
        glDisable(GL_DEPTH_TEST);
    (camera.projection() * camera.view()).ToFloats(mViewProjection);
    mLooks.clear();
    mLastLook = {};
}

void DrawBatches::End()
{
    // The scissor would also cut the blit in FinishLandscape, so it goes first.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glBindVertexArray(0);
    Canvas::FinishLandscape();
    Canvas::Bind();
}

// ---------------------------------------------------------------- Collecting

const Look& DrawBatches::LookOf(const Material& material)
{
    // Neighbouring pieces often share a material; remembering the last one saves the search.
    if (mLastLook.material != &material)
        mLastLook = { &material, &mLooks.try_emplace(&material, material).first->second };
    return *mLastLook.look;
}

// Lists only grow, at least to double: 100 entries become 200 when 101 are needed, 500 when 500
// are. Their size is room; the counts tell what is in use.
template <class T> static void MakeRoom(std::vector<T>& list, size_t count)
{
    if (list.size() < count)
        list.resize(std::max(count, list.size() * 2));
}

// The returned pointers last until the next Add, which may move the lists.
DrawList::Piece DrawBatches::Add(const Material& material, Texture* texture, int vertexCount, int indexCount)
{
    if (mVertexCount > kVerticesAtOnce && !Graphics::HasCard())
    {
        Flush();
        glFlush();
    }
    // ClosePiece takes everything up to the present counts as the open piece, so it has to run
    // before they grow.
    ClosePiece();
    const Look& look = LookOf(material);
    if (!texture)
        texture = look.mainTexture;
    // Stored for each vertex, so pictures on different layers of one texture array can share a
    // call. -1 marks a piece without texture.
    float layer = -1;
    unsigned name = 0;
    const SheetPlace* place = nullptr;
    bool isSeen = true;
    if (texture)
    {
        Texture::Card& card = texture->card();
        isSeen = card.Prepare();
        place = card.place;
        layer = place ? static_cast<float>(place->onCard.layer) : 0;
        name = place ? kAtlas : card.name;
    }
    mPiece = { mVertexCount, mIndexCount, &look, place, isSeen };
    mVertexCount += static_cast<size_t>(vertexCount);
    mIndexCount += static_cast<size_t>(indexCount);
    MakeRoom(mVertices, mVertexCount);
    MakeRoom(mLayers, mVertexCount);
    MakeRoom(mIndices, mIndexCount);
    std::fill(mLayers.begin() + static_cast<std::ptrdiff_t>(mPiece.firstVertex), mLayers.begin() + static_cast<std::ptrdiff_t>(mVertexCount), layer);
    Join(look, name, static_cast<size_t>(indexCount));
    return { mVertices.data() + mPiece.firstVertex, mIndices.data() + mPiece.firstIndex };
}

void DrawBatches::Join(const Look& look, unsigned texture, size_t indexCount)
{
    if (!mBatches.empty())
    {
        Batch& last = mBatches.back();
        // Only the last batch is tried, which keeps the order of drawing. Untextured pieces, with
        // 0, fit any texture: 0 joined by 7 makes a batch of 7, and a following 9 starts a new
        // one.
        if ((last.texture == texture || last.texture == 0 || texture == 0) && last.look->Draws(look))
        {
            last.texture = std::max(last.texture, texture);
            last.indexCount += indexCount;
            return;
        }
    }
    mBatches.push_back({ &look, texture, mPiece.firstIndex, indexCount });
}

// The renderer has filled it by now.
void DrawBatches::ClosePiece()
{
    if (!mPiece.look)
        return;
    // Callers count indices from their own first vertex: in a piece that starts at 100, 0 1 2
    // become 100 101 102. An unseen piece keeps its number of indices, so the ranges of the
    // batches still hold.
    for (size_t i = mPiece.firstIndex; i < mIndexCount; ++i)
        mIndices[i] = static_cast<uint32_t>(mPiece.firstVertex) + (mPiece.isSeen ? mIndices[i] : 0);        // all at one corner: nothing

    if (const SheetPlace* place = mPiece.place)
    {
        const Vector2 scale = place->scale();
        const Vector2 offset = place->offset();
        for (size_t i = mPiece.firstVertex; i < mVertexCount; ++i)
            mVertices[i].uv = mVertices[i].uv * scale + offset;
    }

    // Clearing the look marks the piece as closed; a second call would otherwise shift its indices
    // again.
    const Look& look = *std::exchange(mPiece.look, nullptr);
    const ShaderKind::Second second = ShaderTable::Kinds()[static_cast<size_t>(look.shader)].second;
    if (second == ShaderKind::kAsGiven)
        return;
    if (second == ShaderKind::kLit || second == ShaderKind::kUnlit)
    {
        for (size_t i = mPiece.firstVertex; i < mVertexCount; ++i)
            mVertices[i].uv2 = { second == ShaderKind::kLit ? 1.f : 0.f, 0 };
        return;
    }
    for (size_t i = mPiece.firstVertex; i < mVertexCount; ++i)
    {
        DrawVertex& vertex = mVertices[i];
        const Vector3 point = look.matrix.Point(vertex.position);
        // Otherwise uv2 arrives as a lower and an upper height and leaves as the distances to
        // both. Bounds 2 and 8 give 3, 3 at height 5, but -1, 7 at height 1: a negative part means
        // outside.
        if (second == ShaderKind::kClipping)
            vertex.uv2 = point;
        else if (vertex.uv2 == Vector2::zero())
            vertex.uv2 = Vector2::one();                    // seen everywhere
        else
            vertex.uv2 = { point.y - vertex.uv2.x, vertex.uv2.y - point.y };
    }
}

// ---------------------------------------------------------------- Drawing

void DrawBatches::Upload()
{
    if (mLayout == 0)
    {
        glGenVertexArrays(1, &mLayout);
        glGenBuffers(3, mBuffers);
    }
    glBindVertexArray(mLayout);
    glBindBuffer(GL_ARRAY_BUFFER, mBuffers[0]);
    // Sized by the counts, not by the lists, which hold spare room. New storage each time spares
    // waiting for draws that still read the old one.
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(mVertexCount * sizeof(DrawVertex)), mVertices.data(), GL_STREAM_DRAW);
    const auto attribute = [](unsigned place, int size, unsigned type, size_t offset) {
        glVertexAttribPointer(place, size, type, type == GL_UNSIGNED_BYTE, sizeof(DrawVertex), reinterpret_cast<const void*>(offset));
        glEnableVertexAttribArray(place);
    };
    attribute(0, 3, GL_FLOAT, offsetof(DrawVertex, position));
    // Four floats from uv on reach into uv2, so the two must stay neighbours in DrawVertex.
    attribute(1, 4, GL_FLOAT, offsetof(DrawVertex, uv));                // with uv2
    attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(DrawVertex, color));
    glBindBuffer(GL_ARRAY_BUFFER, mBuffers[1]);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(mVertexCount * sizeof(float)), mLayers.data(), GL_STREAM_DRAW);
    glVertexAttribPointer(3, 1, GL_FLOAT, GL_FALSE, 0, nullptr);
    glEnableVertexAttribArray(3);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mBuffers[2]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(mIndexCount * sizeof(uint32_t)), mIndices.data(), GL_STREAM_DRAW);
}

static void SetDepth(ShaderKind::Depth depth)
{
    glDepthMask(depth == ShaderKind::kWrite);
    if (depth == ShaderKind::kTestInFront)
        glEnable(GL_POLYGON_OFFSET_FILL);
    else
        glDisable(GL_POLYGON_OFFSET_FILL);
    // Negative values pull a surface towards the viewer, so it wins over one in the same plane.
    // They count only while the offset is enabled.
    glPolygonOffset(-2, -2);
}

void DrawBatches::Draw(const Batch& batch)
{
    const Look& look = *batch.look;
    SetDepth(ShaderTable::Kinds()[static_cast<size_t>(look.shader)].depth);
    ShaderProgram::Use(look.shader, mViewProjection);
    ShaderProgram::Set(look);
    if (look.second != 0)
    {
        glActiveTexture(GL_TEXTURE1);
        glBindTexture(GL_TEXTURE_2D_ARRAY, look.second);
    }
    // Unit 0 is chosen after unit 1, so it's the active one when this returns.
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D_ARRAY, batch.texture == kAtlas ? PictureAtlas::Name() : batch.texture);
    // GL wants the start in bytes: index 300 lies at 1200.
    glDrawElements(GL_TRIANGLES, static_cast<int>(batch.indexCount), GL_UNSIGNED_INT, reinterpret_cast<const void*>(batch.firstIndex * sizeof(uint32_t)));
    ++mFigures.drawCalls;
    mFigures.triangles += static_cast<int>(batch.indexCount / 3);
}

void DrawBatches::Flush()
{
    ClosePiece();
    if (mIndexCount > 0)
    {
        Upload();
        // Pieces without indices can leave an empty batch.
        for (const Batch& batch : mBatches)
            if (batch.indexCount > 0)
                Draw(batch);
    }
    // The lists keep their room for the next round, and the looks stay for further pieces of this
    // camera.
    mBatches.clear();
    mVertexCount = 0;
    mIndexCount = 0;
}
