// What a broken prop asks of the player, and how it's put together again.
#include "Scripts/Items/DecayHandler.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"
#include "Scripts/Menu/Popups/PopupGems.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupYesNo.h"
#include "Scripts/Menu/Popups/PopupYesNoPrice.h"
#include "Scripts/Shop/ShopItems/ItemPlaceable.h"
#include "Scripts/World/PlaceableObjectData.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

using Analytics = GoogleAnalyticsHandler;

static ShopItem* ItemOf(const DecayHandler& handler)
{
    auto* data = handler.Get<PlaceableObjectData>();
    return data ? data->GetShopItem() : nullptr;
}

// Entries with an amount of 0 drop out, and a prop without a shop item has no price at all. Either
// way the callers take an empty list as a free rebuild.
std::vector<CurrencyPrices> DecayHandler::GetObjectPrice() const
{
    std::vector<CurrencyPrices> price;
    if (const ShopItem* item = ItemOf(*this))
        std::ranges::copy_if(item->itemPrice, std::back_inserter(price), [](const auto& entry) { return entry.amount > 0; });
    return price;
}

// ---------------------------------------------------------------- Asking

bool DecayHandler::OnTapSuccess(Vector2, bool justCleanUp, ActivatedByInputMethod)
{
    if (!justCleanUp)
        RequestRebuild();
    return false;
}

void DecayHandler::RequestRebuild()
{
    if (!mPopupAllowed || mIsRebuilding)
        return;
    auto question = std::make_shared<PopupQueue::PopupYesNoPriceParameters>();
    if (PopupQueue::PopupAlreadyInQueue(*question))
        return;
    question->Title = GetPopupDescription();
    question->Prices = GetObjectPrice();
    // The popup may outlive the prop, so it holds a Ref. If the prop is gone, whole again or
    // already being rebuilt when the answer comes, a yes does nothing and costs nothing.
    question->CallbackConfirm = [self = Ref<DecayHandler>(this)] {
        if (self && self->isDecayed() && !self->mIsRebuilding)
            self->OnRebuildAccepted();
    };
    question->ResourceDisplayVisibility = PopupQueue::Visibility::kOpen;
    question->AddBackgroundPlane = true;
    question->Prices.empty() ? PopupQueue::CreatePopup<PopupYesNo>(question) : PopupQueue::CreatePopup<PopupYesNoPrice>(question);
    Analytics::LogView(Analytics::ANALYTICS_ENTER_VIEW_REBUILD_OBJECT_POPUP);
}

// ---------------------------------------------------------------- Paying

void DecayHandler::OnRebuildAccepted()
{
    // Tried in this order: a free rebuild starts at once, a full purse pays, too few gems leads to
    // the offer of gems, and a shortage of other resources may be made up with gems, after which
    // the callback pays.
    const auto price = GetObjectPrice();
    const ResourceManager* purse = GlobalGameObjects::ResourceManager();
    const auto isShort = [&](const CurrencyPrices& entry) { return !purse->HasResource(entry.resource, entry.amount); };
    if (price.empty())
        return OnRebuild();
    if (std::ranges::none_of(price, isShort))
        return PayAndRebuild();
    if (std::ranges::any_of(price, [&](const auto& entry) { return entry.resource == Resource::Gem && isShort(entry); }))
        return PopupGems::Offer();                      // gems can't stand in for gems
    const auto pay = [self = Ref<DecayHandler>(this)] {
        if (self)
            self->PayAndRebuild();
    };
    ResourceManager::CreatePayWithGemsPopup(pay, {}, price, true);
}

// The gems for what is missing have been paid by now.
void DecayHandler::PayAndRebuild()
{
    const auto price = GetObjectPrice();
    // Has to be worked out before the loop: UseResource lowers the amounts, and what was just
    // spent would then look missing.
    const int gems = ResourceManager::GetGemCostForMissingResources(price);
    const auto Report = [&](Resource resource, int amount) {
        Analytics::LogEvent(Analytics::ANALYTICS_EVENT_SPENT_RESOURCE + ("_" + Text::Upper(NameOf(resource))), "rebuild " + name(), amount);
    };
    ResourceManager* purse = GlobalGameObjects::ResourceManager();
    for (const auto& [resource, amount] : price)
    {
        // Takes no more than is there: with a price of 100 and 60 in the purse it uses 60, and the
        // gems have covered the other 40.
        purse->UseResource(resource, std::min(amount, purse->ResourceAmounts().at(resource)), true);
        // Once gems have made up for something, their number is logged in place of the single
        // resources.
        if (gems == 0)
            Report(resource, amount);
    }
    if (gems > 0)
        Report(Resource::Gem, gems);
    OnRebuild();
}

