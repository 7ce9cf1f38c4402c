// Adventure.h
// A step of the long story that leads through all environments: a tutorial that waits until the player has its level.
// Some wait for an item or an environment, too. When that comes late, the book of adventures reminds the player.
//
// The steps stand in groups, in the order of the story; most say only what they show and what comes next (see Lesson.h).
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Tutorial/Tutorials/Lesson.h"
#include "Scripts/World/Environments/Environments.h"

class ShopItem;

class Adventure : public Lesson
{
public:
    static constexpr int MINUTES_UNTIL_REMINDER = 5;
    static constexpr float kAboveHouse = 2;                 // arrows
    static constexpr float kBelowBook = -0.16f;

    static void SpawnMapPiece(Vector3 position);            // the player found a piece of the treasure's map there
    static void ShineOn(Vector3 position);                  // a beam of light from the sky, for a moment

    virtual ObjectPool::ObjectType GetTargetObjectType() const { return ObjectPool::ObjectType(); }       // none: a sheep
    virtual int GetMinLevel() const { return 0; }

    SceneObject* FindTarget() override;                     // the one nearest the middle of the screen
    bool OnStart() override;
    void OnSolved() override;
    void OnSkip() override;
    bool GetShowCheckmark() const override { return false; }

protected:
    // ---- targets
    static SceneObject* Named(const std::string& tutorialObject);
    static SceneObject* Book();                             // on the screen's edge
    static SceneObject* VisibleBook();                      // none while it flies there

    // ---- elements
    TutorialElement& PointAtTarget(float height = kAboveHouse) { return Arrow({}, { .height = height }); }
    TutorialElement& PointAtBook() { return Arrow({}, { .direction = Direction::kUp, .height = kBelowBook, .hideIfOutOfScreen = true }); }
    void StartActive() { mState = TutorialState::kStateActive; }

    // ---- what they do to the pasture
    void ActivateBounceOnTap() const { Bounce(true); }      // the target invites to tap it
    void DeactivateBounceOnTap() const { Bounce(false); }
    template <class T> void Report(Vector3 offset = {}) const { Report(ClassInfo::OfDeclared<T>(), offset); }        // to a challenge, at the target
    static void HighlightItem(ItemEnum item);               // in the shop
    void RegisterForUnlockItem(ItemEnum item);              // and waits for it while it is locked
    void RegisterForUnlockEnvironment(Environments environment);
    static void UnlockPicture(int count);

private:
    void Bounce(bool active) const;
    void Report(ClassInfo challenge, Vector3 offset) const;
    void OnItemUnlocked();
    void OnEnvironmentUnlocked();
    void RequestReminder();
    void ClearRequirements();

    ItemEnum requiredItem = NO_ITEM;                        // these aren't saved: a loaded game doesn't remind
    Environments requiredEnvironment = Environments::kUndefined;
    Date mAdventureStarted;
    EventToken mItemToken{};
    EventToken mEnvironmentToken{};
};
