/*
 * Builds a column of category tabs and keeps it in step with the shop hud. Init creates a tab for
 * each category icon except kNone, plus a back button, and subscribes to the hud and the cheats;
 * their callbacks lead to UpdateCategoryTabSelection, which picks the visible tabs and starts the
 * layout routine. A press goes through InputBegin and InputEnded, where TabAt finds the tab and
 * Choose acts on it. The choice isn't stored here: Choose asks the hud to change the category, and
 * mCurrentCategory is read back from the hud's mLastCategoryIndex.
 */
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/DebugStuff/Cheats.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Shop/ShopHud/CategoryTab.h"
#include "Scripts/Shop/ShopHud/ItemDescription.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <algorithm>
#include <cmath>

const ComponentClass<CategorySelectionInputHandler> CategorySelectionInputHandler::registered =
    ComponentClass<CategorySelectionInputHandler>("CategorySelectionInputHandler").Base<ShopHudInputHandler>();

static constexpr float kGap = 0.05f;                    // between two tabs, and above the first

void CategorySelectionInputHandler::Init()
{
    if (mInitialized)
        return;
    // Set before the rest because the last line calls UpdateCategoryTabSelection, which calls Init
    // again; that inner call has to return at once.
    mInitialized = true;
    object()->Add<LongPressable>();
    InitInput();
    const ShopItemHolder& items = *ShopItemHolder::GetInstance();
    for (const ShopItemHolder::CategoryIcon& icon : items.GetCategoryIcons())
    {
        if (icon.category == Category::kNone)
            continue;
        CategoryTab* tab = CreateCategoryTab("_CategoryTab_" + NameOf(icon.category), icon.category);
        auto* description = tab->object()->Add<ItemDescription>();
        description->headline = items.GetCategoryHeadline(icon.category);
        description->description = items.GetCategoryContent(icon.category);
        description->layer = object()->layer();
        mCategoryTabs.push_back(tab);
    }
    // Kept out of mCategoryTabs, so the loops over the categories don't meet it and it is laid out
    // and hit-tested on its own.
    mBackButton = CreateCategoryTab("Back_Button", Category::kNone);
    mBackButton->isBackButton = true;
    mBackButton->setBackIcon(items.GetBackIcon(Category::kSheepItem));
    mBoxCollider = object()->Add<BoxCollider>();

    mShopHud->onCategoryChanged.Add(this, &CategorySelectionInputHandler::UpdateCategoryTabSelection);
    mShopHud->shopOpenStateChangedCallback.Add(this, &CategorySelectionInputHandler::OnShopOpenStateChanged);
    if (Cheats* cheats = GlobalGameObjects::Cheats())
        cheats->cheatActivationStateChanged.Add(this, &CategorySelectionInputHandler::OnCheatsChanged);
    UpdateCategoryTabSelection();
}

void CategorySelectionInputHandler::Enabled()
{
    // UpdateCategoryPositions uses the back button and the collider without testing them, and both
    // exist only after Init.
    if (mInitialized)
        StartRoutine(UpdateLayout());
}

CategoryTab* CategorySelectionInputHandler::CreateCategoryTab(const std::string& name, Category category)
{
    SceneObject* object = SceneObject::Create(name, this->object());
    object->setLayer(LayerID::UI);
    auto* tab = object->Add<CategoryTab>();
    tab->category = category;
    tab->categoryTabSize = CategoryTabSize;
    tab->categoryBigBackground = mShopHud->categoryBackgroundBig;
    tab->categoryBigForeground = mShopHud->categoryBackgroundBigForeground;
    tab->categorySmall = mShopHud->categoryBackgroundSmall;
    return tab;
}

// ---------------------------------------------------------------- Which tabs are shown

CategorySelectionInputHandler::Category CategorySelectionInputHandler::Parent() const { return ShopItemCategoryRelations::GetParentCategoryFor(mCurrentCategory); }

