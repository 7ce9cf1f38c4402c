// The half of Popup that others build dialogs with: texts, headlines, backgrounds, the close button.
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

// Measures the visible screen in world units and builds the parts that dialogs are put together
// from: texts, headlines, stretched backgrounds and the close button. The builders mostly hang
// child objects below one root and return it, so a caller moves a finished part by moving that
// root. Text fitting is the core: FitTextBoxInSpace searches for the largest scale that fits, then
// has EvenOutLines choose the box width. Depth is a small z offset, and a smaller z lies further
// in front.
static constexpr Color kBehindTitles = { 0.133f, 0.314f, 0.455f };

// ---------------------------------------------------------------- The screen

float Popup::GetScreenWorldHeight()
{
    // Taking the difference of two corners cancels the camera's own position: edges at 6 and 4
    // give 2, wherever the camera stands.
    const Camera& camera = *GlobalGameObjects::UICamera();
    return camera.ViewportToWorld({ 0, 1, 0 }).y - camera.ViewportToWorld({ 0, 0, 0 }).y;
}

float Popup::GetScreenWorldWidth()
{
    const Camera& camera = *GlobalGameObjects::UICamera();
    return camera.ViewportToWorld({ 1, 0, 0 }).x - camera.ViewportToWorld({ 0, 0, 0 }).x;
}

void Popup::PlaceInMidOfScreen(SceneObject& object, bool considerAdHeight)
{
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    const ResourceDisplay* resources = GlobalGameObjects::ResourceDisplay();
    const float left = shop ? shop->GetCurrentWidth() : 0;
    // The resource display only takes room away while the shop has a width. With 1000 pixels, a
    // shop of 200 and resources of 100, 700 remain and the middle is at 200 + 350 = 550.
    const float right = left > 0 && resources ? resources->GetCurrentWidth() : 0;
    const float width = static_cast<float>(Screen::Width()) - left - right;
    // The ad's height is taken off before halving, so the middle moves by half of it: 800 pixels
    // with an ad of 100 give 350 instead of 400.
    const float height = static_cast<float>(Screen::Height()) - (considerAdHeight ? Config::GetAdHeight(true) : 0);
    object.transform()->setPosition(GlobalGameObjects::UICamera()->ScreenToWorld({ left + width / 2, height / 2, 0.75f }));
}

// ---------------------------------------------------------------- Texts

void Popup::SetUpTextBox(TextBox& textBox, const std::string& key, Material* material, bool createMaterialInstance)
{
    textBox.setAlignment(TextBox::Alignment::kCenter);
    // Expects a language key, whereas CreateText takes text that is ready to be shown.
    textBox.setText(kzutil::Language::Get(key));
    BitmapManager::SetupMaterial(&textBox, material, createMaterialInstance);
}

TextBox* Popup::CreateText(const std::string& text, Material* material)
{
    auto* box = SceneObject::Create("TextBox")->Add<TextBox>();
    box->setText(text);
    BitmapManager::SetupMaterial(box, material, false);
    return box;
}

SceneObject* Popup::CreateScrollbarText(Vector2 box, float border, const std::string& text, Material* material)
{
    constexpr float kScale = 0.1f;
    SceneObject* carrier = SceneObject::Create("TextCarrier");
    TextBox* textBox = CreateText(text, material);
    textBox->transform()->SetParent(carrier, Keep::Local);
    textBox->transform()->setLocalScale(Vector3::one() * kScale);
    // The width counts in the text's own units, which are a tenth of the carrier's. A box of 2
    // with borders of 0.1 leaves 1.8, so 18 is set here. The carrier itself keeps its scale.
    textBox->setWidth((box.x - 2 * border) / kScale);
    return carrier;
}

// A last line with a single word looks lost: the narrowest box of as many lines makes them about equally long.
// A somewhat wider one is better if it tears less words apart.
static void EvenOutLines(TextBox& textBox)
{
    const int lines = textBox.lineCount();
    // A single line has nothing to even out, and only centred text is treated.
    if (lines < 2 || textBox.alignment() != TextBox::Alignment::kCenter)
        return;
    const float widest = textBox.width();
    float enough = widest;
    float tooNarrow = enough / 2;
    // Bisection between half the width and the full one. Seven halvings leave an uncertainty of
    // 1/256 of the width. A width is too narrow if it adds a line or if something sticks out of
    // the box, as a long word may do. "enough" only ever takes widths that passed, or the original
    // one.
    for (int pass = 0; pass < 7; ++pass)
    {
        const float tried = (enough + tooNarrow) / 2;
        textBox.setWidth(tried);
        (textBox.lineCount() > lines || textBox.meshBounds().size().x > tried ? tooNarrow : enough) = tried;
    }
    // The last width tried may have been too narrow, so the one that passed is set again before
    // words are counted.
    textBox.setWidth(enough);

    float best = enough;
    int torn = textBox.tornWords();
    // Eight equal steps lead back to the original width: from 1.2 to 2 they are 1.3, 1.4 and so on
    // up to 2. A step must tear strictly fewer words to win, so the narrowest of equally good
    // widths stays. Without torn words the loop doesn't run.
    for (int i = 1; i <= 8 && torn > 0; ++i)
    {
        const float tried = enough + (widest - enough) * static_cast<float>(i) / 8;
        textBox.setWidth(tried);
        if (textBox.tornWords() < torn)
        {
            best = tried;
            torn = textBox.tornWords();
        }
    }
    textBox.setWidth(best);
}

