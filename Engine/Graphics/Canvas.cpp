#include "Engine/Graphics/Canvas.h"

#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/PictureOrder.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Window.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>
#include <vector>

// Meshes have hard edges; several samples for each pixel soften them. Without a graphics card the processor draws, which
// they would keep busy half the time.
static constexpr int kSamples = 4;

static int gWidth = 0;
static int gHeight = 0;
static unsigned gDrawn = 0;
static unsigned gFinished = 0;                  // the last picture, with one sample
static int gSamples = 0;
static std::vector<unsigned> gBuffers;          // of all these frames

static float gDetail = 1;
static std::map<float, unsigned> gCoarse;       // landscapes with fewer pixels, by that detail; made when they are first needed
static unsigned gLandscape = 0;                 // that of these which is drawn now

static int Part(int length, float part) { return static_cast<int>(std::lround(static_cast<float>(length) * part)); }

static unsigned CreateFrame(int samples, bool withDepth, float part = 1)
{
    unsigned frame = 0;
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    const auto attach = [samples, part](unsigned format, unsigned place) {
        unsigned buffer = 0;
        glGenRenderbuffers(1, &buffer);
        gBuffers.push_back(buffer);
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, Part(gWidth, part), Part(gHeight, part));
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    attach(GL_RGBA8, GL_COLOR_ATTACHMENT0);
    if (withDepth)
        attach(GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
    return frame;
}

static int SampleCount()
{
    if (!Graphics::HasCard())
        return 0;
    int most = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    return std::min(kSamples, most);
}

static void CreateFrames()
{
    gFinished = CreateFrame(0, gSamples == 0);
    glClear(GL_COLOR_BUFFER_BIT);
    gDrawn = CreateFrame(gSamples, true);
}

void Canvas::Open()
{
    gWidth = Screen::Width();
    gHeight = Screen::Height();
    gSamples = SampleCount();
    CreateFrames();
}

// A window may be smaller than the picture: no more pixels are drawn than it shows, unless somebody keeps the picture. Where
// the processor draws, the largest screens get fewer, else they would see two pictures a second.
static void FollowWindow()
{
    const int widest = Graphics::HasCard() ? Screen::Width() : std::min(Screen::Width(), 1920);
    const int width = PictureOrder::FramesWait() ? Screen::Width() : std::min(Window::PictureArea().width, widest);
    const int height = Part(Screen::Height(), static_cast<float>(width) / static_cast<float>(Screen::Width()));
    if (width == gWidth && height == gHeight)
        return;
    for (const auto& [detail, frame] : gCoarse)
        glDeleteFramebuffers(1, &frame);
    for (const unsigned frame : { gDrawn, gFinished })
        glDeleteFramebuffers(1, &frame);
    glDeleteRenderbuffers(static_cast<int>(gBuffers.size()), gBuffers.data());
    gBuffers.clear();
    gCoarse.clear();
    gWidth = width;
    gHeight = height;
    CreateFrames();
}

void Canvas::Forget()
{
    gDrawn = gFinished = 0;
    gCoarse.clear();
    gBuffers.clear();
    gDetail = 1;
}

float Canvas::Bind()
{
    glBindFramebuffer(GL_FRAMEBUFFER, gDrawn);
    return static_cast<float>(gWidth) / static_cast<float>(Screen::Width());
}

float Canvas::detail() { return gDetail; }
void Canvas::SetDetail(float detail) { gDetail = detail; }

float Canvas::BindLandscape()
{
    const float part = Bind();
    if (gDetail == 1)
        return part;
    unsigned& frame = gCoarse[gDetail];
    if (frame == 0)
        frame = CreateFrame(0, true, gDetail);
    gLandscape = frame;
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    return part * gDetail;
}

void Canvas::FinishLandscape()
{
    if (gLandscape == 0)
        return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, std::exchange(gLandscape, 0));
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, gDrawn);
    glBlitFramebuffer(0, 0, Part(gWidth, gDetail), Part(gHeight, gDetail), 0, 0, gWidth, gHeight, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

void Canvas::Clear()
{
    FollowWindow();
    Bind();
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

// With one sample there's nothing to mix: the two take turns.
static void Finish()
{
    if (gSamples == 0)
        return std::swap(gDrawn, gFinished);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, gDrawn);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, gFinished);
    glBlitFramebuffer(0, 0, gWidth, gHeight, 0, 0, gWidth, gHeight, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Canvas::CopyToWindow()
{
    glDisable(GL_SCISSOR_TEST);
    Finish();

    const Window::Area area = Window::PictureArea();
    const bool fits = area.width == gWidth;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, gFinished);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    if (!area.isWhole)
    {
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    glBlitFramebuffer(0, 0, gWidth, gHeight, area.x, area.y, area.x + area.width, area.y + area.height, GL_COLOR_BUFFER_BIT, fits ? GL_NEAREST : GL_LINEAR);
    Bind();
}

Image Canvas::Read()
{
    Image image(gWidth, gHeight);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, gFinished);
    glReadPixels(0, 0, gWidth, gHeight, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels().data());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, gDrawn);
    return image;
}
