/*
 * Checks how one press is shared among the modules of an object, the display in front of it and
 * the camera behind it, and what taps and long presses make of it. Recorders write down the begin,
 * end and tidy calls with the finger's number, and the tests compare these logs after each press.
 * Taking a log empties it, so an expectation covers what came since the last one. Time passes only
 * through the frames a test steps, so a press, its movement and its lift have to be given in that
 * order.
 */
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/ILongPressFilter.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Interact/InputHandlers/InputModules/MoveCamera.h"
#include "Tests/Scripts/Interact/TouchTest.h"

namespace
{
constexpr Vector2 kMiddle = { 640, 360 };

class ModulesTest : public TouchTest
{
};

// Counts real taps apart from calls that only clean up, so a test can tell who took a tap and who
// merely heard that it was over.
struct Tapped : Behaviour, IActivatableOnTap
{
    int GetPriority() const override { return priority; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2, bool justCleanUp, ActivatedByInputMethod) override
    {
        ++(justCleanUp ? tidied : taps);
        return takes;
    }
    bool ReceiveHitEvents() const override { return hears; }

    int priority = 0;
    bool takes = false;
    bool hears = true;
    int taps = 0;
    int tidied = 0;
};
Tapped* AddTapped(ActivateOnTap* module, int priority)
{
    auto* tapped = module->object()->Add<Tapped>();
    tapped->priority = priority;
    module->RegisterActivatable(tapped);
    return tapped;
}
}

TEST_F(ModulesTest, ThePressGoesDownTheModulesUntilOneUsesItUp)
{
    ModularInputHandler* sheep = Box({ 0, 0, 0 });
    Recorder* drag = Record(sheep, -100);
    Recorder* tail = Record(sheep, 100);
    Recorder* toy = Record(sheep, 800);
    Press(1, kMiddle);
    Lift(1);
    EXPECT_EQ(drag->TakeLog(), (Log{ "begin 1", "end 1" }));

    // From here on toy (800) and tail (100) still get begin and end, but drag (-100), which comes
    // after tail, gets no begin and only a tidy.
    tail->usesUp = true;
    Press(1, kMiddle);
    Lift(1);
    EXPECT_EQ(toy->TakeLog(), (Log{ "begin 1", "end 1", "begin 1", "end 1" }));
    EXPECT_EQ(tail->TakeLog(), (Log{ "begin 1", "end 1", "begin 1", "end 1" }));
    EXPECT_EQ(drag->TakeLog(), Log{ "tidy 1" });

    // At 900 tail now comes before toy and uses up the press first. Toy is switched off as well,
    // yet it still gets its tidy when the finger lifts.
    tail->setPriority(900);
    toy->setEnabled(false);
    Press(1, kMiddle);
    EXPECT_TRUE(toy->log.empty());
    // A module that lets everything go inside a call doesn't disturb the walk over the others.
    tail->onEnd = [&] { sheep->ReleaseAllInputs(true); };
    Lift(1);
    EXPECT_EQ(toy->TakeLog(), Log{ "tidy 1" });
    EXPECT_EQ(drag->TakeLog(), Log{ "tidy 1" });
}

TEST_F(ModulesTest, AGestureOwnsTheObjectUntilTheLastFingerLifts)
{
    // The mode is set before any finger is down. Lifting the first of two fingers must not reset
    // it; only the last one does.
    pan->Get<ModularInputHandler>()->inputMode = ModularInputHandler::InputMode::kModeSheepRoll;
    Press(1, kMiddle);
    Press(2, kMiddle);
    Lift(1);
    EXPECT_EQ(camera->inputMode, ModularInputHandler::InputMode::kModeSheepRoll);
    Lift(2);
    EXPECT_EQ(camera->inputMode, ModularInputHandler::InputMode::kModeNone);
}

