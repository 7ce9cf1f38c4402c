// SheepNameDisplay.h
// Knows a sheep's name, and shows it above the sheep for some seconds whenever the player touches it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/IPoolable.h"

#include <limits>

class FlockSheep;
class TextBox;

class SheepNameDisplay : public Behaviour, public IPoolable
{
public:
    static constexpr float SHEEP_NAMEDISPLAY_AUTOHIDETIME = 1;              // real seconds without a touch
    static constexpr float MINIMUM_VISIBLE_TIME = 3;
    static constexpr Vector3 SHEEP_NAMEDISPLAY_POSITIONOFFSET_ADULT{ -0.15f, 1.35f, 0 };
    static constexpr Vector3 SHEEP_NAMEDISPLAY_POSITIONOFFSET_BABY{ 0, 0.8f, 0 };

    const std::string& Name() const { return _name; }   // its key in the texts: "T_NAME_FEMALE_07"
    void SetName(const std::string& name);

    void SetVisible();                                  // the player touches the sheep
    float nameOpacity() const { return mNameOpacity; }
    void SetNameOpacity(float opacity);
    void SetDisplayPosition();                          // above the sheep, where it is now

    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void Start() override;
    void Disabled() override;
    void Destroyed() override;

private:
    static const ComponentClass<SheepNameDisplay> registered;

    void setVisible(bool visible);
    void HideAtOnce();
    void StopRoutines();
    void OnGenderChanged();
    void FindName();
    Routine Display();
    Routine Fade();                                     // in while it is visible, else out

    std::string _name;
    Ref<FlockSheep> mFlockSheep;
    Ref<SceneObject> mHead;                             // what the name floats above
    Ref<SceneObject> nameGameObject;
    Ref<TextBox> nameTextBox;

    bool _isVisible = false;                            // or fading in
    float mNameOpacity = 0;
    float fadeSpeed = 3;                                // per second; set in the template
    float visibleSince = 0;                             // real time of the last touch
    float lastFalse = std::numeric_limits<float>::max();    // real time when it last turned visible
    RoutineHandle mDisplayAction;
    RoutineHandle mFadeAction;
};
