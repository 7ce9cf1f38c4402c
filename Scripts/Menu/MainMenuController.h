// MainMenuController.h
// The main menu. It lies over the pasture, which stands still behind it: the game's name, a large play button, the
// settings and a few pages at the left, the environments at the right, and some sheep and clouds that belong to the
// menu alone. Play takes the camera to the flock; the house in the settings leads back.
//
// Apart from a move to another environment, only the menu sets the state of the game.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Camera/ObjectBounds.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/IBackButtonReceiver.h"
#include "Scripts/Interact/InputHandlers/GamepadUIBaseInputHandler.h"
#include "Scripts/Menu/Popups/PopupHolds.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/World/Environments/Environments.h"

#include <vector>

class Animator;
class IMenuBackgroundObject;
class Material;
class MeshRenderer;
class ModularInputHandler;
class Popup;
class Sprite;
class SpriteRenderer;
class TweenComponent;

class MainMenuController : public Behaviour, public IBackButtonReceiver
{
public:
    // What stands in front in one environment.
    struct ForegroundData
    {
        Environments environment = Environments::kFarm;
        Ref<Material> material;                                 // of the ground there
        std::vector<Ref<SceneObject>> gameObjects;
    };
    // What the menu's camera sees, from left to right, at the front and at the back of the box of the menu's sheep.
    struct CameraBounds
    {
        float boundLeftFront = 0;
        float boundLeftBack = 0;
        float boundRightFront = 0;
        float boundRightBack = 0;
    };

    // ---- between menu and game
    void OpenMainMenu();                                        // from the game
    bool IsClosed() const;
    Event<bool> onCamerashotEnded;                              // the player has arrived: true in the menu, false in the game

    // ---- the settings, in the menu or in the game
    void OpenSettingsMenu(bool isMainmenu, bool reopened);      // reopened: from a dialog that they had opened
    void CloseSettingsMenu() { mButtonPressed = false; }        // they were open over the menu

    void ShowAnalyticsPopup();                                  // whether the game may count how it is played

    // ---- the buttons make room; each is one request, and ends with its own release
    void HideButtons(bool hide);

    GamepadUIBaseInputHandler* GetDefaultHandler() const { return mInputHandler; }
    void OnBackButtonPressed() override;
    int GetBackButtonPriority() const override { return 0; }

    ObjectBounds bounds;                                        // where the menu's sheep live
    Ref<GamepadUIBaseInputHandler> mInputHandler;               // the pad's way through the menu; enabled while it is open

protected:
    void Start() override { Init(); }
    void Update() override;
    void Destroyed() override;

private:
    static const ComponentClass<MainMenuController> registered;

    // ---- MainMenuController.cpp: the start, and each frame
    void Init();
    void CreateOverlay();
    void StartGame();
    void AskAtStart();
    void AnimateFace();
    void FadeIn();
    void EndFadeIn();

    // ---- MainMenuControllerLayout.cpp
    void ColorizeGround();
    void ColorizeButtonBar();
    void OverlayTransparancy(Color color);
    void PositionMenuElements();
    void OnLayoutChanged();
    void CalculateMainMenuCameraBounds();
    void CalculateForegroundPosition();

    // ---- MainMenuControllerButtons.cpp
    using Pressed = void (MainMenuController::*)();
    SceneObject* CreateButton(const char* name, Sprite* sprite, Pressed pressed, SceneObject* parent, Vector3 place);
    void CreatePlayButton();
    void CreateButtonBar();
    void CreateButtonsRight();
    void UpdateButtonRightPositions();
    std::function<void(int)> CreateBadge(SceneObject* parent, float offsetX, float offsetY, int initialAmount);
    bool TakesPresses() const;
    void OnPlayButtonPressed();
    void OnSettingsButtonPressed();
    void OnFacebookButtonPressed();
    void OnYoutubeButtonPressed();
    void OnTwitterButtonPressed();
    void OnInstagramButtonPressed();
    void OnEnvironmentsButtonClicked();
    void UpdateEnvironmentBadge();
    void DoHideButtons(bool hide);
    void ActivateButtons(bool active);
    void ListenToPopups(bool listen);
    void OnPopupOpened(Popup*) { HideButtons(true); }
    void OnPopupClosed(Popup*) { HideButtons(false); }

