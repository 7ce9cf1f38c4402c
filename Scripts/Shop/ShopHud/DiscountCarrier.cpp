/*
 * Rebuilds the shop's discount badges when the discount changes, and switches and animates them
 * afterwards. OnDiscountChanged throws the old badges away and makes new ones from the item's tile
 * up through its parent categories to the chest. They start hidden until HandleDiscountAnimation
 * passes them the current category. From then on UpdateCarrier places, scales and wipes those that
 * can be seen. A badge reaches the materials, the band and the shop's state through mRoot, so
 * Initialize has to come before Show and UpdateCarrier.
 */
#include "Scripts/Shop/ShopHud/DiscountCarrier.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Shop/CooldownMeshGenerator.h"
#include "Scripts/Shop/DiscountManager.h"
#include "Scripts/Shop/ShopHud/CategoryTab.h"
#include "Scripts/Shop/ShopHud/ShopChestController.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"

using Category = ShopItem::ShopItemCategory;

static constexpr float kHeight = 0.1f;

// With a quarter of the time left this gives 0.75.
static float HowFarItRan() { return 1 - GlobalGameObjects::DiscountManager()->GetRemainingDiscountNormalizedTime(); }

// ---------------------------------------------------------------- One badge

ShopHud::DiscountCarrier::~DiscountCarrier()
{
    // The object hangs under a tile, tab, entry or the chest and would stay there without this;
    // clear() in OnDiscountChanged relies on it.
    if (mGameObject)
        Destroy(mGameObject);
}

void ShopHud::DiscountCarrier::Initialize(ShopHud& root, SceneObject* parent, Category category, Vector3 offset)
{
    // Set first, because GetMaterial goes through mRoot further down.
    mRoot = &root;
    mCategory = category;
    mDefaultLocalPosition = offset;
    const Vector2 size = root.shopItemDiscountIconBackground->size();
    // Keeps the picture's proportions: one 2 wide and 1 high gets a width of 0.2.
    mTargetWidth = kHeight * size.x / size.y;

    mGameObject = SceneObject::Create("_discount", parent);
    mGameObject->setLayer(LayerID::UI);
    mGameObject->transform()->setLocalPosition(offset);
    mSpriteRenderer = mGameObject->Add<SpriteRenderer>();
    mSpriteRenderer->setSprite(root.shopItemDiscountIconBackground);
    mSpriteRenderer->setSharedMaterial(GetMaterial());

    SceneObject* face = SceneObject::Create("Foreground");
    face->SetParent(mGameObject, Keep::Local);
    face->setLayer(LayerID::UI);
    // Offset and radius are in the picture's own units, as the badge's scale reaches its children.
    face->transform()->setLocalPosition({ 0, 0.05f * size.y, -1e-4f });
    mProgress = face->Add<CooldownMeshGenerator>();
    mProgress->sprite = root.shopItemDiscountIconForeground;
    mProgress->radius = 0.38f * size.y;
    mProgress->Init(GetMaterial());
    mGameObject->setActive(false);
}

void ShopHud::DiscountCarrier::Show(Category currentCategory)
{
    const bool isShown = CheckForVisibility(currentCategory);
    // Only a change gets through, so a repeated call doesn't restart the bounce.
    if (!mGameObject || mGameObject->active() == isShown)
        return;
    mGameObject->setActive(isShown);
    mAnimationTime = 0;
}

// The badge keeps its size, whatever it sits on, and bounces for a while.
void ShopHud::DiscountCarrier::UpdateCarrier()
{
    if (!mGameObject || !mGameObject->activeInTree())
        return;
    mAnimationTime += Time::DeltaTime();
    float bounce = 0;
    // Only the upper half of the sine counts: with an amplitude of 0.1 it reaches 0.1 after 0.25
    // s, is back at 0 after 0.5 s and rests until the second is over.
    if (GlobalGameObjects::DiscountManager()->ShouldPlayDiscountIconAnimation())
        bounce = std::max(mAmplitude * std::sin(2 * Maths::kPi * mAnimationTime), 0.f);

    Transform* badge = mGameObject->transform();
    // Put back first, or each frame's jump would add to the last one's.
    badge->setLocalPosition(mDefaultLocalPosition);
    if (mAnimationType == AnimationType::kAnimationJump)
        badge->Translate({ 0, bounce, 0 });
    const Vector3 around = badge->parent()->worldScale();
    const Vector2 size = mSpriteRenderer->sprite()->size();
    const float scale = GetAdditionalScale() * (mAnimationType == AnimationType::kAnimationScale ? 1 + bounce : 1);
    // Divides out the picture's size and the parent's scale: a picture 0.5 high on a parent scaled
    // by 4 gets 0.1 / (0.5 * 4) = 0.05, which makes 0.1 in the world again.
    badge->setLocalScale({ std::max(scale * mTargetWidth / (size.x * around.x), 0.001f), std::max(scale * kHeight / (size.y * around.y), 0.001f), 1 });
    mProgress->UpdateMesh(HowFarItRan(), 1);
    GetMaterial()->Set(ShaderID::Matrix, mRoot->transform()->worldToLocal());       // its own strip may be put away
}

