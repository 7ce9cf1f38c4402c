/*
 * Decides what a press on a shop strip becomes: scrolling, a tap, or an item carried out.
 * InputBegin notes the start and the item, InputUpdate scrolls until HasLeftPanel lets LeavePanel
 * start a drag, and InputEnded either drops the item on the highlighted target or passes a tap to
 * Clicked. Things to place go through StartPlacing to a handler of their own, and a gamepad has
 * its own two ways. What is taken in mHolds must be given back however it ends: in DragEnd, in
 * OnPlacingEnded or in the callback of CarryByPad.
 */
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/Fingertip.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/InputHandlers/CursorInteractModule.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Interact/ObjectHighlightHandler.h"
#include "Scripts/Shop/ShopHud/ChestAnimationController.h"
#include "Scripts/Shop/ShopHud/ItemNotUsed.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopHud/SubCategoryShopItem.h"
#include "Scripts/Shop/ShopItemDescription.h"

#include <cmath>
#include <utility>

const ComponentClass<ItemSelectionInputHandler> ItemSelectionInputHandler::registered =
    ComponentClass<ItemSelectionInputHandler>("ItemSelectionInputHandler").Base<ShopHudInputHandler>().Interface<IHighlightRequester>();

// It is also how far right of the list a finger must be before Brings can say yes, so changing it
// affects both.
static constexpr float kTapRadius = 20;                 // pixels
static constexpr float kTremble = 10;                   // of a finger that rests

SceneObject* ItemSelectionInputHandler::GetPlacedProp() const { return mPlacingGameObject ? mPlacingGameObject : mDragGameObject; }

// ---------------------------------------------------------------- A press

void ItemSelectionInputHandler::InputBegin(Vector2 position)
{
    mInitialInputPosition = mLastFramesInputPosition = mRestPlace = position;
    mLastInputBegin = Time::RealNow();
    mInputStillClick = true;
    if (mShopHud->chestAnimationController)
        mShopHud->chestAnimationController->PlayAnimation(ChestAnimationController::CHEST_OPEN_SCROLLING);

    const ShopHudItem* selected = mShopHud->mSelectedShopHudItem;
    // An item selected earlier takes over the whole press: it is the one carried, the list doesn't
    // scroll and the press can't become a tap. With no selection and no item under the finger,
    // mDraggingShopItem is null and the press can't carry anything.
    mUsesSelectedItem = selected != nullptr;
    mDraggingShopItem = selected ? selected->GetShopItem() : GetCurrentShopItem(position);
    if (!selected)
        Raise(ObjectAt(position));
}

void ItemSelectionInputHandler::InputUpdate(Vector2 position)
{
    // Once cleared this stays cleared for the press: a finger that goes 25 pixels away and comes
    // back is no tap.
    if ((position - mInitialInputPosition).magnitude() > kTapRadius)
        mInputStillClick = false;
    if (mIsDragging)
        return DragUpdate(position);
    if (const Camera* camera = GetReferenceCamera(); camera && !mUsesSelectedItem)
        ScrollItemSelection((camera->ScreenToWorld(position) - camera->ScreenToWorld(mLastFramesInputPosition)).y);
    mLastFramesInputPosition = position;
    mRested += RealTimesystem::RealDeltaTime();
    // The distance is measured from the place of rest and not from the last frame, so slow
    // creeping counts too: three steps of 4 pixels one way make 12 and start the time again.
    if (Distance(position, mRestPlace) > kTremble)
    {
        mRestPlace = position;
        mRested = 0;
    }
    if (HasLeftPanel(position))
        LeavePanel(position);
}

void ItemSelectionInputHandler::InputEnded(Vector2 position)
{
    // Worked out before the flag is cleared below. The distance is tested again because the press
    // may end at a position that InputUpdate hasn't seen.
    const bool isClick = mInputStillClick && !mUsesSelectedItem && (position - mInitialInputPosition).magnitude() <= kTapRadius
        && Time::RealNow() - mLastInputBegin < Config::LongPressDuration();
    mInputStillClick = false;
    if (mIsDragging)
    {
        Sound::Play("Button");
        const ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler();
        // The target is asked for first, because DragEnd withdraws the highlight request.
        DragEnd(highlights ? highlights->GetHighlightedObject(this) : nullptr);
    }
    else if (isClick)
        Clicked(position);
    LetGo();
}

void ItemSelectionInputHandler::LetGo()
{
    // A drag that is cut short ends without a target, so that its holds are given back. When
    // InputEnded has already ended it, the flag is false and nothing ends twice.
    if (mIsDragging)
        DragEnd(nullptr);
    mInputStillClick = false;
    ShopHudInputHandler::LetGo();
}

// ---------------------------------------------------------------- A tap

