// Popup.h
// The base of every dialog. A dialog builds itself in its static Create, and is asked for through the PopupQueue.
// It grows into the screen, stands there, and shrinks away; buttons react only while it stands.
//
// Lengths are units of the interface camera. Everything is built around the dialog's own object, which ends up
// below an object named "Popup" that does the growing.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Interact/IBackButtonReceiver.h"
#include "Scripts/Menu/Popups/PopupHolds.h"

#include <functional>
#include <string>

class InputHandler;
class InputPreventer;
class Material;
class MeshRenderer;
class ModularInputHandler;
class PopupInputhandler;
class Renderer;
class Sprite;
class StretchBox;
class TextBox;

class Popup : public Behaviour, public IBackButtonReceiver
{
public:
    using Action = std::function<void()>;

    static constexpr Vector2 DEFAULT_SIZE = { 1.8f, 1 };
    static constexpr float DEFAULT_BORDER_VALUE_WITH_CLOSE_BUTTON = 7;
    static constexpr float FONT_SIZE_HEADLINE = 0.15f;
    static constexpr float FONT_SIZE_RESOURCES = 0.15f;
    static constexpr float FONT_SIZE_TEXT = 0.1f;

    // ---- its life
    bool CanProcessInputs() const { return mOpened && !mClosed; }      // fully open, and not closing
    virtual void ClosePopup() = 0;                                      // by its button, the back key, a press outside
    void FadeOutPopup();                                                // once; later calls do nothing
    static void RemovePopup(SceneObject* rootObject);                   // the dialog on or below it lets go of all fingers and fades out

    void OnBackButtonPressed() override;
    int GetBackButtonPriority() const override { return 5; }

    InputHandler* GetDefaultInputHandler() const { return defaultInputHandler; }
    const Action& GetCancelCallback() const { return mCancelCallback; }

    // For the queue: the dialog was made. What was asked of the game for it is given back when it is gone.
    void Open(PopupHolds holds, bool shouldPause, bool addBackgroundPlane);

    // ---- for those who build dialogs
    static float GetScreenWorldWidth();
    static float GetScreenWorldHeight();
    static void SetUpTextBox(TextBox& textBox, const std::string& key, Material* material, bool createMaterialInstance);
    static TextBox* CreateText(const std::string& text, Material* material);
    static SceneObject* CreateScrollbarText(Vector2 box, float border, const std::string& text, Material* material);
    // Makes a text as large as it can be in that space, but not larger than the scale says; long ones get more lines.
    static void FitTextBoxInSpace(TextBox& textBox, float width, float height, float maximumScale);
    static void PlaceInMidOfScreen(SceneObject& object, bool considerAdHeight);        // of what the shop and the counters leave free
    static SceneObject* CreateHeadline(Vector2 size, const std::string& headlineKey, float& height);
    static SceneObject* CreateHeadline(Vector2 size, const std::string& titleKey, Sprite* icon, Color color, float border);
    static SceneObject* CreateCloseButton(Sprite* icon, Action callback, SceneObject* parent, Color backgroundColor);

protected:
    void Created() override;
    void Start() override;
    void Destroyed() override;

    virtual PopupInputhandler* AddPopupInputhandler();
    virtual Vector3 GetPositionForRootObject();                         // where it grows from
    virtual float GetFadeDuration() { return 0.2f; }
    virtual void UpdateFadeIn(float percentage);
    virtual void UpdateFadeOut(float percentage);
    virtual void OnFadeInStarts() {}
    virtual void OnFadeInFinished() {}
    virtual void OnFadeOutFinished() {}
    virtual void FollowScreen() {}                                      // its width has changed; its middle and its height stay
    void PlaySound(const std::string& variation) const;
    virtual StretchBox* CreateBackground(Vector2 size, float borderDistance);          // the back one of two boxes

    Action mCancelCallback;
    Action backbuttonCallback;                                          // runs once, before the dialog closes, also for a press outside
    Ref<InputHandler> defaultInputHandler;                              // where the pad begins
    Ref<Renderer> customInputPreventer;                                 // what counts as inside; none: the largest thing that is seen
    bool mBlockInputs = true;                                           // nothing outside can be touched
    bool mBlockAndIgnoreInputs = false;                                 // and a press there doesn't close it
    float mModalTargetOpacity = 0.15f;
    std::string mSoundAppear = "sfx_popup_sign_appears";
    std::string mSoundDisappear = "sfx_popup_sign_disappears";
    Ref<SceneObject> mRoot;
    Ref<InputPreventer> mInputPreventer;                                // what a press outside does

private:
    static const ComponentClass<Popup> registered;

    void AddBackgroundPlane();
    void CreateRoot();
    void CloseFromOutside();
    void OnLayoutChanged();
    void SetPlaneOpacity(float part);
    Routine FadeIn();
    Routine FadeOut();
    void Finish();

    PopupHolds mHolds;
    Ref<MeshRenderer> mPlaneRenderer;
    std::vector<Ref<ModularInputHandler>> mInputHandlers;
    bool mOpened = false;
    bool mClosed = false;
};
