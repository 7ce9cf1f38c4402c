/*
 * Hooks run the drawing of the program: one opens the window at the start, others poll its events,
 * render the cameras and show the picture in each frame, and the last closes it. Render has the
 * cameras' views put on the canvas, which Present then copies to the window. Whether they draw
 * depends on two shared flags, one for an open context and one that the game can switch off.
 * Without a graphics card the time since the frame began also decides how finely the landscape is
 * drawn.
 */
#include "Engine/Graphics/Graphics.h"

#include "Engine/Core/Engine.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/DrawBatches.h"
#include "Engine/Graphics/PictureAtlas.h"
#include "Engine/Graphics/PictureOrder.h"
#include "Engine/Graphics/RenderQueue.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/ShaderProgram.h"
#include "Engine/Graphics/TextureCard.h"
#include "Engine/Platform/Window.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <chrono>
#include <string_view>

static constexpr const char* kSoftwareDrivers[] = { "llvmpipe", "softpipe", "Software" };

// True only from a successful Open until Close. What needs the context asks this first.
static bool gReady = false;
static bool gDrawing = true;
static Graphics::Figures gLastFrame;
static std::chrono::steady_clock::time_point gFrameBegan;

static void Open()
{
    // The screen gets its size even without a window, so code that lays things out has one to work
    // with.
    const Engine::Options& options = Engine::options();
    if (options.width > 0)
        Screen::SetSize(options.width, options.height);
    // The order matters: the window is opened only if it's wanted, and is asked for a context only
    // once it's open.
    if (!options.window || !Window::Open(options.title, options.width, options.height) || !Window::HasContext())
        return;
    Canvas::Open();
    gReady = true;
}

static void Close()
{
    // The flag falls first, and what was made in the context is forgotten before the window
    // closes. Drawing is switched on again for a later start.
    gReady = false;
    gDrawing = true;
    DrawBatches::Get().Forget();
    ShaderProgram::Forget();
    PictureAtlas::Forget();
    Canvas::Forget();
    Window::Close();
}

// From fine to coarse. FollowSpeed finds its place here by the exact value, so SetDetail must be
// given numbers from this table.
static constexpr float kDetails[] = { 1, 2.f / 3, 0.5f };       // pixels of the landscape along a side, without a graphics card

// What takes a driver a moment the first time happens before anything moves.
static void GetReady()
{
    // The atlas has no name until it's opened, so this block is passed over in later frames.
    if (PictureAtlas::Name() == 0)
    {
        PictureAtlas::Open();
        for (const int size : { 4, 6 })         // the smaller sizes of textures: powers of two are made in another way
            Texture::Card(size, size).Prepare();
        if (!Graphics::HasCard())
        {
            // Uses the landscape once at the next coarser detail and goes back to 1, the first of
            // the table. A later step down then isn't the first use of that size.
            Canvas::SetDetail(kDetails[1]);
            Canvas::BindLandscape();
            Canvas::FinishLandscape();
            Canvas::SetDetail(1);
        }
    }
    // Outside the block above: it's called in each frame that comes here, so the work is spread
    // out.
    ShaderProgram::MakeNext();
}

static void Render()
{
    if (Graphics::IsDrawing())
    {
        Texture::Card::ForgetUnseen();
        if (!PictureOrder::FramesWait())
            GetReady();
        Canvas::Clear();
    }
    // The cameras are gone through even when drawing is off.
    for (Camera* camera : Camera::All())
        RenderQueue::Render(*camera);
    gLastFrame = DrawBatches::Get().TakeFigures();
    gLastFrame.textureBytes = PictureAtlas::Bytes() + Texture::Card::BytesOfAll();
}

