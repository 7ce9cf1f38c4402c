/*
 * Runs the whole engine inside a test, one frame at a time, on a clock that moves only when the
 * test asks for it. Begin prepares folder, settings, seed, date, time and input and then starts
 * the engine; End stops it and detaches the player again. Waits and gestures all come down to
 * Step, which moves clock, date and engine by the same amount. Clock, settings, date and engine
 * belong to the whole process, so players must follow one another and not overlap.
 */
#include "Tests/Play/Player.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/Renderer.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Scripts/Adventures/Adventure.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Tutorial/Tutorial.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Tests/Play/FrameRate.h"

#include <filesystem>
#include <fstream>
#include <unistd.h>

namespace
{
constexpr double kUsualFrame = 1 / 60.0;
// Seconds per frame. FramesIn divides by it, so a wait keeps its length in game time at another
// frame rate.
double sFrame = kUsualFrame;
// Step adds to it and the engine's time source returns it. Nothing sets it back, so it runs on
// through a restart.
double sClock = 0;                              // a busy machine changes nothing

std::string NewFolder()
{
    // mkdtemp creates the folder and writes its name over the six X's, hence a string of its own
    // that can be changed.
    std::string pattern = (std::filesystem::temp_directory_path() / "pellmoor2-XXXXXX").string();
    return mkdtemp(pattern.data());
}
}

// With 30 frames a second, Wait(2) plays 60 frames in place of 120. The destructor goes back to
// the usual 60, whatever was set before.
FrameRate::FrameRate(int framesPerSecond) { sFrame = 1.0 / framesPerSecond; }
FrameRate::~FrameRate() { sFrame = kUsualFrame; }

// Makes one complete section for one property of one component, so that sections can simply be put
// one after another.
static std::string Saved(const std::string& type, const std::string& object, const std::string& component, const std::string& property, const std::string& value)
{
    return Format("<{0}>\n<{1}_GameObject>\n<ObjectType>{0}</ObjectType>\n<ObjectIdentifier>{1}</ObjectIdentifier>\n"
                  "<{2}_Component>\n<{3}>{4}</{3}>\n</{2}_Component>\n</{1}_GameObject>\n</{0}>\n",
        type, object, component, property, value);
}

// A saved game that holds nothing else. The rest of it starts as in a new one.
static void SaveWhatLessonsBring()
{
    // Object first, then the component that holds isLocked. The two differ where several items
    // share a component, as both hats do with ItemSetHat.
    static constexpr std::pair<const char*, const char*> kItems[] = {
        { "ItemBuySheep", "ItemBuySheep" }, { "ItemScissors", "ItemScissor" }, { "ItemFlowerSeedling", "ItemSeedling" }, { "ItemHerbSeedling", "ItemSeedling" },
        { "ItemCampFire", "ItemPlaceable" }, { "ItemHatBasecap", "ItemSetHat" }, { "ItemHatFemale05", "ItemSetHat" }, { "ItemHotWaterBottle", "ItemHotWaterBottle" },
    };
    std::string states;
    // Goes through the registered classes, not a list of names, so a new lesson is marked as done
    // without a change here. An object of each is made only to find out whether it's an Adventure,
    // which stays locked.
    for (const ClassInfo type : ClassInfo::List<Tutorial>())
    {
        const std::unique_ptr<Tutorial> tutorial(type.Make<Tutorial>());
        states += type.name() + (dynamic_cast<const Adventure*>(tutorial.get()) ? ",kStateLocked;\n" : ",kStateDone;\n");
    }
    std::string text = Saved("kManagerObject", "TutorialSystem", "TutorialSystem", "tutorialStates", states)
        + Saved("kManagerObject", "ScreenshotManager", "ScreenshotManager", "showScreenshotButton", "True");
    for (const auto& [item, component] : kItems)
        text += Saved("kItemObject", item, component, "isLocked", "False");
    // The second file gets the root element with no objects in it.
    for (const auto& [group, objects] : { std::pair(SaveGameFiles::FILENAME_MANAGER, text), std::pair(SaveGameFiles::FILENAME_GLOBAL_OBJECTS, std::string()) })
        Files::Write(SaveGameFiles::GetFilePath(group, true), SaveGameFiles::GetEncryptionKey()(ToBytes("<pellmoor2>\n" + objects + "</pellmoor2>")));
}

