// The whole game with nothing but a pad in the hand.
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Clouds/ThunderController.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/GamePadHints.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/CollectableInputHandler.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/InputHandlers/GamepadUIBaseInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/Sheep/SheepInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Interact/ObjectHighlightHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/ItemUnlockMessage.h"
#include "Scripts/MessageSystem/MessageTypes/TextOnlyMessage.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Sheep/States/ToyStates/StateUseToy.h"
#include "Scripts/Shop/ShopHud/ShopChestController.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/CalmSky.h"

using State = StateHandler::State;
using enum PadControl;

namespace
{
// A person who looks at the screen and has only the pad.
class PadInHand
{
public:
    // ScriptedInput hands out the number under which this pad is steered from now on. The two
    // frames give the game time to notice the newcomer, so the steps that follow find a device.
    PadInHand(Player& player, const std::string& name) : mPlayer(player), mPad(ScriptedInput::AttachPad(name)) { player.Frames(2); }
    int number() const { return mPad; }

    // Only sets the button, 1 for down and 0 for up, and it stays so until a later call changes
    // it. That's what lets a test hold A, push the stick meanwhile and let go afterwards. The two
    // frames let the game see the change before the next step.
    void Hold(PadControl button, bool held) const
    {
        ScriptedInput::SetPad(mPad, button, held ? 1.f : 0.f);
        mPlayer.Frames(2);
    }
    // Down for two frames, up for two, then a tenth of a second of rest. Twelve presses in a row
    // thus take 1.2 seconds and 48 frames, which matters where a test counts on how fast they
    // follow each other.
    void Press(PadControl button) const
    {
        Hold(button, true);
        Hold(button, false);
        mPlayer.Wait(0.1f);
    }
    // Returns only after the stick is back in the middle, while buttons that were held before stay
    // held. So Hold and then Push drags something, but a release in full movement needs
    // ScriptedInput::SetPad directly, as in the throw below.
    void Push(Vector2 way, float seconds, PadStick stick = PadStick::kLeft) const
    {
        ScriptedInput::SetPad(mPad, stick, way);
        mPlayer.Wait(seconds);
        ScriptedInput::SetPad(mPad, stick, {});
        mPlayer.Frames(2);
    }

    // Takes the first slot, whatever number ScriptedInput gave the pad, so a pad has to be
    // attached before this is called.
    static GamePadDevice& Device() { return *GamePadController::GetGamePad(0); }
    // Knows about menus only: null when no menu takes the pad, or when it frames nothing. What the
    // cursor frames on the pasture has to be asked of ObjectHighlightHandler.
    static const InputHandler* Framed()
    {
        const auto* menu = GamepadUIBaseInputHandler::Current();
        return menu ? menu->GetHighlightedInputHandler() : nullptr;
    }
    // Pushes the stick to where the button lies, until the frame is there.
    bool FrameButton(const char* name) const
    {
        // Goal and frame are looked up anew in each round, because every push may move the frame.
        // It gives up at once when either is missing, so a dialog has to be there before this is
        // called; otherwise it ends after 20 pushes.
        for (int i = 0; i < 20; ++i)
        {
            const SceneObject* goal = Scenes::Named(name);
            const InputHandler* framed = Framed();
            if (!goal || !framed)
                return false;
            // Asks for a place in the tree instead of the same object, so a handler that sits on a
            // part below the named object counts too.
            if (framed->object()->IsBelow(goal))
                return true;
            // Only the direction counts, the stick is pushed all the way. With the frame at (400,
            // 300) and the button at (400, 500) that is (0, 1). The push is short and ends in the
            // middle, so the frame can be looked at again before the next one.
            Push((mPlayer.PlaceOf(goal) - mPlayer.PlaceOf(framed->object())).normalized(), 0.05f);
        }
        return false;
    }
    // In play: steers the cursor until it frames the thing.
    bool PointAt(const SceneObject& thing) const
    {
        // The very object has to be framed, a neighbour or a parent doesn't do. The place is
        // handed to Steer as a function, so that something that walks or drifts is followed.
        const auto isFramed = [&] {
            const InputHandler* framed = GlobalGameObjects::ObjectHighlightHandler()->GetHighlightedObject(Device().GetCursorInputHandler());
            return framed && framed->object() == &thing;
        };
        return Steer([&] { return mPlayer.PlaceOf(&thing); }, isFramed);
    }
    // Looks, corrects and plays one frame, up to 600 times. It ends early only when the cursor is
    // within 40 pixels and the check holds: a frame may already catch the thing from further away,
    // and a press there would be less certain to mean it.
    template <class Place, class Check> bool Steer(const Place& place, const Check& isThere) const
    {
        for (int i = 0; i < 600; ++i)
        {
            const Vector2 way = place() - Device().GetCursorScreenPosition(true);
            if (way.magnitude() < 40 && isThere())
                break;
            // Full tilt from 100 pixels on, less when nearer, so that the cursor doesn't shoot
            // past: 250 pixels away gives 1, 50 gives 0.5, and at 10 or less the stick rests.
            ScriptedInput::SetPad(mPad, PadStick::kLeft, way.magnitude() > 10 ? way.normalized() * std::min(way.magnitude() / 100, 1.f) : Vector2());
            mPlayer.Frames(1);
        }
        // Without this the cursor would drift on during the next steps. The check is asked once
        // more after that, so the answer tells what holds with the stick at rest, not what held in
        // passing.
        ScriptedInput::SetPad(mPad, PadStick::kLeft, {});
        mPlayer.Frames(2);
        return isThere();
    }

private:
    Player& mPlayer;
    int mPad;
};

// What the rows below the pause button say.
std::vector<std::string> Hints()
{
    // The rows are named after the keys of their texts, so the comparison doesn't depend on the
    // language, but it does depend on their order. Without any rows the list is empty.
    std::vector<std::string> keys;
    const SceneObject* rows = GlobalGameObjects::GamePadHints()->object()->Find("Rows");
    for (int i = 0; rows && i < rows->childCount(); ++i)
        keys.push_back(rows->Child(i)->name());
    return keys;
}

// Runs once for each name of a pad that is listed at INSTANTIATE_TEST_SUITE_P; GetParam() is that
// name.
class PadPlayTest : public testing::TestWithParam<const char*>
{
protected:
    PadPlayTest() : pad(player, GetParam()) {}
    // Stands in the destructor so that it's also asked when an ASSERT has ended the test early.
    // The player still exists here, as members go after this body.
    ~PadPlayTest() override { EXPECT_EQ(player.TakeProblems(), std::vector<std::string>()); }

