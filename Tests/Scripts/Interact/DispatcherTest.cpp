/*
 * Checks which handler a press is given to and that the press is ended properly, whatever cuts it
 * off. Recorders attached to handlers log "begin", "end" or "hit" with the number of the finger or
 * button, and the one called pan stands for the camera, which gets what no other handler claims.
 * TakeLog returns the log and empties it, so a comparison covers what happened since the last one.
 * The later tests cut presses off in many ways, by name and then at random, and the last one
 * covers the back key, which has its own list of receivers.
 */
#include "Engine/Core/Random.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/IBackButtonReceiver.h"
#include "Scripts/Interact/InputArea.h"
#include "Scripts/Interact/InputCollider.h"
#include "Scripts/Interact/InputHandlers/ModalPlaneInputHandler.h"
#include "Tests/Scripts/Interact/TouchTest.h"

namespace
{
class DispatcherTest : public TouchTest
{
};

// Counts the back key presses it gets. Its priority can be changed while it is registered.
struct Receiver : Behaviour, IBackButtonReceiver
{
    void OnBackButtonPressed() override { ++presses; }
    int GetBackButtonPriority() const override { return priority; }
    int priority = 0;
    int presses = 0;
};
}

TEST_F(DispatcherTest, APressGoesToTheBestHandlerUnderIt)
{
    // Both boxes lie behind the same point of the screen, so depth decides between them while
    // their priorities are equal.
    Recorder* near = Record(Box({ 0, 0, 1 }));
    Recorder* far = Record(Box({ 0, 0, 6 }));
    const Vector2 middle = { 640, 360 };

    Press(1, middle);
    EXPECT_EQ(near->TakeLog(), Log{ "begin 1" });
    Press(2, middle);
    EXPECT_EQ(far->TakeLog(), Log{ "begin 2" }) << "the near one is taken";
    Press(3, middle);
    EXPECT_EQ(pan->TakeLog(), Log{ "begin 3" }) << "so is the far one";
    // The lifts show that an end goes to the handler that got the begin, not to the best one under
    // the finger at that time.
    for (int finger : { 1, 2, 3 })
        Lift(finger);
    EXPECT_EQ(near->TakeLog(), Log{ "end 1" });
    EXPECT_EQ(far->TakeLog(), Log{ "end 2" });
    EXPECT_EQ(pan->TakeLog(), Log{ "end 3" });

    // Priority is compared before distance, so the farther box now wins.
    far->Get<ModularInputHandler>()->SetPriority(InputHandler::PRIORITY_INGAME_SHEEP);
    Tap(middle);
    EXPECT_EQ(far->TakeLog().size(), 2u) << "a sheep is worth more than a prop before it";

    Recorder* button = Record(Panel({ 0, 0 }));
    Tap(middle);
    EXPECT_EQ(button->TakeLog().size(), 2u) << "the interface comes first";
    EXPECT_TRUE(near->TakeLog().empty() && far->TakeLog().empty() && pan->TakeLog().empty());
}

