/*
 * Builds a button with its label and, if there's a background sprite, a picture with title and
 * spinner. Clicks go to the derived class's OnClicked when the dialog takes input. SetWaiting
 * switches between the coloured and the grey look: it recolours picture and button, rebuilds the
 * texts and shows the spinner, which Update keeps turning.
 */
#include "Scripts/Shop/ResourceShop/GemsModul.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

const ComponentClass<GemsModul> GemsModul::registered = ComponentClass<GemsModul>("GemsModul")
    .Base<FlexGridModule>()
    .Field("buttonSize", &GemsModul::buttonSize)
    .Field("buttonHeightOffset", &GemsModul::buttonHeightOffset)
    .Field("buttonText", &GemsModul::buttonText)
    .Field("buttonColor", &GemsModul::buttonColor)
    .Field("buttonMaterial", &GemsModul::buttonMaterial)
    .Field("roomAtRight", &GemsModul::roomAtRight)
    .Field("background", &GemsModul::background)
    .Field("height", &GemsModul::height)
    .Field("heightOffset", &GemsModul::heightOffset)
    .Field("maxTextSize", &GemsModul::maxTextSize)
    .Field("textHeightOffset", &GemsModul::textHeightOffset)
    .Field("spinnerSprite", &GemsModul::spinnerSprite)
    .Field("spinnerShadowSprite", &GemsModul::spinnerShadowSprite);

void GemsModul::InitModule()
{
    SceneObject& root = *CreateRoot();
    const Vector2 middle = { 0, buttonHeightOffset };
    // With a picture the whole area of its cells can be clicked, otherwise just the button.
    AddButtonComponents(root, background ? Vector2(GridWidth, GridHeight) : buttonSize, background ? Vector2() : middle, [this] {
        if (CanProcessInputs())
            OnClicked();
    });
    if (background)
        CreateBackground(root);
    mButton = AddBox(root, buttonSize, 0.3f, { middle, -0.1f }, buttonColor);
    CreateTexts(false);
}

void GemsModul::CreateBackground(SceneObject& root)
{
    mBackground = AddPicture(root, "Background", background, height, { 0, heightOffset, 0 });
    const float spinner = 0.35f * GridWidth;
    // The spinner is first and its shadow second, slightly lower and further back. Both stay
    // hidden until SetWaiting.
    mSpinner = { AddPicture(root, "Spinner", spinnerSprite, spinner, { 0, heightOffset, -0.3f }),
        AddPicture(root, "SpinnerShadow", spinnerShadowSprite, spinner, { 0, heightOffset - 0.05f, -0.25f }) };
    mSpinner[1]->setColor(Color::white().WithAlpha(0.7f));
    for (const SpriteRenderer* picture : mSpinner)
        picture->object()->setActive(false);
}

// Builds the texts anew each time, because grey is written into their materials; fresh ones start
// with their own colours again.
void GemsModul::CreateTexts(bool isGrey)
{
    Destroy(mTexts);
    mTexts = SceneObject::Create("Texts", mRoot);
    // Needed for texts made later, when the layout has already handed its layer down.
    mTexts->setLayer(mRoot->layer());
    // Keeps 0.15 free at both ends, plus roomAtRight. A button 1 wide with roomAtRight 0.2 leaves
    // 0.5 for the label, moved left by 0.1: it reaches from -0.35 to 0.15.
    AddText(*mTexts, "Label", kzutil::Language::Get(buttonText), buttonMaterial, { buttonSize.x - 0.3f - roomAtRight, 0.5f * buttonSize.y },
        { -roomAtRight / 2, buttonHeightOffset, -0.2f });
    if (const std::string title = GetTitle(); !title.empty())
        mParent->AddBehindTitle(*AddText(*mTexts, "Title", title, mParent->TitleMaterial, maxTextSize, { 0, heightOffset + textHeightOffset, -0.25f }));
    if (isGrey)
        for (TextBox* text : mTexts->AllInChildren<TextBox>())
            for (const int color : { ShaderID::MainColor, ShaderID::OutlineColor })
                text->material()->Set(color, Extensions::Grayscale(text->material()->GetColor(color)));
}

void GemsModul::SetWaiting(bool isWaiting)
{
    // A mere button has no waiting look.
    if (!mBackground)
        return;
    mBackground->material()->setShader(ShaderID::Desaturate());
    mBackground->material()->Set(ShaderID::Saturation, isWaiting ? 0.f : 1.f);
    // Grey is worked out from buttonColor, which stays unchanged, so the colour can come back.
    mButton->SetColor(isWaiting ? Extensions::Grayscale(buttonColor) : buttonColor);
    CreateTexts(isWaiting);
    for (const SpriteRenderer* picture : mSpinner)
        picture->object()->setActive(isWaiting);
}

void GemsModul::Update()
{
    constexpr float kDegreesPerSecond = -180;
    // Spinner and shadow turn at the same rate, once in two seconds, and so stay aligned. Without
    // a background they were never made, hence the check for null.
    for (SpriteRenderer* picture : mSpinner)
        if (picture && picture->object()->active())
            picture->transform()->Rotate(Vector3::forward(), kDegreesPerSecond * RealTimesystem::RealDeltaTime());
}
