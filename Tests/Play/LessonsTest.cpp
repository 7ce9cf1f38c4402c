// A new game as somebody plays it who does what the game says: answers its dialogs, taps where its arrows point, and
// tries what its boards explain. The diary tells how far that leads.

#include "Engine/Core/ClassInfo.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenshotDisplay.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/CollectableInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Shop/ShopHud/CategoryTab.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Play/Player.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <functional>
#include <gtest/gtest.h>
#include <map>
#include <string>
#include <utility>

using enum ObjectPool::ObjectType;

namespace
{
class Pupil
{
public:
    explicit Pupil(Player& player) : mPlayer(player) {}

    // False: it took too long.
    template <class T> bool Learn(int minutes)
    {
        const Date end = Date::Now().AddSeconds(minutes * 60);
        while (!TutorialSystem::IsTutorialFinished<T>())
        {
            if (Date::Now() > end)
                return false;
            Step();
        }
        return true;
    }

private:
    void Write(const std::string& entry)
    {
        if (entry == mLastEntry)
            return;
        mLastEntry = entry;
        std::printf("%s  %s\n", Date::Now().Format("HH:mm:ss").c_str(), entry.c_str());
        std::fflush(stdout);
    }

    void Step()
    {
        if (GlobalGameObjects::PopupManager()->IsPopupOpen())
            AnswerDialog();
        else if (PlaceablePropInputHandler::currentlyPlaced())
            FinishPlacing();
        else if (!FollowArrow())
            DoExercises();
        mPlayer.Wait(0.5f);
    }

    // ---------------------------------------------------------------- what the game shows

    void AnswerDialog()
    {
        mPlayer.Wait(0.7f);                             // to read it
        const auto& asked = PopupQueue::currentlyOpenPopupParameters();
        const Popup* dialog = PopupQueue::GetCurrentPopup();
        if (!asked || !dialog)
            return;
        std::string text;
        if (const auto* bubble = dynamic_cast<const PopupQueue::PopupSpeechbubbleParameters*>(asked.get()))
            text = bubble->Description;
        if (const auto* board = dynamic_cast<const PopupQueue::PopupTutorialBoardParameters*>(asked.get()))
            text = board->Description;
        if (const auto* challenge = dynamic_cast<const PopupQueue::PopupGemChallengeParametersCommon*>(asked.get()))
            text = challenge->Description;
        Write(asked->PopupType->Name() + ": " + text);
        if (const SceneObject* bubble = Scenes::Named("Popup_Speechbubble"); bubble && bubble->activeInTree())
            return mPlayer.Tap(bubble->FindNamed("StretchBox"));
        for (const char* button : { "ButtonConfirm", "ButtonYes", "ButtonOK" })
            if (const SceneObject* found = Scenes::Named(button); found && found->activeInTree())
                return mPlayer.Tap(found);
        Write("  closes it");
        mPlayer.Back();
    }

    // Those that only want to be tapped. Others point at what an exercise is about.
    bool FollowArrow()
    {
        const bool isAsked = std::ranges::any_of(ClassInfo::List<Tutorial>(), [](ClassInfo one) {
            const Tutorial* lesson = TutorialSystem::GetTutorial(one);
            return lesson && lesson->GetState() == Tutorial::TutorialState::kStateHighlight;
        });
        if (!isAsked || std::exchange(mHasFollowed, !mHasFollowed))
            return false;                               // others may wait for an exercise
        for (const SpriteRenderer* part : TutorialSystem::GetTutorialDisplay()->object()->AllInChildren<SpriteRenderer>())
            if (part->object()->name() == "Arrow")
            {
                if (ShopHud* shop = GlobalGameObjects::ShopHud(); mPlayer.PlaceOf(part->object()).x < shop->GetCurrentWidth())
                    CloseShop();                        // which is in front of what it points at
                Write("taps the arrow: " + Caption(*part->object()));
                mPlayer.Tap(part->object());
                return true;
            }
        return false;
    }
    static std::string Caption(const SceneObject& arrow)
    {
        const TextBox* text = arrow.parent()->parent()->InChildren<TextBox>();
        return text ? text->text() : "";
    }

