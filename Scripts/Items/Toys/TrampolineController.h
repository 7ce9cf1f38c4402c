// TrampolineController.h
// The trampoline. Its cloth gives way below the sheep that jumps on it, and springs back when the sheep takes off;
// other sheep that fall onto it are thrown off. A tap as the jumping sheep lands makes it jump higher.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/Items/Toys/Toy.h"

class Collider;
class Ellipse;
class Mesh;
class StateUseTrampoline;

class TrampolineController : public Toy, public IActivatableOnTap
{
public:
    // How taps change the height of the jumps, 0..1. Set in the template.
    float bonusOnTimedTap = 0;
    float lossOnBadTap = 0;                             // below 0, like the next one
    float defaultLoss = 0;                              // of a jump without a tap

    // ---- what its rider calls
    void SetUser(StateUseTrampoline* user);             // none: it got off
    void SetHeight(float height);                       // of its body in the world; high up it frees the cloth
    void JumpEnded() { CaptureAnalyticsState(); }
    void StateEnded(bool success);

    void StartBounce();                                 // something fell onto it
    void OnTapped();

    bool HasFreeSeat() const override { return !mUser; }
    Vector2 GetOffset(bool isBaby) const override { return { isBaby ? 2.2f : 2.7f, 0.05f }; }
    Vector3 GetPositionToPlay(Vector3 userPosition) const override;

    int GetPriority() const override { return 0; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return false; }

protected:
    void Created() override;
    void Start() override;
    void Update() override;
    void Disabled() override;
    void Destroyed() override;

private:
    static const ComponentClass<TrampolineController> registered;

    void MakeSolid();
    void SetOffset(float offset);
    void BounceOffSheep() const;
    bool IsThrownOff(const Collider& sheep) const;
    Routine Bounce();
    Routine MoveSurface();
    void Dip(float part);                               // of how far a tap pushes the cloth down

    Ref<Ellipse> mEllipse;                              // the cloth
    Ref<Mesh> mMesh;                                    // of what falls onto it, and of taps
    Ref<StateUseTrampoline> mUser;
    float mHeight = 0;                                  // of the cloth's middle, from where it rests
    int mFrame = -1;                                    // in which that was set
    bool mFlying = false;                               // the rider is above the cloth
    bool mIsHeldDown = false;                           // by the rider
    RoutineHandle mBounceAction;
    RoutineHandle mPushAction;                          // of a tap
    float mLastSoundPlayed = -1;                        // on the level's clock
    Vector3 mSurfaceDefaultPosition;
    struct Pole
    {
        Ref<Transform> transform;
        Vector3 angles;                                 // at rest
    };
    std::vector<Pole> mPoles;
};
