/*
 * Shows a bar with the icon of a solved challenge, while the challenge's balloon flies to the
 * front and the reward is paid. SetChallenge has to come before Initialize, which reads the
 * challenge. UpdateMessage opens the bar, moves the balloon and then starts FadeOut, which pays
 * first and closes the bar after that. A tap on the bar leads to FadeOut early; a tap on the
 * balloon pays at once and lets the bar run on. mUpdateAction is set just as long as the message
 * is showing and hasn't begun to end, and both OnTapped and PreSaveGame go by it.
 */
#include "Scripts/MessageSystem/MessageTypes/QuestSolvedMessage.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/ChallengeBalloon.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/MessageSystem/MessageBar.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/WorldConstraints.h"

#include <cmath>

const ComponentClass<QuestSolvedMessage> QuestSolvedMessage::registered = ComponentClass<QuestSolvedMessage>("QuestSolvedMessage").Base<IMessageType>();

void QuestSolvedMessage::SetChallenge(const std::shared_ptr<Challenge>& solved)
{
    challenge = solved;
    // Registered here and not in Initialize, so that a message still waiting for its turn hears of
    // the player leaving, too. RemoveObject takes it off again.
    if (SaveGameManager* saves = GlobalGameObjects::SaveGameManager())
        saves->AddObserver(this);
}

void QuestSolvedMessage::Initialize()
{
    constexpr float kHeight = 0.3f;
    constexpr float kGap = 0.06f;
    // There may be no balloon. The bar then runs without it, and Pay still asks the controller for
    // the reward.
    if (ChallengeController* challenges = GlobalGameObjects::ChallengeController())
        mChallengeBalloon = challenges->GetBalloon<ChallengeBalloon>(challenge->ToString());

    mRoot = SceneObject::Create("MessageRoot", object());
    SceneObject* bar = MessageBar::Create(*mRoot, kHeight);
    TextBox* text = MessageBar::CreateTitle(*bar, PopupConfiguration::RewardTitleMaterial(), kzutil::Language::Get("T_CHALLENGE_SOLVED"));
    text->transform()->setLocalScale(Vector3::one() * (0.19f / text->renderedHeight()));
    // Read after the scale is set, because the layout below needs the size as it is shown.
    const Vector2 title = { text->renderedWidth(), text->renderedHeight() };
    const PopupProvider* look = GlobalGameObjects::PopupProvider();
    Helper::CreateTextBackground(*text, look->materialBackground, 0);
    Helper::CreateTextShadow(*text, look->materialShadow, { 0, -0.02f }, 0)->transform()->Translate({ 0, 0, 0.01f });

    SceneObject* icon = CreateIcon(*bar);
    const auto* picture = icon->Get<SpriteRenderer>();
    const float iconWidth = picture->sprite() ? picture->bounds().size().x : 0;
    // Icon, gap and title are centred as one group. With an icon 0.24 wide and a title of 1.2, the
    // title's middle is at 0.15 and the icon's at -0.63: together they reach from -0.75 to 0.75,
    // with 0.06 between them. Without a picture the width counts as 0.
    text->object()->parent()->transform()->setLocalPosition({ (iconWidth + kGap) / 2, 0.01f, -0.1f });
    // Things of the landscape are drawn from their foot.
    const Vector3 middle = picture->sprite() ? picture->localBounds().center * icon->transform()->localScale().x : Vector3();
    // The scaled offset of the picture's middle is taken off, so that its middle lies on the spot
    // and not its origin.
    icon->transform()->setLocalPosition({ -(title.x + kGap) / 2 - middle.x, -middle.y, -0.1f });
    MessageBar::AddTap(*mRoot, { 1.05f * title.x, 1.05f * title.y, 0.1f }, {}, [this] { OnTapped(); });
    MessageBar::Place(*object(), *mRoot, 0.8f);
    mUpdateAction = StartRoutine(UpdateMessage());
}

SceneObject* QuestSolvedMessage::CreateIcon(SceneObject& bar) const
{
    const ChallengeController::ChallengeIcon look = challenge->GetChallengeIcon();
    SceneObject* icon = SceneObject::Create("Icon", &bar);
    icon->Add<SpriteRenderer>()->setSprite(look.Icon);
    if (look.OverlayIcon)
    {
        SceneObject* overlay = SceneObject::Create("Overlay", icon);
        // A child of the icon, slightly in front of it, so it gets the same scale and moves along.
        overlay->transform()->setLocalPosition({ 0, 0, -0.125f });
        overlay->Add<SpriteRenderer>()->setSprite(look.OverlayIcon);
        overlay->Get<SpriteRenderer>()->setColor(look.OverlayColor);
    }
    // Brings pictures of different sizes to a height of 0.25. Without a picture there is no size
    // to divide by, and the scale stays as it is.
    if (look.Icon)
        icon->transform()->setLocalScale(Vector3::one() * (0.25f / look.Icon->size().y));
    return icon;
}

// ---------------------------------------------------------------- How it goes

