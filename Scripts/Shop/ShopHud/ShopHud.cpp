/*
 * Builds the shop's panel and keeps its items at a steady size. Created makes the chest first,
 * because the band inside it carries the item root, and from that hang the category column and the
 * strips. The strips get their items from the catalogue at once, but are initialised only after
 * loading. AfterUpdate then makes up for the band's scaling in every frame. The other methods tell
 * where the panel is and which strip is current, pass news of environments to the chest and make
 * the picture for a drag.
 */
#include "Scripts/Shop/ShopHud/ShopHud.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Shop/DiscountManager.h"
#include "Scripts/Shop/ShopHud/ChestAnimationController.h"
#include "Scripts/Shop/ShopHud/DiscountCarrier.h"
#include "Scripts/Shop/ShopHud/ItemDescriptionManager.h"
#include "Scripts/Shop/ShopHud/ShopChestController.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopHud/ShopPartBandBack.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

class TutorialShop;

using Category = ShopItem::ShopItemCategory;

// The members that the scene sets. Created builds nothing without chestPrefab, and
// ShopChestController::Init reads shopPosition while the chest is being made, so both are needed
// by then.
const ComponentClass<ShopHud> ShopHud::registered = ComponentClass<ShopHud>("ShopHud")
    .Interface<IBackButtonReceiver>()
    .Field("material", &ShopHud::material)
    .Field("chargesTextMaterial", &ShopHud::chargesTextMaterial)
    .Field("materialChestUnlockedItems", &ShopHud::materialChestUnlockedItems)
    .Field("cooldownSprite", &ShopHud::cooldownSprite)
    .Field("cooldownBackground", &ShopHud::cooldownBackground)
    .Field("chargesBackground", &ShopHud::chargesBackground)
    .Field("lockedIcon", &ShopHud::lockedIcon)
    .Field("shopItemUnlockIcon", &ShopHud::shopItemUnlockIcon)
    .Field("iconBackground", &ShopHud::iconBackground)
    .Field("iconBackgroundSmall", &ShopHud::iconBackgroundSmall)
    .Field("priceTagBackgroundBoxBig", &ShopHud::priceTagBackgroundBoxBig)
    .Field("priceTagBackgroundBoxBigForegroundUpper", &ShopHud::priceTagBackgroundBoxBigForegroundUpper)
    .Field("priceTagBackgroundBoxBigForegroundLower", &ShopHud::priceTagBackgroundBoxBigForegroundLower)
    .Field("priceTagBackgroundBoxSmall", &ShopHud::priceTagBackgroundBoxSmall)
    .Field("priceTagBackgroundBoxSmallForeground", &ShopHud::priceTagBackgroundBoxSmallForeground)
    .Field("subcategoryBackground", &ShopHud::subcategoryBackground)
    .Field("categoryBackgroundBig", &ShopHud::categoryBackgroundBig)
    .Field("categoryBackgroundBigForeground", &ShopHud::categoryBackgroundBigForeground)
    .Field("categoryBackgroundSmall", &ShopHud::categoryBackgroundSmall)
    .Field("itemDescriptionBackground", &ShopHud::itemDescriptionBackground)
    .Field("itemDescriptionSpeachBubble", &ShopHud::itemDescriptionSpeachBubble)
    .Field("shopItemDiscountIconForeground", &ShopHud::shopItemDiscountIconForeground)
    .Field("shopItemDiscountIconBackground", &ShopHud::shopItemDiscountIconBackground)
    .Field("unlockedIndicatorCategory", &ShopHud::unlockedIndicatorCategory)
    .Field("shopPosition", &ShopHud::shopPosition)
    .Field("chestPrefab", &ShopHud::chestPrefab);

// Defined here and not in the header, where DiscountCarrier is only declared: the vector of
// unique_ptr needs the whole class to destroy its elements.
ShopHud::ShopHud() = default;
ShopHud::~ShopHud() = default;

// ---------------------------------------------------------------- Putting it together

static SceneObject* CreatePart(const std::string& name, SceneObject* parent, Vector3 position = {})
{
    // The position is local, so the default puts the part at its parent's origin.
    SceneObject* part = SceneObject::Create(name);
    part->SetParent(parent, Keep::Local);
    part->transform()->setLocalPosition(position);
    part->setLayer(LayerID::UI);
    return part;
}

