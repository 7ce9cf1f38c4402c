/*
 * Shows a long text on a scrolled page, with a button below it that leads to the privacy policy.
 * Create builds the page, the text and the button, and keeps the caller's callback, which
 * ClosePopup runs once before the page is removed. The button is made by a static method and needs
 * no open page; pressing it opens the configured address, or a page with texts of the game if
 * there is none.
 */
#include "Scripts/Menu/Popups/PopupInfo.h"

#include "CoreFramework/Framework.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Host/PhonePage.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/Menu/InfoInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

using Look = PopupConfiguration;

const ComponentClass<PopupInfo> PopupInfo::registered = ComponentClass<PopupInfo>("PopupInfo").Base<PopupScrolledPage>();
static const PopupClass<PopupInfo> dialog(&PopupInfo::Create);

Popup* PopupInfo::Create(const PopupQueue::PopupInfoParameters& parameters)
{
    // Places count from the page's lower left corner. 0.26 on both sides of 2.08 make up the
    // page's width of 2.6, and the space below 0.384 is left for the button.
    constexpr Rect kBox = { 0.26f, 0.384f, 2.08f, 1.17f };
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_INFO_POPUP);
    const Frame frame = { { 2.6f, 2 }, Look::InfoHeadlineSize(), Look::InfoIcon(), Look::CloseButtonYellow(), Color(206 / 255.f, 194 / 255.f, 0) };
    auto* popup = NewPage<PopupInfo>("Popup_Info", frame, parameters.Headline, parameters.Target);
    popup->mCancelCallback = parameters.CallbackClose;

    SceneObject* text = CreateScrollbarText({ kBox.width, kBox.height }, MARGIN, parameters.Text, Look::InfoText());
    // The box gets the height of the whole text, not just of the part that fits, so the text must
    // exist before it.
    popup->CreateTextBox(kBox, *text, text->InChildren<TextBox>()->renderedHeight());
    popup->CutOff(BitmapManager::GetMaterial(Look::InfoText()));

    SceneObject* button = CreatePrivacyPolicyButton({ 1.75f, 0.175f }, 0.75f);
    button->SetParent(popup->object(), Keep::Local);
    // The button is 0.175 high around 0.225, and its collider 0.275, so even the touch area ends
    // at 0.3625, below the text box.
    button->transform()->setLocalPosition({ frame.size.x / 2, 0.225f, -1 });
    popup->PlaceInMiddle();
    return popup;
}

PopupInputhandler* PopupInfo::AddPopupInputhandler() { return object()->Add<InfoInputHandler>(); }

void PopupInfo::ClosePopup()
{
    // While the page takes no input nothing happens at all: the callback stays in place for a
    // later call.
    if (!CanProcessInputs())
        return;
    // The member is empty before the callback runs, so it can't run a second time.
    if (const Action close = std::exchange(mCancelCallback, nullptr))
        close();
    RemovePopup(object());
}

// ---------------------------------------------------------------- The privacy policy

void PopupInfo::ShowPrivacyPolicy()
{
    using kzutil::Language;
    // The configured address goes first; the page below is shown only without one.
    if (const std::string address = Config::PRIVACY_POLICY_URL(); !address.empty())
        return kzutil::Framework::OpenURL(address);
    PhonePage::Show(Language::Get("T_INFO_PRIVACY_POLICY"), { { Language::Get("T_PRIVACY_POLICY_01") }, { Language::Get("T_PRIVACY_POLICY_02") } });
}

// The button comes back without a parent, and the caller attaches and places it.
SceneObject* PopupInfo::CreatePrivacyPolicyButton(Vector2 size, float labelPart)
{
    constexpr float kBorder = 0.175f;
    constexpr float kMargin = 0.1f;                     // for fingers
    constexpr Color kBlue = { 197 / 255.f, 210 / 255.f, 1 };
    SceneObject* button = SceneObject::Create("Button");
    Material* material = Look::PopupBackgroundMaterial();
    // PlaceOn takes a corner, so minus half the size puts the button's middle on its origin. Back
    // and front have the same size; the front lies 0.05 nearer and is the only one coloured.
    StretchBox::Create(size.x, size.y, kBorder, Look::PrivacyPolicyButtonBack(), material)->PlaceOn(button, -size / 2);
    StretchBox::Create(size.x, size.y, kBorder, Look::PrivacyPolicyButtonFront(), material)
        ->PlaceOn(button, Vector3(-size / 2, -0.05f))
        ->SetColor(kBlue);

    SceneObject* label = SceneObject::Create("Label", button);
    label->transform()->setLocalPosition({ 0, 0, -0.1f });
    TextBox* text = Helper::CreateText(*label, Look::PrivacyPolicyTextMaterial(), kzutil::Language::Get("T_INFO_PRIVACY_POLICY"));
    // At 1.75 by 0.175 and a part of 0.75 the label gets 1.3125 by 0.13125.
    FitTextBoxInSpace(*text, labelPart * size.x, labelPart * size.y, 1);
    Helper::CreateTextShadow(*text, Look::TextShadowSmall(), { 0, -0.01f }, 0);

    auto* collider = button->Add<BoxCollider>();
    // The margin is split, 0.05 above and 0.05 below; the width stays that of the button.
    collider->setSize({ size.x, size.y + kMargin, 0.2f });
    collider->setCenter({ 0, 0, -0.2f });
    button->Add<ModularInputHandler>()->SetPriority(InputHandler::PRIORITY_HUD_POPUPS);
    // Captures nothing, so the button works wherever it is attached.
    button->Add<ButtonInputHandler>()->OnInputEnd.Add([] { ShowPrivacyPolicy(); });
    return button;
}
