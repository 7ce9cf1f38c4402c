// What the book of adventures shows, and how it grows.
#include "Engine/Animation/Animator.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/TextOnlyMessage.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Tests/Play/LivingPasture.h"

// The helpers find the dialog by the names of its objects in the scene, so they work on whichever
// page is open at that moment. Nothing is kept between calls, which lets a test restart the game
// and go on using them.
class AdventureBookTest : public LivingPastureTest
{
protected:
    static AdventureDisplay& Book() { return *GlobalGameObjects::AdventureDisplay(); }
    static bool IsOpen() { return Scenes::Named("Popup_Adventure") != nullptr; }
    bool WaitForDialog()
    {
        // Being in the scene isn't enough: until the popup takes input, a tap would be lost.
        return player.WaitUntil([] { return IsOpen() && PopupQueue::GetCurrentPopup() && PopupQueue::GetCurrentPopup()->CanProcessInputs(); }, 5);
    }
    bool Press(const char* button)
    {
        // The button is looked up only once the dialog is ready. The comma taps first and then
        // waits for the closing; false means that the dialog didn't come or didn't go within its
        // five seconds.
        return WaitForDialog() && (player.Tap(Scenes::Named(button)), player.WaitUntil([] { return !IsOpen(); }, 5));
    }
    // Only for an open dialog, as the number is part of it.
    static std::string Page() { return Scenes::Named("NumberCarrier")->InChildren<TextBox>()->text(); }
};

TEST_F(AdventureBookTest, IsLeafedThroughInACircle)
{
    Book().ShowBook();
    Book().setAdventurePicturesFound(2);
    player.Wait(1);
    ChallengeController& challenges = *GlobalGameObjects::ChallengeController();
    bool accepted = false;
    ASSERT_TRUE(challenges.StartChallenge(ClassInfo::Find<Challenge>("ChallengeAdventureMapParrot"), nullptr, [&] { accepted = true; }));
    ASSERT_TRUE(WaitForDialog());
    EXPECT_FALSE(Scenes::Named("ButtonLeftArrow")) << "a new task stands alone";
    ASSERT_TRUE(Press("ButtonConfirm"));
    player.Wait(1);                                         // the button comes back
    EXPECT_TRUE(accepted);

    player.Tap(Book().GetBook());
    ASSERT_TRUE(WaitForDialog());
    // The number is noted on opening and after each arrow. From page 3, right leads to 1, 2 and 3
    // again, then left to 2: "31232".
    std::string pages = Page();
    for (const char* arrow : { "ButtonRightArrow", "ButtonRightArrow", "ButtonRightArrow", "ButtonLeftArrow" })
    {
        player.Tap(Scenes::Named(arrow));
        player.Wait(0.3f);
        pages += Page();
    }
    EXPECT_EQ(pages, "31232");
    EXPECT_TRUE(Press("ButtonConfirm"));

    // A new picture opens the book by itself at its page and, like a new task, without arrows.
    Book().UnlockAdventurePicture(3);
    ASSERT_TRUE(WaitForDialog());
    EXPECT_EQ(Page(), "3");
    EXPECT_FALSE(Scenes::Named("ButtonLeftArrow"));
    EXPECT_TRUE(Press("ButtonConfirm"));
}

TEST_F(AdventureBookTest, WithoutAPageItShowsItsTongue)
{
    Book().ShowBook();
    player.Wait(1);
    player.Tap(Book().GetBook());
    const auto& animator = *Book().GetBook()->Get<Animator>();
    // The tongue is out only for a moment, so the animation is polled instead of being looked at
    // once after a wait.
    EXPECT_TRUE(player.WaitUntil([&] { return animator.Current().name == "tongue"; }, 0.5f));
    EXPECT_FALSE(IsOpen());
}

TEST_F(AdventureBookTest, StandsBesideTheBarInALoadedGameToo)
{
    Book().ShowBook();
    player.Wait(1);
    // Kept as a value, since the book is fetched anew from the restarted game.
    const Vector3 place = Book().GetBook()->transform()->position();
    player.Restart();
    WaitForPasture();
    player.Wait(2);
    const Vector3 now = Book().GetBook()->transform()->position();
    EXPECT_NEAR(now.x, place.x, 0.01f);
    EXPECT_NEAR(now.y, place.y, 0.01f);
}

// The others join the newest piece, and all fly into the book. Whatever else is new is told afterwards.
TEST_F(AdventureBookTest, PiecesOfTheMapFlyIntoIt)
{
    Book().ShowBook();
    using enum ObjectPool::ObjectType;
    for (const int found : { 1, 3 })
    {
        // Set before the piece is spawned, which shows the pieces found so far.
        Book().setMapPiecesFound(found);
        const SceneObject* piece = ObjectPool::Spawn(kPropMapPiece, Vector3(1, 1, 4));
        // Each piece of the map is a child, and those not to be seen are inactive.
        const auto seen = [&] {
            int count = 0;
            for (int i = 0; i < piece->childCount(); ++i)
                count += piece->Child(i)->active();
            return count;
        };
        // Only the newest at first. After 1.9 seconds all found ones are there: still 1 in the
        // first round, 3 in the second.
        EXPECT_EQ(seen(), 1);
        const Ref<TextOnlyMessage> news = GlobalGameObjects::MessageSystem()->ShowMessage<TextOnlyMessage>("News");
        player.Wait(1.9f);
        EXPECT_EQ(seen(), found);
        // The news was asked for during the flight and has to wait until it is over.
        EXPECT_FALSE(news->object()->active());
        // Parked means back in the pool, from where the next round spawns its piece.
        EXPECT_TRUE(player.WaitUntil([&] { return piece->isParked(); }, 1.6f));
        player.Wait(1);
        // Closes one popup after another, with a second for the next in the queue to appear.
        while (PopupQueue::GetCurrentPopup())               // for whoever has sheared for the last one, a picture comes with it
        {
            player.Back();
            player.Wait(1);
        }
        // The Ref turns empty once the message is gone, which happens only after it had its turn.
        EXPECT_TRUE(player.WaitUntil([&] { return !news; }, 8)) << "it was told";
    }
}

// On a screen of 4:3 there's no room for both.
TEST(AdventureBookOnSmallScreensTest, TheShopMakesRoomWhenTheBookSpeaks)
{
    // A player of its own instead of the fixture's, because the width is chosen when the player is
    // made.
    Player player({ .width = 960, .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    TutorialSystem::SkipTutorial();
    const AdventureDisplay& book = *GlobalGameObjects::AdventureDisplay();
    GlobalGameObjects::AdventureDisplay()->ShowBook();

    // Another dialog had sent it away, and the book speaks right after that.
    GlobalGameObjects::ShopHud()->OpenShop();
    player.Wait(1);
    GlobalGameObjects::AdventureDisplay()->UnlockAdventurePicture(1);
    player.Wait(1);
    // Asked for while the picture's dialog is still open. Back closes that dialog, and then the
    // shop and the speech bubble could both take the free room.
    GlobalGameObjects::TutorialDisplay()->ShowSpeechBubbleBook(book.GetBook(), "T_ADVENTURE_BOOK_01", {}, {});
    player.Back();
    player.Wait(1);
    ASSERT_TRUE(Scenes::Named("Popup_Speechbubble"));
    EXPECT_FALSE(GlobalGameObjects::ShopHud()->IsShopOnScreen());
    // Only the height is compared: the book must have come all the way in.
    EXPECT_NEAR(book.GetBook()->transform()->position().y, book.GetPositionVisible().y, 0.01f);
}
