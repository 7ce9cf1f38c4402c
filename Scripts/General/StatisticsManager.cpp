/*
 * Keeps one token for each statistic, as text, in a list that All() fills at construction and that
 * never grows or shrinks afterwards. Reports find their token by identifier and write through one
 * of two SetValue overloads: the one for floats only lets a number rise, the one for strings
 * replaces whatever is there. Which overload a call reaches therefore decides whether a value can
 * fall. Saving writes the list as pairs of identifier and value; loading copies values into the
 * existing tokens, so labels and order always come from the code.
 */
#include "Scripts/General/StatisticsManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"

#include <algorithm>
#include <charconv>

using enum StatisticsManager::StatisticsTokenIdentifier;

const ComponentClass<StatisticsManager> StatisticsManager::registered = ComponentClass<StatisticsManager>("StatisticsManager")
    .Interface<ISavegameSerializeable>()
    .Saved("savedStatistics", &StatisticsManager::savedStatistics, &StatisticsManager::setSavedStatistics);

// The names under which saved games keep the figures.
static const EnumNames<StatisticsManager::StatisticsTokenIdentifier> names(StatisticsManager::StatisticsTokenIdentifierMembers);

// Every identifier of the enum needs an entry here, because At() relies on finding it. The order
// is that of the display, not of the enum, and an age directly follows the sheep that it belongs
// to.
std::vector<StatisticsManager::StatisticsToken> StatisticsManager::All()
{
    return {
        { GameDays, "T_STATISTICS_DAYS_PLAYED", "0" },
        { Experience, "T_STATISTICS_EXPERIENCE", "0" },
        { SolvedQuests, "T_STATISTICS_SOLVED_QUESTS", "0" },
        { SolvedBonusQuests, "T_STATISTICS_SOLVED_BONUS_QUESTS", "0" },
        { CollectedStars, "T_STATISTICS_COLLECTED_HAPPY_STARS", "0" },
        { CollectedWool, "T_STATISTICS_COLLECTED_BALLS_OF_WOOL", "0" },
        { CollectedPetals, "T_STATISTICS_COLLECTED_FLOWER_PETALS", "0" },
        { CollectedWood, "T_STATISTICS_COLLECTED_WOOD", "0" },
        { CollectedGems, "T_STATISTICS_COLLECTED_GEMS", "0" },
        { LongestChainLightning, "T_STATISTICS_LONGEST_CHAIN_LIGHTNING", "0" },
        { OldestSheep, "T_STATISTICS_OLDEST_SHEEP", "" },
        { OldestSheepAge, "", "0" },
        { OldestLivingSheep, "T_STATISTICS_OLDEST_LIVING_SHEEP", "" },
        { OldestLivingSheepAge, "", "0" },
        { SheepDeaths, "T_STATISTICS_SHEEP_DEATHS", "0" },
        { DeathLightning, "T_STATISTICS_DEATH_BY_LIGHTNING", "0" },
        { DeathHunger, "T_STATISTICS_STARVED_TO_DEATH", "0" },
        { DeathThirst, "T_STATISTICS_DIED_OF_THIRST", "0" },
        { DeathFrozen, "T_STATISTICS_FROZEN_TO_DEATH", "0" },
        { DeathPoison, "T_STATISTICS_DEATH_BY_POISON", "0" },
    };
}

// ---------------------------------------------------------------- One of them

// All digits that it needs, and never with an exponent: the player sees it.
static std::string ToText(float number)
{
    // In fixed form the largest float takes 39 digits, so the buffer is long enough. to_chars
    // writes no terminating zero; the returned pointer marks the end of the text.
    char text[64];
    return { text, std::to_chars(text, std::end(text), number, std::chars_format::fixed).ptr };
}

// Text that holds no number, such as an empty one, counts as 0.
float StatisticsManager::StatisticsToken::number() const { return Numbers::ReadFloat(value).value_or(0); }
// A report of 5 over a stored "12" leaves 12.
void StatisticsManager::StatisticsToken::SetValue(float newValue) { value = ToText(std::max(newValue, number())); }

static auto Find(auto& statistics, StatisticsManager::StatisticsTokenIdentifier identifier)
{
    return std::ranges::find(statistics, identifier, &StatisticsManager::StatisticsToken::identifier);
}

// Doesn't check for a miss: the identifier must be one that All() lists. Use
// GetStatisticsTokenByIdentifier where that isn't certain.
StatisticsManager::StatisticsToken& StatisticsManager::At(StatisticsTokenIdentifier identifier) { return *Find(mStatistics, identifier); }