// A fingertip is 44 pixels wide here.
TEST_F(DispatcherTest, AFingerFindsWhatIsSmallerThanItself)
{
    Recorder* left = Record(Panel({ 0, 0 }, { 0.05f, 0.05f, 0 }));              // 18 pixels
    Recorder* right = Record(Panel({ 0.1f, 0 }, { 0.05f, 0.05f, 0 }));          // 36 further
    Recorder* large = Record(Panel({ 0, 0.5f }));                               // 72 pixels, 180 higher
    Recorder* apple = Record(Box({ 0, -5, 50 }));
    const Vector2 far = OnScreen(apple->Get<InputHandler>());
    // The table fits distances to the centres, with a reach of half a fingertip, 22 pixels. The
    // left panel's centre is at 640: 620 is 20 away and finds it, 615 is 25 away and does not. At
    // 656 the left centre is 16 away and the right one, at 676, is 20 away; at 660 it is the other
    // way round. The large panel ends at 676, so 680 misses it, and its centre is 40 away.
    struct
    {
        const char* name;
        Vector2 finger;
        Recorder* expected;
    } cases[] = {
        { "beside a small one", { 620, 360 }, left },
        { "too far away", { 615, 360 }, pan },
        { "between two, on this side", { 656, 360 }, left },
        { "between two, on that side", { 660, 360 }, right },
        { "beside a large one", { 680, 540 }, pan },
        { "beside a thing at the back", far - Vector2(20, 0), apple },
    };
    for (const auto& one : cases)
    {
        // A tap leaves two entries, begin and end, with its receiver and none with the others.
        Tap(one.finger);
        for (Recorder* recorder : { left, right, large, apple, pan.get() })
            EXPECT_EQ(recorder->TakeLog().size(), recorder == one.expected ? 2u : 0u) << one.name;
    }

    // A handler that does not want the press is told of the hit, and the press itself goes on to
    // the camera.
    apple->wants = false;
    Tap(far - Vector2(20, 0));
    EXPECT_EQ(apple->TakeLog(), Log{ "hit 9" }) << "so does what only listens";
    EXPECT_EQ(pan->TakeLog().size(), 2u);
    apple->wants = true;

    // This is the point from which a finger found the left panel.
    ScriptedInput::MoveMouse({ 620, 360 });
    ScriptedInput::PressMouse();
    Steps(1);
    ScriptedInput::ReleaseMouse();
    Steps(1);
    EXPECT_EQ(pan->TakeLog().size(), 2u) << "a mouse is exact";

    Recorder* tree = Record(Box({ -1, -5, 50 }));                               // at the apple's side
    // The tree fills the space from -1.5 to -0.5, right up to the apple's edge. The finger is 15
    // pixels from the apple's centre and within its reach, but it lies on the tree.
    tree->Get<BoxCollider>()->setSize({ 1, 5, 1 });
    Steps(1);
    Tap(far - Vector2(15, 0));
    EXPECT_EQ(tree->TakeLog().size(), 2u) << "what lies right under the finger comes first";
    EXPECT_TRUE(apple->TakeLog().empty());
}

TEST_F(DispatcherTest, WhoOnlyListensLeavesThePressToTheCamera)
{
    Recorder* flower = Record(Box({ 0, 0, 1 }));
    // Without a claim the flower gets neither begin nor end, and the active input seen below is
    // the camera's.
    flower->wants = false;
    Press(1, { 640, 360 });
    EXPECT_EQ(flower->TakeLog(), Log{ "hit 1" });
    EXPECT_EQ(pan->TakeLog(), Log{ "begin 1" });
    EXPECT_TRUE(master->HasActiveInputs());
    Lift(1);
    EXPECT_FALSE(master->HasActiveInputs());
}

TEST_F(DispatcherTest, OnlyTheExclusiveHandlerCanBeTouchedInTheWorld)
{
    Recorder* sheep = Record(Box({ 0, 0, 1 }));
    Recorder* placed = Record(Box({ 0, 0, 3 }, "CollisionObject3D"));
    // As the exclusive handler it gets the press even though it does not ask for it and the sheep
    // stands before it.
    placed->wants = false;
    Recorder* button = Record(Panel({ 0.5f, 0 }));
    master->SetExclusiveHandler(placed->Get<InputHandler>());

    Press(1, { 640, 360 });
    // The placed object is taken now. The second press skips the sheep and goes to the camera,
    // while the interface stays open to the third.
    Press(2, { 640, 360 });
    Press(3, OnScreen(button->Get<InputHandler>()));
    EXPECT_TRUE(sheep->log.empty());
    EXPECT_EQ(placed->log, Log{ "begin 1" });
    EXPECT_EQ(pan->log, Log{ "begin 2" });
    EXPECT_EQ(button->log, Log{ "begin 3" });

    // An exclusive handler that is destroyed must not go on shutting the rest of the world out.
    DestroyNow(placed->object());
    EXPECT_FALSE(master->HasExclusiveHandler());
}