void ItemSelectionInputHandler::Clicked(Vector2 position)
{
    const InputMaster* master = GlobalGameObjects::InputMaster();
    if (master && master->HasExclusiveHandler())
        return;
    if (ShopItem* item = GetCurrentShopItem(position))
        return Clicked(*item);
    if (const Category subcategory = GetCurrentCategory(position); subcategory != Category::kNone)
    {
        Sound::Play("Button");
        mShopHud->ChangeCategory(subcategory);
    }
}

void ItemSelectionInputHandler::Clicked(ShopItem& item)
{
    if (!item.CanBeBought())
        return TellWhyNot(item);
    Sound::Play("Button");
    const bool isToPlace = item.itemType == ShopItem::ShopItemType::kTypePlaceableItem;
    if (GamePadDevice* pad = GamePadController::GetGamePad(GetClaimedGamepadIndex()))
        return isToPlace ? PlaceByPad(item, *pad) : CarryByPad(item, *pad);
    // The selection lives in the shop hud; the next InputBegin finds it there and treats that
    // press as bringing this item.
    if (!isToPlace)
    {
        ShopHudItem* tile = GetShopHudItemForShopItem(&item);
        mShopHud->SetSelectedShopItem(tile == mShopHud->mSelectedShopHudItem ? nullptr : tile);
    }
    else if (PlaceablePropInputHandler* placing = StartPlacing(item, {}))
        placing->SaveOffset();
}

// A locked one tells from which level on it's there, and one of another land where to go.
void ItemSelectionInputHandler::TellWhyNot(ShopItem& item)
{
    item.ShowWhyNot();
    const ShopHudItem* tile = item.IsLocked() || item.IsLockedByEnvironment() ? GetShopHudItemForShopItem(&item) : nullptr;
    auto* description = tile ? tile->Get<ShopItemDescription>() : nullptr;
    if (!description)
        return;
    description->CreateItemDescription();
    description->OnLongPressEnded();
}

// ---------------------------------------------------------------- The pad carries it

void ItemSelectionInputHandler::PlaceByPad(ShopItem& item, const GamePadDevice& pad)
{
    // The thing starts where this pad's cursor was before the shop opened. If it can't be made,
    // the pad isn't handed over.
    if (PlaceablePropInputHandler* placing = StartPlacing(item, mShopHud->cursorScreenPositionBeforeOpeningShop[pad.GetIndex()]))
        GiveInputsToHandler(*placing);
}

void ItemSelectionInputHandler::CarryByPad(ShopItem& item, GamePadDevice& pad)
{
    CursorInputHandler& cursor = *pad.GetCursorInputHandler();
    mHolds.Take(PopupHolds::Hold::kShopAway);
    mHolds.Take(PopupHolds::Hold::kDiscountWaits);
    // The callback gives back the two holds taken above and hands the pad to the shop again. It
    // keeps a reference to the cursor and a pointer to this strip, so both must still exist when
    // it runs.
    cursor.SetInteractModule(CursorInteractModule::Create(item, cursor, [this, &cursor] {
        mShopHud->UpdateCursorPosition();
        cursor.GiveInputsToHandler(*mShopHud->mShopGamePadInputHandler);
        mHolds.GiveBack();
    }));
    mShopHud->ResetCursorPositions();
    GiveInputsToHandler(cursor);
}

// ---------------------------------------------------------------- A drag

bool ItemSelectionInputHandler::HasLeftPanel(Vector2 position) const
{
    const InputMaster* master = GlobalGameObjects::InputMaster();
    // The item is tested first because Brings reads it.
    return mDraggingShopItem && (position.x > mShopHud->GetCurrentWidth() || Brings(position)) && !(master && master->HasExclusiveHandler());
}

// The tabs reach further than the items, and below them the pasture is seen. Who goes sideways there brings the item, and so does
// who rests on somebody that takes it, or anywhere with a thing to place: that isn't bought before it stands. Anybody else scrolls.
bool ItemSelectionInputHandler::Brings(Vector2 position) const
{
    constexpr float kRest = 0.2f;                       // seconds
    const bool isBelowTabs = position.y < Fingertip::BoxOf(*mShopHud->GetCategoryInputHandler()->Get<Collider>()).first.y;
    const float beside = position.x - Fingertip::BoxOf(*mInputArea).second.x;           // the list, which hides whoever is farther to the left
    if (!isBelowTabs || beside < kTapRadius)
        return false;
    const Vector2 way = position - mInitialInputPosition;
    const bool isToPlace = mDraggingShopItem->itemType == ShopItem::ShopItemType::kTypePlaceableItem;
    // The way counts as sideways at more than three quarters of the height covered: 80 pixels
    // right and 100 down bring the item, as 80 > 75, while 70 and 100 don't unless the finger
    // rests.
    return way.x > 0.75f * std::abs(way.y)
        || (mRested > kRest && (isToPlace || ObjectHighlightHandler::IsSeenAt(position, mDraggingShopItem->GetHighlightBitMask(), beside)));
}

