/*
 * Builds a banner from data, title and text, and hands it to the base class to slide in and out.
 * Initialize makes the parts around the object's middle, works out the two places from the screen,
 * scales the whole and starts the message last, when everything is in position. Icon and second
 * line are optional and are left out when there is nothing to show.
 */
#include "Scripts/MessageSystem/ImportantMessageTypes/ImportantMessageGems.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

const ComponentClass<ImportantMessageGems> ImportantMessageGems::registered =
    ComponentClass<ImportantMessageGems>("ImportantMessageGems").Base<ImportantMessage>();

void ImportantMessageGems::Initialize(MessageSystem& messageSystem)
{
    constexpr float kDepth = -9;
    // Stores the message system, from which CreateBackground takes its material.
    ImportantMessage::Initialize(messageSystem);
    CreateBackground({ 1.44f, 0.43125f });
    CreateIcon(0.37375f);
    CreateText({ 0.96f, 0.244375f });
    // Set after the parts are made, so that they get the layer as well.
    object()->SetLayer(LayerID::UI, true);

    const Camera& camera = *GlobalGameObjects::UICamera();
    const Vector2 screen(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
    // The banner's middle waits 0.2875 above the screen's upper edge, half the height of the tap
    // area below. At a scale of 1 the background, 0.43125 high, is then wholly out of sight.
    const Vector3 hidden = camera.ScreenToWorld({ screen.x / 2, screen.y, kDepth }) + Vector3(0, 0.2875f);
    // Four fifths up the height that the ad leaves: with a screen of 1000 pixels and an ad of 100,
    // that is 720.
    const Vector3 visible = camera.ScreenToWorld({ screen.x / 2, (screen.y - Config::GetAdHeight(true)) * 0.8f, kDepth });
    transform()->setPosition(hidden);
    AddInputComponents({ 1.6f, 0.575f });
    // Scales the object itself, so background, icon, text and tap area change together.
    transform()->setLocalScale(transform()->localScale() * Config::GetAvailableScreenHeight(true));
    StartMessage(hidden, visible, 3);
}

void ImportantMessageGems::CreateBackground(Vector2 size)
{
    constexpr float kBorder = 0.2f;
    SceneObject* root = SceneObject::Create("BackgroundRoot", object());
    Material* material = mMessageSystem->defaultStretchboxMaterial;
    StretchBox::Create(size.x, size.y, kBorder, data.backgroundBack, material)->PlaceOn(root, -size / 2);
    // The front box lies 0.05 before the back one at the same size, and it alone is tinted.
    // Beginning at minus half the size centres both on the banner.
    StretchBox::Create(size.x, size.y, kBorder, data.backgroundFront, material)
        ->PlaceOn(root, Vector3(-size / 2, -0.05f))
        ->SetColor(data.backgroundColor);
}

void ImportantMessageGems::CreateIcon(float height)
{
    if (!data.icon)
        return;
    SceneObject* icon = SceneObject::Create("Icon", object());
    icon->Add<SpriteRenderer>()->setSprite(data.icon);
    // Brings any sprite to the wanted height and keeps its proportions.
    icon->transform()->setLocalScale(Vector3::one() * (height / data.icon->size().y));
    icon->transform()->setLocalPosition({ -0.608f, 0.08625f, -0.1f });
}

void ImportantMessageGems::CreateText(Vector2 size)
{
    SceneObject* root = SceneObject::Create("TextRoot", object());
    root->transform()->setLocalPosition({ -0.312f, 0.01f, -0.15f });
    TextBox* gems = CreateLines("GemsText", title, data.gemsTextMaterial, root, { size.x, 0.4f * size.y });
    // One line alone keeps its place in the middle. With two, the first hangs from 0.122 and is at
    // most 0.098 high, and the second stands on -0.139 and is at most 0.142 high, so about 0.02
    // stays free between them.
    if (!text.empty())
    {
        gems->setAnchorY(TextBox::AnchorY::kTop);
        gems->transform()->setLocalPosition({ 0, size.y / 2 });
        TextBox* state = CreateLines("StateText", text, data.stateTextMaterial, root, { size.x, 0.58f * size.y });
        state->setAnchorY(TextBox::AnchorY::kBottom);
        state->transform()->setLocalPosition({ 0, -0.57f * size.y });
    }
    Helper::CreateTextShadow(*gems, GlobalGameObjects::PopupProvider()->materialShadow, { 0, -0.02f }, 0);
}

// As large as the space allows; long texts get two lines.
TextBox* ImportantMessageGems::CreateLines(const char* name, const std::string& line, Material* material, SceneObject* parent, Vector2 size)
{
    constexpr float kLargest = 0.098f;
    TextBox* box = Helper::CreateText(*SceneObject::Create(name, parent), material, line);
    box->setAnchorX(TextBox::AnchorX::kLeft);
    box->setAlignment(TextBox::Alignment::kLeft);
    Popup::FitTextBoxInSpace(*box, size.x, size.y, kLargest);
    return box;
}
