/*
 * Puts a button in the form of a book beside the experience bar and fills the dialog that a tap on
 * it opens with the pictures found, the current adventure and its reward. Whether the button shows
 * hangs on a single counter: whoever wants it away adds a request, and it comes back when the
 * count is 0 again. A book not yet owned and an open shop in its way are such requests, too. One
 * slide routine at a time follows the counter. Start makes the button, so what may run before that
 * checks mInstance first.
 */
#include "Scripts/Adventures/AdventureDisplay.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Routine.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Interact/InputHandlers/InputModules/MoveCamera.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tween/TweenValue.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

#include <algorithm>

// A full slide takes a third of a second.
static constexpr float kSlideSpeed = 3;                     // per second
static constexpr float kShortestRest = 0.25f;               // seconds between two blinks
static constexpr float kLongestRest = 6;
static constexpr float kBlinks = 0.9f;                      // else the book shows its tongue

const RecordClass<AdventureDisplay::AdventurePicture> AdventureDisplay::AdventurePicture::record = RecordClass<AdventurePicture>("AdventurePicture")
    .Field("spriteName", &AdventurePicture::spriteName)
    .Field("description", &AdventurePicture::description)
    .Field("level", &AdventurePicture::level);

// Loaded values pass through the setters: the number of pictures is clamped to the list, and
// SetBookOwned only sets the flag. OnLoad then brings the button in line with it.
const ComponentClass<AdventureDisplay> AdventureDisplay::registered = ComponentClass<AdventureDisplay>("AdventureDisplay")
    .Field("displayPrefab", &AdventureDisplay::displayPrefab)
    .Field("mAdventurePictures", &AdventureDisplay::mAdventurePictures)
    .Saved("adventurePicturesFound", &AdventureDisplay::adventurePicturesFound, &AdventureDisplay::setAdventurePicturesFound)
    .Saved("mapPiecesFound", &AdventureDisplay::mapPiecesFound, &AdventureDisplay::setMapPiecesFound)
    .Saved("BookOwned", &AdventureDisplay::BookOwned, &AdventureDisplay::SetBookOwned);

// ---------------------------------------------------------------- Pictures

const AdventureDisplay::AdventurePicture* AdventureDisplay::GetAdventurePicture(int index) const
{
    // Negative numbers are sorted out before the cast, which would turn -1 into a huge index. The
    // pointer leads into the list, so it holds only while that doesn't change.
    return index >= 0 && index < static_cast<int>(mAdventurePictures.size()) ? &mAdventurePictures[static_cast<size_t>(index)] : nullptr;
}

std::string AdventureDisplay::GetAdventurePictureSpriteName(int index) const
{
    const AdventurePicture* picture = GetAdventurePicture(index);
    return picture ? picture->spriteName : std::string();
}

std::string AdventureDisplay::GetAdventurePictureDescription(int index) const
{
    const AdventurePicture* picture = GetAdventurePicture(index);
    return picture ? picture->description : std::string();
}

std::vector<int> AdventureDisplay::GetAdventurePicturesForLevel(int level) const
{
    std::vector<int> indexes;
    for (size_t i = 0; i < mAdventurePictures.size(); ++i)
        if (mAdventurePictures[i].level == level)
            indexes.push_back(static_cast<int>(i));
    return indexes;
}

// With 10 pictures, a count of 12 becomes 10 and -1 becomes 0. The pictures must be there first:
// with an empty list the result is 0.
void AdventureDisplay::setAdventurePicturesFound(int count) { _adventurePicturesFound = std::clamp(count, 0, static_cast<int>(mAdventurePictures.size())); }

void AdventureDisplay::UnlockAdventurePicture(int newCount)
{
    // This is a number of pictures, not an index, and it can only grow. Going from 2 to 3 shows
    // the picture with index 2.
    if (newCount <= _adventurePicturesFound)
        return;
    setAdventurePicturesFound(newCount);
    ShowPopup({}, PopupAdventure::ShowType::kShowOnlyLatestPicture, -1);
}

// ---------------------------------------------------------------- The dialog

