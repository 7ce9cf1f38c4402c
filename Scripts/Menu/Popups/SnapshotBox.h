// SnapshotBox.h
// One of two saved games in the dialog that compares them: what is known of it, and a button that chooses it.
// A cover can lie over it, with a message or with a spinner while something is under way.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/CloudStorage/SnapshotData.h"

#include <functional>

class Sprite;
class SpriteRenderer;
class StretchBox;
class TextBox;

class SnapshotBox : public Behaviour
{
public:
    static constexpr Vector2 SIZE = { 1.05f, 1.06f };

    static SnapshotBox* Create(SceneObject* parent, Vector3 position, const std::string& title, const std::string& buttonText, std::function<void()> pressed);
    static void UseSameSizes(SnapshotBox& one, SnapshotBox& other);             // of texts

    void Show(const SnapshotData::Texts& texts);
    void UpdateButton(bool enable);             // not enabled: it isn't there
    void ToggleSpinner(bool enable);
    void ToggleOverlay(bool enable, bool fade);
    void CreateSnapshotMessage(const std::string& key);                         // on the cover
    bool RemoveSnapshotMessage();               // false: there was none

protected:
    void Update() override;

private:
    static const ComponentClass<SnapshotBox> registered;

    TextBox* CreateRow(Vector2 place, Sprite* icon);
    void SetOverlay(float opacity);

    Ref<StretchBox> backgroundBox;
    Ref<TextBox> titleLabel;
    Ref<TextBox> dateLabel;
    Ref<TextBox> timeLabel;
    Ref<TextBox> sheepLabel;
    Ref<TextBox> gemLabel;
    Ref<TextBox> deviceLabel;
    Ref<SceneObject> mButton;
    Ref<StretchBox> overlayBox;
    Ref<SpriteRenderer> mSpinner;
    Ref<TextBox> mSnapshotNotification;
    float mOpacity = 0;                         // of the cover
    float overlayFade = 0;                      // what it changes by in a second
};
