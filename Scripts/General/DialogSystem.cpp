/*
 * Chooses when to ask the player something, opens the dialog and pays the gems. The end of the
 * daily reward fires onDailyRewardEnded, and OnFindNextPopup then tries the present first and the
 * question about the page second. Both dialogs note their time in lastPopupTime, which holds back
 * the next one. A yes to the page only adds to pendingFacebookReward; the gems follow when the
 * game loses focus or the menu is left. The present is paid as soon as it is accepted.
 */
#include "Scripts/General/DialogSystem.h"

#include "DialogManager/DialogManager.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <algorithm>
#include <utility>

using kzutil::DialogManager;
using kzutil::Language;

static const EnumNames<DialogSystem::XperiaRewardState> stateNames(DialogSystem::XperiaRewardStateMembers);

const ComponentClass<DialogSystem> DialogSystem::registered = ComponentClass<DialogSystem>("DialogSystem")
    .Interface<ISavegameSerializeable>()
    .SavedField("lastFacebookTime", &DialogSystem::lastFacebookTime)
    .SavedField("facebookTimeOutIndex", &DialogSystem::facebookTimeOutIndex)
    .SavedField("pendingFacebookReward", &DialogSystem::pendingFacebookReward)
    .SavedField("lastPopupTime", &DialogSystem::lastPopupTime)
    .SavedField("xperiaRewardState", &DialogSystem::xperiaRewardState);

// A new game starts its waiting time here, so the first question doesn't come at once.
void DialogSystem::Created() { lastFacebookTime = Date::Now(); }
void DialogSystem::Start()
{
    Helper::RunAfterLoading(*this, [this] { Init(); });
}

void DialogSystem::Init()
{
    const ConfigData& data = GlobalGameObjects::Config()->configData();
    // Must be filled before the handler below is added, since IsTimeForFacebook picks from this
    // list and can't work with an empty one. The values are copied: timings that arrive later
    // don't change them.
    mFacebookTimeOuts = { data.facebookTimeout0, data.facebookTimeout1, data.facebookTimeout2 };
    onDailyRewardEnded.Add(this, &DialogSystem::OnFindNextPopup);
    if (MainMenuController* menu = GlobalGameObjects::MainMenuController())
        menu->onCamerashotEnded.Add(this, &DialogSystem::OnMainMenuStateChanged);
}

void DialogSystem::UpdatePopupTime() { lastPopupTime = Date::Now(); }

// A time that is yet to come was noted by a wrong clock.
static bool IsPast(Date time, double seconds)
{
    constexpr double kDay = 86400;
    const double since = Date::Now().SecondsSince(time);
    // For a wait of 900 seconds, a time 1000 seconds ago is past. One that lies an hour ahead
    // gives -3600 and still holds things up, while one two days ahead gives -172800 and counts as
    // past.
    return since > seconds || since < -kDay;
}

void DialogSystem::OnFindNextPopup()
{
    // The order matters: CheckXPeriaReward opens its dialog itself, so it may be called only once
    // the delay is over. When it gives true, a dialog is open and the question about the page has
    // to wait.
    if (!IsPast(lastPopupTime, MIN_DELAY_BETWEEN_POPUPS) || CheckXPeriaReward())
        return;
    if (IsTimeForFacebook())
        AskForLike();
}

// Uses the resource manager and the message system without a check, so both must exist when gems
// are given.
void DialogSystem::GiveGems(int amount, const char* textKey, const char* analyticsEvent)
{
    GlobalGameObjects::ResourceManager()->AddResource(Resource::Gem, amount, true);
    GlobalGameObjects::MessageSystem()->ShowImportantMessageGems(true, amount, Language::Get(textKey));
    GoogleAnalyticsHandler::LogEvent(analyticsEvent, "free gems", amount);
}

// ---------------------------------------------------------------- The maker's page

bool DialogSystem::IsTimeForFacebook() const
{
    const auto last = static_cast<int>(mFacebookTimeOuts.size()) - 1;
    // The clamp keeps a saved index within the list. With the default timings, index 0 waits 1800
    // seconds, 1 waits 86400, and 2 waits 604800.
    const int timeOut = mFacebookTimeOuts[static_cast<size_t>(std::clamp(facebookTimeOutIndex, 0, last))];
    // The dialog manager has its say only after the time is up, and both must agree.
    return IsPast(lastFacebookTime, timeOut)
        && DialogManager::Instance()->CheckShowDialog(DialogManager::RequestType::DIALOG_REQUEST_TYPE_DEFAULT, Config::FACEBOOK_DIALOG_MODULE_IDENTIFIER);
}

