/*
 * Plays the game like a beginner who does what the tutorials ask. PlayUntil repeats Step until its
 * condition holds or time is up. Step answers an open dialog first, then finishes a placement,
 * then follows an arrow, and otherwise practises the active lessons by their entries in
 * mExercises. The exercises read the game's objects to learn where things are, but act through
 * taps, drags and a scripted finger. Most do one small thing and leave the rest to a later step,
 * so a missing cloud or price is no failure.
 */
#include "Tests/Play/Newcomer.h"

#include "Engine/Animation/AnimatorData.h"
#include "Engine/Core/ClassInfo.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenshotDisplay.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/ResourceInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Shop/ShopHud/CategoryTab.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"
#include "Scripts/World/Pasture/PastureLimitter.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/Player.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <gtest/gtest.h>
#include <utility>

// Named here because they serve below as template arguments of GetTutorial.
class TutorialDrinkWater;
class TutorialFlower;
class TutorialHeart;
class TutorialLongpressSheep;
class TutorialReignite;
class TutorialWood;

using enum ObjectPool::ObjectType;

// Asked anew at each call, in pixels, and as floats because the places are reckoned as fractions
// of it.
static Vector2 ScreenSize() { return { static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()) }; }

// The table is keyed by the lesson's class name, as ClassInfo gives it. The functions capture
// this, so a copied or moved Newcomer would still drive the old one. Targets such as Pointed(...)
// are looked up when an exercise runs, not when the table is built.
Newcomer::Newcomer(Player& player) : mPlayer(player)
{
    mExercises = {
        { "TutorialFeedSheep", [this] { CarrySheepTo(Pointed("TutorialFeedSheep")); } },
        { "TutorialTurnSheep", [this] { mPlayer.Tap(SheepInView()); mPlayer.Wait(2); } },
        { "TutorialThrowSheep", [this] { Throw(); } },
        { "TutorialRollSheep", [this] { PullTail(); } },
        { "TutorialPlay", [this] { PullTail(); CollectStars(); } },
        { "TutorialShop", [this] { Buy("ItemBuySheep"_item, Ground()); } },
        { "TutorialMoreSheep", [this] { Buy("ItemBuySheep"_item, Ground()); } },
        { "TutorialLongpressItem", [this] { PressItem(); } },
        { "TutorialMergeClouds", [this] { MergeClouds(); } },
        { "TutorialPuddlesSmall", [this] { MakeRain(0); } },
        { "TutorialPuddlesLarge", [this] { MakeRain(15); } },
        { "TutorialDrinkWater", [this] { CarrySheepTo(TutorialSystem::GetTutorial<TutorialDrinkWater>()->GetTarget()); } },
        { "TutorialSplitClouds", [this] { SplitCloud(); } },
        { "TutorialWool", [this] { Shear(); } },
        { "TutorialHat", [this] { Buy("ItemHatBasecap"_item, mPlayer.PlaceOf(SheepInView())); } },
        { "TutorialPhotoButton", [this] { mPlayer.Tap(GlobalGameObjects::ScreenshotDisplay()->GetButton()); } },
        { "TutorialPlantFlowers", [this] { Buy("ItemFlowerSeedling"_item, Ground()); } },
        { "TutorialFlower", [this] { CarrySheepTo(TutorialSystem::GetTutorial<TutorialFlower>()->GetTarget()); } },
        { "TutorialPartnerMale", [this] { CarryTheOtherTo(Pointed("TutorialPartnerMale")); } },
        { "TutorialPartnerFemale", [this] { CarryTheOtherTo(Pointed("TutorialPartnerFemale")); } },
        { "TutorialLove", [this] { BringTogether(); } },
        { "TutorialHeart", [this] { BringCloudTo(TutorialSystem::GetTutorial<TutorialHeart>()->GetTarget()); } },
        { "TutorialIncreasePasture", [this] {
            // Earn is true only if the price is already covered. Otherwise it gathers a little,
            // and the sign is tapped when a later step finds enough.
            if (Earn(GlobalGameObjects::PastureLimitter()->GetPriceForUpgrade(PastureLimitter::PastureSide::kSideRight)))
                TapOnBoard(RightSign());
        } },
        { "TutorialWood", [this] { Harvest(TutorialSystem::GetTutorial<TutorialWood>()->GetTarget()); } },
        { "TutorialTree", [this] { Buy("ItemTreeSeedling"_item, Ground()); } },
        { "TutorialCampfire", [this] { Buy("ItemCampFire"_item, Ground()); } },
        { "TutorialMoveObjects", [this] { MoveSomething(); } },
        { "TutorialLongpressSheep", [this] { Hold(TutorialSystem::GetTutorial<TutorialLongpressSheep>()->GetTarget()); } },
        { "TutorialThunderCloud", [this] { MergeClouds(); } },
        { "TutorialMushroom", [this] { StrikeWithLightning(Pointed("TutorialMushroom")); } },
        { "TutorialReignite", [this] { StrikeWithLightning(TutorialSystem::GetTutorial<TutorialReignite>()->GetTarget()); } },
        { "TutorialFireWood", [this] {
            // The arrow waits until a campfire can be paid for; until then each round goes into
            // earning.
            if (Earn(ShopItemHolder::GetInstance()->GetItem("ItemCampFire"_item)->itemPrice))
                TapArrow();
        } },
        { "TutorialTrampoline", [this] { PlayWith(kPropTrampoline, 1); } },
        { "TutorialSwing", [this] { PlayWith(kPropSwing, 1); } },
        { "TutorialSeesaw", [this] { PlayWith(kPropSeesaw, 2); } },
        { "TutorialPoison", [this] { CarryPoisonedSheepTo(Pointed("TutorialPoison")); } },
        { "TutorialHeat", [this] { WarmSheep(); } },
    };
}

// The condition is asked first, so one that already holds costs no step. The time limit is looked
// at between steps: with 5 minutes the end lies 300 seconds ahead, but a long exercise may run
// past it.
bool Newcomer::PlayUntil(const std::function<bool()>& isThere, int minutes)
{
    const Date end = Date::Now().AddSeconds(minutes * 60);
    while (!isThere())
    {
        if (Date::Now() > end)
            return false;
        if (mIsInterrupted)
            EndAndBeginAnew();
        if (mIsWilful)
            DoAsItLikes();
        Step();
        NoteWhatIsLearned();
    }
    return true;
}

