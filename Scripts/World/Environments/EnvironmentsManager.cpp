/*
 * Keeps the list of environments and the current one, gathers unlocks for the shop, opens the
 * selection popup, and turns its state into text for saves and back. Created completes the list,
 * and the lookups by environment rely on that. The setters for saved values only store them;
 * OnLoad is what brings the flock to the stored environment. The time spent is the saved minutes
 * plus those since Created.
 */
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/SaveGame/SavedCount.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemHolder.h"

#include <sstream>

// Takes the setter as a template argument, so each count gets a plain function of its own that
// passes the loaded number through SavedCount first.
template <void (EnvironmentsManager::*kSet)(int)> static void LoadCount(EnvironmentsManager& environments, int value) { (environments.*kSet)(SavedCount(value)); }

const ComponentClass<EnvironmentsManager> EnvironmentsManager::registered = ComponentClass<EnvironmentsManager>("EnvironmentsManager")
    .Interface<ISavegameSerializeable>()
    .Interface<ISaveGameAuthorizer>()
    .Field("environments", &EnvironmentsManager::environments)
    .Saved("CurrentEnvironment", &EnvironmentsManager::CurrentEnvironment, &EnvironmentsManager::SetCurrentEnvironment)
    .Saved("EnvironmentStates", &EnvironmentsManager::EnvironmentStates, &EnvironmentsManager::SetEnvironmentStates)
    .Saved("EnvironmentUnseenUnlocks", &EnvironmentsManager::EnvironmentUnseenUnlocks, &EnvironmentsManager::SetEnvironmentUnseenUnlocks)
    .Saved("MinutesInEnvironment", &EnvironmentsManager::MinutesInEnvironment, &LoadCount<&EnvironmentsManager::SetMinutesInEnvironment>)
    .Saved("TimesEnvironmentWasChanged", &EnvironmentsManager::TimesEnvironmentWasChanged, &LoadCount<&EnvironmentsManager::SetTimesEnvironmentWasChanged>);

// An environment without data gets an empty entry: its land is plain white, but nothing fails.
void EnvironmentsManager::Created()
{
    // MinutesInEnvironment counts this run from here.
    mEnvironmentStartTime = Date::Now();
    // Adding entries can move the whole vector, and CheckUnlocks hands out pointers into it, so
    // the list must not grow once those are in use. kUndefined gets no entry.
    for (const Environments environment : MembersOf<Environments>())
        if (environment != Environments::kUndefined && std::ranges::find(environments, environment, &EnvironmentData::environmentType) == environments.end())
            environments.emplace_back().environmentType = environment;
    // Before the shop looks which goods are there from the start.
    for (EnvironmentData& data : environments)
        if (data.unlockedFromStart)
            data.Unlock();
}

void EnvironmentsManager::Start()
{
    // Paired with RemoveAuthorizer in Destroyed, so the save manager isn't left with a pointer to
    // a destroyed object.
    if (SaveGameManager* manager = GlobalGameObjects::SaveGameManager())
        manager->AddAuthorizer(this);
}

void EnvironmentsManager::Destroyed()
{
    if (SaveGameManager* manager = GlobalGameObjects::SaveGameManager())
        manager->RemoveAuthorizer(this);
}

void EnvironmentsManager::AppPaused(bool paused)
{
    // Logged on the way out only; the minutes include those of earlier runs.
    if (paused)
        GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_ENVIRONMENT, NameOf(mCurrentEnvironment), MinutesInEnvironment());
}

EnvironmentData& EnvironmentsManager::GetEnvironmentData(Environments environment)
{
    // The result isn't checked: Created must have run, and the environment must not be kUndefined,
    // the one member without an entry.
    return *std::ranges::find(environments, environment, &EnvironmentData::environmentType);
}

std::string EnvironmentsManager::GetAssetBundleTypeForEnvironment(Environments environment)
{
    return environment == Environments::kWinter ? "winter" : "default";
}

Environments EnvironmentsManager::GetHighlightedEnvironment()
{
    // The season spans the turn of the year: months 12 and 1 give kWinter, month 2 already
    // kUndefined. EnvironmentData halves the price by this.
    const int month = Date::Now().month();
    return month == 12 || month == 1 ? Environments::kWinter : Environments::kUndefined;
}

// ---------------------------------------------------------------- Unlocks

std::vector<IIconSupplier*> EnvironmentsManager::CheckUnlocks()
{
    std::vector<IIconSupplier*> unlocked;
    for (EnvironmentData& data : environments)
        if (data.CheckUnlock())
        {
            // Points into the list itself, so it is valid only as long as the vector isn't moved.
            unlocked.push_back(&data);
            // Raised once for each environment, and before the whole list is returned.
            OnEnvironmentUnlocked();
        }
    // Has an effect only on an available entry; one that is active or still to be bought stays as
    // it is.
    GetCurrentEnvironmentData().Activate();                     // locked in older saves of a new game
    return unlocked;
}

int EnvironmentsManager::GetAmountOfNewUnlockedEnvironments() const
{
    return static_cast<int>(std::ranges::count_if(environments, &EnvironmentData::HasUnseenUnlock));
}

