/*
 * Sells sheep: sets the price from the size of the flock, refuses the purchase when the flock may
 * not grow, and spawns the animal where the player puts it. OnRefresh has to run again whenever
 * the flock changes, or the price stays that of the old size. The general rules of placing come
 * from ItemPlaceable, and the limits here are added to them.
 */
#include "Scripts/Shop/ShopItems/ItemBuySheep.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateLanding.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/Pasture/PastureLimitter.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <algorithm>

class TutorialMoreSheep;
class TutorialRollSheep;
class TutorialShop;

const ComponentClass<ItemBuySheep> ItemBuySheep::registered = ComponentClass<ItemBuySheep>("ItemBuySheep").Base<ItemPlaceable>();

void ItemBuySheep::OnRefresh()
{
    const int sheep = GlobalGameObjects::FlockManager()->GetSheepCount();
    const int highest = std::max(sheep, GlobalGameObjects::ResourceManager()->GetHighestResourceTier());
    const auto stars = std::ranges::find(itemPrice, Resource::HappyStars, &CurrencyPrices::resource);
    if (stars == itemPrice.end())
        return;
    // Four sheep give 15, or 12 if the highest tier is 12; a single sheep gives 0, which is raised
    // to 1. The upper bound was made at least as large as the flock above, because std::clamp
    // needs its bounds in order.
    stars->amount = std::clamp(5 * sheep - 5, sheep, highest);
    OnPriceChanged();
}

bool ItemBuySheep::CanBeBought() const { return ItemPlaceable::CanBeBought() && GlobalGameObjects::FlockManager()->IsNewSheepAllowed(); }

void ItemBuySheep::ShowWhyNot()
{
    // Speaks up only if the flock is the one thing in the way; other reasons are left to the base
    // class.
    if (ItemPlaceable::CanBeBought() && !CanBeBought())
        GlobalGameObjects::FlockManager()->ShowTooManySheepPopup();
}

bool ItemBuySheep::ShowGreyscaledInShop() const
{
    // Compares with the largest pasture there can be, while CanBeBought asks whether a sheep is
    // allowed now.
    const int largest = GlobalGameObjects::PastureLimitter()->GetNumberOfMaxSheepForMaxPasture();
    return ItemPlaceable::ShowGreyscaledInShop() || GlobalGameObjects::FlockManager()->GetSheepCount() >= largest;
}

void ItemBuySheep::ActivateItem(InputHandler* target, const Action& successCallback, const Action& failCallback)
{
    if (itemType != ShopItemType::kTypePlaceableItem || CanBeBought())
        return ItemPlaceable::ActivateItem(target, successCallback, failCallback);
    ShowWhyNot();
    if (failCallback)
        failCallback();
}

int ItemBuySheep::Place(InputHandler&, Vector3 position)
{
    SheepSpawner* flock = GlobalGameObjects::SheepSpawner();
    // Until TutorialRollSheep is finished the player gets a grown sheep, afterwards a lamb. Only
    // the lamb is forced into StateLanding.
    const bool isLamb = TutorialSystem::IsTutorialFinished<TutorialRollSheep>();
    SceneObject* sheep = isLamb ? flock->SpawnBabySheep(position, true) : flock->SpawnSheep(position, true);
    // Leaves before the tutorials and the event, so they hear only of sheep that really appeared.
    if (!sheep)
        return 0;
    if (auto* machine = sheep->Get<SheepStateMachine>(); machine && isLamb)
        machine->Force<StateLanding>();
    const Vector3 checkmark = position + Checkmark::OFFSET_SHEEP;
    TutorialSystem::FinishTutorial<TutorialShop>(0, false, checkmark);
    TutorialSystem::FinishTutorial<TutorialMoreSheep>(0, false, checkmark);
    GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_NEW_SHEEP, "purchased in shop", 0);
    return 1;
}
