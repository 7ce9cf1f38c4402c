// ItemUnlockMessage.h
// Things that the player can have from now on: one after the other pops up in a glow on a bar across the screen, and
// flies to where it's to be found, the shop's chest. Taps hurry it on.
#pragma once

#include "Scripts/MessageSystem/MessageTypes/ItemMessage.h"

#include <string>

class ItemUnlockMessage : public ItemMessage
{
public:
    void Initialize() override;
    void PauseMessage() override;
    void UnpauseMessage() override;

protected:
    static constexpr float ICON_SCALE_FACTOR = 1.25f;
    static constexpr float kHeight = 0.2f;                      // of the bar

    void Update() override {}                                   // its routine knows when it ends
    void OnTapped() override { mTimer = 999; }                  // the part that runs now is over

    // ---- for other things in other places
    virtual void PlaceElements(SceneObject& text, SceneObject& glow, SceneObject& icon, float padding);
    virtual float GetGlowScaleFactor() const { return 2.5f; }   // its height, in heights of the bar
    virtual Vector3 GetIconTargetPosition() const;
    virtual Vector3 GetIconStartScale() const;
    virtual Vector3 GetIconAnimationOffset(float progress) const;       // from the straight way there
    virtual Vector3 UpdateScale(Vector3 defaultScale, float factor) const;
    virtual void OnMessageFinished() {}
    virtual void UpdateIcon(SceneObject& icon);                 // it's this one's turn

    std::string mDescription = "T_LEVELUP_ITEMS";               // a key, or a text
    Ref<SceneObject> mRoot;
    Ref<SceneObject> mIcon;
    Vector2 mTitleSize;

private:
    static const ComponentClass<ItemUnlockMessage> registered;

    void SetPaused(bool paused);
    Routine UpdateMessage();
    Routine FadeBackgroundAndMoveText();
    Routine FadeIcon();
    Routine FadeOut();
    Routine UpdateGlow();

    Ref<SceneObject> mBackground;
    Ref<SceneObject> mGlow;
    Ref<SceneObject> mText;
    float mTimer = 0;
};
