// SwitchBox.h
// A switch on a dialog: it lies in a box of its own, between the words for off and on.
#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Maths/Vector.h"

#include <functional>

class InputHandler;
class Material;
class Sprite;
class TextBox;
class Toggle;

class SwitchBox : public Component
{
public:
    struct Look
    {
        Vector2 size;
        Vector2 switchSize;
        Sprite* iconOn = nullptr;               // on the switch's thumb
        Sprite* iconOff = nullptr;
        Material* material = nullptr;           // of the switch; none: that of the settings
    };
    // The callback hears of every new value, and of the first one during this.
    static SwitchBox* Create(SceneObject* parent, Vector3 position, const Look& look, bool value, std::function<void(bool)> callback);

    void SetEnabled(bool enable);               // not enabled: only the words are there, both pale
    InputHandler* GetInputHandler() const;

private:
    static const ComponentClass<SwitchBox> registered;

    TextBox* CreateLabel(const char* name, const char* key, float side);
    void CreateToggle(bool value, std::function<void(bool)> callback);
    void ShowState(bool value);

    Look mLook;
    Ref<Toggle> mToggle;
    Ref<TextBox> textBoxOff;
    Ref<TextBox> textBoxOn;
};