// Leaves and returns once for each moment. A moment is made of the running lessons and their
// progress, for example "TutorialShop 1 ", and no running lesson is a moment, too.
void Newcomer::EndAndBeginAnew()
{
    std::string moment;
    for (const ClassInfo one : ClassInfo::List<Tutorial>())
        if (const Tutorial* lesson = TutorialSystem::GetTutorial(one); lesson && lesson->IsRunning())
            moment += Format("{0} {1} ", one.name(), lesson->GetProgress());
    // Without this memory it would restart before each step and get no further.
    if (!mMoments.insert(moment).second)
        return;
    Write("leaves at " + moment);
    // Whatever wasn't kept by the game is lost here, and objects from before the restart must not
    // be used after it. If playing can't go on, that is written down and the loop continues.
    mPlayer.Restart();
    if (!mPlayer.StartPlaying())
        Write("  can't go on");
    mPlayer.Wait(1);
}

// Does something nobody asked for, between the steps. An open dialog or a thing being placed is
// left alone, since both wait for an answer of their own.
void Newcomer::DoAsItLikes()
{
    if (GlobalGameObjects::PopupManager()->IsPopupOpen() || PlaceablePropInputHandler::currentlyPlaced())
        return;
    // Odd counts act and even ones do nothing, so five calls in ten bring a whim: 1 throws, 3
    // pulls a tail, 10 gives 0 and rests. Earn moves the same counter, which shifts the sequence.
    switch (++mWhims % 10)
    {
    case 1: return Throw();
    case 3: return PullTail();
    case 5: return MergeClouds();
    case 7: return SplitCloud();
    case 9: return mPlayer.Tap(SheepInView());
    default: return;
    }
}

void Newcomer::NoteWhatIsLearned()
{
    // insert tells whether the name is new, so a finished lesson is written down once although it
    // is seen finished after each later step.
    for (const ClassInfo one : ClassInfo::List<Tutorial>())
        if (TutorialSystem::IsTutorialFinished(one) && mLearned.insert(one.name()).second)
            Write("has learned " + one.name());
    // Compares with the amount after the step before. More gems are fine and become the new
    // measure; fewer fail the test. From 20 to 15 it reports 5 paid, along with the last entry,
    // which tells what it was doing.
    const int gems = GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem);
    if (gems < mGems)
        ADD_FAILURE() << "paid " << mGems - gems << " gems; its last words: " << mLastEntry;
    mGems = gems;
}

// Being set is enough, whatever the value. Write uses the value as the folder for the pictures.
bool Newcomer::HasAlbum() { return std::getenv("ALBUM") != nullptr; }

// An entry equal to the last one is dropped, so that waiting for the same thing doesn't fill the
// log. With an album each entry that is written also takes a frame, so adding a Write changes the
// course of such a run.
void Newcomer::Write(const std::string& entry)
{
    if (entry == mLastEntry)
        return;
    mLastEntry = entry;
    const std::string time = Date::Now().Format("HH:mm:ss");
    std::printf("%s  %s\n", time.c_str(), entry.c_str());
    // Puts the line out at once, so that it isn't lost if the program ends abruptly in what
    // follows.
    std::fflush(stdout);
    if (!HasAlbum())
        return;
    // Each takes a frame. One that isn't kept does, too, so that the same happens.
    const char* from = std::getenv("ALBUM_FROM");
    // Compares text, which works because HH:mm:ss has a fixed width: "08:59:59" comes before
    // "09:05:00". ALBUM_FROM needs the leading zero as well, since "9:05:00" would sort after
    // "10:00:00".
    if (from && time < from)
        mPlayer.Frames(1);
    else
        mPlayer.SavePicture(Format("{0}/{1} {2}.png", std::getenv("ALBUM"), time, ++mPictures));
}

// One branch for each step, in order of urgency: a dialog or a placement would get in the way of
// other taps. FollowArrow tells whether it has tapped; if not, the exercises have their turn.
void Newcomer::Step()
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

// It never spends any, since nobody has to.
static bool CostsGems(const PopupQueue::PopupParameters& asked)
{
    // Only this kind of question carries prices. For any other the cast gives null, and it counts
    // as costing no gems.
    const auto* offer = dynamic_cast<const PopupQueue::PopupYesNoPriceParameters*>(&asked);
    return offer && std::ranges::any_of(offer->Prices, [](const CurrencyPrices& price) { return price.resource == Resource::Gem; });
}

void Newcomer::AnswerDialog()
{
    mPlayer.Wait(0.7f);                             // to read it
    // Read after the wait, because the dialog may have closed in the meantime. Parameters and
    // dialog are both needed; if either is gone there is nothing to answer.
    const auto& asked = PopupQueue::currentlyOpenPopupParameters();
    const Popup* dialog = PopupQueue::GetCurrentPopup();
    if (!asked || !dialog)
        return;
    // The kinds of dialog keep their description in different types, so each is tried. Where none
    // fits, the text stays empty.
    std::string text;
    if (const auto* bubble = dynamic_cast<const PopupQueue::PopupSpeechbubbleParameters*>(asked.get()))
        text = bubble->Description;
    if (const auto* board = dynamic_cast<const PopupQueue::PopupTutorialBoardParameters*>(asked.get()))
        text = board->Description;
    if (const auto* challenge = dynamic_cast<const PopupQueue::PopupGemChallengeParametersCommon*>(asked.get()))
        text = challenge->Description;
    Write(asked->PopupType->Name() + ": " + kzutil::Language::Get(text));
    // A speech bubble is answered by tapping the bubble itself, so it comes before the search for
    // buttons.
    if (const SceneObject* bubble = Scenes::Named("Popup_Speechbubble"); bubble && bubble->activeInTree())
        return mPlayer.Tap(bubble->FindNamed("StretchBox"));
    // Takes the first of the three that is active. An offer for gems passes over all of them, and
    // Back closes it instead.
    for (const char* button : { "ButtonConfirm", "ButtonYes", "ButtonOK" })
        if (const SceneObject* found = Scenes::Named(button); found && found->activeInTree() && !CostsGems(*asked))
            return mPlayer.Tap(found);
    Write("  closes it");
    mPlayer.Back();
}

static std::string Caption(const SceneObject& arrow)
{
    // The text lies beside the arrow, below its grandparent, so the arrow must hang at least two
    // levels deep.
    const TextBox* text = arrow.parent()->parent()->InChildren<TextBox>();
    return text ? text->text() : "";
}