    // ---------------------------------------------------------------- what it asks for

    void DoExercises()
    {
        const std::map<std::string, std::function<void()>> exercises = {
            { "TutorialFeedSheep", [&] { CarryTo(Pointed("TutorialFeedSheep")); } },
            { "TutorialTurnSheep", [&] { mPlayer.Tap(Sheep()); mPlayer.Wait(2); } },
            { "TutorialThrowSheep", [&] { Throw(); } },
            { "TutorialRollSheep", [&] { PullTail(); } },
            { "TutorialPlay", [&] { PullTail(); CollectStars(); } },
            { "TutorialShop", [&] { Buy(ItemEnum::ItemBuySheep, Ground()); } },
            { "TutorialLongpressItem", [&] { PressItem(); } },
            { "TutorialMergeClouds", [&] { MergeClouds(); } },
            { "TutorialPuddlesSmall", [&] { MakeRain(3); } },
            { "TutorialPuddlesLarge", [&] { MakeRain(15); } },
            { "TutorialDrinkWater", [&] { CarryTo(TutorialSystem::GetTutorial<TutorialDrinkWater>()->GetTarget()); } },
            { "TutorialSplitClouds", [&] { SplitCloud(); } },
            { "TutorialWool", [&] { Buy(ItemEnum::ItemScissors, mPlayer.PlaceOf(Sheep())); } },
            { "TutorialHat", [&] { Buy(ItemEnum::ItemHatBasecap, mPlayer.PlaceOf(Sheep())); } },
            { "TutorialPhotoButton", [&] { mPlayer.Tap(GlobalGameObjects::ScreenshotDisplay()->GetButton()); } },
            { "TutorialPlantFlowers", [&] { Buy(ItemEnum::ItemFlowerSeedling, Ground()); } },
            { "TutorialFlower", [&] { CarryTo(TutorialSystem::GetTutorial<TutorialFlower>()->GetTarget()); } },
            { "TutorialPartnerMale", [&] { CarryTo(Pointed("TutorialPartnerMale")); } },
            { "TutorialPartnerFemale", [&] { CarryTo(Pointed("TutorialPartnerFemale")); } },
            { "TutorialHeart", [&] { BringCloudTo(TutorialSystem::GetTutorial<TutorialHeart>()->GetTarget()); } },
            { "TutorialIncreasePasture", [&] { TapOn(FirstInView(kPropIncreasePastureSign)); } },
            { "TutorialPickFlowers", [&] { TapOn(Pointed("TutorialPickFlowers")); } },
            { "TutorialTree", [&] { Buy(ItemEnum::ItemTreeSeedling, Ground()); } },
            { "TutorialCampfire", [&] { Buy(ItemEnum::ItemCampFire, Ground()); } },
        };
        for (const ClassInfo one : ClassInfo::List<Tutorial>())
        {
            const Tutorial* lesson = TutorialSystem::GetTutorial(one);
            if (!lesson || lesson->GetState() != Tutorial::TutorialState::kStateActive || GlobalGameObjects::PopupManager()->IsPopupOpen())
                continue;
            Write("practises " + one.name());
            if (const auto exercise = exercises.find(one.name()); exercise != exercises.end())
                exercise->second();
        }
        CollectStars();
        mPlayer.Wait(1);
    }

    static const SceneObject* Pointed(const char* lesson) { return TutorialSystem::GetTutorial(ClassInfo::Find<Tutorial>(lesson))->GetHighlightedObject(); }
    static Vector2 Ground() { return { 850, 130 }; }
    static bool IsInView(Vector2 place) { return place.x > 20 && place.x < 1260 && place.y > 20 && place.y < 700; }