TEST_F(ModulesTest, ABlockedObjectSaysSoAndLeavesThePressToTheCamera)
{
    ModularInputHandler* sheep = Box({ 0, 0, 0 });
    Recorder* module = Record(sheep);
    int refusals = 0;
    sheep->onInputBlocked.Add([&] { ++refusals; });
    sheep->BlockInput(true);
    Tap(kMiddle);
    // Only that the refusal is announced matters, not how often. The camera's recorder gets two
    // calls for the same tap, as if the object weren't there.
    EXPECT_GT(refusals, 0);
    EXPECT_TRUE(module->log.empty());
    EXPECT_EQ(pan->log.size(), 2u);
}

TEST_F(ModulesTest, APressOnADisplayCanMoveTheCameraToo)
{
    ModularInputHandler* display = Panel({ 0, 0 });
    Recorder* module = Record(display);
    auto* moving = display->object()->Add<MoveCamera>();
    Steps(1);
    Press(1, kMiddle);
    EXPECT_EQ(module->TakeLog(), Log{ "begin 1" });
    EXPECT_EQ(pan->TakeLog(), Log{ "begin 1" });
    // Gives up the camera's share of the press only. The display keeps the same finger until it
    // lifts, and the camera must not object to a lift it no longer waits for.
    moving->ReleaseCamera();
    EXPECT_FALSE(camera->HasUserInput());
    EXPECT_TRUE(display->HasUserInput());
    Lift(1);
    EXPECT_FALSE(display->HasUserInput());
    EXPECT_EQ(pan->faults, 0);
}

// A fingertip is 44 pixels wide here.
TEST_F(ModulesTest, ADragOnADisplayTakesWhatLiesBehindIt)
{
    Recorder* button = Record(Panel({ 0, 0 }));
    button->object()->Add<MoveCamera>();
    Recorder* cloud = Record(Box({ 0, 0, 3 }));
    // Moves sideways in one jump and lets a frame pass before lifting, so the movement is seen
    // while the finger is still down.
    const auto drag = [&](float distance) {
        Press(1, kMiddle);
        ScriptedInput::MoveFinger(1, kMiddle + Vector2(distance, 0));
        Steps(1);
        Lift(1);
    };
    drag(10);
    EXPECT_EQ(button->TakeLog(), (Log{ "begin 1", "end 1" })) << "a tap";
    EXPECT_TRUE(cloud->TakeLog().empty());
    // 10 pixels still left the press with the button; 20 are enough to hand it on. The button's
    // begin is never followed by an end, while the cloud gets a complete press.
    drag(20);
    EXPECT_EQ(button->TakeLog(), Log{ "begin 1" }) << "without an end it clicks nothing";
    EXPECT_EQ(cloud->TakeLog(), (Log{ "begin 1", "end 1" }));
    EXPECT_TRUE(pan->TakeLog().empty()) << "the view rests meanwhile";

    Recorder* dialog = Record(Panel({ 0, 0 }, { 2, 2, 0 }));                    // behind the display
    dialog->Get<InputHandler>()->SetPriority(InputHandler::PRIORITY_HUD_DEFAULT);
    button->Get<InputHandler>()->SetPriority(InputHandler::PRIORITY_HUD_POPUPS);
    // The same 20 pixels as before, but now the dialog lies between button and cloud. The button
    // keeps its press to the end, because there is nothing it may be handed to.
    drag(20);
    EXPECT_EQ(button->TakeLog().size(), 2u);
    EXPECT_TRUE(cloud->TakeLog().empty()) << "nobody reaches through a dialog";
    DestroyNow(dialog->object());

    button->Get<BoxCollider>()->setSize({ 0.2f, 0.05f, 0 });                    // 18 pixels high
    cloud->Get<BoxCollider>()->setSize({ 3, 3, 1 });
    Steps(1);
    // The display reaches 9 pixels up from its middle, so the finger is 6 pixels outside it. That
    // is within half a fingertip of 22 pixels, but the cloud lies directly under the finger and
    // wins.
    Tap(kMiddle + Vector2(0, 15));
    EXPECT_EQ(cloud->TakeLog().size(), 2u) << "beside a thin display the finger is right on the cloud";
    EXPECT_TRUE(button->TakeLog().empty());
}

