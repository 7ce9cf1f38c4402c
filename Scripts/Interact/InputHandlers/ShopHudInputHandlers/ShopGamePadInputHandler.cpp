/*
 * Keeps one place in the shop and moves it by stick and buttons. itemSelection says which half of
 * that place counts, mTab among the tabs or mIndex in the strip, and Selected() turns it into the
 * object to frame. GamePadUpdate() reads the pad, the navigation methods change the place, and
 * ShowSelection() then moves the frame and scrolls the strip to it. Start() has to run first,
 * since it fetches the shop that the others use. Because mIndex is a place in a sorted list, the
 * strip reports each new sorting to OnItemsSorted().
 */
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopHud/CategoryTab.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <algorithm>
#include <cmath>
#include <utility>

const ComponentClass<ShopGamePadInputHandler> ShopGamePadInputHandler::registered =
    ComponentClass<ShopGamePadInputHandler>("ShopGamePadInputHandler").Base<InputHandler>().Interface<IBackButtonReceiver>();

void ShopGamePadInputHandler::Start()
{
    InputHandler::Start();
    SetPriority(PRIORITY_HUD_SHOP);
    mShopHud = GlobalGameObjects::ShopHud();
    mShopHud->shopOpenStateChangedCallback.Add(this, &ShopGamePadInputHandler::OnShopOpenStateChanged);
    // ShowSelection() refuses while the panel is off the screen, so it is tried again as the panel
    // moves.
    mShopHud->shopMoved.Add(this, &ShopGamePadInputHandler::ShowSelection);
    GamePadController::Init();
    if (GamePadDevice* pad = GamePadController::GetGamePad(0))
    {
        pad->becomeActiveCallback.Add(this, &ShopGamePadInputHandler::OnGamePadBecameActive);
        pad->becomeInactiveCallback.Add(this, &ShopGamePadInputHandler::RemoveAllHighlights);
    }
}

void ShopGamePadInputHandler::Destroyed()
{
    // The input master may be gone already when everything is torn down. If it is still there, it
    // must not keep a receiver that no longer exists.
    InputHandler::Destroyed();
    if (InputMaster* master = GlobalGameObjects::InputMaster())
        master->RemoveBackButtonReceiver(this);
}

ItemSelectionInputHandler& ShopGamePadInputHandler::Strip() const { return *mShopHud->GetCurrentItemSelectionInputHandler(); }
CategorySelectionInputHandler& ShopGamePadInputHandler::Tabs() const { return *mShopHud->GetCategoryInputHandler(); }

// ---------------------------------------------------------------- Who has the pad

void ShopGamePadInputHandler::ActivateWithGamepad(GamePadDevice&)
{
    using enum ActivatedByInputMethod;
    mShopHud->GetChest()->Get<ActivateOnTap>()->InvokeActivation({}, kGamePad);
}

void ShopGamePadInputHandler::ClaimControllerInput(int number)
{
    // The claim comes first, because ShowSelection() does nothing without user input.
    InputHandler::ClaimControllerInput(number);
    if (InputMaster* master = GlobalGameObjects::InputMaster())
        master->AddBackButtonReceiver(this);
    ShowSelection();
}

void ShopGamePadInputHandler::ReleaseControllerInput(int number)
{
    InputHandler::ReleaseControllerInput(number);
    if (InputMaster* master = GlobalGameObjects::InputMaster())
        master->RemoveBackButtonReceiver(this);
}

void ShopGamePadInputHandler::OnGamePadBecameActive()
{
    // An item that a finger selected: the pad can drop it.
    const GamePadDevice* pad = GamePadController::GetGamePad(0);
    // Takes the pad over only from the cursor. If another handler has claimed it, that one keeps
    // it.
    if (pad && mShopHud->mSelectedShopHudItem && pad->IsClaimedBy(pad->GetCursorInputHandler()))
        pad->GetCursorInputHandler()->GiveInputsToHandler(*this);
}

void ShopGamePadInputHandler::OnShopOpenStateChanged()
{
    if (mShopHud->shopVisible)
        return ShowSelection();
    ReleaseAllInputs(false);
    mShopHud->ResetCursorPositions();
    RemoveAllHighlights();
}

bool ShopGamePadInputHandler::AllowResourceShopToBeOpened() { return !mShopHud->IsShopMovedOutOfScreen(); }
// Holds the number of the frame, so nobody has to reset it: in the next frame the comparison fails
// by itself.
void ShopGamePadInputHandler::IgnoreInputForTheRestOfTheFrame() { mIgnoredFrame = Time::Frame(); }

// ---------------------------------------------------------------- What is framed

HighlightableShopObject* ShopGamePadInputHandler::Selected() const
{
    if (!itemSelection)
        return Tabs().GetCategoryTabForCategory(mTab);
    const ItemSelectionInputHandler& strip = Strip();
    // Subcategories lie below 0: with three of them, -3 is the first and -1 the last, and adding
    // the amount gives 0 to 2.
    if (mIndex < 0)
        return strip.GetSubCategory(mIndex + strip.GetSubCategoryAmount());
    const auto index = static_cast<size_t>(mIndex);
    // A place past the last item gives nullptr, and so does any item place in an empty category.
    // The tile is looked up by its item and not by number.
    return index < strip.CategoryShopItems.size() ? strip.GetShopHudItemForShopItem(strip.CategoryShopItems[index]) : nullptr;
}

