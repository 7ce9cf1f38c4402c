#include "Scripts/Menu/Popups/PopupTutorialBoard.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Tutorial/TutorialAnimationData.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

using Look = PopupConfiguration;

const ComponentClass<PopupTutorialBoard> PopupTutorialBoard::registered = ComponentClass<PopupTutorialBoard>("PopupTutorialBoard").Base<Popup>();
static const PopupClass<PopupTutorialBoard> dialog(&PopupTutorialBoard::Create);

static constexpr float PICTURE_SCALE = 0.3f;            // of the frame and of what moves in it

Popup* PopupTutorialBoard::Create(const PopupQueue::PopupTutorialBoardParameters& parameters)
{
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_TUTORIAL_POPUP);
    auto* popup = SceneObject::Create("Popup_TutorialBoard")->Add<PopupTutorialBoard>();
    popup->backbuttonCallback = parameters.CallbackConfirm;
    popup->CreateDescription(parameters.Description);
    popup->CreateBoard(parameters.AnimationName);
    popup->GetButtons(parameters.CallbackConfirm);

    const Vector2 screen = { static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()) - Config::GetAdHeight(true) };
    popup->transform()->setPosition(GlobalGameObjects::UICamera()->ScreenToWorld({ screen.x * 0.5f, screen.y * 0.55f, -3 }));
    popup->transform()->setLocalScale(Vector3::one() * Config::GetAvailableScreenHeight(true));
    popup->object()->SetLayer(LayerID::UI, true);
    return popup;
}

// Longer texts get a higher strip.
void PopupTutorialBoard::CreateDescription(const std::string& key)
{
    constexpr float kTop = 0.745f;
    SceneObject* carrier = SceneObject::Create("DescriptionCarrier", object());
    auto* strip = StretchBox::Create(2, 0.2f, 0.15f, Look::BoardDescriptionBackground(), Look::PopupBackgroundMaterial(), true)->PlaceOn(carrier, {});
    strip->object()->setName("Background");
    auto* text = SceneObject::Create("Description", carrier)->Add<TextBox>();
    SetUpTextBox(*text, key, GlobalGameObjects::PopupProvider()->materialTutorialBoard, false);
    text->setAnchorX(TextBox::AnchorX::kCenter);
    text->setAnchorY(TextBox::AnchorY::kMiddle);
    const auto fit = [&](float height) {
        strip->SetSize(2, height);
        strip->transform()->setLocalPosition({ -1, kTop - height, 0 });
        FitTextBoxInSpace(*text, 0.85f * 2, 0.8f * height, 0.1f);
        text->transform()->setLocalPosition({ 0, kTop - height / 2, -0.25f });
    };
    fit(0.2f);
    if (text->lineCount() > 1)
        fit(0.3f);
}

void PopupTutorialBoard::CreateBoard(const std::string& animationName)
{
    constexpr Color kBlackboard = { 54 / 255.f, 77 / 255.f, 51 / 255.f };
    mBoard = SceneObject::Create("BoardCarrier", object());
    mBoard->transform()->setLocalPosition({ 0, -0.225f });

    SceneObject* frame = SceneObject::Create("Frame", mBoard);
    frame->transform()->setLocalPosition({ 0, 0, -1 });
    frame->transform()->setLocalScale(Vector3::one() * PICTURE_SCALE);
    frame->Add<SpriteRenderer>()->setSprite(Look::TutorialBoard());

    SceneObject* quad = SceneObject::Create("Board", mBoard);
    quad->transform()->setLocalPosition({ 0, 0, 2 });
    quad->transform()->setLocalScale({ 1.6f, 1.05f, 1 });
    quad->Add<MeshFilter>()->setSharedMesh(Mesh::Quad());
    auto* renderer = quad->Add<MeshRenderer>();
    renderer->setSharedMaterial(Look::UnlitColorMaterial());
    renderer->material()->setColor(kBlackboard);

    SceneObject* animation = Copy(Look::TutorialAnimationPrefab(), mBoard);
    animation->setName("Animation");
    animation->transform()->setLocalPosition({ 0, 0.025f, 1.5f });
    animation->transform()->setLocalScale(Vector3::one() * PICTURE_SCALE);
    if (const auto* data = animation->InChildren<TutorialAnimationData>(Inactive::Include))
    {
        mAnimationMaterial = data->spriteMaterial;
        mTextMaterial = data->textMaterial;
    }
    const bool hasPad = !GamePadController::GetActiveGamePads().empty();
    animation->InChildren<Animator>(Inactive::Include)->Play(hasPad ? TutorialSystem::GetAnimationNameForGamepad(animationName) : animationName);
}

void PopupTutorialBoard::GetButtons(const Action& buttonCallback)
{
    SceneObject* button = BasicButton::CreateButton("ButtonConfirm", Look::ButtonBoardConfirm(), [this, buttonCallback] {
        if (!CanProcessInputs())
            return;
        backbuttonCallback = nullptr;                   // it is the same
        ClosePopup();
        if (buttonCallback)
            buttonCallback();
    }, object(), InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
    button->transform()->setLocalPosition({ 0.46f, -0.75f, -1.7f });
    button->transform()->setLocalScale(Vector3::one() * PICTURE_SCALE);
    defaultInputHandler = button->Get<InputHandler>();
    SceneObject* shadow = SceneObject::Create("ButtonShadow", button);
    shadow->transform()->setLocalPosition({ -1.5f, 1.75f, 0.25f });
    shadow->Add<SpriteRenderer>()->setSprite(Look::ButtonShadowRight());
}

// What moves is cut off at the edge of the board.
void PopupTutorialBoard::AfterUpdate()
{
    const Matrix4 board = mBoard->transform()->worldToLocal();
    for (Material* material : { mAnimationMaterial.get(), mTextMaterial.get() })
        if (material)
            material->Set(ShaderID::Matrix, board);
}

void PopupTutorialBoard::UpdateFadeIn(float percentage) { mRoot->transform()->setLocalScale(Vector3::one() * percentage); }

void PopupTutorialBoard::ClosePopup()
{
    RemovePopup(object());
    if (const Action cancel = std::exchange(mCancelCallback, nullptr))
        cancel();
}