// ---------------------------------------------------------------- Taps

TEST_F(ModulesTest, ATapIsShortAndStaysWhereItBegan)
{
    // Both limits are tried from either side: 0.25 seconds still count, and 29 pixels do while 30
    // don't.
    struct
    {
        const char* what;
        float moved;
        float seconds;
        bool isTap;
    } cases[] = {
        { "short and still", 0, 0.1f, true },
        { "as long as allowed", 0, 0.25f, true },
        { "too long", 0, 0.3f, false },
        { "moved a little", 29, 0.1f, true },
        { "moved too far", 30, 0.1f, false },
    };
    ModularInputHandler* box = Box({ 0, 0, 0 });
    Record(box);
    auto* module = box->object()->Add<ActivateOnTap>();
    Tapped* tapped = AddTapped(module, 0);
    Steps(1);
    for (auto& c : cases)
    {
        tapped->taps = 0;
        Press(1, kMiddle);
        ScriptedInput::MoveFinger(1, kMiddle + Vector2(c.moved, 0));
        ScriptedInput::LiftFinger(1);
        // Movement and lift arrive in one frame that lasts as long as the case says, so that frame
        // alone decides how long the press was.
        Steps(1, c.seconds);
        EXPECT_EQ(tapped->taps, c.isTap) << c.what;
    }
    module->IgnoreMovementForNextInput();
    // The permission is good for one press: the first drag of 90 pixels counts as a tap, the
    // second is refused again.
    for (int expected : { 1, 0 })
    {
        tapped->taps = 0;
        Press(1, kMiddle);
        ScriptedInput::MoveFinger(1, kMiddle + Vector2(90, 0));
        Lift(1);
        EXPECT_EQ(tapped->taps, expected);
    }
}

TEST_F(ModulesTest, TheMostImportantTakesATapAndTheOthersTidyUp)
{
    ModularInputHandler* box = Box({ 0, 0, 0 });
    Recorder* drag = Record(box, 700);
    auto* module = box->object()->Add<ActivateOnTap>();
    Tapped* low = AddTapped(module, 0);
    Tapped* high = AddTapped(module, 800);              // before the module has started
    high->takes = true;
    Steps(1);
    // The module takes over the priority of its most important activatable. At 800 it comes before
    // drag at 700, which is why drag gets a tidy below and no end.
    EXPECT_EQ(module->priority(), 800);
    Tap(kMiddle);
    EXPECT_EQ(high->taps, 1);
    EXPECT_EQ(low->taps, 0);
    EXPECT_EQ(low->tidied, 1);
    EXPECT_EQ(drag->TakeLog(), (Log{ "begin 9", "tidy 9" }));

    // Nothing wants the press: the taps count at once, the camera takes the finger.
    drag->wants = false;
    // Low no longer hears hits, so the press counts for high alone and low isn't tidied again
    // either.
    low->hears = false;
    Press(1, kMiddle);
    EXPECT_EQ(high->taps, 2);
    EXPECT_EQ(low->tidied, 1);
    EXPECT_TRUE(camera->HasUserInput());
    module->UnregisterActivatable(high);
    // Low dies while it is still registered and a finger is down. The lift and the next tap have
    // to cope with the entry it leaves.
    DestroyNow(low);
    Lift(1);
    Tap(kMiddle);
    EXPECT_EQ(high->taps, 2);
}

// ---------------------------------------------------------------- Long presses

namespace
{
struct NotHere : Behaviour, ILongPressFilter
{
    bool IsValidLongpressLocation(Vector2) override { return allowed; }
    bool allowed = true;
};

class LongPressTest : public ModulesTest
{
protected:
    LongPressTest()
    {
        box = Box({ 0, 0, 0 });
        press = box->object()->Add<LongPressable>();
        filter = box->object()->Add<NotHere>();
        // The place is checked here too: a success anywhere but under the finger is written down
        // as "elsewhere" and fails the comparison.
        press->callbackSuccess.Add([this](Vector2 where) { heard.push_back(where == kMiddle ? "success" : "elsewhere"); });
        press->callbackCancel.Add([this] { heard.push_back("cancel"); });
        press->callbackInputEnd.Add([this] { heard.push_back("end"); });
        Steps(1);
    }
    // Empties the list, so each expectation sees only what was called since the one before.
    Log Heard() { return std::exchange(heard, {}); }