Player::Player(const Start& start) : mStart(start), mFolderBefore(Files::DataFolder())
{
    if (mStart.dataFolder.empty())
    {
        mStart.dataFolder = NewFolder();
        // Only a folder made here is deleted by the destructor; one that the test named stays.
        mOwnFolder = true;
    }
    Begin(Date(2026, 6, 15, mStart.hour));
}

// The engine stops while its folder still exists, and the folder is deleted last, when the game's
// files no longer point there.
Player::~Player()
{
    End();
    Settings::Reload();                         // the next test begins without what this one said
    Preferences::Reload();
    Files::SetDataFolder(mFolderBefore);
    if (mOwnFolder)
        std::filesystem::remove_all(mStart.dataFolder);
}

// The date goes back to the starting hour, however long was played. The log is kept, so problems
// from before the restart still turn up in TakeProblems.
void Player::Restart()
{
    End();
    Begin(Date(2026, 6, 15, mStart.hour));
}

void Player::ReturnAfter(double hours)
{
    // Must be read before End, which sets the date to Date::Min(). Half an hour adds 1800 seconds
    // to the date reached, not to the one at the start.
    const Date then = Date::Now().AddSeconds(hours * 3600);
    ++mStart.seed;                              // another day has other chances
    End();
    Begin(then);
}

// The order matters. The folder comes first, because what follows is read from it. Overrides come
// after Settings::Reload, which drops them, and those of the test come last, so they win over the
// ones set here.
void Player::Begin(Date now)
{
    Files::SetDataFolder(mStart.dataFolder);
    Settings::Reload();
    // No test opens a browser: the log tells which page it would have shown.
    for (const char* page : { "facebook", "youtube", "twitter", "instagram", "rate" })
        Settings::Override(std::string("page.") + page, page);
    Settings::Override("host.videos", "fail");          // no balloon with a film flies into the way
    for (const auto& [key, value] : mStart.settings)
        Settings::Override(key, value);
    Preferences::Reload();
    Random::Seed(mStart.seed);
    Date::SetNow(now);
    Time::SetSource([] { return sClock; });
    ScriptedInput::Reset();
    // Only when there's no saved game yet; otherwise a restart would lose what had been played.
    if (!mStart.lessons && !Files::Exists(SaveGameFiles::GetFilePath(SaveGameFiles::FILENAME_MANAGER, false)))
        SaveWhatLessonsBring();
    // Added before the start, so that messages from starting up are kept too. It holds this, so
    // End has to remove it before the player is gone.
    mListener = Logging::OnLine().Add([this](const LogLine& line) { mLog.push_back(line); });
    Engine::Start({ .window = mStart.window, .width = mStart.width, .height = mStart.height, .scene = mStart.scene, .sound = false,
        .development = mStart.development });
    Graphics::SetDrawing(false);                // until a picture is wanted
}

void Player::End()
{
    // The clock and the listener are still in place here, so errors during the shutdown reach the
    // log.
    Engine::Stop();
    Time::SetSource(nullptr);
    Logging::OnLine().Remove(mListener);
    Date::SetNow(Date::Min());
}

// Clock and date move first: the frame already sees the time at its end.
static void Step(double seconds)
{
    sClock += seconds;
    Date::SetNow(Date::Now().AddSeconds(seconds));
    Engine::Step(seconds);
}

void Player::Frames(int count)
{
    for (int i = 0; i < count; ++i)
        Step(sFrame);
}

// Takes steps of 0.1 seconds whatever the frame rate is: an hour needs 36000 in place of 216000 at
// 60 a second. A remainder is dropped, so 0.25 seconds give 2 steps.
void Player::LookAway(float seconds)
{
    for (int i = 0; i < static_cast<int>(seconds * 10); ++i)
        Step(0.1);
}

