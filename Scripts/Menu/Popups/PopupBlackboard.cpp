/*
 * Supplies the parts of dialogs that look like a blackboard: a framed board, a moving picture, a
 * strip with a description and a button to confirm. Clips and descriptions depend on whether a pad
 * is active at the moment they are shown. CreatePicture keeps the materials of the copied
 * animation, and AfterUpdate hands them the board's matrix, so CreateBoard must have run before
 * the first update.
 */
#include "Scripts/Menu/Popups/PopupBlackboard.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Tutorial/TutorialAnimationData.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

using Look = PopupConfiguration;

const ComponentClass<PopupBlackboard> PopupBlackboard::registered = ComponentClass<PopupBlackboard>("PopupBlackboard").Base<Popup>();

SceneObject* PopupBlackboard::CreateBoard(float y)
{
    constexpr Color kBlackboard = { 54 / 255.f, 77 / 255.f, 51 / 255.f };
    mBoard = SceneObject::Create("Board", object());
    mBoard->transform()->setLocalPosition({ 0, y });

    SceneObject* frame = SceneObject::Create("Frame", mBoard);
    // The frame at -1 and the ground at 2 leave depth between them for what is shown on the board.
    frame->transform()->setLocalPosition({ 0, 0, -1 });
    frame->transform()->setLocalScale(Vector3::one() * PICTURE_SCALE);
    frame->Add<SpriteRenderer>()->setSprite(Look::TutorialBoard());

    SceneObject* quad = SceneObject::Create("Ground", mBoard);
    quad->transform()->setLocalPosition({ 0, 0, 2 });
    quad->transform()->setLocalScale({ 1.6f, 1.05f, 1 });
    quad->Add<MeshFilter>()->setSharedMesh(Mesh::Quad());
    auto* renderer = quad->Add<MeshRenderer>();
    renderer->setSharedMaterial(Look::UnlitColorMaterial());
    renderer->material()->setColor(kBlackboard);
    return frame;
}

Animator* PopupBlackboard::CreatePicture(SceneObject* parent, float y)
{
    SceneObject* picture = Copy(Look::TutorialAnimationPrefab(), parent);
    picture->setName("Animation");
    picture->transform()->setLocalPosition({ 0, y, 1.5f });
    picture->transform()->setLocalScale(Vector3::one() * PICTURE_SCALE);
    // When the copy carries no such data the materials aren't set here, and AfterUpdate passes
    // over those that are null.
    if (const auto* data = picture->InChildren<TutorialAnimationData>(Inactive::Include))
    {
        mAnimationMaterial = data->spriteMaterial;
        mTextMaterial = data->textMaterial;
    }
    // Inactive objects are searched too, so the Animator is found even if its part of the prefab
    // is switched off.
    return picture->InChildren<Animator>(Inactive::Include);
}

static bool IsPadInUse() { return !GamePadController::GetActiveGamePads().empty(); }

// The pad is looked for at each call; one that is connected later changes the clip only at the
// next Play.
void PopupBlackboard::Play(Animator& picture, const std::string& clip)
{
    picture.Play(IsPadInUse() ? TutorialSystem::GetAnimationNameForGamepad(clip) : clip);
}

StretchBox* PopupBlackboard::CreateStrip(SceneObject* parent)
{
    // This size is only a beginning: ShowDescription sets it again to suit the text.
    StretchBox* strip = StretchBox::Create(2, 0.2f, 0.15f, Look::BoardDescriptionBackground(), Look::PopupBackgroundMaterial(), true)->PlaceOn(parent, {});
    strip->object()->setName("Background");
    return strip;
}

void PopupBlackboard::ShowDescription(TextBox& text, StretchBox& strip, const std::string& key, float bottom, float bottomOfLonger)
{
    const std::string forPad = key + "_GAMEPAD";        // only some have one
    // A text that comes back equal to its key counts as missing, and then the common one is shown.
    const bool isForPad = IsPadInUse() && kzutil::Language::Get(forPad) != forPad;
    SetUpTextBox(text, isForPad ? forPad : key, GlobalGameObjects::PopupProvider()->materialTutorialBoard, false);
    text.setAnchorX(TextBox::AnchorX::kCenter);
    text.setAnchorY(TextBox::AnchorY::kMiddle);
    constexpr float kLargest = 0.1f;
    // Sizes strip and text together. The strip's origin is its lower left corner, so -1 centres
    // its width of 2; the text gets 1.7 of that and 80% of the height, and sits in the middle.
    const auto fit = [&](float height, float y) {
        strip.SetSize(2, height);
        strip.transform()->setLocalPosition({ -1, y });
        FitTextBoxInSpace(text, 0.85f * 2, 0.8f * height, kLargest);
        text.transform()->setLocalPosition({ 0, y + height / 2, -0.25f });
    };
    fit(0.2f, bottom);
    // A text that wrapped or had to shrink at the lower height is fitted again on a strip of 0.3,
    // which gives it 0.24 of height instead of 0.16. The longer strip has its own bottom, so the
    // caller decides which way it grows.
    if (text.lineCount() > 1 || text.transform()->localScale().x < kLargest)
        fit(0.3f, bottomOfLonger);
}

void PopupBlackboard::CreateConfirmButton(float y, float priority, Action pressed)
{
    SceneObject* button = BasicButton::CreateButton("ButtonConfirm", Look::ButtonBoardConfirm(), std::move(pressed), object(), priority, true, 0.1f);
    button->transform()->setLocalPosition({ 0.46f, y, -1.7f });
    button->transform()->setLocalScale(Vector3::one() * PICTURE_SCALE);
    defaultInputHandler = button->Get<InputHandler>();
    SceneObject* shadow = SceneObject::Create("ButtonShadow", button);
    // The shadow hangs on the button, so these offsets are multiplied by PICTURE_SCALE as well.
    shadow->transform()->setLocalPosition({ -1.5f, 1.75f, 0.25f });
    shadow->Add<SpriteRenderer>()->setSprite(Look::ButtonShadowRight());
}

// Moving pictures are cut off at the edge of the board.
void PopupBlackboard::AfterUpdate()
{
    // Read anew at each update, because the board moves and grows with the dialog's root.
    const Matrix4 board = mBoard->transform()->worldToLocal();
    for (Material* material : { mAnimationMaterial.get(), mTextMaterial.get() })
        if (material)
            material->Set(ShaderID::Matrix, board);
}

// The scale is the part itself, so halfway through the dialog has half its size. Depth is scaled
// along with it, which keeps the order of the layers.
void PopupBlackboard::UpdateFadeIn(float percentage) { mRoot->transform()->setLocalScale(Vector3::one() * percentage); }
