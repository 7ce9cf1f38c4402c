/*
 * Keeps a clock that runs from 0 to 1 over a day and turns it into light through the curve
 * sunPosition. Update moves the clock, hands a changed light to SetLight and takes the time back
 * by 1 at midnight; SetLight then publishes the light and sets sky, sun and stars. Sky and stars
 * are made in Start if there are world constraints, the sun only after loading, so what updates
 * them returns early while they are missing. LetSunRise starts a routine that pushes the same
 * clock forward while Update goes on.
 */
#include "Scripts/World/DayController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/Ellipse.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/WorldConstraints.h"

class TutorialCampfire;

// The saved time comes back through setTimeValue, so a value out of range is wrapped before the
// clock uses it.
const ComponentClass<DayController> DayController::registered = ComponentClass<DayController>("DayController")
    .Interface<ISavegameSerializeable>()
    .Field("dayDuration", &DayController::mDayDuration)
    .Field("sunPosition", &DayController::sunPosition)
    .Field("skyMaterial", &DayController::skyMaterial)
    .Field("starMaterial", &DayController::starMaterial)
    .Field("starsAmount", &DayController::starsAmount)
    .Field("skyHeight", &DayController::skyHeight)
    .Field("skyHeightOffset", &DayController::skyHeightOffset)
    .Field("skyFadePercentage", &DayController::skyFadePercentage)
    .Field("textboxLabel", &DayController::textboxLabel)
    .Saved("timeValue", &DayController::timeValue, &DayController::setTimeValue);

float DayController::mDayTimeValue = 0.5f;
bool DayController::mDayTimeUpdated = false;

static constexpr float kFullTurn = 359.99f;             // it must not come back as 0

// ---------------------------------------------------------------- The clock

void DayController::Created()
{
    // Statics outlive the component, so a new one must not start with the light of the last.
    mDayTimeValue = 0.5f;
    mDayTimeUpdated = false;
    FindSunRiseAndSet();
}

void DayController::Start()
{
    mConstraints = GlobalGameObjects::WorldConstraints();
    if (mConstraints)
    {
        // Both read mConstraints without a check of their own, so they have to stay inside this
        // condition.
        CreateSky();
        CreateStars();
    }
    Helper::RunAfterLoading(*this, [this] { CreateSun(); });
}

void DayController::Destroyed()
{
    if (starMaterial)
        starMaterial->setColor(mStarColor);
    Destroy(mSky);
    Destroy(mStars);
    // The global outlives this component too; 0 is what SetLight gives at full day.
    Shader::SetGlobal(ShaderID::Saturation, 0);
}

void DayController::setTimeValue(float value)
{
    // NaN or infinity would stay in the clock for good, so they leave the time as it was. Others
    // are wrapped: 1.25 becomes 0.25.
    if (std::isfinite(value))
        mTimeValue = Repeat(value, 1);
}

// The limit lies below the 0.5 that FindSunRiseAndSet looks for, so on a steadily rising curve
// night is over a little before sunRise().
bool DayController::IsNight() const { return Light() <= 0.3f; }

void DayController::LetSunRise()
{
    // A second call while the night is passing is ignored, and so is one at full day.
    if (mPassing || Light() == 1)
        return;
    // Sunrise is only the half-light, so the search goes on in steps of 0.01 until the curve gives
    // exactly 1. If it never does, the bound of 1 ends the loop.
    float time = mSunRise;
    while (time < 1 && sunPosition.Evaluate(time) != 1)
        time += 0.01f;
    mPassing = StartRoutine(Pass(time));
}

// Also behind a dialog. Midnight is noticed as always.
Routine DayController::Pass(float until)
{
    static constexpr float kSeconds = 5;
    // The way forward, across midnight if need be: from 0.9 to 0.3 it is 0.4, not -0.6.
    const float all = Repeat(until - mTimeValue, 1);
    for (float left = kSeconds; left > 0; co_await NextFrame())
    {
        // The last step is cut to what is left, so the shares add up to the whole way however long
        // a frame takes.
        const float step = std::min(RealTimesystem::RealDeltaTime(), left);
        mTimeValue += all * step / kSeconds;
        left -= step;
    }
    // An empty handle lets LetSunRise work again.
    mPassing = {};
}

