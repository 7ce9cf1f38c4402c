/*
 * Builds a settings page with a switch for cloud storage, an explaining text and one button to
 * confirm. The switch is given the setter of the configuration as its callback, so the page keeps
 * no state of its own. ClosePopup reads the setting back, notes that the question has been shown,
 * and starts a synchronization if storage is allowed.
 */
#include "Scripts/Menu/Popups/PopupCloudStorage.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/CloudStorage/CloudStorageManager.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/SwitchBox.h"

using Look = PopupConfiguration;

const ComponentClass<PopupCloudStorage> PopupCloudStorage::registered = ComponentClass<PopupCloudStorage>("PopupCloudStorage").Base<PopupSettingsPage>();
static const PopupClass<PopupCloudStorage> dialog(&PopupCloudStorage::Create);

Popup* PopupCloudStorage::Create(const PopupQueue::PopupCloudStorageParameters& parameters)
{
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_CLOUD_STORAGE_POPUP);
    const Frame frame = { { 2, 1.35f }, Look::CloudStorageHeadlineSize(), Look::CloudStorageIcon(), nullptr, Color(194 / 255.f, 231 / 255.f, 62 / 255.f),
        Look::CloudSaveBackgroundBack(), Look::CloudSaveBackgroundFront() };
    auto* popup = NewPage<PopupCloudStorage>("Popup_CloudStorage", frame, "T_CLOUD_SETTINGS_HEADLINE", parameters.Target);
    popup->backbuttonCallback = parameters.CallbackClose;

    const SwitchBox::Look look = { { 1.6f, 0.30375f }, { 0.5f, 0.151875f }, Look::CloudStorageOn(), Look::CloudStorageOff() };
    // On a first start the switch is shown as on, whatever the setting holds. Its left edge at 0.2
    // and its width of 1.6 centre it in the frame of 2.
    SwitchBox::Create(popup->object(), { 0.2f, 0.6800625f, -0.1f }, look, parameters.firstStart || Config::AllowCloudStorage(), &Config::SetAllowCloudStorage);

    SceneObject* description = SceneObject::Create("TextDescription", popup->object());
    description->transform()->setLocalPosition({ 1, 0.4725f, -0.075f });
    TextBox* text = Helper::CreateText(*description, Look::NotificationTextDescription(), kzutil::Language::Get("T_CLOUD_SETTINGS_TEXT"));
    FitTextBoxInSpace(*text, 1.6f, 0.27f, 0.1f);

    constexpr float kButton = 0.275f;
    Sprite* accept = Look::ButtonAccept();
    SceneObject* ok = BasicButton::CreateButton("ok", accept, [popup] { popup->ClosePopup(); }, popup->object(), InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
    // Dividing by the sprite's height makes the button 0.275 units high whatever size its picture
    // has.
    ok->transform()->setLocalScale(Vector3::one() * (kButton / accept->size().y));
    ok->transform()->setLocalPosition({ 1.75f, 0.225f, -0.2f });
    popup->defaultInputHandler = ok->Get<InputHandler>();
    popup->PlaceInMiddle();
    return popup;
}

// Does nothing while the dialog takes no input, so a press then neither marks the question as
// shown nor synchronizes. The setting is read only here, so its value at the moment of closing
// decides.
void PopupCloudStorage::ClosePopup()
{
    if (!CanProcessInputs())
        return;
    Config::SetCloudStoragePopupShown(true);
    if (Config::AllowCloudStorage())
        CloudStorageManager::Synchronize();
    RemovePopup(object());
}
