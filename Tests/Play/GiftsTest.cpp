// Friends ask each other for resources. Switched on by "services.gifts".
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Engine/Text/TextBox.h"
#include "Host/LocalFriends.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/MessageSystem/ImportantMessageTypes/ImportantMessageGems.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/Social/RequestManager.h"
#include "Scripts/Social/RequestPositionHandler.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "SocialGamingManager/SocialGamingManager.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"
#include "Tests/Play/Player.h"

// Plays out how two friends, Ann and Ben, wish for resources and give them. Each Visit is a whole
// session of one of them, with a data folder of their own and a friends folder that both share;
// through it wishes and gifts get from one visit to the next, so the order of the visits is the
// story of a test. Within a visit, Wish and Tap work the popups, and Amount reads what the player
// holds. The popups are only declared, as they serve just as template arguments.
class PopupGoogleGiftOverview;
class PopupMissingResources;
class PopupOKText;
class PopupResourceShop;
class PopupSocialRequest;
class PopupYesNoText;
class ReceivedRequestPanel;
class RequestPanel;

namespace
{
class GiftsTest : public TemporaryFolder
{
protected:
    // Comes to the pasture, does something there and leaves again.
    void Visit(const std::string& name, const std::function<void(Player&)>& play)
    {
        Config::SetCloudStoragePopupShown(true);                // who has signed in is asked about the cloud first
        // The settings are read here, so a test that changes gifts or signIn does it before the
        // visit. The same name finds the same pasture again within one test. A window opens only
        // if pictures are wanted.
        Player player({ .dataFolder = folder + name + "/", .window = getenv("PICTURES") != nullptr,
            .settings = { { "services.gifts", gifts }, { "host.dialog", "1" }, { "host.signIn", signIn }, { "host.player", name }, { "host.friends.folder", folder + "friends" } } });
        // A failed assertion leaves only the function it stands in. The test goes on with its next
        // visit, and after a failure within play the lines below it still run.
        ASSERT_TRUE(player.StartPlaying());
        player.Wait(2);
        play(player);
        EXPECT_EQ(player.TakeProblems(), std::vector<std::string>()) << name;
        player.Restart();                                       // the pasture is saved
    }
    // With "true" wishes wait behind a button and are answered in an overview. "panels" asks by
    // itself once the pasture has started, and "dialogs" asks in the system's own way.
    std::string gifts = "true";
    // With "manual" nobody is signed in until the player says yes to it.
    std::string signIn = "auto";

    static int Amount(Resource resource) { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(resource); }
    static void Tap(Player& player, const char* name)
    {
        const SceneObject* object = Scenes::Named(name);
        ASSERT_TRUE(object) << name;
        player.Tap(object);
        player.Wait(1);
    }
    static void Picture(Player& player, const char* name)
    {
        if (const char* pictures = getenv("PICTURES"))
            player.SavePicture(std::string(pictures) + "/" + name + ".png");
    }
    // The service greets whoever has signed in, where there is a window for it.
    static void CloseGreeting(Player& player)
    {
        // Without a window no greeting appears, and going back would hit the game itself instead.
        if (getenv("PICTURES"))
            player.Back();
        player.Wait(0.5f);
    }
    static void Wish(Player& player, const char* resource, int amount)
    {
        auto shop = std::make_shared<PopupQueue::PopupResourceShopParameters>();
        // This is only the way in: the shop is opened for wool whatever is wished for. The
        // resource is chosen later, by the name of its row in the popup for requests.
        shop->Resource = Resource::Wool;
        PopupQueue::CreatePopup<PopupResourceShop>(shop);
        player.Wait(1);
        Picture(player, "shop");
        player.Tap(Scenes::Named("GiftModule")->Find("Root/Button"));
        player.Wait(1.5f);
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupSocialRequest>());
        Tap(player, "ButtonYes");
        EXPECT_TRUE(PopupQueue::PopupCurrentlyActive<PopupSocialRequest>()) << "nothing is chosen yet";
        // Each tap adds one, and the pause keeps the taps apart.
        for (int i = 0; i < amount; ++i)
        {
            player.Tap(Scenes::Named(resource)->Find("increase"));
            player.Wait(0.3f);
        }
        Tap(player, "ButtonYes");
        EXPECT_FALSE(PopupQueue::GetCurrentPopup());
    }
};
}