void ShopHud::Created()
{
    // If either is missing, mChest stays empty, which AfterUpdate takes as the sign that there is
    // nothing to do.
    mUICamera = GlobalGameObjects::UICamera();
    if (!mUICamera || !chestPrefab)
        return;                                         // a scene without an interface
    // The order matters from here on: the chest is placed relative to this corner, and the column
    // needs the chest's band, height and width.
    transform()->setPosition(ScreenHelper::GetScreenLowerLeftCorner(true));
    CreateChest();
    CreateCategoryColumn();
    CreatePadControls();
    CreateItemStrips();
    shopItemDescriptionmanager = object()->Add<ItemDescriptionManager>();
    UpdateShopPosition();

    Config::OnAdsDisabled.Add(this, &ShopHud::UpdateShopPosition);
    Config::OnAdsEnabled.Add(this, &ShopHud::UpdateShopPosition);
    Config::OnLayoutChanged.Add(this, &ShopHud::UpdateShopPosition);
    // A scene may lack any of these three managers; its event is then not listened to.
    if (StateHandler* game = GlobalGameObjects::StateHandler())
        game->OnStateChanged.Add(this, &ShopHud::OnGameStateChanged);
    if (EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager())
        environments->OnEnvironmentUnlocked.Add(this, &ShopHud::OnEnvironmentUnlocked);
    if (DiscountManager* discount = GlobalGameObjects::DiscountManager())
        discount->OnDiscountChanged.Add(this, &ShopHud::OnDiscountChanged);
}

void ShopHud::CreateChest()
{
    // The carrier keeps the panel's own movements apart from the offset that Init writes into the
    // chest's local position.
    mChestCarrier = CreatePart("chest_carrier", object());
    mChest = Copy(chestPrefab, mChestCarrier);
    mChest->SetLayer(LayerID::UI, true);
    // The prefab must contain the band, active or not, since GetItemRoot hangs everything else
    // from it.
    mBeamPosition = mChest->InChildren<ShopPartBandBack>(Inactive::Include)->transform();
    mChestController = mChest->Add<ShopChestController>();
    // Init asks GlobalGameObjects for the shop, so this panel must already be known there.
    mChestController->Init();
    chestAnimationController = mChest->Add<ChestAnimationController>();
}

void ShopHud::CreateCategoryColumn()
{
    mCategorySelectionParent = CreatePart("category_selection_parent", GetItemRoot()->object());
    mCategorySelectionInputHandler = CreatePart("Category Selection", mCategorySelectionParent)->Add<CategorySelectionInputHandler>();
    PlaceCategoryColumn();
    mCategorySelectionInputHandler->Init();
}

// To the right of the items, from the top of the screen on.
void ShopHud::PlaceCategoryColumn()
{
    // The item root has a world scale of 1, so a distance in the world serves as a local one: with
    // the screen's top at 5 and the chest at -3.5 the column starts 8.47 above the root.
    const float top = ScreenHelper::GetScreenUpperRightCorner(true, false).y - mChest->transform()->position().y - 0.03f;
    mCategorySelectionParent->transform()->setLocalPosition({ 0, top, 0 });
    mCategorySelectionInputHandler->transform()->setLocalPosition({ 0.55f * GetShopWidth(), 0, 0 });
}

void ShopHud::CreatePadControls()
{
    mShopGamePadInputHandler = CreatePart("_ShopGamePadControls", object())->Add<ShopGamePadInputHandler>();
}

