// AdventureBookIntroMessage.h
// The player has got the book of adventures: it flies to its place on the screen's edge, and has something to say there.
// Nobody can hurry it.
#pragma once

#include "Scripts/MessageSystem/MessageTypes/ItemUnlockMessage.h"

class AdventureBookIntroMessage : public ItemUnlockMessage
{
public:
    void Initialize() override;

protected:
    void OnTapped() override {}
    void PlaceElements(SceneObject& text, SceneObject& glow, SceneObject& icon, float padding) override;
    float GetGlowScaleFactor() const override { return 4; }
    Vector3 GetIconTargetPosition() const override;
    Vector3 GetIconStartScale() const override { return Vector3::one() * 0.35f; }
    Vector3 GetIconAnimationOffset(float) const override { return {}; }
    Vector3 UpdateScale(Vector3 defaultScale, float factor) const override;
    void OnMessageFinished() override;
    void UpdateIcon(SceneObject& icon) override;

private:
    static const ComponentClass<AdventureBookIntroMessage> registered;
    static void SetBookVisible(bool visible);
};
