// Reader.h
// Reads what the book of adventures says and does it: taps where its arrows point, listens to whoever talks, and does
// what the book asks for. Who forgot it looks it up in the book.
#pragma once

#include "Scripts/Shop/ShopItem.h"
#include "Scripts/World/Environments/Environments.h"
#include "Tests/Play/Newcomer.h"

#include <functional>
#include <set>
#include <string>
#include <vector>

class Reader
{
    using Category = ShopItem::ShopItemCategory;

public:
    // Who isn't patient gets the experience for the next level where the story waits for it.
    explicit Reader(Player& player, bool isPatient = false) : mPlayer(player), mHand(player), mIsPatient(isPatient) {}

    // False: the story stood still for that long.
    bool ReadUntil(const std::function<bool()>& isThere, int minutes);
    // Happens whenever the story has come to a new moment, be it by a word. False: not now.
    void InterruptWith(std::function<bool()> interruption) { mInterruption = std::move(interruption); }

    // More than it has played for. The diary says so.
    void GrowTo(int level);
    void Write(const std::string& entry) { mHand.Write(entry); }
    Newcomer& hand() { return mHand; }

    void Step();
    void TravelTo(Environments place);
    void Use(ItemEnum item, Vector2 place);

private:
    static std::string Moment();
    void BeInterrupted();

    // ---- reading
    void Listen();
    static bool HasLesson();
    void LookItUp();

    // ---- what the book asks for
    void Work();
    void Grow();

    // ---- the shop
    bool OpenShop();
    static const SceneObject* Tab(Category category);
    const SceneObject* Find(ItemEnum identifier);
    bool CanPay(const std::vector<CurrencyPrices>& price);
    void UseOn(ItemEnum item, const SceneObject* thing);
    void PutUp(ItemEnum item);
    void Build(ItemEnum item);                          // somewhere with enough room
    ItemEnum NamedColour() const;

    // ---- the pasture
    void LookAt(const SceneObject* thing);
    const SceneObject* Prop(ObjectPool::ObjectType type);
    void FollowNeedle(ObjectPool::ObjectType type);
    void PhotographGhost();

    Player& mPlayer;
    Newcomer mHand;
    bool mIsPatient;
    std::function<bool()> mInterruption;
    std::set<std::string> mMoments;
    std::string mTask;                                  // that the book or the chest gave
    Environments mPlace = Environments::kFarm;
    float mDistance = 5;
    size_t mTries = 0;
    size_t mLessons = 0;
    size_t mCarried = 0;
};
