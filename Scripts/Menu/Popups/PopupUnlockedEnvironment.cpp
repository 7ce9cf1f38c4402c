/*
 * Builds the dialog that offers an environment for happy stars, from positions and sizes that
 * designers set. Create makes the background first, then hangs the headline, picture, answers,
 * question, prices and name on the same root, and finally centres it and sets its layer. A
 * percentage other than 0 switches to the discount form: another question, an old price struck out
 * and a badge. While the dialog lives, the display of happy stars is kept from hiding.
 */
#include "Scripts/Menu/Popups/PopupUnlockedEnvironment.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Menu/Popups/PopupYesNoPrice.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

using Look = PopupConfiguration;

const ComponentClass<PopupUnlockedEnvironment> PopupUnlockedEnvironment::registered =
    ComponentClass<PopupUnlockedEnvironment>("PopupUnlockedEnvironment").Base<Popup>();
static const PopupClass<PopupUnlockedEnvironment> dialog(&PopupUnlockedEnvironment::Create);

// Layout places count from the lower left corner, but children are placed from the middle, so
// FromMiddle takes off half the size. On a dialog of 1 by 0.8, the place (0.25, 0.6) becomes
// (-0.25, 0.2).
static const PopupUnlockedEnvironmentParams& Layout() { return Look::UnlockedEnvironmentParams(); }

namespace
{
// The dialog's own middle is its origin.
Vector2 FromMiddle(Vector2 offset) { return offset - Layout().popupSize / 2; }

// Keep::Local goes with the local position set right after it: the place is meant relative to the
// parent. Smaller depths lie further in front, from -0.1 for the picture to -0.3 for the badge.
SceneObject* Place(SceneObject* object, SceneObject* parent, Vector2 place, float depth)
{
    object->SetParent(parent, Keep::Local);
    object->transform()->setLocalPosition({ place, depth });
    return object;
}

// Works on the renderers and texts that are below the tag at the moment of the call, so the tag
// must be complete. Sprites lose their colour twice over, in the shader and in their tint; of the
// texts only the outline is changed.
void TurnGrey(SceneObject& tag)
{
    constexpr Color kGrey = { 0.45f, 0.45f, 0.45f };
    for (SpriteRenderer* picture : tag.AllInChildren<SpriteRenderer>())
    {
        picture->material()->setShader(ShaderID::Desaturate());
        picture->material()->Set(ShaderID::Saturation, 0.f);
        picture->setColor(Extensions::Grayscale(picture->color()));
    }
    for (TextBox* text : tag.AllInChildren<TextBox>())
        text->material()->Set(ShaderID::OutlineColor, kGrey);
}
}

Popup* PopupUnlockedEnvironment::Create(const PopupQueue::PopupUnlockedEnvironmentParameters& parameters)
{
    SceneObject* root = SceneObject::Create("Popup_UnlockedEnvironment");
    auto* popup = root->Add<PopupUnlockedEnvironment>();
    const Vector2 size = Layout().popupSize;
    // The box is placed by its corner, so minus half the size brings its middle onto the root.
    popup->CreateBackground(size, 0.3f)->PlaceOn(root, -size / 2);
    popup->CreateHeadlineText();

    auto* picture = Place(SceneObject::Create("sprite"), root, FromMiddle(Layout().spriteOffset), -0.1f)->Add<SpriteRenderer>();
    picture->setSprite(parameters.environmentIcon);
    // Without an icon there is no height to divide by, and the scale stays as it is. An icon 2
    // high with a spriteSize of 0.5 is scaled by 0.25, in width as well.
    if (parameters.environmentIcon)
        picture->transform()->setLocalScale(Vector3::one() * (Layout().spriteSize / parameters.environmentIcon->size().y));

    popup->CreateAnswer("Btn_Ok", Look::ButtonAccept(), Layout().btnOkOffset, parameters.successHandler);
    popup->CreateAnswer("Btn_Cancel", Look::ButtonIconCancel(), Layout().btnCancelOffset, parameters.failureHandler);
    // Found by name, so this must follow the CreateAnswer call that makes Btn_Ok.
    popup->defaultInputHandler = root->Find("Btn_Ok")->Get<InputHandler>();
    popup->CreateQuestion(parameters.percentage != 0 ? "T_SCENARIO_POPUP_QUESTION_DISCOUNT" : "T_SCENARIO_POPUP_QUESTION");
    popup->CreatePrices(parameters);
    if (parameters.percentage != 0)
        popup->CreateSale(parameters.percentage);
    popup->CreateSpeechBubble(parameters.environmentName);
    PlaceInMidOfScreen(*root, true);
    root->transform()->Translate({ 0, -0.07f, 0 });     // on narrow screens the counter of happy stars is above it
    // Has to stay behind the calls that create children, or later ones would miss the layer.
    root->SetLayer(LayerID::UI, true);
    return popup;
}

