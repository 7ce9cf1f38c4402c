// Each lesson's arrow shows what it is about, on screens of every shape, though everything else is in the way: the open
// shop, all counters and a banner.
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Adventures/Adventure.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/ScreenshotManager.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/ItemFreeChargeMessage.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/LoveHeartController.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/SheepParts/SheepPartHead.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateIdle.h"
#include "Scripts/Sheep/ThoughtBubble.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialHighlight.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/Environments/Environments.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Play/Player.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <gtest/gtest.h>
#include <map>
#include <set>

using enum ObjectPool::ObjectType;

// Begins lessons or highlights and judges their arrows by geometry, with everything brought onto
// the plane of the interface camera. The constructor starts the game at the width given as
// parameter and brings in the shop, the book and the screenshots. Begin puts things in the way and
// starts a lesson, ExpectGoodArrow asks Judge again and again until it finds no fault, and
// EndLessons has to follow so that nothing is left for the next lesson. Judge answers in words,
// and an empty string means a good arrow.
class ArrowsTest : public testing::TestWithParam<int>
{
protected:
    // ALBUM names the folder for pictures, and the window is asked for only when it is set.
    ArrowsTest() : player({ .width = GetParam(), .height = 720, .window = std::getenv("ALBUM") != nullptr, .lessons = true })
    {
        EXPECT_TRUE(player.StartPlaying());
        GlobalGameObjects::ShopHud()->EnableShop();
        GlobalGameObjects::AdventureDisplay()->ShowBook();
        GlobalGameObjects::ScreenshotManager()->EnableScreenshots();
        player.Wait(4);
        // Lessons that began by themselves in the meantime would bring arrows and dialogs of their
        // own into the tests.
        EndLessons();
    }
    void CloseDialogs()
    {
        // Another popup may be waiting behind the closed one, so it asks again until there is
        // none.
        while (PopupQueue::GetCurrentPopup())
        {
            player.Back();
            player.Wait(1);
        }
    }

    // Stays where it is.
    static SceneObject* QuietSheep()
    {
        SceneObject* sheep = GlobalGameObjects::FlockManager()->mSheeps.at(0)->object();
        // Plans go first, as a sheep that still made some could leave the idle state again.
        sheep->Get<PlanController>()->setEnabled(false);
        sheep->Get<SheepStateMachine>()->Force<StateIdle>();
        return sheep;
    }

    // False: it has nothing to point at here.
    bool Begin(ClassInfo lesson, SceneObject* thing)
    {
        // Without a thing the lesson has to find its own target. If it can't, it isn't even
        // started.
        if (!thing && !TutorialSystem::GetTutorial(lesson)->FindTarget())
            return false;
        GlobalGameObjects::ShopHud()->OpenShop();
        GlobalGameObjects::ResourceDisplay()->ShowAllResources(false);
        const ShopItem* refilled = GlobalGameObjects::ShopItemHolder()->GetItem(ItemEnum::ItemScissors);
        if (!Scenes::First<ItemFreeChargeMessage>())    // else they wait in line, and an arrow behind them all
            GlobalGameObjects::MessageSystem()->ShowMessage<ItemFreeChargeMessage>(std::vector<SceneObject*>{ refilled->SupplyIcon(LayerID::UI) });
        player.Wait(1);
        TutorialSystem::ShowTutorial(lesson, thing);
        player.Wait(0.5f);
        CloseDialogs();                                 // it may begin with words
        // Can be asked only now, as the lesson has its target once it is shown. A book that the
        // open shop pushes away couldn't be pointed at.
        if (GlobalGameObjects::AdventureDisplay()->IsBehindShop() && TutorialSystem::GetTutorial(lesson)->GetTarget() == GlobalGameObjects::AdventureDisplay()->GetBook())
            GlobalGameObjects::ShopHud()->CloseShop();
        // A lesson that ended at once, or that has nothing left to show, counts as one without an
        // arrow.
        return TutorialSystem::GetTutorial(lesson)->IsRunning() && TutorialSystem::GetTutorial(lesson)->HasElementsLeft(true);
    }
    // Also what it has led to.
    void EndLessons()
    {
        // Stopping a lesson can bring up another popup, so all of it is repeated until half a
        // second passes without one.
        do
        {
            CloseDialogs();
            // Goes through all lessons and not just the running one, so each of them starts from
            // its beginning next time. Classes without a lesson object are passed over.
            for (const ClassInfo one : ClassInfo::List<Tutorial>())
                if (Tutorial* lesson = TutorialSystem::GetTutorial(one))
                {
                    lesson->CleanUp(false);
                    lesson->Reset();
                    TutorialSystem::StopTutorial(*lesson, false);
                }
            player.Wait(0.5f);
        } while (PopupQueue::GetCurrentPopup());
    }

