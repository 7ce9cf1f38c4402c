/*
 * Keeps how far the fence has been moved out on each side, per environment, and sells the next
 * step. A side's limit is the index of the last step taken, -1 for none. StepTo changes these
 * indexes and moves the world's edge with them; then MakeRoomForFlock adapts the flock's size and
 * OnLimitsChanged tells listeners such as PastureLimitCheck. UpdatePastureLimits brings all this
 * in line with the saved steps after loading or a change of environment. A purchase runs from
 * OpenPastureIncreasePopup through TryToIncreasePasture and IncreasePastureSize to
 * IncreasePasture.
 */
#include "Scripts/World/Pasture/PastureLimitter.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupIncreasePasture.h"
#include "Scripts/Menu/Popups/PopupPastureTooSmall.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/ItemUnlockMessage.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Scripts/World/WorldConstraints.h"

#include <algorithm>
#include <ranges>

class ChallengeIncreasePasture;
class TutorialIncreasePasture;

using Side = PastureLimitter::PastureSide;

static const RecordClass<PastureLimitter::PastureLimit> record = RecordClass<PastureLimitter::PastureLimit>("PastureLimitter.PastureLimit")
    .Field("pastureIncrease", &PastureLimitter::PastureLimit::pastureIncrease)
    .Field("flockIncrease", &PastureLimitter::PastureLimit::flockIncrease)
    .Field("price", &PastureLimitter::PastureLimit::price);

const ComponentClass<PastureLimitter> PastureLimitter::registered = ComponentClass<PastureLimitter>("PastureLimitter")
    .Interface<ISavegameSerializeable>()
    .Field("maxFlockSizeOnStart", &PastureLimitter::maxFlockSizeOnStart)
    .Field("limitsLeft", &PastureLimitter::limitsLeft)
    .Field("limitsRight", &PastureLimitter::limitsRight)
    .Saved("CurrentLimitsPerEnvironment", &PastureLimitter::CurrentLimitsPerEnvironment, &PastureLimitter::SetCurrentLimitsPerEnvironment);

// Left 2 and right -1 become "2||-1"; Read takes the same form apart.
std::string SavedText<PastureLimitter::ActiveLimit>::Write(const PastureLimitter::ActiveLimit& limit)
{
    return std::to_string(limit.left) + "||" + std::to_string(limit.right);
}

PastureLimitter::ActiveLimit SavedText<PastureLimitter::ActiveLimit>::Read(const std::string& text)
{
    const std::vector<std::string> sides = Text::Split(text, "||");
    if (sides.size() > 2)
        throw SavedTextError("not the steps of two sides: '" + text + "'");
    // A side that is missing counts as 0, so "2" gives left 2 and right 0.
    const auto side = [&](size_t index) { return index < sides.size() ? SavedText<int>::Read(sides[index]) : 0; };
    return { side(0), side(1) };
}

// ---------------------------------------------------------------- Loading

void PastureLimitter::Start()
{
    using State = StateHandler::State;
    // Both states may bring in other saved steps, so the fence is set again as soon as one of them
    // is left.
    if (StateHandler* states = GlobalGameObjects::StateHandler())
        states->OnStateChanged.Add(this, [this](State previous, State) {
            if (previous == State::Loading || previous == State::CloudSaveReload)
                UpdatePastureLimits();
        });
    if (EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager())
        environments->OnEnvironmentChanged.Add(this, [this](bool isLoading) {
            // A change made while loading is passed over, since the call after loading below
            // covers it.
            if (!isLoading)
                UpdatePastureLimits();
        });
    Helper::RunAfterLoading(*this, [this] { UpdatePastureLimits(); });
}

// Only environments that the save doesn't contain are filled in: nothing bought on the left, and
// on the right step 0 already taken except on the farm. Steps that were read stay as they are.
void PastureLimitter::OnLoad(const AttributeKinds&)
{
    // Elsewhere the flock begins with a little more room.
    for (const Environments environment : { Environments::kFarm, Environments::kPirate, Environments::kWildWest, Environments::kWinter })
        mCurrentLimitsPerEnvironment.try_emplace(environment, ActiveLimit{ -1, environment == Environments::kFarm ? -1 : 0 });
    Helper::RunAfterLoading(*this, [this] { UpdatePastureLimits(); });
}

void PastureLimitter::UpdatePastureLimits()
{
    // Comes first, so that no running animation goes on with a fence that is about to be replaced.
    StopAnimation();
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    const ActiveLimit bought = mCurrentLimitsPerEnvironment[environments ? environments->CurrentEnvironment() : Environments::kFarm];
    StepTo(Side::kSideLeft, bought.left);
    StepTo(Side::kSideRight, bought.right);
    MakeRoomForFlock();
    SpawnSigns();
    RenewFence();
    OnLimitsChanged();
}

