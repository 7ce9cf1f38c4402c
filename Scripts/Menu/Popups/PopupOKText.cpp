/*
 * Builds a dialog with a headline, a longer text and one button in the middle. The caller chooses
 * the width, the height of the text and its alignment. The text is fitted first, since its place
 * depends on the width it ends up with, and then the rows go to Arrange.
 */
#include "Scripts/Menu/Popups/PopupOKText.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"

const ComponentClass<PopupOKText> PopupOKText::registered = ComponentClass<PopupOKText>("PopupOKText").Base<PopupOK>();
static const PopupClass<PopupOKText> dialog(&PopupOKText::Create);

Popup* PopupOKText::Create(const PopupQueue::PopupOKTextParameters& parameters)
{
    auto* popup = NewDialog<PopupOKText>();
    // The back button gets the same callback as the button, so leaving that way counts as
    // confirming.
    popup->backbuttonCallback = parameters.CallbackConfirm;

    const float width = parameters.size.x;
    TextBox* text = CreateDescription(parameters.Text);
    text->setAlignment(parameters.align);
    text->setAnchorX(parameters.anchorHorizontal);
    FitTextBoxInSpace(*text, 0.8f * width, parameters.TextBoxHeight, 0.85f * FONT_SIZE_HEADLINE);     // never larger than the headline
    // A left anchor puts the text's left edge on the origin. Half its width to the left centres it
    // again: a text of 1.5 moves to -0.75.
    if (parameters.anchorHorizontal == TextBox::AnchorX::kLeft)
        text->transform()->setLocalPosition({ -text->renderedWidth() / 2, 0 });

    SceneObject* buttons = SceneObject::Create("ButtonRoot");
    SceneObject* yes = popup->AddButton(*buttons, "ButtonYes", PopupConfiguration::ButtonAccept(),
        popup->ClosePopupWithCallback(parameters.CallbackConfirm), width, 0);
    popup->defaultInputHandler = yes->Get<InputHandler>();
    // The carrier is the row, so the shift above survives. The row keeps the full height asked
    // for, even if the text is shorter.
    popup->Arrange(width, { GetHeadline(parameters.Title), { text->object()->parent(), parameters.TextBoxHeight }, { buttons, kButtonHeight } });
    return popup;
}
