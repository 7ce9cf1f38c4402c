// WeatherController.h
// Picks the weather from time to time: how many clouds there are, how hard the wind blows, and how much comes up.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/NamedEnum.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <vector>

class WeatherController : public Behaviour, public ISavegameSerializeable
{
public:
    NAMED_ENUM(WeatherCondition,
        kNormal = 0,
        kStorm = 1,
        kDrought = 2,
        kSpring = 3,
        kFall = 4,
    );
    struct WeatherSettings
    {
        float cloudFactor = 1;                              // of the ordinary amount
        float minWindSpeed = 0;
        float maxWindSpeed = 2;
        bool canSpawnConsumables = true;
        float mushroomSpawnRate = 1;
        float flowerSpawnRate = 1;
        float minDuration = 120;                            // seconds
        float maxDuration = 300;
        float probability = 1;                              // beside that of the others
        int minLevel = 0;                                   // of the player
    };

    void SetWeather(WeatherCondition condition);
    WeatherCondition SelectNextWeather() const;             // never the present one, unless there is no other
    WeatherCondition currentWeatherCondition() const { return mCurrentWeatherCondition; }      // saved, like the next one
    float timeToWeatherChange() const { return mTimeUntilNextWeatherChange; }

    void OnLoad(const AttributeKinds& kinds) override;

protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<WeatherController> registered;

    void LoadCondition(WeatherCondition condition);
    void LoadTime(float seconds);
    const WeatherSettings& Settings(WeatherCondition condition) const;
    void DrawDuration();
    static void ChangeSprouting(const WeatherSettings& settings);

    std::vector<WeatherSettings> weatherSettings;           // in the order of the conditions; set in the scene
    WeatherCondition mCurrentWeatherCondition = WeatherCondition::kNormal;
    float mTimeUntilNextWeatherChange = 0;
};
