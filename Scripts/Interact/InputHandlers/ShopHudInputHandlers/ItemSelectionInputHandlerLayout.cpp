// The half of ItemSelectionInputHandler that builds its tiles, knows where they are and moves them.
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Platform/Input.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopHud/SubCategoryShopItem.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"
#include "Scripts/Shop/ShopItemDescription.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <stdexcept>

// Also the tolerance within which ScrollToTop() takes the strip to be at its start already.
static constexpr float kBorder = 0.1f;                  // free space at both ends

// Builds the strip once; a later call returns at the guard. The wrapper, the height and the input
// area come first, because UpdateInputArea() sizes the area from the height, AddItems() hangs its
// tiles under the wrapper and MoveToTop() needs both wrapper and height.
void ItemSelectionInputHandler::Init()
{
    if (mInitialized)
        return;
    mInitialized = true;
    InitInput();
    itemSelectionWrapper = SceneObject::Create("_Wrapper", object());
    mHeightOfShownItems = ScreenHelper::GetScreenWorldHeight(false);
    mInputArea = object()->Add<BoxCollider>();
    UpdateInputArea();
    CreateMaterials();
    AddItems();
    MoveToTop();
    mShopHud->shopOpenStateChangedCallback.Add(this, [this] { ReleaseAllInputs(false); });
    for (Event<>* event : { &Config::OnAdsDisabled, &Config::OnAdsEnabled, &Config::OnLayoutChanged })
        event->Add(this, &ItemSelectionInputHandler::OnScreenLayoutChanged);
}

void ItemSelectionInputHandler::Enabled()
{
    // Before Init() there is no wrapper to move. Afterwards a strip that was switched off while
    // pulled past an end comes back inside its bounds at once, without the spring in Glide().
    if (mInitialized)
        SetScrollPosition(InBounds(ScrollPosition()));
}

// In the destructor, since a strip that was never shown isn't told of its end.
ItemSelectionInputHandler::~ItemSelectionInputHandler()
{
    for (Material* own : mMaterials)
        Destroy(own);
}

// ---------------------------------------------------------------- How its tiles are drawn

// Seen from the middle of the chest, which hides their lower end, up to the top of the screen.
Material* ItemSelectionInputHandler::Own(Material* made)
{
    // The common step for the strip's materials: sets where they are clipped and enters them in
    // mMaterials. That list is what UpdateClipping() sends the panel's matrix to and what the
    // destructor destroys, so a material made without this call would miss both.
    made->Set(ShaderID::ClippingWidth, 0.75f);
    made->Set(ShaderID::ClippingHeight, 0.62f);
    made->Set(ShaderID::ClippingOffsetX, 0.125f);
    made->Set(ShaderID::ClippingOffsetY, 1.14f);
    made->Set(ShaderID::FadeModifier, 29.f);
    mMaterials.push_back(made);
    return made;
}

void ItemSelectionInputHandler::CreateMaterials()
{
    material = Own(new Material(ShaderID::ClippingMatrixSprite()));
    materialGrayscaled = Own(new Material(ShaderID::ClippingMatrixSprite()));
    materialGrayscaled->Set(ShaderID::DesaturateFromAlpha, 1.f);

    const auto clippedText = [&](const Material* like) {
        // A clone, since the text material belongs to somebody else and would otherwise be clipped
        // wherever else it is drawn.
        Material* text = like->Clone();
        text->setShader(ShaderID::ClippingMatrixText());
        return Own(text);
    };
    materialChargesText = clippedText(mShopHud->chargesTextMaterial);
    // One label material for each member of Resource, so that the lookup with at() in
    // GetPriceTagMaterial() finds an entry for any of them once this has run.
    for (const Resource resource : MembersOf<Resource>())
        mMaterialPriceTagLabel[resource] = clippedText(GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(resource).priceMaterial);
}

Material* ItemSelectionInputHandler::GetPriceTagMaterial(Resource resource) const { return mMaterialPriceTagLabel.at(resource); }

// The strip slides in and out with the panel, and its edges with it.
void ItemSelectionInputHandler::UpdateClipping()
{
    // The panel's stamp is compared with the one of the last call, and the matrix is written again
    // only when they differ. A panel at rest costs one comparison a frame.
    const Transform& panel = *mShopHud->transform();
    if (panel.stamp() == mClippedAt)
        return;
    mClippedAt = panel.stamp();
    for (Material* own : mMaterials)
        own->Set(ShaderID::Matrix, panel.worldToLocal());
}