// While one only wants to be tapped. Others point at what an exercise is about, so it turns to those in between.
bool Newcomer::FollowArrow()
{
    // A lesson that is being highlighted wants its arrow tapped. Without one the turn isn't
    // counted, because the condition below stops at its first part.
    const bool isAsked = std::ranges::any_of(ClassInfo::List<Tutorial>(), [](ClassInfo one) {
        const Tutorial* lesson = TutorialSystem::GetTutorial(one);
        return lesson && lesson->GetState() == Tutorial::TutorialState::kStateHighlight;
    });
    // exchange returns the old value and stores its opposite. From false it taps and leaves true;
    // the next time it finds true, goes to the exercises and leaves false. If there is no arrow to
    // tap, the turn is used up all the same.
    return isAsked && !std::exchange(mHasFollowed, !mHasFollowed) && TapArrow();
}

// Some wait unseen: the book's, while the open shop has pushed it away.
std::vector<const SceneObject*> Newcomer::Arrows()
{
    // Looks at the size in the world, since an arrow can be shrunk away through its parents while
    // it is still there. Below 0.01 it counts as unseen.
    std::vector<const SceneObject*> arrows;
    for (const SpriteRenderer* part : TutorialSystem::GetTutorialDisplay()->object()->AllInChildren<SpriteRenderer>())
        if (part->object()->name() == "Arrow" && part->transform()->worldScale().x > 0.01f)
            arrows.push_back(part->object());
    return arrows;
}

// One after the other.
bool Newcomer::TapArrow()
{
    // The counter runs on between calls, so two arrows are tapped as 0, 1, 0, 1. It returns false
    // only if no arrow is visible, which lets Step and DoExercises go on without one.
    const std::vector<const SceneObject*> arrows = Arrows();
    if (arrows.empty())
        return false;
    const SceneObject* arrow = arrows[mNextArrow++ % arrows.size()];
    Write("taps the arrow: " + Caption(*arrow));
    // When lost it goes by the place the tip points at; otherwise it taps the arrow itself.
    mPlayer.Tap(mIsLost ? PlaceBefore(*arrow) : mPlayer.PlaceOf(arrow));
    return true;
}

// The button that it seems to mean. Without any there, itself: that counts for what it shows on the pasture.
Vector2 Newcomer::PlaceBefore(const SceneObject& arrow) const
{
    // How far beyond the tip it looks.
    constexpr float kFar = 40;                              // pixels
    const Camera& ui = *GlobalGameObjects::UICamera();
    // The arrow hangs from its tip, so the parent's position is the tip and the arrow's own place
    // lies behind it. With the arrow at (100, 100) and the tip at (130, 100), the place is 40
    // further on: (170, 100).
    const Vector2 tip = ui.WorldToScreen(arrow.parent()->transform()->position());
    const Vector2 place = tip + (tip - mPlayer.PlaceOf(&arrow)).normalized() * kFar;
    const Vector3 onInterface = ui.ScreenToWorld({ place, 0 });
    // Compares x and y only, because a button may lie at another depth than the point that was
    // converted.
    const bool isButton = std::ranges::any_of(TutorialDisplay::FindInterface(arrow), [&](const Collider* button) {
        const Vector3 far = onInterface - button->bounds().center;
        return std::abs(far.x) < button->bounds().extents.x && std::abs(far.y) < button->bounds().extents.y;
    });
    return isButton ? place : mPlayer.PlaceOf(&arrow);
}

// ---------------------------------------------------------------- what it asks for

void Newcomer::DoExercises()
{
    // Goes through the active lessons one after the other, so one step can practise several. The
    // dialog is asked about before each, because an exercise may have opened one; the others then
    // wait for a later step.
    for (const ClassInfo one : ClassInfo::List<Tutorial>())
    {
        const Tutorial* lesson = TutorialSystem::GetTutorial(one);
        if (!lesson || lesson->GetState() != Tutorial::TutorialState::kStateActive || GlobalGameObjects::PopupManager()->IsPopupOpen())
            continue;
        Write("practises " + one.name());
        // A lesson without an entry in the table is practised by tapping its arrow.
        if (const auto exercise = mExercises.find(one.name()); exercise != mExercises.end())
            exercise->second();
        else
            TapArrow();
    }
    CollectStars();
    mPlayer.Wait(1);
}

// The lesson must exist, which holds for the exercises because they run while it is active. It may
// have nothing highlighted; those who use the result accept null.
const SceneObject* Newcomer::Pointed(const std::string& lesson)
{
    return TutorialSystem::GetTutorial(ClassInfo::Find<Tutorial>(lesson))->GetHighlightedObject();
}

// Open ground to the right of the middle. y counts from the bottom: on 1280 by 720 this is about
// (845, 130).
Vector2 Newcomer::Ground() { return { ScreenSize().x * 0.66f, ScreenSize().y * 0.18f }; }
// The counters' corner at the top right, where a tap would not reach the pasture. On 1280 by 720
// it is x above 1130 and y above 432.
static bool IsBehindCounters(Vector2 place) { return place.x > ScreenSize().x - 150 && place.y > ScreenSize().y * 0.6f; }
// Leaves a margin of 20 pixels on each side, so that things at the very edge are brought in first.
static bool IsInView(Vector2 place) { return place.x > 20 && place.x < ScreenSize().x - 20 && place.y > 20 && place.y < ScreenSize().y - 20; }

// The one nearest the middle.
const SceneObject* Newcomer::Sheep() const
{
    // Goes by the horizontal distance, since the view is moved sideways. Sheep that have gone are
    // skipped, and without any the result is null.
    const SceneObject* nearest = nullptr;
    const auto distance = [&](const SceneObject* sheep) { return std::abs(mPlayer.PlaceOf(sheep).x - ScreenSize().x / 2); };
    for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
        if (sheep && (!nearest || distance(sheep->object()) < distance(nearest)))
            nearest = sheep->object();
    return nearest;
}

const SceneObject* Newcomer::Woolliest() const
{
    // Babies are left out. If there is nobody else, the sheep nearest the middle has to do.
    const FlockSheep* woolliest = nullptr;
    for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
        if (sheep && !sheep->IsBaby() && (!woolliest || sheep->GetWoolSize() > woolliest->GetWoolSize()))
            woolliest = sheep;
    return woolliest ? woolliest->object() : Sheep();
}

// May move the view and close the shop on the way, so screen places read before this call may no
// longer be right.
const SceneObject* Newcomer::SheepInView()
{
    const SceneObject* sheep = Sheep();
    if (!IsInView(mPlayer.PlaceOf(sheep)))
        LookFor(sheep);
    return sheep;
}

