/*
 * Runs a timer and, when it's up, draws another weather by weight and hands its settings to the
 * clouds, the wind and the plants. SetWeather is the one place where a condition takes effect;
 * both the timer and loading go through it, and it draws the next duration itself. Until the
 * thunder cloud's tutorial is finished, neither of them changes anything, and the timer just
 * starts over. The current condition also serves as the row in weatherSettings, so the table's
 * order must match the enum.
 */
#include "Scripts/World/WeatherController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Clouds/CloudDensityController.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Items/ConsumablesSpawnManager.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Tutorial/TutorialSystem.h"

// Needed here just as a type argument, so a declaration will do.
class TutorialThunderCloud;

using Condition = WeatherController::WeatherCondition;
using Settings = WeatherController::WeatherSettings;

static const EnumNames<Condition> names(WeatherController::WeatherConditionMembers);

static const RecordClass<Settings> settingsRecord = RecordClass<Settings>("WeatherSettings")
    .Field("cloudFactor", &Settings::cloudFactor)
    .Field("minWindSpeed", &Settings::minWindSpeed)
    .Field("maxWindSpeed", &Settings::maxWindSpeed)
    .Field("canSpawnConsumables", &Settings::canSpawnConsumables)
    .Field("mushroomSpawnRate", &Settings::mushroomSpawnRate)
    .Field("flowerSpawnRate", &Settings::flowerSpawnRate)
    .Field("minDuration", &Settings::minDuration)
    .Field("maxDuration", &Settings::maxDuration)
    .Field("probability", &Settings::probability)
    .Field("minLevel", &Settings::minLevel);

const ComponentClass<WeatherController> WeatherController::registered = ComponentClass<WeatherController>("WeatherController")
    .Interface<ISavegameSerializeable>()
    .Field("weatherSettings", &WeatherController::weatherSettings)
    .Saved("_currentWeatherCondition", &WeatherController::currentWeatherCondition, &WeatherController::LoadCondition)
    .Saved("_timeToWeatherChange", &WeatherController::timeToWeatherChange, &WeatherController::LoadTime);

static bool MayChange() { return TutorialSystem::IsTutorialFinished<TutorialThunderCloud>(); }

// ---------------------------------------------------------------- Loading

void WeatherController::LoadCondition(WeatherCondition condition)
{
    // A number outside 0 to 4 in a savegame becomes kNormal, so that no condition without a name
    // gets into the game.
    const bool isKnown = condition >= Condition::kNormal && condition <= Condition::kFall;
    mCurrentWeatherCondition = isKnown ? condition : Condition::kNormal;
}

// At most an hour, whatever the savegame says; a negative time becomes 0, which Start answers with
// a new duration.
void WeatherController::LoadTime(float seconds) { mTimeUntilNextWeatherChange = Clamp(seconds, 0.f, 3600.f); }

void WeatherController::OnLoad(const AttributeKinds&)
{
    if (MayChange())
        SetWeather(mCurrentWeatherCondition);
}

// ---------------------------------------------------------------- The weather

const Settings& WeatherController::Settings(WeatherCondition condition) const
{
    static const WeatherSettings ordinary;
    // A table that is too short yields the default settings. A negative condition turns into a
    // huge index and ends up there as well.
    const auto row = static_cast<size_t>(condition);
    return row < weatherSettings.size() ? weatherSettings[row] : ordinary;
}

void WeatherController::Start()
{
    // A time that is still running is kept.
    if (mTimeUntilNextWeatherChange <= 0)
        DrawDuration();
}

void WeatherController::DrawDuration()
{
    const WeatherSettings& settings = Settings(mCurrentWeatherCondition);
    mTimeUntilNextWeatherChange = Random::Float(settings.minDuration, settings.maxDuration);
}