// ---------------------------------------------------------------- Its tiles

float ItemSelectionInputHandler::Width() const { return mShopHud->GetShopWidth(); }
float ItemSelectionInputHandler::Gap() const { return SHOP_ITEM_OFFSET * Width(); }
float ItemSelectionInputHandler::SubCategorySize() const { return 0.9f * SHOP_ITEM_EDGE_LENGTH * Width(); }

// What the player can buy comes first.
static std::pair<bool, int> Order(const ShopItem* item) { return { item->IsLocked(), item->sortingOrder }; }

// Subcategories are stacked first, items below them. Here y runs downwards from the wrapper's
// origin: with a gap of 0.1 and a size of 1 the middles of two subcategories lie at -1.1 and -2.2.
// Items get no position in their loop; UpdateItemLayout() gives it to them at the end.
void ItemSelectionInputHandler::AddItems()
{
    const float size = SubCategorySize();
    float y = -Gap();
    for (const Category child : ShopItemCategoryRelations::GetChildCategorysFor(category))
    {
        auto* tile = SceneObject::Create(NameOf(child), itemSelectionWrapper)->Add<SubCategoryShopItem>();
        tile->Init(*this, child, size);
        tile->transform()->setLocalPosition({ 0, y - size });
        mSubcategories.push_back(tile);
        y -= Gap() + size;
    }
    // Order() yields a pair whose first part is false for an unlocked item, and false sorts before
    // true; sortingOrder decides within each group. The sort is stable, so equal items keep their
    // sequence. Tiles are created in this order, which makes both lists run in parallel from the
    // start.
    std::ranges::stable_sort(CategoryShopItems, {}, Order);
    for (ShopItem* item : CategoryShopItems)
    {
        auto* tile = SceneObject::Create(item->name(), itemSelectionWrapper)->Add<ShopHudItem>();
        tile->Init(*this, *item);
        auto* description = tile->object()->Add<ShopItemDescription>();
        description->shopItem = item;
        description->layer = LayerID::UI;
        mShopItems.push_back(tile);
    }
    UpdateItemLayout();
}

// Throws the tiles away and builds them anew, while wrapper, materials and scroll position stay.
// Does nothing before Init(), which will build them itself.
void ItemSelectionInputHandler::RenewItems()
{
    if (!mInitialized)
        return;
    // The selection is dropped only if the selected tile is one of this strip's, since it is about
    // to be destroyed. A tile of another strip, even for the same item, fails the comparison and
    // stays selected.
    if (const ShopHudItem* selected = mShopHud->mSelectedShopHudItem; selected && GetShopHudItemForShopItem(selected->GetShopItem()) == selected)
        mShopHud->SetSelectedShopItem(nullptr);
    for (ShopHudItem* tile : mShopItems)
    {
        tile->RemoveDelegateDependencies();
        tile->RemoveUnlockedEffect(false);
        Destroy(tile->object());
    }
    for (SubCategoryShopItem* tile : mSubcategories)
        Destroy(tile->object());
    // AddItems() appends to both lists, so they have to be empty by now, or the layout would go
    // through destroyed tiles.
    mShopItems.clear();
    mSubcategories.clear();
    AddItems();
}

