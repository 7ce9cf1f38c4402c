/*
 * Plays the adventures through the screen, except that levels and resources can be handed out
 * directly. ReadUntil repeats Step until the caller's condition holds; Step leaves popups, arrows
 * and lessons to mHand and otherwise acts on mTask. Listen copies that text from an open popup,
 * Work compares it with the localized sentences of a table and runs the matching entry, and
 * LookItUp gets a text when there is none. A step may do just a part, such as travelling, and
 * leave mTask standing so that a later one goes on from there.
 */
#include "Tests/Play/Reader.h"

#include "Engine/Core/Date.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Adventures/Adventure.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/Adventures/Compass.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenshotDisplay.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Shop/ShopHud/CategoryTab.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/Player.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

// The declaration is enough, since the class serves only as a template argument here.
class AdventureChestStart;

using enum ObjectPool::ObjectType;
using enum Environments;

// A float, so that halves and shares of the width aren't cut to whole numbers.
static float Width() { return static_cast<float>(Screen::Width()); }

bool Reader::ReadUntil(const std::function<bool()>& isThere, int minutes)
{
    // The time is compared between steps only, so a long step can overrun it. The condition is
    // asked first in each round: a step that reaches the goal late still counts as success.
    const Date end = Date::Now().AddSeconds(minutes * 60);
    while (!isThere())
    {
        if (Date::Now() > end)
            return false;
        Step();
        mHand.NoteWhatIsLearned();
        // Moment is built only if there is an interruption to offer. A moment already in mMoments
        // isn't offered again.
        if (mInterruption && !mMoments.contains(Moment()))
            BeInterrupted();
    }
    return true;
}

void Reader::GrowTo(int level)
{
    // Goes up one level per round. It relies on Grow handing out experience, which that does only
    // for a reader who isn't patient.
    PlayerStats& stats = *GlobalGameObjects::PlayerStats();
    while (stats.Level() < level)
    {
        // Remembered before Grow, because the level follows the experience with a delay. If it
        // hasn't risen when the wait ends, the loop comes round and hands out experience again.
        const int before = stats.Level();
        while (GlobalGameObjects::PopupManager()->IsPopupOpen())
            mHand.Step();
        Grow();
        mPlayer.WaitUntil([&] { return stats.Level() > before; }, 30);
    }
}

void Reader::Step()
{
    // Has to come before mHand's step, which may close the popup and take its text along.
    if (GlobalGameObjects::PopupManager()->IsPopupOpen())
        Listen();
    // Asked anew, since Listen lets time pass and the popup may have gone meanwhile.
    if (GlobalGameObjects::PopupManager()->IsPopupOpen() || PlaceablePropInputHandler::currentlyPlaced() || !Newcomer::Arrows().empty())
        return mHand.Step();
    // Until the chest speaks there are only lessons. Later there's time for both.
    const Tutorial* first = TutorialSystem::GetTutorial<AdventureChestStart>();
    const bool hasBegun = first->IsRunning() || first->GetState() == Tutorial::TutorialState::kStateDone;
    // The count goes up only while a lesson is active, so lesson and book take turns: at 1 the
    // lesson gets the step, at 2 the book, at 3 the lesson again.
    if (!hasBegun || (HasLesson() && ++mLessons % 2))
        return mHand.Step();
    // An empty task goes to the book without being counted here. Otherwise a count divisible by
    // four looks the task up again, in case the text held is out of date. LookItUp and Build move
    // the same counter, so this needn't be each fourth step.
    if (mTask.empty() || ++mTries % 4 == 0)
        return LookItUp();
    Work();
    mPlayer.Wait(1);
}