// In the units of what the text stands on, which may still be growing.
void Popup::FitTextBoxInSpace(TextBox& textBox, float width, float height, float maximumScale)
{
    // Not a mere test: each call leaves the box at the scale and width it tried. Dividing by the
    // scale keeps the line length constant in outer units, so 0.8 at scale 0.1 becomes 8. The
    // scale must therefore not be zero. The tolerance keeps text that fills the space exactly from
    // failing through rounding.
    const auto fits = [&](float scale) {
        constexpr float kRounding = 1.0001f;
        textBox.transform()->setLocalScale(Vector3::one() * scale);
        textBox.setWidth(width / scale);
        const Vector3 size = textBox.meshBounds().size() * scale;
        return size.x <= width * kRounding && size.y <= height * kRounding;
    };
    // If the maximum fits, it is already set by the call and no search is needed.
    if (!fits(maximumScale))
    {
        float fitting = 0.0001f;
        float tooLarge = maximumScale;
        // Twenty halvings narrow the scale down to about a millionth of the maximum. The lower
        // bound is taken as fitting without a test, so text that fits at no scale ends up tiny.
        for (int pass = 0; pass < 20; ++pass)
        {
            const float tried = (fitting + tooLarge) / 2;
            (fits(tried) ? fitting : tooLarge) = tried;
        }
        // Called for its effect, because the last scale tried may have been too large.
        fits(fitting);
    }
    EvenOutLines(textBox);

    // Chinese and Japanese have no blanks to break at: somewhat smaller letters are better than a name in two pieces.
    const float largest = textBox.transform()->localScale().x;
    float best = largest;
    float bestWidth = textBox.width();
    int torn = textBox.tornWords();
    // The parts refer to the scale found first and don't multiply: 0.2 is followed by 0.186, 0.174
    // and 0.16.
    for (const float part : { 0.93f, 0.87f, 0.8f })
    {
        // Returning early is fine here: torn only reaches zero in the state that the box has at
        // this moment.
        if (torn == 0)
            return;
        fits(largest * part);
        EvenOutLines(textBox);
        if (textBox.tornWords() >= torn)
            continue;
        torn = textBox.tornWords();
        best = largest * part;
        bestWidth = textBox.width();
    }
    // A trial that didn't help has left the box smaller, so the best pair of scale and width is
    // put back.
    textBox.transform()->setLocalScale(Vector3::one() * best);
    textBox.setWidth(bestWidth);
}

// ---------------------------------------------------------------- Headlines

static void AddShadows(TextBox& title, float near, float far, std::optional<Color> farColor)
{
    const PopupProvider& provider = *GlobalGameObjects::PopupProvider();
    Helper::CreateTextShadow(title, provider.materialBackground, { 0, -near }, 0, kBehindTitles);
    TextBox* shadow = Helper::CreateTextShadow(title, provider.materialShadow, { 0, -far }, 0, farColor);
    // Pushes the far shadow behind the near one, which would otherwise share its depth.
    shadow->transform()->Translate({ 0, 0, 0.01f });
}

SceneObject* Popup::CreateHeadline(Vector2 size, const std::string& headlineKey, float& height)
{
    SceneObject* title = SceneObject::Create("Title");
    SceneObject* main = SceneObject::Create("Main", title);
    main->transform()->setLocalPosition({ 0, 0, -1 });
    TextBox* text = Helper::CreateText(*main, GlobalGameObjects::PopupProvider()->materialChallengeTitle, kzutil::Language::Get(headlineKey));
    // The headline may take 85 % of the width and 0.25 of height, whatever size.y is.
    FitTextBoxInSpace(*text, 0.85f * size.x, 0.25f, FONT_SIZE_HEADLINE);
    text->setWidth(text->width() + 0.5f);
    AddShadows(*text, 0.015f, 0.03f, {});
    // The 0.03 is the drop of the far shadow, so that callers leave room for it too.
    height = text->renderedHeight() + 0.03f;
    return title;
}