// ---------------------------------------------------------------- Rebuilding

void DecayHandler::OnRebuild()
{
    if (ShopItem* item = ItemOf(*this))
        item->UpdateChallenges(1, object());
    // Ends the countdown in StayBroken, keeps further taps from asking again, and makes a save
    // during the animation store 1.
    mIsRebuilding = true;
    StartRoutine(PlayRebuildAnimation());
    Sound::Play("ObjectRebuild", { .delay = 0.05f, .at = object() });
    ObjectRebuild();
}

// Somewhere in one half of the prop, in front of it.
static Vector3 SpotFor(const Bounds& area, float side)
{
    static constexpr float kToolSize = 0.5f;
    // Extents are half sizes. With 2 by 1 the tool lands up to 1.5 to the side and 0.5 up or down;
    // on a prop too small for it the range shrinks to 0 and it sits at the centre.
    const float width = std::max(0.f, area.extents.x - kToolSize);
    const float height = std::max(0.f, area.extents.y - kToolSize);
    return { area.center.x + side * Random::Float(0, width), area.center.y + Random::Float(-height, height), -0.5f };
}

// A hammer works on one half, then a saw on the other; sawdust flies.
Routine DecayHandler::PlayRebuildAnimation()
{
    // Counted from the start, the hammer comes at 0.15 seconds, the saw at 1.5, the end of the
    // rebuild at 3 and the removal of the effect at 8. Without the prefab the same times pass,
    // without tools or dust.
    static constexpr float kUntilHammer = 0.15f;
    static constexpr float kHalf = 1.5f;
    static constexpr float kUntilDustSettles = 5;
    SceneObject* prefab = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "prefBuildFX");
    const Bounds area = mParticleMesh ? mParticleMesh->bounds() : Bounds({}, Vector3::one());
    Ref<SceneObject> hammer;
    Ref<SceneObject> saw;
    if (prefab)
    {
        mRebuildFX = Copy(prefab, object());
        mRebuildFX->transform()->setLocalPosition({ 0, 0, -0.1f });
        hammer = mRebuildFX->FindNamed("hammer_transform");
        saw = mRebuildFX->FindNamed("saw_transform");
        if (auto* dust = mRebuildFX->Get<ParticleSystem>())
        {
            Extensions::SetMesh(*dust, mParticleMesh);
            // An area of 2 by 1.5 units gets 60 particles a second.
            dust->setRate(std::floor(area.size().x * area.size().y * REBUILD_PARTICLE_FACTOR));
        }
    }
    const float side = Random::Chance(0.5f) ? 1.f : -1.f;
    const auto Show = [&area](SceneObject* tool, float at) {
        if (!tool)
            return;
        tool->transform()->setLocalPosition(SpotFor(area, at));
        tool->setActive(true);
    };

    co_await Seconds(kUntilHammer);
    Show(hammer, side);
    co_await Seconds(kHalf - kUntilHammer);
    if (hammer)
        hammer->setActive(false);
    Show(saw, -side);
    // The whole look returns halfway, while the value still says broken; FinishRebuild changes
    // that at the end.
    ShowLook(false);
    Bounce();
    co_await Seconds(kHalf);
    if (saw)
        saw->setActive(false);
    Bounce();
    ItemPlaceable::SpawnHappyStars(*object(), mParticleMesh);
    // The prop is as new from here on; the routine goes on just to let the dust settle.
    FinishRebuild();
    co_await Seconds(kUntilDustSettles);
    // OnDeactivated may have destroyed the effect during the wait.
    if (mRebuildFX)
        Destroy(mRebuildFX);
}

void DecayHandler::Bounce() const
{
    if (auto* bounce = Get<BounceOnTap>())
        bounce->TriggerBounce(false, 0.25f, 1.2f);
}

// Ends the animation in the normal way or, called from OnDeactivated, cuts it short, so it must
// cope with a missing effect.
void DecayHandler::FinishRebuild()
{
    mIsRebuilding = false;
    if (auto* dust = mRebuildFX ? mRebuildFX->Get<ParticleSystem>() : nullptr)
        dust->setEmission(false);
    SetTapped(false);
    mPopupAllowed = false;
    // Crosses the threshold upwards, which also stops StayBroken and shows the whole look.
    // OnBuildDone comes last, so a subclass finds the prop whole and no longer rebuilding.
    setDecayValue(1);
    OnBuildDone();
}
