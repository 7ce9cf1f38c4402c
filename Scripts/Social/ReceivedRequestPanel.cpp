/*
 * Shows a request from a friend, which is either a wish for resources or a gift of them, and takes
 * the player's answer. Create makes the title, the amounts and the buttons, then SetRequest fills
 * them and Arrange lays out the rows. SetRequest must come after the parts, since it writes into
 * their texts and the accept button. Answer calls the chosen handler and closes the panel.
 * CanAccept sets the colour of the accept button and also guards the accept handler.
 */
#include "Scripts/Social/ReceivedRequestPanel.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <algorithm>
#include <utility>

using Look = PopupConfiguration;

const ComponentClass<ReceivedRequestPanel> ReceivedRequestPanel::registered = ComponentClass<ReceivedRequestPanel>("ReceivedRequestPanel").Base<PopupOK>();
static const PopupClass<ReceivedRequestPanel> dialog(&ReceivedRequestPanel::Create);

static constexpr float kTitleHeight = 0.2f;
static constexpr float kColumn = 0.4f;

Popup* ReceivedRequestPanel::Create(const ReceivedRequestPanelParameters& parameters)
{
    auto* panel = NewDialog<ReceivedRequestPanel>();
    // A braced list is evaluated from left to right, so the parts are made in this order.
    const std::vector<Row> rows = { panel->CreateTitle(), panel->CreateAmounts(), panel->CreateButtons() };
    panel->SetRequest(parameters.request, parameters.acceptHandler, parameters.dismissHandler, parameters.laterHandler, parameters.isWish);
    panel->Arrange(DEFAULT_SIZE.x, rows);
    // Going back means later, not no: the No button calls Dismiss instead.
    panel->backbuttonCallback = [panel] { panel->Later(); };
    return panel;
}

// ---------------------------------------------------------------- Its parts

PopupOK::Row ReceivedRequestPanel::CreateTitle()
{
    // Empty for now, as the text depends on the request; SetRequest puts it in and fits it.
    titleText = CreateDescription("");
    return { titleText->object()->parent(), kTitleHeight };
}

// A picture for each resource, and how much of it below.
PopupOK::Row ReceivedRequestPanel::CreateAmounts()
{
    constexpr float kHeight = 0.34f;
    constexpr float kIcon = 0.18f;
    SceneObject* row = SceneObject::Create("Amounts");
    const float width = DEFAULT_SIZE.x - 0.16f;
    StretchBox::Create(width, kHeight, 0.25f, Look::ChallengeRewardBackground(), Look::PopupBackgroundMaterial())->PlaceOn(row, { -width / 2, -kHeight / 2 });
    // The first column is at -0.6 and each next one 0.4 further, so four resources stand at -0.6,
    // -0.2, 0.2 and 0.6, evenly around the middle. Another number of them needs another start.
    float x = -1.5f * kColumn;
    for (const Resource resource : Request::kResources)
    {
        SceneObject* place = SceneObject::Create("icon", row);
        place->transform()->setLocalPosition({ x, 0.07f, -0.05f });
        auto* icon = place->Add<SpriteRenderer>();
        icon->setSprite(GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(resource).IconWithshadow);
        // Divides by the sprite's own height, so pictures of different sizes all come out 0.18
        // high: one of 0.36 is scaled by 0.5. The sprite must be set before its bounds are read.
        place->transform()->setLocalScale(Vector3::one() * (kIcon / icon->bounds().size().y));
        SceneObject* number = SceneObject::Create("amount", row);
        number->transform()->setLocalPosition({ x, -0.09f, -0.05f });
        // The text is fitted with three digits in it. SetRequest later swaps in the real amount
        // without fitting again, so a longer number may need more room.
        amountTexts[resource] = Helper::CreateText(*number, GlobalGameObjects::PopupProvider()->materialChallengeReward, "255");
        FitTextBoxInSpace(*amountTexts[resource], 0.8f * kColumn, 0.12f, FONT_SIZE_RESOURCES);
        x += kColumn;
    }
    return { row, kHeight };
}

PopupOK::Row ReceivedRequestPanel::CreateButtons()
{
    SceneObject* row = SceneObject::Create("ButtonRoot");
    AddButton(*row, "ButtonNo", Look::ButtonIconCancel(), [this] { Dismiss(); }, DEFAULT_SIZE.x, -1);
    acceptButton = AddButton(*row, "ButtonYes", Look::ButtonAccept(), [this] { Accept(); }, DEFAULT_SIZE.x, 1);
    // Only the shader is chosen here; its saturation is set in SetRequest, when the request is
    // known.
    acceptButton->Get<SpriteRenderer>()->material()->setShader(ShaderID::Desaturate());
    defaultInputHandler = acceptButton->Get<InputHandler>();
    return { row, kButtonHeight };
}

// ---------------------------------------------------------------- What it asks

void ReceivedRequestPanel::SetRequest(const Request& request, Action acceptHandler, Action dismissHandler, Action laterHandler, bool isWish)
{
    // The request and its kind are stored first, because CanAccept reads both at the end of this
    // method.
    mRequest = request;
    mIsWish = isWish;
    mAcceptHandler = std::move(acceptHandler);
    mDismissHandler = std::move(dismissHandler);
    mLaterHandler = std::move(laterHandler);
    titleText->setText(isWish ? "A friend needs resources" : "A friends sends you resources");
    FitTextBoxInSpace(*titleText, DEFAULT_SIZE.x - 0.2f, kTitleHeight, FONT_SIZE_HEADLINE);
    for (const auto& [resource, text] : amountTexts)
        text->setText(std::to_string(request.GetAmount(resource)));
    // Full colour if the player can accept, grey if not. It is set just once, while Answer asks
    // CanAccept again, as the stock may have changed by then.
    acceptButton->Get<SpriteRenderer>()->material()->Set(ShaderID::Saturation, CanAccept() ? 1.f : 0.f);
}

bool ReceivedRequestPanel::CanAccept() const
{
    const ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    // A gift can always be accepted. A wish needs each resource in full: if 5 and 3 are asked for
    // and 5 and 2 are there, the answer is no.
    return !mIsWish || std::ranges::all_of(Request::kResources, [&](Resource resource) { return purse.HasResource(resource, mRequest.GetAmount(resource)); });
}

void ReceivedRequestPanel::Answer(const Action& handler)
{
    // The handler is recognised by its address, so the member mAcceptHandler itself has to be
    // passed; with a copy of it CanAccept wouldn't be asked.
    if (!CanProcessInputs() || (&handler == &mAcceptHandler && !CanAccept()))
        return;
    // Cleared before the handler runs, so that the back button can't give a second answer while
    // the panel closes.
    backbuttonCallback = nullptr;
    // A handler may be empty; the panel closes all the same.
    if (handler)
        handler();
    ClosePopup();
}
