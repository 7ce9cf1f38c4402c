// The player takes photos: what they show is recognised, and the dialog keeps and shares them.

#include "CoreFramework/Framework.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Files.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/ScreenshotManager.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/AI/PlanTalkToSheep.h"
#include "Scripts/Sheep/AI/TalkToSheepConnector.h"
#include "Scripts/Sheep/States/StateFlashed.h"
#include "Scripts/Sheep/States/StateLookIntoCamera.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Tutorial/TutorialObject.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Tests/Play/ChallengePasture.h"

#include <filesystem>

// Takes photos in a running game and checks what is counted in them, what the dialog does with
// them, which files are written and which challenges they solve. A scene is arranged by spawning
// things, the photo is taken, and its result is read from the manager's findings or from an
// accepted challenge. The dialog stops the game's time, so the tests close it before they arrange
// the next scene. The last test does without the shared fixture, because it needs a player whose
// lessons are switched on.
class TutorialPhotoButton;

using enum ObjectPool::ObjectType;
using Findings = ScreenshotManager::Findings;

namespace
{
class PhotosTest : public ChallengePastureTest
{
protected:
    PhotosTest() { player.Wait(2); }                            // until the button has slid in

    static SceneObject* Button() { return GlobalGameObjects::ScreenshotDisplay()->GetButton(); }
    // The collider's bounds change with the photo, so the tests can tell by them whether it is
    // enlarged.
    static Vector2 SizeOf(const char* name) { return Scenes::Named(name)->Get<BoxCollider>()->bounds().size(); }
    void Press(const char* button)
    {
        // The wait gives the dialog time to act on the tap before the caller looks.
        player.Tap(Scenes::Named(button));
        player.Wait(0.5f);
    }
};
}

TEST_F(PhotosTest, ShowWhatIsInThePictureAndNothingBesideIt)
{
    // The state comes as a type_identity value, from which the lambda deduces its type; naming a
    // lambda's template argument outright would need a clumsy call of operator(). The wait lets
    // the state get going before the photo.
    const auto inState = [&]<class State>(std::type_identity<State>, Vector3 place) {
        LetDo<State>(NewSheep(place));
        player.Wait(0.3f);
    };
    const auto put = [](ObjectPool::ObjectType type, Vector3 place) { ObjectPool::Spawn(type, place); };
    const struct
    {
        const char* what;
        // Points to the counter that the case is about. It is applied to the findings with .*
        // after the photo, so one loop serves the whole table.
        int Findings::*found;
        int count;
        std::function<void(Vector3)> arrange;
    } cases[] = {
        { "a sheep", &Findings::sheepQuarter, 1, [&](Vector3 place) { NewSheep(place); } },
        { "it looks at the player", &Findings::sheepCameraLook, 1, [&](Vector3 place) { inState(std::type_identity<StateLookIntoCamera>(), place); } },
        { "lightning strikes it", &Findings::sheepLightning, 1, [&](Vector3 place) { inState(std::type_identity<StateFlashed>(), place); } },
        { "it rolls", &Findings::sheepRolling, 1, [&](Vector3 place) { StateOf(NewSheep(place)).Force<StateRoll>([](StateRoll& roll) { roll.force = { 0.1f, 0, 0 }; }); } },
        { "it was shorn", &Findings::sheepNaked, 1, [&](Vector3 place) { NewSheep(place).Get<WoolSizeController>()->SetWoolSize(WoolSizeController::WoolSize::kSizeNone, false); } },
        { "it flies", &Findings::sheepFlying, 1, [&](Vector3 place) { NewSheep(place).transform()->setPosition(place + Vector3(0, 3, 0)); } },
        { "two chat", &Findings::sheepConversation, 2, [&](Vector3 place) {
             // The plan is started on the first sheep, but both take part in the chat, hence a
             // count of 2. They don't talk at once, so the arrangement waits until the plan says
             // that they interact, for 10 at most.
             const FlockSheep& sheep = NewSheep(place);
             const FlockSheep& other = NewSheep(place + Vector3(1.5f, 0, 0));
             MindOf(sheep).StartNewInteractionPlan<PlanTalkToSheep, TalkToSheepConnector>(&MindOf(other), false);
             player.WaitUntil([&] {
                 const auto* plan = As<PlanInteraction>(MindOf(sheep).GetCurrentPlan());
                 return plan && plan->interacting;
             }, 10);
         } },
        { "a stone head", &Findings::moai, 1, [&](Vector3 place) { put(kPropEasterIslandStatue, place); } },
        { "a bunny bush", &Findings::bunnyBushes, 1, [&](Vector3 place) { put(kPropBunnyTree, place); } },
        { "a basket", &Findings::easterBaskets, 1, [&](Vector3 place) { put(kPropEasterBasket, place); } },
        { "an egg", &Findings::easterEggs, 1, [&](Vector3 place) { put(kPropEasterEgg, place); } },
        { "two kinds of decoration", &Findings::decoVariations, 2, [&](Vector3 place) {
             // Three things of two kinds: the second statue adds nothing, so the count is 2 and
             // not 3.
             put(kPropEasterIslandStatue, place);
             put(kPropEasterIslandStatue, place + Vector3(0.2f, 0, 1));
             put(kPropEasterBasket, place + Vector3(0.2f, 0, -1));
         } },
    };
    // Bound once and read after every photo, so it relies on the manager to refill the same
    // object.
    const Findings& seen = GlobalGameObjects::ScreenshotManager()->findings();
    const Vector3 middle = { 0, 0, 3 };
    Vector3 beside = middle;                                    // its middle is just outside
    // Goes to the right in steps of 0.1 until the point leaves the picture at this depth, then 0.6
    // further. The middle of the thing thus lies between 0.6 and 0.7 past the edge, whatever the
    // screen's width.
    while (Camera::Game()->WorldToScreen(beside).x < static_cast<float>(Screen::Width()))
        beside.x += 0.1f;
    beside.x += 0.6f;
    ObjectPool::GetInstance().PoolAllObjects();                 // whatever stands there at the start
    // Each arrangement is made twice, first in the middle and then beside the picture, where its
    // count must be 0. Emptying the pool afterwards keeps the things of one round out of the next.
    for (const auto& c : cases)
        for (const bool isInPicture : { true, false })
        {
            c.arrange(isInPicture ? middle : beside);
            player.Frames(2);
            TakePhoto();
            EXPECT_EQ(seen.*c.found, isInPicture ? c.count : 0) << c.what;
            CloseDialog();
            ObjectPool::GetInstance().PoolAllObjects();
        }
}

