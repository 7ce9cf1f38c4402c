/*
 * Builds a tab from an icon with a background for each state, and changes between a large and a
 * small look. Init makes the parts once, whether Start, Select or GetSize comes first, so the
 * sprites and isBackButton must be set before any of these. ShowSelected swaps the backgrounds and
 * then either starts Scale or sets the size directly. mIsSelected keeps the state, so that Enabled
 * can restore the matching default scale.
 */
#include "Scripts/Shop/ShopHud/CategoryTab.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemHolder.h"

const ComponentClass<CategoryTab> CategoryTab::registered = ComponentClass<CategoryTab>("CategoryTab").Base<HighlightableCategory>();

void CategoryTab::Start()
{
    HighlightableCategory::Start();
    // Only the call that built the tab makes it unselected. If Select came before Start, its
    // choice stays.
    if (Init())
        UnSelect();
}

void CategoryTab::Enabled()
{
    if (mInitialized)
        SetDefaultScale(GetTargetScale(mIsSelected));
    HighlightableCategory::Enabled();
}

// ---------------------------------------------------------------- What it is made of

static SceneObject* CreatePart(const std::string& name, SceneObject* parent, Sprite* sprite)
{
    SceneObject* part = SceneObject::Create(name);
    part->SetParent(parent, Keep::Local);
    part->setLayer(LayerID::UI);
    part->Add<SpriteRenderer>()->setSprite(sprite);
    return part;
}

Sprite* CategoryTab::GetIcon() const
{
    if (isBackButton)
        return mBackIcon;
    const ShopItemHolder* catalogue = ShopItemHolder::GetInstance();
    return catalogue ? catalogue->GetCategoryIcon(category) : nullptr;
}

bool CategoryTab::Init()
{
    if (std::exchange(mInitialized, true))
        return false;
    SceneObject* icon = CreatePart("_icon", object(), GetIcon());
    icon->transform()->setLocalPosition({ 0, 0, -0.1f });
    mCategoryTabIconSpriteRenderer = icon->Get<SpriteRenderer>();
    // The back button gets no selected parts. Their references stay empty, which is why the other
    // methods test them.
    if (!isBackButton)
    {
        mCategoryTabSelectedGameObject = CreatePart("_Selected", icon, categoryBigBackground);
        mSelectedForeground = CreatePart("_Selected", mCategoryTabSelectedGameObject, categoryBigForeground);
        mCategoryTabSelectedGameObject->setActive(false);
    }
    mCategoryTabUnselectedGameObject = CreatePart("_Unselected", icon, categoryBigBackground);
    // Needs the backgrounds to exist already, as it sets their depths.
    MoveShadowToIndex(0, 1);
    transform()->setLocalScale(GetTargetScale(!isBackButton));
    SetDefaultScale(transform()->localScale());
    return true;
}

void CategoryTab::setBackIcon(Sprite* icon)
{
    mBackIcon = icon;
    if (mCategoryTabIconSpriteRenderer && isBackButton)
        mCategoryTabIconSpriteRenderer->setSprite(icon);
}

void CategoryTab::MoveShadowToIndex(int indexInShow, int amountOfDisplayedCategories)
{
    // For an index below the amount the step stays under 0.01: index 3 of 6 gives 0.005. That
    // separates neighbours without mixing selected and unselected backgrounds, which are 0.1
    // apart. The lower bound of 1 avoids a division by zero.
    const float step = 0.01f * static_cast<float>(indexInShow) / static_cast<float>(std::max(amountOfDisplayedCategories, 1));
    if (mCategoryTabSelectedGameObject)
    {
        mCategoryTabSelectedGameObject->transform()->setLocalPosition({ 0, 0, 0.2f + step });
        // Relative to the selected background, its parent: 0.2 - 0.19 puts it 0.01 plus the step
        // behind the icon.
        mSelectedForeground->transform()->setLocalPosition({ 0, 0, -0.19f });
    }
    if (mCategoryTabUnselectedGameObject)
        mCategoryTabUnselectedGameObject->transform()->setLocalPosition({ 0, 0, 0.1f + step });
}

// ---------------------------------------------------------------- Large and small

void CategoryTab::Select()
{
    mIsSelected = true;
    Init();
    if (!isBackButton)
        ShowSelected(true);
}

void CategoryTab::UnSelect()
{
    mIsSelected = false;
    // A tab that isn't built yet only remembers the state, since there are no parts to switch.
    if (mInitialized)
        ShowSelected(false);
}

void CategoryTab::ShowSelected(bool selected)
{
    if (mCategoryTabSelectedGameObject)
        mCategoryTabSelectedGameObject->setActive(selected);
    mCategoryTabUnselectedGameObject->setActive(!selected);
    // A routine still under way would go on pulling the scale towards the old state.
    StopRoutine(mScaling);
    if (object()->activeInTree())
    {
        mScaling = StartRoutine(Scale(selected));
        return;
    }
    SetDefaultScale(GetTargetScale(selected));
    transform()->setLocalScale(GetTargetScale(selected));
}

// At once while nobody sees it.
Routine CategoryTab::Scale(bool big)
{
    constexpr float kDuration = 0.1f;
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    const Vector3 from = transform()->localScale();
    // If the shop isn't visible, time starts at its end and the loop is skipped. The loop also
    // stops short of the full way, so the line after it sets the exact size in both cases.
    for (float time = shop && shop->shopVisible ? 0 : kDuration; time < kDuration; time += Time::DeltaTime())
    {
        transform()->setLocalScale(Lerp(from, GetTargetScale(big), time / kDuration));
        co_await NextFrame();
    }
    transform()->setLocalScale(GetTargetScale(big));
    SetDefaultScale(GetTargetScale(big));
}

Vector3 CategoryTab::GetTargetScale(bool big) const
{
    const float width = GetAbsoluteSize().x;
    // Fits the icon's width to the tab, whatever the sprite's size: a sprite 2 wide in a tab of 1
    // gets 0.5 when selected and 0.375 otherwise. Without an icon the width is 0 and the scale
    // stays 1, which avoids the division.
    return Vector3::one() * (width > 0 ? categoryTabSize.x / width * (big ? SELECTED_SCALE : UNSELECTED_SCALE) : 1);
}

Vector2 CategoryTab::GetSize()
{
    if (Init())
        UnSelect();
    // Uses the world scale, so the result changes while Scale is running. The height serves for
    // both sides.
    const float height = GetAbsoluteSize().y * transform()->worldScale().y;
    return { height, height };
}

Vector3 CategoryTab::GetAbsoluteSize() const
{
    const Sprite* icon = mCategoryTabIconSpriteRenderer ? mCategoryTabIconSpriteRenderer->sprite() : GetIcon();
    return icon ? Vector3(icon->size()) : Vector3();
}