    // Gaps smaller than this count as touching, in units of the interface's world.
    static constexpr float kBeside = 0.1f;
    static Rect RectOf(const Bounds& one) { return { one.min().x, one.min().y, one.size().x, one.size().y }; }
    // Edges that merely meet don't overlap: for 0 to 1 and 1 to 2 the test 1 < 1 fails.
    static bool Overlap(const Rect& a, const Rect& b) { return a.x < b.xMax() && b.x < a.xMax() && a.y < b.yMax() && b.y < a.yMax(); }

    // Widens the first by kBeside on every side. If it ends at 1 and the other begins at 1.05, it
    // reaches 1.1 and they are beside each other; with a beginning at 1.2 they aren't. Those that
    // overlap count, too.
    static bool IsBeside(const Rect& a, const Rect& b) { return Overlap({ a.x - kBeside, a.y - kBeside, a.width + 2 * kBeside, a.height + 2 * kBeside }, b); }

    // The chest, while the open shop is in front of the thing.
    const SceneObject& WhatToTap(const SceneObject& thing) const
    {
        const ShopHud& shop = *GlobalGameObjects::ShopHud();
        const Vector2 place = TutorialHighlight::FindThing(thing).center();
        const auto hides = [&](const Collider* part) { return RectOf(part->bounds()).Contains(place); };
        // Interface things are never taken as hidden. Others are when the shop is on the screen
        // and their middle is either left of the corner that ScreenHelper gives or behind one of
        // the shop's colliders.
        const bool isHidden = thing.layer() != LayerID::UI && shop.IsShopOnScreen()
            && (place.x < ScreenHelper::GetScreenLowerLeftCorner(true).x || std::ranges::any_of(shop.object()->AllInChildren<Collider>(), hides));
        return isHidden ? *shop.GetChest() : thing;
    }

