// FlyingObjectModule.h
// What lives in the sky and can be dragged there: clouds, hearts, balloons. It follows the finger along the clouds'
// layer, which is higher the farther back it is. Let go, it rises back to the layer and drifts on.
#pragma once

#include "Scripts/Interact/Highlightable.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"
#include "Scripts/Interact/TrackDelta.h"
#include "Scripts/ObjectPool/IResetable.h"

#include <deque>

class InputHandler;
class ShadowMeshGenerator;
class WorldConstraints;

class FlyingObjectModule : public IInputModule, public Highlightable, public IResetable
{
public:
    static constexpr float DRAG_FORCE_MODIFIER = 2;

    Vector2 GetInputOffset() const { return mInputOffset; }     // from the finger to the object
    InputHandler* GetHandler() const;
    int GetHighlightMask() const override;
    void Reset() override;

    bool WantsToClaim() override { return true; }
    bool PressBegin(const Press& press) override;
    bool PressUpdate(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;

protected:
    void Start() override;
    void Update() override;
    void Init() override;                                       // once

    virtual void InputBegin(Vector2 screenPos, bool isGamePad);
    virtual void InputUpdate(Vector2 screenPosition, Vector2 delta);        // with the offset already in it
    virtual void InputEnd();

    static const ComponentClass<FlyingObjectModule> registered;

    float mInputTimer = 0;                                      // seconds of this press
    Vector3 mForce;                                             // the fling: how far the last fifth of a second went
    float mSpeedFactor = 1;                                     // of its rise
    bool mAtHighestPoint = false;                               // it has come up to the layer
    bool mHasInput = false;
    float mPositionZ = 0;                                       // the depth at which it was put there
    Vector3 mDelta;                                             // how far the last step of a drag moved it
    Ref<ShadowMeshGenerator> mShadow;
    Ref<WorldConstraints> mConstraints;

    void Place(Vector3 position);

private:
    Vector2 ScreenPosition() const;
    void Rise(Vector3& position);

    bool mReady = false;
    Ref<InputHandler> mHandler;
    Vector2 mInputOffset;
    Vector2 mInputStart;
    std::deque<TrackDelta> mDragBuffer;
    float mDragTimer = 0;                                       // seconds that the buffer covers
};
