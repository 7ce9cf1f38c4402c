/*
 * Builds the dialog that lists the missing resources and offers to buy them. Create collects the
 * rows from top to bottom and hands them to Arrange; if gifts are switched on, a button for asking
 * friends is put among them. That button turns the same list of missing resources into a request,
 * which it shows before it closes this dialog.
 */
#include "Scripts/Menu/Popups/PopupMissingResources.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Social/RequestManager.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

const ComponentClass<PopupMissingResources> PopupMissingResources::registered =
    ComponentClass<PopupMissingResources>("PopupMissingResources").Base<PopupYesNoPriceText>();
static const PopupClass<PopupMissingResources> dialog(&PopupMissingResources::Create);

Popup* PopupMissingResources::Create(const PopupQueue::PopupMissingResourcesParameters& parameters)
{
    auto* popup = NewDialog<PopupMissingResources>();
    std::vector<Row> rows = { GetHeadline(parameters.Title), CreateMissingResourcesBox(parameters.MissingResources),
        CreateDescription(DEFAULT_SIZE.x, parameters.Text), popup->GetButtons(DEFAULT_SIZE.x, parameters) };
    // Goes in before the last row, so the order becomes headline, resources, text, friends,
    // buttons.
    if (RequestManager::GOOGLE_GIFTS())
        rows.insert(rows.end() - 1, popup->CreateFriendsButton(parameters.MissingResources));
    popup->Arrange(DEFAULT_SIZE.x, rows);
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_NOT_ENOUGH_RESOURCES_POPUP);
    return popup;
}

PopupOK::Row PopupMissingResources::CreateFriendsButton(const std::vector<CurrencyPrices>& missingResources)
{
    constexpr Vector2 kSize = { 0.8f, 0.17f };
    // Shared, because the button's callback keeps the request after this method has returned and
    // passes it on when pressed.
    auto wish = std::make_shared<PopupQueue::PopupSocialRequestParameters>();
    for (const auto& [resource, amount] : missingResources)
    {
        // The request holds bytes, so larger amounts are capped: 300 becomes 255, where a bare
        // cast would make it 44.
        const auto bytes = static_cast<uint8_t>(std::min(amount, 255));
        // Only these four resources can be asked for. Others in the list leave the request as it
        // is.
        if (resource == Resource::HappyStars)
            wish->happyStarAmount = bytes;
        if (resource == Resource::Wool)
            wish->woolAmount = bytes;
        if (resource == Resource::Wood)
            wish->woodAmount = bytes;
        if (resource == Resource::Petal)
            wish->petalAmount = bytes;
    }
    wish->ResourceDisplayVisibility = PopupQueue::Visibility::kShow;
    wish->AddBackgroundPlane = true;
    // The callback uses the dialog itself, so it may only be called while the dialog exists. Its
    // button sits in a row that Arrange makes a child of the dialog.
    const auto ask = [this, wish] {
        // A press is ignored while the dialog takes no input, so a second one during closing sends
        // no second request.
        if (!CanProcessInputs())
            return;
        RequestManager::ShowResourcePopup(wish);
        ClosePopup();
    };
    SceneObject* row = SceneObject::Create("AskFriends");
    BasicButton::CreateTextButton(kzutil::Language::Get("T_ASK_FRIEND"), PopupConfiguration::CloudStorageButtonTextMaterial(), PopupConfiguration::SettingsProgressbarThumb(),
        PopupConfiguration::PopupBackgroundMaterial(), kSize, ask, row, InputHandler::PRIORITY_HUD_POPUPS, true);
    return { row, kSize.y };
}

PopupOK::Row PopupMissingResources::CreateMissingResourcesBox(const std::vector<CurrencyPrices>& missingResources)
{
    constexpr float kColumn = 0.4f;
    constexpr float kHeight = 0.15f;
    constexpr float kGap = 0.02f;
    // A float, so that the sums below work in halves and an empty list can't wrap around at
    // "columns - 1".
    const auto columns = static_cast<float>(missingResources.size());
    // Never narrower than two columns: one resource or two give 0.9, three give 1.3, four give
    // 1.7.
    const float width = kColumn * std::max(columns, 2.f) + 0.1f;
    SceneObject* root = SceneObject::Create("MissingResources");
    StretchBox::Create(width, kHeight, 0.25f, PopupConfiguration::ChallengeRewardBackground(), PopupConfiguration::PopupBackgroundMaterial())
        ->PlaceOn(root, { -width / 2, -kHeight / 2 });

    // The middle of the first column, chosen so that the columns lie evenly around 0: three of
    // them are at -0.4, 0 and 0.4.
    float middle = -kColumn * (columns - 1) / 2;
    for (const CurrencyPrices& missing : missingResources)
    {
        auto* icon = SceneObject::Create("ResourceRoot_" + NameOf(missing.resource), root)->Add<SpriteRenderer>();
        icon->setSprite(GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(missing.resource).IconWithshadow);
        icon->setSharedMaterial(PopupConfiguration::PopupBackgroundMaterial());
        const Vector3 size = icon->bounds().size();
        // The smaller factor wins, so the icon keeps its proportions and is at most 0.21 high and
        // 0.18 wide. It may stand out 0.03 above and below the box, which is 0.15 high.
        icon->transform()->setLocalScale(Vector3::one() * std::min(1.4f * kHeight / size.y, 0.45f * kColumn / size.x));
        SceneObject* number = SceneObject::Create("ResourceAmount_" + NameOf(missing.resource), root);
        TextBox* amount = Helper::CreateText(*number, GlobalGameObjects::PopupProvider()->materialChallengeReward, std::to_string(missing.amount));
        FitTextBoxInSpace(*amount, 0.45f * kColumn, 0.9f * kHeight, FONT_SIZE_RESOURCES);
        // Number, gap and icon are centred together, each moved by half of what the other takes
        // up. With a number of 0.1 and an icon of 0.18, the icon goes 0.06 to the right and the
        // number 0.1 to the left. Both need their final size first.
        icon->transform()->setLocalPosition({ middle + (amount->renderedWidth() + kGap) / 2, 0, -0.05f });
        amount->transform()->setLocalPosition({ middle - (icon->bounds().size().x + kGap) / 2, 0, -0.05f });
        middle += kColumn;
    }
    return { root, kHeight };
}