    // What is wrong with the arrow at the target; nothing: it's good. Stars may have arrows, too, meanwhile.
    std::string Judge(const SceneObject& thing) const
    {
        const SceneObject& target = WhatToTap(thing);
        // Stays like this if no arrow is large enough to be judged.
        std::string fault = "isn't seen";
        // One good arrow is enough: its empty answer ends the judging, so a later one can't spoil
        // it. If none is good, the fault of the last is told. Arrows scaled to 0.2 or less count
        // as not shown.
        for (const BoxCollider* part : GlobalGameObjects::TutorialDisplay()->object()->AllInChildren<BoxCollider>())
            if (part->object()->name() == "Arrow" && part->transform()->worldScale().x > 0.2f && !fault.empty())
                fault = Judge(target, part->object());
        return fault;
    }
    // The order of the checks matters. Leaving the screen, covering the thing or lying over other
    // interface is a fault wherever the arrow points. Only then is it asked whether the tip is
    // near the thing, and, if it isn't, whether there is a good reason.
    std::string Judge(const SceneObject& target, const SceneObject* arrow) const
    {
        const Camera& ui = *GlobalGameObjects::UICamera();
        // Goes by way of the screen, so that things seen by the game's camera can be compared with
        // the arrow, at depth 5 of the interface.
        const Vector2 thing = ui.ScreenToWorld({ player.PlaceOf(&target), 5 });
        // The arrow hangs on a parent whose position is the tip, while the collider gives the room
        // it takes.
        const Vector2 tip = arrow->parent()->transform()->position();
        const Rect place = RectOf(arrow->Get<BoxCollider>()->bounds());
        const auto* box = arrow->parent()->parent()->InChildren<StretchBox>();
        // Without a box of words the arrow's own place stands in, so the checks below need no
        // special case.
        const Rect words = box ? RectOf(box->Get<Renderer>()->bounds()) : place;
        const Vector2 low = ScreenHelper::GetScreenLowerLeftCorner(true);
        const Vector2 high = ScreenHelper::GetScreenUpperRightCorner(true, true);
        // Up to 0.03 beyond an edge is still let pass.
        for (const Rect& one : { place, words })
            if (one.x < low.x - 0.03f || one.y < low.y - 0.03f || one.xMax() > high.x + 0.03f || one.yMax() > high.y + 0.03f)
                return "leaves the screen";
        if (place.Contains(thing) || words.Contains(thing))
            return "hides the thing";
        const bool isOnScreen = thing.x > low.x && thing.x < high.x && thing.y > low.y && thing.y < high.y;
        bool isHidden = false;
        // The edge of the screen counts as something to stand beside, which is what an arrow to a
        // thing outside needs.
        bool isBeside = tip.x < low.x + kBeside || tip.x > high.x - kBeside || tip.y < low.y + kBeside || tip.y > high.y - kBeside;
        for (const Collider* other : TutorialDisplay::FindInterface(target))
        {
            const Rect taken = RectOf(other->bounds());
            if (Overlap(taken, place) || Overlap(taken, words))
                return "lies over " + other->name();
            // One part in front of the thing's middle is enough to call it hidden.
            isHidden |= taken.Contains(thing);
            isBeside |= IsBeside(taken, place);
        }
        // Other highlights may keep the arrow away as well, so standing beside them is accepted.
        // Parts of its own highlight are left out, as they are next to it anyway.
        for (const Renderer* other : GlobalGameObjects::TutorialDisplay()->object()->AllInChildren<Renderer>())
            isBeside |= !other->object()->IsBelow(arrow->parent()->parent()) && IsBeside(RectOf(other->bounds()), place);
        if (IsNear(tip, target))
            return "";
        // Distance is excused only when the thing is off the screen or covered.
        if (isOnScreen && !isHidden)
            return "is far from the thing";
        if (!isBeside)
            return "isn't beside what hides the thing";
        // From the arrow's middle to its tip, which is the way it points.
        const Vector2 way = (tip - place.center()).normalized();
        // For a thing outside, the rough direction will do: less than a right angle away from it.
        // With the tip at (1, 0) and the thing at (5, 3), the way (1, 0) gives 4 and is good,
        // while (-1, 0) gives -4.
        if (!isOnScreen)
            return Dot(way, thing - tip) > 0 ? "" : "points elsewhere";
        // A covered thing may also be shown by an arrow at the screen's edge on the thing's own
        // side, but it has to point straight to that side.
        const bool isLeft = thing.x < (low.x + high.x) / 2;
        if (way.x == (isLeft ? -1 : 1) && std::abs(tip.x - (isLeft ? low : high).x) < kBeside)
            return "";                                      // the view has to move there
        // Follows the arrow's direction in steps of 0.1, for less than 2 units, and is content if
        // the thing is near one of these points.
        for (float far = 0; far < 2; far += kBeside)
            if (IsNear(tip + way * far, target))
                return "";
        return "points elsewhere";
    }