void CategorySelectionInputHandler::UpdateCategoryTabSelection()
{
    Init();
    // At first mCurrentCategory is kNone, for which the lookup gives the back button; that one is
    // left alone here.
    if (CategoryTab* before = GetCategoryTabForCategory(mCurrentCategory); before && before != mBackButton)
        before->UnSelect();
    if (static_cast<int>(mShopHud->mLastCategoryIndex) < 0)
        return;
    mCurrentCategory = mShopHud->mLastCategoryIndex;
    if (CategoryTab* tab = GetCategoryTabForCategory(mCurrentCategory))
        tab->Select();

    const Category parent = Parent();
    const bool isInside = parent != Category::kNone;
    mBackButton->object()->setActive(isInside);
    if (isInside)
        mBackButton->setBackIcon(ShopItemHolder::GetInstance()->GetBackIcon(parent));
    const Cheats* cheats = GlobalGameObjects::Cheats();
    mCurrentlyDisplayedCategories.clear();
    for (CategoryTab* tab : mCategoryTabs)
    {
        // Inside a subcategory only its own tab remains, and isAllowed isn't asked. Outside, a tab
        // needs a parent of kNone, and the kCheat tab also needs cheats that exist and are
        // enabled.
        const bool isAllowed = tab->category != Category::kCheat || (cheats && cheats->CheatsEnabled());
        const bool isShown = isInside ? tab->category == mCurrentCategory
                                      : isAllowed && ShopItemCategoryRelations::GetParentCategoryFor(tab->category) == Category::kNone;
        tab->object()->setActive(isShown);
        if (isShown)
            mCurrentlyDisplayedCategories.push_back(tab);
    }
    if (object()->activeInTree())
        StartRoutine(UpdateLayout());
}

// The tabs grow and shrink for a moment, and the others move along.
Routine CategorySelectionInputHandler::UpdateLayout()
{
    // Each pass computes the places anew from the tabs' current sizes, so routines that overlap
    // after quick changes don't disturb one another.
    for (float t = 0; t < 0.2f; t += Time::DeltaTime())
    {
        UpdateCategoryPositions();
        co_await EndOfFrame();
    }
}

// Stacks the tabs downwards from y = 0, with kGap above each. A tab 0.227 high gets its centre at
// -0.05 - 0.1135 = -0.1635, and the next one starts at -0.05 - 0.227 - 0.05 = -0.327. The collider
// reaches from 0 to the last y, so with that one tab it is 0.327 high around -0.1635 and includes
// the gaps.
void CategorySelectionInputHandler::UpdateCategoryPositions()
{
    float y = -kGap;
    const auto place = [&](CategoryTab& tab) {
        const float height = tab.GetSize().y;
        tab.transform()->setLocalPosition({ 0.375f * CategoryTabSize.x, y - height / 2 });
        y -= height + kGap;
    };
    const int count = static_cast<int>(mCurrentlyDisplayedCategories.size());
    for (int i = 0; i < count; ++i)
    {
        CategoryTab& tab = *mCurrentlyDisplayedCategories[static_cast<size_t>(i)];
        place(tab);
        tab.MoveShadowToIndex(i, count);
    }
    if (mBackButton->object()->active())
        place(*mBackButton);
    mBoxCollider->setSize({ CategoryTabSize.x, -y });
    mBoxCollider->setCenter({ CategoryTabSize.x / 2, y / 2 });
}

void CategorySelectionInputHandler::OnCheatsChanged()
{
    // This applies whichever category is open, so the kCheat tab can't stay the current one once
    // it is hidden.
    if (!GlobalGameObjects::Cheats()->CheatsEnabled())
        mShopHud->ChangeCategory(Category::kSheepItem);
    UpdateCategoryTabSelection();
}

void CategorySelectionInputHandler::OnShopOpenStateChanged()
{
    ReleaseAllInputs(false);
    UpdateCategoryTabSelection();
}

