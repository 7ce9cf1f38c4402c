/*
 * Shows the item that a quest pays inside the balloon and hands it over on success. InitData keeps
 * the reward's type, and PayReward looks the item up again by that type. The icon in the balloon
 * and the one that flies to the chest are supplied separately.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/ChallengeItemBalloon.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Items/Collectables/FlyTowardsScreenPosition.h"
#include "Scripts/Player/Experience/ExpBubbles.h"
#include "Scripts/Player/Experience/XpBoostManager.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemHolder.h"

const ComponentClass<ChallengeItemBalloon> ChallengeItemBalloon::registered = ComponentClass<ChallengeItemBalloon>("ChallengeItemBalloon").Base<ChallengeBalloon>();

void ChallengeItemBalloon::InitData(const std::shared_ptr<Challenge>& challenge)
{
    ChallengeBalloon::InitData(challenge);
    // Kept from here on, so the balloon pays what it shows even if the controller names another
    // reward by then.
    mItemType = GlobalGameObjects::ChallengeController()->GetCurrentItemQuestReward();
    const ShopItem* item = GlobalGameObjects::ShopItemHolder()->GetItem(mItemType);
    if (!item)
        return;
    SceneObject* icon = item->SupplyIcon(LayerID::ExcludeFromScreenshot);
    icon->SetParent(CreateCarrier("itemCarrier"), Keep::Local);
    icon->transform()->setLocalScale(Vector3::one() * 0.5f);
    Cloud::CloudMaster::DrawInSky(*icon);
    Helper::AnimateSinY(*this, icon, 0);
}

// The item counts at once: its flight is only there to be seen, and may be cut short.
void ChallengeItemBalloon::PayReward(Vector3 position)
{
    // This comes before the item is looked up, so the experience is paid even for a type without
    // an item.
    ExpBubbles::Spawn(XpBoostManager::GetBoostedExperience(mChallenge->experience), position);
    ShopItem* item = GlobalGameObjects::ShopItemHolder()->GetItem(mItemType);
    if (!item)
        return;
    item->AddCharges(mChallenge->rewardAmount, false);
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    if (!shop || !shop->mChest)
        return;
    SceneObject* icon = item->SupplyIcon(LayerID::ExcludeFromScreenshot);
    icon->transform()->setPosition(position);
    icon->transform()->setLocalScale(Vector3::one() * 0.5f);
    icon->transform()->setRotation(Quaternion::Euler(12, 0, 0));
    // The flight aims at a point on the screen, so the chest's place is converted with the camera
    // of the interface.
    icon->Add<FlyTowardsScreenPosition>()->Init(GlobalGameObjects::UICamera()->WorldToScreen(shop->mChest->transform()->position()));
}
