/*
 * Handles a cloud while the player holds it, and splits it after a zig-zag or on a gamepad button.
 * InputBegin marks it as held and clears the gesture, InputUpdate feeds the movement to the split
 * buffer, and InputEnd lets go. Both ways of splitting end in Split, which creates the pieces
 * through CloudMaster and then shrinks this cloud. Start has to fetch the neighbouring components
 * first, as the other methods use CloudData without a check.
 */
#include "Scripts/Interact/InputHandlers/InputModules/CloudInputModule.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudDrifting.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/Clouds/RainController.h"
#include "Scripts/Clouds/ThunderController.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/RegisterButtonCombination.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/WorldConstraints.h"

#include <cmath>

class ChallengeSplitClouds;
class TutorialSplitClouds;

using Cloud::CloudMaster;
using Cloud::SizeCategory;

const ComponentClass<CloudInputModule> CloudInputModule::registered = ComponentClass<CloudInputModule>("CloudInputModule").Base<FlyingObjectModule>();

static const RegisterButtonCombination<CloudInputModule> splitting("T_GAMEPAD_HINT_CLOUD_SPLIT", 1, { GamePadButton::kButtonLeftShoulderUpper });
// The last argument ties this hint to thunder clouds, which is why Split has the hints updated
// after the size has changed.
static const RegisterButtonCombination<CloudInputModule> lightning(
    "T_GAMEPAD_HINT_CLOUD_LIGHTNING", 2, { GamePadButton::kButtonA }, &CloudInputModule::IsThunderCloud);

void CloudInputModule::Start()
{
    FlyingObjectModule::Start();
    mCloudDrifting = Get<Cloud::CloudDrifting>();
    mRain = Get<Cloud::RainController>();
    mThunder = Get<Cloud::ThunderController>();
    mCloudData = Get<Cloud::CloudData>();
    mAnimator = Get<Animator>();
}

// Having the component isn't enough. The category is read afresh each time, because it can change
// while the cloud is held.
bool CloudInputModule::IsRainCloud() const { return mRain && mCloudData->category == SizeCategory::kRain; }
bool CloudInputModule::IsThunderCloud() const { return mThunder && mCloudData->category == SizeCategory::kThunder; }

// ---------------------------------------------------------------- It is held

void CloudInputModule::InputBegin(Vector2 screenPos, bool isGamePad)
{
    FlyingObjectModule::InputBegin(screenPos, isGamePad);
    mCloudData->userControlled = true;
    Sound::Play("TapCloud", { .position = transform()->position() });
    ResetSplitGesture();
    if (IsRainCloud())
        mRain->StartRain(Random::Float(1, 3));
    if (IsThunderCloud())
        mThunder->StartUserControlled();
    if (mAnimator)
        mAnimator->Play("Bounce");
    // The exchange sets the flag and returns its old value, so a cloud counts once, however often
    // it's picked up while the flag stays set.
    if (!std::exchange(mCloudData->tapAchievementTriggered, true))
        AchievementManager::AddProgress(Achievements::SKY_SCRAPER, 1);
}

void CloudInputModule::InputUpdate(Vector2 screenPosition, Vector2 delta)
{
    FlyingObjectModule::InputUpdate(screenPosition, delta);
    // An index below 0 means that no gamepad holds the cloud. A gamepad splits by button in
    // GamePadUpdate, so its movement isn't read as a gesture.
    if (GetHandler()->GetClaimedGamepadIndex() < 0)
        UpdateSplitBuffer(delta);
}

void CloudInputModule::InputEnd()
{
    FlyingObjectModule::InputEnd();
    mCloudData->userControlled = false;
    // The squared length is compared, so the limit is a force of 0.5. From there on the thunder
    // controller gets no EndUserControlled.
    if (IsThunderCloud() && mForce.sqrMagnitude() < 0.25f)
        mThunder->EndUserControlled(mInputTimer);
}

bool CloudInputModule::GamePadUpdate(GamePadDevice& gamePad, Vector2 movement)
{
    mCloudDrifting->ForceStop();
    FlyingObjectModule::GamePadUpdate(gamePad, movement);
    const bool isPressed = std::abs(gamePad.GetAxis(GamePadAxis::kAxisShoulderLeft)) > Config::AxisPressedRatio();
    // The trigger is an axis without a button-down event of its own. Comparing with the last state
    // makes one, so a trigger that is held down splits once and not on each update.
    const bool wasPressed = std::exchange(mLeftTriggerWasPressed, isPressed);
    if (gamePad.GetButtonDown(GamePadButton::kButtonLeftShoulderUpper) || (isPressed && !wasPressed))
        Split();
    return false;
}

// ---------------------------------------------------------------- A zig-zag

void CloudInputModule::BeginStroke(int index, Vector2 delta)
{
    mSplitIndex = index;
    // The time stored here is the moment on mLifeTime's clock at which the stroke began, not how
    // long it took.
    mSplitBuffer[static_cast<size_t>(index)] = TrackDelta(delta, mLifeTime, false);
}