void WeatherController::Update()
{
    mTimeUntilNextWeatherChange -= Time::DeltaTime();
    if (mTimeUntilNextWeatherChange > 0)
        return;
    if (MayChange())
        SetWeather(SelectNextWeather());
    else
        DrawDuration();
}

void WeatherController::SetWeather(WeatherCondition condition)
{
    const WeatherSettings& settings = Settings(condition);
    // Clouds, wind and plants are each looked up and may be missing; the weather changes for the
    // rest.
    if (auto* density = GlobalGameObjects::CloudDensityController())
        density->setCloudTargetAmount(RoundEven(settings.cloudFactor * Cloud::CloudDensityController::DEFAULT_CLOUD_AMOUNT));
    if (auto* master = GlobalGameObjects::CloudMaster())
    {
        master->minWindForce = settings.minWindSpeed;
        master->maxWindForce = settings.maxWindSpeed;
    }
    ChangeSprouting(settings);
    // Has to come before DrawDuration, which reads the limits of the current condition.
    mCurrentWeatherCondition = condition;
    DrawDuration();
}

// More than usual comes up for any flock.
static void ChangeRate(const ConsumablesSpawnManager& plants, ConsumableSpawnData& data, ObjectPool::ObjectType type, float rate)
{
    // The rate is applied to the default values, not to those in data, so one weather after
    // another doesn't multiply up.
    const ConsumableSpawnData* usual = plants.GetDefaultSpawnData(type);
    if (!usual)
        return;
    // Also keeps the divisions below from dividing by zero.
    if (rate <= 0)
    {
        data.maxObjects = 0;                                    // none at all
        return;
    }
    // At a rate of 2 the waits are halved and twice as many may stand. At 0.5 the waits double,
    // and a usual maximum of 5 becomes 2.5, rounded to the even 2.
    data.minTimeBetweenSpawns = usual->minTimeBetweenSpawns / rate;
    data.maxTimeBetweenSpawns = usual->maxTimeBetweenSpawns / rate;
    data.minSheepForSpawnRate = rate > 1 ? 0 : usual->minSheepForSpawnRate;
    data.maxObjects = RoundEven(rate * static_cast<float>(usual->maxObjects));
}

void WeatherController::ChangeSprouting(const WeatherSettings& settings)
{
    ConsumablesSpawnManager* plants = GlobalGameObjects::ConsumablesSpawnManager();
    if (!plants)
        return;
    // Comes before ChangeRate, so that the weather's own numbers are written last.
    plants->ResetConsumableSpawnData();
    settings.canSpawnConsumables ? plants->EnableSpawnOfConsumables() : plants->PreventSpawnOfConsumables();
    ChangeRate(*plants, plants->mushrooms, ObjectPool::ObjectType::kConsumableMushroom, settings.mushroomSpawnRate);
    ChangeRate(*plants, plants->flowers, ObjectPool::ObjectType::kConsumableFlower, settings.flowerSpawnRate);
}

WeatherController::WeatherCondition WeatherController::SelectNextWeather() const
{
    const PlayerStats* player = GlobalGameObjects::PlayerStats();
    // Without player stats, the weathers up to level 1 are open.
    const int level = player ? player->Level() : 1;
    std::vector<size_t> candidates;
    float total = 0;
    for (size_t i = 0; i < weatherSettings.size(); ++i)
        if (i != static_cast<size_t>(mCurrentWeatherCondition) && weatherSettings[i].minLevel <= level)
        {
            candidates.push_back(i);
            total += weatherSettings[i].probability;
        }
    // With weights 1 and 3 the choice lies between 0 and 4. A choice of 2.5 leaves 1.5 after the
    // first and -1.5 after the second, which is taken.
    float choice = Random::Float(0, total);
    for (const size_t i : candidates)
    {
        choice -= weatherSettings[i].probability;
        if (choice <= 0)
            return static_cast<WeatherCondition>(i);
    }
    // Reached without candidates, or if rounding leaves a tiny rest after the last one.
    return Condition::kNormal;
}