void Reader::TravelTo(Environments place)
{
    // Each early return leaves the journey undone, and the caller's task stays unless Grow clears
    // it. Work then comes back here in a later step.
    if (!OpenShop())
        return;
    mPlayer.Tap(Tab(Category::kBackground));
    mPlayer.Wait(1.5f);
    // Scene objects are found by name, and a card is named after the identifier of its landscape
    // with "_Root" behind it.
    const std::string card = GlobalGameObjects::EnvironmentsManager()->GetEnvironmentData(place).GetEnumIdentifier() + "_Root";
    const SceneObject* root = Scenes::Named(card);
    mHand.Write("  travels: " + card + (root ? "" : " isn't there"));
    if (!root)
        return mPlayer.Back();
    if (GlobalGameObjects::EnvironmentsManager()->GetEnvironmentData(place).GetState() == EnvironmentData::State::kStateLocked)
    {
        mPlayer.Back();                             // the card names the level
        mPlayer.Wait(1);
        Grow();
        return mPlayer.Wait(10);                    // until the game has told all about it
    }
    const EnvironmentData& landscape = GlobalGameObjects::EnvironmentsManager()->GetEnvironmentData(place);
    // Only a landscape that is still for sale is checked for its price. CanPay has left the shop
    // itself when it says no, so nothing is closed here.
    if (landscape.GetState() == EnvironmentData::State::kStateBuyable && !CanPay({ { Resource::HappyStars, landscape.GetFinalPrice() } }))
        return;
    // A card within the last 100 pixels on the right, or beyond them, is dragged towards the
    // middle before it's tapped.
    if (mPlayer.PlaceOf(root).x > Width() - 100)
        LookAt(root);
    mPlayer.Tap(root);
    mPlayer.Wait(1);
    // The question doesn't come each time, so its absence is no failure.
    if (const SceneObject* yes = Scenes::Named("ButtonYes"))
        mPlayer.Tap(yes);
    // The new landscape may be current while the change still runs, hence both conditions. The
    // result isn't looked at: if the time runs out, the next step finds the old landscape and
    // travels again.
    mPlayer.WaitUntil([&] {
        const EnvironmentsManager& manager = *GlobalGameObjects::EnvironmentsManager();
        return manager.CurrentEnvironment() == place && !manager.IsChanging();
    }, 30);
    mPlayer.Wait(2);
}

void Reader::Use(ItemEnum item, Vector2 place)
{
    // Find opens the shop and leaves the tile in view, so its place on the screen can be used
    // below. Null means that the shop didn't open, the category wasn't reached or the item can't
    // be bought.
    const SceneObject* tile = Find(item);
    const ShopItem& wanted = *ShopItemHolder::GetInstance()->GetItem(item);
    // An item with charges left costs nothing now, so its price isn't asked for.
    if (tile && !wanted.HasCharges() && !CanPay(wanted.itemPrice))
        return;
    mHand.Write("  takes " + NameOf(item) + " from the shop" + (tile ? "" : ", but can't"));
    if (!tile)
    {
        mHand.CloseShop();
        return Grow();                              // its tile names a level
    }
    mPlayer.Drag(mPlayer.PlaceOf(tile), place, 1);
    mPlayer.Wait(0.7f);
    if (PlaceablePropInputHandler::currentlyPlaced())
        mHand.Step();                               // agrees, if there is room
    mPlayer.Wait(1);
    mHand.CloseShop();
}

std::string Reader::Moment()
{
    // Joins name, state and progress of the tutorials that run or are done. One step forward in
    // any of these gives a different string, which ReadUntil takes for a new moment.
    std::string moment;
    for (const ClassInfo one : ClassInfo::List<Tutorial>())
        if (const Tutorial* step = TutorialSystem::GetTutorial(one); step->IsRunning() || step->GetState() == Tutorial::TutorialState::kStateDone)
            moment += one.name() + NameOf(step->GetState()) + std::to_string(step->GetProgress()) + " ";
    return moment;
}

void Reader::BeInterrupted()
{
    // Taken before the interruption, which may itself move the story on. If it declines, nothing
    // is recorded and the same moment is offered again after the next step.
    const std::string moment = Moment();
    if (!mInterruption())
        return;
    mHand.Write("was interrupted");
    mMoments.insert(moment);
    if (GlobalGameObjects::AdventureDisplay()->BookOwned())
        mTask.clear();                              // it's in there
}

// ---------------------------------------------------------------- reading

