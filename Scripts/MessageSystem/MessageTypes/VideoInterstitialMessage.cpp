/*
 * Announces a film with a bar that counts down, and lets the player skip it for gems.
 * UpdateMessage opens the bar, counts timeActive down to 0, closes the bar and removes the object;
 * RemoveObject then either shows the film or, if mSkipped is set, reports the skip. The button
 * asks through a popup, and a paid confirmation sets timeActive to 0, so that a skipped message
 * closes in the same way as one that has run out.
 */
#include "Scripts/MessageSystem/MessageTypes/VideoInterstitialMessage.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/InterstitialManagerPM2.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupGems.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupYesNoPrice.h"
#include "Scripts/MessageSystem/MessageBar.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <cmath>

static constexpr float kHeight = 0.2f;

// The bar that counts down begins at the screen's left edge.
static Vector3 BeginOfBar() { return { -MessageBar::Width() / 2, -0.375f * kHeight, -0.02f }; }

const ComponentClass<VideoInterstitialMessage> VideoInterstitialMessage::registered =
    ComponentClass<VideoInterstitialMessage>("VideoInterstitialMessage").Base<IMessageType>();

std::string VideoInterstitialMessage::CountdownText(int seconds)
{
    // The minutes are fixed, so this suits 0 to 59 seconds: 7 gives " 00:07" and 12 gives "
    // 00:12".
    const std::string time = (seconds < 10 ? " 00:0" : " 00:") + std::to_string(seconds);
    return kzutil::Language::GetStringWithParams("T_INTERSTITIAL_COUNTDOWN", { { "TIME", time } });
}

void VideoInterstitialMessage::Initialize()
{
    constexpr Color kLeft = { 1, 0.79f, 0.24f };
    timeActive = TIME_TO_SKIP;
    mDisplayedTime = static_cast<int>(TIME_TO_SKIP);
    mRoot = SceneObject::Create("MessageRoot", object());
    SceneObject* bar = MessageBar::Create(*mRoot, kHeight);
    mProgressbar = StretchBox::Create(MessageBar::Width(), 0.75f * kHeight, 0.2f, PopupConfiguration::SettingsSliderBackground(), PopupConfiguration::PopupBackgroundMaterial())
                       ->PlaceOn(bar, BeginOfBar());
    mProgressbar->SetColor(kLeft);

    mText = MessageBar::CreateTitle(*bar, PopupConfiguration::RewardTextMaterial(), CountdownText(mDisplayedTime));
    mText->transform()->setLocalScale(Vector3::one() * (0.55f * kHeight / mText->renderedHeight()));
    // After the text has its scale, because the button's place depends on the width of the text.
    CreateButton();
    MessageBar::Place(*object(), *mRoot, 0.8f);
    StartRoutine(UpdateMessage());
}

// On the left of the text, both in the middle.
void VideoInterstitialMessage::CreateButton()
{
    constexpr float kSize = 1.4f * kHeight;
    constexpr float kGap = 0.1f;
    SceneObject* button = BasicButton::CreateButton("SkipButton", PopupConfiguration::ButtonIconCancel(), [this] { OnSkipButtonClicked(); }, mRoot,
        InputHandler::PRIORITY_INGAME_UI, false, 0.1f);
    button->transform()->setLocalScale(Vector3::one() * (kSize / PopupConfiguration::ButtonIconCancel()->size().y));
    // Button, gap and text are centred as one group. With a text 1 wide, the button of 0.28 has
    // its middle at -0.55 and the text at 0.19, so they reach from -0.69 to 0.69 with 0.1 between
    // them. This is worked out once, from the first text, and isn't repeated as the seconds
    // change.
    button->transform()->setLocalPosition({ -(mText->renderedWidth() + kGap) / 2, 0, -0.2f });
    mText->object()->parent()->transform()->setLocalPosition({ (kSize + kGap) / 2, 0, -0.1f });
}

void VideoInterstitialMessage::PauseMessage()
{
    mPaused = true;
    mRoot->setActive(false);
}

void VideoInterstitialMessage::UnpauseMessage()
{
    mPaused = false;
    mRoot->setActive(true);
}

// ---------------------------------------------------------------- How it goes

Routine VideoInterstitialMessage::UpdateMessage()
{
    co_await Open();
    co_await UpdateCounter();
    co_await Close();
    RemoveObject();
}

static constexpr float kFade = 0.25f;

