// BalloonModule.h
// A balloon among the clouds carries an offer or a task that runs. It can be dragged, swings on its string, keeps clear
// of other balloons and comes back when it has drifted out of sight. A tap opens its dialog; in the end it pops.
//
// The template starts from "base_balloon".
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/Interact/InputHandlers/InputModules/FlyingObjectModule.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/World/ResourceSystem/Resource.h"

class Animator;
class Sprite;

class BalloonModule : public FlyingObjectModule, public IActivatableOnTap, public ISavegameSerializeable, public IPoolable
{
public:
    std::string mIdentifier;                                    // the name of its challenge's or tutorial's class. Saved

    Event<> OnBalloonTapped;                                    // whoever listens gets the tap, and there's no dialog

    void OpenPopup(Vector2 screenPosition);
    virtual void DestroyBallon(bool success);                   // it pops; each kind pays for a success before
    bool IsPopping() const { return mShouldBeDestroyed; }
    Vector3 BodyPosition() const;                               // it hangs below its own place
    void HangAt(Vector3 position);                              // or as near as balloons may be
    void StopUpdate();                                          // it stands still and can't be touched
    // How long it may stay out of sight, from and to, in seconds. At once: it comes in now.
    void SetMovementCountdownValues(Vector2 values, bool moveInstant);

    float GetInputValue(Vector2 screenPosition) override;
    int GetPriority() const override { return 0; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return true; }
    void OnLoad(const AttributeKinds& kinds) override;
    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void Start() override;
    void Update() override;
    void InputBegin(Vector2 screenPos, bool isGamePad) override;
    void InputUpdate(Vector2 screenPosition, Vector2 delta) override;
    void InputEnd() override;

    virtual void ShowPopup(Vector2 screenPosition) = 0;
    virtual bool UpdatePositionOnDestroy() const { return false; }      // it floats on while it pops

    // ---- for the kinds
    void NeedsNoTutorial() { mTutorialCountdownDefault = mTutorialCountdown = -1; }
    Vector3 RewardPoint() const;                                // where it pays: not too near to the player
    static void PayResource(Resource resource, int amount, Vector3 place);      // flies to the counter
    void ShowRewards(Sprite* picture, int amount, float scale); // in its body
    void HideRewards();
    SceneObject* CreateCarrier(const char* name);               // for what is in its body

    static const ComponentClass<BalloonModule> registered;

private:
    static constexpr float ROTATION_DAMPING_FACTOR = 4;
    static constexpr float ROTATION_STRENGTH_ON_DRAG = 1000;
    static constexpr float MAX_SPEED = 3;                       // units a second

    void Float();
    void CountDown(bool isLeft, bool isRight);
    void KeepClear();
    void PartFrom(Vector3 way, Vector2 distance);       // what lies that way from it
    float MoveSideways(float x, bool isLeft, bool isRight);
    void Accelerate(float direction);
    bool IsDragged() const;                                     // and not just held
    void Swing();

    Vector2 moveCountdownValues{ 55, 65 };                      // set in the template, like the next one
    float mTutorialCountdownDefault = 60;                       // seconds; -1: never
    float mTutorialCountdown = 60;
    float mMoveCountdown = 60;
    bool mMoveTowardsScreen = false;
    float mTimer = 0;                                           // of its bobbing
    float mSpeedX = 0;
    Ref<Animator> mAnimator;
    Ref<SceneObject> mRotationAnchor;                           // what swings
    float mRotationStrength = 0;                                // where it was grabbed: -1 at the bottom, 1 at the top
    float factor = 1;                                           // how firmly it hangs down
    float mInputTime = -1;                                      // when the dialog was last opened
    bool mUpdatePosition = true;
    bool mShouldBeDestroyed = false;
    bool mIsPointedAt = false;                                  // by a lesson
    Ref<SceneObject> mCarrier;
};
