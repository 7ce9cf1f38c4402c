/*
 * Shows a price question with a description between headline and buttons, on a dialog a quarter
 * wider than the default. The same width goes to the description, the buttons and Arrange, so the
 * rows agree.
 */
#include "Scripts/Menu/Popups/PopupYesNoPriceText.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupClass.h"

const ComponentClass<PopupYesNoPriceText> PopupYesNoPriceText::registered =
    ComponentClass<PopupYesNoPriceText>("PopupYesNoPriceText").Base<PopupYesNoPrice>();
static const PopupClass<PopupYesNoPriceText> dialog(&PopupYesNoPriceText::Create);

Popup* PopupYesNoPriceText::Create(const PopupQueue::PopupYesNoPriceTextParameters& parameters)
{
    constexpr float kWidth = 1.25f * DEFAULT_SIZE.x;
    auto* popup = NewDialog<PopupYesNoPriceText>();
    popup->Arrange(kWidth, { GetHeadline(parameters.Title), CreateDescription(kWidth, parameters.Text), popup->GetButtons(kWidth, parameters) });
    return popup;
}

PopupOK::Row PopupYesNoPriceText::CreateDescription(float width, const std::string& key)
{
    // The class name is needed, because the CreateDescription declared here hides the inherited
    // one.
    TextBox* text = PopupYesNoPrice::CreateDescription(kzutil::Language::Get(key));
    FitTextBoxInSpace(*text, 0.85f * width, 0.23f, 0.1f);
    // Read after the fit, so the row gets the final height.
    return { text->object()->parent(), text->renderedHeight() };
}