// Sorts and places the items again without creating anything, for when a lock or a sorting order
// has changed.
void ItemSelectionInputHandler::UpdateItemLayout()
{
    constexpr float kLowerWithCharges = 0.035f;         // their number stands above the box
    // Items and tiles are sorted by the same key and have to stay in step: GetShopObjectIndex()
    // and the pad count places in CategoryShopItems, while the tiles are laid out in the order of
    // mShopItems.
    std::ranges::stable_sort(CategoryShopItems, {}, Order);
    std::ranges::stable_sort(mShopItems, {}, [](const Ref<ShopHudItem>& tile) { return Order(tile->GetShopItem()); });

    // From here on y is the upper edge of the next item's box. It starts two gaps below the last
    // subcategory: with a gap of 0.1, a size of 1 and two subcategories, the last one ends at -2.7
    // and the first item begins at -2.9.
    float y = -2 * Gap() - SubCategorySize() / 2 - static_cast<float>(GetSubCategoryAmount()) * (SubCategorySize() + Gap());
    int index = 0;
    for (ShopHudItem* tile : mShopItems)
    {
        tile->SetItemIndex(index++);
        // Lowers this tile alone; y moves on by the same amount as without charges, so the tiles
        // after it don't shift.
        const float lower = tile->GetShopItem()->HasCharges() ? kLowerWithCharges : 0;
        tile->transform()->setLocalPosition({ 0, y - tile->GetAbsoluteSize().y / 2 - lower });
        y -= Gap() + tile->GetHeight();
    }
    // y has gone down from 0, so its negative is the length of the strip, with the gap after the
    // last tile included. Without subcategories, with a gap of 0.1, a size of 1 and two items 1.2
    // high, y goes from -0.7 over -2 to -3.3, and the length is 3.3.
    calculatedHeight = -y;
    // The pad remembers its place as a number, which may now mean another item.
    if (mShopHud->mShopGamePadInputHandler)
        mShopHud->mShopGamePadInputHandler->OnItemsSorted();
}

void ItemSelectionInputHandler::BecameInactive()
{
    for (ShopHudItem* tile : mShopItems)
        tile->RemoveUnlockedEffect(true);
}

ShopHudItem* ItemSelectionInputHandler::GetShopHudItemForShopItem(const ShopItem* item) const
{
    const auto found = std::ranges::find_if(mShopItems, [&](const Ref<ShopHudItem>& tile) { return tile->GetShopItem() == item; });
    return found == mShopItems.end() ? nullptr : found->get();
}

// An index outside the list gives nullptr instead of an error. GetShopObjectIndex() uses that to
// find out whether it was given a subcategory at all.
HighlightableShopObject* ItemSelectionInputHandler::GetSubCategory(int index) const
{
    return index >= 0 && index < GetSubCategoryAmount() ? mSubcategories[static_cast<size_t>(index)].get() : nullptr;
}

// The index counts through the whole strip, subcategories first: with three of them, the item at
// place 2 has index 5. A valid subcategory wins over the item. Without one, NO_ITEM or an item of
// another category throws.
int ItemSelectionInputHandler::GetShopObjectIndex(ItemEnum item, int subcategory) const
{
    if (GetSubCategory(subcategory))
        return subcategory;
    const auto found = std::ranges::find_if(CategoryShopItems, [&](const Ref<ShopItem>& one) { return one->itemIdentifier == item; });
    if (found == CategoryShopItems.end() || item == NO_ITEM)
        throw std::invalid_argument("item is not part of the category: " + NameOf(category) + " | " + NameOf(item) + " | " + std::to_string(subcategory));
    return GetSubCategoryAmount() + static_cast<int>(found - CategoryShopItems.begin());
}

// ---------------------------------------------------------------- What lies under a point

HighlightableShopObject* ItemSelectionInputHandler::ObjectAt(Vector2 screenPosition) const
{
    // The point is taken into the wrapper's space, so the scroll position is already accounted for
    // and can be compared with the tiles' local positions. Gives nullptr in the gaps, beside the
    // strip and before Init().
    const Camera* camera = GlobalGameObjects::UICamera();
    if (!camera || !mInitialized)
        return nullptr;
    const Vector3 point = itemSelectionWrapper->transform()->InversePoint(camera->ScreenToWorld(screenPosition));
    if (std::abs(point.x) > Width() / 2)
        return nullptr;
    // The upper edge is half a box above the tile's middle, the lower one is where its height ends.
    const auto covers = [&](const HighlightableShopObject& tile, float box, float height) {
        // A box 1 high with its middle at -1.2 has its upper edge at -0.7. If the tile's height is
        // 1.2, it reaches down to -1.9, so a point at -1.8 still hits it although the box ends at
        // -1.7.
        const float top = tile.transform()->localPosition().y + box / 2;
        return point.y <= top && point.y >= top - height;
    };
    for (SubCategoryShopItem* tile : mSubcategories)
        if (covers(*tile, SubCategorySize(), SubCategorySize()))
            return tile;
    for (ShopHudItem* tile : mShopItems)
        if (covers(*tile, tile->GetAbsoluteSize().y, tile->GetHeight()))
            return tile;
    return nullptr;
}