// The first that the pool lists, whether in view or not, or null if there is none.
const SceneObject* Newcomer::Any(ObjectPool::ObjectType type) const
{
    const std::vector<SceneObject*> all = ObjectPool::GetInstance().GetObjectsInPasture(type);
    return all.empty() ? nullptr : all.front();
}

// The one that its lesson shows.
const SceneObject* Newcomer::RightSign() const
{
    const std::vector<SceneObject*> signs = ObjectPool::GetInstance().GetObjectsInPasture(kPropIncreasePastureSign);
    // The sign furthest right in the world, not on the screen, so the view doesn't matter. With no
    // signs max_element gives the end, which becomes null.
    const auto last = std::ranges::max_element(signs, {}, [](const SceneObject* sign) { return sign->transform()->position().x; });
    return last == signs.end() ? nullptr : *last;
}

const SceneObject* Newcomer::FirstInView(ObjectPool::ObjectType type) const
{
    for (const SceneObject* thing : ObjectPool::GetInstance().GetObjectsInPasture(type))
        if (IsInView(mPlayer.PlaceOf(thing)))
            return thing;
    return nullptr;
}

// Told so if an arrow means a place less than 100 pixels from the chest.
bool Newcomer::IsToldToCloseShop() const
{
    constexpr float kWide = 100;                            // pixels
    const Vector2 chest = mPlayer.PlaceOf(GlobalGameObjects::ShopHud()->GetChest());
    return std::ranges::any_of(Arrows(), [&](const SceneObject* arrow) { return (PlaceBefore(*arrow) - chest).magnitude() < kWide; });
}

// The first time back may only put down what was taken from it.
void Newcomer::CloseShop()
{
    // When lost it doesn't know that the shop is in the way, and leaves it open until an arrow
    // says so. Those who call this can't rely on the shop being closed.
    if (mIsLost && !IsToldToCloseShop())
        return;
    // Two tries at most. An open dialog stops it, because Back would answer that instead of
    // closing the shop.
    for (int i = 0; i < 2 && GlobalGameObjects::ShopHud()->shopVisible && !GlobalGameObjects::PopupManager()->IsPopupOpen(); ++i)
    {
        mPlayer.Back();
        mPlayer.Wait(0.7f);
    }
}

// By moving the view.
void Newcomer::LookFor(const SceneObject* thing)
{
    // Also happens when there is nothing to look for.
    CloseShop();
    // Drags low on the screen, on the ground, so that the finger is less likely to take hold of a
    // sheep or a cloud.
    const Vector2 ground = { ScreenSize().x / 2, ScreenSize().y * 0.06f };
    const Ref<const SceneObject> isThere = thing;           // it may go meanwhile
    // Done when the thing is within 30 percent of the width from the middle, 384 pixels on 1280,
    // or after eight drags. It may therefore still be out of view afterwards.
    for (int i = 0; isThere && i < 8 && std::abs(mPlayer.PlaceOf(thing).x - ground.x) > ScreenSize().x * 0.3f; ++i)
    {
        // The view goes against the finger. A thing at x 200 is 440 left of the middle, so the
        // finger goes 400 to the right and brings it to about 600, if the view follows evenly.
        const float step = mPlayer.PlaceOf(thing).x < ground.x ? 400 : -400;
        mPlayer.Drag(ground, ground + Vector2(step, 0), 0.4f);
        mPlayer.Wait(0.5f);
    }
}

// Null is allowed and taps nothing. The place is read by the tap itself, after the view has moved.
void Newcomer::TapOn(const SceneObject* thing)
{
    LookFor(thing);
    if (!thing)
        return;
    Write("  taps " + thing->name());
    mPlayer.Tap(thing);
}

// What stands before a sign mostly hides its post.
void Newcomer::TapOnBoard(const SceneObject* sign)
{
    LookFor(sign);
    if (!sign)
        return;
    Write("  taps " + sign->name());
    // Measures from the foot through the sign's place and 0.6 of that way beyond. With the foot at
    // y 200 and the place at y 250 it taps y 280, on the upper part.
    const Vector2 foot = Camera::Game()->WorldToScreen(sign->transform()->position());
    mPlayer.Tap(foot + (mPlayer.PlaceOf(sign) - foot) * 1.6f);
}

void Newcomer::CarrySheepTo(const SceneObject* thing, const SceneObject* sheep)
{
    // The shop goes first, since it would lie over the pasture. Without a thing to go to, that is
    // all that happens.
    CloseShop();
    if (!thing)
        return;
    LookFor(sheep);
    // Without a sheep named by the caller it takes the one nearest the middle. It is put down
    // right on the thing, and the wait gives it time to do something there.
    Carry(sheep ? *sheep : *SheepInView(), *thing, 0);
    mPlayer.Wait(10);
}

// Puts sheep on a toy and pushes it now and then: some pushes come at the right moment.
void Newcomer::PlayWith(ObjectPool::ObjectType type, size_t riders)
{
    CloseShop();
    const SceneObject* toy = Any(type);
    if (!toy)
        return;
    // A copy, because the flock may change while sheep are carried. The references in it tell
    // afterwards which are gone.
    const std::vector<Ref<FlockSheep>> flock = GlobalGameObjects::FlockManager()->mSheeps;
    for (size_t i = 0; i < std::min(riders, flock.size()); ++i)
        if (flock[i])
        {
            LookFor(flock[i]->object());
            Carry(*flock[i]->object(), *toy, 0);
        }
    // 25 taps with 0.45 between them take more than 11 seconds and fall at different moments of
    // the toy's movement.
    for (int i = 0; i < 25; ++i)
    {
        mPlayer.Tap(toy);
        mPlayer.Wait(0.45f);
    }
}

void Newcomer::CarryPoisonedSheepTo(const SceneObject* herbs)
{
    // Returns with the first poisoned sheep, so the list isn't walked any further after the
    // carrying has let time pass.
    for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
        if (sheep && sheep->poison.isPoisoned())
            return CarrySheepTo(herbs, sheep->object());
    CarrySheepTo(herbs);                                    // it has got well, but they still want to be tasted
}

// With a hot-water bottle; when none freezes any more, anyone.
void Newcomer::WarmSheep()
{
    // Starts with the sheep nearest the middle and replaces it by a freezing one; among several
    // the last in the flock is taken.
    const SceneObject* cold = Sheep();
    for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
        if (sheep && sheep->heat.isFreezing())
            cold = sheep->object();
    // Must come before the place is read, since that is a place on the screen and changes with the
    // view.
    LookFor(cold);
    Buy("ItemHotWaterBottle"_item, mPlayer.PlaceOf(cold));
}