    static State Now() { return GlobalGameObjects::StateHandler()->GetState(); }
    // A dialog that is there but takes no input yet counts as not open, so a press after this can
    // reach it.
    static bool IsDialogOpen()
    {
        const Popup* dialog = PopupQueue::GetCurrentPopup();
        return dialog && dialog->CanProcessInputs();
    }
    // The second of rest comes after the answer was taken, and also when five seconds were not
    // enough. It gives a dialog time to settle before its buttons are looked for.
    bool WaitForDialog(bool open)
    {
        const bool isSo = player.WaitUntil([=] { return IsDialogOpen() == open; }, 5);
        player.Wait(1);
        return isSo;
    }
    // A copy without the empty places of mSheeps, so that a list from before a purchase can be
    // compared with one from after it.
    static std::vector<FlockSheep*> Lambs()
    {
        std::vector<FlockSheep*> lambs;
        for (FlockSheep* sheep : GlobalGameObjects::FlockManager()->mSheeps)
            if (sheep)
                lambs.push_back(sheep);
        return lambs;
    }
    static ShopHud& Shop() { return *GlobalGameObjects::ShopHud(); }

    // Down the strip until the frame is on the item, then A.
    bool Choose(ItemEnum item)
    {
        // Asked anew each time, because the handler of the current selection may be another one
        // after a change of tab. It's null as long as the open tab doesn't have the item.
        const auto tile = [&] { return Shop().GetCurrentItemSelectionInputHandler()->GetShopHudItemForShopItem(ShopItemHolder::GetInstance()->GetItem(item)); };
        for (int tab = 0; tab < 12 && !tile(); ++tab)
            pad.Press(kRightBumper);
        // After twelve tabs without the item there is nothing to steer to, and tile() would be
        // null in the loop below.
        if (!tile())
            return false;
        pad.Push({ -1, 0 }, 0.1f);
        for (int i = 0; i < 30; ++i)
        {
            // The strip is asked which item lies where the frame is; reaching the tile means that
            // both are the same ShopItem.
            const Vector2 framed = Shop().mShopGamePadInputHandler->GetHighlightedScreenPosition();
            if (Shop().GetCurrentItemSelectionInputHandler()->GetCurrentShopItem(framed) == tile()->GetShopItem())
                break;
            // One step up or down, by which of the two lies higher: a tile at y 500 with the frame
            // at 300 gives 1, so up. The pause lets the step finish before the frame's place is
            // read again, otherwise it would be judged by an old place.
            pad.Push({ 0, player.PlaceOf(tile()->object()).y > framed.y ? 1.f : -1.f }, 0.05f);
            player.Wait(0.3f);
        }
        pad.Press(kAction1);
        player.Wait(0.7f);
        // True tells only that the tile was found and A pressed. Whether the item is in the hand
        // now the callers check themselves, by currentlyPlaced() or IsOccupied().
        return true;
    }

    // Has to stand before the pad: members are built in this order, and the constructor of the pad
    // already plays two frames with the player.
    Player player;
    PadInHand pad;
};

// The player comes from CalmSkyTest. A base class is built before the members, so the pad below
// can use it at once.
class PadOnPastureTest : public CalmSkyTest
{
protected:
    // Counts only carriers that are active up the whole tree and have a sprite. One that stands
    // there without a picture isn't seen by anybody, so it adds 0.
    static int ShownButtons()
    {
        int count = 0;
        for (const SpriteRenderer* picture : Scenes::All<SpriteRenderer>())
            count += picture->object()->name() == "gamepad_button_hint_carrier" && picture->object()->activeInTree() && picture->sprite();
        return count;
    }

    PadInHand pad{ player, "Xbox Pad" };
};
}