    // The one nearest the middle.
    const SceneObject* Sheep() const
    {
        const SceneObject* nearest = nullptr;
        const auto distance = [&](const SceneObject* sheep) { return std::abs(mPlayer.PlaceOf(sheep).x - 640); };
        for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
            if (sheep && (!nearest || distance(sheep->object()) < distance(nearest)))
                nearest = sheep->object();
        return nearest;
    }
    const SceneObject* FirstInView(ObjectPool::ObjectType type) const
    {
        for (const SceneObject* thing : ObjectPool::GetInstance().GetObjectsInPasture(type))
            if (IsInView(mPlayer.PlaceOf(thing)))
                return thing;
        return nullptr;
    }
    void CloseShop()
    {
        if (GlobalGameObjects::ShopHud()->shopVisible)
        {
            mPlayer.Back();
            mPlayer.Wait(0.7f);
        }
    }
    void TapOn(const SceneObject* thing)
    {
        CloseShop();
        if (thing)
            mPlayer.Tap(thing);
    }
    void CarryTo(const SceneObject* thing)
    {
        CloseShop();
        if (!thing)
            return;
        mPlayer.Drag(mPlayer.PlaceOf(Sheep()), mPlayer.PlaceOf(thing));
        mPlayer.Wait(10);
    }
    void Throw()
    {
        const Vector2 place = mPlayer.PlaceOf(Sheep());
        mPlayer.Throw(place, place + Vector2(place.x < 640 ? 150 : -150, 200));
        mPlayer.Wait(4);
    }
    void PullTail()
    {
        CloseShop();
        const SceneObject* sheep = Sheep();
        const auto* tail = sheep->InChildren<SheepPartTailCollider>();
        if (!tail)
            return;
        const Vector2 place = Camera::Game()->WorldToScreen(tail->transform()->position());
        mPlayer.Drag(place, place + Vector2(place.x < mPlayer.PlaceOf(sheep).x ? -180 : 180, 0));
        mPlayer.Wait(4);
    }
    void CollectStars()
    {
        if (GlobalGameObjects::ResourceManager()->IsAtResourceLimit(Resource::HappyStars))
            return;
        for (const auto type : { kDefaultResourceStarFlying, kDefaultResourceStar })
            for (const SceneObject* star : ObjectPool::GetInstance().GetObjectsInPasture(type))
                if (star->activeInTree())
                {
                    Write("taps a star");
                    return mPlayer.Tap(star);
                }
    }

    // ---------------------------------------------------------------- the shop

    bool OpenShop()
    {
        const ShopHud* shop = GlobalGameObjects::ShopHud();
        if (shop->IsShopOnScreen())
            return true;
        mPlayer.Tap(shop->GetChest()->FindNamed("front"));
        return mPlayer.WaitUntil([&] { return shop->IsShopOnScreen() && !shop->IsShopMoving(); }, 3);
    }
    const SceneObject* Find(ItemEnum item)
    {
        ShopHud* shop = GlobalGameObjects::ShopHud();
        const ShopItem* wanted = ShopItemHolder::GetInstance()->GetItem(item);
        if (!OpenShop())
            return Write("  can't open the chest"), nullptr;
        mPlayer.Wait(0.5f);
        if (shop->GetCurrentlyShownCategory() != wanted->category)
            mPlayer.Tap(shop->GetCategoryInputHandler()->GetCategoryTabForCategory(wanted->category)->object());
        mPlayer.Wait(0.7f);
        ItemSelectionInputHandler* strip = shop->GetCurrentItemSelectionInputHandler();
        if (!strip)
            return Write("  sees no items"), nullptr;
        strip->ShowItem(item, false);
        const ShopHudItem* tile = strip->GetShopHudItemForShopItem(wanted);
        return tile ? tile->object()->FindNamed("_iconSprite") : nullptr;
    }
    void Buy(ItemEnum item, Vector2 place)
    {
        const SceneObject* tile = Find(item);
        if (!tile)
            return Write("  doesn't find it in the shop");
        mPlayer.Drag(mPlayer.PlaceOf(tile), place, 1);
        mPlayer.Wait(0.7f);
        if (PlaceablePropInputHandler::currentlyPlaced())
            FinishPlacing();
    }
    // What is neither bought nor refused keeps the shop away.
    void FinishPlacing()
    {
        for (const char* button : { "Button_Accept", "Button_Cancel" })
            if (PlaceablePropInputHandler::currentlyPlaced() && !GlobalGameObjects::PopupManager()->IsPopupOpen())
            {
                Write(std::string("  taps ") + button);
                mPlayer.Tap(Scenes::Named(button));
                mPlayer.Wait(2);
            }
    }
    void PressItem()
    {
        if (const SceneObject* tile = Find(ItemEnum::ItemBuySheep))
            mPlayer.Press(mPlayer.PlaceOf(tile), 1.5f);
        mPlayer.Wait(2);
    }

