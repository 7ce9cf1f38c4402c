#include "Scripts/Menu/Popups/PopupNotifications.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/CustomMeshGeneration/Toggle.h"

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
    popup->backbuttonCallback = parameters.CallbackClose;
    popup->CreateToggleBox();
    popup->CreateDescription();
    popup->PlaceInMiddle();
    return popup;
}

void PopupNotifications::CreateToggleBox()
{
    constexpr Vector2 kSize = { 1.6f, 0.30375f };
    SceneObject* box = SceneObject::Create("ToggleBox", object());
    box->transform()->setLocalPosition({ 0.2f, 0.5754375f, -0.1f });
    StretchBox::Create(kSize.x, kSize.y, 0.1f, Look::SettingsSliderBackground(), Look::PopupBackgroundMaterial(), true)
        ->PlaceOn(box, {})
        ->SetColor(CREAM);

    // Off on the left of the switch, on on its right, in the same size.
    const auto label = [&](const char* name, const char* key, float x, TextBox::AnchorX anchor) {
        SceneObject* object = SceneObject::Create(name, box);
        object->transform()->setLocalPosition({ x * kSize.x, kSize.y / 2, -0.075f });
        TextBox* text = Helper::CreateText(*object, Look::TextToggledOff(), Language::Get(key));
        text->setAnchorX(anchor);
        FitTextBoxInSpace(*text, 0.3f * kSize.x, 0.5f * kSize.y, 0.1f);
        return text;
    };
    textBoxOff = label("TextOff", "T_NOTIFICATION_OFF", 0.31f, TextBox::AnchorX::kRight);
    textBoxOn = label("TextOn", "T_NOTIFICATION_ON", 0.69f, TextBox::AnchorX::kLeft);
    const float scale = std::min(textBoxOff->transform()->localScale().x, textBoxOn->transform()->localScale().x);
    for (TextBox* text : { textBoxOff.get(), textBoxOn.get() })
        text->transform()->setLocalScale(Vector3::one() * scale);

    const Slider::Look look = {
        .backgroundSprite = Look::SettingsProgressbarBackground(), .backColor = TRACK,
        .foregroundSprite = Look::SettingsProgressbarBackground(), .frontColor = Color(110 / 255.f, 159 / 255.f, 202 / 255.f),
        .thumbSprite = Look::SettingsProgressbarThumb(), .thumbIcon = Look::NotificationsOn(),
    };
    SceneObject* toggle = SceneObject::Create("Toggle", box);
    toggle->transform()->setLocalPosition({ 0, 0, -0.05f });
    mToggle = toggle->Add<Toggle>();
    mToggle->Init({ 0.35f * kSize.x, 0.25f * kSize.y }, { 0.3f * kSize.x, 0.5f * kSize.y }, InputHandler::PRIORITY_HUD_POPUPS, 0.1f * kSize.y, look,
        Config::AllowNotifications(), Look::SettingsProgressbarMaterial(), [this](bool value) { ToggleSwitch(value); });
    ShowState();
    defaultInputHandler = toggle->Get<InputHandler>();
}

void PopupNotifications::CreateDescription()
{
    SceneObject* description = SceneObject::Create("TextDescription", object());
    description->transform()->setLocalPosition({ 1, 0.3645f, -0.075f });
    TextBox* text = Helper::CreateText(*description, Look::NotificationTextDescription(), Language::Get("T_NOTIFICATION_DESC"));
    FitTextBoxInSpace(*text, 1.6f, 0.27f, 0.1f);
}

void PopupNotifications::ToggleSwitch(bool value)
{
    if (value == Config::AllowNotifications())
        return;
    Config::SetAllowNotifications(value);
    ShowState();
}

void PopupNotifications::ShowState()
{
    const bool on = Config::AllowNotifications();
    mToggle->ReplaceToggleSprite(on ? Look::NotificationsOn() : Look::NotificationsOff());
    BitmapManager::SetupMaterial(textBoxOn, on ? Look::TextToggledOn() : Look::TextToggledOff(), false);
    BitmapManager::SetupMaterial(textBoxOff, on ? Look::TextToggledOff() : Look::TextToggledOn(), false);
}