TEST_P(PadPlayTest, FromTheFirstPictureToTheLastWithAPadAlone)
{
    ASSERT_TRUE(player.WaitForMenu());
    // A loop, since the number of questions isn't fixed here. The two seconds are needed because a
    // dialog that is just opening counts as closed and would end the loop too soon.
    while (IsDialogOpen())                                      // what the first start asks
    {
        pad.Press(kAction1);
        player.Wait(2);
    }
    ASSERT_TRUE(pad.FrameButton("PlayButton"));
    pad.Press(kAction1);
    ASSERT_TRUE(player.WaitUntil([] { return Now() == State::Game; }, 10));
    // Off, so that no challenge cuts in while the steps below count on what the pad frames and
    // opens.
    GlobalGameObjects::ChallengeController()->setEnabled(false);
    player.Wait(1);

    // A lamb from the shop.
    pad.Press(kAction3);
    player.Wait(1);
    ASSERT_TRUE(Shop().IsShopOnScreen());
    // Kept to find out later which lamb is new: the shop doesn't tell, so it's the one that is in
    // the second list and not in this one.
    const std::vector<FlockSheep*> before = Lambs();
    ASSERT_TRUE(Choose("ItemBuySheep"_item));
    ASSERT_TRUE(PlaceablePropInputHandler::currentlyPlaced());
    // What is bought follows the stick until A sets it down, so first it's moved away from where
    // it appeared.
    pad.Push({ 0.5f, -0.3f }, 0.4f);
    pad.Press(kAction1);
    player.Wait(1);
    const std::vector<FlockSheep*> after = Lambs();
    ASSERT_EQ(after.size(), before.size() + 1);
    FlockSheep* lamb = nullptr;
    for (FlockSheep* sheep : after)
        if (std::ranges::find(before, sheep) == before.end())
            lamb = sheep;
    for (FlockSheep* other : before)                            // out of the way: the cursor frames the nearest one
        ObjectPool::GetInstance().TryToPoolObject(other->object(), true);
    // Buying leaves the shop open; it takes B to close it.
    EXPECT_TRUE(Shop().IsShopOnScreen());
    pad.Press(kAction2);
    player.Wait(1);
    EXPECT_FALSE(Shop().shopVisible);

    // Thrown.
    ASSERT_TRUE(pad.PointAt(*lamb->object()));
    const Vector3 start = lamb->transform()->position();
    pad.Hold(kAction1, true);
    EXPECT_EQ(pad.Device().GetClaimee(), lamb->Get<InputHandler>());
    // Set directly and not with Push, which would centre the stick before the button is let go of.
    // A sheep is thrown by a release in full movement, so the stick is put back only after A is
    // up.
    ScriptedInput::SetPad(pad.number(), PadStick::kLeft, { -1, 0.2f });
    player.Wait(0.3f);
    pad.Hold(kAction1, false);
    ScriptedInput::SetPad(pad.number(), PadStick::kLeft, {});
    player.Wait(1.5f);
    EXPECT_LT(lamb->transform()->position().x, start.x - 1);

    // Fed: the bottle rides on the cursor until A gives it.
    ShopItemHolder::GetInstance()->GetItem("ItemMilkBottle"_item)->Unlock(false);
    // Starts at -30 and has to be at -12 or more after the bottle, so at least 18 must have
    // arrived, with whatever it loses in the three seconds on top.
    lamb->water.setValue(-30);
    pad.Press(kAction3);
    player.Wait(1);
    ASSERT_TRUE(Choose("ItemMilkBottle"_item));
    // The bottle keeps the device occupied while it rides on the cursor. That ends with the press
    // that gives it, which is how the test knows that A was taken for feeding.
    EXPECT_TRUE(pad.Device().IsOccupied());
    ASSERT_TRUE(pad.PointAt(*lamb->object()));
    EXPECT_EQ(Hints(), (std::vector<std::string>{ "T_CONTROLS_CONFIRM", "T_CONTROLS_CANCEL" })) << "the buttons can't lift the lamb now";
    pad.Press(kAction1);
    EXPECT_FALSE(pad.Device().IsOccupied());
    player.Wait(3);
    EXPECT_GE(lamb->water.value(), -12);
    pad.Press(kAction2);
    player.Wait(1);

    // A tree moved.
    SceneObject* tree = ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kPropTree).front();
    const Vector3 stood = tree->transform()->position();
    ASSERT_TRUE(pad.PointAt(*tree));
    pad.Hold(kAction1, true);
    // Holding A takes up the tree after a while, within three seconds here. From then on it
    // follows the cursor without the button, so A is let go of first, and a second press sets it
    // down.
    EXPECT_TRUE(player.WaitUntil([&] { return PlaceablePropInputHandler::currentlyPlaced() == tree; }, 3));
    pad.Hold(kAction1, false);
    pad.Push({ 0, -1 }, 0.2f);
    pad.Press(kAction1);
    player.Wait(1);
    EXPECT_FALSE(PlaceablePropInputHandler::currentlyPlaced());
    EXPECT_GT(Distance(tree->transform()->position(), stood), 0.3f);

    // The settings changed: A takes the slider, B lets go of it.
    Config::setMusicVolume(0.9f);
    // The shop is closed and nothing is in the hand, so here B opens the settings instead of
    // closing or cancelling something.
    pad.Press(kAction2);
    ASSERT_TRUE(WaitForDialog(true));
    ASSERT_TRUE(pad.FrameButton("MusicSlider"));
    const float volume = Config::musicVolume();
    pad.Press(kAction1);
    EXPECT_EQ(Hints(), std::vector<std::string>{ "T_CONTROLS_BACK" });
    pad.Push({ -1, 0 }, 0.4f);
    // Has to let go of the slider only: the dialog must still be open afterwards, as the way home
    // leads through its button. The volume was set to 0.9 before, so there is room for it to fall
    // by more than 0.2.
    pad.Press(kAction2);
    EXPECT_LT(Config::musicVolume(), volume - 0.2f);
    ASSERT_TRUE(IsDialogOpen());

    // Home, and out: the question is answered with yes.
    ASSERT_TRUE(pad.FrameButton("button_home"));
    pad.Press(kAction1);
    ASSERT_TRUE(player.WaitUntil([] { return Now() == State::Menu; }, 15));
    player.Wait(1);
    ASSERT_TRUE(pad.FrameButton("PlayButton"));
    pad.Press(kAction2);
    ASSERT_TRUE(WaitForDialog(true));
    ASSERT_TRUE(pad.FrameButton("ButtonNo"));
    // After "No" on purpose: this shows that the frame reaches both answers, and it has to end on
    // "Yes", because A presses what is framed.
    ASSERT_TRUE(pad.FrameButton("ButtonYes"));
    EXPECT_FALSE(Engine::HasAskedToQuit());
    pad.Press(kAction1);
    EXPECT_TRUE(Engine::HasAskedToQuit());
}

// The part up to the first space names the test: "PlayStation 4 Controller" becomes "PlayStation".
// "Whatever" has no space, so find gives npos and substr takes the whole. These names must differ,
// so a second pad that starts with "Xbox" would need another rule.
INSTANTIATE_TEST_SUITE_P(Pads, PadPlayTest, testing::Values("Xbox Wireless Controller", "PlayStation 4 Controller", "Samsung GamePad", "Whatever"),
    [](const auto& info) { return std::string(info.param).substr(0, std::string(info.param).find(' ')); });

TEST_F(PadOnPastureTest, TheButtonsOfThePadAreShownToWhoHasOne)
{
    // With 10 the cloud can only be split; the one with 32 further down offers lightning as well.
    // This one is pooled before the other appears at the same x, so that the cursor can't frame
    // the wrong one.
    SceneObject* cloud = NewCloud(0, 10);
    ASSERT_TRUE(pad.PointAt(*cloud));
    EXPECT_EQ(Hints(), std::vector<std::string>{ "T_GAMEPAD_HINT_CLOUD_SPLIT" });
    Pool().TryToPoolObject(cloud, true);
    ASSERT_TRUE(pad.PointAt(*NewCloud(0, 32)));
    EXPECT_EQ(Hints(), (std::vector<std::string>{ "T_GAMEPAD_HINT_CLOUD_SPLIT", "T_GAMEPAD_HINT_CLOUD_LIGHTNING" }));
    EXPECT_GE(ShownButtons(), 5) << "pause, shop, gems and photo";

    for (SceneObject* one : Pool().GetObjectsInPasture(ObjectPool::ObjectType::kCloudCloud))
        Pool().TryToPoolObject(one, true);
    const SceneObject* apple = ObjectPool::Spawn(ObjectPool::ObjectType::kFruitApple, Vector3(0, 0.3f, 3));
    player.Wait(1);
    ASSERT_TRUE(pad.PointAt(*apple));
    EXPECT_EQ(Hints(), std::vector<std::string>{ "T_GAMEPAD_HINT_SHEEP_TOGGLE_HEIGHT" }) << "which it takes to throw it";

    player.Tap(Vector2(640, 100));                              // fingers need none
    player.Frames(2);
    EXPECT_EQ(Hints(), std::vector<std::string>());
    EXPECT_EQ(ShownButtons(), 0);

    // Each make has its own pictures.
    const GamePadHints& hints = *GlobalGameObjects::GamePadHints();
    // Followed by hand, because each pad that is attached gets a number of its own and
    // pad.number() still tells the first one.
    int number = pad.number();
    using enum GamePadHints::deviceTypesGamePad;
    // The first name contains two makes, and in capitals: it has to count as an Xbox pad all the
    // same.
    const std::tuple<const char*, GamePadHints::deviceTypesGamePad, const char*> makes[] = { { "XBOX for PlayStation", kXbox, "xbox_A" },
        { "PlayStation 4 Controller", kPlaystation, "playstation_cross" }, { "Samsung", kSamsung, "plain_lower" }, { "", kDefault, "plain_lower" } };
    for (const auto& [name, make, picture] : makes)
    {
        // The old pad goes first, so that the hints judge by the new one alone.
        ScriptedInput::DetachPad(number);
        number = ScriptedInput::AttachPad(name);
        player.Frames(2);
        EXPECT_EQ(GamePadHints::GetDeviceTypeForGamepad(), make) << name;
        EXPECT_EQ(hints.GetSpriteForButton(GamePadButton::kButtonA)->name(), picture);
        EXPECT_FALSE(hints.GetSpriteForButton(GamePadButton::kButtonStart));
    }
}