    // Some things are large, or begin beside the screen.
    static bool IsNear(Vector2 tip, const SceneObject& target)
    {
        // Added on each side of the thing. If it begins at 2, a tip at 1.7 is near, as 1.65 is the
        // limit, and one at 1.6 isn't.
        constexpr float kNear = 0.35f;
        const Camera& ui = *GlobalGameObjects::UICamera();
        const Vector2 middle = ui.ScreenToWorld({ Vector2(Camera::Game()->WorldToScreen(target.transform()->position())), 5 });
        // With neither interface layer nor input handler the thing stays a point, and being near
        // means a square of 0.7 around it.
        Rect thing = { middle.x, middle.y, 0, 0 };
        if (target.layer() == LayerID::UI)
            thing = RectOf(target.InChildren<Collider>()->bounds());
        else if (auto* touchable = target.Get<InputHandler>())
        {
            // Corner 3 is used as the lower left one and corner 0 as the upper right, so width and
            // height come out positive.
            const std::array<Vector3, 4> corners = Helper::CalculateCursorWorldPositionForInputHandler(*touchable, ui);
            thing = { corners[3].x, corners[3].y, corners[0].x - corners[3].x, corners[0].y - corners[3].y };
        }
        return tip.x > thing.x - kNear && tip.x < thing.xMax() + kNear && tip.y > thing.y - kNear && tip.y < thing.yMax() + kNear;
    }

    void ExpectGoodArrow(ClassInfo lesson)
    {
        std::string fault;
        const auto isGood = [&] {
            // Asked anew each time, since the lesson may change or lose its target while the test
            // waits.
            const SceneObject* target = TutorialSystem::GetTutorial(lesson)->GetTarget();
            fault = target ? Judge(*target) : "has lost its target";
            return fault.empty();
        };
        // The arrow gets 15 seconds to come to its place. If it fails, the message tells the fault
        // of the last look.
        EXPECT_TRUE(player.WaitUntil(isGood, 15)) << lesson.name() << ": its arrow " << fault;
        player.Wait(0.2f);
        if (const char* album = std::getenv("ALBUM"))
            player.SavePicture(Format("{0}/{1} {2}.png", album, GetParam(), lesson.name()));
    }

    Player player;
};

TEST_P(ArrowsTest, ShowWhatLessonsAreAbout)
{
    // What the game tells a lesson when it begins it; others find it by themselves.
    const std::map<std::string, ObjectPool::ObjectType> things = {
        { "TutorialFirstHappyStar", kDefaultResourceStar }, { "TutorialHappyStars", kDefaultResourceStar }, { "TutorialHeart", kSheepHeart },
        { "TutorialWell", kPropWell }, { "TutorialWood", kPropTree }, { "TutorialFireWood", kPropCampfire }, { "TutorialReignite", kPropCampfire },
        { "TutorialTrampoline", kPropTrampoline }, { "TutorialSwing", kPropSwing }, { "TutorialSeesaw", kPropSeesaw },
        { "TutorialLightning", kCloudCloud }, { "TutorialReadBalloon", kBalloonChallenge },
    };
    const struct { Environments environment; std::vector<ObjectPool::ObjectType> props; } places[] = {
        { Environments::kFarm, { kPropScarecrow, kPuddlePuddle } }, { Environments::kWinter, { kPropSingingSanta } },
        { Environments::kPirate, { kPropParrot } }, { Environments::kWildWest, { kPropStake } },
    };
    // Sideways places, taken in turn by how many lessons have been shown: after seven, 7 % 5 is 2
    // and gives 4. So arrows are tried with things in the middle and at both sides.
    const float beside[] = { 0, -4, 4, -1.5f, 2 };
    GlobalGameObjects::PlayerStats()->SetLevel(16);
    GlobalGameObjects::ResourceManager()->AddResource(Resource::Wood, 1000, false);        // a full storage shows its counter all the time
    // Kept over all places, so that a lesson already shown isn't tried again in the next one.
    std::set<std::string> shown;
    for (const auto& place : places)
    {
        // The game starts on the farm, so only the others need a journey.
        EXPECT_TRUE(place.environment == Environments::kFarm || player.TravelTo(place.environment));
        // These are for lessons that get no thing from the test and have to find their target in
        // the scene.
        for (const ObjectPool::ObjectType prop : place.props)
            ObjectPool::Spawn(prop, Vector3(beside[shown.size() % 5], 0, 3));
        for (const ClassInfo lesson : ClassInfo::List<Tutorial>())
        {
            const auto thing = things.find(lesson.name());
            // Lessons that are handed a thing are tried on the farm only; the others get a chance
            // at every place until one works.
            if (shown.contains(lesson.name()) || (thing != things.end() && place.environment != Environments::kFarm))
                continue;
            SceneObject* target = thing == things.end() ? nullptr : ObjectPool::Spawn(thing->second, Vector3(beside[shown.size() % 5], 0, 3));
            if (auto* heart = target ? target->Get<LoveHeartController>() : nullptr)
                heart->autoRemove = false;              // as those of happy couples
            if (Begin(lesson, target))
            {
                // Noted before the arrow is judged, so a bad arrow isn't reported a second time as
                // a lesson never shown.
                shown.insert(lesson.name());
                ExpectGoodArrow(lesson);
            }
            EndLessons();
            // Goes back to the pool only after the lessons have ended, while none of them points
            // at it any more.
            if (target)
                ObjectPool::GetInstance().TryToPoolObject(target, true);
        }
    }
    const std::set<std::string> withoutArrows = { "AdventureBookPurchaseSuccess", "AdventureFindPirates", "AdventureFindWaterfall",
        "AdventureShearSheepFinish", "AdventureTreasureHuntParrot", "AdventureTreasureHuntParrotFound", "AdventureTreasureHuntScarecrow",
        "AdventureTreasureHuntScarecrowFound", "AdventureTreasureHuntStake", "TutorialHint", "TutorialRateMe", "TutorialSpeechbubble" };
    // Each lesson has to be either shown or listed above, but not both. A new one therefore fails
    // here until it can begin in this test or is added to the list, and so does a listed one that
    // gets an arrow after all.
    for (const ClassInfo lesson : ClassInfo::List<Tutorial>())
        if (!lesson.name().ends_with("OfTest"))
            EXPECT_NE(shown.contains(lesson.name()), withoutArrows.contains(lesson.name())) << lesson.name();
}

