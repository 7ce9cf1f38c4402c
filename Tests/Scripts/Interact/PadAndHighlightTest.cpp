/*
 * Checks the game pad as a pointing device and the highlights that show what a pointer or a
 * carried thing would act on. The pad moves a cursor, the highlights pick an object for it, and
 * pressing the main button hands the pad to that object until the button is let go. Highlight
 * requesters are asked again while frames pass, so the tests change a requester's fields, step a
 * frame and then look at the result. The pad tests also cover waking, falling asleep, unplugging
 * and a reset of the scene.
 */
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Graphics/Texture.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/IHighlightRequester.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Tests/Scripts/Interact/TouchTest.h"

namespace
{
class HighlightTest : public TouchTest
{
};

// Its fields are read anew for each request. Position is a place in the world, or in pixels when
// onScreen is set.
struct Seeker : Behaviour, IHighlightRequester
{
    HighlightProperties GetHighlightProperties() override { return { object(), mask, position, onScreen, isPress }; }
    int mask = HighlightProperties::HIGHLIGHT_TOYS;
    Vector3 position;
    bool onScreen = false;
    bool isPress = false;
};

class PadTest : public TouchTest
{
protected:
    // The pad needs these frames after it is attached; the tests expect to find it awake from the
    // start.
    PadTest() : pad(ScriptedInput::AttachPad("Pad")) { Steps(2); }
    // Must not be used between a reset of the global objects and the next Init, since there is no
    // pad 0 then and this would follow a null pointer.
    GamePadDevice& Device() const { return *GamePadController::GetGamePad(0); }
    void Set(PadControl control, bool held) const
    {
        ScriptedInput::SetPad(pad, control, held ? 1.f : 0.f);
        Steps(1);
    }
    // The stick stays tilted when this returns. Follow it with a tilt of zero, or the cursor moves
    // on in every later frame.
    void Tilt(Vector2 stick, int frames) const
    {
        ScriptedInput::SetPad(pad, PadStick::kLeft, stick);
        Steps(frames);
    }
    int pad;
};

// Knows nothing of devices.
struct Hand : IInputModule, Highlightable
{
    // It claims each press, so it should get begin and end and never a hit, which the test below
    // checks.
    bool WantsToClaim() override { return true; }
    int GetHighlightMask() const override { return HighlightProperties::HIGHLIGHT_PROPS; }
    bool PressBegin(const ::Press& press) override { return Note("begin", press); }
    bool PressUpdate(const ::Press& press) override
    {
        // Adds up the movement of all updates, so it doesn't matter over how many frames a device
        // spreads it.
        way += press.movement;
        return false;
    }
    bool PressEnded(const ::Press& press, bool) override { return Note("end", press); }
    void HitPress(const ::Press& press) override { Note("hit", press); }
    void ReleasePress(const ::Press& press) override { Note("release", press); }
    bool Note(const char* what, const ::Press& press)
    {
        log.push_back(what);
        device = press.device;
        return false;
    }

    std::vector<std::string> log;
    ActivatedByInputMethod device = {};
    Vector2 way;
};
}