// One that isn't in love yet.
void Newcomer::CarryTheOtherTo(const SceneObject* flower)
{
    CloseShop();
    // A love value below LIMIT_LOW means being in love, so this takes the first grown sheep at or
    // above it. If there is none, any sheep is carried there.
    for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
        if (flower && sheep && !sheep->IsBaby() && sheep->love.value() >= SheepValue::LIMIT_LOW)
        {
            LookFor(sheep->object());
            Carry(*sheep->object(), *flower, 0);
            return mPlayer.Wait(10);
        }
    CarrySheepTo(flower);
}

// At the screen's edge the view goes along.
void Newcomer::Carry(const SceneObject& sheep, const SceneObject& thing, float beside)
{
    // Worked out anew at each call, because the view may move under the finger. The distance goes
    // toward the middle, so as not to leave the screen: with 90, x 400 becomes 490 and x 1000
    // becomes 910.
    const auto placeBeside = [&] {
        const Vector2 place = mPlayer.PlaceOf(&thing);
        return place + Vector2(place.x < ScreenSize().x / 2 ? beside : -beside, 0);
    };
    Vector2 finger = mPlayer.PlaceOf(&sheep);
    // Moves in 30 frames and ends exactly on the place, since the last step is 30/30. It remembers
    // that place as the start of the next stretch.
    const auto carryTo = [&](Vector2 place) {
        for (int i = 1; i <= 30; ++i)
        {
            ScriptedInput::MoveFinger(0, Lerp(finger, place, static_cast<float>(i) / 30));
            mPlayer.Frames(1);
        }
        finger = place;
    };
    ScriptedInput::PressFinger(0, finger);
    // For a goal outside the view the finger goes to 10 pixels from the nearer edge and rests
    // there, at its own height, until the goal is within 40 percent of the width from the middle.
    // After 10 it goes on in any case.
    if (!IsInView(mPlayer.PlaceOf(&thing)))
    {
        carryTo({ mPlayer.PlaceOf(&thing).x < finger.x ? 10 : ScreenSize().x - 10, finger.y });
        mPlayer.WaitUntil([&] { return std::abs(mPlayer.PlaceOf(&thing).x - ScreenSize().x / 2) < ScreenSize().x * 0.4f; }, 10);
    }
    carryTo(placeBeside());
    for (int i = 0; i < 30; ++i)                            // the view may still glide, and the sheep comes after the finger
    {
        ScriptedInput::MoveFinger(0, placeBeside());
        mPlayer.Frames(1);
    }
    // There is no way out between pressing and lifting, and there mustn't be: a finger left down
    // would disturb whatever is done next.
    ScriptedInput::LiftFinger(0);
}

void Newcomer::Throw()
{
    const Vector2 place = mPlayer.PlaceOf(SheepInView());
    // Throws upward and toward the middle, so that the sheep stays in view: from x 300 it goes to
    // 450, from 1000 to 850.
    mPlayer.Throw(place, place + Vector2(place.x < ScreenSize().x / 2 ? 150 : -150, 200));
    mPlayer.Wait(4);
}

void Newcomer::PullTail()
{
    CloseShop();
    const SceneObject* sheep = SheepInView();
    const auto* tail = sheep->InChildren<SheepPartTailCollider>();
    if (!tail)
        return;
    const Vector2 place = Camera::Game()->WorldToScreen(tail->transform()->position());
    // Pulls away from the body: a tail to the left of the sheep's place is drawn further left,
    // otherwise to the right.
    mPlayer.Drag(place, place + Vector2(place.x < mPlayer.PlaceOf(sheep).x ? -180 : 180, 0));
    mPlayer.Wait(4);
}

// Two who are in love. Without any it gives flowers to those who are near.
void Newcomer::BringTogether()
{
    CloseShop();
    // The first grown sheep in love is kept, and the search goes on for one of the other gender.
    // With two males and then a female it is the first male who is carried to her.
    const FlockSheep* first = nullptr;
    for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
    {
        if (!sheep || sheep->IsBaby() || sheep->love.value() >= SheepValue::LIMIT_LOW)
            continue;
        if (!first)
            first = sheep;
        else if (first->gender() != sheep->gender())
        {
            Write("  carries " + first->Name() + " to " + sheep->Name());
            LookFor(first->object());
            // Puts it down 90 pixels beside the other, not on top. Waiting for the heart may
            // change the flock, so the method returns instead of walking the list further.
            Carry(*first->object(), *sheep->object(), 90);
            mPlayer.WaitUntil([this] { return Any(kSheepHeart) != nullptr; }, 20);
            return;
        }
    }
    Write("  sees no couple");
    // Without a flower in view this only closes the shop.
    CarrySheepTo(FirstInView(kConsumableFlower));
}

void Newcomer::CollectStars()
{
    if (GlobalGameObjects::ResourceManager()->IsAtResourceLimit(Resource::HappyStars))
        return;
    // Those in flight come before those on the ground. It taps one star at most, which also ends
    // the walk through the lists before they can change.
    for (const auto type : { kDefaultResourceStarFlying, kDefaultResourceStar })
        for (const SceneObject* star : ObjectPool::GetInstance().GetObjectsInPasture(type))
            if (const Vector2 place = mPlayer.PlaceOf(star);
                star->activeInTree() && IsInView(place) && !IsBehindCounters(place) && !star->Get<ResourceInputHandler>()->isCollected())
            {
                Write("taps a star");
                return mPlayer.Tap(star);
            }
}

void Newcomer::Shear()
{
    // The view is moved before the place is read, because the scissors are dropped at a place on
    // the screen.
    const SceneObject* sheep = Woolliest();
    LookFor(sheep);
    Buy("ItemScissors"_item, mPlayer.PlaceOf(sheep));
}

// True means that nothing is missing and it can be bought now. Otherwise it does one thing toward
// the first missing resource and returns false, even if that was enough; the caller tries again in
// a later step.
bool Newcomer::Earn(const std::vector<CurrencyPrices>& price)
{
    using enum Resource;
    const ResourceManager::Prices missing = ResourceManager::GetMissingResources(price);
    if (missing.empty())
        return true;
    Write(Format("  is short of {0} {1}", missing[0].amount, NameOf(missing[0].resource)));
    switch (missing[0].resource)
    {
    case HappyStars:
        // With no whims in between, two calls in three pull a tail and the third feeds a sheep.
        // The counter is the one that DoAsItLikes uses.
        if (++mWhims % 3)
            PullTail();
        else
            CarrySheepTo(FirstInView(kConsumableGrass));        // hungry ones give none
        CollectStars();
        break;
    case Wool: Shear(); break;
    case Wood: Harvest(kPropTree); break;
    case Petal: Harvest(kConsumableFlower); break;
    default: break;
    }
    return false;
}