void PopupUnlockedEnvironment::CreateHeadlineText()
{
    float height = 0;
    const Vector2 size = Layout().popupSize;
    // Measured from the middle, not from the corner: on a dialog 1 high the headline is 0.41 above
    // the middle, 0.09 below the upper edge. The height that CreateHeadline reports isn't needed,
    // as nothing is stacked here.
    Place(CreateHeadline(size, "T_SCENARIO_NEW", height), object(), { 0, 0.41f * size.y }, -0.1f);
}

// Both answers close the dialog, and they differ only in picture, place and callback. The sprite
// must not be null, since its height sets the scale.
void PopupUnlockedEnvironment::CreateAnswer(const char* name, Sprite* sprite, Vector2 place, const Action& callback)
{
    // The callback is captured by value, because the parameters may be gone when the button is
    // pressed. It runs before ClosePopup, while the dialog still exists, and an empty one just
    // closes.
    const auto answer = [this, callback] {
        if (!CanProcessInputs())
            return;
        if (callback)
            callback();
        ClosePopup();
    };
    SceneObject* button = BasicButton::CreateButton(name, sprite, answer, object(), InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
    button->transform()->setLocalScale(Vector3::one() * (Layout().btnSize / sprite->size().y));
    button->transform()->setLocalPosition({ FromMiddle(place), -0.1f });
}

// The key is looked up in the current language before the text is fitted, so the fit is made for
// the words the player sees.
void PopupUnlockedEnvironment::CreateQuestion(const std::string& key)
{
    SceneObject* question = Place(SceneObject::Create("TextDescription"), object(), FromMiddle(Layout().textOffset), -0.1f);
    TextBox* text = Helper::CreateText(*question, GlobalGameObjects::PopupProvider()->materialChallengeDescription, kzutil::Language::Get(key));
    FitTextBoxInSpace(*text, Layout().textSize.x, Layout().textSize.y, FONT_SIZE_TEXT);
}

// Without a discount there is a single tag at its own place, and the method ends early. With one,
// the new price moves to the place beside the old one, which is then greyed and struck out.
// CreatePriceTag wants its height variable, but the layout decides the places.
void PopupUnlockedEnvironment::CreatePrices(const PopupQueue::PopupUnlockedEnvironmentParameters& parameters)
{
    float height = 0;
    const Vector2 place = FromMiddle(parameters.percentage == 0 ? Layout().newPriceOffsetNoDiscount : Layout().newPriceOffset);
    SceneObject* price = Place(PopupYesNoPrice::CreatePriceTag({ parameters.newPrice }, height), object(), place, -0.1f);
    price->setName("NewPrice");
    if (parameters.percentage == 0)
        return;
    const Vector2 oldPlace = FromMiddle(Layout().oldPriceOffset);
    SceneObject* old = Place(PopupYesNoPrice::CreatePriceTag({ parameters.oldPrice }, height), object(), oldPlace, -0.1f);
    old->setName("OldPrice");
    // Comes before the bar is made, and the bar isn't a child of the tag, so it keeps its red.
    TurnGrey(*old);

    const Vector2 bar = Layout().oldPriceStretchboxSize;
    StretchBox* strike = StretchBox::Create(bar.x, bar.y, 0.1f, Look::EnvironmentStretchboxFront(), Look::PopupBackgroundMaterial());
    strike->SetColor({ 0.8f, 0.25f, 0.2f });
    // The bar is centred on an object of its own, so that turning this object swings the bar about
    // its middle and not about a corner. Its depth of -0.2 puts it in front of the price at -0.1.
    SceneObject* turned = Place(SceneObject::Create("StrikeOut"), object(), oldPlace, -0.2f);
    strike->PlaceOn(turned, -bar / 2);
    turned->transform()->setLocalRotation(Quaternion::Euler(0, 0, Layout().oldPriceStretchboxRotation));
}

// The scale is set on the icon alone. The text hangs on the unscaled parent beside it, so its room
// can be given straight in parts of saleSize: a badge of 0.2 leaves 0.15 by 0.07.
void PopupUnlockedEnvironment::CreateSale(int percentage)
{
    const float height = Layout().saleSize;
    Sprite* sprite = GlobalGameObjects::ShopHud()->shopItemDiscountIconBackground;
    SceneObject* sale = Place(SceneObject::Create("Sale"), object(), FromMiddle(Layout().saleOffset), -0.3f);
    SceneObject* icon = SceneObject::Create("Icon", sale);
    icon->Add<SpriteRenderer>()->setSprite(sprite);
    icon->transform()->setLocalScale(Vector3::one() * (height / sprite->size().y));
    SceneObject* carrier = Place(SceneObject::Create("Text"), sale, { 0, 0.02f }, -0.05f);
    carrier->transform()->setLocalRotation(Quaternion::Euler(0, 0, 10));
    TextBox* text = Helper::CreateText(*carrier, GlobalGameObjects::PopupProvider()->materialChallengeTitle, std::to_string(percentage) + "%");
    FitTextBoxInSpace(*text, 0.75f * height, 0.35f * height, 0.12f);
}

// The environment's name; the bubble's tail points at the picture.
void PopupUnlockedEnvironment::CreateSpeechBubble(const std::string& text)
{
    SceneObject* bubble = Place(SceneObject::Create("SpeechBubble"), object(), FromMiddle(Layout().speechBubbleOffset), -0.15f);
    const Vector2 size = Layout().speechBubbleSize;
    StretchBox::Create(size.x, size.y, 0.3f, Look::SpeechbubbleStretchbox(), Look::PopupBackgroundMaterial())->PlaceOn(bubble, -size / 2);
    Sprite* sprite = Look::SpeechbubbleArrow();
    // The tail sits just outside the left edge: for a bubble 0.6 wide at -0.3 - 0.028 = -0.328. It
    // is turned by a quarter, so its scaled height of 0.1 runs sideways.
    SceneObject* tail = Place(SceneObject::Create("Begin"), bubble, { -size.x / 2 - 0.028f, 0 }, -0.02f);
    tail->Add<SpriteRenderer>()->setSprite(sprite);
    tail->transform()->setLocalScale(Vector3::one() * (0.1f / sprite->size().y));
    tail->transform()->setLocalRotation(Quaternion::Euler(0, 0, -90));
    TextBox* name = Helper::CreateText(*Place(SceneObject::Create("Text"), bubble, {}, -0.05f), GlobalGameObjects::PopupProvider()->materialChallengeDescription, text);
    // Wrapping is switched off before the fit, so that a long name is fitted as one line and not
    // broken into several.
    name->setWordWrap(false);
    FitTextBoxInSpace(*name, 0.82f * size.x, 0.6f * size.y, 0.14f);
}

// What the player has to pay with stays in sight.
void PopupUnlockedEnvironment::Start()
{
    Popup::Start();
    if (ResourceDisplay* resources = GlobalGameObjects::ResourceDisplay())
    {
        // Shown first, then held; Destroyed lets go of the hold again.
        resources->ShowResource(Resource::HappyStars);
        resources->SetResourceCanBeHidden(Resource::HappyStars, false);
    }
}

// The hold is released here and not in the answers, so it ends whichever way the dialog goes.
void PopupUnlockedEnvironment::Destroyed()
{
    Popup::Destroyed();
    if (ResourceDisplay* resources = GlobalGameObjects::ResourceDisplay())
        resources->SetResourceCanBeHidden(Resource::HappyStars, true);
}
