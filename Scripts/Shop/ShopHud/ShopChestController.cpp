/*
 * Makes the chest a button for the shop and keeps the numbers of unseen items. Init has to run
 * first, since it creates the label that every later change of the numbers writes to. A tap opens
 * or closes the shop and can hand the pad over to it. An unlock changes the total once, then the
 * count of its category and of each parent, and from there the tabs and the chest's badge are
 * refreshed.
 */
#include "Scripts/Shop/ShopHud/ShopChestController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputCollider.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Menu/GamePadButtonHint.h"
#include "Scripts/Shop/ShopHud/ChestAnimationController.h"
#include "Scripts/Shop/ShopHud/HighlightableCategory.h"
#include "Scripts/Shop/ShopHud/ShopHighlightable.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"

const ComponentClass<ShopChestController> ShopChestController::registered =
    ComponentClass<ShopChestController>("ShopChestController").Interface<IActivatableOnTap>();

void ShopChestController::Init()
{
    mHandler = object()->Add<ModularInputHandler>();
    mHandler->SetPriority(InputHandler::PRIORITY_HUD_SHOP);
    object()->Add<ActivateOnTap>()->RegisterActivatable(this);
    object()->Add<ShopHighlightable>();

    auto* box = InChildren<BoxCollider>(Inactive::Include);
    box->object()->Add<InputCollider>()->handler = mHandler;
    mChestSize = box->size();
    transform()->setLocalScale(transform()->localScale() * ScreenData::densityScale());
    // Read after the density was applied, so the offset grows with the chest: a box 2 wide at a
    // world scale of 1.5, with a shopPosition.x of 0.5, moves the chest by 1.5.
    const Vector3 size = { mChestSize.x * transform()->worldScale().x, mChestSize.y * transform()->worldScale().y, 0 };
    const Vector3 place = GlobalGameObjects::ShopHud()->shopPosition;
    transform()->setLocalPosition({ place.x * size.x, place.y * size.y, 0 });
    CreateLabel();
    GamePadButtonHint::AddTo(*object(), GamePadButton::kButtonX, { 0.35f * mChestSize.x, -0.25f * mChestSize.y, -1.3f }, 0.7f);
}

// Relies on the scale that Init has set: at 1.2 the area is 1.8 wide.
float ShopChestController::GetWidthOfItemArea() const { return 1.5f * transform()->localScale().x; }

// ---------------------------------------------------------------- A tap

bool ShopChestController::OnTapSuccess(Vector2, bool justCleanUp, ActivatedByInputMethod inputMethod)
{
    // A tap that is only being cleaned up must not toggle the shop.
    if (justCleanUp)
        return false;
    ShopHud& shop = *GlobalGameObjects::ShopHud();
    shop.shopVisible ? shop.CloseShop() : shop.OpenShop();
    if (inputMethod != ActivatedByInputMethod::kGamePad)
        return false;
    // Only a tap by pad gets here. Whoever has claimed the pad passes its inputs on to the shop's
    // handler; if nobody has, there is nothing to hand over.
    const GamePadDevice* pad = GamePadController::GetGamePad(0);
    if (InputHandler* holder = pad ? pad->GetClaimee() : nullptr)
        holder->GiveInputsToHandler(*shop.mShopGamePadInputHandler);
    return false;
}

// ---------------------------------------------------------------- What is new

void ShopChestController::AddUnlockToCategory(Category category)
{
    // The total counts each item once, whereas Count may raise several categories for it, so the
    // categories can add up to more than the total.
    ++mAmountOfUnseenItems;
    if (auto* animation = Get<ChestAnimationController>(); animation && mAmountOfUnseenItems > 0)
    {
        animation->SetNewItemAvailable();
        animation->OnItemsUnlocked();
    }
    Count(category, 1);
    UpdateText();
}

void ShopChestController::RemoveUnlockFromCategory(Category category)
{
    --mAmountOfUnseenItems;
    // Count would create a missing entry and take it to -1.
    if (mUnlockedItemsPerCategory.contains(category))
        Count(category, -1);
    if (auto* animation = Get<ChestAnimationController>(); animation && mAmountOfUnseenItems <= 0)
        animation->ResetNewItem();
    UpdateText();
}

int ShopChestController::GetAmountOfUnseenItems(Category category) const
{
    // Looks up without operator[], which would add an entry and so change what
    // RemoveUnlockFromCategory finds.
    const auto found = mUnlockedItemsPerCategory.find(category);
    return found == mUnlockedItemsPerCategory.end() ? 0 : found->second;
}

void ShopChestController::OnUnlockedEnvironmentSeen()
{
    // Takes off one for each call, and nothing once the count is at 0.
    if (GetAmountOfUnseenItems(Category::kBackground) > 0)
        RemoveUnlockFromCategory(Category::kBackground);
}

void ShopChestController::Count(Category category, int change)
{
    // Climbs from the category to its parents until kNone, so a new item in a subcategory also
    // shows on the tab above it. Every chain of parents has to end in kNone, or the loop would not
    // stop.
    for (; category != Category::kNone; category = ShopItemCategoryRelations::GetParentCategoryFor(category))
    {
        mUnlockedItemsPerCategory[category] += change;
        ShowAmount(category);
    }
}

// On its tab, and on its entry in the strip around it.
void ShopChestController::ShowAmount(Category category)
{
    const int amount = mUnlockedItemsPerCategory[category];
    // ShopHud hangs the column and the strips at the chest's band, so they are found below this
    // object. Inactive ones are included to keep the number right on tabs that are hidden at the
    // moment.
    for (HighlightableCategory* tab : object()->AllInChildren<HighlightableCategory>(Inactive::Include))
        if (tab->category == category)
            amount > 0 ? tab->UpdateUnlockDisplay(amount) : tab->RemoveUnlockDisplay();
}

void ShopChestController::CreateLabel()
{
    // The prefab needs a part of this name with a sprite, because UpdateText fits the label to its
    // parent's sprite.
    SceneObject* badge = object()->FindNamed("newitem_sprite");
    SceneObject* label = SceneObject::Create("newItemLabel");
    label->SetParent(badge, Keep::Local);
    label->transform()->setLocalPosition({ 0, 0, -0.01f });
    label->setLayer(badge->layer());
    mUnseenText = Helper::CreateText(*label, GlobalGameObjects::ShopHud()->materialChestUnlockedItems, "");
    mUnseenText->setWordWrap(false);
    UpdateText();
}

void ShopChestController::UpdateText()
{
    mUnseenText->setText(mAmountOfUnseenItems < 10 ? std::to_string(mAmountOfUnseenItems) : "9+");
    const Vector3 text = mUnseenText->meshBounds().size();
    const Vector2 badge = mUnseenText->object()->parent()->Get<SpriteRenderer>()->sprite()->size();
    // The tighter direction decides, and 0.7 leaves a margin: a text of 4 by 1 on a badge of 2 by
    // 1 gets 0.7 * 0.5 = 0.35. The text has to be set before it is measured.
    mUnseenText->transform()->setLocalScale(Vector3::one() * (0.7f * std::min(badge.x / text.x, badge.y / text.y)));
}