// The player's screen stays as it is.
TEST_P(ArrowsTest, StandBesideWhatHidesTheThing)
{
    // Has neither collider nor input handler, so it is judged as a single point.
    SceneObject* thing = SceneObject::Create("Thing");
    ShopHud& shop = *GlobalGameObjects::ShopHud();
    GlobalGameObjects::ResourceManager()->AddResource(Resource::Wood, 1000, false);
    player.Wait(2);
    EndLessons();                                       // about the full storage
    const auto findPlaces = [&] {
        std::vector<std::pair<std::string, Vector2>> places;
        // Parts whose middle is off the screen are left out, as nothing there could be hidden by
        // them.
        for (const Collider* part : TutorialDisplay::FindInterface(*thing))
            if (const Vector2 place = GlobalGameObjects::UICamera()->WorldToScreen(part->bounds().center); Helper::IsPointOnScreen(place))
                places.emplace_back(part->name(), place);
        return places;
    };
    for (const bool isOpen : { false, true })
    {
        isOpen ? shop.OpenShop() : shop.CloseShop();
        player.Wait(2);
        // Taken anew for each state of the shop, after it has come to rest, since its parts move
        // with it.
        const auto places = findPlaces();
        EXPECT_GT(places.size(), 5u);
        const Vector3 view = Camera::Game()->transform()->position();
        for (const auto& [name, place] : places)
        {
            // Puts the thing 8 in front of the game's camera, exactly behind the middle of the
            // part.
            thing->transform()->setPosition(Camera::Game()->ScreenToWorld({ place, 8 }));
            const int arrow = GlobalGameObjects::TutorialDisplay()->ShowHighlight(thing, "T_TUTORIAL_FLOWERS_01", TutorialDisplay::Direction::kDown, 0.5f);
            player.Wait(1);
            EXPECT_EQ(Judge(*thing), "") << "behind " << name;
            if (const char* album = std::getenv("ALBUM"))
                player.SavePicture(Format("{0}/{1} {2} behind {3}.png", album, GetParam(), isOpen ? "open," : "closed,", name));
            GlobalGameObjects::TutorialDisplay()->HideHighlight(arrow);
            player.Wait(1);
        }
        // The highlights must not have opened or closed the shop, moved its parts off the screen
        // or turned the view.
        EXPECT_EQ(shop.shopVisible, isOpen);
        EXPECT_EQ(findPlaces().size(), places.size());
        EXPECT_EQ(Camera::Game()->transform()->position(), view);
    }
}