void AdventureDisplay::ShowPopup(std::function<void()> confirmCallback, PopupAdventure::ShowType showType, int startIndex)
{
    // A tap on the button arrives as kShowAll with -1 and is dropped while another popup is open.
    // Calls with an index, or for the latest picture, go on.
    if (showType == PopupAdventure::ShowType::kShowAll && startIndex < 0 && PopupQueue::GetCurrentPopup())
        return;
    const ChallengeController* controller = GlobalGameObjects::ChallengeController();
    const ChallengeController::ChallengePointer challenge = controller ? controller->GetCurrentAdventure() : nullptr;
    if (!challenge && _adventurePicturesFound == 0)
        return ShowTongue();

    auto dialog = std::make_shared<PopupQueue::PopupAdventureParameters>();
    dialog->startIndex = startIndex;
    // The latest picture is shown without the challenge, even when there is one. In that case, or
    // without a challenge, an index outside the found pictures becomes the last one: -1 with 3
    // found gives 2. Beside a challenge the index goes to the dialog as it is.
    if (challenge && showType != PopupAdventure::ShowType::kShowOnlyLatestPicture)
    {
        const ChallengeController::ChallengeIcon icon = challenge->GetChallengeIcon();
        dialog->Description = challenge->GetChallengeDescription();
        dialog->TargetIcon = icon.Icon;
        dialog->OverlayIcon = icon.OverlayIcon;
        dialog->OverlayColor = icon.OverlayColor;
        dialog->TargetAmount = challenge->ShowTargetAmount() ? challenge->targetAmount : 0;
        dialog->SolvedExpAmount = challenge->experience;
        // The controller can't be null here, as the challenge came from it. A reward in items goes
        // first; when there is none, its count is 0 or the item isn't found, the resource is shown
        // instead.
        const ChallengeController::ChallengeRewardType* reward = controller->GetChallengeRewardType(*challenge);
        const ShopItem* item = reward && reward->itemCount > 0 ? GlobalGameObjects::ShopItemHolder()->GetItem(reward->itemType) : nullptr;
        if (item)
        {
            dialog->SolvedResourceAmount = reward->itemCount;
            dialog->rewardIcon = item->icon;
            dialog->rewardOverlayIcon = item->overlayImage;
            dialog->rewardOverlayColor = item->overlayColor;
        }
        else
        {
            dialog->SolvedResourceAmount = challenge->rewardAmount;
            dialog->rewardIcon = GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(controller->GetRewardType(*challenge)).IconWithshadow;
        }
    }
    else if (startIndex < 0 || startIndex >= _adventurePicturesFound)
        dialog->startIndex = _adventurePicturesFound - 1;
    dialog->showType = showType;
    dialog->CallbackConfirm = std::move(confirmCallback);
    dialog->ShopVisibility = dialog->ResourceDisplayVisibility = PopupQueue::Visibility::kHide;
    dialog->AddBackgroundPlane = true;
    PopupQueue::CreatePopup<PopupAdventure>(dialog);
}

// ---------------------------------------------------------------- The button

void AdventureDisplay::Start()
{
    mInstance = Copy(displayPrefab, object());
    mInstance->Get<ButtonInputHandler>()->OnInputEnd.Add(this, [this](auto&&...) { OnClicked(); });
    mInstance->Add<MoveCamera>();
    // Comes after the copy, whose size it needs, and before the first slide, which runs between
    // the two positions it sets.
    UpdateTargetPosition();
    Config::OnAdsDisabled.Add(this, &AdventureDisplay::UpdateTargetPosition);
    Config::OnAdsEnabled.Add(this, &AdventureDisplay::UpdateTargetPosition);
    Config::OnLayoutChanged.Add(this, &AdventureDisplay::UpdateTargetPosition);
    // The book that isn't owned yet counts as one request to hide. ShowBook or OnLoad takes it
    // back.
    if (!_bookOwned)
        DisableAdventureDisplay();
    StartRoutine(UpdateAnimations());
}

void AdventureDisplay::ShowTongue() const
{
    Sound::Play("TapLeather");
    if (auto* animator = mInstance ? mInstance->Get<Animator>() : nullptr)
        animator->SetTrigger("Tongue");
}

void AdventureDisplay::OnLoad(const AttributeKinds&)
{
    // When the game is loaded before Start, there is no button and the counter stays 0; Start then
    // finds the flag set and makes no request.
    if (_bookOwned)
        EnableAdventureDisplay();
}

void AdventureDisplay::ShowBook()
{
    // A second call must not reach Enable, or it would take back a request that somebody else
    // made, such as the shop's.
    if (_bookOwned)
        return;
    _bookOwned = true;
    EnableAdventureDisplay();
}

