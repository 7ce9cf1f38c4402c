/*
 * Lays out small windows by hand and has Dear ImGui draw them and answer for the pointer. The
 * first window or measurement in a frame opens the library's frame; DrawFrame runs the listeners
 * of OnDraw, then ends that frame and renders it. While a window's content runs, gFilling holds a
 * stack of groups: NextPlace proposes a rectangle in the top one, the part draws itself there, and
 * Take moves the group past it. Missing width or height is made up for in the next frame, through
 * the caller's rectangle and the window's storage.
 */
#include "Engine/Dev/DevGui.h"

#include "Engine/Core/Engine.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Input.h"

#include <imgui.h>
#include <imgui_impl_opengl3.h>

#include <algorithm>
#include <cfloat>
#include <utility>

namespace
{
constexpr float kGap = 6;
constexpr float kBorder = 10;
constexpr float kMostGrowth = 4;                // of a window in one frame

struct Group
{
    bool isRow;
    int parts;                                  // of a row: still to come
    Rect room;                                  // what is left of it; its height doesn't count
    Vector2 start;
    float height = 0;                           // used so far
};

struct State
{
    bool isOpen = false;                        // the library's frame: begun with the first window
    bool drawsOnCard = false;
    int dragged = -1;                           // window
};
State gState;

// The window that is being filled.
struct Filling
{
    Rect window;
    Color tint;
    std::vector<Group> groups;
    Rect last;
    int items = 0;
    float growth = 1;                           // what the narrowest part lacks
    bool isSettled = true;                      // false: its parts don't know their room yet
    float scrollEnd = -1;                       // below it the rest of the window begins
};
Filling gFilling;

ImVec2 ToLibrary(Vector2 v) { return { v.x, v.y }; }
ImVec4 ToLibrary(Color c) { return { Clamp01(c.r), Clamp01(c.g), Clamp01(c.b), Clamp01(c.a) }; }

// ---------------------------------------------------------------- The library's frame

void SetLook()
{
    ImGuiStyle& style = ImGui::GetStyle();
    style.WindowRounding = 12;
    style.FrameRounding = 8;
    style.ScrollbarRounding = 8;
    style.WindowBorderSize = 2;
    style.FrameBorderSize = 1;
    style.WindowTitleAlign = { 0.5f, 0.5f };
    style.ScrollbarSize = static_cast<float>(Screen::Width() / 70);

    const std::pair<ImGuiCol_, const char*> colors[] = {
        { ImGuiCol_Text, "#4a3527" },           { ImGuiCol_WindowBg, "#fff6e0f0" },        { ImGuiCol_TitleBg, "#c98b4e" },
        { ImGuiCol_TitleBgActive, "#c98b4e" },  { ImGuiCol_Border, "#6d4424" },            { ImGuiCol_ScrollbarBg, "#e6d2ae" },
        { ImGuiCol_ScrollbarGrab, "#c98b4e" },  { ImGuiCol_ScrollbarGrabHovered, "#b87a3e" }, { ImGuiCol_ScrollbarGrabActive, "#6d4424" },
    };
    for (const auto& [place, color] : colors)
        style.Colors[place] = ToLibrary(Color::Hex(color));
}

void Create()
{
    ImGui::CreateContext();
    ImGuiIO& io = ImGui::GetIO();
    io.IniFilename = nullptr;
    io.LogFilename = nullptr;
    SetLook();
    const float letters = std::max(static_cast<float>(Screen::Height()) / 40, 10.f);
    if (const std::string font = Files::AssetsFolder() + "Fonts/Quicksand-Bold.ttf"; Files::Exists(font))
        io.Fonts->AddFontFromFileTTF(font.c_str(), letters);
    // Without the OpenGL backend nothing else builds the atlas, and NewFrame insists on a built
    // one. If no font file was added, the library's own font goes in here.
    io.Fonts->Build();
    gState.drawsOnCard = Graphics::HasContext() && ImGui_ImplOpenGL3_Init("#version 330");
}

void Close()
{
    if (!ImGui::GetCurrentContext())
        return;
    // The backend keeps its data in the context, so it has to go first. The reset state lets a
    // later window start with a new context.
    if (gState.drawsOnCard)
        ImGui_ImplOpenGL3_Shutdown();
    ImGui::DestroyContext();
    gState = {};
}

// A finger counts as the mouse, wherever it comes down.
void TakePointer(ImGuiIO& io)
{
    const std::vector<Touch>& touches = Input::Touches();
    const bool touched = !touches.empty();
    const Vector2 place = touched ? touches.front().position : Input::MousePosition();
    const bool exists = touched ? touches.front().phase != TouchPhase::kCanceled : Input::MousePresent();
    // Input counts y upwards, the library downwards: 1000 on a screen 1080 high becomes 80.
    // -FLT_MAX is the library's sign for no pointer.
    io.MousePos = exists ? ImVec2(place.x, static_cast<float>(Screen::Height()) - place.y) : ImVec2(-FLT_MAX, -FLT_MAX);
    io.MouseDown[0] = touched ? touches.front().phase < TouchPhase::kEnded : Input::Button(0);
    io.MouseWheel = Input::Axis("Mouse ScrollWheel") * 10;
}

void Open()
{
    if (!ImGui::GetCurrentContext())
        Create();
    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = { static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()) };
    io.DeltaTime = std::max(Time::UnscaledDelta(), 0.0001f);
    TakePointer(io);
    if (gState.drawsOnCard)
        ImGui_ImplOpenGL3_NewFrame();
    ImGui::NewFrame();
    gState.isOpen = true;
    // A drag ends here, before the windows of this frame ask whose it is.
    if (!io.MouseDown[0])
        gState.dragged = -1;
}