TEST_P(ArrowsTest, PointAtAHeadThatLooksOutFromBehindAButton)
{
    SceneObject* sheep = QuietSheep();
    const SceneObject* head = sheep->Only<SheepPartHead>()->object();
    const ClassInfo lesson = ClassInfo::Find<Tutorial>("TutorialTurnSheep");
    const Camera& ui = *GlobalGameObjects::UICamera();
    const auto placeOfHead = [&] { return Vector2(ui.ScreenToWorld({ Vector2(Camera::Game()->WorldToScreen(head->InChildren<Renderer>()->bounds().center)), 5 })); };
    // Copied before the sheep is moved, so all corners are tried against the same places.
    std::vector<Rect> buttons;
    for (const Collider* part : TutorialDisplay::FindInterface(*sheep))
        buttons.push_back(RectOf(part->bounds()));
    int seen = 0;
    for (const Rect& button : buttons)
        for (const bool isLeft : { true, false })
        {
            // Its middle is just behind the button's upper corner.
            const Vector2 corner = { isLeft ? button.x + 0.02f : button.xMax() - 0.02f, button.yMax() - 0.02f };
            // Moving the sheep also changes how large it looks and how far the head is from the
            // feet. One shift thus misses a little, and each further round removes what is left.
            for (int i = 0; i < 3; ++i)
            {
                const Vector2 way = ui.WorldToScreen(corner) - ui.WorldToScreen(TutorialHighlight::FindThing(*head).center());
                const Vector2 feet = Camera::Game()->WorldToScreen(sheep->transform()->position());
                // The head's missing way in pixels is added to the feet, which are then put back
                // on the ground.
                sheep->transform()->setPosition(Helper::GetWorldPositionForScreenPosition(feet + way));
                player.Frames(1);
            }
            const auto contains = [&](const Rect& one) { return one.Contains(placeOfHead()); };
            // Only heads whose drawn middle is free and on the screen belong to this test; a
            // covered one may be shown from further away.
            if (std::ranges::any_of(buttons, contains) || !Helper::IsPointOnScreen(ui.WorldToScreen(placeOfHead())))
                continue;
            ++seen;
            TutorialSystem::ShowTutorial(lesson, sheep);
            player.Wait(1);
            Vector2 tip;
            for (const BoxCollider* part : GlobalGameObjects::TutorialDisplay()->object()->AllInChildren<BoxCollider>())
                if (part->object()->name() == "Arrow" && part->transform()->worldScale().x > 0.2f)
                    tip = part->object()->parent()->transform()->position();
            // Stricter than Judge, which would also accept an arrow beside the button.
            EXPECT_LT(Distance(tip, placeOfHead()), 0.3f) << "beside a button at " << button.x << " " << button.y << (isLeft ? ", left" : ", right");
            if (const char* album = std::getenv("ALBUM"))
                player.SavePicture(Format("{0}/{1} head {2}.png", album, GetParam(), seen));
            EndLessons();
        }
    // Without this the test would pass even if every corner had been skipped.
    EXPECT_GT(seen, 3);
}