void ShopHud::CreateItemStrips()
{
    // Grouped once, so that each strip can take its list below. Without a catalogue the strips are
    // still made, but empty.
    std::map<Category, std::vector<Ref<ShopItem>>> items;
    if (const ShopItemHolder* catalogue = ShopItemHolder::GetInstance())
        for (ShopItem* item : catalogue->GetAllShopItems())
            items[item->category].push_back(item);

    mItemSelectionParent = CreatePart("_CategoryItemSelection", GetItemRoot()->object());
    for (const Category category : MembersOf<Category>())
    {
        // kNone only marks the end of a chain of parents and has no items to show.
        if (category == Category::kNone)
            continue;
        SceneObject* object = CreatePart("_CategoryItemSelection_" + std::to_string(static_cast<int>(category)), mItemSelectionParent, { 0, 0, -1e-7f });
        object->setActive(false);
        auto* strip = object->Add<ItemSelectionInputHandler>();
        object->Add<LongPressable>();
        strip->category = category;
        strip->CategoryShopItems = std::move(items[category]);
        mItemSelectionInputHandlers[category] = strip;
    }
    // By now each strip has its category and its items, which are set above before this can run.
    // The news about environments is counted after Init, because ShowAmount reaches only the tabs
    // and entries that exist at that moment.
    Helper::RunAfterLoading(*this, [this] {
        for (const auto& [category, strip] : mItemSelectionInputHandlers)
            strip->Init();
        OnEnvironmentUnlocked();
        // Whoever knows how to shop needs no introduction.
        const ShopItemHolder* catalogue = ShopItemHolder::GetInstance();
        if (TutorialSystem::IsTutorialFinished<TutorialShop>() && catalogue && !catalogue->GetAllShopItems().empty())
            EnableShop();
    });
}

// After the animators.
void ShopHud::AfterUpdate()
{
    // Without a chest there is neither a band nor an item root for KeepSizeOfItems to work on.
    if (!mChest)
        return;
    KeepSizeOfItems();
    for (const auto& carrier : mDiscountCarrier)
        carrier->UpdateCarrier();
}

void ShopHud::Destroyed()
{
    // The input master may be gone before the panel when a scene ends; if it is still there, it
    // must not keep a receiver that no longer exists.
    if (InputMaster* input = GlobalGameObjects::InputMaster())
        input->RemoveBackButtonReceiver(this);
}

// ---------------------------------------------------------------- Where it is

Transform* ShopHud::GetItemRoot()
{
    // Made on the first request, which CreateCategoryColumn sends, so CreateChest must have set
    // the band by then. The size is corrected at once and not in the next AfterUpdate, because the
    // column is placed right afterwards in the root's units.
    if (!mItemRootTransform)
    {
        mItemRootTransform = CreatePart("ShopUI", mBeamPosition->object())->transform();
        KeepSizeOfItems();
    }
    return mItemRootTransform;
}

// The chest squeezes and stretches; the items on its band don't.
void ShopHud::KeepSizeOfItems()
{
    // The root hangs directly at the band, so the inverse cancels the band's scale: 0.8 by 1.25
    // becomes 1.25 by 0.8, and the product is 1 again. It is written only when it differs, which
    // spares the transform a change in frames without movement.
    const Vector3 scale = mBeamPosition->worldScale();
    const Vector3 kept = { 1 / scale.x, 1 / scale.y, 1 / scale.z };
    if (kept != mItemRootTransform->localScale())
        mItemRootTransform->setLocalScale(kept);
}

float ShopHud::GetShopWidth()
{
    // Asked for once and then kept, so a later change of the chest's scale has no effect. Before
    // there is a chest the result is 0, but the member stays negative and the next call tries
    // again.
    if (mShopWidth < 0 && mChestController)
        mShopWidth = mChestController->GetWidthOfItemArea();
    return std::max(mShopWidth, 0.f);
}

float ShopHud::GetCurrentWidth() const
{
    if (!IsShopOnScreen())
        return 0;
    // Projects the point one shop width to the right of the band's origin. mShopWidth is read
    // directly because this method is const; placing the column has already filled it.
    return std::max(mUICamera->WorldToScreen(mBeamPosition->position() + Vector3(mShopWidth, 0, 0)).x, 0.f);
}

float ShopHud::GetShopExtentX() const
{
    // The column stands to the right of the items, so its collider is preferred. Otherwise the
    // first collider found below the panel has to do, and with none at all the extent is 0.
    const Collider* column = mCategorySelectionInputHandler ? mCategorySelectionInputHandler->Get<Collider>() : nullptr;
    const Collider* any = column ? column : InChildren<Collider>();
    if (!any)
        return 0;
    const Bounds bounds = any->bounds();
    const float right = bounds.center.x + bounds.size().x * (column ? 1 : 0.5f);
    // Counted from the screen's left edge and not from the world's origin: a right side at 2 with
    // the corner at -5 gives 7. A panel beyond the left edge gives 0.
    return std::max(right - ScreenHelper::GetScreenLowerLeftCorner(true).x, 0.f);
}

