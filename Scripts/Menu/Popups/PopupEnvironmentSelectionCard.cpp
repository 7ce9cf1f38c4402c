/*
 * Builds one card of the environment row and handles taps on it. The constructor creates the looks
 * for all states at once, two frames and two labels, and UpdateDisplay then switches them
 * according to the state that EnvironmentsManager reports. The card keeps only the environment's
 * type and looks the data up again for each refresh and tap. A tap buys or moves, depending on
 * that same state, and then closes the popup that owns the card.
 */
#include "Scripts/Menu/Popups/PopupEnvironmentSelectionCard.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollableButton.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Menu/Popups/PopupYesNoPrice.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <cmath>

using Look = PopupConfiguration;

// The place is relative to the parent; without one the child sits at its origin.
static SceneObject* Child(const char* name, SceneObject& parent, Vector3 place = {})
{
    SceneObject* child = SceneObject::Create(name, &parent);
    child->transform()->setLocalPosition(place);
    return child;
}

PopupEnvironmentSelection::Environment::Environment(PopupEnvironmentSelection& popup, SceneObject& parent, Vector2 size, float angle,
    const EnvironmentData& data, ScrollAreaModule& scrollModule)
    : gameObject(SceneObject::Create(data.GetEnumIdentifier() + "_Root", &parent)), mEnvironment(data.environmentType), mPopup(popup)
{
    // So wide that it fits when it is tilted.
    const float radians = std::abs(angle) * Maths::kDegreesToRadians;
    // A square tilted by an angle is wider by sin + cos. For 5 degrees that is 0.087 + 0.996 =
    // 1.083, so a card of width 1 gets a frame of 0.83, which spans 0.9 once tilted. Without abs
    // above, a negative angle would make the frame too large.
    const float width = 0.9f * size.x / (std::sin(radians) + std::cos(radians));
    // Moves the frame down to make room for the title: a card of 0.8 by 1 shifts it by 0.06.
    SceneObject* background = Child("BackgroundRoot", *gameObject, { 0, -0.3f * (size.y - size.x) });
    SceneObject* tilted = Child("StretchboxRoot", *background);
    CreateFrames(*tilted, width, data.iconBackgroundColor);
    CreatePriceLabel(*tilted, -0.52f * width, data.GetFinalPrice());
    CreateUnlockLabel(*tilted, -0.52f * width, data.GetUnlockText());
    // Turns the frames and both labels, which hang below this object. The picture and the title
    // have other parents and stay upright.
    tilted->transform()->setLocalRotation(Quaternion::Euler(0, 0, angle));
    CreatePicture(*background, 0.7f * size.x, data.icon);
    CreateTitle(size, data.GetName());

    // The whole card can be tapped, not just the frame.
    gameObject->Add<BoxCollider>()->setSize({ size, 0.1f });
    gameObject->Add<ModularInputHandler>()->SetPriority(InputHandler::PRIORITY_HUD_POPUPS);
    auto* button = gameObject->Add<ButtonInputHandler>();
    button->bounciness = 0.05f;
    // The handler holds this card's address, so the card must not move in memory. The popup keeps
    // it in a unique_ptr, whose target stays put when the vector grows.
    button->OnInputEnd.Add([this] { OnClicked(); });
    gameObject->Add<ScrollableButton>()->scrollArea = &scrollModule;
    // Comes last, because it touches the frames, labels and picture created above.
    UpdateDisplay();
}

// ---------------------------------------------------------------- What it consists of

void PopupEnvironmentSelection::Environment::CreateFrames(SceneObject& root, float width, Color color)
{
    // Half the width to the left and down puts the square's middle on the parent's origin, so it
    // turns around its centre.
    const auto box = [&](SceneObject* parent, Sprite* sprite, float depth) {
        return StretchBox::Create(width, width, 0.2f, sprite, Look::UnlitColorMaterial())->PlaceOn(parent, { -width / 2, -width / 2, depth });
    };
    // Each look has a root of its own, so one call switches all of its boxes. Only the front of
    // the default look takes the environment's colour.
    mDefaultBackground = Child("DefaultBackground", root);
    box(mDefaultBackground, Look::EnvironmentStretchboxBack(), 0);
    box(mDefaultBackground, Look::EnvironmentStretchboxFront(), -0.05f)->SetColor(color);
    mActiveBackground = Child("ActiveBackground", root);
    box(mActiveBackground, Look::EnvironmentStretchboxActive(), 0);
}

void PopupEnvironmentSelection::Environment::CreateTitle(Vector2 size, const std::string& name)
{
    TextBox* title = Helper::CreateText(*Child("Title", *gameObject, { 0, 0.375f * size.y, -0.2f }), Look::EnvironmentIconTitleMaterial(), name);
    // Long names shrink to fit the card's width and a fifth of its height; short ones stop at a
    // scale of 0.15.
    FitTextBoxInSpace(*title, size.x, 0.2f * size.y, 0.15f);
    Helper::CreateTextShadow(*title, GlobalGameObjects::PopupProvider()->materialShadow, { 0, -0.015f }, 0);
}

