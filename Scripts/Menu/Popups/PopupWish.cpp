/*
 * Holds the amounts of a wish and sends them to friends as a request. A derived dialog fills
 * mAmounts, creates the buttons and reports changes through SetWish, which also colours the accept
 * button. CreateButtons has to come before SetWish, since that uses the button's material. Send
 * does nothing while all amounts are 0.
 */
#include "Scripts/Menu/Popups/PopupWish.h"

#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Social/RequestManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <algorithm>

std::map<Resource, int> PopupWish::AmountsOf(const PopupQueue::PopupSocialRequestParameters& parameters)
{
    return { { Resource::HappyStars, parameters.happyStarAmount }, { Resource::Wool, parameters.woolAmount }, { Resource::Wood, parameters.woodAmount },
        { Resource::Petal, parameters.petalAmount } };
}

// A wish travels in bytes.
int PopupWish::MaximumOf(Resource resource) { return std::min(GlobalGameObjects::ResourceManager()->ResourceMax().at(resource), 255); }

bool PopupWish::IsEmpty() const
{
    // With no entries at all this is true as well, so an unfilled wish counts as empty.
    return std::ranges::all_of(mAmounts, [](const auto& wish) { return wish.second == 0; });
}

PopupOK::Row PopupWish::CreateButtons(float width)
{
    SceneObject* row = SceneObject::Create("ButtonRoot");
    AddButton(*row, "ButtonNo", PopupConfiguration::ButtonIconCancel(), ClosePopupWithCallback(nullptr), width, -1);
    SceneObject* ok = AddButton(*row, "ButtonYes", PopupConfiguration::ButtonAccept(), [this] { Send(); }, width, 1);
    defaultInputHandler = ok->Get<InputHandler>();
    mAcceptButton = ok->Get<SpriteRenderer>();
    mAcceptButton->material()->setShader(ShaderID::Desaturate());
    return { row, kButtonHeight };
}

// Stores the amount as given, so callers have to keep it between 0 and MaximumOf.
void PopupWish::SetWish(Resource resource, int amount)
{
    mAmounts[resource] = amount;
    mAcceptButton->material()->Set(ShaderID::Saturation, IsEmpty() ? 0.f : 1.f);
}

void PopupWish::Send()
{
    if (!CanProcessInputs() || IsEmpty())
        return;
    using enum Resource;
    // Looking up with at() throws for a missing resource, so mAmounts needs all four entries, as
    // AmountsOf supplies them. The cast keeps only the low byte: 255 passes whole, 256 would
    // become 0.
    const auto amount = [this](Resource resource) { return static_cast<uint8_t>(mAmounts.at(resource)); };
    RequestManager::Send(Request(amount(HappyStars), amount(Wool), amount(Wood), amount(Petal)), PopupConfiguration::RequestIcon());
    ClosePopup();
}