// Falls back to the panel's own position when no chest was built.
Vector3 ShopHud::openShopHudButtonPosition() const { return (mChest ? mChest->transform() : transform())->position(); }

ItemSelectionInputHandler* ShopHud::GetShownStrip() const
{
    // Before the first opening the index is NO_CATEGORY_YET, for which the map has no entry, so
    // the result is null.
    const auto found = mItemSelectionInputHandlers.find(mLastCategoryIndex);
    return found == mItemSelectionInputHandlers.end() ? nullptr : found->second.get();
}

ItemSelectionInputHandler* ShopHud::GetCurrentItemSelectionInputHandler() const
{
    if (ItemSelectionInputHandler* shown = GetShownStrip())
        return shown;
    // Callers get the strip of sheep items as long as no category was chosen; null remains for a
    // panel without strips.
    const auto first = mItemSelectionInputHandlers.find(Category::kSheepItem);
    return first == mItemSelectionInputHandlers.end() ? nullptr : first->second.get();
}

bool ShopHud::NonGamePadInputsPresent() const
{
    // An index of 0 or more means that this mouse button or finger is claimed by the handler. A
    // missing handler counts as not held.
    const auto isHeld = [](const InputHandler* handler) {
        return handler && (handler->GetClaimedMouseIndex() >= 0 || handler->GetClaimedTouchIndex() >= 0);
    };
    return isHeld(mCategorySelectionInputHandler) || isHeld(GetCurrentItemSelectionInputHandler());
}

// ---------------------------------------------------------------- The chest's news

int ShopHud::GetAmountOfUnseenItems() const { return mChestController ? mChestController->GetAmountOfUnseenItems() : 0; }

// One that was new when the player left still is when he comes back.
void ShopHud::OnEnvironmentUnlocked()
{
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    // Adds only the difference: with 1 counted and 3 new ones it runs twice. Each round raises the
    // count by one, so the loop ends, and a second call adds nothing. It never lowers the count;
    // that is left to OnUnlockedEnvironmentSeen.
    while (environments && mChestController
        && mChestController->GetAmountOfUnseenItems(Category::kBackground) < environments->GetAmountOfNewUnlockedEnvironments())
        mChestController->AddUnlockToCategory(Category::kBackground);
}

void ShopHud::OnUnlockedEnvironmentSeen()
{
    if (mChestController)
        mChestController->OnUnlockedEnvironmentSeen();
}

// ---------------------------------------------------------------- The picture that follows a drag

SceneObject* ShopHud::GetDragShopItem(const ShopHudItem* tile) { return tile ? GetDragShopItem(tile->GetShopItem()) : nullptr; }

SceneObject* ShopHud::GetDragShopItem(const ShopItem* item)
{
    return item ? GetDragShopItem(item->icon, item->overlayImage, item->overlayColor) : nullptr;
}

// The other overloads end here, after turning a missing tile or item into null. The picture starts
// as a child of the panel, at a third of its size.
SceneObject* ShopHud::GetDragShopItem(Sprite* icon, Sprite* overlay, std::optional<Color> overlayColor)
{
    SceneObject* drag = CreatePart("_ItemDrag", object());
    drag->transform()->setLocalScale(Vector3::one() / 3);
    drag->Add<SpriteRenderer>()->setSprite(icon);
    // The parent's scale applies to the offset too, so -0.2 becomes about -0.067 in the panel's
    // units.
    SceneObject* top = CreatePart("_ItemDragOverlay", drag, { 0, 0, -0.2f });
    auto* picture = top->Add<SpriteRenderer>();
    picture->setSprite(overlay);
    // White, the default, leaves the overlay's own colours as they are.
    picture->setColor(overlayColor.value_or(Color::white()));
    // The part exists even without an overlay and is merely switched off, so the picture has the
    // same structure either way.
    top->setActive(overlay != nullptr);
    return drag;
}
