/*
 * Counts down a random delay and then places a copy of the star in the sky, near the middle of the
 * view. The countdown runs only on clear nights, and each star draws a new delay.
 */
#include "Scripts/World/ShootingStars.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/WeatherController.h"

const ComponentClass<ShootingStars> ShootingStars::registered = ComponentClass<ShootingStars>("ShootingStars")
    .Field("star", &ShootingStars::star)
    .Field("minDelay", &ShootingStars::minDelay)
    .Field("maxDelay", &ShootingStars::maxDelay)
    .Field("skyFrom", &ShootingStars::skyFrom)
    .Field("skyTo", &ShootingStars::skyTo);

void ShootingStars::Start() { mUntilNext = Random::Float(minDelay, maxDelay); }

bool ShootingStars::IsClearNight()
{
    static constexpr float kDark = 0.1f;
    const WeatherController* weather = GlobalGameObjects::Weathercontroller();
    // Without a weather controller there is no storm to wait for.
    return DayController::dayTimeValue() < kDark && (!weather || weather->currentWeatherCondition() != WeatherController::WeatherCondition::kStorm);
}

void ShootingStars::Update()
{
    // The order matters: the delay shrinks only if the tests before it pass. By day or in a storm
    // it is paused, not reset.
    if (!star || !IsClearNight() || (mUntilNext -= Time::DeltaTime()) > 0)
        return;
    mUntilNext = Random::Float(minDelay, maxDelay);
    const Camera* view = Camera::Game();
    // Only x follows the camera; y and z are taken as they are set.
    const float middle = view ? view->transform()->position().x : 0;
    Copy(star.get(), Vector3(middle + Random::Float(skyFrom.x, skyTo.x), Random::Float(skyFrom.y, skyTo.y), skyFrom.z), Quaternion());
}
