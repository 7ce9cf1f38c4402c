// DayController.h
// The pasture's clock: a day passes in five minutes. It paints the sky, moves sun and moon and lights the stars;
// everything that looks or sounds different by night asks it for the light.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Curve.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class Material;
class Mesh;
class TextBox;
class WorldConstraints;

class DayController : public Behaviour, public ISavegameSerializeable
{
public:
    static float dayTimeValue() { return mDayTimeValue; }       // 0 in deep night, 1 at full day
    static bool dayTimeUpdated() { return mDayTimeUpdated; }    // the clock moved in this frame

    float timeValue() const { return mTimeValue; }              // 0..1 over one day; saved
    void setTimeValue(float value);
    float dayDuration() const { return mDayDuration; }          // seconds
    float maxTutorialDayTime() const { return mMaxTutorialDayTime; }    // it gets no later while a campfire is to be built
    void setMaxTutorialDayTime(float value) { mMaxTutorialDayTime = value; }
    float sunRise() const { return mSunRise; }                  // when there is as much light as darkness
    float sunSet() const { return mSunSet; }
    bool IsNight() const;
    void LetSunRise();                                          // now: the rest of the night passes in seconds

    void ForceSkyColorUpdate();                                 // the environment has changed

    void OnLoad(const AttributeKinds&) override {}

protected:
    void Created() override;
    void Start() override;
    void Update() override;
    void Destroyed() override;

private:
    static const ComponentClass<DayController> registered;
    static float mDayTimeValue;
    static bool mDayTimeUpdated;

    float Light() const { return sunPosition.Evaluate(mTimeValue); }
    void FindSunRiseAndSet();
    Routine Pass(float until);
    void SetLight(float light);
    void CreateSky();
    void CreateStars();
    void CreateSun();
    void UpdateSun(float light);
    void UpdateStars(float alpha);
    void ShowClock();

    float mTimeValue = 0.5f;
    float mDayDuration = 300;
    float mMaxTutorialDayTime = 0.75f;
    Curve sunPosition = Curve::Smooth({ { 0.2f, 0 }, { 0.3f, 1 }, { 0.7f, 1 }, { 0.8f, 0 } });    // time of day -> light
    Ref<Material> skyMaterial;
    Ref<Material> starMaterial;
    int starsAmount = 50;
    float skyHeight = 60;
    float skyHeightOffset = 0;                                  // of its middle
    float skyFadePercentage = 0.5f;                             // so much of its height is coloured by the horizon
    Ref<TextBox> textboxLabel;                                  // shows the time, for developers

    Ref<WorldConstraints> mConstraints;
    Ref<SceneObject> mSun;
    Ref<Mesh> mSky;
    Ref<Mesh> mStars;
    Ref<SceneObject> mStarContainer;
    Color mStarColor;
    float mShownLight = -1;                                     // what sky, sun and stars were set for last; -1: never
    RoutineHandle mPassing;
    float mSunRise = 0;
    float mSunSet = 1;
};