void Reader::Listen()
{
    mPlayer.Wait(0.5f);
    const SceneObject* page = Scenes::Named("AdventurePage");
    const auto& asked = PopupQueue::currentlyOpenPopupParameters();
    const auto* challenge = dynamic_cast<const PopupQueue::PopupGemChallengeParametersCommon*>(asked.get());
    const auto* bubble = dynamic_cast<const PopupQueue::PopupSpeechbubbleParameters*>(asked.get());
    static constexpr const char* kDigits = "0123456789";
    // Takes the last number in the bubble. In "go 120 m" the last digit is at 5 and the last other
    // character before it at 2, so reading starts at 3 and gives 120. If the text begins with the
    // number, npos + 1 wraps to 0. Without a digit mDistance stays as it was.
    if (const size_t last = bubble ? bubble->Description.find_last_of(kDigits) : std::string::npos; last != std::string::npos)
        mDistance = std::strtof(bubble->Description.c_str() + bubble->Description.find_last_not_of(kDigits, last) + 1, nullptr);
    // Remembers where somebody spoke, for LookItUp to return there when no task is known.
    if (bubble && bubble->arrowDown)                // not the book's
        mPlace = GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment();
    // On the book's page the task counts only once its description holds a TextBox. While
    // Popup_Adventure is open without one, the old task stays.
    const SceneObject* text = page ? page->FindNamed("TextDescription") : nullptr;
    if (text && text->InChildren<TextBox>())
        mTask = challenge->Description;
    else if (challenge && !Scenes::Named("Popup_Adventure"))
        mTask = challenge->Description;             // the chest asks for the book
}

bool Reader::HasLesson()
{
    // Adventures are found among the tutorials too, but they are what the book is for, so the cast
    // leaves them out.
    return std::ranges::any_of(ClassInfo::List<Tutorial>(), [](ClassInfo one) {
        const Tutorial* lesson = TutorialSystem::GetTutorial(one);
        return lesson->GetState() == Tutorial::TutorialState::kStateActive && !dynamic_cast<const Adventure*>(lesson);
    });
}

// When the book has no task either, whoever spoke last may have more to say.
void Reader::LookItUp()
{
    mHand.CloseShop();
    // With an empty task Step doesn't count, so the tries are counted here, and when the count is
    // divisible by five the reader goes back to mPlace instead of opening the book.
    if (mTask.empty() && ++mTries % 5 == 0 && GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment() != mPlace)
        return TravelTo(mPlace);
    // Without the book the sentence is put in directly, and Work finds it in the first row of its
    // table. With the book, the tap opens a popup that Listen reads in a later step.
    if (!GlobalGameObjects::AdventureDisplay()->BookOwned())
        mTask = kzutil::Language::Get("T_ADVENTURE_CHEST_START_04");        // on the balloon
    else
        mPlayer.Tap(GlobalGameObjects::AdventureDisplay()->GetBook());
    mPlayer.Wait(1);
}

// ---------------------------------------------------------------- what the book asks for

