// The shop opens and closes, slides in and out, and shows its categories.
#include "Scripts/Shop/ShopHud/ShopHud.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Menu/PauseButtonController.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/SelectedShopItemMessage.h"
#include "Scripts/Shop/DiscountManager.h"
#include "Scripts/Shop/ShopHud/HighlightableCategory.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

using Category = ShopItem::ShopItemCategory;
using Scene = GlobalGameObjects;

class AdventureChestStart;
class ChallengeAdventureFindBook;

// The adventure's lesson about the chest goes on until the player has to look for the book in the shop.
static bool IsKeptShutByAdventure()
{
    using enum Tutorial::TutorialState;
    const Tutorial::TutorialState lesson = TutorialSystem::GetTutorialState<AdventureChestStart>();
    // Outside these two states, or as soon as the challenge exists, the chest may open, even if
    // the lesson itself still runs.
    return (lesson == kStateHighlight || lesson == kStateActive) && !ChallengeController::GetChallenge<ChallengeAdventureFindBook>();
}

// ---------------------------------------------------------------- Open and closed

void ShopHud::OpenShop(const std::vector<ItemEnum>& items)
{
    // Comes before the tests, so the item is brought into view even if the shop stays shut or is
    // open already. It can also set mLastCategoryIndex and mIsItemBroughtIntoView, which decide
    // below whether a default category and the discount are shown.
    HighlightItem(items);
    if (!mChest || mMovedOutOfScreen || shopVisible || IsKeptShutByAdventure())
        return;
    EnableInputColliders();
    UpdateCursorPosition();
    if (mLastCategoryIndex == NO_CATEGORY_YET)
        ChangeCategory(Category::kSheepItem);
    shopVisible = true;
    if (!mIsItemBroughtIntoView)
        LeadToDiscount();
    shopOpenStateChangedCallback();
    HandleDiscountAnimation();
    if (PauseButtonController* pause = Scene::PauseButtonController())
        pause->DisablePauseButton();
    if (InputMaster* input = Scene::InputMaster())
        input->AddBackButtonReceiver(this);
    // OnBackButtonPressed compares with this, so a press in the frame of opening doesn't close the
    // shop at once.
    mShopOpenFrame = Time::Frame();
    Sound::Play("ShopItemOpen");
}

void ShopHud::OpenShopLater(const std::vector<ItemEnum>& items) { StartRoutine(OpenWhenOnScreen(items)); }

// Takes the list by value, since the routine can go on for frames after the caller's vector is
// gone.
Routine ShopHud::OpenWhenOnScreen(std::vector<ItemEnum> items)
{
    // mMovedOutOfScreen turns false when the slide in begins, so the shop can open while it is
    // still moving.
    while (mMovedOutOfScreen)
        co_await EndOfFrame();
    GamePadDevice* pad = GamePadController::GetGamePad(0);
    if (pad && pad->IsActive() && mShopGamePadInputHandler)
    {
        mShopGamePadInputHandler->ActivateWithGamepad(*pad);
        // A pad that another handler holds is passed on by that handler; a free one is claimed
        // directly.
        if (InputHandler* holder = pad->GetClaimee())
            holder->GiveInputsToHandler(*mShopGamePadInputHandler);
        else
            mShopGamePadInputHandler->ClaimControllerInput(pad->GetIndex());
    }
    OpenShop(items);
}

void ShopHud::CloseShop()
{
    if (!shopVisible)
        return;
    if (ItemSelectionInputHandler* strip = GetShownStrip())
        strip->BecameInactive();
    shopVisible = false;
    mIsItemBroughtIntoView = false;
    shopOpenStateChangedCallback();
    // Cleared only after the callback, so whatever that runs can still put cursors back; from here
    // ResetCursorPositions finds nothing until the shop opens again.
    cursorScreenPositionBeforeOpeningShop.clear();
    HandleDiscountAnimation();
    if (PauseButtonController* pause = Scene::PauseButtonController())
        pause->EnablePauseButton();
    if (InputMaster* input = Scene::InputMaster())
        input->RemoveBackButtonReceiver(this);
    Sound::Play("ShopItemClose");
}