void PopupEnvironmentSelection::Environment::CreatePicture(SceneObject& root, float height, Sprite* icon)
{
    mIconRenderer = Child("Icon", root, { 0, 0, -0.1f })->Add<SpriteRenderer>();
    mIconRenderer->setSprite(icon);
    mIconRenderer->setSharedMaterial(Look::SaturationMaterial());
    // The longer side of the icon becomes the given height: 2 by 1.4 for 0.56 gives a scale of
    // 0.28. Without an icon the scale stays as it is.
    if (icon)
        mIconRenderer->transform()->setLocalScale(Vector3::one() * (height / std::max(icon->size().x, icon->size().y)));
}

void PopupEnvironmentSelection::Environment::CreatePriceLabel(SceneObject& root, float y, int price)
{
    float height = 0;
    mPriceLabel = PopupYesNoPrice::CreatePriceTag({ { Resource::HappyStars, price } }, height);
    mPriceLabel->setName("PriceBox");
    mPriceLabel->SetParent(&root, Keep::Local);
    // Both labels get a y of -0.52 times the frame's width, just below its lower edge at -0.5, so
    // they straddle that edge. They can share the place because UpdateDisplay shows at most one of
    // them.
    mPriceLabel->transform()->setLocalPosition({ 0, y, -0.2f });
    mPriceLabel->transform()->setLocalRotation({});
}

void PopupEnvironmentSelection::Environment::CreateUnlockLabel(SceneObject& root, float y, const std::string& text)
{
    // A fixed size, independent of the card's.
    constexpr Vector2 kSize = { 0.75f, 0.2f };
    const ShopHud& shop = *GlobalGameObjects::ShopHud();
    mUnlockLabel = Child("UnlockLabelCarrier", root, { 0, y });
    const Vector3 corner = -kSize / 2;
    StretchBox::Create(kSize.x, kSize.y, 0.2f, shop.priceTagBackgroundBoxSmall, Look::PopupBackgroundMaterial())->PlaceOn(mUnlockLabel, corner + Vector3(0, 0, -0.12f));
    StretchBox::Create(kSize.x, kSize.y, 0.2f, shop.priceTagBackgroundBoxSmallForeground, Look::PopupBackgroundMaterial())
        ->PlaceOn(mUnlockLabel, corner + Vector3(0, 0, -0.15f))
        ->SetColor({ 0.8f, 0.8f, 0.8f });

    Sprite* lock = Look::LockIcon();
    // The box ends at 0.375 and the lock's middle is at 0.39, so it sits across the right edge. It
    // is made 0.22 high, slightly more than the box.
    SceneObject* icon = Child("LockIcon", *mUnlockLabel, { 0.52f * kSize.x, 0, -0.3f });
    icon->Add<SpriteRenderer>()->setSprite(lock);
    icon->transform()->setLocalScale(Vector3::one() * (1.1f * kSize.y / lock->size().y));
    TextBox* label = Helper::CreateText(*Child("UnlockText", *mUnlockLabel, { -0.03f, 0.01f, -0.2f }), Look::LockedTextMaterial(), text);
    // The text gets 0.56 by 0.12 and is moved a little to the left, away from the lock.
    FitTextBoxInSpace(*label, 0.75f * kSize.x, 0.6f * kSize.y, 0.1f);
}

// ---------------------------------------------------------------- What it does

void PopupEnvironmentSelection::Environment::UpdateDisplay()
{
    using enum EnvironmentData::State;
    const EnvironmentData::State state = GlobalGameObjects::EnvironmentsManager()->GetEnvironmentData(mEnvironment).GetState();
    // Exactly one frame is visible. A buyable environment shows its price and a locked one its
    // unlock text; an available or active one shows neither.
    mActiveBackground->setActive(state == kStateActive);
    mDefaultBackground->setActive(state != kStateActive);
    mPriceLabel->setActive(state == kStateBuyable);
    mUnlockLabel->setActive(state == kStateLocked);
    // Zero turns the picture grey while the environment is locked.
    mIconRenderer->material()->Set(ShaderID::Saturation, state == kStateLocked ? 0.f : 1.f);
}

void PopupEnvironmentSelection::Environment::OnClicked()
{
    // Ignores taps while the popup doesn't accept input.
    if (!mPopup.CanProcessInputs())
        return;
    EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    EnvironmentData& data = environments->GetEnvironmentData(mEnvironment);
    // The state is read at the moment of the tap, not taken from what the card shows. The callback
    // captures nothing and goes through the manager, so it doesn't depend on this card, whose
    // popup is closed below.
    if (data.GetState() == EnvironmentData::State::kStateBuyable)
        PlayerStats::MoveToUnlockedEnvironment(data, { Resource::HappyStars, data.GetFinalPrice() },
            [] { GlobalGameObjects::EnvironmentsManager()->ShowEnvironmentSelectionPopup({}); });
    else if (data.GetState() == EnvironmentData::State::kStateAvailable)
        environments->SetEnvironment(mEnvironment);
    else
        return;
    // Reached after buying or moving only. Tapping a locked or active environment returns above
    // and leaves the popup open.
    mPopup.ClosePopup();
}
