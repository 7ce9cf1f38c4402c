/*
 * Lets the player set an amount for each of several resources, within zero and a maximum. Create
 * takes over the amounts from the parameters, then builds one picker per resource and arranges
 * headline, pickers and buttons. A press on an arrow goes to Change, which checks the limits,
 * stores the new amount through SetWish and has UpdatePicker show it. The amounts live in
 * mAmounts, and mPickers holds just the parts on the screen that display them.
 */
#include "Scripts/Menu/Popups/PopupSocialRequest.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Social/ResourcePackage.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

using Look = PopupConfiguration;

const ComponentClass<PopupSocialRequest> PopupSocialRequest::registered = ComponentClass<PopupSocialRequest>("PopupSocialRequest").Base<PopupOK>();
static const PopupClass<PopupSocialRequest> dialog(&PopupSocialRequest::Create);

static constexpr float kPickerHeight = 0.5f;
static constexpr float kColumn = 0.48f;

Popup* PopupSocialRequest::Create(const PopupQueue::PopupSocialRequestParameters& parameters)
{
    // Four columns of 0.48 and a margin of 0.3 make 2.22.
    constexpr float kWidth = 4 * kColumn + 0.3f;
    auto* popup = NewDialog<PopupSocialRequest>();
    const Row buttons = popup->CreateButtons(kWidth);
    // Has to come before CreatePickers, since each picker shows its stored amount as soon as it is
    // built.
    for (const auto& [resource, amount] : AmountsOf(parameters))
        popup->SetWish(resource, amount);
    popup->Arrange(kWidth, { GetHeadline("T_GIFTS_ASK_HEADLINE"), popup->CreatePickers(), buttons });
    return popup;
}

// ---------------------------------------------------------------- Its parts

PopupOK::Row PopupSocialRequest::CreatePickers()
{
    SceneObject* row = SceneObject::Create("Pickers");
    // Centres four columns around zero, at -0.72, -0.24, 0.24 and 0.72. With another number of
    // resources the row would stand off centre, and kWidth would have to change as well.
    float x = -1.5f * kColumn;
    for (const Resource resource : Request::kResources)
    {
        CreateResourcePicker(*row, resource, x);
        x += kColumn;
    }
    return { row, kPickerHeight };
}

// Its picture and the amount, and below them less and more.
void PopupSocialRequest::CreateResourcePicker(SceneObject& row, Resource resource, float x)
{
    constexpr Vector2 kBar = { kColumn - 0.04f, 0.24f };
    constexpr float kButton = 0.18f;
    const ResourceDisplay::ResourceGraphics& look = GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(resource);
    // Creates the entry in the map. The reference stays valid while further pickers are added,
    // because a std::map does not move its elements.
    Picker& picker = mPickers[resource];
    SceneObject* root = SceneObject::Create(NameOf(resource), &row);
    root->transform()->setLocalPosition({ x, 0 });
    // The bar fills the upper part of the row, from 0.01 to 0.25 around the row's middle, and
    // leaves the lower part to the two arrows.
    StretchBox* bar = StretchBox::Create(kBar.x, kBar.y, 0.2f, Look::SettingsSliderBackground(), Look::PopupBackgroundMaterial(), true)
                          ->PlaceOn(root, { -kBar.x / 2, kPickerHeight / 2 - kBar.y });
    bar->SetColor(look.backgroundColor);
    bar->AddIcon(look.IconWithshadow, { 0.13f, kBar.y / 2, -0.05f }, 0.18f);

    SceneObject* amount = SceneObject::Create("Amount", root);
    amount->transform()->setLocalPosition({ 0.09f, kPickerHeight / 2 - kBar.y / 2, -0.1f });
    // The text is fitted with a sample of three digits. UpdatePicker replaces it with the real
    // amount at the end of this method.
    picker.text = Helper::CreateText(*amount, GlobalGameObjects::PopupProvider()->materialChallengeReward, "100");
    FitTextBoxInSpace(*picker.text, 0.2f, 0.8f * kBar.y, FONT_SIZE_RESOURCES);

    // This lambda may capture by reference, as it is used only within this method. The inner one
    // outlives the method as the button's action, so it copies the resource and the step.
    const auto addButton = [&](const char* name, Sprite* sprite, int by, float side) {
        const auto change = [this, resource, by] { Change(resource, by); };
        SceneObject* button = BasicButton::CreateButton(name, sprite, change, root, InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
        // Brings a sprite of any size to the height of the button: one that is 0.36 high is scaled
        // by 0.5.
        button->transform()->setLocalScale(Vector3::one() * (kButton / sprite->size().y));
        button->transform()->setLocalPosition({ side * 0.12f, kButton / 2 - kPickerHeight / 2, -0.1f });
        auto* renderer = button->Get<SpriteRenderer>();
        // UpdatePicker greys an arrow through this shader's saturation, so the shader must be set
        // before the first update.
        renderer->material()->setShader(ShaderID::Desaturate());
        return renderer;
    };
    picker.decrease = addButton("decrease", Look::BoardArrowLeft(), -1, -1);
    picker.increase = addButton("increase", Look::BoardArrowRight(), 1, 1);
    UpdatePicker(resource);
}

// ---------------------------------------------------------------- What the player does

void PopupSocialRequest::Change(Resource resource, int by)
{
    const int amount = mAmounts[resource];
    // The limit depends on the direction: less stops at 0, more stops at the maximum. A greyed
    // arrow can still be pressed, since greying changes just its colour, so the press is turned
    // away here.
    if (!CanProcessInputs() || (by < 0 ? amount <= 0 : amount >= MaximumOf(resource)))
        return;
    SetWish(resource, amount + by);
    UpdatePicker(resource);
}

// Needs a picker that CreateResourcePicker has filled, as its parts are used without a check. With
// a maximum of 5, an amount of 0 greys the left arrow, 5 greys the right one, and 1 to 4 leave
// both coloured.
void PopupSocialRequest::UpdatePicker(Resource resource)
{
    const Picker& picker = mPickers[resource];
    const int amount = mAmounts[resource];
    const auto enable = [](SpriteRenderer& button, bool isEnabled) { button.material()->Set(ShaderID::Saturation, isEnabled ? 1.f : 0.f); };
    picker.text->setText(std::to_string(amount));
    enable(*picker.decrease, amount > 0);
    enable(*picker.increase, amount < MaximumOf(resource));
}