TEST_F(PadOnPastureTest, LessonsSpeakOfThePadAndLeaveRoomForItsHints)
{
    TutorialDisplay& display = *GlobalGameObjects::TutorialDisplay();
    ASSERT_TRUE(pad.PointAt(*NewCloud(0, 32)));
    SceneObject* thing = SceneObject::Create("Thing");
    // Two heights, since the board with the words is placed by where the thing is, and has to keep
    // clear of the hints in both cases.
    for (const float height : { 300.f, 360.f })
    {
        thing->transform()->setPosition(Camera::Game()->ScreenToWorld({ 250, height, 8 }));
        const int arrow = display.ShowHighlight(thing, "T_TUTORIAL_THUNDER_03", TutorialDisplay::Direction::kDown, 0.1f);
        player.Wait(1);
        const Rect hints = GlobalGameObjects::GamePadHints()->GetArea();
        const Bounds words = display.InChildren<StretchBox>()->Get<Renderer>()->bounds();
        // Without this the test could pass with no hints on the screen at all, as nothing overlaps
        // an empty area.
        EXPECT_GT(hints.width, 0);
        // Two boxes are apart when one lies entirely to the right, left, above or below the other;
        // one of the four is enough.
        EXPECT_TRUE(words.min().x > hints.xMax() || words.max().x < hints.x || words.min().y > hints.yMax() || words.max().y < hints.y) << height;
        display.HideHighlight(arrow);
        player.Wait(1);
    }

    for (const std::string key : { "T_TUTORIAL_THROW_02", "T_TUTORIAL_ROLL_02", "T_TUTORIAL_CLOUDS_SPLIT_02" })
    {
        pad.Push({ 1, 0 }, 0.1f);                               // it's awake
        display.ShowBoardAnimation(key, "tut_throw_sheep", {});
        player.Wait(2);
        // With a pad in use the board takes the text of another key, for example
        // T_TUTORIAL_THROW_02_GAMEPAD instead of T_TUTORIAL_THROW_02.
        EXPECT_EQ(PopupQueue::GetCurrentPopup()->object()->FindNamed("Description")->Get<TextBox>()->text(), kzutil::Language::Get(key + "_GAMEPAD"));
        pad.Press(kAction1);
        player.Wait(1);
    }
}

TEST_F(PadOnPastureTest, ItsHintsStepBelowABanner)
{
    ASSERT_TRUE(pad.PointAt(*NewCloud(0, 32)));
    const GamePadHints& hints = *GlobalGameObjects::GamePadHints();
    // Measured before the banner comes, to see at the end that the hints have gone back to exactly
    // this place.
    const float top = hints.GetArea().yMax();
    const ShopItem* item = GlobalGameObjects::ShopItemHolder()->GetItem("ItemScissors"_item);
    const Ref<IMessageType> banner = GlobalGameObjects::MessageSystem()->ShowMessage<ItemUnlockMessage>(std::vector{ item->SupplyIcon(LayerID::UI) });
    ASSERT_TRUE(player.WaitUntil([&] { return banner->InChildren<Collider>(); }, 10));
    // Looks in every frame for as long as the banner lives, so its coming and going are covered
    // too; the reference turns empty when it's gone, which ends the loop. The 0.001 allows for
    // rounding.
    for (; banner; player.Frames(1))
        ASSERT_LE(hints.GetArea().yMax(), banner->object()->FindNamed("Background")->Get<Collider>()->bounds().min().y + 0.001f);
    EXPECT_EQ(hints.GetArea().yMax(), top);
}

TEST_F(PadOnPastureTest, APadThatIsBackIsNotReportedMissing)
{
    MessageSystem& messages = *GlobalGameObjects::MessageSystem();
    // Keeps what is reported in the queue, so that losing the pad and having it back meet there
    // before either is shown.
    messages.Pause();                                           // another banner is up
    ScriptedInput::DetachPad(pad.number());
    player.Frames(2);
    ScriptedInput::AttachPad("Xbox Pad");
    player.Frames(2);
    // Asks by trying to show the same text: nothing comes back when such a message is waiting
    // already. When none was, the question itself puts one in, so each key can be asked only once.
    const auto isWaiting = [&](const char* key) { return !messages.ShowMessage<TextOnlyMessage>(kzutil::Language::Get(key)); };
    EXPECT_TRUE(isWaiting("T_MESSAGE_CONTROLLER_CONNECTED"));
    EXPECT_FALSE(isWaiting("T_MESSAGE_CONTROLLER_DISCONNECTED"));
}

