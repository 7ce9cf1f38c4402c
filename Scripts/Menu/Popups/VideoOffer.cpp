/*
 * Builds a strip across the screen with a picture, a speech bubble, a text and a button, and folds
 * it open and shut by its height. Create assembles it at full size, hangs it on the dialog and
 * then scales it to nothing. From there Update drives one progress value: up while the offer is
 * open, down after Close, which merely turns the direction and destroys nothing. SetWaiting is
 * independent of this and switches the button between usable and grey.
 */
#include "Scripts/Menu/Popups/VideoOffer.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Tween/TweenValue.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

using Look = PopupConfiguration;

const ComponentClass<VideoOffer> VideoOffer::registered = ComponentClass<VideoOffer>("VideoOffer");

static constexpr Vector2 kBubble = { 1.44f, 0.3375f };
static constexpr float kIcon = 0.4f;
static constexpr float kButton = 0.24f;

static SceneObject* AddPicture(SceneObject* parent, const char* name, Sprite* sprite, float height, Vector3 place)
{
    SceneObject* picture = SceneObject::Create(name, parent);
    picture->transform()->setLocalPosition(place);
    // Scales evenly to the wanted height and so keeps the proportions: a sprite 0.5 high that
    // should be 0.4 gets a scale of 0.8.
    picture->transform()->setLocalScale(Vector3::one() * (height / sprite->size().y));
    picture->Add<SpriteRenderer>()->setSprite(sprite);
    return picture;
}

VideoOffer* VideoOffer::Create(SceneObject& dialog, float dialogsLowerEdge, Sprite* icon, const std::string& text, std::function<void()> play)
{
    // The middle of the screen's lower edge: its x centres the offer, its y is the lower bound for
    // the height.
    const Vector3 corner = GlobalGameObjects::UICamera()->ViewportToWorld({ 0.5f, 0, 0 });
    const float width = Popup::GetScreenWorldWidth();
    constexpr float kStrip = 0.15f;
    SceneObject* root = SceneObject::Create("Message");
    auto* offer = root->Add<VideoOffer>();
    // Twice the screen's width, begun one width left of the middle, so the ends of the strip lie
    // well outside the screen.
    StretchBox::Create(2 * width, kStrip, 0.1f, Look::RewardBackground(), Look::PopupBackgroundMaterial())->PlaceOn(root, { -width, -kStrip / 2, 0 });

    // Centres icon and bubble as one group 1.84 wide: the bubble's middle is at 0.2 and it reaches
    // from -0.52 to 0.92, and the icon's middle is at -0.72.
    const float middle = kIcon / 2;                     // of the bubble; the icon stands on its left
    AddPicture(root, "Icon", icon, kIcon, { middle - (kBubble.x + kIcon) / 2, 0, -0.1f });
    StretchBox::Create(kBubble.x, kBubble.y, 0.365f, Look::SpeechbubbleStretchbox(), Look::PopupBackgroundMaterial())
        ->PlaceOn(root, { middle - kBubble.x / 2, -kBubble.y / 2, -0.05f });
    offer->CreateButton(std::move(play), middle + kBubble.x / 2 - 0.7f * kButton);

    SceneObject* label = SceneObject::Create("Textbox", root);
    // Moved left by 0.132 and narrowed to 1.44 - 0.432 = 1.008, to keep clear of the button at
    // 0.752.
    label->transform()->setLocalPosition({ middle - 0.55f * kButton, 0.01f, -0.1f });
    Popup::FitTextBoxInSpace(*Helper::CreateText(*label, GlobalGameObjects::PopupProvider()->materialSpeechBubble, text),
        kBubble.x - 1.8f * kButton, kBubble.y - 0.12f, 0.1f);

    root->SetParent(&dialog);
    root->transform()->setPosition({ corner.x, (dialogsLowerEdge + corner.y) / 2, dialog.transform()->position().z - 0.1f });
    // Taken after SetParent, since it is relative to the dialog, and before the scale is cleared,
    // since Update multiplies by it.
    offer->mOpenScale = root->transform()->localScale();
    root->transform()->setLocalScale({});
    // Comes last, so that the parts made above are there to get the layer too.
    root->SetLayer(LayerID::UI, true);
    return offer;
}

void VideoOffer::CreateButton(std::function<void()> play, float x)
{
    Sprite* sprite = Look::DailyRewardDoubleButton();
    mPlayButton = BasicButton::CreateButton("ButtonVideo", sprite, std::move(play), object(), InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
    mPlayButton->transform()->setLocalPosition({ x, 0, -0.15f });
    mPlayButton->transform()->setLocalScale(Vector3::one() * (kButton / sprite->size().y));
    // A child of the offer and not of the button, so it has its own scale and turns without
    // turning the button.
    mSpinner = AddPicture(object(), "Spinner", Look::DailyRewardDoubleSpinner(), 0.8f * kButton, { x, 0, -0.4f });
    mSpinner->setActive(false);
}

void VideoOffer::SetWaiting(bool isWaiting)
{
    // Without its collider the button can't be hit while the film loads. The desaturating shader
    // stays on in both states; a saturation of 1 shows the full colours.
    mPlayButton->Get<BoxCollider>()->setEnabled(!isWaiting);
    Material* look = mPlayButton->Get<SpriteRenderer>()->material();
    look->setShader(ShaderID::Desaturate());
    look->Set(ShaderID::Saturation, isWaiting ? 0.f : 1.f);
    mSpinner->setActive(isWaiting);
}

void VideoOffer::Update()
{
    constexpr float kDuration = 0.25f;
    constexpr float kDegreesPerSecond = -180;
    const float seconds = RealTimesystem::RealDeltaTime();
    mSpinner->transform()->Rotate(Vector3::forward(), kDegreesPerSecond * seconds);
    // The delay is never set again: once it has run out, Close takes effect with the next Update.
    // If Close comes earlier, the progress stays at 0 and nothing unfolds.
    if ((mDelay -= seconds) > 0)
        return;
    // A frame of 0.05 seconds moves it by 0.2, so either way takes a quarter of a second.
    mProgress = Clamp01(mProgress + (mIsOpen ? seconds : -seconds) / kDuration);
    const float height = TweenValue::CalculateProgress(mProgress, mIsOpen ? Tween::TweenType::kTweenElasticOut : Tween::TweenType::kTweenLinear);
    // Width and depth are back at full size with the first step after the delay; from then on just
    // the height moves.
    transform()->setLocalScale({ mOpenScale.x, height * mOpenScale.y, mOpenScale.z });
}