    // ---- MainMenuControllerTransitions.cpp
    Routine CloseMainmenu();
    Routine OpenMainmenu();
    void DisableHud();
    void EnableHud();
    static void FadeMusic(bool menu);
    void CountTween(float time);
    Routine DecreaseTweenCount(float seconds);
    void PlayButtonAnimation(bool open, float time);
    void ShowPlayButton(bool show, float time, float delay = 0);
    Routine StartPlayButtonAnimation(bool open, float time, float delay);
    void LogoAnimation(float time, bool open);
    void SocialButtons(float time, bool open);
    void GroundAnimation(float time, bool open);

    // ---- MainMenuControllerBackground.cpp
    void SpawnBackgroundObjects();
    void SpawnMenuCloud(int number);
    void BoundClouds();                                         // they turn up again where the view ends
    template <class T> T* Spawn(ObjectPool::ObjectType type, Vector3 position);
    void ActivateBackgroundObjects(bool active);
    void OnStateChanged(StateHandler::State previous, StateHandler::State current);

    // ---- set in the scene
    Ref<Sprite> pauseButtonSprite;                              // of the settings
    Ref<Sprite> playButtonSprite;
    Ref<Sprite> environmentButtonSprite;
    Ref<Sprite> fbButtonSprite;
    Ref<Sprite> ytButtonSprite;
    Ref<Sprite> twitterButtonSprite;
    Ref<Sprite> instaButtonSprite;
    Ref<Sprite> badgeSprite;
    Ref<Material> badgeTextMaterial;
    Ref<SceneObject> Logo;
    Ref<SceneObject> Sheep;                                     // the one on the logo
    Ref<SceneObject> Ground;                                    // the hill in front; its parent slides away
    Ref<SceneObject> mButtonBackground;                         // of the bar at the left, its parent
    Ref<SceneObject> mOverlay;                                  // a pale sky over everything, until the game is loaded
    std::vector<Ref<SpriteRenderer>> GroundSprites;
    std::vector<Ref<SceneObject>> GroundQuads;
    std::vector<ForegroundData> decoObjects;
    int menuSheepAmount = 1;
    int menuGrassAmount = 1;
    int menuCloudAmount = 1;

    // ---- what it made
    Ref<SceneObject> mPlayButton;
    Ref<SceneObject> mPauseButton;
    Ref<SceneObject> buttonsRight;
    Ref<SceneObject> mBtnEnvironments;
    std::function<void(int)> mEnvironmentBadgeUpdate;
    std::vector<Ref<ModularInputHandler>> mInputHandlers;
    Ref<MeshRenderer> mOverlayRenderer;
    Ref<Animator> mLogoAnimator;
    Ref<Animator> SheepAnimator;
    Ref<TweenComponent> socialTween;
    Ref<TweenComponent> playTween;
    Ref<TweenComponent> logoTween;
    Ref<TweenComponent> groundTween;
    Ref<TweenComponent> buttonsRightTween;
    std::vector<Ref<IMenuBackgroundObject>> mBackgroundObjects;
    Ref<SceneObject> mBackgroundObjectContainer;
    CameraBounds mMainMenuCameraBounds;

    // ---- how it goes
    float mFadeTimer = 0;
    bool mFaded = false;                                        // the white is gone: the menu can be used
    bool mColorized = false;
    RoutineHandle mPlayButtonAction;
    int mActiveTweenCount = 0;
    bool mButtonPressed = false;                                // a button has opened a dialog that isn't closed yet
    int requestHiding = 0;
    PopupHolds mHud;                                            // what the game shows around the pasture waits
    Vector3 groundPosition;                                     // where the hill waits during the game
    Vector3 mScale = Vector3::one() * 0.35f;                    // of the menu's pictures
    Vector3 mButtonScale;                                       // of the play button
    float mBlinkTimer = 1;
    float mSmileTimer = 2;
    bool mSmiling = true;
    int mBlinkCounter = 1;                                      // blinks until a quick one follows
};