TEST_F(PadOnPastureTest, WhatLiesUnderTheCursorIsMeant)
{
    SceneObject* large = NewCloud(0, 31);
    const float half = large->Get<InputHandler>()->colliderSize().x / 2;
    const SceneObject* small = NewCloud(half + 0.6f, 1);        // its middle is nearer to the cursor
    // A point 0.15 inside the right edge of the large cloud. The middle of the small one is 0.75
    // from it, the middle of the large one nearly half its width. Choosing by the nearest middle
    // would take the small one, and the check below makes sure that the layout is really like
    // that.
    const Vector2 edge = Camera::Game()->WorldToScreen(large->transform()->position() + Vector3(half - 0.15f, 0));
    EXPECT_LT((player.PlaceOf(small) - edge).magnitude(), (player.PlaceOf(large) - edge).magnitude());
    const auto framed = [] {
        const InputHandler* handler = GlobalGameObjects::ObjectHighlightHandler()->GetHighlightedObject(PadInHand::Device().GetCursorInputHandler());
        return handler ? handler->object() : nullptr;
    };
    // Here a place is meant and not a thing, so being there is judged by the cursor alone. What is
    // framed at that place is the question of the test and mustn't steer the way to it.
    const auto pointAt = [&](Vector2 place) {
        return pad.Steer([&] { return place; }, [&] { return (PadInHand::Device().GetCursorScreenPosition(true) - place).magnitude() < 10; });
    };
    ASSERT_TRUE(pointAt(edge));
    EXPECT_EQ(framed(), large);

    // Of two beside it, that one is meant which a lesson points at.
    const auto newApple = [](float x) {
        return ObjectPool::Spawn(ObjectPool::ObjectType::kFruitApple, Vector3(x, GlobalGameObjects::WorldGenerator()->GetGroundHeight({ x, 0, 3 }), 3));
    };
    SceneObject* nearer = newApple(-0.8f);
    SceneObject* sought = newApple(0.8f);
    player.Wait(1);
    // 40 percent of the way from the nearer apple to the sought one. If they were at 500 and 700
    // pixels the cursor would be at 580, 80 from one and 120 from the other, so distance alone
    // picks the nearer.
    ASSERT_TRUE(pointAt(player.PlaceOf(nearer) * 0.6f + player.PlaceOf(sought) * 0.4f));
    EXPECT_EQ(framed(), nearer);
    // The cursor stays where it is and only the priorities change, so that the frame can move for
    // no other reason.
    nearer->Get<InputHandler>()->SetPriority(InputHandler::PRIORITY_INGAME_PROPS);
    sought->Get<InputHandler>()->SetPriority(InputHandler::PRIORITY_INGAME_HIGHLIGHT);
    player.Frames(2);
    EXPECT_EQ(framed(), sought);
}

TEST_F(PadOnPastureTest, WhatASheepHidesIsNotMeant)
{
    const FlockSheep& sheep = NewSheep({ 0, 0, 3 });
    // Both are needed to keep it in place: the first ends what it's doing, the second keeps it
    // from starting something new for 60 seconds. Otherwise it could walk away from in front of
    // the flower.
    MindOf(sheep).StopCurrentPlan();
    MindOf(sheep).SetMinimumDelayUntilNextPlan(60);
    ASSERT_TRUE(pad.PointAt(*sheep.object()));
    const Vector3 behind(0.1f, GlobalGameObjects::WorldGenerator()->GetGroundHeight({ 0.1f, 0, 3.2f }), 3.2f);
    SceneObject* flower = ObjectPool::Spawn(ObjectPool::ObjectType::kConsumableFlower, behind);
    player.Wait(1);
    // Even the priority of something that a lesson points at mustn't win against the sheep in
    // front.
    flower->Get<InputHandler>()->SetPriority(InputHandler::PRIORITY_INGAME_HIGHLIGHT);
    ASSERT_TRUE(pad.Steer([&] { return player.PlaceOf(flower); }, [&] { return (PadInHand::Device().GetCursorScreenPosition(true) - player.PlaceOf(flower)).magnitude() < 12; }));
    EXPECT_EQ(GlobalGameObjects::ObjectHighlightHandler()->GetHighlightedObject(PadInHand::Device().GetCursorInputHandler()), sheep.GetInputHandler());
}

TEST_F(PadOnPastureTest, ACloudBehindTheBarOfExperienceIsMeantWhereItLies)
{
    const SceneObject* bar = GlobalGameObjects::ExperienceDisplay()->object();
    const Vector2 goal = player.PlaceOf(bar);
    SceneObject* cloud = NewCloud(Camera::Game()->transform()->position().x, 36);
    // Takes the cloud with A and brings it to the bar in short, gentle pushes until it's within 15
    // pixels, 200 at most. The rest before the release keeps it from being let go of in movement.
    // An ASSERT in here leaves only the lambda, so the test checks the place again afterwards.
    const auto bringThere = [&] {                               // and leaves it there
        ASSERT_TRUE(pad.PointAt(*cloud));
        pad.Hold(kAction1, true);
        for (int i = 0; i < 200 && Distance(player.PlaceOf(cloud), goal) > 15; ++i)
            pad.Push((goal - player.PlaceOf(cloud)).normalized() * 0.4f, 0.02f);
        player.Wait(0.5f);
        pad.Hold(kAction1, false);
        player.Wait(0.5f);
    };
    bringThere();
    ASSERT_LT(Distance(player.PlaceOf(cloud), goal), 60);
    pad.Press(kAction1);
    EXPECT_TRUE(cloud->Get<Cloud::ThunderController>()->IsFlashing()) << "a quick poke";
    player.Wait(1);
    EXPECT_FALSE(PopupQueue::GetCurrentPopup());

    // The counterpart: with the cloud gone, the same press on the bar opens its popup. So the bar
    // did react to the pad, and it was the cloud that took the press before.
    Pool().TryToPoolObject(cloud, true);
    ASSERT_TRUE(pad.PointAt(*bar));
    pad.Press(kAction1);
    EXPECT_TRUE(player.WaitUntil([] { return PopupQueue::GetCurrentPopup(); }, 2));
}

TEST_F(PadOnPastureTest, ACounterIsMeantBeforeTheCloudBehindIt)
{
    ResourceDisplay& counters = *GlobalGameObjects::ResourceDisplay();
    counters.ShowResource(Resource::HappyStars, true);
    SceneObject* cloud = NewCloud(0, 36);
    const SceneObject* counter = counters.GetResourceDisplay(Resource::HappyStars);
    const Vector2 place = player.PlaceOf(counter) - Vector2(50, 0);         // its plus
    pad.Push({ 1, 0 }, 0.1f);                                   // it's awake
    PadInHand::Device().SetCursorScreenPosition(place, true);
    // Puts the cloud under the cursor without changing its distance from the camera: x and y come
    // from the counter, the depth from where the cloud is now.
    cloud->transform()->setPosition(Camera::Game()->ScreenToWorld({ place, Camera::Game()->WorldToScreen(cloud->transform()->position()).z }));
    player.Wait(0.2f);
    pad.Press(kAction1);
    EXPECT_TRUE(player.WaitUntil([] { return PopupQueue::GetCurrentPopup(); }, 2));
}

