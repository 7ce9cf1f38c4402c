// CloudInputModule.h
// A cloud in the player's hand: it's dragged, rain falls and lightning flashes at a touch, and a quick zig-zag
// tears it apart.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/FlyingObjectModule.h"

#include <array>

class Animator;
namespace Cloud
{
class CloudData;
class CloudDrifting;
class RainController;
class ThunderController;
}

class CloudInputModule : public FlyingObjectModule
{
public:
    static constexpr float MAX_TIME_PER_DIRECTION = 0.2f;       // seconds of a stroke
    static constexpr float MIN_SQ_DISTANCE_PER_DIRECTION = 0.0025f;     // of a stroke, in heights of the screen, squared
    static constexpr int SPLIT_DIRECTIONS = 3;

    bool IsRainCloud() const;
    bool IsThunderCloud() const;
    void ResetSplitGesture() { mSplitBuffer = {}; }
    void Split();

    bool GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

protected:
    void Start() override;
    void InputBegin(Vector2 screenPos, bool isGamePad) override;
    void InputUpdate(Vector2 screenPosition, Vector2 delta) override;
    void InputEnd() override;

private:
    static const ComponentClass<CloudInputModule> registered;

    void UpdateSplitBuffer(Vector2 delta);
    void BeginStroke(int index, Vector2 delta);
    int CountPieces() const;
    void TearOff(int pieces, int size);
    void TellOfSplit() const;

    Ref<Cloud::CloudDrifting> mCloudDrifting;
    Ref<Cloud::RainController> mRain;
    Ref<Cloud::ThunderController> mThunder;
    Ref<Cloud::CloudData> mCloudData;
    Ref<Animator> mAnimator;
    std::array<TrackDelta, SPLIT_DIRECTIONS> mSplitBuffer;      // a stroke each; its time is when it began
    int mSplitIndex = -1;                                       // -1: it was never dragged
    float mLifeTime = 0;                                        // seconds of dragging
    bool mLeftTriggerWasPressed = false;
};