TEST_F(DispatcherTest, AreasAndStandInsShapeWhatCanBeTouched)
{
    ModularInputHandler* tree = Box({ 0, 0, 0 });
    Recorder* taps = Record(tree);
    // A notch in the middle of the upper side.
    auto* area = SceneObject::Create("Area", tree->object())->Add<InputArea>();
    // At x = 0 the outline reaches up to y = 0, so a point at -0.3 is inside and one at 0.3 falls
    // into the notch, although the box collider covers both.
    area->points = { { -0.5f, -0.5f }, { 0.5f, -0.5f }, { 0.5f, 0.5f }, { 0, 0 }, { -0.5f, 0.5f } };
    // Taking the log here also clears it, so the calls do not affect one another.
    const auto touches = [&](Vector3 point) {
        Tap(Camera::Game()->WorldToScreen(point));
        return !taps->TakeLog().empty();
    };
    EXPECT_TRUE(touches({ 0, -0.3f, -0.5f }));
    EXPECT_FALSE(touches({ 0, 0.3f, -0.5f }));
    // The tag switches the area off, and the whole box counts again.
    tree->object()->setTag("IgnoreInputArea");
    EXPECT_TRUE(touches({ 0, 0.3f, -0.5f }));

    SceneObject* branch = SceneObject::Create("Branch");
    branch->setLayer(Layers::Number("Clouds"));
    branch->transform()->setPosition({ 3, 0, 0 });
    branch->Add<BoxCollider>();
    // A collider without a handler of its own catches nothing until it is linked to the tree
    // below.
    EXPECT_FALSE(touches({ 3, 0, -0.5f }));
    branch->Add<InputCollider>()->handler = tree;
    // The branch is far outside the outline drawn for the tree, so it carries the tag as well.
    branch->setTag("IgnoreInputArea");
    EXPECT_TRUE(touches({ 3, 0, -0.5f }));
}

TEST_F(DispatcherTest, TheBannerAndAModalPlaneKeepPressesOffTheGame)
{
    Recorder* sheep = Record(Box({ 0, 0, 1 }));
    SceneObject* dialog = SceneObject::Create("Plane");
    dialog->setLayer(Layers::Number("UI"));
    dialog->transform()->setPosition({ 0, 200, 8 });
    // At 360 pixels per unit a plane of 4 by 2 units spans 1440 by 720 pixels, enough for the
    // screen of 1280 by 720.
    dialog->transform()->setLocalScale({ 4, 2, 1 });
    dialog->Add<ModalPlaneInputHandler>();
    Steps(1);
    Tap({ 640, 360 });
    EXPECT_TRUE(sheep->log.empty() && pan->log.empty());
    DestroyNow(dialog);
    Tap({ 640, 360 });
    EXPECT_FALSE(sheep->log.empty());
}

// ---------------------------------------------------------------- Presses that are cut off

TEST_F(DispatcherTest, APressThatIsCutOffEndsOnce)
{
    // Every cut has to leave the box free of input, and all but one tell the recorder of a single
    // end. The exception is the return to the pool, where the press is dropped in silence. The
    // cuts capture nothing, which lets them be kept as plain function pointers.
    struct
    {
        const char* how;
        void (*cut)(InputMaster&, InputHandler&);
        Log expected;
    } cases[] = {
        { "lifted", [](InputMaster&, InputHandler&) { ScriptedInput::LiftFinger(1); }, { "end 1" } },
        { "cancelled", [](InputMaster&, InputHandler&) { ScriptedInput::CancelFinger(1); }, { "end 1" } },
        { "lost", [](InputMaster&, InputHandler&) { ScriptedInput::LoseFinger(1); }, { "end 1" } },
        { "lost while another one comes",
            [](InputMaster&, InputHandler&) {
                // No step comes between the two calls, so the loss and the new press are met
                // together.
                ScriptedInput::LoseFinger(1);
                ScriptedInput::PressFinger(2, { 5, 5 });
            },
            { "end 1" } },
        { "lifted while touches are blocked",
            [](InputMaster& master, InputHandler&) {
                // The lift happens while touches are blocked, and a new finger comes before the
                // block ends. The steps are made here because the block has to last through them.
                master.BlockTouchInput(true);
                ScriptedInput::LiftFinger(1);
                Engine::Step(0.1);
                ScriptedInput::PressFinger(2, { 5, 5 });
                Engine::Step(0.1);
                master.BlockTouchInput(false);
            },
            { "end 1" } },
        { "a dialog opens", [](InputMaster& master, InputHandler&) { master.ReleaseAllInputs(true); }, { "end 1" } },
        { "the game goes to the background", [](InputMaster&, InputHandler&) { AppEvents::Pause(true), AppEvents::Pause(false); }, { "end 1" } },
        { "its object goes back to the pool", [](InputMaster&, InputHandler& handler) { handler.OnDeactivated(); }, {} },
    };
    ModularInputHandler* box = Box({ 0, 0, 1 });
    Recorder* sheep = Record(box);
    for (auto& c : cases)
    {
        Press(1, { 640, 360 });
        EXPECT_EQ(sheep->TakeLog(), Log{ "begin 1" }) << c.how;
        c.cut(*master, *box);
        Steps(2);
        EXPECT_EQ(sheep->TakeLog(), c.expected) << c.how;
        EXPECT_FALSE(box->HasUserInput()) << c.how;
        // Finger 1 may still be down after some of the cuts. Its late lift must not bring a second
        // end, and the next case needs both fingers up.
        ScriptedInput::LiftFinger(1);
        ScriptedInput::LiftFinger(2);
        Steps(2);
        EXPECT_TRUE(sheep->log.empty()) << c.how;
        EXPECT_FALSE(master->HasActiveInputs()) << c.how;
    }
}