void Newcomer::Harvest(ObjectPool::ObjectType type)
{
    CloseShop();
    // Takes the first plant that has something to give and leaves the list at once, as harvesting
    // lets time pass.
    for (const SceneObject* plant : ObjectPool::GetInstance().GetObjectsInPasture(type))
        if (const auto* gifts = plant->Get<ItemSpawner>(); gifts && gifts->canBeHarvested())
            return Harvest(plant);
    Write("  waits until something glitters");
    mPlayer.Wait(10);
}

// Taps it until it stops glittering.
void Newcomer::Harvest(const SceneObject* plant)
{
    CloseShop();
    LookFor(plant);
    ++mTries;
    // Null is allowed: without a plant, or without gifts on it, only the wait remains.
    const auto* gifts = plant ? plant->Get<ItemSpawner>() : nullptr;
    // Asked again before each tap, so it stops as soon as nothing is left, and after 20 taps in
    // any case.
    for (int i = 0; i < 20 && gifts && gifts->canBeHarvested(); ++i)
        TapOn(plant);
    mPlayer.Wait(2);
}

void Newcomer::Hold(const SceneObject* thing)
{
    CloseShop();
    if (thing)
        mPlayer.Press(mPlayer.PlaceOf(thing), 1.5f);
    mPlayer.Wait(1);
}

// Holds a tree or what else is in view until it can be moved, and puts it down beside.
void Newcomer::MoveSomething()
{
    // Trees are tried first, then stones, then the last kind. FinishPlacing does nothing if the
    // long press hasn't loosened the thing.
    for (const auto type : { kPropTree, kPropStone, kPropHeylevers })
        if (const SceneObject* thing = FirstInView(type))
        {
            Write("  moves " + thing->name());
            LookFor(thing);                                 // it may stand behind the counters
            Hold(thing);
            return FinishPlacing(0.5f);
        }
    Write("  sees nothing to move");
}

// ---------------------------------------------------------------- the shop

bool Newcomer::OpenShop()
{
    // A shop that is already on the screen is taken as open at once. After the tap on the chest it
    // also has to stand still, since its tiles would otherwise move away from the places that are
    // read.
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    if (shop->IsShopOnScreen())
        return true;
    mPlayer.Tap(shop->GetChest()->FindNamed("front"));
    return mPlayer.WaitUntil([&] { return shop->IsShopOnScreen() && !shop->IsShopMoving(); }, 3);
}

const SceneObject* Newcomer::Find(ItemEnum item)
{
    ShopHud* shop = GlobalGameObjects::ShopHud();
    const ShopItem* wanted = ShopItemHolder::GetInstance()->GetItem(item);
    // The comma writes the reason first and then yields null, so the caller sees a plain failure
    // and the log tells why.
    if (!OpenShop())
        return Write("  can't open the chest"), nullptr;
    mPlayer.Wait(0.5f);
    // Tapped only if another category is shown; then the strip gets time to change.
    if (shop->GetCurrentlyShownCategory() != wanted->category)
        mPlayer.Tap(shop->GetCategoryInputHandler()->GetCategoryTabForCategory(wanted->category)->object());
    mPlayer.Wait(0.7f);
    // Hats and paint lie behind tiles of their own.
    ItemSelectionInputHandler* strip = shop->GetCurrentItemSelectionInputHandler();
    // Opens the tiles one by one. If one leads to the wrong category, the tab of kNone leads back
    // and the next is tried.
    for (int i = 0; strip && i < strip->GetSubCategoryAmount() && shop->GetCurrentlyShownCategory() != wanted->category; ++i)
    {
        mPlayer.Tap(strip->GetSubCategory(i)->object());
        mPlayer.Wait(0.7f);
        if (shop->GetCurrentlyShownCategory() == wanted->category)
            break;
        if (const CategoryTab* back = shop->GetCategoryInputHandler()->GetCategoryTabForCategory(ShopItem::ShopItemCategory::kNone))
            mPlayer.Tap(back->object());
        mPlayer.Wait(0.7f);
    }
    // Asked for again, because a tile that was opened can have brought a strip of its own.
    strip = shop->GetCurrentItemSelectionInputHandler();
    if (!strip || shop->GetCurrentlyShownCategory() != wanted->category)
        return Write("  sees no items"), nullptr;
    // Brings the item into view first, since the caller drags or presses the place where its
    // picture is.
    strip->ShowItem(item, false);
    const ShopHudItem* tile = strip->GetShopHudItemForShopItem(wanted);
    return tile ? tile->object()->FindNamed("_iconSprite") : nullptr;
}

void Newcomer::Buy(ItemEnum item, Vector2 place)
{
    const ShopItem& wanted = *ShopItemHolder::GetInstance()->GetItem(item);
    // An item with charges left needs no price. For others, too little money ends the attempt here
    // after a bit of earning.
    if (!wanted.HasCharges() && !Earn(wanted.itemPrice))
        return;
    const SceneObject* tile = Find(item);
    if (!tile)
        return Write("  doesn't find it in the shop");
    mPlayer.Drag(mPlayer.PlaceOf(tile), place, 1);
    mPlayer.Wait(0.7f);
    // Some items take effect where they are dropped. Others are now waiting to be placed, and that
    // has to be finished before the shop can be used again.
    if (PlaceablePropInputHandler::currentlyPlaced())
        FinishPlacing();
}
const SceneObject* Newcomer::BeingPlaced()
{
    const SceneObject* display = Scenes::Named("Placement");
    // While the display shows an icon, that is what the finger must take; otherwise it is the
    // thing itself.
    const SceneObject* icon = display && display->childCount() > 0 ? display->Child(0) : nullptr;
    return icon && icon->active() ? icon : PlaceablePropInputHandler::currentlyPlaced();
}