TEST_F(PadOnPastureTest, WhoKeepsPokingAFlowerDoesNotOpenTheChestBeforeIt)
{
    const Vector3 place(0, GlobalGameObjects::WorldGenerator()->GetGroundHeight({ 0, 0, 3 }), 3);
    SceneObject* flower = ObjectPool::Spawn(ObjectPool::ObjectType::kConsumableFlower, place);
    player.Wait(1);
    ASSERT_TRUE(pad.PointAt(*flower));
    // It looks out above the chest.
    SceneObject* chest = GlobalGameObjects::ShopHud()->mChestController->object();
    const Camera& camera = *Camera::Game();
    auto* input = flower->Get<InputHandler>();
    const Vector2 middle = camera.WorldToScreen(flower->transform()->position() + input->averageColliderCenter());
    const Vector3 was = chest->transform()->position();
    // The chest belongs to the camera of the UI and the flower to that of the game, so they meet
    // in screen coordinates. The chest comes to lie 60 pixels below the middle of the flower but
    // keeps its own z.
    const Vector3 at = GlobalGameObjects::UICamera()->ScreenToWorld({ middle - Vector2(0, 60), 1 });
    chest->transform()->setPosition({ at.x, at.y, was.z });
    // 25 pixels above the middle of the flower, and so 85 above the chest.
    PadInHand::Device().SetCursorScreenPosition(middle + Vector2(0, 25), true);
    player.Frames(2);
    const auto framed = [&] { return GlobalGameObjects::ObjectHighlightHandler()->GetHighlightedObject(PadInHand::Device().GetCursorInputHandler()); };
    EXPECT_EQ(framed(), input);
    // After each press the frame has to be on the flower still, or the next one would open the
    // chest.
    for (int i = 0; i < 3; ++i)
    {
        pad.Press(kAction1);
        EXPECT_EQ(framed(), input) << i;
    }
    EXPECT_FALSE(GlobalGameObjects::ShopHud()->shopVisible);
    pad.Push({ 0, -1 }, 0.05f);
    EXPECT_EQ(framed(), chest->Get<InputHandler>()) << "it's there for who moves on to it";
}

TEST_F(PadOnPastureTest, WhoPointsAtABucketNeitherMovesTheWellBesideItNorTakesAPhoto)
{
    const auto spawn = [](ObjectPool::ObjectType type, float x) {
        return ObjectPool::Spawn(type, Vector3(x, GlobalGameObjects::WorldGenerator()->GetGroundHeight({ x, 0, 3 }), 3));
    };
    const SceneObject* well = spawn(ObjectPool::ObjectType::kPropWell, 0);
    const SceneObject* bucket = spawn(ObjectPool::ObjectType::kDefaultWaterBucket, 1.3f);
    player.Wait(1);
    // The cursor is set and not steered, so that nothing on the way is framed first. The answer is
    // null when nothing is meant there.
    const auto framedAt = [&](Vector2 place) {
        pad.Push({ 1, 0 }, 0.1f);                               // it's awake
        PadInHand::Device().SetCursorScreenPosition(place, true);
        player.Frames(2);
        const InputHandler* framed = GlobalGameObjects::ObjectHighlightHandler()->GetHighlightedObject(PadInHand::Device().GetCursorInputHandler());
        return framed ? framed->object() : nullptr;
    };
    const Vector2 place = Camera::Game()->WorldToScreen(bucket->transform()->position() + bucket->Get<InputHandler>()->averageColliderCenter());
    // Nothing at all is better here than the well, which stands only 1.3 beside the bucket that is
    // pointed at.
    EXPECT_EQ(framedAt(place), nullptr);
    EXPECT_EQ(framedAt(place - Vector2(0, 60)), well) << "beside both";

    SceneObject* camera = Scenes::Named("ScreenshotButton");
    // Well outside the button, 90 pixels to the left and 130 above, but with nothing else around
    // it's framed from there. A bucket 20 pixels below that spot is enough to change this.
    const Vector2 nearCamera = player.PlaceOf(camera) + Vector2(-90, 130);
    EXPECT_EQ(framedAt(nearCamera), camera);
    ObjectPool::Spawn(ObjectPool::ObjectType::kDefaultWaterBucket, Helper::GetWorldPositionForScreenPosition(nearCamera - Vector2(0, 20)));
    player.Wait(1);
    EXPECT_EQ(framedAt(nearCamera), nullptr);

    GlobalGameObjects::TutorialDisplay()->ShowHighlight(camera, "T_TUTORIAL_PHOTO_02", TutorialDisplay::Direction::kDown, 0);
    player.Wait(1);
    EXPECT_EQ(framedAt(player.PlaceOf(Scenes::Named("Arrow"))), camera) << "a lesson's arrow stands for what it points at";
}

TEST_F(PadOnPastureTest, ThePressThatWakesItCounts)
{
    const FlockSheep& sheep = NewSheep({ 0, 0, 3 });
    MindOf(sheep).StopCurrentPlan();
    MindOf(sheep).SetMinimumDelayUntilNextPlan(60);
    ASSERT_TRUE(pad.PointAt(*sheep.object()));
    // Nothing is touched until the device falls asleep by itself. The press after that has to
    // claim the sheep at once, without one that is spent on waking up.
    ASSERT_TRUE(player.WaitUntil([] { return !PadInHand::Device().IsActive(); }, 8));
    pad.Hold(kAction1, true);
    EXPECT_EQ(PadInHand::Device().GetClaimee(), sheep.Get<InputHandler>());
}

