// ChestAnimationController.h
// The life of the shop's chest: it opens and closes, blinks, shows that there is something new, and plays when the
// open shop is left alone. How each of that looks, and what follows on it, is told by the chest's rig.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <string>

class Animator;

class ChestAnimationController : public Behaviour
{
public:
    static constexpr const char* CHEST_CLOSING = "chest_closing";
    static constexpr const char* CHEST_OPENING = "chest_opening";
    static constexpr const char* CHEST_GET_NEW_ITEM = "chest_get_new_item";
    static constexpr const char* CHEST_OPEN_SCROLLING = "chest_open_scrolling";
    static constexpr const char* CHEST_OPEN_START_PLAYING = "chest_open_start_playing";
    static constexpr const char* BOOL_NEW_ITEM = "newItem";

    enum class ChestAnimationStates
    {
        kOpening = 0,
        kClosing = 1,
        kClosed = 2,
        kNewItem = 3,
        kOpen = 4,
        kPlaying = 5,
    };

    void PlayAnimation(const std::string& name);
    void SetNewItemAvailable();
    void ResetNewItem();
    void OnItemsUnlocked();

protected:
    void Created() override;

private:
    static const ComponentClass<ChestAnimationController> registered;

    void OnShopOpenStateChanged();
    void UpdateAnimationState();                        // the rig goes on by itself
    void PlayPlayingAnimation();
    Routine Blink();
    Routine Idle();

    Ref<Animator> mChestAnimator;
    ChestAnimationStates mAnimationState = ChestAnimationStates::kClosed;
    float mNextScrolling = 0;                           // game time from which it may look up again
};
