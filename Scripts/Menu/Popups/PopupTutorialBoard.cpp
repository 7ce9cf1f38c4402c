/*
 * Builds a blackboard with a description above it, an animated picture on it and a confirm button,
 * then fits the whole to the screen above or below the advertisement's height. Confirming and the
 * back key share one callback. OnConfirmed drops the back key's copy, closes the dialog and runs
 * the callback last.
 */
#include "Scripts/Menu/Popups/PopupTutorialBoard.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

const ComponentClass<PopupTutorialBoard> PopupTutorialBoard::registered = ComponentClass<PopupTutorialBoard>("PopupTutorialBoard").Base<PopupBlackboard>();
static const PopupClass<PopupTutorialBoard> dialog(&PopupTutorialBoard::Create);

Popup* PopupTutorialBoard::Create(const PopupQueue::PopupTutorialBoardParameters& parameters)
{
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_TUTORIAL_POPUP);
    auto* popup = SceneObject::Create("Popup_TutorialBoard")->Add<PopupTutorialBoard>();
    popup->backbuttonCallback = parameters.CallbackConfirm;
    popup->CreateDescription(parameters.Description);
    // The board has to exist before the picture, which is attached to mBoard.
    popup->CreateBoard(-0.225f);
    Play(*popup->CreatePicture(popup->mBoard, 0.025f), parameters.AnimationName);
    popup->CreateConfirmButton(-0.75f, InputHandler::PRIORITY_HUD_POPUPS, [popup, confirm = parameters.CallbackConfirm] { popup->OnConfirmed(confirm); });

    // The height that the advertisement takes is subtracted first. With 1000 pixels and an
    // advertisement of 100, the dialog stands at 0.55 * 900 = 495.
    const Vector2 screen = { static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()) - Config::GetAdHeight(true) };
    popup->transform()->setPosition(GlobalGameObjects::UICamera()->ScreenToWorld({ screen.x * 0.5f, screen.y * 0.55f, -3 }));
    popup->transform()->setLocalScale(Vector3::one() * Config::GetAvailableScreenHeight(true));
    // Set last, so that the parts created above are there to receive the layer.
    popup->object()->SetLayer(LayerID::UI, true);
    return popup;
}

void PopupTutorialBoard::CreateDescription(const std::string& key)
{
    SceneObject* carrier = SceneObject::Create("DescriptionCarrier", object());
    ShowDescription(*SceneObject::Create("Description", carrier)->Add<TextBox>(), *CreateStrip(carrier), key, 0.545f, 0.445f);
}

// The reference leads into the lambda that the button holds. That is why the callback is copied
// before ClosePopup and called from the copy.
void PopupTutorialBoard::OnConfirmed(const Action& callback)
{
    if (!CanProcessInputs())
        return;
    const Action confirm = callback;                    // the button may go
    backbuttonCallback = nullptr;                       // it is the same
    ClosePopup();
    if (confirm)
        confirm();
}

void PopupTutorialBoard::ClosePopup()
{
    RemovePopup(object());
    // The exchange empties the member before the call, so closing again from within the callback
    // doesn't run it twice.
    if (const Action cancel = std::exchange(mCancelCallback, nullptr))
        cancel();
}