void ShopHud::EnableShop()
{
    // The move below takes one request off the count, so it must run only the first time.
    if (Config::ShowShop())
        return;
    Config::SetShowShop(true);
    MoveShopIntoScreen(true);
}

// One press undoes one step: a selection first, then a shop that is out of the screen, then a
// sub-category, and only then does the shop itself close.
void ShopHud::OnBackButtonPressed()
{
    if (const ItemSelectionInputHandler* strip = GetShownStrip(); strip && strip->mInputStillClick)
        return;                                         // nobody knows yet what the press on it will be
    if (mSelectedShopHudItem)
        return SetSelectedShopItem(nullptr);
    if (!shopVisible || mShopOpenFrame == Time::Frame())
        return;
    if (mMovedOutOfScreen)
        return MoveShopIntoScreen(true);
    const Category parent = ShopItemCategoryRelations::GetParentCategoryFor(mLastCategoryIndex);
    parent == Category::kNone ? CloseShop() : ChangeCategory(parent);
}

// ---------------------------------------------------------------- On the screen and out of it

void ShopHud::MoveShopIntoScreen(bool intoScreen)
{
    // Counts requests, so the shop returns only when as many moves in as moves out have come:
    // after two moves out the first move in leaves 1 and it stays away, the second leaves 0. A
    // surplus move in stops at 0 and can't cancel a later move out.
    mMoveShopOutRequestAmount = std::max(mMoveShopOutRequestAmount + (intoScreen ? -1 : 1), 0);
    if (intoScreen != mMovedOutOfScreen)
        return;
    const StateHandler* game = Scene::StateHandler();
    // Outside the Game state the way in is refused, though the count has dropped; a later call
    // with true can then bring it in.
    if (intoScreen && (mMoveShopOutRequestAmount > 0 || !game || game->GetState() != StateHandler::State::Game))
        return;
    // The new slide starts where the stopped one left the shop, so turning round midway makes no
    // jump.
    StopRoutine(mMoveCoroutine);
    mMovedOutOfScreen = !intoScreen;
    if (!mChest)
        return;
    mMoveCoroutine = StartRoutine(Slide(intoScreen));
    if (ItemSelectionInputHandler* strip = intoScreen ? nullptr : GetShownStrip())
        strip->BecameInactive();
    shopMoved();
}

Vector3 ShopHud::GetPlace(bool onScreen) const
{
    const Vector3 corner = ScreenHelper::GetScreenLowerLeftCorner(true);
    // Off the screen only x differs, so the shop slides sideways: with that corner at -8 and a
    // width of 2 it goes to -13.
    return onScreen ? corner : Vector3(ScreenHelper::GetScreenLowerLeftCorner(false).x - 2.5f * mShopWidth, corner.y, corner.z);
}

Routine ShopHud::Slide(bool intoScreen)
{
    constexpr float kDuration = 0.25f;
    mShopIsMoving = true;
    if (shopVisible)
    {
        if (ResourceDisplay* resources = Scene::ResourceDisplay())
            intoScreen ? resources->ShowAllResources(true) : resources->ReleaseAllResources();
        // An open shop stops taking presses before it moves out, and gets them back only once the
        // slide in has ended.
        if (!intoScreen)
            EnableInputColliders(false);
    }
    const Vector3 start = transform()->position();
    for (float time = 0; time < kDuration; co_await EndOfFrame())
    {
        time += RealTimesystem::RealDeltaTime();
        // The target is asked for anew in each frame and the share is capped: 0.27 of 0.25 seconds
        // counts as 1, so the shop doesn't overshoot.
        transform()->setPosition(Lerp(start, GetPlace(intoScreen), std::min(time / kDuration, 1.f)));
    }
    transform()->setPosition(GetPlace(intoScreen));     // the screen may have changed meanwhile
    PlaceCategoryColumn();
    if (shopVisible && intoScreen)
        EnableInputColliders();
    mShopIsMoving = false;
}

void ShopHud::UpdateShopPosition()
{
    if (!mChest || mMoveCoroutine)
        return;                                         // a slide ends where it should be
    transform()->setPosition(GetPlace(!mMovedOutOfScreen));
    PlaceCategoryColumn();
}