TEST_F(PhotosTest, AreLookedAtKeptAndLeft)
{
    const std::string album = player.dataFolder() + "/Album";
    // Has to come before the first save, so that the photos land in the folder that is counted
    // below.
    Settings::Override("host.pictures", album);
    const auto countPhotos = [&] {
        // The iterator throws if the folder doesn't exist, so the first count comes after a save.
        // Subfolders are searched, too.
        const std::filesystem::recursive_directory_iterator files(album, std::filesystem::directory_options::skip_permission_denied);
        return std::ranges::count_if(files, [](const auto& file) { return file.path().extension() == ".jpg"; });
    };
    // Kept as a point, because the button slides away: the second tap has to hit the same place,
    // and at the end the button must be back there.
    const Vector2 place = player.PlaceOf(Button());
    player.Tap(place);
    player.Tap(place);                                          // one photo all the same
    EXPECT_EQ(Time::Scale(), 0);
    // IsDialogOpen is asked first, so that the current popup is only used once there is one. The
    // dialog must also be ready for input, or the taps below could come too early.
    ASSERT_TRUE(player.WaitUntil([] { return IsDialogOpen() && PopupQueue::GetCurrentPopup()->CanProcessInputs(); }, 3));
    player.Wait(1);
    EXPECT_GT(player.PlaceOf(Button()).x, Screen::Width()) << "the button gives way";

    const Vector2 small = SizeOf("Photo");
    player.Tap(Scenes::Named("Photo"));
    player.Wait(0.5f);
    EXPECT_GT(SizeOf("Photo").x, 2 * small.x);
    // Back leaves the enlarged view alone; the dialog itself stays open.
    player.Back();
    player.Wait(0.5f);
    EXPECT_NEAR(SizeOf("Photo").x, small.x, 0.01f);
    ASSERT_TRUE(IsDialogOpen());

    Press("SaveButton");
    EXPECT_EQ(countPhotos(), 1);
    EXPECT_EQ(Scenes::Named("SaveButton")->Get<SpriteRenderer>()->sprite()->name(), "screenshotSaveSuccessfulButton");
    // Looking at the photo enlarged in between must not make the dialog forget that it was saved:
    // the second press writes no second file.
    Press("ZoomButton");
    player.Tap(Scenes::Named("Photo"));
    player.Wait(0.5f);
    Press("SaveButton");
    EXPECT_EQ(countPhotos(), 1) << "once is enough";

    Press("CloseButton");
    player.Wait(1);
    EXPECT_FALSE(IsDialogOpen());
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_NEAR(player.PlaceOf(Button()).x, place.x, 1);
    // The button is not just back in its place, it also takes photos again.
    TakePhoto();
    CloseDialog();
}