TEST_F(PadTest, FingerMouseAndPadAreOnePressToAModule)
{
    auto* hand = Box({ 0, 0, 0 })->object()->Add<Hand>();
    Steps(1);
    const Vector2 middle = OnScreen(hand->Get<InputHandler>());
    const Vector2 aside = middle + Vector2(20, 0);
    const std::pair<ActivatedByInputMethod, std::function<void()>> devices[] = {
        { ActivatedByInputMethod::kGamePad,
            [&] {
                Set(PadControl::kAction1, true);
                // With the button held the stick drags what was pressed, so this tilt must arrive
                // as movement of the press.
                Tilt({ 1, 0 }, 1);
                Tilt({ 0, 0 }, 1);
                Set(PadControl::kAction1, false);
            } },
        { ActivatedByInputMethod::kTouch,
            [&] {
                Press(1, middle);
                ScriptedInput::MoveFinger(1, aside);
                Steps(1);
                Lift(1);
            } },
        { ActivatedByInputMethod::kMouse,
            [&] {
                ScriptedInput::MoveMouse(middle);
                ScriptedInput::PressMouse();
                Steps(1);
                ScriptedInput::MoveMouse(aside);
                Steps(1);
                ScriptedInput::ReleaseMouse();
                Steps(1);
            } },
    };
    for (const auto& [device, drag] : devices)
    {
        const std::string name = "device " + std::to_string(static_cast<int>(device));
        // The way starts from zero for each device; otherwise the movement of the one before could
        // pass for its own.
        hand->way = {};
        drag();
        EXPECT_EQ(hand->device, device) << name;
        EXPECT_GT(hand->way.x, 10) << name;
        const Log log = std::exchange(hand->log, {});
        // An assertion that stops the test, because front() below may not be called on an empty
        // log.
        ASSERT_GE(log.size(), 2u) << name;
        EXPECT_EQ(log.front(), "begin") << name;
        // How many calls come in between may differ from device to device, but each press has to
        // end exactly once.
        EXPECT_EQ(std::count(log.begin(), log.end(), "end"), 1) << name;
        EXPECT_EQ(std::count(log.begin(), log.end(), "hit"), 0) << name;
    }
}

TEST_F(HighlightTest, TheNearestOfTheWantedKindIsFramed)
{
    Recorder* swing = Record(Box({ 1, 0, 0 }));
    Recorder* seesaw = Record(Box({ 3, 0, 0 }));
    Recorder* flower = Record(Box({ 0.5f, 0, 0 }));
    swing->mask = seesaw->mask = HighlightProperties::HIGHLIGHT_TOYS | HighlightProperties::HIGHLIGHT_PROPS;
    const auto at = [](Recorder* module) { return module->Get<InputHandler>(); };

    Seeker* sheep = SceneObject::Create("Sheep")->Add<Seeker>();
    Seeker* item = flower->object()->Add<Seeker>();
    item->mask = HighlightProperties::HIGHLIGHT_PROPS;
    item->onScreen = true;
    // This seeker works in pixels, so 60 pixels to the left of the seesaw is still nearest to the
    // seesaw.
    item->position = OnScreen(at(seesaw)) + Vector2(-60, 0);
    highlights->AddHighlightRequester(sheep);
    highlights->AddHighlightRequester(item);
    Steps(1);
    EXPECT_EQ(highlights->GetHighlightedObject(sheep), at(swing));
    EXPECT_EQ(highlights->GetHighlightedObject(item), at(seesaw));

    // The item is right on the flower that carries it. That one is left out, so the next nearest,
    // the swing, is framed.
    item->position = OnScreen(at(flower));
    // The seesaw at 3 is the nearest toy and 2.1 away, which is out of reach.
    sheep->position = { 5.1f, 0, 0 };
    Steps(1);
    EXPECT_EQ(highlights->GetHighlightedObject(item), at(swing)) << "never its own object";
    EXPECT_EQ(highlights->GetHighlightedObject(sheep), nullptr) << "too far away";

    sheep->position = { 3, 0, 0 };
    // The sheep stands exactly on the seesaw, but a module that wouldn't claim a press rules its
    // object out. The swing, 2 away, is just near enough.
    seesaw->wants = false;
    Steps(1);
    EXPECT_EQ(highlights->GetHighlightedObject(sheep), at(swing)) << "nobody can be put onto the seesaw";
    seesaw->wants = true;
    states->SetState(StateHandler::State::Menu);
    // The seesaw would be chosen again if the search ran, so the unchanged swing shows that it
    // rests in the menu.
    Steps(1);
    EXPECT_EQ(highlights->GetHighlightedObject(sheep), at(swing)) << "nothing changes outside the game";

    highlights->RemoveHighlightRequester(sheep);
    // Holds at once, without a frame in between.
    EXPECT_EQ(highlights->GetHighlightedObject(sheep), nullptr);
    // The item goes without withdrawing its request. The frame below has to get past what is left
    // of it, and there is nothing to compare.
    DestroyNow(item->object());
    states->SetState(StateHandler::State::Game);
    Steps(1);
}