void ItemSelectionInputHandler::LeavePanel(Vector2 position)
{
    if (mDraggingShopItem->CanBeBought())
        return DragStart(position);
    // Forgetting the item makes HasLeftPanel false from now on; otherwise the reason would be
    // shown again with each update outside the panel.
    mDraggingShopItem->ShowWhyNot();
    mDraggingShopItem = nullptr;
}

void ItemSelectionInputHandler::DragStart(Vector2 position)
{
    if (mDraggingShopItem->itemType == ShopItem::ShopItemType::kTypePlaceableItem)
    {
        // The item is cleared even if nothing can be placed, so a failed start isn't tried again
        // at the next update.
        PlaceablePropInputHandler* placing = StartPlacing(*std::exchange(mDraggingShopItem, nullptr), position);
        if (!placing)
            return;
        mInputStillClick = false;
        GiveInputsToHandler(*placing);
        return;
    }
    mIsDragging = true;
    mDragGameObject = mShopHud->GetDragShopItem(mDraggingShopItem);
    mHolds.Take(PopupHolds::Hold::kShopAway);
    mHolds.Take(PopupHolds::Hold::kDiscountWaits);
    mHolds.Take(PopupHolds::Hold::kPhotoButtonAway);
    // Comes before the request is added, as GetHighlightProperties reports the mDraggingScreenPos
    // that is set here.
    DragUpdate(position);
    if (ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler())
        highlights->AddHighlightRequester(this);
}

void ItemSelectionInputHandler::DragUpdate(Vector2 position)
{
    constexpr float kInFront = -1;
    mDraggingScreenPos = position;
    if (const Camera* camera = GetReferenceCamera(); camera && mDragGameObject)
        mDragGameObject->transform()->setPosition(camera->ScreenToWorld({ position, kInFront }));
    ApplyCameraScrolling(position, mInitialInputPosition, false, false);
}

HighlightProperties ItemSelectionInputHandler::GetHighlightProperties()
{
    return { object(), mDraggingShopItem ? mDraggingShopItem->GetHighlightBitMask() : 0, mDraggingScreenPos, true };
}

// The flag, the holds and both references are cleared before the item is used, so whatever
// ActivateItem sets off finds no drag running. Without a target or an item the picture stays and
// gets ItemNotUsed; with both it is destroyed and the item is activated.
void ItemSelectionInputHandler::DragEnd(InputHandler* target)
{
    mIsDragging = false;
    if (ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler())
        highlights->RemoveHighlightRequester(this);
    mHolds.GiveBack();
    const Ref<ShopItem> item = std::exchange(mDraggingShopItem, nullptr);
    const Ref<SceneObject> picture = std::exchange(mDragGameObject, nullptr);
    if (!target || !item)
    {
        if (picture)
            picture->Add<ItemNotUsed>();
        return;
    }
    Destroy(picture);
    item->ActivateItem(target, false);
}

// ---------------------------------------------------------------- Things to place

PlaceablePropInputHandler* ItemSelectionInputHandler::StartPlacing(ShopItem& item, std::optional<Vector2> position)
{
    PlaceablePropInputHandler* placing =
        PlaceablePropInputHandler::CreateObject(item.poolType, item.poolVariation, {}, {}, {}, &item, false, position);
    // Nothing has been taken yet, so callers needn't clean up after a null.
    if (!placing)
        return nullptr;
    mPlacingGameObject = placing->object();
    // Both decisions end in OnPlacingEnded, which gives back the holds taken below; the lambda
    // only drops the argument.
    placing->OnAcceptButtonClicked.Add(this, [this](InputHandler*) { OnPlacingEnded(); });
    placing->OnCancelButtonClicked.Add(this, &ItemSelectionInputHandler::OnPlacingEnded);
    mHolds.Take(PopupHolds::Hold::kShopAway);
    mHolds.Take(PopupHolds::Hold::kDiscountWaits);
    return placing;
}

void ItemSelectionInputHandler::OnPlacingEnded()
{
    // Looked up while mPlacingGameObject is still set. Only a pad is handed back to the shop, and
    // its input is ignored for the rest of the frame so that the button that decided doesn't act
    // in the shop as well.
    auto* placing = mPlacingGameObject ? mPlacingGameObject->Get<PlaceablePropInputHandler>() : nullptr;
    if (placing && placing->GetClaimedGamepadIndex() >= 0)
    {
        placing->GiveInputsToHandler(*mShopHud->mShopGamePadInputHandler);
        mShopHud->mShopGamePadInputHandler->IgnoreInputForTheRestOfTheFrame();
    }
    mPlacingGameObject = nullptr;
    mHolds.GiveBack();
}
