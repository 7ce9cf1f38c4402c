// The weather, and who gets how much of the rain.
#include "Tests/Scripts/Items/ThingsTest.h"

#include "Engine/Maths/Maths.h"
#include "Scripts/Clouds/CloudDensityController.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/RainTarget.h"
#include "Scripts/Items/ConsumablesSpawnManager.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/World/WeatherController.h"

using enum WeatherController::WeatherCondition;

namespace
{
// Counts how often the rain hooks are called, so that a test can see that soaking through and
// filling up are each reported once. The tests here first pour rain on such a target and let it
// dry, then switch the weather and read its effect on clouds, wind and mushrooms. The second one
// ends by letting a storm run out by itself.
class Sponge : public RainTarget
{
public:
    int drenched = 0;
    int full = 0;

protected:
    void OnMaxRainAmountReached() override { ++full; }
    void OnDrench() override { ++drenched; }
};
}

TEST_F(ThingsTest, WhoIsSoakedThroughDriesSlowly)
{
    auto* sponge = Put<Sponge>("Sponge", {});
    // HitByRain() returns what was taken in, and 100 fit: after 50 and 10, the next 60 leave 40
    // behind and the last 60 nothing.
    EXPECT_EQ(sponge->HitByRain(50), 50);
    EXPECT_FALSE(sponge->isDrenched());
    EXPECT_EQ(sponge->HitByRain(10), 10);
    EXPECT_EQ(sponge->HitByRain(60), 40);
    EXPECT_EQ(sponge->HitByRain(60), 0);
    EXPECT_EQ(std::pair(sponge->drenched, sponge->full), std::pair(1, 1));
    sponge->ReduceRainAmount(3.5f);
    EXPECT_TRUE(sponge->isDrenched());
    // Taking off 3.5 leaves it drenched, 4 in all does not; the amount then ends at zero and not
    // below.
    sponge->ReduceRainAmount(0.5f);
    EXPECT_FALSE(sponge->isDrenched());
    sponge->ReduceRainAmount(9);
    EXPECT_EQ(sponge->rainAmount(), 0);
}

TEST_F(ThingsTest, TheWeatherSetsCloudsWindAndWhatComesUp)
{
    SceneObject* sky = SceneObject::Create("Sky");
    auto* master = sky->Add<Cloud::CloudMaster>();
    auto* density = sky->Add<Cloud::CloudDensityController>();
    auto* plants = Put<ConsumablesSpawnManager>("Plants", {});
    plants->mushrooms.objectType = kConsumableMushroom;
    plants->mushrooms.maxObjects = 3;
    auto* player = Put<PlayerStats>("PlayerStats", {});
    auto* weather = Put<WeatherController>("WeatherController", {});
    // The entries stand in the order of the conditions: normal, storm, drought. Normal has no
    // probability, so it comes up when nothing else may.
    SetField(weather, "weatherSettings", std::vector<WeatherController::WeatherSettings>{
        { .mushroomSpawnRate = 0, .probability = 0 },
        { .cloudFactor = 1.5f, .minWindSpeed = 2, .maxWindSpeed = 5, .minLevel = 4 },
        { .cloudFactor = 0.5f, .mushroomSpawnRate = 2, .minDuration = 50, .maxDuration = 60 } });
    Steps(2);

    weather->SetWeather(kDrought);
    EXPECT_EQ(density->cloudTargetAmount(), 32);
    // The rate multiplies the 3 set above. It starts from that number each time, so the storm gets
    // 3 again after the 6 and the 0.
    EXPECT_EQ(plants->mushrooms.maxObjects, 6);
    EXPECT_TRUE(weather->timeToWeatherChange() >= 50 && weather->timeToWeatherChange() <= 60);
    weather->SetWeather(kNormal);
    EXPECT_EQ(plants->mushrooms.maxObjects, 0);
    weather->SetWeather(kDrought);
    EXPECT_EQ(weather->SelectNextWeather(), kNormal);           // a storm is too much for a beginner
    player->SetLevel(4);
    weather->SetWeather(kStorm);
    EXPECT_EQ(density->cloudTargetAmount(), 98);
    EXPECT_EQ(std::pair(master->minWindForce, master->maxWindForce), std::pair(2.f, 5.f));
    EXPECT_EQ(plants->mushrooms.maxObjects, 3);
    // The current weather isn't picked again and normal has no probability, which leaves the
    // drought.
    EXPECT_EQ(weather->SelectNextWeather(), kDrought);
    // Gives the storm 301 seconds to end; the limit keeps the test from running forever if it
    // doesn't.
    for (int i = 0; i < 3010 && weather->currentWeatherCondition() == kStorm; ++i)
        Steps(1, 0.1);
    EXPECT_EQ(weather->currentWeatherCondition(), kDrought);
}
