/*
 * Plays the finding of a map piece as a chain of timed stages. OnActivated chooses the piece by
 * the book's count and sets the start, the target and the scales. Update then has Show pose the
 * pieces from mTimer, and EndStage prepare what the next stage expects, until Collect reports the
 * find and returns the object to the pool. The hold on messages lasts from OnActivated to
 * OnDeactivated. OnCreated has to come first, as the other methods rely on the piece positions it
 * stores.
 */
#include "Scripts/Interact/InputHandlers/CollectableObjects/MapPieceInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/Tween/TweenValue.h"

#include <algorithm>
#include <array>
#include <cmath>

// Used only as template arguments here, so the declarations are enough.
class AdventurePiratesParrot;
class AdventureShearSheep;
class AdventureShearSheepFinish;
class ChallengeAdventureMapParrot;
class ChallengeAdventureMapScarecrow;
class ChallengeAdventureMapStake;

const ComponentClass<MapPieceInputHandler> MapPieceInputHandler::registered = ComponentClass<MapPieceInputHandler>("MapPieceInputHandler")
    .Interface<IPoolable>()
    .Interface<ISavegameSerializeable>()
    .Field("mMapPieces", &MapPieceInputHandler::mMapPieces)
    .SavedField("startPositionIsScreenPosition", &MapPieceInputHandler::startPositionIsScreenPosition)
    .SavedField("mStartPosition", &MapPieceInputHandler::mStartPosition);

static constexpr float kSmall = 0.1f;                       // where it is found, and in the book
static constexpr float kLarge = 0.5f;
static constexpr Vector3 kInFront = { 0, 0, -0.1f };
// Seconds of each stage, in the order of Stage and without kDone. A stage added there needs its
// entry here, or Update and Show would read the wrong one or past the end.
static constexpr std::array<float, 5> kDurations = { 1, 0.5f, 0.5f, 0.25f, 1 };

// Each piece from the second on finds the others at some distance.
static constexpr std::array<Vector3, 4> kOldPieces = { { { 0, -0.2f, 0 }, { 0, -0.13f, 0 }, { 0, 0.5f, 0 }, { 0.12f, 0.05f, 0 } } };
// Both tables are read at mMapPieceIndex - 1, and only the difference between them matters.
static constexpr std::array<Vector3, 4> kNewPieces = { { { 0.2f, -0.2f, 0 }, { 0.125f, -0.25f, 0 }, { 0.1f, -0.2f, 0 }, { -0.15f, -0.1f, 0 } } };

static float Eased(float part, Tween::TweenType type) { return TweenValue::CalculateProgress(Clamp01(part), type); }

void MapPieceInputHandler::OnCreated()
{
    // Joining moves the pieces, so their places in the template are kept for the next use.
    for (const Ref<SceneObject>& piece : mMapPieces)
        mDefaultPiecePositions.push_back(piece->transform()->localPosition());
}

void MapPieceInputHandler::OnActivated()
{
    const AdventureDisplay* book = GlobalGameObjects::AdventureDisplay();
    // The four offsets serve five pieces at most: seven in the template give a last index of 4,
    // three give 2.
    const int last = static_cast<int>(std::min(mMapPieces.size(), kOldPieces.size() + 1)) - 1;
    // The count includes the piece just found: three found means index 2. No book or a count of
    // zero means the first piece.
    mMapPieceIndex = std::clamp((book ? book->mapPiecesFound() : 0) - 1, 0, last);
    for (int i = 0; i < static_cast<int>(mMapPieces.size()); ++i)
    {
        Piece(i).object()->setActive(i == mMapPieceIndex);
        Piece(i).setLocalPosition(mDefaultPiecePositions[static_cast<size_t>(i)]);
        Piece(i).setLocalScale(Vector3::one() * kLarge);
    }
    startScale = kSmall;
    targetScale = kLarge;
    SetScale(0);                                            // over the menu of a loaded game it isn't seen yet
    mStage = Stage::kFlyToMiddle;
    mTimer = 0;
    Sound::Play("AdventureJingle");
    mHolds.Take(PopupHolds::Hold::kMessagesWait);

    const Camera* ui = GlobalGameObjects::UICamera();
    if (!ui)
        return;                                             // nobody sees it
    // The world position is converted just once. The flag is saved along with the start, so a
    // loaded piece keeps its stored place on the interface; OnDeactivated clears it for the next
    // use.
    if (!std::exchange(startPositionIsScreenPosition, true))
        mStartPosition = ui->ScreenToWorld({ Vector2(Camera::Game()->WorldToScreen(transform()->position())), 0 });
    // The middle is that of the part the ad leaves free: 1000 pixels with an ad of 100 give a y of
    // 450.
    const float free = static_cast<float>(Screen::Height()) - Config::GetAdHeight(false);
    mTargetPosition = ui->ScreenToWorld({ static_cast<float>(Screen::Width()) / 2, free / 2, 0 });
}

void MapPieceInputHandler::OnDeactivated()
{
    startPositionIsScreenPosition = false;
    mHolds.GiveBack();
}

Transform& MapPieceInputHandler::Piece(int index) const { return *mMapPieces[static_cast<size_t>(index)]->transform(); }

// Where the earlier pieces wait, relative to the new one's place. For the second piece the offsets
// (0, -0.2) and (0.2, -0.2) put them 0.2 to the left of it. Call it only when HasOthers, as the
// index would wrap around below zero.
Vector3 MapPieceInputHandler::OthersStart() const
{
    const auto joined = static_cast<size_t>(mMapPieceIndex - 1);
    return mDefaultPiecePositions[joined + 1] + kOldPieces[joined] - kNewPieces[joined];
}

