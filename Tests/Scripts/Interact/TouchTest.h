// TouchTest.h
// A small scene to be touched: both cameras, the dispatcher with the camera's handler as the one that takes what
// nobody wants, and boxes that write down what happens to them.
#pragma once

#include "Engine/Core/Log.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Layers.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Interact/Highlightable.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Interact/ObjectHighlightHandler.h"
#include "Tests/Engine/Core/TestScene.h"

#include <set>

// Writes down its presses: "begin 3", "end 3". An end without a begin, or a second one, is a fault.
class Recorder : public IInputModule, public Highlightable
{
public:
    bool wants = true;
    // The answer that each begin, update and end gives, so a test can let the recorder keep a
    // press from others.
    bool usesUp = false;
    std::vector<std::string> log;
    // Runs when the press is already struck off and logged, so it may look at the log or start
    // something new.
    std::function<void()> onEnd;
    int presses = 0;
    int faults = 0;

    bool WantsToClaim() override { return wants; }
    bool TouchBegin(int finger) override { return Begin('t', finger); }
    // Updates leave no line in the log; they just count a fault if the press isn't held.
    bool TouchUpdate(int finger, Vector2, const Touch&) override { return Go('t', finger); }
    bool TouchEnded(int finger, const Touch&, bool justCleanUp) override { return End('t', finger, justCleanUp); }
    bool MouseBegin(int button) override { return Begin('m', button); }
    bool MouseUpdate(int button, Vector2) override { return Go('m', button); }
    bool MouseEnded(int button, bool justCleanUp) override { return End('m', button, justCleanUp); }
    bool GamePadBegin(int pad) override { return Begin('p', pad); }
    bool GamePadEnd(int pad, bool justCleanUp) override { return End('p', pad, justCleanUp); }
    void HitTouch(int finger) override { log.push_back("hit " + std::to_string(finger)); }
    // A release forgets the press without a line in the log. An end that still follows is
    // therefore counted as a fault.
    void ReleaseTouchInput(int finger) override { mHeld.erase({ 't', finger }); }
    void ReleaseMouseInput(int button) override { mHeld.erase({ 'm', button }); }
    void ReleaseControllerInput(int pad) override { mHeld.erase({ 'p', pad }); }

    int GetHighlightMask() const override { return mask; }
    int mask = HighlightProperties::HIGHLIGHT_PROPS;

    // Hands over the log and leaves it empty, so the next check sees just what came after this
    // one.
    std::vector<std::string> TakeLog() { return std::exchange(log, {}); }

private:
    using Press = std::pair<char, int>;             // device and number

    // The insertion fails if the same press is already held, which makes a second begin a fault.
    // Device and number together are the key: finger 0 and mouse button 0 can be held at once,
    // though both are logged as "begin 0".
    bool Begin(char device, int number)
    {
        ++presses;
        faults += !mHeld.insert({ device, number }).second;
        log.push_back("begin " + std::to_string(number));
        return usesUp;
    }
    bool Go(char device, int number)
    {
        faults += !mHeld.contains({ device, number });
        return usesUp;
    }
    bool End(char device, int number, bool justCleanUp)
    {
        faults += mHeld.erase({ device, number }) == 0;
        // "tidy" marks an end that just cleans up, so a test can tell it from a real one.
        log.push_back((justCleanUp ? "tidy " : "end ") + std::to_string(number));
        if (onEnd)
            onEnd();
        return usesUp;
    }

    std::set<Press> mHeld;
};

class TouchTest : public EngineTest
{
protected:
    using Log = std::vector<std::string>;