Vector2 ShopGamePadInputHandler::GetHighlightedScreenPosition() const
{
    const Camera* camera = GlobalGameObjects::UICamera();
    const HighlightableShopObject* selected = mShopHud ? Selected() : nullptr;
    return camera && selected ? Vector2(camera->WorldToScreen(selected->transform()->position())) : Vector2();
}

void ShopGamePadInputHandler::Highlight(HighlightableShopObject* thing)
{
    // The old frame goes before the new one comes, so framing the same object twice leaves it
    // framed.
    if (mHighlighted)
        mHighlighted->RemoveHighlight();
    mHighlighted = thing;
    if (thing)
        thing->AddHighlight();
}

// Only while the player uses the pad, and not a finger beside it.
void ShopGamePadInputHandler::ShowSelection()
{
    // Leaves the current frame as it is when it returns here. Taking it away is up to
    // RemoveAllHighlights().
    if (!HasUserInput() || !mShopHud->IsShopOnScreen() || mShopHud->NonGamePadInputsPresent())
        return;
    HighlightableShopObject* selected = Selected();
    Highlight(selected);
    if (!itemSelection || !selected)
        return;
    // The strip is told the item or, for a subcategory, its number from 0 on. The false keeps it
    // from calling SelectItem() for a place that is framed already.
    if (const auto* tile = As<ShopHudItem>(selected))
        Strip().ShowItem(tile->GetShopItem()->itemIdentifier, false);
    else
        Strip().ShowItem(NO_ITEM, false, mIndex + Strip().GetSubCategoryAmount());
}

// Puts the frame on a place the strip has chosen and remembers it for the category. It neither
// scrolls nor asks who has the input, unlike ShowSelection().
void ShopGamePadInputHandler::SelectItem(Category category, int index)
{
    itemSelection = true;
    mIndex = index;
    StoreItemIndexForCategory(category, index);
    Highlight(Selected());
}

void ShopGamePadInputHandler::SetIsItemSelection(bool scrollUp)
{
    // Always ends in the strip. The place is reset to the top only when coming from the tabs and
    // when asked to; who was in the strip before keeps theirs.
    if (std::exchange(itemSelection, true) || !scrollUp)
        return;
    mIndex = -Strip().GetSubCategoryAmount();
    Strip().MoveToTop();
}

void ShopGamePadInputHandler::LoadStoredItemIndexForCategory(Category category)
{
    const auto stored = mItemIndexForCategory.find(category);
    // A category without a stored place starts at its first subcategory, or at item 0 if it has
    // none.
    mIndex = stored != mItemIndexForCategory.end() ? stored->second : -Strip().GetSubCategoryAmount();
}

void ShopGamePadInputHandler::OnCategoryChanged()
{
    mTab = mShopHud->GetCurrentlyShownCategory();
    // A step of 0 moves nothing, but it brings mIndex into the range of the new strip and shows
    // the result.
    HandleItemSelection(0);
}

void ShopGamePadInputHandler::OnItemsSorted()
{
    const auto* tile = itemSelection ? As<ShopHudItem>(mHighlighted.get()) : nullptr;
    if (!tile)
        return;
    const std::vector<Ref<ShopItem>>& items = Strip().CategoryShopItems;
    const auto place = std::find(items.begin(), items.end(), tile->GetShopItem()) - items.begin();
    // If the framed item was at place 4 and is sorted to place 1, mIndex becomes 1 and the strip
    // scrolls after it. An item that isn't in the list leaves the place alone, and an unchanged
    // place needs no scrolling.
    if (place < std::ssize(items) && std::exchange(mIndex, static_cast<int>(place)) != place)
        ShowSelection();
}

// ---------------------------------------------------------------- Stick and buttons

// True once for each pull.
static bool IsPulled(GamePadDevice& pad, GamePadAxis trigger, bool& wasPulled)
{
    const bool isPulled = std::abs(pad.GetAxis(trigger)) > Config::AxisPressedRatio();
    // The exchange stands first so that the state is stored even when the trigger is loose. A
    // trigger held for three frames gives true, false, false.
    return !std::exchange(wasPulled, isPulled) && isPulled;
}

void ShopGamePadInputHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2 movement)
{
    InputHandler::GamePadUpdate(gamePad, movement);
    // While something is being placed, the pad goes there before any button is read.
    if (PlaceablePropInputHandler* placing = PlaceablePropInputHandler::Current())
        return GiveInputsToHandler(*placing);
    if (mIgnoredFrame == Time::Frame())
        return;
    const bool x = gamePad.GetButtonDown(GamePadButton::kButtonX);
    // Comes before the check for the panel, so that a selected item can be dropped while the shop
    // is out of view. Only without one does the same button close the shop.
    if (x && mShopHud->mSelectedShopHudItem)
        return mShopHud->SetSelectedShopItem(nullptr);
    if (!mShopHud->IsShopOnScreen())
        return;
    if (x)
        return mShopHud->CloseShop();
    NavigateInShop(gamePad);
    const bool up = IsPulled(gamePad, GamePadAxis::kAxisShoulderLeft, mLeftTriggerWasPressed);
    const bool down = IsPulled(gamePad, GamePadAxis::kAxisShoulderRight, mRightTriggerWasPressed);
    for (const auto& [isPressed, direction] : { std::pair(up || gamePad.GetButtonDown(GamePadButton::kButtonLeftShoulderUpper), -1),
             std::pair(down || gamePad.GetButtonDown(GamePadButton::kButtonRightShoulderUpper), 1) })
        if (isPressed)
        {
            // Has to be set before the category turns, so that the frame lands on the tab and not
            // in the strip.
            itemSelection = false;
            HandleCategorySelection(direction);
        }
}

// The first step comes at once, the second after a moment, the others quickly.
void ShopGamePadInputHandler::NavigateInShop(GamePadDevice& pad)
{
    constexpr float kUntilSecond = 0.4f;                // seconds
    constexpr float kUntilNext = 0.1f;
    constexpr float kSideways = 0.75f;
    // Stick and cross are added up, so either of them will do.
    const Vector2 stick(pad.GetAxis(GamePadAxis::kAxisLeftAnalogX) + pad.GetAxis(GamePadAxis::kAxisDPadX),
        pad.GetAxis(GamePadAxis::kAxisLeftAnalogY) + pad.GetAxis(GamePadAxis::kAxisDPadY));
    // Letting go resets the timing, and the next push acts at once.
    if (stick.magnitude() < 0.5f)
    {
        mFirstInput = true;
        mNextStep = 0;
        return;
    }
    const float sideways = stick.x / stick.magnitude();
    // Right leads from the strip to the tabs, left from the tabs into the strip. Since each side
    // answers to one direction only, holding the stick doesn't switch back and forth. The limit of
    // 0.75 is met within about 41 degrees of the horizontal.
    if (itemSelection ? sideways > kSideways : sideways < -kSideways)
    {
        // The place is stored on leaving the strip and loaded on entering it, before itemSelection
        // flips.
        if (itemSelection)
            StoreItemIndexForCategory(mShopHud->GetCurrentlyShownCategory());
        else
            LoadStoredItemIndexForCategory(mShopHud->GetCurrentlyShownCategory());
        itemSelection = !itemSelection;
        mNextStep = Time::RealNow() + kUntilSecond;
        mFirstInput = false;
        mTab = mShopHud->GetCurrentlyShownCategory();
        ShowSelection();
        pad.UpdateGamePadHints();
        return;
    }
    if (Time::RealNow() < mNextStep || std::abs(sideways) > kSideways)
        return;
    // A stick held from time 0 steps at 0, 0.4, 0.5, 0.6 and so on. Up is -1, towards the start of
    // the list.
    mNextStep = Time::RealNow() + (std::exchange(mFirstInput, false) ? kUntilSecond : kUntilNext);
    const int direction = stick.y > 0 ? -1 : 1;
    itemSelection ? HandleItemSelection(direction) : HandleCategorySelection(direction);
    pad.UpdateGamePadHints();
}

void ShopGamePadInputHandler::HandleItemSelection(int direction)
{
    const ItemSelectionInputHandler& strip = Strip();
    const int first = -strip.GetSubCategoryAmount();
    // With three subcategories and five items the range is -3 to 4. The inner maximum keeps the
    // upper end from falling below the lower one when there are neither items nor subcategories,
    // where it would be -1 against 0.
    mIndex = std::clamp(mIndex + direction, first, std::max(static_cast<int>(strip.CategoryShopItems.size()) - 1, first));
    ShowSelection();
}

void ShopGamePadInputHandler::HandleCategorySelection(int direction)
{
    const Category category = Tabs().GetCategoryInDirection(direction);
    // The background has no strip to show; it opens a window of its own, and the frame is shown
    // again from its callback.
    if (category == Category::kBackground)
        return GlobalGameObjects::EnvironmentsManager()->ShowEnvironmentSelectionPopup([this] { ShowSelection(); });
    mShopHud->ChangeCategory(category);                 // the way back leads nowhere before it is pressed
    // Set after the change, so that the chosen tab holds even if OnCategoryChanged() has meanwhile
    // entered the category shown.
    mTab = category;
    ShowSelection();
}

void ShopGamePadInputHandler::OnBackButtonPressed()
{
    if (mIgnoredFrame == Time::Frame())
        return;
    const Category parent = ShopItemCategoryRelations::GetParentCategoryFor(mShopHud->GetCurrentlyShownCategory());
    // One step back for each press: first the selected item is dropped, then the parent category
    // is shown, and at the topmost level the shop closes.
    if (mShopHud->mSelectedShopHudItem)
        return mShopHud->SetSelectedShopItem(nullptr);
    if (parent == Category::kNone)
        return mShopHud->CloseShop();
    itemSelection = true;
    mShopHud->ChangeCategory(parent);
}
