// SheepValue.h
// One need of a sheep, from -100 at its worst over 0 to 100. It drifts by itself, and depending on where it
// stands it costs or gives the sheep mood, wool and health. Every kind of need has rules of its own for that;
// this one, plain, is love.
#pragma once

#include "Engine/Core/ClassInfo.h"
#include "Engine/Core/SavedText.h"
#include "Scripts/Sheep/Needs/SheepNeeds.h"

#include <string>

class SheepValue
{
public:
    // How well a sheep is fed; kept by food and water.
    enum class State
    {
        Satisfied = 0,
        Normal = 1,
        Low = 2,
        VeryLow = 3,
        Lethal = 4,
    };

    static constexpr float LIMIT_MIN = -100;
    static constexpr float LIMIT_LETHAL = -80;
    static constexpr float LIMIT_VERY_LOW = -60;
    static constexpr float LIMIT_LOW = -50;
    static constexpr float LIMIT_CONSTRAINED = -49;             // where tutorials hold a value
    static constexpr float LIMIT_SATISFIED = 50;
    static constexpr float LIMIT_MAX = 100;
    static constexpr float VALUE_CHANGE_OVER_TIME_TARGET_DELAY = 5;     // seconds from no change to the full one
    static constexpr float VALUE_CHANGE_OVER_TIME_MIN = -100;
    static constexpr float VALUE_CHANGE_OVER_TIME_MAX = 0;

    virtual ~SheepValue() = default;

    float value() const { return _value; }
    virtual void setValue(float newValue);                      // under the rules of the kind
    float operator+=(float change);                             // the sum before it is clamped
    float operator-=(float change) { return *this += -change; }

    void Update(float seconds, bool decreaseValues);            // the drift
    virtual void Reset();                                       // to how the template has it
    void KeepAsDefaults();

    virtual bool IsImportant() const { return _value < LIMIT_LOW; }
    virtual ClassInfo tutorialType() const { return {}; }       // explains the need when it first shows
    virtual float ReduceValueLossDuringTutorial() const { return 0; }   // how much of the loss a low player level spares, 0..1

    // Into a record of the sheep, and back: what of it the sheep keeps while it is something else.
    template <class T> void CopyValuesTo(T& other) const
    {
        other.setValue(_value);
        CopyChangesTo(other);
    }
    std::string ToString() const;
    std::string ToSavedText() const;
    void ReadSavedText(const std::string& text);

    bool constrainValue = false;                                // a tutorial protects it
    float valueInLastFrame = 0;
    float moodChange = 0;                                       // per second, like all changes
    float woolChange = 0;
    float healthChange = 0;
    float valueChangeOverTime = 0;
    float valueChangeOverTimeTarget = 0;
    float speed = 1;                                            // of eating and drinking
    bool hasAttentionSlot = false;                              // the sheep shows this need
    SheepNeeds need = SheepNeeds::kEat;

    float defaultMoodChange = 0;
    float defaultWoolChange = 0;
    float defaultHealthChange = 0;
    float defaultValueChangeOverTime = 0;
    float defaultValueChangeOverTimeTarget = 0;
    float defaultSpeed = 1;
    float defaultValue = 0;

protected:
    void Store(float newValue, float min, float max);           // but not below what a tutorial holds it at
    void ClearChanges();
    void StopChangeWhenTurning(float newValue);                 // the drift begins anew; standing still counts as rising

private:
    void CopyChangesTo(SheepValue& other) const;
    void Drift(float change, float min, float max);
    static const RecordClass<SheepValue> registered;

    float _value = 0;
    float mPendingDrift = 0;
};

// All kinds are written alike. Reading applies the rules of the kind to the value, but keeps its changes as they were.
template <class T> struct SavedText<T, std::enable_if_t<std::is_base_of_v<SheepValue, T>>>
{
    static std::string Write(const SheepValue& value) { return value.ToSavedText(); }
    static T Read(const std::string& text)
    {
        T value;
        value.ReadSavedText(text);
        return value;
    }
};