void Reader::Work()
{
    // The first row that fits wins, so a sentence that begins like another must stand before it.
    // An empty work means that being in the place is enough. The lambdas look up sheep and props
    // when they run, not when the table is built.
    const struct
    {
        const char* text;                           // a key
        Environments place;                         // that it names; kUndefined: anywhere
        std::function<void()> work;
    } tasks[] = {
        { "T_ADVENTURE_CHEST_START_04", kWinter, {} },
        { "T_ADVENTURE_BOOK_05", kPirate, {} },
        { "T_CHALLENGE_DESC_HAT_SPECIFIC", kUndefined, [&] { UseOn("ItemHatPirate"_item, mHand.Sheep()); } },
        { "T_ADVENTURE_PIRATES_PARROT_05", kPirate, [&] { PutUp("ItemParrot"_item); } },
        { "T_ADVENTURE_PARROT_FEED_02", kPirate, [&] { UseOn("ItemBlackberry"_item, Prop(kPropParrot)); } },
        { "T_ADVENTURE_PARROT_HUNT_START_05", kPirate, [&] { FollowNeedle(kPropParrot); } },
        { "T_ADVENTURE_FIND_SCARECROW_06", kFarm, [&] { PutUp("ItemScareCrow"_item); } },
        { "T_ADVENTURE_PAINT_SCARECROW_03", kFarm, [&] { UseOn(NamedColour(), Prop(kPropScarecrow)); } },
        { "T_ADVENTURE_SCARECROW_MAP_04", kFarm, [&] { FollowNeedle(kPropScarecrow); } },
        { "T_ADVENTURE_FIND_TRAIN_05", kWinter, {} },
        { "T_ADVENTURE_FIND_TRAIN_10", kWinter, [&] { PutUp("ItemSingingSanta"_item); } },
        { "T_ADVENTURE_ENTERTAIN_SANTA_04", kUndefined, [&] { UseOn("ItemScissors"_item, mHand.Woolliest()); } },
        { "T_ADVENTURE_FIND_TRIBE_05", kWildWest, {} },
        { "T_ADVENTURE_GHOST_HUNT_05", kWildWest, [&] { PhotographGhost(); } },
        { "T_ADVENTURE_GHOST_STAKE_04", kWildWest, [&] { Build("ItemStake"_item); } },
        { "T_ADVENTURE_STAKE_MAP_03", kWildWest, [&] { FollowNeedle(kPropStake); } },
        { "T_ADVENTURE_WATERFALL_04", kWildWest, {} },
        { "T_ADVENTURE_FOUNTAIN_05", kUndefined, [&] { Build("ItemFountainOfYouth"_item); } },
        { "T_ADVENTURE_LEVEL_UP", kUndefined, [&] { Grow(); mTask.clear(); } },
    };
    if (!mHand.Sheep())                             // nobody has looked after it all the while
        return mHand.Buy("ItemBuySheep"_item, Newcomer::Ground());
    for (const auto& task : tasks)
        if (const std::string text = kzutil::Language::Get(task.text); mTask.starts_with(text.substr(0, text.find('{'))))
        {
            mHand.Write("works: " + mTask);
            // The journey takes up this step. mTask stays, so the work follows once the place is
            // right.
            if (task.place != kUndefined && GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment() != task.place)
                return TravelTo(task.place);
            if (task.work)
                task.work();
            return;
        }
    mHand.Write("has nothing to do: " + mTask);
    // Makes the next turn go to LookItUp instead of trying the same unknown text again.
    mTask.clear();
}

// Enough for the next level, and the storage is full after so many hours of play. It's never enlarged, since that costs gems.
void Reader::Grow()
{
    // A patient reader gets nothing. Without a task it turns to the book again, and the game has
    // time to go on.
    if (mIsPatient)
        return mTask.clear();
    PlayerStats& stats = *GlobalGameObjects::PlayerStats();
    mHand.Write("is given the experience for level " + std::to_string(stats.Level() + 1) + ", and what it earned meanwhile");
    ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    // Gems aren't among them, so a price in gems still has to be earned in the game.
    for (const Resource resource : { Resource::HappyStars, Resource::Wood, Resource::Wool, Resource::Petal })
        purse.AddResource(resource, purse.ResourceMax().at(resource), false);
    stats.SetExperience(stats.GetExperienceRequiredForLevelUp());
    mPlayer.Wait(3);
}

// ---------------------------------------------------------------- the shop

bool Reader::OpenShop()
{
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    // Tapped only when the shop is away, because the same chest also closes it.
    if (!shop->IsShopOnScreen())
        mPlayer.Tap(shop->GetChest()->FindNamed("front"));
    // Tiles that still move would be missed by a tap, so standing still is part of being open.
    const bool isOpen = mPlayer.WaitUntil([&] { return shop->IsShopOnScreen() && !shop->IsShopMoving(); }, 3);
    if (!isOpen)
        mHand.Write("  can't open the chest");
    mPlayer.Wait(0.3f);
    // Out of an inner category.
    if (isOpen && ShopItemCategoryRelations::GetParentCategoryFor(shop->GetCurrentlyShownCategory()) != Category::kNone)
    {
        // Inside an inner category the tab for kNone leads back out, so callers can count on the
        // outer tabs.
        mPlayer.Tap(Tab(Category::kNone));
        mPlayer.Wait(0.5f);
    }
    return isOpen;
}