// Rounds to the nearest frame: 0.05 seconds at 60 a second are 3, where cutting off could leave 2
// after a tiny error in the division. Less than half a frame gives 0.
static int FramesIn(float seconds) { return static_cast<int>(static_cast<double>(seconds) / sFrame + 0.5); }
void Player::Wait(float seconds) { Frames(FramesIn(seconds)); }

// Asks before each frame and once more after the last. With atMost 0 it asks once and plays
// nothing. Only its own frames count towards the limit, not those that the condition plays itself.
bool Player::WaitUntil(const std::function<bool()>& condition, float atMost)
{
    for (double time = 0; time < static_cast<double>(atMost); time += sFrame)
    {
        if (condition())
            return true;
        Frames(1);
    }
    return condition();
}

// Managers that aren't there yet count as not being in the state, so this can be polled from the
// first frame on.
static bool IsIn(StateHandler::State state)
{
    const SaveGameManager* manager = GlobalGameObjects::SaveGameManager();
    const StateHandler* states = GlobalGameObjects::StateHandler();
    return manager && manager->FinishedLoading() && states && states->GetState() == state;
}

bool Player::WaitForMenu()
{
    const bool isThere = WaitUntil([] { return IsIn(StateHandler::State::Menu); });
    Wait(2);                                    // until the play button has come up
    return isThere;
}

bool Player::StartPlaying()
{
    if (!WaitForMenu())
        return false;
    // Tap presses a place on the screen, not the button itself, so whatever lies over the button
    // could catch it.
    while (GlobalGameObjects::PopupManager()->IsPopupOpen())        // a new pasture on offer
    {
        Back();
        Wait(1);
    }
    Tap(Scenes::Named("PlayButton"));
    return WaitUntil([] { return IsIn(StateHandler::State::Game); }, 10);
}

bool Player::TravelTo(Environments environment)
{
    const EnvironmentsManager& environments = *GlobalGameObjects::EnvironmentsManager();
    GlobalGameObjects::EnvironmentsManager()->SetEnvironment(environment);
    // The result is kept from here, because closing the popups below takes further time.
    const bool isThere = WaitUntil([&] { return environments.CurrentEnvironment() == environment && !environments.IsChanging(); });
    Wait(2);
    while (PopupQueue::GetCurrentPopup())
    {
        Back();
        Wait(1);
    }
    return isThere;
}

Vector2 Player::PlaceOf(const SceneObject* object) const
{
    Vector3 middle = object->transform()->position();
    // The collider goes before the picture, as it's what a touch meets. With neither, the object's
    // own position has to do.
    if (const auto* collider = object->InChildren<Collider>())
        middle = collider->bounds().center;
    else if (const auto* renderer = object->InChildren<Renderer>())
        middle = renderer->bounds().center;
    // The mask has one bit per layer: layer 5 is shown if bit 5 is set. Without a fitting UI
    // camera the game's camera decides.
    for (const Camera* camera : Camera::All())
        if (camera->object()->tag() == "UI_Camera" && (camera->mask() >> object->layer() & 1))
            return camera->WorldToScreen(middle);
    return Camera::Game()->WorldToScreen(middle);
}

// At 60 frames a second that's 3 frames down, and 2 more after letting go.
void Player::Tap(Vector2 place) { Press(place, 0.05f); }

// MOUSE=1 in the environment: the same with a mouse.
static bool HasMouse()
{
    // Read once per process. The variable only has to exist, so MOUSE=0 means a mouse too.
    static const bool hasMouse = std::getenv("MOUSE") != nullptr;
    return hasMouse;
}