// Walks from the current index to the wanted one step by step, because each step has its own
// width. From -1 to 1 it adds steps 0 and 1; from 1 back to -1 it takes away step 1, then step 0.
void PastureLimitter::StepTo(PastureSide side, int limit)
{
    const std::vector<PastureLimit>& limits = LimitsOf(side);
    int& current = side == Side::kSideLeft ? mCurrentLimitLeft : mCurrentLimitRight;
    // With three steps, 7 becomes 2 and -5 becomes -1; with none, the result is always -1.
    limit = std::clamp(limit, -1, static_cast<int>(limits.size()) - 1);            // a damaged save may say anything
    while (current < limit)
        MoveLimit(side, limits[static_cast<size_t>(++current)], 1);
    // The current index is itself a step taken, so it is undone before the index goes down; on the
    // way out the index goes up first.
    while (current > limit)
        MoveLimit(side, limits[static_cast<size_t>(current--)], -1);
}

void PastureLimitter::MoveLimit(PastureSide side, const PastureLimit& limit, int direction)
{
    const float distance = limit.pastureIncrease * static_cast<float>(direction);
    if (WorldConstraints* world = GlobalGameObjects::WorldConstraints())
        side == Side::kSideLeft ? world->worldMin.x -= distance : world->worldMax.x += distance;
}

// Once both sides are where they belong: on the way there may be less room than in either land, and a task about the
// flock's size would be solved.
void PastureLimitter::MakeRoomForFlock() const
{
    // Index plus one is the number of steps taken: -1 stands for 0 steps, 1 for 2.
    if (FlockManager* flock = GlobalGameObjects::FlockManager())
        flock->setMaxSheep(RoomWith(mCurrentLimitLeft + 1, mCurrentLimitRight + 1));
}

// ---------------------------------------------------------------- What is there to buy

const PastureLimitter::PastureLimit* PastureLimitter::GetNextLimit(PastureSide side) const
{
    const std::vector<PastureLimit>& limits = LimitsOf(side);
    // Adding one before the cast keeps -1 from becoming a huge number: it leads to step 0. With
    // three steps, index 2 leads to 3, which is past the end and gives null.
    const auto next = static_cast<size_t>((side == Side::kSideLeft ? mCurrentLimitLeft : mCurrentLimitRight) + 1);
    return next < limits.size() ? &limits[next] : nullptr;
}

bool PastureLimitter::CanIncreasePasture() const { return CanIncreasePasture(Side::kSideLeft) || CanIncreasePasture(Side::kSideRight); }

PastureLimitter::Prices PastureLimitter::GetPriceForUpgrade(PastureSide side) const
{
    const PastureLimit* limit = GetNextLimit(side);
    return limit ? limit->price : Prices();
}

int PastureLimitter::GetFlockIncreaseOfNextUpgrade(PastureSide side) const
{
    const PastureLimit* limit = GetNextLimit(side);
    return limit ? limit->flockIncrease : 0;
}

// Adds the flock increases of the first steps on each side to the starting size. With a start of
// 10, increases of 2 and 3 on the left and 4 on the right, RoomWith(2, 1) is 10 + 2 + 3 + 4 = 19.
// Steps beyond the end of a list add nothing, but their number must not be negative.
int PastureLimitter::RoomWith(int stepsLeft, int stepsRight) const
{
    int sheep = maxFlockSizeOnStart;
    for (const auto& [limits, steps] : { std::pair(&limitsLeft, stepsLeft), std::pair(&limitsRight, stepsRight) })
        for (const PastureLimit& limit : *limits | std::views::take(steps))
            sheep += limit.flockIncrease;
    return sheep;
}

int PastureLimitter::GetNumberOfMaxSheepForMaxPasture() const
{
    return RoomWith(static_cast<int>(limitsLeft.size()), static_cast<int>(limitsRight.size()));
}

// Says nothing about whether a step is left, as the price is then just a default one.
// TryToIncreasePasture therefore asks CanIncreasePasture first.
bool PastureLimitter::HasEnoughResourcesToIncreasePasture(PastureSide side) const
{
    return ResourceManager::GetMissingResources(GetPriceForUpgrade(side)).empty();
}

// ---------------------------------------------------------------- Buying it