// Without a graphics card the landscape takes most of the time. When each frame of a second comes late, it gets fewer pixels,
// and more again when they are quick for ten. Interface and photos keep theirs.
static void FollowSpeed()
{
    static constexpr std::chrono::milliseconds kLate(25);
    static constexpr std::chrono::milliseconds kQuick(8);
    static int sLate = 0;
    static int sQuick = 0;
    // Waits until the drawing is done. Otherwise the time would cover little more than handing
    // over the commands.
    glFinish();
    const auto time = std::chrono::steady_clock::now() - gFrameBegan;
    // One frame that isn't late starts the count again. 40 late ones in a row, over 25 ms each,
    // last more than a second; 600 quick ones are ten seconds at 60 frames a second.
    sLate = time > kLate ? sLate + 1 : 0;
    sQuick = time < kQuick ? sQuick + 1 : 0;
    const float* detail = std::ranges::find(kDetails, Canvas::detail());
    // From 2/3 this goes to 0.5; there the next place would be the end of the table, so it stays.
    if (sLate == 40 && detail + 1 < std::end(kDetails))
        Canvas::SetDetail(detail[1]);
    if (sQuick == 600 && detail > kDetails)
        Canvas::SetDetail(detail[-1]);
    // After a step the count starts again from 0, so that the next step takes another 40 or 600
    // frames.
    sLate %= 40;
    sQuick %= 600;
}

static void Present()
{
    if (!Graphics::IsDrawing())
        return;
    // The copy is part of the measured time, Window::Show isn't. Frames with pictures still
    // waiting aren't judged, as their time says little about the landscape.
    Canvas::CopyToWindow();
    if (!Graphics::HasCard() && !PictureOrder::FramesWait())
        FollowSpeed();
    Window::Show();
}

static const FrameHook start(Engine::Part::kStart, 50, &Open);
// One before the polling of events, so that this is measured too.
static const FrameHook began(Engine::Part::kDevices, -101, [] { gFrameBegan = std::chrono::steady_clock::now(); });
static const FrameHook devices(Engine::Part::kDevices, -100, &Window::PollEvents);
static const FrameHook rendering(Engine::Part::kRendering, 0, &Render);
static const FrameHook present(Engine::Part::kPresent, 0, &Present);
static const FrameHook stop(Engine::Part::kStop, -1000, &Close);       // last: the order is reversed

bool Graphics::HasContext() { return gReady; }

bool Graphics::HasCard()
{
    // Asked once and kept. The first call needs a context, since glGetString gives null without
    // one. A driver counts as software when its name contains one of the words, as in "llvmpipe
    // (LLVM)".
    static const bool hasCard = [] {
        const std::string_view driver = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
        return std::ranges::none_of(kSoftwareDrivers, [driver](const char* name) { return driver.find(name) != std::string_view::npos; });
    }();
    return hasCard;
}

void Graphics::SetDrawing(bool drawing) { gDrawing = drawing; }
bool Graphics::IsDrawing() { return gReady && gDrawing; }
Image Graphics::ReadWindow() { return gReady ? Canvas::Read() : Image(); }
const Graphics::Figures& Graphics::LastFrame() { return gLastFrame; }

void Graphics::DrawQuad(const Vector3 (&corners)[4], Color color, const Material& material)
{
    if (!gReady)
        return;
    // The piece has to be filled before anything else is added. With no texture given, the
    // material's own is used.
    const DrawList::Piece piece = DrawBatches::Get().Add(material, nullptr, 4, 6);
    const uint32_t packed = PackColor(color);
    for (int i = 0; i < 4; ++i)
        piece.vertices[i] = { corners[i], {}, {}, packed };
    // Both triangles share the diagonal from corner 0 to corner 2, so the corners must go around
    // the quad in order.
    static constexpr uint32_t kTriangles[] = { 0, 1, 2, 0, 2, 3 };
    std::copy(std::begin(kTriangles), std::end(kTriangles), piece.indices);
}

void Graphics::DrawLine(Vector3 from, Vector3 to, float width, Color color, const Material& material)
{
    // Half the width goes to each side, at right angles to the line in x and y. From (0, 0) to
    // (10, 0) with width 2, 'side' is (0, 1) and the corners are (0, -1), (0, 1), (10, 1) and (10,
    // -1).
    const Vector2 along = Normalize(Vector2(to) - Vector2(from));
    const Vector3 side(Vector2(-along.y, along.x) * (width / 2));
    DrawQuad({ from - side, from + side, to + side, to - side }, color, material);
}
