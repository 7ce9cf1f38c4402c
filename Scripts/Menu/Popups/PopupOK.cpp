/*
 * Builds the simplest dialog, a headline and one button, and holds the tools that the dialogs
 * derived from it share. They make rows centred on their own origin, and Arrange stacks them,
 * draws the background to fit, then scales and places the whole. Buttons get their action from
 * ClosePopupWithCallback, which ties an answer to closing the dialog.
 */
#include "Scripts/Menu/Popups/PopupOK.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

const ComponentClass<PopupOK> PopupOK::registered = ComponentClass<PopupOK>("PopupOK").Base<Popup>();
static const PopupClass<PopupOK> dialog(&PopupOK::Create);

Popup* PopupOK::Create(const PopupQueue::PopupOKParameters& parameters)
{
    auto* popup = NewDialog<PopupOK>();
    SceneObject* buttons = SceneObject::Create("ButtonRoot");
    // Side 1 puts the button at the right end of the row.
    SceneObject* yes = popup->AddButton(*buttons, "ButtonYes", PopupConfiguration::ButtonAccept(),
        popup->ClosePopupWithCallback(parameters.CallbackConfirm), DEFAULT_SIZE.x, 1);
    popup->defaultInputHandler = yes->Get<InputHandler>();
    popup->Arrange(DEFAULT_SIZE.x, { GetHeadline(parameters.Title), { buttons, kButtonHeight } });
    return popup;
}

PopupOK::Row PopupOK::GetHeadline(const std::string& title)
{
    float height = 0;
    // CreateHeadline also writes the height, so the row can be put together only after it.
    SceneObject* headline = CreateHeadline(DEFAULT_SIZE, title, height);
    return { headline, height };
}

TextBox* PopupOK::CreateDescription(const std::string& text)
{
    // Two objects, because Arrange sets the place of the row. The text inside the carrier can
    // still be shifted on its own.
    SceneObject* object = SceneObject::Create("text", SceneObject::Create("textCarrier"));
    return Helper::CreateText(*object, GlobalGameObjects::PopupProvider()->materialChallengeDescription, text);
}

SceneObject* PopupOK::AddButton(SceneObject& row, const char* name, Sprite* icon, Action callback, float width, float side)
{
    constexpr float kMargin = 0.125f;
    SceneObject* button = BasicButton::CreateButton(name, icon, std::move(callback), &row, InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
    // Measured at its original size and scaled to kButtonHeight; the width is then read again, as
    // it has changed too.
    const float scale = kButtonHeight / button->Get<SpriteRenderer>()->bounds().size().y;
    button->transform()->setLocalScale(Vector3::one() * scale);
    const float buttonWidth = button->Get<SpriteRenderer>()->bounds().size().x;
    // -1 is the left end, 0 the middle, 1 the right end. In a width of 2 a button of 0.25 sits at
    // 0.75 and keeps 0.125 to the edge.
    button->transform()->setLocalPosition({ side * (width / 2 - buttonWidth / 2 - kMargin), 0, -1 });
    return button;
}

void PopupOK::Arrange(float width, const std::vector<Row>& rows)
{
    constexpr float kGap = 0.06f;
    constexpr float kBorder = 0.4f;
    // One gap above the first row, one between rows, two below the last. Rows of 0.2 and 0.25 give
    // 0.69, with their middles at 0.185 and -0.1.
    float height = 2 * kGap;
    for (const Row& row : rows)
        height += row.height + kGap;

    float top = height / 2 - kGap;
    for (const Row& row : rows)
    {
        row.object->SetParent(object(), Keep::Local);
        row.object->transform()->setLocalPosition({ 0, top - row.height / 2, -1 });
        top -= row.height + kGap;
    }
    CreateBackground({ width, height }, kBorder)->PlaceOn(object(), { -width / 2, -height / 2 });

    // Scaled only now, so the rows above are laid out in plain dialog units whatever the screen.
    transform()->setLocalScale(Vector3::one() * (ScreenData::densityScale() * Config::GetAvailableScreenHeight(true)));
    PlaceInMidOfScreen(*object(), true);
    // Comes last, when rows and background are attached, so that they get the layer too.
    object()->SetLayer(LayerID::UI, true);
}

Popup::Action PopupOK::ClosePopupWithCallback(Action callback)
{
    // The action holds the dialog's address and must not outlive it.
    return [this, callback = std::move(callback)] {
        if (!CanProcessInputs())
            return;
        // The player has answered, so a ClosePopup that runs the cancel callback finds none.
        mCancelCallback = nullptr;
        if (callback)
            callback();
        ClosePopup();
    };
}