void PastureLimitter::OpenPastureIncreasePopup(PastureSide side, SceneObject* follow)
{
    if (PopupQueue::IsOpenWith<PopupQueue::PopupIncreasePastureParameters>() || mIsUpdatingPasture || !CanIncreasePasture(side))
        return;
    auto offer = std::make_shared<PopupQueue::PopupPastureTooSmallParameters>();
    if (PopupQueue::PopupAlreadyInQueue(*offer))            // somebody speaks first
        return;
    offer->Title = kzutil::Language::Get("T_POPUP_INCREASE_PASTURE");
    offer->FlockSizeIncrease = GetFlockIncreaseOfNextUpgrade(side);
    offer->Prices = GetPriceForUpgrade(side);
    // Keeps only the side. Step and price are looked up again on confirmation, so they fit the
    // pasture as it is then.
    offer->CallbackConfirm = [this, side] { TryToIncreasePasture(side); };
    offer->FlockSizeVisibility = PopupQueue::Visibility::kShow;
    offer->ResourceDisplayVisibility = PopupQueue::Visibility::kOpen;
    offer->AddBackgroundPlane = true;
    offer->FollowedTransform = follow;
    // A popup that follows an object leaves the game running; the one without pauses it.
    offer->ShouldPause = !follow;
    follow ? PopupQueue::CreatePopup<PopupPastureTooSmall>(offer) : PopupQueue::CreatePopup<PopupIncreasePasture>(offer);
}

void PastureLimitter::TryToIncreasePasture(PastureSide side)
{
    if (mIsUpdatingPasture || !CanIncreasePasture(side))
        return;
    if (HasEnoughResourcesToIncreasePasture(side))
        return IncreasePastureSize(side);
    // The purchase itself waits for the callback of this popup. IncreasePastureSize repeats the
    // checks, because time passes until then.
    ResourceManager::CreatePayWithGemsPopup([this, side] { IncreasePastureSize(side); }, {}, GetPriceForUpgrade(side), true);
}

void PastureLimitter::IncreasePastureSize(PastureSide side)
{
    using Analytics = GoogleAnalyticsHandler;
    ResourceManager* purse = GlobalGameObjects::ResourceManager();
    if (mIsUpdatingPasture || !CanIncreasePasture(side) || !purse)
        return;
    int value = 0;
    for (const CurrencyPrices& price : GetPriceForUpgrade(side))
    {
        value += price.amount;
        // Takes no more than the purse holds. At a price of 100 with 60 there, 60 are used, as the
        // gem popup stands for the rest; value still counts the full 100 for the log at the end.
        const int part = std::min(price.amount, purse->ResourceAmounts().at(price.resource));
        if (part <= 0)
            continue;
        purse->UseResource(price.resource, part, true);
        Analytics::LogEvent(Analytics::ANALYTICS_EVENT_SPENT_RESOURCE + ("_" + Text::Upper(NameOf(price.resource))), "increase pasture", part);
    }
    const Vector3 checkmark = transform()->position() + Vector3::up();
    ChallengeController::OnChallengeProgress<ChallengeIncreasePasture>(checkmark);
    TutorialSystem::FinishTutorial<TutorialIncreasePasture>(0, false, checkmark);
    // Comes after the price has been paid, because from here on GetPriceForUpgrade speaks of the
    // following step.
    IncreasePasture(side, true);
    // Now the index of the step just bought: the first purchase on a side that stood at -1 is
    // logged as 0.
    const int step = side == Side::kSideLeft ? mCurrentLimitLeft : mCurrentLimitRight;
    Analytics::LogEvent(Analytics::ANALYTICS_EVENT_INCREASE_PASTURE, "INCREASE_PASTURE_" + std::to_string(step), value);
}

void PastureLimitter::IncreasePasture(PastureSide side, bool animated)
{
    // Fetched before StepTo raises the index, since the width of this very step is needed for the
    // animation below.
    const PastureLimit* limit = GetNextLimit(side);
    if (limit && !mIsUpdatingPasture)
    {
        const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
        ActiveLimit& bought = mCurrentLimitsPerEnvironment[environments ? environments->CurrentEnvironment() : Environments::kFarm];
        const bool isLeft = side == Side::kSideLeft;
        StepTo(side, (isLeft ? mCurrentLimitLeft : mCurrentLimitRight) + 1);
        // Written back for the current environment; otherwise the next UpdatePastureLimits would
        // take the new step away again.
        bought = { mCurrentLimitLeft, mCurrentLimitRight };
        MakeRoomForFlock();
        OnLimitsChanged();
        // Limits, flock size and listeners are up to date by now, and the animation only lets the
        // fence catch up. To the left x falls, hence the negative distance.
        if (animated)
            mIncreasePastureAnimation = StartRoutine(IncreasePastureAnimated(side, isLeft ? -limit->pastureIncrease : limit->pastureIncrease));
        else
            RenewFence();
    }
    // Runs even if no step was taken.
    ShowUnlockedItems();
}

void PastureLimitter::ShowUnlockedItems() const
{
    // The unlocks are checked even without a message system; only the message is left out then.
    ShopItemHolder* shop = GlobalGameObjects::ShopItemHolder();
    const std::vector<IIconSupplier*> items = shop ? shop->CheckUnlocks() : std::vector<IIconSupplier*>();
    MessageSystem* messages = GlobalGameObjects::MessageSystem();
    if (!items.empty() && messages)
        messages->ShowMessage<ItemUnlockMessage>(ItemMessage::IconsOf(items));
}