void AdventureDisplay::UpdateTargetPosition()
{
    ExperienceDisplay* bar = GlobalGameObjects::ExperienceDisplay();
    if (!bar || !mInstance)
        return;
    bar->Init();                                            // else it has no size yet
    const Vector3 size = mInstance->Get<InputHandler>()->colliderSize();
    // Half of both widths together lies between the two positions: a bar of 4 and a button of 1
    // give 2.5.
    const float half = (bar->GetCompleteSize().x + size.x) / 2;
    const Vector3 visible = bar->GetTargetPosition(false);
    const Vector3 hidden = bar->GetTargetPosition(true);
    mPositionVisible = { visible.x - half, visible.y, 1 };
    mPositionHidden = { hidden.x - half, hidden.y + size.y, 1 };             // higher than the bar
    // The button jumps there at once. A slide under way takes up the new positions in its next
    // frame.
    mInstance->transform()->setPosition(mHideCounter > 0 ? mPositionHidden : mPositionVisible);
}

bool AdventureDisplay::IsBehindShop() const
{
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    const Collider* tabs = shop && shop->GetCategoryInputHandler() ? shop->GetCategoryInputHandler()->Get<Collider>() : nullptr;
    if (!mInstance || !tabs || !shop->shopVisible)
        return false;
    // Reckoned from the visible position, not the present one, so the answer doesn't change
    // because the button itself slides away.
    const float left = mPositionVisible.x - mInstance->Get<InputHandler>()->colliderSize().x / 2;
    // How far the shop still is from the left edge of the screen. Adding it places the tabs where
    // they will be at the end of the shop's slide, so the button can give way from the start.
    const float slidAway = ScreenHelper::GetScreenLowerLeftCorner(true).x - shop->transform()->position().x;
    return left < tabs->bounds().center.x + tabs->bounds().size().x + slidAway;
}

// Where the shop slides before it, its corners would look out from behind the categories. While it speaks it stays.
void AdventureDisplay::Update()
{
    if (IsBehindShop() == mGivesWay || (!mGivesWay && PopupQueue::GetCurrentPopup()))
        return;
    // Each change makes one request or takes one back, so the shop never holds more than one at a
    // time.
    mGivesWay = !mGivesWay;
    mGivesWay ? DisableAdventureDisplay() : EnableAdventureDisplay();
}

void AdventureDisplay::BlockInput(bool block) const
{
    if (auto* input = mInstance ? mInstance->Get<ModularInputHandler>() : nullptr)
        input->BlockInput(block);
}

void AdventureDisplay::DisableAdventureDisplay()
{
    // Further requests only count; the first one has already blocked the input and started the
    // slide.
    if (mHideCounter++ > 0)
        return;
    // Blocked before the slide begins, so a button on its way out takes no more taps.
    BlockInput(true);
    if (mInstance && !mMoveAction.IsRunning())
        mMoveAction = StartRoutine(UpdateVisibility());
}

void AdventureDisplay::EnableAdventureDisplay()
{
    // Only the end of the last request gives the input back. With two open, the first Enable
    // lowers the counter to 1 and the button stays away.
    if (mHideCounter == 1)
        BlockInput(false);
    mHideCounter = std::max(mHideCounter - 1, 0);
    // A running slide looks at the counter itself and turns round; a second one would fight with
    // it over the position.
    if (mHideCounter == 0 && mInstance && !mMoveAction.IsRunning())
        mMoveAction = StartRoutine(UpdateVisibility());
}

// The button turns back halfway when it's to be hidden or shown again meanwhile.
Routine AdventureDisplay::UpdateVisibility()
{
    bool appears = mHideCounter == 0;
    float progress = 0;
    while (progress < 1)
    {
        co_await NextFrame();
        progress += RealTimesystem::RealDeltaTime() * kSlideSpeed;
        // Start and target change places here, so the progress is mirrored: after 0.1 seconds it
        // is 0.3 and becomes 0.7, and the way back takes 0.1 seconds as well.
        if (appears != (mHideCounter == 0))
        {
            appears = !appears;
            progress = 1 - progress;
        }
        const Vector3 start = appears ? mPositionHidden : mPositionVisible;
        const Vector3 target = appears ? mPositionVisible : mPositionHidden;
        // The last frame may go beyond 1; clamped, it ends the slide on the target.
        mInstance->transform()->setPosition(start + (target - start) * TweenValue::CalculateProgress(std::clamp(progress, 0.0f, 1.0f), Tween::TweenType::kTweenElasticOut));
    }
}

Routine AdventureDisplay::UpdateAnimations()
{
    // Runs on while the button is hidden, and ends when the button or its animator is gone.
    while (auto* animator = mInstance ? mInstance->Get<Animator>() : nullptr)
    {
        co_await Seconds(Random::Float(kShortestRest, kLongestRest));
        animator->SetTrigger(Random::Value() < kBlinks ? "Blink" : "Tongue");
    }
}