int EnvironmentsManager::GetAmountOfUnlockedEnvironments() const
{
    // A buyable environment counts as unlocked here, even though the player doesn't own it yet.
    return static_cast<int>(std::ranges::count_if(environments, [](const EnvironmentData& data) { return data.GetState() != EnvironmentData::State::kStateLocked; }));
}

void EnvironmentsManager::ShowEnvironmentSelectionPopup(std::function<void()> callback)
{
    using Visibility = PopupQueue::Visibility;
    // Opening the popup counts as having seen all the news, whichever environment the player then
    // looks at.
    for (EnvironmentData& data : environments)
        data.UnlockSeen();
    auto parameters = std::make_shared<PopupQueue::PopupEnvironmentSelectionParameters>();
    // Without the shop or its display, the popup just keeps the defaults for these pictures.
    if (const ShopItemHolder* shop = GlobalGameObjects::ShopItemHolder())
    {
        parameters->CategoryIcon = shop->GetCategoryIcon(ShopItem::ShopItemCategory::kBackground);
        parameters->BackButton = shop->GetBackIcon(ShopItem::ShopItemCategory::kBackground);
    }
    if (const ShopHud* hud = GlobalGameObjects::ShopHud())
        parameters->ButtonBackground = hud->categoryBackgroundBig;
    const StateHandler* state = GlobalGameObjects::StateHandler();
    // Without a state handler this counts as being outside the menu, so the XP bar is shown.
    const bool inMenu = state && state->GetState() == StateHandler::State::Menu;
    parameters->ShopVisibility = Visibility::kHide;
    parameters->ResourceDisplayVisibility = Visibility::kHide;
    parameters->XpBarVisibility = inMenu ? Visibility::kHide : Visibility::kShow;
    parameters->Callback = std::move(callback);
    parameters->AddBackgroundPlane = true;
    PopupQueue::CreatePopup<PopupEnvironmentSelection>(parameters);
}

// ---------------------------------------------------------------- Saved

void EnvironmentsManager::SetCurrentEnvironment(Environments environment)
{
    // Ignoring kUndefined keeps the current environment one that GetEnvironmentData can find.
    if (environment != Environments::kUndefined)
        mCurrentEnvironment = environment;
}

int EnvironmentsManager::MinutesInEnvironment() const
{
    // With 40 saved minutes and 200 seconds in this run, a little over 3 minutes are added as 3,
    // which gives 43. The saved part itself isn't changed, so repeated calls don't add up.
    return mMinutesInEnvironment + RoundEven(static_cast<float>(Date::Now().SecondsSince(mEnvironmentStartTime) / 60));
}

// A line for each: "kFarm,kStateActive".
template <class Value> static std::string Write(const std::vector<EnvironmentData>& environments, Value value)
{
    // The function passed in supplies the part after the comma, so states and unseen flags share
    // the one format that Read takes apart.
    std::string text;
    for (const EnvironmentData& data : environments)
        text += NameOf(data.environmentType) + "," + value(data) + "\n";
    return text;
}

// Lines that name no environment are passed over.
template <class Take> static void Read(std::vector<EnvironmentData>& environments, const std::string& text, Take take)
{
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);)
    {
        // In "kFarm,kStateActive" the comma is at 5: the first five characters name the
        // environment, and the value starts at 6. Without a comma the whole line is taken as the
        // name, and the check below drops it.
        const size_t comma = line.find(',');
        const std::optional<Environments> environment = FromName<Environments>(line.substr(0, comma));
        // Entries are wrapped in an optional to compare with the parsed one; an unknown name is an
        // empty optional, equals none of them and ends at end().
        const auto data = std::ranges::find(environments, environment, [](const EnvironmentData& d) { return std::optional(d.environmentType); });
        if (comma != std::string::npos && environment && data != environments.end())
            take(*data, line.substr(comma + 1));
    }
}

std::string EnvironmentsManager::EnvironmentStates() const
{
    return Write(environments, [](const EnvironmentData& data) { return NameOf(data.GetState()); });
}

void EnvironmentsManager::SetEnvironmentStates(const std::string& text)
{
    Read(environments, text, [](EnvironmentData& data, const std::string& value) {
        // The state is set directly instead of through Unlock or Buy, so loading announces no news
        // and logs no purchase. An unknown state name leaves the entry as it was.
        if (const auto state = FromName<EnvironmentData::State>(value))
            data.SetState(*state);
    });
}

std::string EnvironmentsManager::EnvironmentUnseenUnlocks() const
{
    // SetEnvironmentUnseenUnlocks compares with exactly this spelling, so the two must change
    // together.
    return Write(environments, [](const EnvironmentData& data) { return data.HasUnseenUnlock() ? "True" : "False"; });
}

void EnvironmentsManager::SetEnvironmentUnseenUnlocks(const std::string& text)
{
    Read(environments, text, [](EnvironmentData& data, const std::string& value) {
        // Other text leaves the flag as it is.
        if (value == "True")
            data.SetUnseenUnlock();
    });
}

// Forced, because the stored environment has to be set up at once, without the animated move.
void EnvironmentsManager::OnLoad(const AttributeKinds&) { SetEnvironment(mCurrentEnvironment, true); }