    Ref<ModularInputHandler> box;
    Ref<LongPressable> press;
    Ref<NotHere> filter;
    Log heard;
};
}

TEST_F(LongPressTest, HoldingStillForASecondIsALongPress)
{
    Press(1, kMiddle);
    // At ten frames a second this stops short of the full second; the three frames after it go
    // past.
    Steps(8);
    EXPECT_EQ(Heard(), Log{});
    Steps(3);
    EXPECT_EQ(Heard(), Log{ "success" });
    // After the success even 300 pixels cancel nothing. Only the lift is still reported.
    ScriptedInput::MoveFinger(1, kMiddle + Vector2(300, 0));
    Steps(5);
    EXPECT_EQ(Heard(), Log{});
    Lift(1);
    EXPECT_EQ(Heard(), Log{ "end" });
}

TEST_F(LongPressTest, IsGivenUpOnce)
{
    struct
    {
        const char* why;
        std::function<void()> how;
        Log expected;
    } cases[] = {
        { "lifted early", [] { Lift(1); }, { "cancel" } },
        { "moved away",
            [] {
                ScriptedInput::MoveFinger(1, kMiddle + Vector2(0, LongPressable::maxMovementDelta() + 1));
                Steps(15);
                Lift(1);
            },
            { "cancel" } },
        { "the tail is pulled",
            [this] {
                // The factor halves the allowed movement, so 0.6 of the usual limit is already too
                // far.
                press->dragToleranceFactorForNextLongPress = 0.5f;
                ScriptedInput::MoveFinger(1, kMiddle + Vector2(0, LongPressable::maxMovementDelta() * 0.6f));
                Steps(1);
            },
            { "cancel" } },
        { "it is dragged", [this] { press->OnDrag(), Steps(15); }, {} },
        { "it goes to the pool", [this] { box->OnDeactivated(), Steps(15); }, {} },
        { "it is switched off", [this] { press->setEnabled(false), press->setEnabled(true), Steps(15); }, { "cancel" } },
    };
    for (auto& c : cases)
    {
        Press(1, kMiddle);
        Steps(5);
        c.how();
        // Some cases have lifted the finger already, so this second lift must change nothing.
        Lift(1);
        EXPECT_EQ(Heard(), c.expected) << c.why;
        // A full press afterwards shows that giving up leaves nothing behind that would stop or
        // delay the next one.
        Press(1, kMiddle);
        Steps(12);
        Lift(1);
        EXPECT_EQ(Heard(), (Log{ "success", "end" })) << "after: " << c.why;
    }
}

TEST_F(LongPressTest, CanBeForbiddenAndPutOff)
{
    const auto successAfter = [&](int frames) {
        Press(1, kMiddle);
        Steps(frames);
        Lift(1);
        return Heard() == Log{ "success", "end" };
    };
    press->EnableLongpress(false);
    EXPECT_FALSE(press->WantsToClaim());
    press->EnableLongpress(true);
    filter->allowed = false;
    EXPECT_FALSE(successAfter(15));
    filter->allowed = true;
    // The delay makes it 1.5 seconds, which 12 frames don't reach. It is spent on that press, so
    // the next one succeeds in the same 12 frames.
    press->SetDelay(0.5f);
    EXPECT_FALSE(successAfter(12));
    EXPECT_TRUE(successAfter(12)) << "the next one needs no longer than ever";
    LongPressable::SetLongpressActive(false);
    EXPECT_FALSE(successAfter(15));
    // The switch is shared by all long presses and would outlast this test. Resetting the global
    // objects turns it on again.
    GlobalGameObjects::ResetAllGameObjects();
    EXPECT_TRUE(press->WantsToClaim());
}