TEST_F(GiftsTest, AWishIsPaidByAFriend)
{
    // Ben has to have been there once, or Ann would have nobody to ask, as in
    // AWishThatReachesNobodySaysWhatIsMissing.
    Visit("Ben", [&](Player&) { EXPECT_FALSE(RequestPositionHandler::IsVisible()); });
    Visit("Ann", [&](Player& player) {
        Wish(player, "Wool", 2);
        // A second wish must not replace the first: Ben is to pay 2 + 1.
        Wish(player, "Wool", 1);
        EXPECT_FALSE(RequestPositionHandler::IsVisible()) << "her own wishes";
    });
    Visit("Ben", [&](Player& player) {
        EXPECT_TRUE(RequestPositionHandler::IsVisible());
        const int before = Amount(Resource::Wool);
        Tap(player, "RequestDisplay");
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupGoogleGiftOverview>());
        const int pad = ScriptedInput::AttachPad("a pad");              // it begins where he says yes, and goes on there
        // Three presses at most, enough for the one that wakes the pad and one for each of the two
        // wishes. The loop ends as soon as 3 wool are gone.
        for (int i = 0; i < 3 && Amount(Resource::Wool) > before - 3; ++i)      // the first press only wakes it
            for (const float pressed : { 1.f, 0.f })
            {
                // Each press is a 1 followed by a 0; without the release the next one would be no
                // new press.
                ScriptedInput::SetPad(pad, PadControl::kAction1, pressed);
                player.Wait(0.5f);
            }
        EXPECT_EQ(Amount(Resource::Wool), before - 3);
        EXPECT_FALSE(RequestPositionHandler::IsVisible());
        player.Back();
        player.Wait(1);
        EXPECT_FALSE(PopupQueue::GetCurrentPopup());
    });
    Visit("Ann", [&](Player& player) {
        const int before = Amount(Resource::Wool);
        Tap(player, "RequestDisplay");
        // What Ben gave doesn't arrive by itself. It lies in this list, and Ann gets it only by
        // accepting the entries.
        const SceneObject* list = Scenes::Named("ElementRoot");
        for (int i = 0; i < list->childCount(); ++i)
            player.Tap(list->Child(i)->Find("ButtonAccept"));
        player.Wait(1);
        EXPECT_EQ(Amount(Resource::Wool), before + 3);
    });
    // Gifts that were taken must not be offered again at the next start.
    Visit("Ann", [&](Player&) { EXPECT_FALSE(RequestPositionHandler::IsVisible()); });
}

TEST_F(GiftsTest, GemsHelpOutWhereResourcesLack)
{
    Visit("Ben", [&](Player&) {});
    Visit("Ann", [&](Player& player) { Wish(player, "Wood", 8); });
    Visit("Ben", [&](Player& player) {
        const int wood = Amount(Resource::Wood);
        const int gems = Amount(Resource::Gem);
        // With 8 wood or more nothing would lack, and the popup this test is about wouldn't come.
        ASSERT_LT(wood, 8);
        Tap(player, "RequestDisplay");
        Tap(player, "ButtonAccept");
        player.Wait(1);
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupMissingResources>());
        // To decline must spend nothing and leave the wish open, so that it can be accepted again
        // below.
        Tap(player, "ButtonNo");
        player.Wait(1);
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupGoogleGiftOverview>()) << "it comes back";
        Tap(player, "ButtonAccept");
        player.Wait(1);
        Tap(player, "ButtonYes");
        EXPECT_EQ(Amount(Resource::Wood), 0);
        // One gem stands for each missing piece: with 5 wood, 3 gems are paid and the wood goes
        // down to 0.
        EXPECT_EQ(Amount(Resource::Gem), gems - (8 - wood));
    });
}