void CloudInputModule::UpdateSplitBuffer(Vector2 delta)
{
    // The clock runs on before the test for movement, so a pause counts against the time of a
    // stroke.
    mLifeTime += Time::DeltaTime();
    if (delta == Vector2())
        return;
    if (mSplitIndex < 0)
        return BeginStroke(0, delta);

    TrackDelta& stroke = mSplitBuffer[static_cast<size_t>(mSplitIndex)];
    const TrackDelta step(delta, 0, false);
    // The first stroke has no time limit; each later one must end in a turn within
    // MAX_TIME_PER_DIRECTION of its start. A step with a dot product of 0 or more extends the
    // stroke. After a stroke of (9, 0), a step of (-3, 0) gives -27 and is a turn: if 81 is below
    // the minimum, the stroke starts over in the new direction, otherwise the next one begins.
    if (mSplitIndex > 0 && mLifeTime - stroke.deltaTime > MAX_TIME_PER_DIRECTION)
    {
        mSplitBuffer.front() = step + stroke;           // too slow: it may be the first one of another gesture
        mSplitBuffer.front().deltaTime = mLifeTime;
        mSplitIndex = 0;
    }
    else if (Dot(step.relativeDelta, stroke.relativeDelta) >= 0)
        stroke = stroke + step;
    else if (stroke.relativeDelta.sqrMagnitude() < MIN_SQ_DISTANCE_PER_DIRECTION)
        BeginStroke(mSplitIndex, delta);
    else if (mSplitIndex + 1 < SPLIT_DIRECTIONS)
        BeginStroke(mSplitIndex + 1, delta);
    else
    {
        // The turn after the last stroke splits the cloud. Counting goes on from the first stroke,
        // so the player can split again without letting go.
        mSplitIndex = 0;
        Split();
    }
}

// ---------------------------------------------------------------- It is torn apart

void CloudInputModule::Split()
{
    const int size = mCloudData->size;
    if (size < 2 || (mThunder && mThunder->IsFlashing()))
        return;
    TellOfSplit();
    mCloudData->StampLastSplit();
    const int pieces = std::min(CountPieces(), size - 1);         // each of them, and what stays, is at least 1
    // Whole-number division, and what is left over stays with this cloud. Size 7 with two pieces
    // gives 7 / 3 = 2 for each and leaves 3. Size 2 is limited to one piece, and both parts have
    // size 1.
    const int sizeOfPiece = size / (pieces + 1);
    TearOff(pieces, sizeOfPiece);
    Get<Cloud::CloudSizeController>()->SetSize(size - pieces * sizeOfPiece);
    // Has to follow SetSize, as the collider is to fit the smaller cloud.
    GetHandler()->RecalculateColliderSize();
    if (GamePadDevice* pad = GamePadController::GetGamePad(GetHandler()->GetClaimedGamepadIndex()))
        pad->UpdateGamePadHints();                      // it may be no thunder cloud any more
}

void CloudInputModule::TellOfSplit() const
{
    const Vector3 position = transform()->position();
    // Counted once for each split, however many pieces come off.
    AchievementManager::AddProgress(Achievements::CLOUD_BURST, 1);
    ChallengeController::OnChallengeProgress<ChallengeSplitClouds>(position);
    TutorialSystem::OnObjectRemoved(object());
    TutorialSystem::FinishTutorial<TutorialSplitClouds>(0, false, position);
    Sound::Play("SplitClouds", { .position = position });
    if (mAnimator)
        mAnimator->Play("CloudPopUp");
}

// A cloud that has just grown into its kind may lose a single piece; all others lose two.
int CloudInputModule::CountPieces() const
{
    // The category's number is compared with half the size, rounded up. Number 3 at size 4 gives 3
    // > 2 and leaves it to chance; at size 5 it's 3 > 3, which fails, so two come off.
    return static_cast<int>(mCloudData->category) > (mCloudData->size + 1) / 2 ? Random::Int(1, 3) : 2;
}

void CloudInputModule::TearOff(int pieces, int size)
{
    CloudMaster* master = GlobalGameObjects::CloudMaster();
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    if (!master || !world)
        return;
    const Vector3 position = transform()->position();
    for (int i = 0; i < pieces; ++i)
    {
        // The sides are centred on 0. Two pieces get -0.5 and 0.5: the first appears 1 to the
        // right and drifts at 0.2, the second 1 to the left at -0.2, so they move apart. A single
        // piece gets 0 and starts at the cloud's own x without drift.
        const float side = static_cast<float>(i) - static_cast<float>(pieces - 1) / 2;
        // Limited to the world first, because the layer's height below is taken from the final z.
        const float z = Clamp(position.z + static_cast<float>(Random::Int(-2, 2)), world->worldMin.y, world->worldMax.y);
        const SceneObject* piece = master->CreateCloud({ position.x - 2 * side, world->GetCloudLayerHeight(z), z }, size);
        if (!piece)
            continue;
        auto* data = piece->Get<Cloud::CloudData>();
        // A piece carries on the id of the cloud it came from, and is stamped as just split like
        // the part that stays.
        data->cloudId = mCloudData->cloudId;
        data->StampLastSplit();
        piece->Get<Cloud::CloudDrifting>()->SetVelocity(-0.4f * side);
    }
}
