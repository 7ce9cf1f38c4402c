// Newcomer.h
// Somebody who plays the game for the first time and does what it says: answers its dialogs, taps where its arrows
// point, and tries what its boards explain. It never spends a gem: what it needs it earns. It writes a diary of that.
//
//     Player player({ .lessons = true });
//     ASSERT_TRUE(player.StartPlaying());
//     EXPECT_TRUE(Newcomer(player).Learn<TutorialShop>(10));
#pragma once

#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Shop/CurrencyPrices.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

class Player;

class Newcomer
{
public:
    explicit Newcomer(Player& player);

    // Plays until that is learned. False: it took more minutes.
    template <class T> bool Learn(int minutes) { return PlayUntil(TutorialSystem::IsTutorialFinished<T>, minutes); }
    bool PlayUntil(const std::function<bool()>& isThere, int minutes);
    void Step();                                        // the next thing that it would do

    void BeInterrupted() { mIsInterrupted = true; }     // the game ends and begins anew at every new step of a lesson
    void BeWilful() { mIsWilful = true; }               // does what it likes in between, too early and once more
    void BeLost() { mIsLost = true; }                   // taps the button that an arrow seems to mean, and closes the chest only there

    // What it does while a lesson, or a step of the story, waits for the player.
    void Teach(const std::string& lesson, std::function<void()> exercise) { mExercises[lesson] = std::move(exercise); }

    // ---- what it can do
    void CarrySheepTo(const SceneObject* thing, const SceneObject* sheep = nullptr);        // the nearest, and gives it some time there
    void PlayWith(ObjectPool::ObjectType toy, size_t riders);
    void CarryPoisonedSheepTo(const SceneObject* herbs);
    void WarmSheep();
    void CarryTheOtherTo(const SceneObject* flower);    // when one is in love already
    void LookFor(const SceneObject* thing);
    const SceneObject* SheepInView();                   // the nearest; looks for it when none is in view
    void TapOn(const SceneObject* thing);
    void TapOnBoard(const SceneObject* sign);
    void Hold(const SceneObject* thing);
    void MoveSomething();
    void Buy(ItemEnum item, Vector2 place);             // drags it there
    void Throw();
    void PullTail();
    void BringTogether();
    void CollectStars();
    void Shear();
    bool Earn(const std::vector<CurrencyPrices>& price);      // some of what is missing; true: it can pay
    void Harvest(ObjectPool::ObjectType type);          // one that glitters
    void Harvest(const SceneObject* plant);
    void MergeClouds();
    void MakeRain(float longer);                        // seconds after it has seen the puddle; 0 leaves a small one
    void SplitCloud();
    void StrikeWithLightning(const SceneObject* thing);
    void BringCloudTo(const SceneObject* heart);
    void CloseShop();

    // ---- what it sees
    const SceneObject* Sheep() const;                   // the one nearest the middle
    const SceneObject* Woolliest() const;
    const SceneObject* FirstInView(ObjectPool::ObjectType type) const;
    const SceneObject* RightSign() const;               // to more land
    const SceneObject* Any(ObjectPool::ObjectType type) const;
    static std::vector<const SceneObject*> Arrows();
    static const SceneObject* BeingPlaced();            // or its picture, where there is no room for it
    static Vector2 Ground();                            // a free place to put something
    static const SceneObject* Pointed(const std::string& lesson);       // what its second arrow is on

    int tries() const { return mTries; }                // how often it has tried something with a cloud, or a tree
    void Write(const std::string& entry);               // into the diary
    void NoteWhatIsLearned();
    static bool HasAlbum();                             // ALBUM names a folder for a picture with each entry (ALBUM_FROM=12:05:00: only later ones)

private:
    void EndAndBeginAnew();
    void DoAsItLikes();
    void AnswerDialog();
    bool IsToldToCloseShop() const;
    Vector2 PlaceBefore(const SceneObject& arrow) const;
    bool FollowArrow();
    bool TapArrow();
    void DoExercises();
    void Carry(const SceneObject& sheep, const SceneObject& thing, float beside);       // pixels
    bool OpenShop();
    const SceneObject* Find(ItemEnum item);
    void FinishPlacing(float firstPlace = 0);           // across the screen, 0..1; 0: where it is
    void PressItem();
    std::vector<SceneObject*> Clouds() const;
    Vector2 GripOf(const SceneObject& cloud) const;
    bool Grab(const SceneObject& cloud, Vector2& finger);
    void PushCloudAbove(const SceneObject& cloud, const SceneObject& thing, Vector2 finger);

    Player& mPlayer;
    std::map<std::string, std::function<void()>> mExercises;
    std::set<std::string> mLearned;
    std::set<std::string> mMoments;                     // at which it was interrupted
    bool mIsInterrupted = false;
    bool mIsWilful = false;
    bool mIsLost = false;
    int mWhims = 0;
    int mShowers = 0;
    int mTries = 0;
    std::string mLastEntry;
    int mGems = 0;
    int mPictures = 0;
    bool mHasFollowed = false;                          // an arrow, just now
    size_t mNextArrow = 0;
};