ShopItem* ItemSelectionInputHandler::GetCurrentShopItem(Vector2 screenPosition) const
{
    const auto* tile = As<ShopHudItem>(ObjectAt(screenPosition));
    return tile ? tile->GetShopItem() : nullptr;
}

// kNone over an item, in a gap or beside the strip; only a subcategory tile has an answer here.
ItemSelectionInputHandler::Category ItemSelectionInputHandler::GetCurrentCategory(Vector2 screenPosition) const
{
    const auto* tile = As<SubCategoryShopItem>(ObjectAt(screenPosition));
    return tile ? tile->category : Category::kNone;
}

// ---------------------------------------------------------------- Its ends

float ItemSelectionInputHandler::GetLowestScrollPosition() const { return mHeightOfShownItems - kBorder; }
// The scroll position is the height at which the strip begins. For a screen 10 high and a strip 15
// long the bounds are 9.9 and 15.1; for a strip 6 long they are 9.9 and 10. Thanks to the maximum
// the upper bound never falls below the lower one, which std::clamp() in InBounds() requires.
float ItemSelectionInputHandler::GetHighestScrollPosition() const { return std::max(mHeightOfShownItems, calculatedHeight + kBorder); }
float ItemSelectionInputHandler::ScrollPosition() const { return itemSelectionWrapper->transform()->localPosition().y; }
// Sets the position as given; callers that must stay within the ends pass it through InBounds()
// first.
void ItemSelectionInputHandler::SetScrollPosition(float y) { itemSelectionWrapper->transform()->setLocalPosition({ 0, y, -0.0001f }); }

float ItemSelectionInputHandler::InBounds(float y, float overshoot) const
{
    return std::clamp(y, GetLowestScrollPosition() - overshoot, GetHighestScrollPosition() + overshoot);
}

void ItemSelectionInputHandler::UpdateInputArea()
{
    // Leaves a twentieth of the height free at the top and at the bottom: for 10 the area reaches
    // from 0.5 to 9.5.
    const float height = 0.9f * mHeightOfShownItems;
    mInputArea->setSize({ Width(), height });
    mInputArea->setCenter({ 0, mHeightOfShownItems / 2 });
}

void ItemSelectionInputHandler::OnScreenLayoutChanged()
{
    const float before = mHeightOfShownItems;
    mHeightOfShownItems = ScreenHelper::GetScreenUpperRightCorner(true, false).y - ScreenHelper::GetScreenLowerLeftCorner(true).y;
    UpdateInputArea();
    // A lower screen takes the strip down with its upper edge: from 10 to 9 it moves by -1. A
    // higher one moves nothing here, and Glide() then pulls the strip up to its new lowest
    // position.
    ScrollItemSelection(std::min(mHeightOfShownItems - before, 0.f));
}

// ---------------------------------------------------------------- Moving

static constexpr float kRemembered = 0.2f;              // seconds of the movement that decide how fast it glides
static constexpr float kFriction = 5;                   // a glide goes as far as its speed divided by this

void ItemSelectionInputHandler::MoveToTop() { SetScrollPosition(GetLowestScrollPosition()); }

void ItemSelectionInputHandler::ShowItem(ItemEnum item, bool showHighlight, int subcategory)
{
    const int index = GetShopObjectIndex(item, subcategory);
    // Subcategories give a negative place and are left out. The pad's own ShowSelection() passes
    // false, having set the frame already.
    if (const int place = index - GetSubCategoryAmount(); showHighlight && place >= 0)
        mShopHud->mShopGamePadInputHandler->SelectItem(category, place);
    const auto last = static_cast<float>(mSubcategories.size() + mShopItems.size() - 1);
    // How far down the strip the tile lies, from 0 to 1; a single tile counts as 0, which avoids
    // dividing by zero. For a screen 10 high and a strip 15 long, the third of five tiles has 0.5
    // and gives 9 + 5.3 * 0.5 = 11.65. The first gives 9, which InBounds() raises to 9.9.
    const float part = last > 0 ? static_cast<float>(index) / last : 0;
    SetScrollPosition(InBounds(mInputArea->size().y + (GetHighestScrollPosition() - GetLowestScrollPosition() + kBorder) * part));
}