TEST_F(DispatcherTest, AnEndThatLetsEverythingGoIsToldOnce)
{
    ModularInputHandler* box = Box({ 0, 0, 1 });
    Recorder* sheep = Record(box);
    // Letting go from inside the end callback comes back to the handler while it is still ending
    // the press. The log must show one end all the same.
    sheep->onEnd = [&] { box->ReleaseAllInputs(true); };
    Tap({ 640, 360 });
    EXPECT_EQ(sheep->TakeLog(), (Log{ "begin 9", "end 9" }));

    ModularInputHandler* other = Box({ 5, 0, 1 });
    Recorder* taker = Record(other);
    // Without this the callback would release the inputs in the middle of handing them over.
    sheep->onEnd = nullptr;
    Press(1, { 640, 360 });
    // Handing over ends the press for the giver and begins it for the taker. The lift then
    // concerns the taker alone.
    box->GiveInputsToHandler(*other);
    EXPECT_EQ(sheep->TakeLog(), (Log{ "begin 1", "end 1" }));
    Lift(1);
    EXPECT_EQ(taker->TakeLog(), (Log{ "begin 1", "end 1" }));
    EXPECT_TRUE(sheep->log.empty());
}

TEST_F(DispatcherTest, OneMouseButtonLeavesTheOtherHeld)
{
    ScriptedInput::MoveMouse({ 640, 360 });
    ScriptedInput::PressMouse(0);
    Steps(1);
    // The mouse buttons are separate inputs with their own numbers, so releasing 0 must leave 1
    // held by the camera.
    ScriptedInput::PressMouse(1);
    Steps(1);
    ScriptedInput::ReleaseMouse(0);
    Steps(2);
    EXPECT_EQ(pan->TakeLog(), (Log{ "begin 0", "begin 1", "end 0" }));
    ScriptedInput::ReleaseMouse(1);
    Steps(1);
    EXPECT_EQ(pan->TakeLog(), Log{ "end 1" });
    EXPECT_FALSE(camera->HasUserInput());
}