TEST_F(GiftsTest, GemsComeBackWhenTheServiceRefusesTooLate)
{
    int gems = 0;
    Visit("Ben", [&](Player& player) {
        gems = Amount(Resource::Gem);
        auto wish = std::make_shared<kzutil::SocialGaming::Request>();
        wish->RequestIdentifier = "a wish";
        wish->Type = kzutil::SocialGaming::RequestType::WISH;
        // After this no pasture is running, and with it no ResourceManager that could take the
        // gems back at once.
        player.Restart();
        EXPECT_FALSE(GlobalGameObjects::ResourceManager());
        RequestManager::AcceptRequest(wish, RequestManager::Costs(), 5);
        // The refusal comes twice for the same wish, but may be made good only once.
        for (int i = 0; i < 2; ++i)
            RequestManager().OnFailedToAcceptRequest("", wish);
        ASSERT_TRUE(player.StartPlaying());
        player.Wait(2);
        // The refund is kept until a pasture runs again. Nothing was taken before, as the wish was
        // accepted without a pasture, so the 5 gems come on top of the old amount.
        EXPECT_EQ(Amount(Resource::Gem), gems + 5);
    });
    // Once paid out, the refund must be forgotten, or each start would bring 5 more.
    Visit("Ben", [&](Player&) { EXPECT_EQ(Amount(Resource::Gem), gems + 5) << "once"; });
}

TEST_F(GiftsTest, PanelsAskAtOnce)
{
    gifts = "panels";
    Visit("Ben", [&](Player&) {});
    Visit("Ann", [&](Player& player) {
        RequestManager::ShowResourcePopup(std::make_shared<PopupQueue::PopupSocialRequestParameters>());
        player.Wait(1);
        Picture(player, "wish");
        // The button is grey when its material has no saturation. A material without this property
        // gives 1 and so counts as coloured.
        const auto isGrey = [] { return Scenes::Named("ButtonYes")->Get<SpriteRenderer>()->material()->GetFloat(Shader::Property("_Saturation"), 1) == 0; };
        EXPECT_TRUE(isGrey());
        Tap(player, "ButtonYes");
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<RequestPanel>()) << "nothing is chosen yet";
        const SceneObject* slider = Scenes::Named("Wool")->Find("Slider");
        // Pulling the slider to the left chooses an amount. How much it is doesn't matter here,
        // only that it is no longer nothing.
        player.Drag(player.PlaceOf(slider), player.PlaceOf(slider) - Vector2(90, 0));
        player.Wait(0.5f);
        Picture(player, "wool");
        EXPECT_FALSE(isGrey());
        Tap(player, "ButtonYes");
        EXPECT_FALSE(PopupQueue::GetCurrentPopup());
    });
    // Kept outside the visits, because Ben's wool from one session is compared with that of the
    // next.
    int wool = 0;
    Visit("Ben", [&](Player& player) {
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<ReceivedRequestPanel>());
        Picture(player, "received");
        // Going back is no answer: the wish stays open, and the next visit asks again.
        player.Back();
        player.Wait(1);
        EXPECT_FALSE(PopupQueue::GetCurrentPopup()) << "another time";
        wool = Amount(Resource::Wool);
    });
    Visit("Ben", [&](Player& player) {
        Tap(player, "ButtonYes");
        EXPECT_FALSE(PopupQueue::GetCurrentPopup());
        // The amount came from a dragged slider, so the test asks only for less wool than before.
        EXPECT_LT(Amount(Resource::Wool), wool);
    });
    Visit("Ben", [&](Player&) { EXPECT_FALSE(PopupQueue::GetCurrentPopup()) << "it's done"; });
}

TEST_F(GiftsTest, DialogsOfTheSystemDoToo)
{
    Visit("Ben", [&](Player&) {});
    Visit("Ann", [&](Player& player) { Wish(player, "Petal", 2); });
    // Changed between the visits: Ann still wishes in the game's popup, and only Ben is asked by a
    // dialog.
    gifts = "dialogs";
    // Ben taps nothing here. The 2 petals have gone while the visit started, and 3 are left.
    Visit("Ben", [&](Player&) { EXPECT_EQ(Amount(Resource::Petal), 3); });
}