const SceneObject* Reader::Tab(Category category)
{
    return GlobalGameObjects::ShopHud()->GetCategoryInputHandler()->GetCategoryTabForCategory(category)->object();
}

const SceneObject* Reader::Find(ItemEnum identifier)
{
    if (!OpenShop())
        return nullptr;
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    const ShopItem* item = ShopItemHolder::GetInstance()->GetItem(identifier);
    // An item may lie in an inner category. Then the outer tab is tapped first and the inner one
    // looked for in the strip that appears.
    const Category outer = ShopItemCategoryRelations::GetParentCategoryFor(item->category);
    mPlayer.Tap(Tab(outer == Category::kNone ? item->category : outer));
    mPlayer.Wait(0.7f);
    if (outer != Category::kNone)
    {
        ItemSelectionInputHandler& strip = *shop->GetCurrentItemSelectionInputHandler();
        for (int i = 0; i < strip.GetSubCategoryAmount(); ++i)
            if (const auto* entry = As<HighlightableCategory>(strip.GetSubCategory(i)); entry && entry->category == item->category)
            {
                strip.ShowItem(identifier, false, i);               // others may be in view
                mPlayer.Tap(entry->object());
                break;
            }
        mPlayer.Wait(0.7f);
    }
    // Fetched again, as the taps may have brought up another strip. If the wanted category isn't
    // shown, the tile would be looked for in the wrong place, so the search ends here.
    ItemSelectionInputHandler* strip = shop->GetCurrentItemSelectionInputHandler();
    if (!strip || shop->GetCurrentlyShownCategory() != item->category)
        return nullptr;
    strip->ShowItem(identifier, false);
    const ShopHudItem* tile = strip->GetShopHudItemForShopItem(item);
    return tile && item->CanBeBought() ? tile->object()->FindNamed("_iconSprite") : nullptr;
}

// Who can't leaves the shop to earn it.
bool Reader::CanPay(const std::vector<CurrencyPrices>& price)
{
    // False also when the earning went well: the shop is closed by then, so the caller has to
    // stop, and a later step starts the purchase anew.
    if (ResourceManager::GetMissingResources(price).empty())
        return true;
    mPlayer.Back();
    mPlayer.Wait(1);
    mHand.Earn(price);
    return false;
}

// On something that stands on the pasture.
void Reader::UseOn(ItemEnum item, const SceneObject* thing)
{
    if (!thing)
        return;
    // Comes before PlaceOf, so that the place handed to Use is the one after scrolling and lies
    // within reach.
    LookAt(thing);
    Use(item, mPlayer.PlaceOf(thing));
}

// One that stands already will do: an arrow will come.
void Reader::PutUp(ItemEnum item)
{
    if (ObjectPool::GetInstance().GetObjectsInPasture(ShopItemHolder::GetInstance()->GetItem(item)->poolType).empty())
        Build(item);
}

void Reader::Build(ItemEnum item)
{
    // x is a share of the width, y is in pixels. The counter moves on with each build, so a spot
    // that was taken isn't tried twice running: from 0, Step makes it 1, Build takes { 0.5f, 200 }
    // and leaves 2, and the next step builds at index 3.
    const Vector2 places[] = { { 0.66f, 130 }, { 0.5f, 200 }, { 0.8f, 180 }, { 0.4f, 120 }, { 0.6f, 230 } };
    const Vector2 place = places[mTries++ % std::size(places)];
    Use(item, { place.x * Width(), place.y });
}

ItemEnum Reader::NamedColour() const
{
    // The name of the colour is the end of the task text. Only purple is looked for; whatever else
    // stands there gives turquoise.
    const auto isNamed = [&](ItemEnum paint) { return mTask.ends_with(ShopItemHolder::GetInstance()->GetItem(paint)->GetLocalizedDisplayName()); };
    return isNamed("ItemColorPurple"_item) ? "ItemColorPurple"_item : "ItemColorTurquois"_item;
}

// ---------------------------------------------------------------- the pasture