    // ---------------------------------------------------------------- clouds

    std::vector<SceneObject*> Clouds() const
    {
        std::vector<SceneObject*> clouds = ObjectPool::GetInstance().GetObjectsInPasture(kCloudCloud);
        std::erase_if(clouds, [&](const SceneObject* cloud) {
            const Vector2 place = mPlayer.PlaceOf(cloud);
            return place.x < 150 || place.x > 1130 || place.y < 350 || place.y > 700;
        });
        std::ranges::sort(clouds, std::greater(), [](const SceneObject* cloud) { return cloud->Get<Cloud::CloudData>()->size; });
        return clouds;
    }
    void MergeClouds()
    {
        CloseShop();
        const std::vector<SceneObject*> clouds = Clouds();
        Write("  sees " + std::to_string(clouds.size()) + " clouds");
        if (clouds.size() >= 2)
            mPlayer.Drag(mPlayer.PlaceOf(clouds[0]), mPlayer.PlaceOf(clouds[1]), 1);
    }
    void BringCloudTo(const SceneObject* heart)
    {
        CloseShop();
        if (const std::vector<SceneObject*> clouds = Clouds(); heart && !clouds.empty())
            mPlayer.Drag(mPlayer.PlaceOf(clouds[0]), mPlayer.PlaceOf(heart), 1);
    }
    void MakeRain(float seconds)
    {
        CloseShop();
        const std::vector<SceneObject*> clouds = Clouds();
        if (clouds.empty())
            return;
        if (clouds[0]->Get<Cloud::CloudData>()->category != Cloud::SizeCategory::kRain)
            return MergeClouds();
        mPlayer.Press(mPlayer.PlaceOf(clouds[0]), seconds);
        mPlayer.Wait(10);
    }
    void SplitCloud()
    {
        CloseShop();
        const std::vector<SceneObject*> clouds = Clouds();
        if (clouds.empty())
            return;
        Vector2 finger = mPlayer.PlaceOf(clouds[0]);
        ScriptedInput::PressFinger(0, finger);
        mPlayer.Frames(2);
        for (const float step : { 12.f, -12.f, 12.f, -12.f, 12.f, -12.f })
            for (int i = 0; i < 6; ++i)
            {
                ScriptedInput::MoveFinger(0, finger += Vector2(step, 0));
                mPlayer.Frames(1);
            }
        ScriptedInput::LiftFinger(0);
        mPlayer.Wait(1);
    }

    Player& mPlayer;
    std::string mLastEntry;
    bool mHasFollowed = false;                          // an arrow, just now
};
}

TEST(LessonsTest, WhoDoesWhatTheGameSaysLearnsIt)
{
    Player player({ .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    Pupil pupil(player);
    EXPECT_TRUE(pupil.Learn<TutorialRollSheep>(5));
    EXPECT_TRUE(pupil.Learn<TutorialPlay>(5));
    EXPECT_TRUE(pupil.Learn<TutorialLongpressItem>(5));
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}

// Not with every flock of chance yet: who has no heart in reach, or no stars left, waits for long.
TEST(LessonsTest, DISABLED_TheWayLeadsToTheCampfire)
{
    Player player({ .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    EXPECT_TRUE(Pupil(player).Learn<TutorialCampfire>(60));
}