TEST_P(ArrowsTest, LeadThroughTheChestToWhatTheShopHides)
{
    ShopHud& shop = *GlobalGameObjects::ShopHud();
    // Taps the arrow and not the thing, as a player may do; the tap has to work as if it had met
    // the target.
    const auto tapArrow = [&] {
        for (const BoxCollider* part : GlobalGameObjects::TutorialDisplay()->object()->AllInChildren<BoxCollider>())
            if (part->object()->name() == "Arrow" && part->object()->activeInTree())
                player.Tap(part->object());
    };
    SceneObject* sheep = QuietSheep();
    const ClassInfo lesson = ClassInfo::Find<Tutorial>("TutorialTurnSheep");
    for (const float place : { 0.5f, -2.f })                // behind it, and off the screen; in widths of the shop
    {
        shop.OpenShop();
        player.Wait(2);
        // With a shop 300 wide, this is 150 and -600 on the screen.
        sheep->transform()->setPosition(Helper::ProjectScreenToWorldPositionWithFixedZ({ place * shop.GetCurrentWidth(), 200 }, 4));
        TutorialSystem::ShowTutorial(lesson, sheep);
        // Remembered before the first tap, to tell a tap that only clears the way from one that
        // fulfils the lesson.
        const int progress = TutorialSystem::GetTutorial(lesson)->GetProgress();
        player.Wait(1);
        EXPECT_EQ(&WhatToTap(*sheep), shop.GetChest());
        ExpectGoodArrow(lesson);
        tapArrow();
        // The first arrow points at the chest, so its tap closes the shop and leaves the lesson
        // where it was. Only the second, at the sheep itself, may bring it forward.
        EXPECT_FALSE(shop.shopVisible);
        EXPECT_EQ(TutorialSystem::GetTutorial(lesson)->GetProgress(), progress);
        player.Wait(1);
        ExpectGoodArrow(lesson);
        tapArrow();
        EXPECT_GT(TutorialSystem::GetTutorial(lesson)->GetProgress(), progress);
        EndLessons();
    }
}

TEST_P(ArrowsTest, LeaveWhatASheepThinksFree)
{
    SceneObject* sheep = QuietSheep();
    // Slightly left of the middle, at 432 on a screen 960 wide.
    sheep->transform()->setPosition(Helper::ProjectScreenToWorldPositionWithFixedZ({ GetParam() * 0.45f, 200 }, 4));
    // The thought has to be there before the lesson begins, so that the arrow can look for a free
    // place.
    sheep->Get<SheepNeedHandler>()->DisplayMostUrgentNeed();
    const ClassInfo lesson = ClassInfo::Find<Tutorial>("TutorialTurnSheep");
    TutorialSystem::ShowTutorial(lesson, sheep);
    player.Wait(1);
    ExpectGoodArrow(lesson);
    const Camera& ui = *GlobalGameObjects::UICamera();
    const auto onInterface = [&](Vector3 place) { return Vector2(ui.ScreenToWorld({ Vector2(Camera::Game()->WorldToScreen(place)), 5 })); };
    const Bounds thought = Scenes::First<ThoughtBubble>()->InChildren<Renderer>()->bounds();
    // The bubble belongs to the world, so two corners of its box are brought onto the interface
    // before they are compared.
    const Vector2 low = onInterface(thought.min()), high = onInterface(thought.max());
    // Holds for all that the display draws, the words as well as the arrow.
    for (const Renderer* part : GlobalGameObjects::TutorialDisplay()->object()->AllInChildren<Renderer>())
        EXPECT_FALSE(Overlap(RectOf(part->bounds()), { low.x, low.y, high.x - low.x, high.y - low.y })) << part->object()->name();
}

// Where the open shop pushes it away.
TEST_P(ArrowsTest, TheBooksComesWhenThePlayerHasClosedTheShop)
{
    ShopHud& shop = *GlobalGameObjects::ShopHud();
    const AdventureDisplay& book = *GlobalGameObjects::AdventureDisplay();
    shop.OpenShop();
    player.Wait(2);
    GlobalGameObjects::TutorialDisplay()->ShowHighlight(book.GetBook(), "", TutorialDisplay::Direction::kUp, 0.2f, true);
    // Long enough to show that waiting for the book doesn't close the shop by itself.
    player.Wait(10);
    EXPECT_TRUE(shop.shopVisible);
    // Depends on the width: where the book has room beside the open shop, its arrow must be good
    // already; where it is pushed away, none may be seen yet.
    EXPECT_EQ(Judge(*book.GetBook()), book.IsBehindShop() ? "isn't seen" : "");
    shop.CloseShop();
    player.Wait(2);
    EXPECT_EQ(Judge(*book.GetBook()), "");
}

// With a height of 720 these are screens of 4:3, 16:9 and 7:3. The width becomes the last part of
// the test's name.
INSTANTIATE_TEST_SUITE_P(Screens, ArrowsTest, testing::Values(960, 1280, 1680), [](const auto& info) { return std::to_string(info.param); });
