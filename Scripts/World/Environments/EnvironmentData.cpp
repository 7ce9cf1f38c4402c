/*
 * Carries an environment from locked through buyable and available to active, and supplies its
 * price, texts and icon. Unlock, Buy, Activate and Deactivate check the present state first, so a
 * call out of turn changes nothing. A separate flag remembers that an unlock is still news;
 * UnlockSeen clears it and tells the shop display.
 */
#include "Scripts/World/Environments/EnvironmentData.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/ItemUnlockMessage.h"
#include "Scripts/Player/LevelRequirement.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

// The state and the unseen flag aren't fields here, because EnvironmentsManager saves them as
// text.
const RecordClass<EnvironmentData> EnvironmentData::record = RecordClass<EnvironmentData>("EnvironmentData")
    .Field("environmentType", &EnvironmentData::environmentType)
    .Field("enumIdentifier", &EnvironmentData::mEnumIdentifier)
    .Field("materialName", &EnvironmentData::materialName)
    .Field("skyGradientTop", &EnvironmentData::skyGradientTop)
    .Field("skyGradientBottom", &EnvironmentData::skyGradientBottom)
    .Field("grassColor", &EnvironmentData::grassColor)
    .Field("stoneColor", &EnvironmentData::stoneColor)
    .Field("menuGroundColor", &EnvironmentData::menuGroundColor)
    .Field("resourceName", &EnvironmentData::resourceName)
    .Field("icon", &EnvironmentData::icon)
    .Field("iconSmall", &EnvironmentData::iconSmall)
    .Field("environmentSpecificObjects", &EnvironmentData::environmentSpecificObjects)
    .Field("iconBackgroundColor", &EnvironmentData::iconBackgroundColor)
    .Field("priceToBuy", &EnvironmentData::priceToBuy)
    .Field("unlockedFromStart", &EnvironmentData::unlockedFromStart);

static const EnumNames<EnvironmentData::State> states(EnvironmentData::StateMembers);

int EnvironmentData::GetFinalPrice() const
{
    // Whole numbers only, so fractions are cut off: a price of 25 becomes 50 * 25 / 100 = 12 in
    // season. Outside it the highlighted environment is kUndefined, and the full price holds.
    const int percent = EnvironmentsManager::GetHighlightedEnvironment() == environmentType ? 50 : 100;
    return percent * priceToBuy / 100;
}

// ---------------------------------------------------------------- From locked to lived in

bool EnvironmentData::CheckUnlock()
{
    // An environment without a requirement unlocks at the first check; otherwise Unlock is reached
    // only once the requirement is fulfilled.
    const std::unique_ptr<LevelRequirement> requirement = LevelRequirement::GetLevelRequirement(environmentType);
    return (!requirement || requirement->IsFulfilled()) && Unlock();
}

bool EnvironmentData::Unlock()
{
    // Checks are repeated, and this keeps an earlier unlock from being reported again.
    if (mState != State::kStateLocked)
        return false;
    // What costs nothing skips the buyable state. The price of the moment decides: 1 in season
    // gives 50 * 1 / 100 = 0 and counts as free.
    mState = GetFinalPrice() == 0 ? State::kStateAvailable : State::kStateBuyable;
    // The state has changed by now; false only says that there is nothing to announce.
    if (unlockedFromStart)
        return false;
    mHasUnseenUnlock = true;
    return true;
}

void EnvironmentData::Buy()
{
    if (mState != State::kStateBuyable)
        return;
    // Set before the shop is asked below, so that its check already sees this environment as
    // owned.
    mState = State::kStateAvailable;
    GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_ENVIRONMENT_PURCHASED, GetName(), GetFinalPrice());

    ShopItemHolder* shop = GlobalGameObjects::ShopItemHolder();
    // Without a shop the list stays empty, and no message appears.
    const std::vector<SceneObject*> icons = ItemMessage::IconsOf(shop ? shop->CheckUnlocks() : std::vector<IIconSupplier*>());
    if (MessageSystem* messages = GlobalGameObjects::MessageSystem(); messages && !icons.empty())
        messages->ShowMessage<ItemUnlockMessage>(icons);
}

void EnvironmentData::Activate()
{
    // A locked or buyable environment can't become active this way.
    if (mState == State::kStateAvailable)
        mState = State::kStateActive;
}

void EnvironmentData::Deactivate()
{
    if (mState == State::kStateActive)
        mState = State::kStateAvailable;
}

void EnvironmentData::UnlockSeen()
{
    // Reads and clears the flag in one step, so the shop display is told once for each unlock.
    if (!std::exchange(mHasUnseenUnlock, false))
        return;
    if (ShopHud* shop = GlobalGameObjects::ShopHud())
        shop->OnUnlockedEnvironmentSeen();
}

// ---------------------------------------------------------------- How it is shown

std::string EnvironmentData::GetUnlockText() const
{
    const std::unique_ptr<LevelRequirement> requirement = LevelRequirement::GetLevelRequirement(environmentType);
    // Empty when no level is required.
    return requirement ? requirement->GetEnvironmentUnlockMessage() : "";
}

const std::string& EnvironmentData::GetName() const
{
    // Looked up on the first call and then kept, which is why mName is mutable; an empty result is
    // looked up again next time.
    if (mName.empty())
        mName = GetName(environmentType);
    return mName;
}

std::string EnvironmentData::GetName(Environments environment)
{
    static const std::map<Environments, const char*> keys = {
        { Environments::kFarm, "T_SCENARIO_FARM" },
        { Environments::kPirate, "T_SCENARIO_PIRATE" },
        { Environments::kWildWest, "T_SCENARIO_COWBOY" },
        { Environments::kWinter, "T_SCENARIO_WINTER" },
    };
    // Searched with find, as kUndefined has no entry in the table and then goes to the lookup with
    // an empty key.
    const auto found = keys.find(environment);
    return kzutil::Language::Get(found == keys.end() ? "" : found->second);
}

SceneObject* EnvironmentData::SupplyIcon(int layer) const
{
    // Each call makes a new object and keeps no hold on it; it is the caller's to place and
    // remove.
    SceneObject* object = SceneObject::Create("icon");
    object->setLayer(layer);
    object->Add<SpriteRenderer>()->setSprite(iconSmall);
    return object;
}