void MakeReady()
{
    if (!gState.isOpen)
        Open();
}

void DrawFrame()
{
    DevGui::OnDraw()();
    if (!std::exchange(gState.isOpen, false))
        return;
    // Needed without a picture too: the library wants a frame ended before the next NewFrame.
    ImGui::Render();
    if (!gState.drawsOnCard || !Graphics::IsDrawing())
        return;
    const float detail = Canvas::Bind();
    ImGui::GetDrawData()->FramebufferScale = { detail, detail };
    ImGui_ImplOpenGL3_RenderDrawData(ImGui::GetDrawData());
}

const FrameHook drawing(Engine::Part::kInterface, 0, &DrawFrame);
const FrameHook closing(Engine::Part::kStop, 0, &Close);

// ---------------------------------------------------------------- Who stands where

void Take(const Rect& place)
{
    // Moves the top group past a part. A row of 300 that takes a part of 100 goes on 106 further
    // right with 194 left. In a column the gap after the last part doesn't count: parts of 20 and
    // 30 move y by 62, but the height is 56.
    Group& group = gFilling.groups.back();
    if (group.isRow)
    {
        group.room.x += place.width + kGap;
        group.room.width -= place.width + kGap;
        // Stays at 1 or more, as NextPlace divides by it. Parts beyond the announced number are
        // offered the whole rest of the row.
        group.parts = std::max(group.parts - 1, 1);
        group.height = std::max(group.height, place.height);
    }
    else
    {
        group.room.y += place.height + kGap;
        group.height = group.room.y - kGap - group.start.y;
    }
    gFilling.last = place;
}

// Proposes a place without taking it, so the caller can still set the height before Take. A width
// of 0 means an equal share of what is left: three parts in 312 get (312 - 12) / 3 = 100 each. If
// the first takes 50 of its own instead, the other two get (256 - 6) / 2 = 125.
Rect NextPlace(float width, float height)
{
    const Group& group = gFilling.groups.back();
    const float share = (group.room.width - kGap * static_cast<float>(group.parts - 1)) / static_cast<float>(group.parts);
    return { group.room.x, group.room.y, std::max(width > 0 ? width : share, 1.f), height };
}

void BeginGroup(bool isRow, int parts, float width)
{
    const Rect place = NextPlace(width, 0);
    gFilling.groups.push_back({ isRow, std::max(parts, 1), place, { place.x, place.y } });
}

// Hands the group to its parent as one part. In a row x grows by as much as the width shrinks, so
// the right edge stays put and the group keeps its full width even when its parts didn't fill it.
// Take must come after pop_back to reach the parent.
void EndGroup()
{
    const Group group = gFilling.groups.back();
    gFilling.groups.pop_back();
    const float right = group.room.x + group.room.width;
    Take({ group.start.x, group.start.y, std::max(right - group.start.x, 1.f), group.height });
}

// ---------------------------------------------------------------- Things

// Bright tints stay readable under dark letters.
Color Surface() { return Lerp(gFilling.tint, Color::white(), 0.3f).WithAlpha(gFilling.tint.a); }

bool DrawButton(const Rect& place, const std::string& text)
{
    const Color surface = Surface();
    ImGui::PushStyleColor(ImGuiCol_Button, ToLibrary(surface));
    ImGui::PushStyleColor(ImGuiCol_ButtonHovered, ToLibrary((surface * 0.93f).WithAlpha(surface.a)));
    ImGui::PushStyleColor(ImGuiCol_ButtonActive, ToLibrary((surface * 0.8f).WithAlpha(surface.a)));
    ImGui::PushStyleColor(ImGuiCol_Text, surface.grayscale() < 0.4f ? ToLibrary(Color::white()) : ImGui::GetStyleColorVec4(ImGuiCol_Text));
    ImGui::SetCursorScreenPos({ place.x, place.y });
    // A running number keeps buttons of equal text apart. It starts at 0 in each window, so a
    // button that comes or goes shifts the ids of those after it.
    ImGui::PushID(gFilling.items++);
    const bool pressed = ImGui::Button(text.c_str(), { place.width, place.height });
    ImGui::PopID();
    ImGui::PopStyleColor(4);
    return pressed;
}