// The pointer leads into mStatistics, so later reports show through it.
const StatisticsManager::StatisticsToken* StatisticsManager::GetStatisticsTokenByIdentifier(StatisticsTokenIdentifier identifier) const
{
    const auto found = Find(mStatistics, identifier);
    return found == mStatistics.end() ? nullptr : &*found;
}

std::string StatisticsManager::GetStatisticsTokenValue(StatisticsTokenIdentifier identifier) const
{
    const StatisticsToken* token = GetStatisticsTokenByIdentifier(identifier);
    return token ? token->value : "";
}

// ---------------------------------------------------------------- What is reported

void StatisticsManager::UpdateStatisticsToken(StatisticsTokenIdentifier identifier, float increase, bool relative)
{
    StatisticsToken& token = At(identifier);
    // With 12 stored, a relative 3 gives 15 and an absolute 3 changes nothing. A negative increase
    // has no effect either, as the float overload keeps the higher number.
    token.SetValue(relative ? token.number() + increase : increase);
}

void StatisticsManager::UpdateStatisticsToken(StatisticsTokenIdentifier identifier, const std::string& name) { At(identifier).SetValue(name); }

void StatisticsManager::UpdateCollectedResources(Resource resource, int amount)
{
    static const std::pair<Resource, StatisticsTokenIdentifier> collected[] = {
        { Resource::HappyStars, CollectedStars },
        { Resource::Wool, CollectedWool },
        { Resource::Wood, CollectedWood },
        { Resource::Petal, CollectedPetals },
        { Resource::Gem, CollectedGems },
    };
    // A resource that isn't in the table is not counted.
    for (const auto& [kind, identifier] : collected)
        if (kind == resource)
            UpdateStatisticsToken(identifier, static_cast<float>(amount), true);
}

void StatisticsManager::UpdateExperience(int level, int experience)
{
    int total = experience;
    // Adds what each completed level took. Level 3 with 10 points: 10 + (1 * 5 + 15) + (2 * 6 +
    // 15) = 57. At level 1 the loop adds nothing.
    for (int passed = 1; passed < level; ++passed)
        total += passed * (passed + 4) + 15;
    UpdateStatisticsToken(Experience, static_cast<float>(total), false);
}

void StatisticsManager::UpdateSheepAge(const std::string& name, float lifeTime)
{
    // The sign chooses the record: zero or more is the oldest living sheep, below zero is a
    // candidate for the oldest ever.
    if (lifeTime >= 0)
    {
        UpdateStatisticsToken(OldestLivingSheep, name);
        // Goes through text on purpose: the string overload replaces the age, so it can fall when
        // another, younger sheep becomes the oldest alive. The float overload would hold on to the
        // higher age.
        UpdateStatisticsToken(OldestLivingSheepAge, ToText(lifeTime));
    }
    else if (-lifeTime > At(OldestSheepAge).number())
    {
        UpdateStatisticsToken(OldestSheep, name);
        UpdateStatisticsToken(OldestSheepAge, -lifeTime, false);
    }
}

// ---------------------------------------------------------------- Saved

// What the file doesn't have stays as it is, and so does a number that it has no number for.
void StatisticsManager::setSavedStatistics(const std::vector<StatisticsToken>& saved)
{
    constexpr float kMost = 1e9f;                       // shown as a whole number
    for (const StatisticsToken& token : saved)
    {
        const std::optional<float> number = Numbers::ReadFloat(token.value);
        const bool isName = token.identifier == OldestSheep || token.identifier == OldestLivingSheep;
        const auto own = Find(mStatistics, token.identifier);
        // Names are taken as they are; anything else must be a number of at most kMost in size.
        // The value is copied as text, so loading can also lower a figure.
        if (own != mStatistics.end() && (isName || (number && std::abs(*number) <= kMost)))
            own->SetValue(token.value);
    }
}

std::string SavedText<StatisticsManager::StatisticsToken>::Write(const StatisticsManager::StatisticsToken& token)
{
    return SaveGameValueSerializer::ToSaveGameValue(token.identifier) + "," + token.value;
}

StatisticsManager::StatisticsToken SavedText<StatisticsManager::StatisticsToken>::Read(const std::string& text)
{
    // One that nobody knows belongs to no statistic, but doesn't spoil the others.
    constexpr auto kUnknown = static_cast<StatisticsManager::StatisticsTokenIdentifier>(-1);
    // Only the first comma separates, so a name may contain more of them: "OldestSheep,A,B" gives
    // the value "A,B". Without a comma the whole text is the identifier and the value is empty.
    const size_t comma = std::min(text.find(','), text.size());
    const auto identifier = FromName<StatisticsManager::StatisticsTokenIdentifier>(text.substr(0, comma));
    return { identifier.value_or(kUnknown), "", text.substr(std::min(comma + 1, text.size())) };
}