// Whatever the fingers do, and whatever happens around them: what is held is let go in the end, and each press
// has one begin and at most one end.
TEST_F(DispatcherTest, NothingStaysHeldAfterRandomGestures)
{
    // A fixed seed repeats the same gestures, so a failure can be reproduced.
    Random::Seed(6101);
    std::vector<Ref<ModularInputHandler>> boxes;
    std::vector<Recorder*> recorders = { pan };
    for (int i = 0; i < 8; ++i)
    {
        // Two rows of four boxes: x runs through -3, -1, 1, 3, y is -1 or 1, and the depth grows
        // with the index. Box 5 stands at (-1, 1, 5).
        boxes.push_back(Box({ static_cast<float>(i % 4) * 2 - 3, static_cast<float>(i / 4) * 2 - 1, static_cast<float>(i) }));
        recorders.push_back(Record(boxes.back()));
        recorders.back()->usesUp = i % 3 == 0;
    }
    // The camera lets everything go while it is being told of an end, which adds nested releases
    // to the mixture.
    pan->onEnd = [&] { camera->ReleaseAllInputs(Random::Chance(0.5f)); };
    const int pad = ScriptedInput::AttachPad("Pad");
    const auto point = [] { return Vector2(Random::Float(0, 1280), Random::Float(0, 720)); };
    // Counts the open blocks, since each of them has to be lifted by a call of its own.
    int blocks = 0;
    for (int step = 0; step < 40000; ++step)
    {
        const int finger = Random::Int(0, 4);
        // The upper bound is excluded: the index stays within the eight boxes, fingers run from 0
        // to 3 and the actions from 0 to 23.
        ModularInputHandler* box = boxes[static_cast<size_t>(Random::Int(0, 8))];
        // The number of labels sets how often an action comes up. Pressing has five of the 24,
        // lifting two.
        switch (Random::Int(0, 24))
        {
        case 0: case 1: case 2: case 3: case 4: ScriptedInput::PressFinger(finger, point()); break;
        case 5: case 6: case 7: case 8: ScriptedInput::MoveFinger(finger, point()); break;
        case 9: case 10: ScriptedInput::LiftFinger(finger); break;
        case 11: ScriptedInput::LoseFinger(finger); break;
        case 12: ScriptedInput::CancelFinger(finger); break;
        case 13: ScriptedInput::MoveMouse(point()); break;
        case 14: ScriptedInput::PressMouse(finger % 3); break;
        case 15: ScriptedInput::ReleaseMouse(finger % 3); break;
        case 16: ScriptedInput::SetPad(pad, PadControl::kAction1, static_cast<float>(finger % 2)); break;
        case 17: ScriptedInput::SetPad(pad, PadStick::kLeft, { Random::Float(-1, 1), Random::Float(-1, 1) }); break;
        case 18: master->BlockAllInputs(true), ++blocks; break;
        case 19: for (; blocks > 0; --blocks) master->BlockAllInputs(false); break;
        case 20: master->ReleaseAllInputs(finger % 2 == 0); break;
        case 21: box->OnDeactivated(); break;
        case 22: box->GiveInputsToHandler(*camera); break;
        case 23: AppEvents::Pause(true), AppEvents::Pause(false); break;
        }
        // A step follows one action in three, so several changes can meet in the same frame, such
        // as a press and its loss.
        if (step % 3 == 0)
            Steps(1, 0.02);
    }
    int presses = 0;
    for (const Recorder* recorder : recorders)
    {
        presses += recorder->presses;
        EXPECT_EQ(recorder->faults, 0);
    }
    // Without a minimum the test would also pass if hardly any press had reached a handler.
    EXPECT_GT(presses, 1000);
    // From here on everything still held is let go: the blocks first, then fingers and mouse
    // buttons, then the pad. The steps after that let the handlers notice before they are asked.
    for (; blocks > 0; --blocks)
        master->BlockAllInputs(false);
    for (int finger = 0; finger < 4; ++finger)
        ScriptedInput::LiftFinger(finger), ScriptedInput::ReleaseMouse(finger % 3);
    ScriptedInput::DetachPad(pad);
    Steps(4);
    EXPECT_FALSE(master->HasActiveInputs());
    EXPECT_FALSE(camera->HasUserInput());
    for (ModularInputHandler* box : boxes)
        EXPECT_FALSE(box->HasUserInput());
    // The camera's recorder has index 0, so index 1 belongs to the first box. Its log is full of
    // random presses and is cleared to show the tap alone.
    recorders[1]->log.clear();
    Tap(OnScreen(boxes[0]));
    EXPECT_FALSE(recorders[1]->log.empty()) << "and everything can be touched again";
}

TEST_F(DispatcherTest, TheBackKeyGoesToTheMostImportantReceiver)
{
    Receiver* low = SceneObject::Create("Low")->Add<Receiver>();
    Receiver* high = SceneObject::Create("High")->Add<Receiver>();
    high->priority = 5;
    master->AddBackButtonReceiver(high);
    master->AddBackButtonReceiver(low);
    // Registering twice must not matter: once its object is destroyed, the receiver has to be gone
    // entirely.
    master->AddBackButtonReceiver(low);
    // The key goes down and up before the steps, and this has to count as one press.
    const auto press = [] {
        ScriptedInput::PressKey(KeyCode::kEscape);
        ScriptedInput::ReleaseKey(KeyCode::kEscape);
        Steps(2);
    };
    press();
    EXPECT_EQ(high->presses, 1);
    // The priority changes after registration, so it has to be asked for at the press and not
    // remembered from the start.
    low->priority = 9;                          // an item rides on the pad's cursor
    press();
    EXPECT_EQ(low->presses, 1);
    // The receiver is destroyed without being removed from the list, and the next press has to
    // fall to the other one.
    DestroyNow(low->object());
    press();
    EXPECT_EQ(high->presses, 2);
    // With no receiver left the key has no effect, and the count stays at 2.
    master->RemoveBackButtonReceiver(high);
    press();
    EXPECT_EQ(high->presses, 2);
}