void DialogSystem::AskForLike()
{
    // Moves on when the question is asked, whatever the answer will be: 0, 1, 2, and then it stays
    // at 2, so the last waiting time repeats.
    facebookTimeOutIndex = std::clamp(facebookTimeOutIndex + 1, 0, static_cast<int>(mFacebookTimeOuts.size()) - 1);
    lastFacebookTime = Date::Now();

    auto question = std::make_shared<PopupQueue::PopupYesNoTextParameters>();
    question->Title = "T_FACEBOOK_LIKE_HEADER";
    question->Text = Language::GetStringWithParams("T_FACEBOOK_REWARD_QUESTION", { { "number", std::to_string(GEMS_FOR_FACEBOOK_LIKE) } });
    // The dialog may outlive this component, so the reference is tested before it is used. The
    // callback for no is static and needs none.
    question->CallbackConfirm = [self = Ref(this)] {
        if (self)
            self->OnFacebookPopupAccepted();
    };
    question->CallbackCancel = &DialogSystem::OnFacebookPopupRejected;
    question->AddBackgroundPlane = true;
    question->ShopVisibility = PopupQueue::Visibility::kHide;
    PopupQueue::CreatePopup<PopupYesNoText>(question);
    UpdatePopupTime();
}

void DialogSystem::OnFacebookPopupAccepted()
{
    DialogManager::Instance()->SendDialogButtonPressed(DialogManager::kYes, Config::FACEBOOK_DIALOG_MODULE_IDENTIFIER);
    AddFacebookReward();
}
void DialogSystem::OnFacebookPopupRejected()
{
    // Nothing is noted here for the next question: AskForLike has already set its time and index.
    DialogManager::Instance()->SendDialogButtonPressed(DialogManager::kLater, Config::FACEBOOK_DIALOG_MODULE_IDENTIFIER);
}

// The page opens in front of the game: then the player has seen it.
void DialogSystem::AppFocus(bool hasFocus)
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    if (!hasFocus && states && states->GetState() == StateHandler::State::Game)
        GrantFacebookReward();
}
void DialogSystem::OnMainMenuStateChanged(bool isNowInMainMenu)
{
    if (!isNowInMainMenu)
        GrantFacebookReward();
}

void DialogSystem::GrantFacebookReward()
{
    // The amount is set to 0 before it is paid, so losing focus and then leaving the menu can't
    // pay it twice. Two likes accepted in between add up to 10 gems, paid at once.
    if (const int gems = std::exchange(pendingFacebookReward, 0); gems > 0)
        GiveGems(gems, "T_FACEBOOK_REWARD_TEXT", GoogleAnalyticsHandler::ANALYTICS_EVENT_FACEBOOK_LIKE_FREE_GEMS);
}

// ---------------------------------------------------------------- The present

bool DialogSystem::CheckXPeriaReward()
{
    // The maker's name is compared in lower case, so its spelling on the device doesn't matter. On
    // other phones the state stays at start.
    if (xperiaRewardState != XperiaRewardState::start || Text::Lower(kzutil::Framework::GetVendorName()).find("sony") == std::string::npos)
        return false;
    // Leaves start before the dialog opens, so the present isn't offered a second time, whatever
    // becomes of the dialog.
    xperiaRewardState = XperiaRewardState::popup;
    auto present = std::make_shared<PopupQueue::PopupOKTextParameters>();
    present->Title = "T_XPERIA_REWARDS_POPUP_TEXT_01";
    present->Text = Language::Get("T_XPERIA_REWARDS_POPUP_TEXT_02");
    present->TextBoxHeight = 0.25f;
    present->size = { 2.5f, 1 };
    present->CallbackConfirm = [self = Ref(this)] {
        if (self)
            self->OnXperiaPopupAccepted();
    };
    present->AddBackgroundPlane = true;
    present->ShopVisibility = PopupQueue::Visibility::kHide;
    PopupQueue::CreatePopup<PopupOKText>(present);
    UpdatePopupTime();
    return true;
}

void DialogSystem::OnXperiaPopupAccepted()
{
    // Unlike the reward for the page, these gems don't wait for the player to come back.
    xperiaRewardState = XperiaRewardState::done;
    GiveGems(GEMS_FOR_XPERIA_USERS, "T_REWARDED_VIDEO_TEXT_SUCCESS", GoogleAnalyticsHandler::ANALYTICS_EVENT_XPERIA_USER_FREE_GEMS);
}
