/*
 * Builds a band with a scrollable row of cards, one for each environment except the current one.
 * Create makes the band, its header and then the cards, where each step hands its measured width
 * on to the next. The cards live in mEnvironments, whose index is also the place in the row, so
 * they can be placed again whenever the screen changes. While the popup lives, the happy stars are
 * kept on display; Start and Destroyed form a pair for this.
 */
#include "Scripts/Menu/Popups/PopupEnvironmentSelection.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"
#include "Scripts/Interact/InputHandlers/Menu/ScrollablePopupInputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupEnvironmentSelectionCard.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

#include <algorithm>

using Look = PopupConfiguration;

const ComponentClass<PopupEnvironmentSelection> PopupEnvironmentSelection::registered =
    ComponentClass<PopupEnvironmentSelection>("PopupEnvironmentSelection").Base<PopupBand>();
static const PopupClass<PopupEnvironmentSelection> dialog(&PopupEnvironmentSelection::Create);

// Constructor and destructor are defined here because the header only declares Environment, and a
// unique_ptr needs the complete type to delete it.
PopupEnvironmentSelection::PopupEnvironmentSelection() = default;
PopupEnvironmentSelection::~PopupEnvironmentSelection() = default;

Popup* PopupEnvironmentSelection::Create(const PopupQueue::PopupEnvironmentSelectionParameters& parameters)
{
    auto* popup = SceneObject::Create("PopupRoot")->Add<PopupEnvironmentSelection>();
    popup->mFadeOutFinishedAction = parameters.Callback;
    popup->CreateBand(Look::EnvironmentBackground());
    const float iconWidth = popup->CreateIcon(parameters.ButtonBackground, parameters.CategoryIcon);
    const float header = popup->CreateBackButton(parameters.ButtonBackground, parameters.BackButton, iconWidth + 0.075f);
    popup->CreateTitle(kzutil::Language::Get("T_SCENARIO_TITLE"), Look::EnvironmentTitleMaterial(), { 67 / 255.f, 30 / 255.f, 84 / 255.f }, header);
    // The icon's middle lies kHeaderDepth below the upper edge, so half of the icon reaches
    // further down and is taken off as well. A band of 2 with a header depth of 0.3 and an icon of
    // 0.4 leaves 1.3 for a card, which is then 1.04 wide.
    const float cardHeight = popup->SIZE().y - kHeaderDepth - iconWidth / 2 - 0.2f;
    popup->CreateSelection({ 0.8f * cardHeight, cardHeight });
    popup->PlaceBand();
    return popup;
}

// The shop's tab for environments, as it was tapped.
float PopupEnvironmentSelection::CreateIcon(Sprite* background, Sprite* icon)
{
    const Vector2 size = SIZE();
    SceneObject* back = SceneObject::Create("IconBackground", mLeftEdge);
    back->Add<SpriteRenderer>()->setSprite(background);
    SceneObject* picture = SceneObject::Create("Icon", back);
    picture->transform()->setLocalPosition({ 0, 0, -0.05f });
    picture->Add<SpriteRenderer>()->setSprite(icon);
    // The background takes 22.5 % of the band's height and keeps its proportions. The icon is its
    // child and shrinks with it.
    const float scale = 0.225f * size.y / background->size().y;
    const float width = scale * background->size().x;
    back->transform()->setLocalScale(Vector3::one() * scale);
    back->transform()->setLocalPosition({ 0.05f + width / 2, size.y / 2 - kHeaderDepth, -0.15f });
    return width;
}

void PopupEnvironmentSelection::CreateSelection(Vector2 cardSize)
{
    // Pointers, so that sorting changes the order of the cards and not that of the manager's own
    // list.
    std::vector<EnvironmentData*> others;
    EnvironmentsManager& manager = *GlobalGameObjects::EnvironmentsManager();
    for (EnvironmentData& data : manager.GetEnvironments())
        if (data.environmentType != manager.CurrentEnvironment())
            others.push_back(&data);
    ScrollAreaModule& row = CreateRow(static_cast<int>(others.size()));
    // Stable, so both groups keep their order: locked A, buyable B, locked C, available D become
    // B, D, A, C. This must happen before the cards are made, as their index decides their place
    // and tilt.
    if (!FitsRow())                                     // at first two are seen: those that the flock can go to
        std::ranges::stable_partition(others, [](const EnvironmentData* one) { return one->GetState() != EnvironmentData::State::kStateLocked; });
    for (size_t i = 0; i < others.size(); ++i)
        mEnvironments.push_back(std::make_unique<Environment>(*this, *row.GetScrollTransform()->object(), cardSize, i % 2 == 1 ? -5.f : 5.f, *others[i], row));
    PlaceCards();
}

void PopupEnvironmentSelection::PlaceCards()
{
    for (size_t i = 0; i < mEnvironments.size(); ++i)
    {
        // Even cards are tilted by 5 degrees, which swings the label at their lower edge to the
        // right, towards the odd card that follows. Labels of odd cards swing away to the left.
        // The test for odd also keeps i - 1 from going below zero.
        const float aside = i % 2 == 1 && mEnvironments[i - 1]->IsLocked() ? 0.05f : 0;         // its label is wide
        mEnvironments[i]->gameObject->transform()->setLocalPosition({ PlaceInRow(static_cast<int>(i)) + aside, -0.075f, -0.1f });
    }
}

void PopupEnvironmentSelection::FollowScreen()
{
    // The base class goes first, since the places in the row are asked for anew afterwards.
    PopupBand::FollowScreen();
    PlaceCards();
}

void PopupEnvironmentSelection::UpdateDisplays()
{
    // Each card reads its state again; order and places stay as they are.
    for (const std::unique_ptr<Environment>& environment : mEnvironments)
        environment->UpdateDisplay();
}

// ---------------------------------------------------------------- Its life

void PopupEnvironmentSelection::Start()
{
    PopupBand::Start();
    if (ResourceDisplay* resources = GlobalGameObjects::ResourceDisplay())
    {
        resources->ShowResource(Resource::HappyStars);
        // Pinned until Destroyed releases it, so that the player sees the stars while choosing.
        resources->SetResourceCanBeHidden(Resource::HappyStars, false);
    }
}

PopupInputhandler* PopupEnvironmentSelection::AddPopupInputhandler()
{
    auto* pad = object()->Add<ScrollablePopupInputHandler>();
    pad->mAllowResourceShopToBeOpened = true;
    return pad;
}

void PopupEnvironmentSelection::Destroyed()
{
    PopupBand::Destroyed();
    // Undoes what Start has pinned. The display is looked up again, as it may be gone by now.
    if (ResourceDisplay* resources = GlobalGameObjects::ResourceDisplay())
        resources->SetResourceCanBeHidden(Resource::HappyStars, true);
}