// Drags what is seen there, be it a dialog or the pasture between sheep and clouds.
void Reader::LookAt(const SceneObject* thing)
{
    const float far = 0.27f * Width();
    const Vector2 middle = { Width() / 2, 300 };
    // Being within 27 percent of the width from the middle is enough. The place is read anew each
    // round, and after 20 drags it stops, for instance when the pasture has no more to scroll.
    for (int i = 0; i < 20 && std::abs(mPlayer.PlaceOf(thing).x - middle.x) > far; ++i)
    {
        // On a width of 1280 a thing at 1040 is 400 off, cut to 345.6, so the finger goes from
        // 812.8 to 467.2. Half the way on each side of the middle keeps both ends on the screen.
        const float way = std::clamp(mPlayer.PlaceOf(thing).x - middle.x, -far, far);
        mPlayer.Drag(middle + Vector2(way / 2, 0), middle - Vector2(way / 2, 0), 0.4f);
        mPlayer.Wait(0.5f);
    }
}

const SceneObject* Reader::Prop(ObjectPool::ObjectType type)
{
    const std::vector<SceneObject*> props = ObjectPool::GetInstance().GetObjectsInPasture(type);
    return props.empty() ? nullptr : props[0];
}

// The needle tells where to, and whoever carries it how far.
void Reader::FollowNeedle(ObjectPool::ObjectType type)
{
    const std::vector<SceneObject*> props = ObjectPool::GetInstance().GetObjectsInPasture(type);
    // Each prop of this type needs a child named Compass. Only one whose compass is shown can be
    // followed, and without it the step does nothing.
    const auto found = std::ranges::find_if(props, [](const SceneObject* one) { return one->FindNamed("Compass")->activeInTree(); });
    if (found == props.end())
        return;
    const SceneObject* prop = *found;
    const SceneObject* compass = prop->FindNamed("Compass");
    LookAt(prop);
    // Half a turn is taken off before the change to radians: at 180 degrees the way is along x, at
    // 270 along z.
    const float angle = (compass->FindNamed("Needle")->transform()->localEulerAngles().z - 180) / 180 * std::numbers::pi_v<float>;
    // With 5 to go, two carries aim 5 far and the third 3.
    const Vector3 way = Vector3(std::cos(angle), 0, std::sin(angle)) * mDistance * (++mCarried % 3 ? 1 : 0.6f);     // not to and fro past it
    const Camera* camera = Camera::Game();
    const Vector2 from = mPlayer.PlaceOf(prop);
    // The difference of two projected points turns the way on the ground into one on the screen.
    // It's added to the place where the prop is held, which needn't be its origin.
    Vector2 to = from + Vector2(camera->WorldToScreen(prop->transform()->position() + way) - camera->WorldToScreen(prop->transform()->position()));
    // Keeps the drop on the pasture and off the edges. A goal further away takes several rounds,
    // each with a new look at the needle.
    to = { std::clamp(to.x, 150.f, Width() - 150), std::clamp(to.y, 20.f, 400.f) };
    mHand.Write("  carries it on, with " + std::to_string(mDistance) + " to go");
    mPlayer.Drag(from, to, 1);
    // Something may stand there.
    for (const float part : { 0.85f, 1.1f, 0.7f, 0.5f })
    {
        mPlayer.Wait(0.5f);
        if (!PlaceablePropInputHandler::currentlyPlaced())
            break;
        mPlayer.Tap(Scenes::Named("Button_Accept"));
        mPlayer.Wait(0.5f);
        if (PlaceablePropInputHandler::currentlyPlaced())
            mPlayer.Drag(mPlayer.PlaceOf(Newcomer::BeingPlaced()), Lerp(from, to, part), 1);
    }
    mPlayer.Wait(0.5f);
}

void Reader::PhotographGhost()
{
    mHand.CloseShop();
    // Looks away in stretches of 10 until it's night, at most 60 times.
    for (int i = 0; i < 60 && !GlobalGameObjects::DayController()->IsNight(); ++i)
        mPlayer.LookAway(10);
    const SceneObject* ghost = Scenes::Named("Ghost");
    LookAt(ghost);
    mHand.Write("  takes a photo");
    mPlayer.Tap(GlobalGameObjects::ScreenshotDisplay()->GetButton());
    mPlayer.Wait(1);
}