// Ben is at play while Ann wishes for something, and while she thanks him.
TEST_F(GiftsTest, FriendsHearOfEachOtherWhileTheyPlay)
{
    Visit("Ann", [&](Player&) {});
    Visit("Ben", [&](Player& player) {
        // Only one player runs at a time, so Ann's side is written straight into the friends
        // folder, in her name.
        ASSERT_TRUE(LocalFriends::Send("Ann", LocalFriends::kWish, Request(0, 2, 0, 0).Bytes()));
        EXPECT_TRUE(player.WaitUntil([] { return RequestPositionHandler::IsVisible(); }, 5));
        Wish(player, "Wood", 1);
        EXPECT_TRUE(player.WaitUntil([] {
            const auto* message = Scenes::First<ImportantMessageGems>();
            return message && message->text == "Ann";
        }, 5)) << "who was asked";
        const std::vector<LocalFriends::Letter> letters = LocalFriends::ReadAll("Ann");
        // Finds Ben's wish among Ann's letters by its sender. Its id is needed to accept it for
        // her.
        const auto wish = std::ranges::find(letters, "Ben", &LocalFriends::Letter::sender);
        ASSERT_NE(wish, letters.end());
        const int before = Amount(Resource::Wood);
        ASSERT_TRUE(LocalFriends::Accept("Ann", wish->id));
        player.Wait(2);
        Tap(player, "RequestDisplay");
        const SceneObject* list = Scenes::Named("ElementRoot");
        // Two entries: Ann's wish, which is still unanswered, and after it her gift for his own
        // wish. Only the second brings him wood.
        ASSERT_EQ(list->childCount(), 2);
        player.Tap(list->Child(1)->Find("ButtonAccept"));
        player.Wait(1);
        EXPECT_EQ(Amount(Resource::Wood), before + 1);
    });
}

TEST_F(GiftsTest, AWishThatReachesNobodySaysWhatIsMissing)
{
    signIn = "manual";
    Visit("Ann", [&](Player& player) {
        RequestManager::ShowResourcePopup(std::make_shared<PopupQueue::PopupSocialRequestParameters>());
        player.Wait(1);
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupYesNoText>()) << "she isn't signed in";
        Picture(player, "signin");
        // The last text box is looked at; a "T_" in it would be the key of a text instead of the
        // text.
        EXPECT_EQ(Scenes::Named("PopupRoot")->AllInChildren<TextBox>().back()->text().find("T_"), std::string::npos) << "a text without words";
        Tap(player, "ButtonYes");
        player.Wait(2);
        CloseGreeting(player);
        Picture(player, "signedin");
        // Signing in leads on to the wish that she began, without her asking for it again.
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupSocialRequest>()) << "and now she is";
        player.Tap(Scenes::Named("Wool")->Find("increase"));
        player.Wait(0.5f);
        Tap(player, "ButtonYes");
        player.Wait(1);
        // Ann is the only one who has ever used this test's friends folder.
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupOKText>()) << "there's nobody to ask";
        Picture(player, "nobody");
        Tap(player, "ButtonYes");
    });
}

TEST_F(GiftsTest, SigningInAgainAsksOnceAboutEachWish)
{
    gifts = "panels";
    Visit("Ann", [&](Player&) {});
    Visit("Ben", [&](Player& player) {
        ASSERT_TRUE(LocalFriends::Send("Ann", LocalFriends::kWish, Request(0, 1, 0, 0).Bytes()));
        // The same content twice on purpose: they are two wishes, and both have to be asked about.
        ASSERT_TRUE(LocalFriends::Send("Ann", LocalFriends::kWish, Request(0, 1, 0, 0).Bytes()));
        auto* service = kzutil::SocialGamingManager::Instance();
        // Each time Ben signs in, both wishes are found again. Without a check for known ones,
        // four panels would wait instead of two.
        for (int i = 0; i < 2; ++i)
        {
            service->Logout();
            service->Login();
            player.Wait(1.5f);
            CloseGreeting(player);
        }
        for (int i = 0; i < 2; ++i)
        {
            ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<ReceivedRequestPanel>()) << i;
            Tap(player, "ButtonNo");
            player.Wait(1);
        }
        EXPECT_FALSE(PopupQueue::GetCurrentPopup()) << "each was answered";
    });
}