Routine VideoInterstitialMessage::Open()
{
    // The scale found here is the one to grow to. The height starts at 0 and follows a sine, with
    // about 0.71 of it reached halfway through.
    const Vector3 scale = mRoot->transform()->localScale();
    mRoot->transform()->setLocalScale({ scale.x, 0, scale.z });
    for (float time = 0; time < kFade; co_await NextFrame())
        if (!mPaused)
        {
            time += RealTimesystem::RealDeltaTime();
            mRoot->transform()->setLocalScale({ scale.x, scale.y * std::sin(Clamp01(time / kFade) * Maths::kPi / 2), scale.z });
        }
}

Routine VideoInterstitialMessage::UpdateCounter()
{
    for (; timeActive > 0; co_await NextFrame())
    {
        if (mPaused)
            continue;
        // Kept from going below 0, which would give the bar a negative width. OnSkipConfirmed sets
        // the same value to 0 to end this loop early.
        timeActive = std::max(timeActive - RealTimesystem::RealDeltaTime(), 0.f);
        mProgressbar->SetSize(MessageBar::Width() * timeActive / TIME_TO_SKIP, mProgressbar->height());
        // Put back to its beginning after the change of size, so that the bar gets shorter towards
        // the left edge.
        mProgressbar->transform()->setLocalPosition(BeginOfBar());
        const int seconds = RoundEven(timeActive);
        // The text is set just when a lower number is due, not in each frame. As the time is
        // rounded, 3 appears when less than 3.5 seconds are left, and 2 at 2.5.
        if (seconds >= mDisplayedTime)
            continue;
        mDisplayedTime = seconds;
        mText->setText(CountdownText(seconds));
    }
}

Routine VideoInterstitialMessage::Close()
{
    // A pause is waited out first, since closing leads on to RemoveObject and with it to the film.
    while (mPaused)
        co_await NextFrame();
    const Vector3 scale = mRoot->transform()->localScale();
    for (float time = 0; time < kFade; co_await NextFrame())
    {
        time += RealTimesystem::RealDeltaTime();
        mRoot->transform()->setLocalScale({ scale.x, scale.y * std::cos(Clamp01(time / kFade) * Maths::kPi / 2), scale.z });
    }
}

void VideoInterstitialMessage::AbortMessage()
{
    // Has to be set before RemoveObject, which would show the film otherwise.
    mSkipped = true;
    RemoveObject();
}

void VideoInterstitialMessage::RemoveObject()
{
    // The film starts from here, so whoever removes this message without setting mSkipped gets the
    // film.
    if (mSkipped)
        OnMessageSkipped();
    else if (InterstitialManagerPM2* films = GlobalGameObjects::InterstitialManager())
        films->ShowInterstitial();
    IMessageType::RemoveObject();
}

// ---------------------------------------------------------------- Skipping it

void VideoInterstitialMessage::OnSkipButtonClicked()
{
    // Ignored until the countdown has taken its first step, and again when it has run out or the
    // skip is paid.
    if (timeActive <= 0 || timeActive >= TIME_TO_SKIP)
        return;
    // The film may have been called off before the player answers.
    auto question = std::make_shared<PopupQueue::PopupYesNoPriceParameters>();
    question->Title = "T_POPUP_PAY_WITH_GEMS";
    question->Prices = { { Resource::Gem, GEMS_TO_SKIP_INTERSTITIAL } };
    question->CallbackConfirm = [self = Ref<VideoInterstitialMessage>(this)] {
        // The reference is empty if the message has gone while the popup was open, and the answer
        // then has no effect.
        if (self)
            self->OnSkipConfirmed();
    };
    question->ShopVisibility = PopupQueue::Visibility::kHide;
    question->ResourceDisplayVisibility = PopupQueue::Visibility::kShow;
    PopupQueue::CreatePopup<PopupYesNoPrice>(question);
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_SKIP_INTERSTITIAL_POPUP);
}

void VideoInterstitialMessage::OnSkipConfirmed()
{
    // Checked before the gems are taken, so that the player doesn't pay for a message that is
    // already being removed.
    if (IsMarked(object()))
        return;
    if (!GlobalGameObjects::ResourceManager()->UseResource(Resource::Gem, GEMS_TO_SKIP_INTERSTITIAL, true))
    {
        const auto askAgain = [self = Ref<VideoInterstitialMessage>(this)] {
            if (self)
                self->OnSkipButtonClicked();
        };
        // With too few gems the player is offered more, and both callbacks lead back to the
        // question. It passes the checks in OnSkipButtonClicked again, so it doesn't come up if
        // the time has run out meanwhile.
        return PopupGems::Offer(askAgain, askAgain);
    }
    GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_SPENT_RESOURCE + std::string("_GEM"), "skip interstitial", GEMS_TO_SKIP_INTERSTITIAL);
    // Ends UpdateCounter at its next check. Close and RemoveObject follow, and there mSkipped
    // makes it a skip and not a film.
    timeActive = 0;
    mSkipped = true;
}