// A mouse has no finger number, so it's ignored there. Pinch needs two fingers and goes to
// ScriptedInput directly.
static void MoveTo(int finger, Vector2 place) { HasMouse() ? ScriptedInput::MoveMouse(place) : ScriptedInput::MoveFinger(finger, place); }
static void Lift() { HasMouse() ? ScriptedInput::ReleaseMouse() : ScriptedInput::LiftFinger(0); }
static void PutDown(Vector2 place)
{
    if (!HasMouse())
        return ScriptedInput::PressFinger(0, place);
    // Pressing the mouse takes no place, so it has to be moved there first.
    ScriptedInput::MoveMouse(place);
    ScriptedInput::PressMouse();
}

void Player::Press(Vector2 place, float seconds)
{
    PutDown(place);
    Wait(seconds);
    Lift();
    Frames(2);
}

// PutDown has already touched the starting point, so the first step moves on from it and the last
// lands exactly on the target. Four frames give a quarter, half, three quarters and the end.
void Player::Slide(int finger, Vector2 from, Vector2 to, int frames)
{
    for (int i = 1; i <= frames; ++i)
    {
        MoveTo(finger, Lerp(from, to, static_cast<float>(i) / static_cast<float>(frames)));
        Frames(1);
    }
}

void Player::Drag(Vector2 from, Vector2 to, float seconds)
{
    PutDown(from);
    Frames(2);
    Slide(0, from, to, std::max(1, FramesIn(seconds)));
    // Rests at the target before letting go, which takes the speed out of the movement. Throw
    // leaves this out.
    Wait(0.2f);
    Lift();
    Frames(2);
}

void Player::Throw(Vector2 from, Vector2 to)
{
    PutDown(from);
    Frames(2);
    // 8 frames at 60 a second and 4 at 30, so a throw lasts equally long at either. At least one
    // frame is needed to arrive at all.
    Slide(0, from, to, std::max(1, FramesIn(8 / 60.f)));
    Lift();
    Frames(2);
}

// Both fingers stay level and equally far from the middle. From 100 to 300 in four frames the
// distance is 150, 200, 250, 300, and each finger ends 150 away.
void Player::Pinch(Vector2 middle, float fromDistance, float toDistance, float seconds)
{
    const int frames = std::max(1, FramesIn(seconds));
    ScriptedInput::PressFinger(0, { middle.x - fromDistance / 2, middle.y });
    ScriptedInput::PressFinger(1, { middle.x + fromDistance / 2, middle.y });
    Frames(2);
    for (int i = 1; i <= frames; ++i)
    {
        const float distance = LerpUnclamped(fromDistance, toDistance, static_cast<float>(i) / static_cast<float>(frames));
        ScriptedInput::MoveFinger(0, { middle.x - distance / 2, middle.y });
        ScriptedInput::MoveFinger(1, { middle.x + distance / 2, middle.y });
        Frames(1);
    }
    ScriptedInput::LiftFinger(0);
    ScriptedInput::LiftFinger(1);
    Frames(2);
}

void Player::Back() { Type(KeyCode::kEscape); }

// Held for two frames and released for two, so that the same key twice in a row makes two presses.
void Player::Type(KeyCode key)
{
    ScriptedInput::PressKey(key);
    Frames(2);
    ScriptedInput::ReleaseKey(key);
    Frames(2);
}

// mTakenProblems marks how far the log has been looked through. The lines themselves stay, for
// log() returns them all.
std::vector<std::string> Player::TakeProblems()
{
    std::vector<std::string> problems;
    for (; mTakenProblems < mLog.size(); ++mTakenProblems)
        if (mLog[mTakenProblems].level >= LogLevel::kError)
            problems.push_back(mLog[mTakenProblems].text);
    return problems;
}

void Player::SavePicture(const std::string& path)
{
    // Drawing is otherwise off, so a frame has to be played for the picture, and the game moves on
    // by that much.
    Graphics::SetDrawing(true);
    Frames(1);
    Graphics::SetDrawing(false);
    // Wherever whoever looks at it wants it: the game itself can't write there.
    const Bytes png = Graphics::ReadWindow().ToPng();
    // A bare file name has no parent folder; made absolute, it has the current one.
    std::filesystem::create_directories(std::filesystem::absolute(path).parent_path());
    std::ofstream(path, std::ios::binary).write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
}