    // Builds the scene anew for each test. Scripted input and the global objects are reset first,
    // so that nothing from an earlier test is found in place of the new cameras and managers.
    TouchTest()
    {
        Logging::SetQuiet(true);                // no looks are loaded here
        Screen::SetSize(1280, 720, 160);
        ScriptedInput::Reset();
        GlobalGameObjects::ResetAllGameObjects();

        SceneObject* eye = SceneObject::Create("GameCamera");
        eye->setTag("MainCamera");
        eye->transform()->setPosition({ 0, 0, -10 });
        eye->Add<Camera>();
        camera = eye->Add<ModularInputHandler>();
        pan = eye->Add<Recorder>();
        // No bit is set, so a search by highlight mask can't match the camera.
        pan->mask = 0;

        SceneObject* interface = SceneObject::Create("UICamera");
        interface->setTag("UI_Camera");
        // 200 units above the world, so neither camera has the other's things before it.
        interface->transform()->setPosition({ 0, 200, 0 });
        auto* flat = interface->Add<Camera>();
        flat->setOrthographic(true);
        // Half the height of the view: 720 pixels show 2 units, hence 360 pixels a unit.
        flat->setSize(1);
        // Things up to 20 units behind the camera are drawn and met as well.
        flat->setNearPlane(-20);

        SceneObject* managers = SceneObject::Create("Managers");
        states = managers->Add<StateHandler>();
        states->SetState(StateHandler::State::Game);
        auto* config = managers->Add<Config>();
        // Fixed values in seconds, so the tests' timing doesn't hang on the defaults.
        SetField(config, "tapDuration", 0.25f);
        SetField(config, "longPressDuration", 1.f);
        highlights = managers->Add<ObjectHighlightHandler>();
        master = managers->Add<InputMaster>();
        SetField(master, "fallbackInputHandler", Ref<SceneObject>(eye));
        // The first frame runs after the fields are set and all parts are there.
        Steps(1);
    }
    ~TouchTest() override
    {
        ScriptedInput::Reset();
        Logging::SetQuiet(false);
    }

    // In the world; what is farther away is worth less.
    static ModularInputHandler* Box(Vector3 position, const char* layer = "RaycastOnly")
    {
        SceneObject* object = SceneObject::Create("Box");
        object->setLayer(Layers::Number(layer));
        object->transform()->setPosition(position);
        object->Add<BoxCollider>();
        return object->Add<ModularInputHandler>();
    }
    // On the interface: its middle is the middle of the screen, 1 above it lies the upper edge.
    static ModularInputHandler* Panel(Vector2 position, Vector3 size = { 0.2f, 0.2f, 0 })
    {
        // Moved up to the interface camera. Panel({ 0, 0.5f }) has its middle at y = 200.5, which
        // is pixel 360 + 180 = 540.
        ModularInputHandler* handler = Box(Vector3(position.x, 200 + position.y, 5), "UI");
        handler->Get<BoxCollider>()->setSize(size);
        return handler;
    }
    static Recorder* Record(ModularInputHandler* handler, int priority = 0)
    {
        auto* module = handler->object()->Add<Recorder>();
        // The module lives through one frame with its own priority before it gets the given one.
        Steps(1);
        module->setPriority(priority);
        return module;
    }

    static Vector2 OnScreen(const InputHandler* handler)
    {
        // The layer decides which camera sees the object; the other would give a wrong place on
        // the screen.
        const bool isFlat = handler->object()->layer() == Layers::Number("UI");
        return (isFlat ? GlobalGameObjects::UICamera() : Camera::Game())->WorldToScreen(handler->transform()->position());
    }
    static void Press(int finger, Vector2 position)
    {
        // Takes effect in the frame that follows, so the press has been handled when this returns.
        ScriptedInput::PressFinger(finger, position);
        Steps(1);
    }
    static void Lift(int finger)
    {
        ScriptedInput::LiftFinger(finger);
        Steps(1);
    }
    static void Tap(Vector2 position)
    {
        // A finger number of its own, so a tap can happen while a test holds other fingers down.
        Press(9, position);
        Lift(9);
    }

    Ref<ModularInputHandler> camera;
    Ref<Recorder> pan;                          // hears what the camera gets
    Ref<StateHandler> states;
    Ref<ObjectHighlightHandler> highlights;
    Ref<InputMaster> master;
};
