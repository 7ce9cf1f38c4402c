/*
 * Picks the chest's animations as the shop opens and closes, is scrolled or unlocks items. The
 * table kRows assigns each animation name to a state and lists the blinks and idle moves that suit
 * it. PlayAnimation refuses names that don't fit the shop's visibility and otherwise plays them
 * and records the state. The animator can move on without it, so Blink, Idle and
 * PlayPlayingAnimation first read the state back.
 */
#include "Scripts/Shop/ShopHud/ChestAnimationController.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemHolder.h"

#include <algorithm>

const ComponentClass<ChestAnimationController> ChestAnimationController::registered = ComponentClass<ChestAnimationController>("ChestAnimationController");

static constexpr float kScrollingCooldown = 10;         // seconds
static constexpr float kAloneTime = 5;

namespace
{
using State = ChestAnimationController::ChestAnimationStates;
struct Row
{
    State state;
    std::vector<std::string> animations;
    std::string blink;
    std::vector<std::string> idle;
};
// RowOf relies on finding a row, so a new state needs one here. Blinks and idle moves must also
// stand in the list of animations, or StateOf wouldn't recognise them. An empty blink or idle list
// means there is none for that state.
const std::vector<Row> kRows = {
    { State::kClosing, { "chest_closing" }, "", {} },
    { State::kOpening, { "chest_opening" }, "", {} },
    { State::kClosed, { "chest_closed_blinking", "chest_closed_default", "chest_closed_idle_01" }, "chest_closed_blinking", { "chest_closed_idle_01" } },
    { State::kNewItem, { "chest_get_new_item", "chest_new_item_blinking", "chest_new_item_default", "chest_new_item_idle_01" }, "chest_new_item_blinking",
        { "chest_new_item_idle_01" } },
    { State::kOpen, { "chest_open_blinking", "chest_open_default", "chest_open_scrolling", "chest_open_start_playing" }, "chest_open_blinking", {} },
    { State::kPlaying, { "chest_playing_blinking", "chest_playing_default", "chest_playing_idle_01", "chest_playing_idle_02" }, "chest_playing_blinking",
        { "chest_playing_idle_01", "chest_playing_idle_02" } },
};

// A name that isn't in the table leaves the state as the caller had it.
State StateOf(const std::string& animation, State otherwise)
{
    const auto row = std::ranges::find_if(kRows, [&](const Row& one) { return std::ranges::count(one.animations, animation) > 0; });
    return row == kRows.end() ? otherwise : row->state;
}

const Row& RowOf(State state) { return *std::ranges::find(kRows, state, &Row::state); }

Seconds AWhile() { return Seconds(Random::Float(20, 40)); }
}

void ChestAnimationController::Created()
{
    mChestAnimator = Get<Animator>();
    // The ShopHud has to exist by now. The catalogue may be missing; then no unlocked item reaches
    // the chest.
    GlobalGameObjects::ShopHud()->shopOpenStateChangedCallback.Add(this, &ChestAnimationController::OnShopOpenStateChanged);
    if (const ShopItemHolder* catalogue = ShopItemHolder::GetInstance())
        for (ShopItem* item : catalogue->GetAllShopItems())
            item->OnItemUnlocked.Add(this, &ChestAnimationController::OnItemsUnlocked);
    StartRoutine(Blink());
    StartRoutine(Idle());
}

static bool IsOfOpenShop(State state) { return state == State::kOpening || state == State::kOpen || state == State::kPlaying; }

// The panel moves with the chest: a finger that still scrolls, or a blink, mustn't open what was just closed.
void ChestAnimationController::PlayAnimation(const std::string& name)
{
    // With the shop closed, "chest_open_blinking" belongs to an open one and is dropped, while
    // "chest_closing" passes.
    if (IsOfOpenShop(StateOf(name, mAnimationState)) != GlobalGameObjects::ShopHud()->shopVisible)
        return;
    if (name == CHEST_OPEN_SCROLLING)
    {
        if (Time::Now() < mNextScrolling)
            return;
        // Set only when the scrolling animation really plays: one at 12 seconds blocks the next
        // until 22. A request refused above doesn't use up the pause.
        mNextScrolling = Time::Now() + kScrollingCooldown;
    }
    mChestAnimator->Play(name);
    mAnimationState = StateOf(name, mAnimationState);
    // At most one call is pending, and each animation of the open chest starts the wait again.
    // Closing cancels it.
    CancelCalls("PlayPlayingAnimation");
    if (mAnimationState == State::kOpen || mAnimationState == State::kOpening)
        CallLater("PlayPlayingAnimation", kAloneTime, [this] { PlayPlayingAnimation(); });
}

// The open shop was left alone.
void ChestAnimationController::PlayPlayingAnimation()
{
    // The last animation played from here may have been the opening one, and the animator can have
    // gone on to the open state since.
    UpdateAnimationState();
    if (mAnimationState != State::kOpen)
        return;
    // Goes past PlayAnimation on purpose: this animation counts as kOpen, so it would set the
    // timer again and repeat itself.
    mChestAnimator->Play(CHEST_OPEN_START_PLAYING);
}

void ChestAnimationController::UpdateAnimationState() { mAnimationState = StateOf(mChestAnimator->Current().name, mAnimationState); }

// The flag must hold its new value before the callback comes, as it selects the animation here and
// is checked again in PlayAnimation.
void ChestAnimationController::OnShopOpenStateChanged() { PlayAnimation(GlobalGameObjects::ShopHud()->shopVisible ? CHEST_OPENING : CHEST_CLOSING); }

void ChestAnimationController::OnItemsUnlocked()
{
    if (!GlobalGameObjects::ShopHud()->shopVisible)
        PlayAnimation(CHEST_GET_NEW_ITEM);
}

// Changes only the animator's flag; mAnimationState catches up at the next UpdateAnimationState.
void ChestAnimationController::SetNewItemAvailable() { mChestAnimator->SetBool(BOOL_NEW_ITEM, true); }
void ChestAnimationController::ResetNewItem() { mChestAnimator->SetBool(BOOL_NEW_ITEM, false); }

Routine ChestAnimationController::Blink()
{
    for (;;)
    {
        co_await AWhile();
        UpdateAnimationState();
        // Opening and closing have no blink, so the chest just waits for another round.
        if (const std::string& blink = RowOf(mAnimationState).blink; !blink.empty())
            PlayAnimation(blink);
    }
}

Routine ChestAnimationController::Idle()
{
    for (;;)
    {
        co_await AWhile();
        UpdateAnimationState();
        // An open chest has no idle moves of its own; they begin once it is playing.
        if (const auto& idle = RowOf(mAnimationState).idle; !idle.empty())
            PlayAnimation(Random::Pick(idle));
    }
}