void DayController::Update()
{
    const float before = mTimeValue;
    mTimeValue += Time::DeltaTime() / mDayDuration;
    // The clock is held, not stopped: it is put back to the limit in each Update while the
    // tutorial is available.
    if (mTimeValue > mMaxTutorialDayTime && TutorialSystem::GetTutorialState<TutorialCampfire>() == Tutorial::TutorialState::kStateAvailable)
        mTimeValue = mMaxTutorialDayTime;
    // Compared before midnight takes 1 away. At the tutorial limit both values are the same, so
    // dayTimeUpdated() gives false.
    mDayTimeUpdated = !Approximately(before, mTimeValue);

    // In the flat parts of the curve the light stays the same and nothing is set again.
    if (const float light = Light(); light != mShownLight)
        SetLight(light);
    if (mTimeValue >= 1)
    {
        // Subtracting keeps what ran over: 1.002 goes on as 0.002.
        mTimeValue -= 1;
        if (StatisticsManager* statistics = GlobalGameObjects::StatisticsManager())
            statistics->UpdateStatisticsToken(StatisticsManager::StatisticsTokenIdentifier::GameDays, 1, true);
    }
    ShowClock();
}

void DayController::ShowClock()
{
    if (!textboxLabel)
        return;
    // For example, 0.26 of a day is 374.4 minutes, rounded to 374 and shown as 06:14.
    const int minutes = RoundEven(mTimeValue * 24 * 60);
    char text[32];
    std::snprintf(text, sizeof text, "Clock: %02d:%02d", minutes / 60, minutes % 60);
    textboxLabel->setText(text);
}

// Compares neighbouring samples a thousandth of a day apart and keeps the time just before the
// curve crosses 0.5. With several crossings the last one counts; with none the old values stay.
void DayController::FindSunRiseAndSet()
{
    static constexpr int kSteps = 1000;
    for (int i = 0; i < kSteps; ++i)
    {
        const float time = static_cast<float>(i) / kSteps;
        const bool light = sunPosition.Evaluate(time) >= 0.5f;
        const bool lightLater = sunPosition.Evaluate(time + 1.f / kSteps) >= 0.5f;
        if (!light && lightLater)
            mSunRise = time;
        if (light && !lightLater)
            mSunSet = time;
    }
}

// ---------------------------------------------------------------- What it lights

void DayController::SetLight(float light)
{
    mShownLight = light;
    mDayTimeValue = light;
    Shader::SetGlobal(ShaderID::Saturation, 1 - light);
    ForceSkyColorUpdate();
    UpdateSun(light);
    // Stars are full at light 0, half seen at 0.25 and gone from 0.5 on, where the alpha is 0 or
    // less.
    UpdateStars(1 - 2 * light);
}

void DayController::ForceSkyColorUpdate()
{
    EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    if (!environments || !skyMaterial)
        return;
    const EnvironmentData& environment = environments->GetCurrentEnvironmentData();
    // The gradients run the other way from the light: their start is full day, their end deep
    // night.
    skyMaterial->Set(ShaderID::PrimaryColor, environment.skyGradientTop.Evaluate(1 - Light()));
    skyMaterial->Set(ShaderID::SecondaryColor, environment.skyGradientBottom.Evaluate(1 - Light()));
}

// Sun and moon stand on opposite sides of a disc behind the horizon. It turns half round at dawn and the other half
// at dusk, and is hidden in between.
void DayController::UpdateSun(float light)
{
    static constexpr float kTurnsPerSecond = -40;       // degrees; of the rays
    if (!mSun)
        return;
    // Light 0 gives no turn and light 1 gives 179.995 degrees. After midday the angle is counted
    // back from the full turn, so the disc goes on in the same direction as the light fades.
    const float turned = kFullTurn * Clamp01(light / 2);
    Transform* disc = mSun->transform();
    disc->setEulerAngles({ 0, 0, (mTimeValue < 0.5f ? turned : kFullTurn - turned) + 90 });
    // In the morning the angle goes from 90 at light 0 to 269.995 at light 1. Both are 90 away
    // from 180 once rounded, so the disc is hidden in the dark and at full day.
    const bool hidden = RoundEven(std::abs(disc->eulerAngles().z - 180)) == 90;
    mSun->setActive(!hidden);
    if (hidden)
        return;
    for (int i = 0; i < disc->childCount(); ++i)
        disc->Child(i)->Rotate(Vector3::forward(), kTurnsPerSecond * Time::DeltaTime());
}