// Where something else stands, it tries the ground beside. What is neither bought nor refused keeps the shop away.
void Newcomer::FinishPlacing(float firstPlace)
{
    // An open dialog ends the attempts as well: it belongs to AnswerDialog in the next step.
    const auto isAsked = [] { return PlaceablePropInputHandler::currentlyPlaced() && !GlobalGameObjects::PopupManager()->IsPopupOpen(); };
    // Fractions of the screen, counted from the bottom left: the second is (448, 72) on 1280 by
    // 720.
    static constexpr Vector2 kPlaces[] = { { 0.5f, 0.18f }, { 0.35f, 0.1f }, { 0.75f, 0.26f }, { 0.2f, 0.16f }, { 0.6f, 0.34f }, { 0.85f, 0.12f }, { 0.45f, 0.26f }, { 0.3f, 0.32f } };
    // Round -1 is the caller's own place, followed by the eight from the list, so there are nine
    // tries at most.
    for (int i = -1; i < static_cast<int>(std::size(kPlaces)); ++i)
    {
        if (!isAsked())
            return;
        const Vector2 place = i < 0 ? Vector2(firstPlace, 0.18f) : kPlaces[i];
        // A first place of 0 or less means to leave the thing where it is and just accept.
        if (place.x > 0)
            mPlayer.Drag(mPlayer.PlaceOf(BeingPlaced()), place * ScreenSize(), 0.5f);
        Write("  puts it there");
        mPlayer.Tap(Scenes::Named("Button_Accept"));
        mPlayer.Wait(0.6f);
    }
    if (!isAsked())
        return;
    Write("  finds no place for it");
    // Gives up, so that the shop is free again for the next exercise.
    mPlayer.Tap(Scenes::Named("Button_Cancel"));
    mPlayer.Wait(1);
}

void Newcomer::PressItem()
{
    // The sheep's tile is held for 1.5, not dragged, so nothing is bought.
    if (const SceneObject* tile = Find("ItemBuySheep"_item))
        mPlayer.Press(mPlayer.PlaceOf(tile), 1.5f);
    mPlayer.Wait(2);
}

// ---------------------------------------------------------------- clouds

std::vector<SceneObject*> Newcomer::Clouds() const
{
    std::vector<SceneObject*> clouds = ObjectPool::GetInstance().GetObjectsInPasture(kCloudCloud);
    // Keeps those that a finger can reach: in the upper half, away from the sides and from the top
    // edge. On 1280 by 720 that is x from 150 to 1130 and y from 360 to 675.
    std::erase_if(clouds, [&](const SceneObject* cloud) {
        const Vector2 place = mPlayer.PlaceOf(cloud);
        return place.x < 150 || place.x > ScreenSize().x - 150 || place.y < ScreenSize().y / 2 || place.y > ScreenSize().y - 45;
    });
    // The largest comes first. The methods below rely on it when they take clouds[0].
    std::ranges::sort(clouds, std::greater(), [](const SceneObject* cloud) { return cloud->Get<Cloud::CloudData>()->size; });
    return clouds;
}

// Below the bar of experience.
Vector2 Newcomer::GripOf(const SceneObject& cloud) const
{
    const Vector2 place = mPlayer.PlaceOf(&cloud);
    // On a height of 720 the finger goes no higher than 635, so a cloud at 660 is held below its
    // middle.
    return { place.x, std::min(place.y, ScreenSize().y - 85) };
}

// By what is seen of it: others may be in front. False: it doesn't follow the finger.
bool Newcomer::Grab(const SceneObject& cloud, Vector2& finger)
{
    // Tries the middle, then 70 and 120 pixels to either side. On true the finger is still down at
    // the place given back, and the caller has to lift it; on false it has been lifted.
    for (const float beside : { 0.f, -70.f, 70.f, -120.f, 120.f })
    {
        finger = GripOf(cloud) + Vector2(beside, 0);
        if (IsBehindCounters(finger))
            continue;
        ScriptedInput::PressFinger(0, finger);
        // The game needs frames to take notice of the press before userControlled can be asked.
        mPlayer.Frames(2);
        if (cloud.Get<Cloud::CloudData>()->userControlled)
            return true;
        ScriptedInput::LiftFinger(0);
        mPlayer.Frames(2);
    }
    return false;
}

// Draws the largest onto the second largest. Other exercises come here when their cloud is too
// small, and try again in a later step with what has grown.
void Newcomer::MergeClouds()
{
    CloseShop();
    const std::vector<SceneObject*> clouds = Clouds();
    Write("  sees " + std::to_string(clouds.size()) + " clouds");
    if (clouds.size() >= 2)
        mPlayer.Drag(GripOf(*clouds[0]), GripOf(*clouds[1]), 1);
}

void Newcomer::BringCloudTo(const SceneObject* heart)
{
    // Comes before Clouds, which lists only what the present view shows.
    LookFor(heart);
    if (const std::vector<SceneObject*> clouds = Clouds(); heart && !clouds.empty())
        mPlayer.Drag(GripOf(*clouds[0]), mPlayer.PlaceOf(heart), 1);
}

// Water, not only wet ground.
static bool SeesPuddle(const std::vector<SceneObject*>& before)
{
    static constexpr float kWide = 0.4f;
    return std::ranges::any_of(ObjectPool::GetInstance().GetObjectsInPasture(kPuddlePuddle), [&](const SceneObject* puddle) {
        // Puddles from before don't count, or an old one would pass for a success. The width tells
        // a real one from a wet spot.
        return std::ranges::find(before, puddle) == before.end() && puddle->Get<PuddleMeshGenerator>()->shadowSize.x > kWide;
    });
}

// Holds a rain cloud still until it sees a puddle, and for a while longer.
void Newcomer::MakeRain(float longer)
{
    CloseShop();
    const std::vector<SceneObject*> clouds = Clouds();
    if (clouds.empty())
        return;
    // Only the largest cloud is considered. If it isn't a rain cloud, this round goes into
    // merging.
    if (clouds[0]->Get<Cloud::CloudData>()->category != Cloud::SizeCategory::kRain)
        return MergeClouds();
    ++mTries;
    const std::vector<SceneObject*> before = ObjectPool::GetInstance().GetObjectsInPasture(kPuddlePuddle);
    // The goal keeps this height and changes only its x: 0.35 of the width for the first shower,
    // 0.07 more for each of the next five, then from the start again. On 1280 that is 448 to 896.
    // The count outlives the call, so a failed shower is followed by one elsewhere.
    const Vector2 found = GripOf(*clouds[0]);
    // Not beyond the fence. Where something stands there's no puddle, so it tries the ground beside.
    Vector2 place = { ScreenSize().x * (0.35f + 0.07f * static_cast<float>(mShowers++ % 6)), found.y };
    const auto moveFrom = [&](Vector2 from) {
        for (int i = 1; i <= 20; ++i)
        {
            ScriptedInput::MoveFinger(0, Lerp(from, place, static_cast<float>(i) / 20));
            mPlayer.Frames(1);
        }
    };
    ScriptedInput::PressFinger(0, found);
    moveFrom(found);
    // Waits up to 7 for a new puddle and returns as soon as it sees one.
    const auto rains = [&] { return mPlayer.WaitUntil([&] { return SeesPuddle(before); }, 7); };
    bool isWet = rains();
    for (int i = 0; i < 3 && !isWet; ++i)
    {
        // exchange stores the next place and returns the old one, from which the finger moves on.
        // The steps of 90 lead toward the middle: 448, 538, 628, 718.
        const Vector2 last = std::exchange(place, place + Vector2(place.x < ScreenSize().x / 2 ? 90 : -90, 0));
        moveFrom(last);
        isWet = rains();
    }
    Write(isWet ? "  sees a puddle" : "  sees no puddle");
    // The finger stays a random moment longer, plus what the lesson asks for: 0 for small puddles,
    // 15 for large ones.
    mPlayer.Wait(Random::Float(0.2f, 1) + longer);          // until it has let go
    ScriptedInput::LiftFinger(0);
    mPlayer.Wait(longer > 0 ? 2 : 8);
}

