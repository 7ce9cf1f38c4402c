// Friends ask each other for resources. Switched on by "services.gifts".
#include "Engine/Core/Scenes.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Social/RequestManager.h"
#include "Scripts/Social/RequestPositionHandler.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"
#include "Tests/Play/Player.h"

class PopupGoogleGiftOverview;
class PopupMissingResources;
class PopupResourceShop;
class PopupSocialRequest;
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
        Player player({ .dataFolder = folder + name + "/", .window = getenv("PICTURES") != nullptr,
            .settings = { { "services.gifts", gifts }, { "host.dialog", "1" }, { "host.signIn", "auto" }, { "host.player", name }, { "host.friends.folder", folder + "friends" } } });
        ASSERT_TRUE(player.StartPlaying());
        player.Wait(2);
        play(player);
        EXPECT_EQ(player.TakeProblems(), std::vector<std::string>()) << name;
        player.Restart();                                       // the pasture is saved
    }
    std::string gifts = "true";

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
    static void Wish(Player& player, const char* resource, int amount)
    {
        auto shop = std::make_shared<PopupQueue::PopupResourceShopParameters>();
        shop->Resource = Resource::Wool;
        PopupQueue::CreatePopup<PopupResourceShop>(shop);
        player.Wait(1);
        player.Tap(Scenes::Named("GiftModule")->Find("Root"));
        player.Wait(1.5f);
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupSocialRequest>());
        Tap(player, "ButtonYes");
        EXPECT_TRUE(PopupQueue::PopupCurrentlyActive<PopupSocialRequest>()) << "nothing is chosen yet";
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
    Visit("Ben", [&](Player&) { EXPECT_FALSE(RequestPositionHandler::IsVisible()); });
    Visit("Ann", [&](Player& player) {
        Wish(player, "Wool", 3);
        EXPECT_FALSE(RequestPositionHandler::IsVisible()) << "her own wish";
    });
    Visit("Ben", [&](Player& player) {
        EXPECT_TRUE(RequestPositionHandler::IsVisible());
        const int before = Amount(Resource::Wool);
        Tap(player, "RequestDisplay");
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupGoogleGiftOverview>());
        Tap(player, "ButtonAccept");
        EXPECT_EQ(Amount(Resource::Wool), before - 3);
        EXPECT_FALSE(RequestPositionHandler::IsVisible());
        player.Back();
        player.Wait(1);
        EXPECT_FALSE(PopupQueue::GetCurrentPopup());
    });
    Visit("Ann", [&](Player& player) {
        const int before = Amount(Resource::Wool);
        Tap(player, "RequestDisplay");
        Tap(player, "ButtonAccept");
        EXPECT_EQ(Amount(Resource::Wool), before + 3);
    });
    Visit("Ann", [&](Player&) { EXPECT_FALSE(RequestPositionHandler::IsVisible()); });
}

TEST_F(GiftsTest, GemsHelpOutWhereResourcesLack)
{
    Visit("Ben", [&](Player&) {});
    Visit("Ann", [&](Player& player) { Wish(player, "Wood", 8); });
    Visit("Ben", [&](Player& player) {
        const int wood = Amount(Resource::Wood);
        const int gems = Amount(Resource::Gem);
        ASSERT_LT(wood, 8);
        Tap(player, "RequestDisplay");
        Tap(player, "ButtonAccept");
        player.Wait(1);
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupMissingResources>());
        Tap(player, "ButtonNo");
        player.Wait(1);
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupGoogleGiftOverview>()) << "it comes back";
        Tap(player, "ButtonAccept");
        player.Wait(1);
        Tap(player, "ButtonYes");
        EXPECT_EQ(Amount(Resource::Wood), 0);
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
        player.Restart();
        EXPECT_FALSE(GlobalGameObjects::ResourceManager());
        RequestManager::AcceptRequest(wish, RequestManager::Costs(), 5);
        for (int i = 0; i < 2; ++i)
            RequestManager().OnFailedToAcceptRequest("", wish);
        ASSERT_TRUE(player.StartPlaying());
        player.Wait(2);
        EXPECT_EQ(Amount(Resource::Gem), gems + 5);
    });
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
        Tap(player, "ButtonYes");
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<RequestPanel>()) << "nothing is chosen yet";
        const SceneObject* slider = Scenes::Named("Wool")->Find("Slider");
        player.Drag(player.PlaceOf(slider), player.PlaceOf(slider) - Vector2(90, 0));
        player.Wait(0.5f);
        Picture(player, "wool");
        Tap(player, "ButtonYes");
        EXPECT_FALSE(PopupQueue::GetCurrentPopup());
    });
    int wool = 0;
    Visit("Ben", [&](Player& player) {
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<ReceivedRequestPanel>());
        Picture(player, "received");
        player.Back();
        player.Wait(1);
        EXPECT_FALSE(PopupQueue::GetCurrentPopup()) << "another time";
        wool = Amount(Resource::Wool);
    });
    Visit("Ben", [&](Player& player) {
        Tap(player, "ButtonYes");
        EXPECT_FALSE(PopupQueue::GetCurrentPopup());
        EXPECT_LT(Amount(Resource::Wool), wool);
    });
    Visit("Ben", [&](Player&) { EXPECT_FALSE(PopupQueue::GetCurrentPopup()) << "it's done"; });
}

TEST_F(GiftsTest, DialogsOfTheSystemDoToo)
{
    Visit("Ben", [&](Player&) {});
    Visit("Ann", [&](Player& player) { Wish(player, "Petal", 2); });
    gifts = "dialogs";
    Visit("Ben", [&](Player&) { EXPECT_EQ(Amount(Resource::Petal), 3); });
}