float ShopHud::DiscountCarrier::GetAdditionalScale() const { return mRoot->mBeamPosition->localScale().x; }

// Badges on tiles, entries and tabs borrow the material of this one strip, so it has to exist
// before they are initialized, whatever the item's category.
Material* ShopHud::DiscountCarrier::GetMaterial() const { return mRoot->mItemSelectionInputHandlers.at(Category::kSheepItem)->material; }

static Category TopOf(Category category)
{
    // Ends on the last category before kNone; kNone itself comes back unchanged. The relations
    // must not form a circle, or this would never end.
    for (Category parent = category; parent != Category::kNone; parent = ShopItemCategoryRelations::GetParentCategoryFor(parent))
        category = parent;
    return category;
}

// mCategory is a top category already, so the badge is hidden for everything below its own tab as
// well.
bool ShopHud::DiscountCarrierCategoryTab::CheckForVisibility(Category currentCategory) const { return TopOf(currentCategory) != mCategory; }

ShopHud::DiscountCarrierChest::DiscountCarrierChest()
{
    mAnimationType = AnimationType::kAnimationJump;
    mAmplitude = 0.075f;
}

// ---------------------------------------------------------------- All of them

template <class T> void ShopHud::CreateDiscountIcon(SceneObject* parent, Vector3 size, Vector3 where, Category category)
{
    auto badge = std::make_unique<T>();
    // Runs on the finished object, so GetMaterial reaches T's override. x and y are shares of the
    // size, z is a distance: 0.45 on a tile 2 wide lands at 0.9.
    badge->Initialize(*this, parent, category, { where.x * size.x, where.y * size.y, where.z });
    mDiscountCarrier.push_back(std::move(badge));
}

void ShopHud::OnDiscountChanged(bool active)
{
    // Comes before the checks, so an ended discount or an item without a strip leaves no badges
    // behind.
    mDiscountCarrier.clear();
    const DiscountManager* discount = GlobalGameObjects::DiscountManager();
    const ShopItem* item = active && discount ? discount->currentDiscountItem() : nullptr;
    const auto found = item ? mItemSelectionInputHandlers.find(item->category) : mItemSelectionInputHandlers.end();
    if (found == mItemSelectionInputHandlers.end())
        return;
    const ItemSelectionInputHandler& strip = *found->second;
    // The subcategories are taken off the index: 5 in a strip with 2 of them is stored as 3.
    mShopGamePadInputHandler->StoreItemIndexForCategory(item->category,
        strip.GetShopObjectIndex(item->itemIdentifier, ItemSelectionInputHandler::NO_SUBCATEGORY) - strip.GetSubCategoryAmount());
    if (const ShopHudItem* tile = strip.GetShopHudItemForShopItem(item))
        CreateDiscountIcon<DiscountCarrierItem>(tile->object(), tile->GetAbsoluteSize(), { 0.45f, 0.45f, -1e-4f }, item->category);

    // Climbs to the top category. For an item in B, with B inside A, the first round marks B's
    // entry in A's strip and the second marks A's tab.
    for (Category inner = item->category; inner != Category::kNone;)
    {
        if (const CategoryTab* tab = mCategorySelectionInputHandler->GetCategoryTabForCategory(inner))
            CreateDiscountIcon<DiscountCarrierCategoryTab>(tab->object(), tab->GetAbsoluteSize(), { 0.45f, -0.45f, -0.25f }, TopOf(inner));
        // The entry's badge is given the parent as its category, since it has to show while the
        // parent's strip is open.
        const Category parent = ShopItemCategoryRelations::GetParentCategoryFor(inner);
        if (const auto outer = mItemSelectionInputHandlers.find(parent); outer != mItemSelectionInputHandlers.end())
            for (int i = 0; i < outer->second->GetSubCategoryAmount(); ++i)
                if (const auto* entry = As<HighlightableCategory>(outer->second->GetSubCategory(i)); entry && entry->category == inner)
                    CreateDiscountIcon<DiscountCarrierSubCategory>(entry->object(), entry->GetAbsoluteSize(), { 0.45f, -0.45f, -0.225f }, parent);
        inner = parent;
    }
    CreateDiscountIcon<DiscountCarrierChest>(mChest->Find("chest_big_transform/chest_front_transform"), mChestController->GetChestSize(),
        { 0.55f, 0.35f, -0.01f }, Category::kNone);
    HandleDiscountAnimation();
}

void ShopHud::HandleDiscountAnimation()
{
    // Without a current strip kNone is passed on, which hides the badges on tiles and entries but
    // leaves those on tabs switched on.
    const ItemSelectionInputHandler* strip = GetCurrentItemSelectionInputHandler();
    for (const auto& carrier : mDiscountCarrier)
        carrier->Show(strip ? strip->category : Category::kNone);
}