// Where one sees the parrot a berry is for it, and beside it for the sheep behind. A press is for the sheep.
TEST_F(HighlightTest, WhatIsDroppedGoesToWhatIsSeenAndAPressToTheMostImportant)
{
    Recorder* parrot = Record(Box({ 0, 0, 2 }));
    Recorder* sheep = Record(Box({ 0.2f, 0, 4 }));
    sheep->Get<InputHandler>()->SetPriority(InputHandler::PRIORITY_INGAME_SHEEP);
    const auto paint = [](Recorder* thing, int columns) {
        Image picture(10, 10);
        // Fills whole columns from the left and leaves the rest clear: 5 columns paint the left
        // half, 10 the whole picture.
        for (int i = 0; i < columns * 10; ++i)
            picture.SetPixel(i / 10, i % 10, Color::white());
        thing->object()->Add<SpriteRenderer>()->setSprite(Sprite::FromTexture(new Texture(std::move(picture)), 10));
    };
    paint(parrot, 5);
    paint(sheep, 10);
    Seeker* seeker = SceneObject::Create("Seeker")->Add<Seeker>();
    seeker->mask = parrot->mask = sheep->mask = HighlightProperties::HIGHLIGHT_FOOD;
    seeker->onScreen = true;
    highlights->AddHighlightRequester(seeker);
    // At -0.1 the parrot's painted half is hit, and at 0.1 its clear half lets the sheep show
    // through. As a press, -0.1 goes to the sheep for its higher priority, though the parrot
    // covers it.
    const struct { float aside; bool isPress; Recorder* meant; } cases[] = { { -0.1f, false, parrot }, { 0.1f, false, sheep }, { -0.1f, true, sheep } };
    for (const auto& [aside, isPress, meant] : cases)
    {
        seeker->position = Camera::Game()->WorldToScreen(parrot->transform()->position() + Vector3(aside, 0, 0));
        seeker->isPress = isPress;
        Steps(1);
        EXPECT_EQ(highlights->GetHighlightedObject(seeker), meant->Get<InputHandler>()) << aside << isPress;
    }
}

TEST_F(PadTest, WakesWhenItIsUsedAndSleepsWhenItIsLeftAlone)
{
    EXPECT_TRUE(Device().IsActive());
    // Six seconds at ten frames a second without any input.
    Steps(60);
    EXPECT_FALSE(Device().IsActive());
    ScriptedInput::SetPadButton(pad, 6, true);                  // select: no control of the game
    Steps(2);
    EXPECT_FALSE(Device().IsActive());
    // A stick that is held counts as use all the time, so the same 60 frames don't put the pad to
    // sleep.
    Tilt({ 0.5f, 0 }, 60);
    EXPECT_TRUE(Device().IsActive());
    Tilt({ 0, 0 }, 1);
    states->SetState(StateHandler::State::Menu);
    Steps(100);
    EXPECT_TRUE(Device().IsActive()) << "only play puts it to sleep";

    Tap({ 5, 5 });
    EXPECT_FALSE(Device().IsActive()) << "the player uses fingers now";
    Set(PadControl::kRightStickButton, true);
    EXPECT_TRUE(Device().IsActive());
    // The stick's button wakes the pad but isn't among the reported buttons. It is still held
    // below, where only B shows up.
    EXPECT_EQ(GamePadController::GetPressedButtons(), 0);
    Set(PadControl::kAction2, true);
    EXPECT_EQ(GamePadController::GetPressedButtons(), static_cast<int>(GamePadButton::kButtonB));

    const int second = ScriptedInput::AttachPad("Second");
    Steps(1);
    // A second pad doesn't displace the one in use, and after that one is pulled out it has to be
    // used before it counts.
    EXPECT_EQ(Device().GetName(), "Pad") << "one plays";
    ScriptedInput::DetachPad(pad);
    Steps(2);
    EXPECT_FALSE(Device().IsActive());
    ScriptedInput::SetPad(second, PadControl::kAction2, 1);
    Steps(1);
    EXPECT_TRUE(Device().IsActive());
    EXPECT_EQ(Device().GetName(), "Second");

    ScriptedInput::DetachPad(second);
    Steps(1);
    EXPECT_FALSE(Device().IsActive());
    // The button was held when the pad was pulled out, so its state has to be cleared and not just
    // left as it was.
    EXPECT_FALSE(Device().GetButton(GamePadButton::kButtonB));
    EXPECT_EQ(Device().GetName(), "");
}