// As fast as it needs to come to rest there; the end of the strip stops it.
void ItemSelectionInputHandler::ScrollToTop()
{
    const bool isThere = std::abs(ScrollPosition() - GetLowestScrollPosition()) < kBorder;
    // Glide() divides this by kRemembered, and the glide then covers its speed divided by
    // kFriction. As 0.2 * 5 is 1, both cancel out: from 14 the strip gets a speed of -70 and would
    // travel 14 down, past its lowest position. Changing one constant alone changes that distance.
    mLatestMovements.push_back({ isThere ? 0 : -ScrollPosition(), 0 });
}

// Not bounded here: AfterUpdate() limits or springs back what goes too far. The change is recorded
// as well, so that it counts for the glide after release.
void ItemSelectionInputHandler::ScrollItemSelection(float yChange)
{
    SetScrollPosition(ScrollPosition() + yChange);
    mLatestMovements.push_back({ yChange, 0 });
}

void ItemSelectionInputHandler::AfterUpdate()
{
    if (!mInitialized)
        return;
    TakeWheel();
    // While held and not dragging, the strip may be pulled past its ends by a tenth of the screen
    // and stays there. In the other cases Glide() brings it back.
    if (HasUserInput() && !mIsDragging)
        SetScrollPosition(InBounds(ScrollPosition(), 0.1f * ScreenHelper::GetScreenWorldHeight(false)));
    else
        Glide(Time::DeltaTime());
    // Movements age after they were used, and those of 0.2 seconds or more are dropped, so what
    // was scrolled long before the release adds no speed.
    for (Movement& movement : mLatestMovements)
        movement.age += Time::DeltaTime();
    std::erase_if(mLatestMovements, [](const Movement& movement) { return movement.age >= kRemembered; });
    UpdateClipping();
}

// The mouse's, over the open panel: each notch brings the next tile.
void ItemSelectionInputHandler::TakeWheel()
{
    const float notches = 10 * InputMaster::MouseWheel();
    if (notches == 0 || HasUserInput() || Input::MousePosition().x >= mShopHud->GetCurrentWidth())
        return;
    // Recorded movements would make Glide() replace the speed set below.
    mLatestMovements.clear();
    // A glide covers its speed divided by kFriction, hence the factor: each notch adds one box and
    // one gap of travel. Notches add to a glide under way, so two in a row bring two tiles. A
    // positive notch moves the strip down, towards its start.
    mYChangePerSecond -= notches * kFriction * (SHOP_ITEM_EDGE_LENGTH + SHOP_ITEM_OFFSET) * Width();
}

void ItemSelectionInputHandler::Glide(float seconds)
{
    constexpr float kSpring = 10;
    if (!HasUserInput())
    {
        // Movements are there in the first frame after release: 0.3 within the remembered time
        // gives a speed of 1.5. They are cleared right after, and from then on the speed just
        // fades.
        if (!mLatestMovements.empty())
            mYChangePerSecond = std::accumulate(mLatestMovements.begin(), mLatestMovements.end(), 0.f,
                                    [](float sum, const Movement& movement) { return sum + movement.y; }) / kRemembered;
        mLatestMovements.clear();
        SetScrollPosition(ScrollPosition() + mYChangePerSecond * seconds);
        // A frame of 0.02 seconds takes a tenth of the speed. The clamp keeps a very long frame
        // from turning the direction round.
        mYChangePerSecond -= mYChangePerSecond * std::clamp(kFriction * seconds, 0.f, 1.f);
    }
    // Positive beyond the highest position, negative below the lowest, 0 between them. This part
    // also runs while the strip is being dragged.
    const float tooFar = ScrollPosition() - InBounds(ScrollPosition());
    if (std::abs(tooFar) <= 0.001f)
        return;
    // A frame of 0.02 seconds takes back a fifth of the excess. Speed and records are cleared with
    // it, or the next frame would push the strip outwards again.
    SetScrollPosition(ScrollPosition() - tooFar * std::clamp(kSpring * seconds, 0.f, 1.f));
    mYChangePerSecond = 0;
    mLatestMovements.clear();
}
