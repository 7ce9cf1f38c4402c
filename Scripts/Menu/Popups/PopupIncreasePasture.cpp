/*
 * Builds the dialog that offers room for more sheep, from a headline, a bar with numbers and the
 * buttons with the price. Create makes the dialog, has Fill lay out the rows and logs the view.
 * The bar is built around its own middle in plain dialog units; Arrange places and scales it
 * afterwards together with the other rows.
 */
#include "Scripts/Menu/Popups/PopupIncreasePasture.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

const ComponentClass<PopupIncreasePasture> PopupIncreasePasture::registered =
    ComponentClass<PopupIncreasePasture>("PopupIncreasePasture").Base<PopupYesNoPrice>();
static const PopupClass<PopupIncreasePasture> dialog(&PopupIncreasePasture::Create);

Popup* PopupIncreasePasture::Create(const PopupQueue::PopupIncreasePastureParameters& parameters)
{
    auto* popup = NewDialog<PopupIncreasePasture>();
    popup->Fill(parameters);
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_INCREASE_PASTURE_POPUP);
    return popup;
}

// Kept apart from Create so that PopupPastureTooSmall can use the same rows for its own dialog. It
// ends with Arrange, which also puts the dialog in the middle of the screen, so another place must
// be set after it.
void PopupIncreasePasture::Fill(const PopupQueue::PopupIncreasePastureParameters& parameters)
{
    const Row content = CreateContent({ 0.6f * DEFAULT_SIZE.x, 0.3f }, parameters.FlockSizeIncrease);
    Arrange(DEFAULT_SIZE.x, { GetHeadline(parameters.Title), content, GetButtons(DEFAULT_SIZE.x, parameters) });
}

// A bar from the flock's picture on the left to the number on the right. It tells how many sheep there's room for now.
PopupOK::Row PopupIncreasePasture::CreateContent(Vector2 size, int amount)
{
    SceneObject* root = SceneObject::Create("GraphicsRoot");
    auto* icon = SceneObject::Create("Icon", root)->Add<SpriteRenderer>();
    icon->setSprite(PopupConfiguration::IconFlocksize());
    icon->setSharedMaterial(PopupConfiguration::PopupBackgroundMaterial());
    // Scales the picture to the full height of the row. Its width is read only afterwards, as the
    // places below need the width as drawn.
    icon->transform()->setLocalScale(Vector3::one() * (size.y / icon->bounds().size().y));
    const float iconWidth = icon->bounds().size().x;
    // The left edge lies on the row's left end: with a row of 1.2 and an icon of 0.3 the middle is
    // at -0.45 and the edge at -0.6.
    icon->transform()->setLocalPosition({ (iconWidth - size.x) / 2, 0, -0.1f });

    TextBox* text = Helper::CreateText(*SceneObject::Create("Text", root), GlobalGameObjects::PopupProvider()->materialUpgradePasture, "+" + std::to_string(amount));
    FitTextBoxInSpace(*text, size.x / 3, 0.8f * size.y, 0.8f * size.y);
    // Ends at the row's right end. The width is known only once the text is fitted.
    text->transform()->setLocalPosition({ (size.x - text->renderedWidth()) / 2, 0, -0.2f });

    // The bar runs from the icon's middle to the number's left edge. With a row of 1.2, an icon of
    // 0.3 and a text of 0.2 it is 0.85 long, from -0.45 to 0.4.
    const float width = size.x - iconWidth / 2 - text->renderedWidth();
    StretchBox::Create(width, size.y / 2, 0.15f, PopupConfiguration::ProgressbarStretchbox(), PopupConfiguration::PopupBackgroundMaterial())
        ->PlaceOn(root, { (iconWidth - size.x) / 2, -size.y / 4 });
    const std::string room = std::to_string(GlobalGameObjects::FlockManager()->maxSheep());
    TextBox* now = Helper::CreateText(*SceneObject::Create("Now", root), GlobalGameObjects::PopupProvider()->materialChallengeDescription, room);
    FitTextBoxInSpace(*now, width / 2, 0.4f * size.y, 0.4f * size.y);
    // The middle of what the icon leaves free of the bar: in the same example from -0.3 to 0.4, so
    // 0.05.
    now->transform()->setLocalPosition({ (3 * iconWidth / 2 + width - size.x) / 2, 0, -0.2f });
    return { root, size.y };
}