// ---------------------------------------------------------------- what boards show

static const AnimatorData::Clip& OnBoard(const std::string& name)
{
    const auto* boards = AssetBundleManager::instance()->GetAssetFromBundle<AnimatorData>("data", "TutorialRig");
    // The name has to be one of the clips', since the result is used without asking whether it was
    // found.
    return *std::ranges::find(boards->clips, name, &AnimatorData::Clip::name);
}

// Where the board shows the shadow of a cloud on something, it pushes that there; else the cloud above it, as far as it can tell.
void Newcomer::PushCloudAbove(const SceneObject& cloud, const SceneObject& thing, Vector2 finger)
{
    const std::vector<AnimatorData::Curve>& curves = OnBoard("thundercloud hits mushroom").curves;
    // The picture on the board decides the aim: a curve that begins with a sprite named as a
    // cloud's shadow means that the shadow has to meet the thing.
    const bool showsShadow = std::ranges::any_of(curves, [](const AnimatorData::Curve& curve) {
        const auto* picture = curve.keys.list.empty() ? nullptr : dynamic_cast<const Sprite*>(curve.keys.list[0].thing.get());
        return picture && picture->name().starts_with("shadow_cloud");
    });
    // The way still to go, in pixels. With a shadow it starts from the ground below the cloud and
    // counts both directions; without one it counts only sideways.
    const auto missed = [&] {
        Vector3 shown = cloud.transform()->position();
        if (showsShadow)
            shown.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(shown);
        const Vector2 way = Vector2(Camera::Game()->WorldToScreen(thing.transform()->position())) - Vector2(Camera::Game()->WorldToScreen(shown));
        return Vector2(way.x, showsShadow ? way.y : 0);
    };
    // Chosen once for each push, so the aim is off by the same bit throughout: up to 12 pixels on
    // a height of 720.
    const Vector2 eye = Random::InsideCircle(ScreenSize().y / 60);      // nobody sees it exactly
    for (int i = 0; i < 90; ++i)
    {
        // Goes a tenth of the remaining way in each frame and measures again, so it corrects
        // itself if the cloud lags or the view moves. From 200 pixels away the first step is 20,
        // the next about 18.
        finger += (missed() + eye) * 0.1f;
        finger.y = std::min(finger.y, ScreenSize().y - 20);
        ScriptedInput::MoveFinger(0, finger);
        mPlayer.Frames(1);
    }
    mPlayer.Wait(0.3f);
    ScriptedInput::LiftFinger(0);
    mPlayer.Wait(0.3f);
}

void Newcomer::StrikeWithLightning(const SceneObject* thing)
{
    LookFor(thing);                                         // beside the counters the cloud can be tapped
    const std::vector<SceneObject*> clouds = Clouds();
    if (!thing || clouds.empty())
        return;
    if (clouds[0]->Get<Cloud::CloudData>()->category != Cloud::SizeCategory::kThunder)
        return MergeClouds();
    Vector2 finger;
    // On failure Grab has already lifted the finger, so it is enough to wait and try in a later
    // step.
    if (!Grab(*clouds[0], finger))
        return mPlayer.Wait(2);
    Write("  brings a dark cloud");
    ++mTries;
    PushCloudAbove(*clouds[0], *thing, finger);
    // Asks for the cloud's place again, because it has just been moved, and taps it where it was
    // let go.
    mPlayer.Tap(GripOf(*clouds[0]));
    mPlayer.Wait(3);
}

// Shakes a big one about as the hand on the board does, and as quickly.
void Newcomer::SplitCloud()
{
    CloseShop();
    const std::vector<SceneObject*> clouds = Clouds();
    // A cloud smaller than 4 isn't worth shaking yet, so it is merged with another first.
    if (clouds.empty() || clouds[0]->Get<Cloud::CloudData>()->size < 4)
        return MergeClouds();
    Vector2 finger;
    if (!Grab(*clouds[0], finger))
        return mPlayer.Wait(2);
    ++mTries;
    const AnimatorData::Clip& board = OnBoard("tut_split_clouds");
    // The clip must have this curve: its keys are read below without asking whether it was found.
    const auto hand = std::ranges::find_if(board.curves,
        [](const AnimatorData::Curve& curve) { return curve.parts == std::vector<std::string>{ "hand" } && curve.property == "position"; });
    // Turns the board's units into pixels: 90 for each on a height of 720.
    const float size = ScreenSize().y / 8;                  // of what is 1 wide on the board
    const float pace = Random::Float(0.9f, 1.2f);
    const std::vector<AnimatorData::Key>& keys = hand->keys.list;
    for (size_t i = 1; i < keys.size(); ++i)
    {
        const float way = (keys[i].value.x - keys[i - 1].value.x) * size;
        if (keys[i].value.y != keys[i - 1].value.y || way == 0)
            continue;                                       // it comes or goes
        // The keys' times are parts of the clip's length. Two keys 0.1 apart in a clip of 2
        // seconds give 12 frames at pace 1 and 60 frames a second; a way of 180 pixels is then 15
        // in each. If it rounds to 0, the loop is skipped and nothing is divided.
        const int frames = static_cast<int>(std::lround((keys[i].time - keys[i - 1].time) * board.length * pace * 60));
        for (int frame = 0; frame < frames; ++frame)
        {
            ScriptedInput::MoveFinger(0, finger += Vector2(way / static_cast<float>(frames), 0));
            mPlayer.Frames(1);
        }
    }
    ScriptedInput::LiftFinger(0);
    mPlayer.Wait(1);
}
