/*
 * Builds the panel in which the player chooses how much of each resource to wish for, with one
 * slider row per resource. Sliders run from 0 to 1, and AmountChanged turns that share into a
 * whole amount, hands it to SetWish and shows it. Amounts set by code take the same way through
 * the slider, so picture, number and wish agree.
 */
#include "Scripts/Social/RequestPanel.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Social/ResourcePackage.h"
#include "Scripts/World/CustomMeshGeneration/Slider.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

#include <algorithm>
#include <cmath>

using Look = PopupConfiguration;

const ComponentClass<RequestPanel> RequestPanel::registered = ComponentClass<RequestPanel>("RequestPanel").Base<PopupOK>();
// Hands over Create when the program starts; nothing in this code calls it by name.
static const PopupClass<RequestPanel> dialog(&RequestPanel::Create);

Popup* RequestPanel::Create(const PopupQueue::PopupSocialRequestParameters& parameters)
{
    auto* panel = NewDialog<RequestPanel>();
    std::vector<Row> rows = { GetHeadline("T_GIFTS_ASK_HEADLINE") };
    for (const Resource resource : Request::kResources)
        rows.push_back(panel->CreateSlider(resource));
    rows.push_back(panel->CreateButtons(DEFAULT_SIZE.x));
    panel->Arrange(DEFAULT_SIZE.x, rows);
    // Has to wait until the rows exist, since SetAmount works through the sliders that
    // CreateSlider makes.
    for (const auto& [resource, amount] : AmountsOf(parameters))
        panel->SetAmount(resource, amount);
    return panel;
}

// The resource's picture, the slider, and the amount at its end.
PopupOK::Row RequestPanel::CreateSlider(Resource resource)
{
    constexpr float kHeight = 0.16f;
    constexpr Vector2 kTrack = { 1.05f, 0.06f };
    SceneObject* row = SceneObject::Create(NameOf(resource));
    Wish& wish = mWishes[resource];
    const ResourceDisplay::ResourceGraphics& look = GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(resource);

    SceneObject* place = SceneObject::Create("icon", row);
    place->transform()->setLocalPosition({ -0.72f, 0, -0.05f });
    auto* icon = place->Add<SpriteRenderer>();
    icon->setSprite(look.IconWithshadow);
    // Scales the picture evenly to the row's height: one that is 0.64 high gets 0.16 / 0.64 =
    // 0.25.
    place->transform()->setLocalScale(Vector3::one() * (kHeight / icon->bounds().size().y));

    wish.slider = SceneObject::Create("Slider", row)->Add<Slider>();
    const Slider::Look track = {
        .backgroundSprite = Look::SettingsProgressbarBackground(), .backColor = { 0.82f, 0.74f, 0.6f },
        .foregroundSprite = Look::SettingsProgressbarBackground(), .frontColor = look.backgroundColor,
        .thumbSprite = Look::SettingsProgressbarThumb(),
    };
    // The callback ignores the value it is given, as AmountChanged reads the slider itself.
    wish.slider->Init({ -0.58f, -kTrack.y / 2, -0.05f }, kTrack, InputHandler::PRIORITY_HUD_POPUPS, 0.05f, track, 0.15f, 0, 1, 0,
        Look::SettingsProgressbarMaterial(), [this, resource](float) { AmountChanged(resource); });

    SceneObject* number = SceneObject::Create("amount", row);
    number->transform()->setLocalPosition({ 0.68f, 0, -0.05f });
    wish.text = Helper::CreateText(*number, GlobalGameObjects::PopupProvider()->materialChallengeReward, "255");
    // Fitted while it holds a three-digit sample, so the size suits numbers of that length; the
    // real amount replaces it later.
    FitTextBoxInSpace(*wish.text, 0.24f, 0.12f, FONT_SIZE_RESOURCES);
    return { row, kHeight };
}

// ---------------------------------------------------------------- What the player does

void RequestPanel::SetAmount(Resource resource, int amount)
{
    // At least 1, so that a maximum of zero doesn't divide by zero. An amount of 5 out of 20 puts
    // the slider at 0.25.
    const float most = static_cast<float>(std::max(MaximumOf(resource), 1));
    mWishes[resource].slider->SetValue(static_cast<float>(amount) / most);          // which tells the new amount
}

void RequestPanel::AmountChanged(Resource resource)
{
    const Wish& wish = mWishes[resource];
    // Rounds to the nearest whole: at 0.37 of a maximum of 20 the share is 7.4 and the wish 7.
    // Cutting off instead could turn a 5 set by SetAmount into a 4 through float error.
    const int amount = static_cast<int>(std::lround(wish.slider->GetValue() * static_cast<float>(MaximumOf(resource))));
    SetWish(resource, amount);
    wish.text->setText(std::to_string(amount));
}