SceneObject* Popup::CreateHeadline(Vector2 size, const std::string& titleKey, Sprite* icon, Color color, float border)
{
    using Look = PopupConfiguration;
    // Distances below were chosen for a headline scale of 0.22 and follow it: at 0.11 they are
    // halved.
    const float relative = Look::HeadlineScale() / 0.22f;
    SceneObject* headline = SceneObject::Create("Headline");
    StretchBox::Create(size.x, size.y / 2, border, Look::SettingsSliderBackground(), Look::PopupBackgroundMaterial())
        ->PlaceOn(headline, { -size.x / 2, -0.515f * size.y, 0.05f })
        ->SetColor(color);

    SceneObject* carrier = SceneObject::Create("TitleCarrier", headline);
    SceneObject* title = SceneObject::Create("Title", carrier);
    auto* text = title->Add<TextBox>();
    text->setText(kzutil::Language::Get(titleKey));
    text->setAnchorY(TextBox::AnchorY::kBottom);
    // Wide and without wrapping, so that the text is measured as one line before the box is drawn
    // tight around it.
    text->setWidth(20);
    text->setWordWrap(false);
    BitmapManager::SetupMaterial(text, GlobalGameObjects::PopupProvider()->materialChallengeTitle, true);
    text->setWidth(text->renderedWidth() + 0.25f);
    title->transform()->setLocalScale(Vector3::one() * Look::HeadlineScale());
    AddShadows(*text, 0.015f * relative, 0.045f * relative, Color(0, 0, 0, 0.15f));

    SceneObject* picture = SceneObject::Create("Icon", headline);
    picture->Add<SpriteRenderer>()->setSprite(icon);
    // The icon's longer side becomes size.y + border, times relative. It is read without a check,
    // so an icon is required.
    const float pictureScale = (size.y + border) / std::max(icon->size().x, icon->size().y) * relative;
    picture->transform()->setLocalScale(Vector3::one() * pictureScale);
    const float pictureWidth = icon->size().x * pictureScale;
    const float titleWidth = text->renderedWidth();
    // Centres icon and title as a pair around zero. With relative 1, an icon of 0.4 and a title of
    // 1, the title starts at 0.02 + 0.2 - 0.5 = -0.28 and ends at 0.72. The icon's middle is at
    // -0.52, so it reaches from -0.72 to -0.32, which leaves a gap of 0.04.
    carrier->transform()->setLocalPosition({ 0.02f * relative + pictureWidth / 2 - titleWidth / 2, -0.065f });
    picture->transform()->setLocalPosition({ carrier->transform()->localPosition().x - pictureWidth / 2 - 0.04f * relative,
        text->bounds().center.y - 0.0225f * relative });
    return headline;
}

// ---------------------------------------------------------------- Boxes and buttons

StretchBox* Popup::CreateBackground(Vector2 size, float borderDistance)
{
    using Look = PopupConfiguration;
    StretchBox* back = StretchBox::Create(size.x, size.y, borderDistance, Look::PopupBackgroundSprite(), Look::PopupBackgroundMaterial());
    // The overlay is a child of the background, so moving the returned box takes both along.
    StretchBox::Create(size.x, size.y, borderDistance, Look::PopupBackgroundOverlaySprite(), Look::PopupBackgroundMaterial())
        ->PlaceOn(back->object(), { 0, 0, -0.005f })
        ->SetColor(Look::PopupBackgroundOverlayColor());
    return back;
}

SceneObject* Popup::CreateCloseButton(Sprite* icon, Action callback, SceneObject* parent, Color backgroundColor)
{
    using Look = PopupConfiguration;
    SceneObject* back = SceneObject::Create("Close Button Background", parent);
    back->setLayer(LayerID::UI);
    back->Add<SpriteRenderer>()->setSprite(Look::CloseButtonBack());
    const Vector2 size = Look::CloseButtonBack()->size();
    // The tinted box is a square of the shorter side, centred on the sprite: 0.4 by 0.3 gives 0.3,
    // starting at -0.15.
    const float side = std::min(size.x, size.y);
    StretchBox::Create(side, side, size.x / 2, Look::CloseStretchBox(), Look::PopupBackgroundMaterial())
        ->PlaceOn(back, { -side / 2, -side / 2, -0.01f })
        ->SetColor(backgroundColor);

    SceneObject* button = BasicButton::CreateButton("Back-Button", icon, std::move(callback), back, InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
    button->transform()->setLocalPosition({ 0, 0, -0.02f });
    auto* collider = button->Get<BoxCollider>();        // corners are hard to hit
    collider->setSize(collider->size() * 2);
    // Callers get the background, not the button; the button is its child and moves with it.
    return back;
}