void ShopHud::EnableInputColliders(bool enable)
{
    // Hidden strips are switched too, so one that ChangeCategory shows later is already in the
    // right state.
    for (const auto& [category, strip] : mItemSelectionInputHandlers)
        if (Collider* area = strip->Get<Collider>())
            area->setEnabled(enable);
    if (Collider* area = mCategorySelectionParent ? mCategorySelectionParent->InChildren<Collider>(Inactive::Include) : nullptr)
        area->setEnabled(enable);
}

void ShopHud::OnGameStateChanged(StateHandler::State, StateHandler::State current)
{
    // If a tile was selected, this also gives back the exclusive input and lets the discount's
    // time run on.
    if (current == StateHandler::State::EnvironmentChange)
        SetSelectedShopItem(nullptr);
}

// ---------------------------------------------------------------- What it shows

void ShopHud::ChangeCategory(Category category)
{
    const auto next = mItemSelectionInputHandlers.find(category);
    if (category == mLastCategoryIndex || next == mItemSelectionInputHandlers.end())
        return;
    mShopGamePadInputHandler->RemoveAllHighlights();
    const auto lies = [](Category one) { return ShopItemCategoryRelations::GetParentCategoryFor(one) != Category::kNone; };
    // The pad's place is kept when either side of the change has a parent category, so going into
    // a sub-list and back can find the same entry; between two top lists it isn't.
    const bool keepsPadIndex = mLastCategoryIndex != NO_CATEGORY_YET && (lies(category) || lies(mLastCategoryIndex));
    if (keepsPadIndex && mShopGamePadInputHandler->itemSelection)
        mShopGamePadInputHandler->StoreItemIndexForCategory(mLastCategoryIndex);

    next->second->object()->setActive(true);
    ShowDiscount(*next->second);
    if (ItemSelectionInputHandler* previous = GetShownStrip())
    {
        // Done while the old strip is still active, so no selected tile is left in a hidden list.
        SetSelectedShopItem(nullptr);
        previous->object()->setActive(false);
        previous->BecameInactive();
    }
    mLastCategoryIndex = category;
    onCategoryChanged();
    if (keepsPadIndex)
        mShopGamePadInputHandler->LoadStoredItemIndexForCategory(category);
    mShopGamePadInputHandler->OnCategoryChanged();
    HandleDiscountAnimation();
}

// The badge on the chest led here. The next one may be in the list above this one, so that is shown instead.
void ShopHud::LeadToDiscount()
{
    const DiscountManager* discount = Scene::DiscountManager();
    const ShopItem* item = discount ? discount->currentDiscountItem() : nullptr;
    ItemSelectionInputHandler* strip = GetShownStrip();
    if (!item || !strip)
        return;
    const Category above = ShopItemCategoryRelations::GetParentCategoryFor(strip->category);
    // True if this list has a parent and the item lies in that parent or in a sibling. Take A with
    // the sub-lists A1 and A2, and A1 shown: an item in A or A2 counts, one in A1 or under another
    // parent doesn't.
    const bool isAbove = above != Category::kNone && item->category != strip->category
        && (item->category == above || ShopItemCategoryRelations::GetParentCategoryFor(item->category) == above);
    if (!isAbove)
        ShowDiscount(*strip);
    else if (!discount->IsPlayerLedThere())
        ChangeCategory(above);
}

// The strip may have been left further down: once for each discount what has a badge comes into view.
void ShopHud::ShowDiscount(ItemSelectionInputHandler& strip)
{
    DiscountManager* discount = Scene::DiscountManager();
    const ShopItem* item = discount ? discount->currentDiscountItem() : nullptr;
    if (!item)
        return;
    // Two cases go on from here: the item is to be focused in this strip, or it lies in a
    // sub-category of it and the player hasn't been led yet. In the second case the loop below
    // shows the sub-category's entry instead.
    if (discount->ShouldFocusDiscountItem(strip.category))
        strip.ShowItem(item->itemIdentifier, false);
    else if (discount->IsPlayerLedThere() || ShopItemCategoryRelations::GetParentCategoryFor(item->category) != strip.category)
        return;
    discount->OnPlayerLedTo(strip.category);
    for (int i = 0; i < strip.GetSubCategoryAmount(); ++i)
        if (const auto* entry = As<HighlightableCategory>(strip.GetSubCategory(i)); entry && entry->category == item->category)
            strip.ShowItem(NO_ITEM, false, i);
}

