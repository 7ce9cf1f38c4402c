/*
 * Builds a settings page with a single switch for notifications and a text that explains it.
 * Create opens the page, adds the switch and the text, and places the page once both are there.
 * The state isn't kept here: the switch starts from the setting in Config and is given the setter
 * to change it.
 */
#include "Scripts/Menu/Popups/PopupNotifications.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/SwitchBox.h"

using Look = PopupConfiguration;
using kzutil::Language;

const ComponentClass<PopupNotifications> PopupNotifications::registered = ComponentClass<PopupNotifications>("PopupNotifications").Base<PopupSettingsPage>();
static const PopupClass<PopupNotifications> dialog(&PopupNotifications::Create);

Popup* PopupNotifications::Create(const PopupQueue::PopupNotificationsParameters& parameters)
{
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_NOTIFICATION_POPUP);
    const Frame frame = { { 2, 1.35f }, Look::NotificationsHeadlineSize(), Look::NotificationsIcon(), Look::CloseButtonOrange(),
        Color(1, 180 / 255.f, 0) };
    auto* popup = NewPage<PopupNotifications>("Popup_Notifications", frame, parameters.Headline, parameters.Target);
    // The caller's close callback serves as the one for the back button.
    popup->backbuttonCallback = parameters.CallbackClose;
    popup->CreateToggleBox();
    popup->CreateDescription();
    popup->PlaceInMiddle();
    return popup;
}

void PopupNotifications::CreateToggleBox()
{
    const SwitchBox::Look look = { { 1.6f, 0.30375f }, { 0.48f, 0.151875f }, Look::NotificationsOn(), Look::NotificationsOff() };
    // The switch is 1.6 wide and starts at 0.2, which leaves 0.2 on the right of the page's width
    // of 2.
    SwitchBox* box = SwitchBox::Create(object(), { 0.2f, 0.5754375f, -0.1f }, look, Config::AllowNotifications(), &Config::SetAllowNotifications);
    // The switch is the only control made here, so it becomes the page's default input.
    defaultInputHandler = box->GetInputHandler();
}

void PopupNotifications::CreateDescription()
{
    SceneObject* description = SceneObject::Create("TextDescription", object());
    // In the middle of the page, below the switch: the text may be 0.27 high around 0.3645, so it
    // ends at 0.4995, and the switch begins at about 0.575.
    description->transform()->setLocalPosition({ 1, 0.3645f, -0.075f });
    TextBox* text = Helper::CreateText(*description, Look::NotificationTextDescription(), Language::Get("T_NOTIFICATION_DESC"));
    FitTextBoxInSpace(*text, 1.6f, 0.27f, 0.1f);
}