// Works on the displayed tabs and stops at the top: -1 from index 0 gives -1 and so the current
// category again. Past the last tab the result is kNone inside a subcategory and the current
// category outside. Inside, one tab is displayed, so +1 from index 0 gives 1, which equals the
// count, and leads to the back button.
CategorySelectionInputHandler::Category CategorySelectionInputHandler::GetCategoryInDirection(int direction) const
{
    const int count = static_cast<int>(mCurrentlyDisplayedCategories.size());
    const auto current = std::ranges::find(mCurrentlyDisplayedCategories, mCurrentCategory, [](const Ref<CategoryTab>& tab) { return tab->category; });
    const int index = current == mCurrentlyDisplayedCategories.end() ? count + 1 : static_cast<int>(current - mCurrentlyDisplayedCategories.begin());
    const int target = index + direction;
    if (target >= 0 && target < count)
        return mCurrentlyDisplayedCategories[static_cast<size_t>(target)]->category;
    return target < 0 || Parent() == Category::kNone ? mCurrentCategory : Category::kNone;
}

CategoryTab* CategorySelectionInputHandler::GetCategoryTabForCategory(Category category) const
{
    if (category == Category::kNone)
        return mBackButton;
    const auto found = std::ranges::find(mCategoryTabs, category, [](const Ref<CategoryTab>& tab) { return tab->category; });
    return found == mCategoryTabs.end() ? nullptr : found->get();
}

// ---------------------------------------------------------------- A press

CategoryTab* CategorySelectionInputHandler::TabAt(Vector2 screenPosition) const
{
    const Camera* camera = GlobalGameObjects::UICamera();
    if (!camera)
        return nullptr;
    const Vector3 point = camera->ScreenToWorld(screenPosition);
    const auto isBeside = [&](CategoryTab& tab) { return std::abs(tab.transform()->position().y - point.y) < tab.GetSize().y / 2; };
    for (CategoryTab* tab : mCurrentlyDisplayedCategories)
        if (isBeside(*tab) && std::abs(tab->transform()->position().x - point.x) < tab->GetSize().x / 2)
            return tab;
    // Only the height counts for the back button, so a press at its level hits it at any x.
    return mBackButton->object()->active() && isBeside(*mBackButton) ? mBackButton.get() : nullptr;
}

HighlightableShopObject* CategorySelectionInputHandler::ObjectAt(Vector2 screenPosition) const { return TabAt(screenPosition); }

void CategorySelectionInputHandler::InputBegin(Vector2 position)
{
    mTimeOfBeginningInput = Time::Now();
    // The others grow when they are chosen.
    if (CategoryTab* tab = TabAt(position); tab && (tab == mBackButton || tab->category == mCurrentCategory))
        Raise(tab);
}

void CategorySelectionInputHandler::InputEnded(Vector2 position)
{
    // Done before the early returns, so that what InputBegin raised is let go even when the press
    // ends beside the tabs or lasted too long.
    LetGo();
    const CategoryTab* tab = TabAt(position);
    if (!tab)
        return;
    Sound::Play("Button");
    // A press that lasted the long press duration or more plays the sound but chooses nothing, as
    // holding is for reading.
    if (Time::Now() - mTimeOfBeginningInput >= Config::LongPressDuration())
        return;
    if (GetClaimedGamepadIndex() >= 0)
        mShopHud->mShopGamePadInputHandler->SetIsItemSelection(true);       // on into the strip
    Choose(tab == mBackButton ? Parent() : tab->category);
}

// kBackground is caught before the comparison, so it opens its popup and doesn't reach
// ChangeCategory. The category that is already open scrolls to its top instead of being changed.
void CategorySelectionInputHandler::Choose(Category category)
{
    if (category == Category::kBackground)
        return GlobalGameObjects::EnvironmentsManager()->ShowEnvironmentSelectionPopup({});
    if (category == mCurrentCategory)
        return mShopHud->GetCurrentItemSelectionInputHandler()->ScrollToTop();
    mShopHud->ChangeCategory(category);
}
