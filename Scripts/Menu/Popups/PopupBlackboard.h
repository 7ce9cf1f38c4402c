// PopupBlackboard.h
// A framed blackboard on which pictures move, with a line that explains them: what tutorials and the help are shown on.
#pragma once

#include "Scripts/Menu/Popups/Popup.h"

class Animator;
class Material;

class PopupBlackboard : public Popup
{
protected:
    static constexpr float PICTURE_SCALE = 0.3f;        // of the frame, of what moves in it, and of the buttons
    static const ComponentClass<PopupBlackboard> registered;

    SceneObject* CreateBoard(float y);                  // its frame
    Animator* CreatePicture(SceneObject* parent, float y);
    // Some pictures and words are others while a pad is in use.
    static void Play(Animator& picture, const std::string& clip);
    // Longer texts get a higher strip, which may begin elsewhere.
    static void ShowDescription(TextBox& text, StretchBox& strip, const std::string& key, float bottom, float bottomOfLonger);
    static StretchBox* CreateStrip(SceneObject* parent);
    void CreateConfirmButton(float y, float priority, Action pressed);

    void AfterUpdate() override;
    void UpdateFadeIn(float percentage) override;
    void UpdateFadeOut(float percentage) override { UpdateFadeIn(1 - percentage); }

    Ref<SceneObject> mBoard;
    Ref<Material> mAnimationMaterial;
    Ref<Material> mTextMaterial;                        // of texts in the picture
};