// In the middle of the pasture's front edge, just below the clouds.
Vector3 QuestSolvedMessage::GetBalloonTargetPosition() const
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    const float x = Camera::Game()->ScreenToWorld({ static_cast<float>(Screen::Width()) / 2, 0, 0 }).x;
    return { x, world->GetCloudLayerHeight(world->worldMin.y) - 0.15f, world->worldMin.y };
}

void QuestSolvedMessage::MoveBalloon(Vector3 start, float part)
{
    if (!mChallengeBalloon)
        return;
    // The target is worked out anew for each call, so the balloon keeps to the middle of the
    // screen even if the camera moves; start stays the same throughout.
    mChallengeBalloon->transform()->setPosition(Lerp(start, GetBalloonTargetPosition(), part));
    if (auto* shadow = mChallengeBalloon->Get<ShadowMeshGenerator>())
        shadow->SetDirty();
}

Routine QuestSolvedMessage::UpdateMessage()
{
    Vector3 start;
    if (mChallengeBalloon)
    {
        // Without a balloon start keeps its initial value, which doesn't matter, as MoveBalloon
        // then returns at once.
        start = mChallengeBalloon->transform()->position();
        mChallengeBalloon->OnBalloonTapped.Add(this, &QuestSolvedMessage::OnBalloonTapped);
        // Lets the balloon's animation run in real time, like this routine.
        if (auto* animator = mChallengeBalloon->Get<Animator>())
            animator->setUnscaledTime(true);
        if (auto* mark = mChallengeBalloon->Get<SaveGameObjectPool>())
            mark->save = false;                                 // its reward is saved as owed
    }
    constexpr float kOpening = 0.5f;
    constexpr float kHolding = 2;
    for (float time = 0; time < kOpening + kHolding; co_await NextFrame())
    {
        if (mPaused)
            continue;
        time += RealTimesystem::RealDeltaTime();
        // Reaches 1 after half a second and stays there for the two seconds of holding. At 0.25
        // seconds it is 0.5, and the bar has about 0.71 of its height.
        const float part = Clamp01(time / kOpening);
        mRoot->Find("Background")->transform()->setLocalScale({ 1, std::sin(part * Maths::kPi / 2), 1 });
        MoveBalloon(start, part);
    }
    // Cleared before FadeOut starts, so that a tap from now on can't start a second one.
    mUpdateAction = {};
    StartRoutine(FadeOut());
}

Routine QuestSolvedMessage::FadeOut()
{
    // Paid before the bar closes, so the reward doesn't depend on the closing being finished.
    Pay();
    constexpr float kClosing = 0.3f;
    for (float time = 0; time < kClosing; co_await NextFrame())
    {
        time = std::min(time + RealTimesystem::RealDeltaTime(), kClosing);
        mRoot->Find("Background")->transform()->setLocalScale({ 1, 1 - std::sin(time / kClosing * Maths::kPi / 2), 1 });
    }
    RemoveObject();
}

void QuestSolvedMessage::Pay()
{
    // Once the balloon is let go of, MoveBalloon leaves it where it is and another tap on it no
    // longer gets here. FadeOut calls Pay again after a balloon tap, so PayOwed has to cope with a
    // challenge that has been paid already.
    if (mChallengeBalloon)
        mChallengeBalloon->OnBalloonTapped.RemoveAll(this);
    mChallengeBalloon = nullptr;
    if (ChallengeController* challenges = GlobalGameObjects::ChallengeController())
        challenges->PayOwed(*challenge);
}

void QuestSolvedMessage::OnBalloonTapped() { Pay(); }

void QuestSolvedMessage::OnTapped()
{
    if (!mUpdateAction)
        return;
    // The handle is emptied in the same step, which makes the check above turn away a second tap.
    StopRoutine(std::exchange(mUpdateAction, {}));
    StartRoutine(FadeOut());
}

void QuestSolvedMessage::PauseMessage()
{
    mPaused = true;
    mRoot->setActive(false);
}

void QuestSolvedMessage::UnpauseMessage()
{
    mPaused = false;
    mRoot->setActive(true);
}

// ---------------------------------------------------------------- The player leaves

void QuestSolvedMessage::PreSaveGame(SaveGameManager::SaveEventType saveType)
{
    // Other kinds of saving leave the reward owed and the message running.
    if (saveType != SaveGameManager::SaveEventType::kEnterBackground)
        return;
    if (ChallengeController* challenges = GlobalGameObjects::ChallengeController())
        challenges->GrantRewardsInstantly(*challenge);
    // A message that waits for its turn or is already closing has no running routine in the
    // handle, and isn't removed here. The closing one removes itself at the end of FadeOut.
    if (mUpdateAction)
        RemoveObject();
}

void QuestSolvedMessage::RemoveObject()
{
    // Both ways of ending come through here. The observer goes first, so that no later save calls
    // a message that is gone.
    if (SaveGameManager* saves = GlobalGameObjects::SaveGameManager())
        saves->RemoveObserver(this);
    IMessageType::RemoveObject();
}
