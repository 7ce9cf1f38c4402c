// Player.h
// Plays the game as a person does: looks at the screen, taps, drags, throws, waits. It has folders, a
// clock, a date, a random seed and devices of its own, and ten minutes pass in seconds.
#pragma once

#include "Engine/Core/Date.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Maths/Vector.h"
#include "Tests/TestSeed.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

class Camera;
enum class Environments : int;
enum class KeyCode;

class Player
{
public:
    struct Start
    {
        std::string dataFolder;                 // "": a new one, which goes with the player
        std::string scene = "Boot";
        int width = 1280;
        int height = 720;
        uint64_t seed = TestSeed();
        int hour = 12;                          // of 2026-06-15
        bool window = false;                    // a real picture; needs a display or the offscreen driver
        bool lessons = false;                   // else a new game begins with all lessons learned, and without the story
        bool development = false;               // with the developers' windows and cheats
        std::map<std::string, std::string> settings = {};       // for every start with these folders
    };
    explicit Player(const Start& start);
    Player() : Player(Start()) {}
    ~Player();

    // Quits and starts again with the same folders.
    void Restart();
    void ReturnAfter(double hours);             // likewise, that much later

    void Frames(int count);
    void Wait(float seconds);
    void LookAway(float seconds);               // ten frames a second do: an hour passes in half a minute
    // False when the condition didn't come true in time.
    bool WaitUntil(const std::function<bool()>& condition, float atMost = 60);

    // From a fresh start into the main menu, and on through the play button to the pasture. False when it didn't get there.
    bool WaitForMenu();
    bool StartPlaying();
    bool TravelTo(Environments environment);    // with the flock, and reads what the game tells about it

    // Where a thing is on the screen, through the camera that shows it: the middle of what can be touched, or seen.
    Vector2 PlaceOf(const SceneObject* object) const;
    void Tap(Vector2 place);
    void Tap(const SceneObject* object) { Tap(PlaceOf(object)); }
    void Press(Vector2 place, float seconds);
    void Drag(Vector2 from, Vector2 to, float seconds = 0.5f);
    void Throw(Vector2 from, Vector2 to);       // lets go in full movement
    void Pinch(Vector2 middle, float fromDistance, float toDistance, float seconds = 0.5f);
    void Back();                                // the back key
    void Type(KeyCode key);

    // Errors, exceptions and failed assertions since the last call.
    std::vector<std::string> TakeProblems();
    const std::vector<LogLine>& log() const { return mLog; }
    const std::string& dataFolder() const { return mStart.dataFolder; }
    void SavePicture(const std::string& path);      // draws one more frame

private:
    void Begin(Date now);
    void End();
    void Slide(int finger, Vector2 from, Vector2 to, int frames);

    Start mStart;
    bool mOwnFolder = false;
    std::string mFolderBefore;
    std::vector<LogLine> mLog;
    size_t mTakenProblems = 0;
    EventToken mListener = 0;
};
