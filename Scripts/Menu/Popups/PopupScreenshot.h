// PopupScreenshot.h
// Shows the photo that the player has just taken: a small print on a card, which a tap makes as large as the screen.
// From here it goes into the album, or to friends. The picture ends with the dialog.
#pragma once

#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"

class BoxCollider;
class SpriteRenderer;

class PopupScreenshot : public Popup
{
public:
    static Popup* Create(const PopupQueue::PopupScreenshotParameters& parameters);

    void ClosePopup() override;
    void OnBackButtonPressed() override;                // makes a large print small first

protected:
    void OnFadeOutFinished() override;
    void FollowScreen() override;

private:
    static const ComponentClass<PopupScreenshot> registered;

    struct Print
    {
        Vector2 card;                                   // sizes
        Vector2 photo;
        float height = 0;                               // of the photo's middle over the card's
        Vector2 uvFrom;                                 // the part of the picture that is seen
        Vector2 uvTo;
    };

    float Aspect() const;                               // of the photo
    void FitLargePrint();
    void CreatePhoto();
    void CreateButtons();
    void Show(float zoom);
    void OnZoomClicked();
    void OnSaveClicked();
    void OnShareClicked();
    void ScreenshotSaveCallback(bool success, const std::string& filepath);
    Routine ScalePhoto();
    bool Accepts() const { return mProcessInputs && CanProcessInputs(); }

    Ref<Texture> mTexture;
    Print mSmall;
    Print mLarge;
    Ref<StretchBox> mBackground;
    Ref<SceneObject> mPhoto;
    CachedMesh mPhotoMesh{ "PhotoMesh" };
    Ref<BoxCollider> mPhotoCollider;
    Ref<StretchBox> mFrame;
    Ref<SpriteRenderer> mGlowRenderer;
    std::vector<Ref<ModularInputHandler>> mButtons;     // that can be pressed while the print is small

    bool mIsScaledDown = true;
    float mScaleProgress = 0;                           // 1: large
    RoutineHandle mScaleAction;
    bool mProcessInputs = true;                         // not while it grows, or is being saved
    bool mPausesGame = false;
    bool mGameGoesOn = false;                           // since it began to close
    bool mDidShare = false;
    bool mDidSave = false;
};