void DrawText(Vector2 place, const std::string& text, float width)
{
    ImGui::SetCursorScreenPos(ToLibrary(place));
    ImGui::PushTextWrapPos(ImGui::GetCursorPosX() + width);
    ImGui::TextUnformatted(text.data(), text.data() + text.size());
    ImGui::PopTextWrapPos();
}

Vector2 TextSize(const std::string& text, float width = -1)
{
    const ImVec2 size = ImGui::CalcTextSize(text.data(), text.data() + text.size(), false, width);
    return { size.x, size.y };
}

void DrawBoxSurface(const Rect& place)
{
    ImDrawList* list = ImGui::GetWindowDrawList();
    const ImVec2 from(place.x, place.y);
    const ImVec2 to(place.x + place.width, place.y + place.height);
    list->AddRectFilled(from, to, ImGui::GetColorU32(ToLibrary(Surface())), ImGui::GetStyle().FrameRounding);
    list->AddRect(from, to, ImGui::GetColorU32(ImGuiCol_Border), ImGui::GetStyle().FrameRounding);
}

// Keeps the greatest lack so far, up to kMostGrowth. A text that needs 150 in a part of 100 asks
// for 1.5, and FitToContent then makes a window of 300 into one of 450.
void AskForWidth(float wanted, float given) { gFilling.growth = std::clamp(wanted / given, gFilling.growth, kMostGrowth); }

bool CanBeDragged(DevGui::Drag drag)
{
    const float depth = ImGui::GetIO().MousePos.y - gFilling.window.y;
    return drag == DevGui::Drag::kAnywhere || (drag == DevGui::Drag::kTitle && depth < DevGui::TitleHeight());
}

// Has to run before End, as IsWindowHovered asks about the current window. A press in the scroll
// area belongs to its child window and starts no drag. Once started, only the id counts, so the
// window follows even when the pointer has outrun it.
void MoveWindow(int id, Rect& rect, DevGui::Drag drag)
{
    const ImGuiIO& io = ImGui::GetIO();
    if (ImGui::IsMouseClicked(0) && ImGui::IsWindowHovered() && !ImGui::IsAnyItemHovered() && CanBeDragged(drag))
        gState.dragged = id;
    else if (gState.dragged == id)
    {
        rect.x += io.MouseDelta.x;
        rect.y += io.MouseDelta.y;
    }
}
}

Event<>& DevGui::OnDraw()
{
    static Event<> event;
    return event;
}

static void BeginWindow(int id, const std::string& title, const Rect& rect)
{
    constexpr ImGuiWindowFlags kFixed = ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoResize | ImGuiWindowFlags_NoCollapse
        | ImGuiWindowFlags_NoSavedSettings | ImGuiWindowFlags_NoScrollbar | ImGuiWindowFlags_NoScrollWithMouse;
    ImGui::SetNextWindowPos({ rect.x, rect.y });
    ImGui::SetNextWindowSize({ rect.width, rect.height });
    // The library takes what follows ### as the window's identity, so a title may change without
    // losing the stored scroll values.
    ImGui::Begin((title + "###" + std::to_string(id)).c_str(), nullptr, kFixed);
    const Vector2 start(rect.x + kBorder, rect.y + DevGui::TitleHeight() + kGap);
    // Resets everything, the tint included. There is one gFilling, so a window can't be filled
    // from within another one's content.
    gFilling = { .window = rect, .groups = { { false, 1, { start.x, start.y, rect.width - 2 * kBorder, 0 }, start } } };
}

// Runs before End, while the window's storage is at hand. If the scroll area ends at 400 and a
// button of 40 follows, the content ends at 446, and 46 is stored for BeginScroll to leave free
// next time. The rectangle never shrinks here, so the height of an unsettled frame is left out: it
// would stay.
static void FitToContent(Rect& rect)
{
    const Group& all = gFilling.groups.front();
    const float end = all.start.y + all.height;
    if (gFilling.scrollEnd >= 0)
        ImGui::GetStateStorage()->SetFloat(ImGui::GetID("below"), end - gFilling.scrollEnd);
    if (gFilling.isSettled)
        rect.height = std::max(rect.height, end + kBorder - gFilling.window.y);
    rect.width = std::max(rect.width, gFilling.window.width * gFilling.growth);
}

