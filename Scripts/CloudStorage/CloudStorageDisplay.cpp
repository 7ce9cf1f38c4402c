/*
 * Shows a text and an icon that pulse while a sync runs and fade out after its end.
 * ChangeNotification only notes what is wanted; the next Update lets BeginState put the text in
 * place, and later ones only change the alpha. fadeTimer has two meanings: the phase of the pulse
 * while Pending, the seconds left to show in the other states.
 */
#include "Scripts/CloudStorage/CloudStorageDisplay.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Constant.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"

#include <cmath>

const ComponentClass<CloudStorageDisplay> CloudStorageDisplay::registered = ComponentClass<CloudStorageDisplay>("CloudStorageDisplay");

static constexpr float SIZE = 0.1f;
static constexpr float SECONDS_TO_READ = 3;

CloudStorageDisplay* CloudStorageDisplay::Create()
{
    using Look = PopupConfiguration;
    SceneObject* object = SceneObject::Create("CloudStorageDisplay", GlobalGameObjects::UICamera()->object());
    object->transform()->setLocalPosition({ 0, -0.975f, -0.5f });
    object->transform()->setLocalScale(Vector3::one() * SIZE);
    auto* display = object->Add<CloudStorageDisplay>();

    auto* text = SceneObject::Create("CloudStorageText", object)->Add<TextBox>();
    text->setAnchorY(TextBox::AnchorY::kBottom);
    text->setWidth(20);
    text->setWordWrap(false);
    BitmapManager::SetupMaterial(text, Look::CloudStorageNotificationMaterial(), false);
    display->cloudStorageText = text;

    auto* icon = SceneObject::Create("CloudStorageIcon", object)->Add<SpriteRenderer>();
    icon->setSprite(Look::CloudStorageIcon());
    display->cloudStorageRenderer = icon;
    display->SetAlpha(0);
    object->SetLayer(LayerID::UI, true);
    return display;
}

void CloudStorageDisplay::ChangeNotification(NotificationState state, const char* text)
{
    if (state != NotificationState::Pending && !visualizeSync)
        return;
    currentState = state;
    // Only the pointer is kept until the next Update reads it, so the text must live on, as a
    // literal does.
    mText = text;
    stateChange = true;
}

void CloudStorageDisplay::Update()
{
    if (currentState == NotificationState::None)
        return;
    if (std::exchange(stateChange, false))
        return BeginState();
    if (currentState == NotificationState::Pending)
        return SetAlpha(PulsingAlpha());
    // An alpha above 1 is cut off: of the 3 seconds the line stands fully visible for 2 and fades
    // during the last.
    fadeTimer -= RealTimesystem::RealDeltaTime();
    SetAlpha(Clamp(fadeTimer, 0.f, 1.f));
    if (fadeTimer <= 0)
        currentState = NotificationState::None;
}

void CloudStorageDisplay::BeginState()
{
    using enum NotificationState;
    const char* key = currentState == Failed ? "T_CLOUD_ERROR_SYNC" : currentState == Succeeded ? "T_CLOUD_SUCCESS_SYNC" : "T_CLOUD_CHECK";
    cloudStorageText->setText(kzutil::Language::Get(mText ? mText : key));
    Arrange();
    visualizeSync = firstVisualization = currentState == Pending;
    // Interrupted fades on from the alpha shown last: at 0.6 the line is gone after 0.6 seconds.
    // It must be read before SetAlpha(0) overwrites it.
    fadeTimer = currentState == Pending ? 0 : currentState == Interrupted ? cloudStorageText->color().a : SECONDS_TO_READ;
    SetAlpha(0);
}

float CloudStorageDisplay::PulsingAlpha()
{
    const float wave = std::sin(fadeTimer);
    fadeTimer += 2 * RealTimesystem::RealDeltaTime();
    // The first rise follows the sine from 0 up to 0.98, after about 0.7 seconds. From there the
    // alpha swings between 0.5 and 1; at the change 0.98 becomes 0.99, so that no jump shows.
    if (!firstVisualization)
        return std::abs(wave) * 0.5f + 0.5f;
    firstVisualization = wave < 0.98f;
    return wave;
}

void CloudStorageDisplay::SetAlpha(float alpha)
{
    const Color color = Constant::Color::white.WithAlpha(alpha);
    cloudStorageText->setColor(color);
    cloudStorageRenderer->setColor(color);
}

// Icon and text side by side, together in the middle, between the buttons in the corners.
void CloudStorageDisplay::Arrange()
{
    constexpr float kGap = 0.2f;
    constexpr float kButtons = 11;                      // and the icon
    // Must come first, since the text's scale and width are read after it. Dividing by SIZE turns
    // world widths into this object's own units.
    Popup::FitTextBoxInSpace(*cloudStorageText, Popup::GetScreenWorldWidth() / SIZE - kButtons, 1, 1);
    const float scale = cloudStorageText->transform()->localScale().x;
    const float textWidth = cloudStorageText->renderedWidth() / SIZE;
    const Vector2 picture = cloudStorageRenderer->sprite()->size();
    const float iconScale = 1.5f * scale / std::max(picture.x, picture.y);
    const float iconWidth = picture.x * iconScale;
    // With scale 1, a picture of 2 by 1 gets iconScale 0.75 and is 1.5 wide. Beside a text of 4.3
    // the whole is 6 wide, so left is -3, the icon's middle -2.25 and the text's position -1.3.
    const float left = -(iconWidth + kGap + textWidth) / 2;
    cloudStorageRenderer->transform()->setLocalScale(Vector3::one() * iconScale);
    cloudStorageRenderer->transform()->setLocalPosition({ left + iconWidth / 2, 0.75f * scale });
    cloudStorageText->transform()->setLocalPosition({ left + iconWidth + kGap, 0.25f * scale });
}