TEST_F(PadOnPastureTest, WhatGlittersComesToTheCursor)
{
    ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    const auto wood = [&] { return purse.ResourceAmounts().at(Resource::Wood); };
    const auto drop = [&](float x) {
        Vector3 place(x, 0, 4);
        place.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(place) + 0.3f;
        SceneObject* log = ObjectPool::Spawn(ObjectPool::ObjectType::kDefaultResourceWood, place);
        // Otherwise it could be collected without the cursor, and the count would prove nothing.
        log->Get<CollectableInputHandler>()->autoCollect = false;
        player.Wait(1.5f);                                      // it jumps first
        return log;
    };
    const SceneObject* near = drop(0);
    // Lies four units aside and has to stay there: the wood may grow by one only, not by two.
    drop(4);
    const int before = wood();
    // A little beside it, and without a press.
    pad.Steer([&] { return player.PlaceOf(near) + Vector2(60, 20); }, [] { return true; });
    player.Wait(3);
    EXPECT_EQ(wood(), before + 1);

    // Fills the storage, so that the next log finds no room and must neither move nor be framed
    // from beside it.
    purse.AddResource(Resource::Wood, 1000, false);
    const SceneObject* tooMuch = drop(0);
    const Vector3 lies = tooMuch->transform()->position();
    pad.Steer([&] { return player.PlaceOf(tooMuch) + Vector2(60, 20); }, [] { return true; });
    player.Wait(2);
    EXPECT_NEAR(tooMuch->transform()->position().x, lies.x, 0.01f) << "there is no room for it";
    const InputHandler* framed = GlobalGameObjects::ObjectHighlightHandler()->GetHighlightedObject(PadInHand::Device().GetCursorInputHandler());
    EXPECT_NE(framed, tooMuch->Get<InputHandler>()) << "nor is it framed";
    // Pointed at directly it can be framed after all, and that is the way to the offer of a larger
    // storage.
    ASSERT_TRUE(pad.PointAt(*tooMuch));

    // Who goes on pressing doesn't buy the larger storage that is offered.
    const int gems = purse.ResourceAmounts().at(Resource::Gem);
    // The first press brings the offer. The second comes as soon as the dialog takes input, and
    // must close it without any gems being spent.
    pad.Press(kAction1);
    ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::GetCurrentPopup() && PopupQueue::GetCurrentPopup()->CanProcessInputs(); }, 3));
    pad.Press(kAction1);
    EXPECT_TRUE(player.WaitUntil([] { return !PopupQueue::GetCurrentPopup(); }, 3));
    EXPECT_EQ(purse.ResourceAmounts().at(Resource::Gem), gems);
}

TEST_F(PadOnPastureTest, PressingOnAndOnPaysNoGems)
{
    bool hasPaid = false;
    const int wood = GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Wood);
    // Asks for two more than there is, so the missing wood would have to be paid with gems.
    ResourceManager::CreatePayWithGemsPopup([&] { hasPaid = true; }, {}, { { Resource::Wood, wood + 2 } }, true);
    // These take more than 1.2 seconds in all, longer than the pause of 0.8 that follows, and
    // still none of them pays. So it isn't enough that the dialog has been open for a while: there
    // has to be a pause before the press that counts.
    for (int i = 0; i < 12; ++i)
        pad.Press(kAction1);
    EXPECT_FALSE(hasPaid);
    EXPECT_TRUE(PopupQueue::GetCurrentPopup());
    player.Wait(0.8f);
    pad.Press(kAction1);
    player.Wait(0.5f);
    EXPECT_TRUE(hasPaid);
}

TEST_F(PadOnPastureTest, TheShouldersStepThroughTheCounters)
{
    // Wood is also the answer when no such shop is open. None of the steps in the table expects
    // Wood, so there it can't be mistaken for a hit.
    const auto shop = [] {
        const auto* open = dynamic_cast<const PopupQueue::PopupResourceShopParameters*>(PopupQueue::currentlyOpenPopupParameters().get());
        return open ? open->Resource : Resource::Wood;
    };
    // Their pictures stand where they lead, and cover no counter.
    const ResourceDisplay& counters = *GlobalGameObjects::ResourceDisplay();
    // How far the near edge of the picture is from the middle of the counter, upwards for side 1
    // and downwards for -1. With the counter at 2, the picture at 3 and half its height 0.3, side
    // 1 gives 1 - 0.3 = 0.7. More than half a counter means that they don't overlap; 0 means that
    // there is no picture.
    const auto heightAbove = [&](Resource counter, float side) {
        const SceneObject* hint = counters.GetResourceDisplay(counter)->Find("PadHint");
        const auto* picture = hint ? hint->InChildren<SpriteRenderer>() : nullptr;
        return picture ? side * (picture->bounds().center.y - counters.GetResourceDisplayPosition(counter).y) - picture->bounds().extents.y : 0;
    };
    const float half = counters.GetResourceDisplayHeight() / 2;
    // Each step starts where the one before ended. The last one goes left from the gems and comes
    // out at the petals, so the row is a ring.
    const std::pair<PadControl, Resource> steps[] = { { kAction4, Resource::Gem }, { kRightBumper, Resource::HappyStars }, { kRightBumper, Resource::Wool },
        { kLeftBumper, Resource::HappyStars }, { kLeftBumper, Resource::Gem }, { kLeftBumper, Resource::Petal } };
    for (const auto& [button, resource] : steps)
    {
        pad.Press(button);
        player.Wait(1.5f);
        ASSERT_TRUE(PopupQueue::GetCurrentPopup()) << NameOf(resource);
        EXPECT_EQ(shop(), resource) << NameOf(resource);
        EXPECT_TRUE(PadInHand::Framed()) << NameOf(resource);
        EXPECT_GT(heightAbove(Resource::Gem, 1), half) << NameOf(resource);
        EXPECT_GT(heightAbove(Resource::Petal, -1), half) << NameOf(resource);
    }
    // From the petals one step to the right leads round to the gems again. If holding repeated the
    // step, four seconds would have led further.
    pad.Hold(kRightTrigger, true);
    player.Wait(4);
    EXPECT_EQ(shop(), Resource::Gem) << "a trigger that is held takes one step";
    pad.Hold(kRightTrigger, false);
    player.Tap(counters.GetResourceDisplay(Resource::Wood));
    player.Wait(1);
    EXPECT_EQ(shop(), Resource::Wood);
    EXPECT_EQ(ShownButtons(), 0) << "fingers need none";
    pad.Press(kAction4);                                        // the first press only wakes it
    pad.Press(kAction4);
    player.Wait(1);
    EXPECT_FALSE(PopupQueue::GetCurrentPopup());
    EXPECT_EQ(heightAbove(Resource::Gem, 1), 0);
    EXPECT_EQ(heightAbove(Resource::Petal, -1), 0);
    // With the shop closed the pad has to belong to the cursor again, or it couldn't point at
    // anything on the pasture.
    EXPECT_EQ(pad.Device().GetClaimee(), pad.Device().GetCursorInputHandler());
}

