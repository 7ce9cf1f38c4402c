// PopupEnvironmentSelectionCard.h
// A card of the choice of environments: a tilted frame with a picture, its name above, and below it the price or the
// level that unlocks it.
#pragma once

#include "Scripts/Menu/Popups/PopupEnvironmentSelection.h"
#include "Scripts/World/Environments/Environments.h"

class PopupEnvironmentSelection::Environment
{
public:
    Environment(PopupEnvironmentSelection& popup, SceneObject& parent, Vector2 size, float angle, const EnvironmentData& data, ScrollAreaModule& scrollModule);

    void UpdateDisplay();                               // as the environment's state says
    bool IsLocked() const { return mUnlockLabel->active(); }

    Ref<SceneObject> gameObject;

private:
    void OnClicked();
    void CreateFrames(SceneObject& root, float width, Color color);
    void CreateTitle(Vector2 size, const std::string& name);
    void CreatePicture(SceneObject& root, float height, Sprite* icon);
    void CreatePriceLabel(SceneObject& root, float y, int price);
    void CreateUnlockLabel(SceneObject& root, float y, const std::string& text);

    Environments mEnvironment;
    PopupEnvironmentSelection& mPopup;
    Ref<SceneObject> mActiveBackground;
    Ref<SceneObject> mDefaultBackground;
    Ref<SceneObject> mPriceLabel;
    Ref<SceneObject> mUnlockLabel;
    Ref<SpriteRenderer> mIconRenderer;
};