void ShopHud::HighlightItem(const std::vector<ItemEnum>& items)
{
    const ShopItemHolder* catalogue = ShopItemHolder::GetInstance();
    const ShopItem* item = catalogue && !items.empty() ? catalogue->GetItem(items.front()) : nullptr;
    if (!item)
        return;
    // The category is changed first, so that ShowItem works on the list that is shown; only the
    // first of the given items counts.
    ChangeCategory(item->category);
    if (const auto strip = mItemSelectionInputHandlers.find(item->category); strip != mItemSelectionInputHandlers.end())
        strip->second->ShowItem(item->itemIdentifier, true);
    mIsItemBroughtIntoView = true;
}

void ShopHud::ResetItemSelection()
{
    if (!mChest)
        return;
    SetSelectedShopItem(nullptr);                       // its tile goes
    for (const auto& [category, strip] : mItemSelectionInputHandlers)
        strip->RenewItems();
    // The discount's display is ended first and then, if one is running, begun again for the
    // renewed tiles.
    OnDiscountChanged(false);
    if (const DiscountManager* discount = Scene::DiscountManager(); discount && discount->currentDiscountItem())
        OnDiscountChanged(true);
}

// ---------------------------------------------------------------- An item that was tapped

// While one is selected the shop makes room, the discount's time stands, and the next press anywhere is the world's.
void ShopHud::SetSelectedShopItem(ShopHudItem* tile)
{
    ShopHudItem* previous = mSelectedShopHudItem;
    // Null is let through while mHasSelection is set, even if the reference to the tile is empty
    // by then: otherwise the shop would stay out and the input exclusive.
    if (tile == previous && (tile || !mHasSelection))
        return;
    if (previous)
        previous->RemoveHighlight();
    mSelectedShopHudItem = tile;
    InputMaster* input = Scene::InputMaster();
    // Only a change between none and some gets in here. From one tile to another just the
    // highlight and the message change, so a move out is matched by one move in.
    if (const bool selects = tile != nullptr; selects != std::exchange(mHasSelection, selects))
    {
        MoveShopIntoScreen(!selects);
        if (DiscountManager* discount = Scene::DiscountManager())
            discount->UpdateDiscountTimer(!selects);
        if (input)
            input->SetExclusiveHandler(selects ? input->GetFallbackInputHandler() : nullptr);
    }
    if (!tile)
        return;
    tile->AddHighlight();
    if (MessageSystem* messages = Scene::MessageSystem())
        messages->ShowMessage<SelectedShopItemMessage>(tile->GetShopItem()->GetLocalizedDisplayName(), tile->GetShopItem()->icon, true);
}

// ---------------------------------------------------------------- The pad's cursor

static Vector3 PlaceOfCursor(GamePadDevice& pad)
{
    const Vector2 place = pad.GetCursorScreenPosition(true);
    const auto width = static_cast<float>(Screen::Width());
    const auto height = static_cast<float>(Screen::Height());
    // A cursor outside is replaced by the middle in whole pixels, so a width of 1921 gives 960;
    // the borders themselves still count as on the screen.
    const bool isOnScreen = place.x >= 0 && place.y >= 0 && place.x <= width && place.y <= height;
    return isOnScreen ? Vector3(place) : Vector3(std::floor(width / 2), std::floor(height / 2), 0);
}

void ShopHud::UpdateCursorPosition()
{
    GamePadDevice* pad = GamePadController::GetGamePad(0);
    if (!pad || !pad->GetCursorInputHandler())
        return;
    cursorScreenPositionBeforeOpeningShop[pad->GetIndex()] = PlaceOfCursor(*pad);
    pad->GetCursorInputHandler()->SetIsVisible(false, true);
}

void ShopHud::ResetCursorPositions()
{
    // Pads without a stored place keep their cursor where it is; UpdateCursorPosition stores only
    // that of pad 0.
    for (GamePadDevice* pad : GamePadController::GetActiveGamePads())
        if (const auto place = cursorScreenPositionBeforeOpeningShop.find(pad->GetIndex()); place != cursorScreenPositionBeforeOpeningShop.end())
            pad->SetCursorScreenPosition({ place->second.x, place->second.y }, false);
}