Vector3 MapPieceInputHandler::BookPosition() const
{
    // Asked for in each frame of the flight, so the piece follows a book that moves. Without one
    // it stays in the middle and only shrinks.
    const AdventureDisplay* book = GlobalGameObjects::AdventureDisplay();
    return book && book->GetBook() ? book->GetBook()->transform()->position() : mTargetPosition;
}

void MapPieceInputHandler::Update()
{
    if (Time::DeltaTime() <= 0)
        return;
    mTimer += Time::DeltaTime();
    // A long frame can finish several stages, and the time left over goes to the next: at 1.2
    // seconds the flight ends and 0.2 count for the others' appearance. Show comes before the
    // check, so each stage is also seen in its final pose.
    while (mStage != Stage::kDone)
    {
        Show();
        const float duration = kDurations[static_cast<size_t>(mStage)];
        if (mTimer <= duration)
            return;
        mTimer -= duration;
        EndStage();
    }
}

void MapPieceInputHandler::Show()
{
    const float part = Clamp01(mTimer / kDurations[static_cast<size_t>(mStage)]);
    switch (mStage)
    {
    case Stage::kFlyToMiddle:
        transform()->setPosition(Lerp(mStartPosition, mTargetPosition, Eased(part, Tween::TweenType::kTweenSineInOut)));
        SetScale(startScale + (targetScale - startScale) * Eased(part, Tween::TweenType::kTweenElasticOut));
        break;
    case Stage::kOthersAppear:
        for (int i = 0; i < mMapPieceIndex; ++i)
            Piece(i).setLocalScale(Vector3::one() * (kLarge * Eased(part, Tween::TweenType::kTweenElasticOut)));
        break;
    case Stage::kJoin:
        if (HasOthers())
        {
            const float joined = Eased(part, Tween::TweenType::kTweenSineInOut);
            // The new piece and the others all move to the local origin, where they make up one
            // map. Until EndStage, kInFront keeps the new one apart in depth.
            Piece(mMapPieceIndex).setLocalPosition(mDefaultPiecePositions[static_cast<size_t>(mMapPieceIndex)] * (1 - joined) + kInFront);
            for (int i = 0; i < mMapPieceIndex; ++i)
                Piece(i).setLocalPosition(OthersStart() * (1 - joined));
        }
        break;
    case Stage::kPulse:
        // Swings from 1.05 times the target scale to 1.15 half-way and back: 0.525, 0.575, 0.525.
        SetScale(targetScale * (1 + 0.05f * (2 - std::cos(2 * Maths::kPi * part))));
        break;
    case Stage::kFlyIntoBook:
        transform()->setPosition(Lerp(mTargetPosition, BookPosition(), Eased(part, Tween::TweenType::kTweenSineInOut)));
        SetScale(startScale + (targetScale - startScale) * Eased(part, Tween::TweenType::kTweenSineIn));
        break;
    case Stage::kDone:
        break;
    }
}

void MapPieceInputHandler::EndStage()
{
    const auto next = static_cast<Stage>(static_cast<int>(mStage) + 1);
    switch (mStage)
    {
    case Stage::kFlyToMiddle:
        if (HasOthers())
            Piece(mMapPieceIndex).setLocalPosition(mDefaultPiecePositions[static_cast<size_t>(mMapPieceIndex)] + kInFront);
        for (int i = 0; i < mMapPieceIndex; ++i)
        {
            // Shrunk to nothing before they are switched on, or they would show at full size
            // before kOthersAppear lets them grow.
            Piece(i).setLocalScale({});
            Piece(i).setLocalPosition(OthersStart());
            Piece(i).object()->setActive(true);
        }
        mStage = next;
        break;
    case Stage::kJoin:
        // A lone piece has nothing to join: it rests in the middle for the second that
        // kOthersAppear and kJoin take, then leaves without the pulse.
        if (HasOthers())
        {
            Piece(mMapPieceIndex).setLocalPosition({});
            mStage = Stage::kPulse;
            break;
        }
        [[fallthrough]];                                    // there is nothing to be proud of yet
    case Stage::kPulse:
        // The same two fields now describe the way back, from 0.5 down to 0.1.
        startScale = targetScale;
        targetScale = kSmall;
        mStage = Stage::kFlyIntoBook;
        break;
    case Stage::kFlyIntoBook:
        // Set before Collect, which gives the object away; it also ends the loop in Update.
        mStage = Stage::kDone;
        Collect();
        break;
    default:
        mStage = next;
    }
}

void MapPieceInputHandler::Collect()
{
    ChallengeController::OnChallengeProgress<ChallengeAdventureMapParrot>();
    ChallengeController::OnChallengeProgress<ChallengeAdventureMapScarecrow>();
    ChallengeController::OnChallengeProgress<ChallengeAdventureMapStake>();
    TutorialSystem::EnqueueTutorial<AdventurePiratesParrot>(1);
    if (TutorialSystem::IsTutorialFinished<AdventureShearSheep>())
    {
        TutorialSystem::ShowTutorial<AdventureShearSheepFinish>();
        if (AdventureDisplay* book = GlobalGameObjects::AdventureDisplay())
            book->UnlockAdventurePicture(7);
    }
    // Comes last, because after it the object belongs to the pool again.
    ObjectPool::GetInstance().PoolObject(object(), ObjectPool::ObjectType::kPropMapPiece, 0, true);
}
