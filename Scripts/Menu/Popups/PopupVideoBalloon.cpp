/*
 * Offers a video with a title, a text and two buttons, of which only the no button closes the
 * dialog by itself. The yes button calls its callback and leaves the dialog open. EnableSpinner
 * then blocks that button and shows or hides the spinner that Update turns. GetButtons must have
 * run before, as it creates the spinner. The latest dialog is kept in mBalloonPopup, where other
 * code can reach it.
 */
#include "Scripts/Menu/Popups/PopupVideoBalloon.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"

const ComponentClass<PopupVideoBalloon> PopupVideoBalloon::registered = ComponentClass<PopupVideoBalloon>("PopupVideoBalloon").Base<PopupYesNoText>();
static const PopupClass<PopupVideoBalloon> dialog(&PopupVideoBalloon::Create);

Ref<PopupVideoBalloon> PopupVideoBalloon::mBalloonPopup;

Popup* PopupVideoBalloon::Create(const PopupQueue::PopupVideoBalloonParameters& parameters)
{
    auto* popup = NewDialog<PopupVideoBalloon>();
    // Not for every end: after the video the dialog closes, too.
    popup->backbuttonCallback = parameters.CallbackCancel;
    TextBox* text = CreateDescription(parameters.Text);
    // Fitted before Arrange reads renderedHeight, so the row is as high as the text that is
    // finally shown.
    FitTextBoxInSpace(*text, 0.8f * DEFAULT_SIZE.x, 0.25f, 0.1f);
    popup->Arrange(DEFAULT_SIZE.x, { GetHeadline(parameters.Title), { text->object()->parent(), text->renderedHeight() }, popup->GetButtons(parameters) });
    mBalloonPopup = popup;
    return popup;
}

PopupOK::Row PopupVideoBalloon::GetButtons(const PopupQueue::PopupVideoBalloonParameters& parameters)
{
    SceneObject* row = SceneObject::Create("ButtonRoot");
    AddButton(*row, "ButtonNo", PopupConfiguration::ButtonIconCancel(), ClosePopupWithCallback(parameters.CallbackCancel), DEFAULT_SIZE.x, -1);
    // Doesn't close the dialog, and may run again on another press until EnableSpinner switches
    // the button off.
    const Action watch = [this, confirm = parameters.CallbackConfirm] {
        if (CanProcessInputs() && confirm)
            confirm();
    };
    SceneObject* yes = AddButton(*row, "ButtonYes", PopupConfiguration::ButtonAccept(), watch, DEFAULT_SIZE.x, 1);
    defaultInputHandler = yes->Get<InputHandler>();
    // Made a child of the yes button, because EnableSpinner finds the button as the spinner's
    // parent.
    mSpinner = SceneObject::Create("Spinner", yes);
    CreateSpinner(parameters.Spinner);
    return { row, kButtonHeight };
}

// The outer object carries the place and scale, the inner one turns. With a button sprite 1.2 high
// and a spinner sprite 0.6 high the scale is 2. Without a sprite there is nothing to measure, and
// the scale is left alone.
void PopupVideoBalloon::CreateSpinner(Sprite* sprite)
{
    mSpinner->transform()->setLocalPosition({ 0, 0, -0.5f });
    SceneObject* picture = SceneObject::Create("Rotation", mSpinner);
    picture->Add<SpriteRenderer>()->setSprite(sprite);
    if (sprite)                                         // as large as the button
        mSpinner->transform()->setLocalScale(Vector3::one() * (PopupConfiguration::ButtonAccept()->size().y / sprite->size().y));
    mSpinner->setActive(false);
}

void PopupVideoBalloon::EnableSpinner(bool enable)
{
    SceneObject* yes = mSpinner->parent();
    // The collider and the handler are both switched off, and nothing here switches them on again.
    yes->Get<BoxCollider>()->setEnabled(false);
    yes->Get<ModularInputHandler>()->setEnabled(false);
    mSpinner->setActive(enable);
}

void PopupVideoBalloon::Update()
{
    constexpr float kDegreesPerSecond = -150;
    // The step grows with the real time passed, so the speed doesn't hang on the frame rate: 1/60
    // second gives 2.5 degrees, a full turn takes 2.4 seconds.
    if (mSpinner && mSpinner->active())
        mSpinner->FindNamed("Rotation")->transform()->Rotate(Vector3::forward(), kDegreesPerSecond * RealTimesystem::RealDeltaTime());
}
