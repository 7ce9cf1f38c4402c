// GemsModul.h
// A module that is a button with a few words. It may have a picture with a title behind it, and be grey while it waits.
#pragma once

#include "Scripts/Shop/ResourceShop/FlexGridModule.h"

#include <array>

class GemsModul : public FlexGridModule
{
protected:
    void InitModule() override;
    void Update() override;
    virtual void OnClicked() = 0;                       // only while the dialog is open
    virtual std::string GetTitle() const { return {}; }

    void SetWaiting(bool isWaiting);                    // where there's a picture, with a spinner on it

    static const ComponentClass<GemsModul> registered;

private:
    void CreateBackground(SceneObject& root);
    void CreateTexts(bool isGrey);

    Vector2 buttonSize = { 1, 0.3f };                   // set in the template, like the next ones
    float buttonHeightOffset = 0;                       // from the middle of its cells
    std::string buttonText;                             // a key
    Color buttonColor;
    Ref<Material> buttonMaterial;                       // of the text
    float roomAtRight = 0;                              // that the text leaves free
    Ref<Sprite> background;                             // none: it's only the button
    float height = 1;                                   // of the picture
    float heightOffset = 0;
    Vector2 maxTextSize = { 1, 0.2f };                  // of the title
    float textHeightOffset = 0;
    Ref<Sprite> spinnerSprite;
    Ref<Sprite> spinnerShadowSprite;

    Ref<SpriteRenderer> mBackground;
    Ref<StretchBox> mButton;
    Ref<SceneObject> mTexts;
    std::array<Ref<SpriteRenderer>, 2> mSpinner;        // and its shadow
};