TEST_F(PhotosTest, PlainOnesAreNumbered)
{
    // Numbers start at 001, so this expects a folder without earlier meadow pictures. The second
    // picture takes the next number and doesn't overwrite the first.
    const std::string folder = kzutil::Framework::GetExternalStorageDirectory() + "/Kelzaro/Pellmoor2/";
    ScreenshotManager& photos = *GlobalGameObjects::ScreenshotManager();
    Bytes plain;
    Bytes withLogo;
    photos.TakeScreenshotSimple(320, 180, "meadow", false);
    photos.TakeScreenshotSimple(320, 180, "meadow", true);
    ASSERT_TRUE(Files::Read(folder + "meadow-001.png", plain) && Files::Read(folder + "meadow-002.png", withLogo));
    // The calls differ in their last argument alone, so the logo has to show in the bytes.
    EXPECT_NE(plain, withLogo);
    EXPECT_FALSE(IsDialogOpen());
}

TEST_F(PhotosTest, CountForChallengesOneByOne)
{
    ObjectPool::GetInstance().PoolAllObjects();
    const std::shared_ptr<Challenge> portrait = Accept("ChallengePhotoCountSheep");
    ASSERT_EQ(portrait->targetAmount, 4);
    // If photos were added up, 3 + 1 would reach the target of 4 with the second one. Instead the
    // amount goes 3, 1, 4.
    for (const int sheep : { 3, 1, 4 })                         // each photo counts anew
    {
        // They stand 1.5 apart from x = -2 on: four are at -2, -0.5, 1 and 2.5.
        for (int i = 0; i < sheep; ++i)
            NewSheep({ 1.5f * static_cast<float>(i) - 2, 0, 3 });
        TakePhoto();
        EXPECT_EQ(portrait->currentAmount, sheep);
        CloseDialog();
        // Else the next photo would show these sheep, too.
        for (const FlockSheep* one : Flock())
            ObjectPool::GetInstance().TryToPoolObject(one->object(), true);
    }
    EXPECT_TRUE(portrait->IsSolved());

    const std::shared_ptr<Challenge> sharing = Accept("ChallengePhotoShare");
    TakePhoto();
    // The photo alone isn't enough; it has to be shared from the dialog.
    EXPECT_FALSE(sharing->IsSolved());
    Press("ShareButton");
    EXPECT_TRUE(sharing->IsSolved());
    CloseDialog();
}

TEST_F(PhotosTest, CatchTheGhostOnlyAtNight)
{
    const std::shared_ptr<Challenge> hunt = Accept("ChallengeAdventureFindGhost");
    // It has no renderer: its layer, a collider and the tutorial name are what there is to
    // recognise it by.
    SceneObject* ghost = SceneObject::Create("Ghost");
    ghost->setLayer(Layers::Number("RaycastOnly"));
    ghost->transform()->setPosition({ 0, 1, 6 });
    ghost->Add<BoxCollider>();
    ghost->Add<TutorialObject>()->setTutorialName("Ghost");
    // Day has to come first: once the hunt is solved, a photo by day could no longer show that it
    // finds nothing. A time value of 0.5 is day here, and 0 is night.
    for (const bool night : { false, true })
    {
        GlobalGameObjects::DayController()->setTimeValue(night ? 0 : 0.5f);
        player.Frames(2);
        TakePhoto();
        EXPECT_EQ(hunt->IsSolved(), night);
        CloseDialog();
    }
}

TEST(PhotosWithLessons, BeginWithTheirLessonAndStay)
{
    Player player({ .lessons = true });
    // The button counts as there when its x is left of the screen's right edge, so asking before
    // it has finished sliding would give a wrong answer.
    const auto isButtonThere = [&] {
        player.Wait(2);                                         // it slides
        return player.PlaceOf(GlobalGameObjects::ScreenshotDisplay()->GetButton()).x < static_cast<float>(Screen::Width());
    };
    ASSERT_TRUE(player.StartPlaying());
    EXPECT_FALSE(isButtonThere());
    // The lesson brings the button in. Its class is just a template argument here, so the
    // declaration at the top is enough.
    TutorialSystem::ShowTutorial<TutorialPhotoButton>();
    EXPECT_TRUE(isButtonThere());
    // The lesson isn't shown again after this, so the button can only be there because the game
    // remembered it.
    player.Restart();
    ASSERT_TRUE(player.StartPlaying());
    EXPECT_TRUE(isButtonThere());
    // Takes whatever was reported on the way: both starts have to pass without a problem.
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}