void DevGui::Window(int id, const std::string& title, Rect& rect, Drag drag, const std::function<void()>& content)
{
    MakeReady();
    BeginWindow(id, title, rect);
    EventBase::Guard(content);
    FitToContent(rect);
    MoveWindow(id, rect, drag);
    ImGui::End();
}

void DevGui::BeginColumn() { BeginGroup(false, 1, 0); }
void DevGui::EndColumn() { EndGroup(); }
void DevGui::BeginRow(int parts, float width) { BeginGroup(true, parts, width); }
void DevGui::EndRow() { EndGroup(); }

// Puts two groups on the stack, which EndScroll takes off again: the area with its fixed height,
// and in it a column that starts higher the further it is scrolled. The child and the stored
// values have fixed names, so a window has one such area.
void DevGui::BeginScroll(Vector2& position)
{
    // What follows it gets as much as it took in the last frame.
    const float below = ImGui::GetStateStorage()->GetFloat(ImGui::GetID("below"), -1);
    gFilling.isSettled = below >= 0;
    Rect place = NextPlace(0, 0);
    place.height = std::max(gFilling.window.yMax() - kBorder - below - place.y, 1.f);
    gFilling.groups.push_back({ false, 1, place, { place.x, place.y }, place.height });

    ImGui::SetCursorScreenPos({ place.x, place.y });
    ImGui::BeginChild("scroll", { place.width, place.height }, false, ImGuiWindowFlags_AlwaysVerticalScrollbar);
    // Whoever moved it last wins: the owner or the pointer.
    float* const known = ImGui::GetStateStorage()->GetFloatRef(ImGui::GetID("position"));
    // SetScrollY works from the next frame on; this one is still laid out at the old scroll. A
    // position past the end comes back clamped then, as the library's value is taken over.
    if (position.y != *known)
        ImGui::SetScrollY(position.y);
    else
        position.y = ImGui::GetScrollY();
    *known = position.y;
    const Vector2 start(place.x, place.y - ImGui::GetScrollY());
    gFilling.groups.push_back({ false, 1, { start.x, start.y, place.width - ImGui::GetStyle().ScrollbarSize - kGap, 0 }, start });
}

// The inner column's height is dropped: the parent sees the area's fixed one, and scrollEnd tells
// FitToContent where the rest begins.
void DevGui::EndScroll()
{
    ImGui::EndChild();
    gFilling.groups.pop_back();
    const Group area = gFilling.groups.back();
    gFilling.groups.pop_back();
    Take({ area.start.x, area.start.y, area.room.width, area.height });
    gFilling.scrollEnd = area.start.y + area.height;
}

// Take adds a gap, which counts as part of the space: in a column, 20 is 14 + 6.
void DevGui::Space(float height) { Take(NextPlace(0, std::max(height - kGap, 0.f))); }

bool DevGui::Button(const std::string& text, float height)
{
    const Rect place = NextPlace(0, height);
    AskForWidth(BoxWidth(text), place.width);
    Take(place);
    return DrawButton(place, text);
}

void DevGui::Label(const std::string& text)
{
    Rect place = NextPlace(0, 0);
    place.height = TextSize(text, place.width).y;
    DrawText({ place.x, place.y }, text, place.width);
    Take(place);
}

void DevGui::Box(const std::string& text, float width)
{
    Rect place = NextPlace(width, 0);
    const float inside = place.width - 2 * kBorder;
    // The library takes a width of 0 or less as no line breaks, hence at least 1.
    place.height = TextSize(text, std::max(inside, 1.f)).y + 2 * kGap;
    DrawBoxSurface(place);
    DrawText({ place.x + kBorder, place.y + kGap }, text, inside);
    Take(place);
}

// Counts from the window's upper left corner, title included: y = 0 is the title's upper edge.
static Rect OnScreen(const Rect& place) { return { gFilling.window.x + place.x, gFilling.window.y + place.y, place.width, place.height }; }

bool DevGui::ButtonAt(const Rect& place, const std::string& text) { return DrawButton(OnScreen(place), text); }

void DevGui::BoxAt(const Rect& place, const std::string& text)
{
    const Rect shown = OnScreen(place);
    const Vector2 size = TextSize(text);
    DrawBoxSurface(shown);
    DrawText({ shown.x + (shown.width - size.x) / 2, shown.y + (shown.height - size.y) / 2 }, text, shown.width);
}

Color DevGui::tint() { return gFilling.tint; }
void DevGui::setTint(Color tint) { gFilling.tint = tint; }
Rect DevGui::LastRect() { return gFilling.last; }

float DevGui::BoxWidth(const std::string& text)
{
    MakeReady();
    return TextSize(text).x + 2 * kBorder;
}

float DevGui::TitleHeight()
{
    MakeReady();
    return ImGui::GetFrameHeight();
}