TEST_F(PadOnPastureTest, TheFrameFollowsAPhotoThatIsEnlarged)
{
    pad.Push({ 1, 0 }, 0.1f);                                   // it's awake
    // The left shoulder held and the right one pressed opens the photo; the order of the two
    // matters to what is tested here, and both are up again before the dialog is used.
    pad.Hold(kLeftBumper, true);
    pad.Press(kRightBumper);
    pad.Hold(kLeftBumper, false);
    ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::GetCurrentPopup() && PopupQueue::GetCurrentPopup()->CanProcessInputs(); }, 3));
    // A and B both lead back from the enlarged photo. The frame then lands on the close button, so
    // the zoom button has to be framed again for the second round.
    for (const PadControl back : { kAction1, kAction2 })
    {
        ASSERT_TRUE(pad.FrameButton("ZoomButton"));
        pad.Press(kAction1);
        player.Wait(0.5f);
        EXPECT_EQ(PadInHand::Framed()->name(), "Photo");
        pad.Press(back);
        player.Wait(0.5f);
        EXPECT_EQ(PadInHand::Framed()->name(), "CloseButton");
    }
}

TEST_F(PadOnPastureTest, EverythingThatFingersDoThePadDoesToo)
{
    const auto onGround = [](Vector3 place) {
        place.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(place);
        return place;
    };
    // Carried: an apple, a cloud, a sheep.
    SceneObject* things[] = { ObjectPool::Spawn(ObjectPool::ObjectType::kFruitApple, onGround({ 0, 0, 3 })), NewCloud(1, 10),
        NewSheep({ -2, 0, 3 }).object() };
    player.Wait(1);
    for (SceneObject* thing : things)
    {
        ASSERT_TRUE(pad.PointAt(*thing)) << thing->name();
        const float x = thing->transform()->position().x;
        // Held over the whole push, so that the thing is carried; without it the stick would only
        // move the cursor away.
        pad.Hold(kAction1, true);
        pad.Push({ 1, 0 }, 0.4f);
        EXPECT_GT(thing->transform()->position().x, x + 1) << thing->name();
        pad.Hold(kAction1, false);
        player.Wait(2);
        // After the release the pad must be with the cursor again and not with the thing, or the
        // next one in the list couldn't be pointed at.
        EXPECT_EQ(pad.Device().GetClaimee(), pad.Device().GetCursorInputHandler()) << thing->name();
    }
    Pool().TryToPoolObject(things[0], true);
    Pool().TryToPoolObject(things[1], true);

    // Pulled by its tail, a sheep rolls, whichever button comes first.
    SceneObject* sheep = things[2];
    for (const auto& [first, second] : { std::pair(kAction1, kLeftBumper), std::pair(kLeftBumper, kAction1) })
    {
        ASSERT_TRUE(pad.PointAt(*sheep));
        pad.Hold(first, true);
        pad.Hold(second, true);
        // Pulled along the way that the sheep faces in its picture: a negative x scale mirrors it,
        // so then the stick goes left.
        pad.Push({ sheep->transform()->localScale().x < 0 ? -1.f : 1.f, 0 }, 0.5f);
        pad.Hold(kLeftBumper, false);
        pad.Hold(kAction1, false);
        EXPECT_TRUE(sheep->Get<SheepStateMachine>()->Is<StateRoll>());
        // Time for the roll to end, since the sheep has to be pointed at again.
        player.Wait(8);
    }

    // Lifted with the right shoulder, and put onto a trampoline.
    const SceneObject* toy = ObjectPool::Spawn(ObjectPool::ObjectType::kPropTrampoline, onGround({ 2, 0, 3 }));
    ASSERT_TRUE(pad.PointAt(*sheep));
    pad.Hold(kAction1, true);
    // Read when A already holds the sheep, so that only what the shoulder and the stick add is
    // measured. With the right shoulder down, pushing up lifts it.
    const float height = sheep->transform()->position().y;
    pad.Hold(kRightBumper, true);
    pad.Push({ 0, 1 }, 0.15f);
    EXPECT_GT(sheep->transform()->position().y, height + 0.5f);
    pad.Hold(kRightBumper, false);
    // Its shadow lies on the toy, and the toy is framed.
    const auto above = [&] {
        // Where the middle of the sheep has to be on the screen to hang right above the toy: x and
        // z of the toy, but the height that the sheep has at the moment. It's worked out anew in
        // each frame, as that height may change on the way.
        const Vector3 place = toy->transform()->position();
        const float center = sheep->Get<InputHandler>()->averageColliderCenter().y;
        return Vector2(Camera::Game()->WorldToScreen({ place.x, sheep->transform()->position().y + center, place.z }));
    };
    EXPECT_TRUE(pad.Steer(above, [&] {
        // Asked for the handler of the sheep and not for that of the cursor, because what matters
        // is what the carried sheep would be put on.
        const InputHandler* framed = GlobalGameObjects::ObjectHighlightHandler()->GetHighlightedObject(sheep->Get<SheepInputHandler>());
        return framed && framed->object() == toy;
    }));
    player.Wait(0.5f);                                          // let go of in full movement it would be thrown
    pad.Hold(kAction1, false);
    EXPECT_TRUE(player.WaitUntil([&] { return sheep->Get<SheepStateMachine>()->Is<StateUseToy>(); }, 3));

    // The view.
    const Vector3 view = Camera::Game()->transform()->position();
    pad.Push({ 1, 0 }, 0.5f, PadStick::kRight);
    EXPECT_GT(Camera::Game()->transform()->position().x, view.x + 0.5f);
    pad.Push({ 0, 1 }, 0.5f, PadStick::kRight);
    EXPECT_GT(Camera::Game()->transform()->position().z, view.z + 0.5f) << "nearer";
    // The cursor pushes it at the edge, but not when it's only left there.
    const auto at = [] { return Camera::Game()->transform()->position().x; };
    // Read only now, since the right stick has just moved the view.
    const float before = at();
    pad.Push({ -1, 0 }, 3);
    EXPECT_LT(at(), before - 0.5f);
    player.Wait(1);
    // Taken after a second with the stick at rest, so that a view that is still gliding to a stop
    // doesn't count as moving. During the two seconds after that it may shift by 0.1 at most,
    // although the cursor is still at the edge.
    const float left = at();
    player.Wait(2);
    EXPECT_NEAR(at(), left, 0.1f);
}