TEST_F(PadTest, TheCursorHandsThePadToWhatItPointsAt)
{
    const auto isAtTheCursor = [&] { return Device().GetClaimee() == Device().GetCursorInputHandler(); };
    ModularInputHandler* sheep = Box({ 2, 0, 0 });
    Recorder* module = Record(sheep);
    EXPECT_TRUE(isAtTheCursor());
    Tilt({ 1, 0 }, 3);
    Tilt({ 0, 0 }, 1);
    // Three frames of full tilt move the cursor 75 pixels each, from 640 to 865. The frame with
    // the stick at rest adds nothing.
    EXPECT_FLOAT_EQ(Device().GetCursorScreenPosition(false).x, 640 + 3 * 75);
    EXPECT_EQ(highlights->GetHighlightedObject(Device().GetCursorInputHandler()), sheep);

    Set(PadControl::kAction1, true);
    EXPECT_EQ(module->TakeLog(), Log{ "begin 0" });
    EXPECT_EQ(Device().GetClaimee(), sheep);
    Steps(60);
    EXPECT_TRUE(Device().IsActive()) << "it is held";
    // While it is held, the cursor sits on the sheep's own place and not where the stick had left
    // it.
    EXPECT_EQ(Device().GetCursorScreenPosition(false), OnScreen(sheep));
    Set(PadControl::kAction1, false);
    EXPECT_EQ(module->TakeLog(), Log{ "end 0" });
    EXPECT_TRUE(isAtTheCursor());

    Set(PadControl::kAction1, true);
    ScriptedInput::DetachPad(pad);
    // Nobody lets go of the button here, so losing the pad has to end the press itself.
    Steps(2);
    EXPECT_EQ(module->TakeLog(), (Log{ "begin 0", "end 0" })) << "unplugged while it held the sheep";
    EXPECT_FALSE(sheep->HasUserInput());
}

TEST_F(PadTest, APressThatIsTakenAwayEndsOnceOrNotAtAll)
{
    ModularInputHandler* sheep = Box({ 0, 0, 0 });
    Recorder* module = Record(sheep);
    for (bool tell : { true, false })
    {
        Set(PadControl::kAction1, true);
        EXPECT_EQ(module->TakeLog(), Log{ "begin 0" });
        // Told to, the modules hear an end at once; otherwise they hear nothing. In both cases
        // letting go of the button afterwards must not add another end.
        sheep->ReleaseAllInputs(tell);
        EXPECT_EQ(module->TakeLog(), tell ? Log{ "end 0" } : Log{});
        Set(PadControl::kAction1, false);
        Steps(1);
        EXPECT_TRUE(module->log.empty());
    }
}

TEST_F(PadTest, OutlivesTheSceneThatItPlaysIn)
{
    Device().SetIsActive(true);
    GlobalGameObjects::ResetAllGameObjects();
    // Frames have to run without a pad object, between the reset and the next Init.
    Steps(2);
    EXPECT_EQ(GamePadController::GetGamePad(0), nullptr);
    GamePadController::Init();
    // The new object is awake without any input, so being active is remembered outside the one
    // that was destroyed.
    EXPECT_TRUE(Device().IsActive());
    // Indices past the end and below zero give null.
    EXPECT_EQ(GamePadController::GetGamePad(1), nullptr);
    EXPECT_EQ(GamePadController::GetGamePad(-1), nullptr);
}