void DayController::UpdateStars(float alpha)
{
    if (!mStarContainer)
        return;
    // This writes to the shared material, which is why Destroyed puts the first colour back. The
    // container exists only if CreateStars found a material, so none is checked here.
    starMaterial->setColor(mStarColor.WithAlpha(alpha));
    mStarContainer->setActive(alpha > 0);
}

// ---------------------------------------------------------------- Sky, stars, sun

static void Show(SceneObject& object, Mesh& mesh, Material* material)
{
    object.Add<MeshFilter>()->setSharedMesh(&mesh);
    object.Add<MeshRenderer>()->setSharedMaterial(material);
}

void DayController::CreateSky()
{
    static constexpr float kBeyondGround = 30;          // on each side
    const float left = mConstraints->groundMin.x - kBeyondGround;
    const float right = mConstraints->groundMax.x + kBeyondGround;
    const float z = mConstraints->worldMax.y + 60;
    const float bottom = skyHeightOffset - skyHeight / 2;

    mSky = new Mesh("SkyMesh");
    // Three rows of two corners, left before right. With a height of 60, no offset and a fade of
    // 0.5 they lie at -30, 0 and 30; the second coordinate falls from 1 to 0 up to the middle row
    // and stays 0 above.
    for (const float height : { 0.f, skyFadePercentage, 1.f })
        for (const float x : { left, right })
        {
            mSky->vertices.emplace_back(x, bottom + height * skyHeight, z);
            mSky->uv.emplace_back(x == left ? 0.f : 1.f, height == 0 ? 1.f : 0.f);
        }
    // Two quads, one on the other; the indices rely on the order in which the corners were added.
    mSky->triangles = { 0, 2, 3, 0, 3, 1, 2, 4, 5, 2, 5, 3 };
    mSky->RecalculateBounds();
    mSky->RecalculateNormals();
    Show(*SceneObject::Create("Sky"), *mSky, skyMaterial);
}

void DayController::CreateStars()
{
    if (starsAmount <= 0 || !starMaterial)
        return;
    // Must be read before SetLight changes the alpha, as it is the base for each later fade.
    mStarColor = starMaterial->color();
    CachedMesh star("Star");
    Ellipse::CreateEllipse(8, 0.25f, 0.25f, 0.2f, Color::white(), star);

    std::vector<Mesh::Piece> stars;
    for (int i = 0; i < starsAmount; ++i)
    {
        const Vector3 position(Random::Float(mConstraints->groundMin.x - 30, mConstraints->groundMax.x + 30), Random::Float(-8, 5), mConstraints->worldMax.y + 50);
        const Vector3 size = Vector3::one() * Random::Float(0.25f, 0.4f);
        stars.push_back({ star.mesh(), Matrix4::TRS(position, Quaternion::Euler({ -90, 0, 0 }), size) });
    }
    // One mesh for all stars, so a single object can hide them and a single colour fades them.
    mStars = new Mesh("Stars");
    mStars->Combine(stars);
    mStarContainer = SceneObject::Create("Stars");
    Show(*mStarContainer, *mStars, starMaterial);
}

void DayController::CreateSun()
{
    SceneObject* disc = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "SunAndMoon");
    if (!disc)
        return;
    mSun = Copy(disc, { 0, -9, 55 }, Quaternion::Euler({ 0, 0, 180 }));
    mSun->transform()->setLocalScale({ 2, 2, 2 });
    // SetLight may already have run without a sun, and it runs again only when the light changes,
    // so the disc is set to the last light here.
    UpdateSun(mDayTimeValue);
}
