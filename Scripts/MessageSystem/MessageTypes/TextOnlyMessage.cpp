/*
 * Puts a text on a banner and fits it to the space there. Initialize makes the background, lets
 * CreateContent fill it and then scales the whole, so subclasses change what is shown by
 * overriding CreateContent and can use CreateText for their text.
 */
#include "Scripts/MessageSystem/MessageTypes/TextOnlyMessage.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

const ComponentClass<TextOnlyMessage> TextOnlyMessage::registered = ComponentClass<TextOnlyMessage>("TextOnlyMessage").Base<IMessageType>();

void TextOnlyMessage::Initialize()
{
    const StretchBox* background = CreateBackground();
    CreateContent({ background->width(), background->height() });
    // After CreateContent, so that the layer reaches its parts as well.
    object()->SetLayer(LayerID::UI, true);
    transform()->setLocalScale(transform()->localScale() * Config::GetAvailableScreenHeight(true));
    InitializeRenderer();
    AddInputComponents();
    StartRoutine(InitialCoroutine());
}

// A tenth of the banner is left free in both directions as a margin.
void TextOnlyMessage::CreateContent(Vector2 banner) { CreateText({}, banner * 0.9f, object()); }

TextBox* TextOnlyMessage::CreateText(Vector2 position, Vector2 space, SceneObject* parent)
{
    SceneObject* text = SceneObject::Create("Text", parent);
    text->transform()->setLocalPosition(Vector3(position, -0.01f));
    TextBox* box = Helper::CreateText(*text, GlobalGameObjects::MessageSystem()->textMaterial, MessageText);
    Popup::FitTextBoxInSpace(*box, space.x, space.y, 0.1f);
    return box;
}

void TextOnlyMessage::SetPaused(bool paused)
{
    mPaused = paused;
    // The children are switched and not the object itself, so what a subclass hangs below it
    // disappears with the rest.
    for (int i = 0; i < transform()->childCount(); ++i)
        transform()->Child(i)->object()->setActive(!paused);
}
