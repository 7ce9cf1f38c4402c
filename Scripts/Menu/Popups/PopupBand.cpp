/*
 * Lays out a band across the screen with a way back, a title and a row that may scroll. SIZE is
 * worked out afresh from the screen at each call, so FollowScreen can refit the parts after a
 * change; it expects the left edge, the title and the row to have been made. CreateBand comes
 * before CreateBackButton, which hangs on the left edge. PlaceBand comes last, because it scales
 * the whole and sets the layer of what has been built.
 */
#include "Scripts/Menu/Popups/PopupBand.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

#include <algorithm>
#include <cmath>

const ComponentClass<PopupBand> PopupBand::registered = ComponentClass<PopupBand>("PopupBand").Base<Popup>();

// The band is scaled with what a banner leaves of the screen's height.
Vector2 PopupBand::SIZE() const
{
    // Divides by the same factors that PlaceBand scales with, so the scaled band spans the screen
    // again. A screen 3.2 wide with 0.9 available and an extensionScale of 0.8 gives 4.44, and
    // 4.44 * 0.72 is 3.2.
    const float width = ScreenHelper::GetScreenUpperRightCorner(true, false).x - ScreenHelper::GetScreenLowerLeftCorner(true).x;
    return { width / Config::GetAvailableScreenHeight(true) / extensionScale, 1.6f };
}

// The band is wider than the screen, so that its ends aren't seen.
void PopupBand::CreateBand(Sprite* background)
{
    const Vector2 size = SIZE();
    // For a width of 4 it runs from -4 to 4, while the screen shows -2 to 2.
    StretchBox::Create(2 * size.x, size.y, 0.25f, background, PopupConfiguration::PopupBackgroundMaterial())->PlaceOn(object(), { -size.x, -size.y / 2 });
    mLeftEdge = SceneObject::Create("LeftEdge", object());
    mLeftEdge->transform()->setLocalPosition({ -size.x / 2, 0 });
}

float PopupBand::CreateBackButton(Sprite* background, Sprite* arrow, float left)
{
    // Presses while the band unfolds or folds up are ignored.
    const auto close = [this] {
        if (CanProcessInputs())
            ClosePopup();
    };
    const Vector2 size = SIZE();
    SceneObject* root = SceneObject::Create("ButtonRoot", mLeftEdge);
    SceneObject* button = BasicButton::CreateButton("ButtonBackground", background, close, root, InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
    defaultInputHandler = button->Get<InputHandler>();
    SceneObject* picture = SceneObject::Create("Button", button);
    picture->transform()->setLocalPosition({ 0, 0, -0.05f });
    picture->Add<SpriteRenderer>()->setSprite(arrow);

    // Dividing by extensionScale undoes the band's own scaling, so the button keeps its size on
    // the screen when the band is made smaller.
    const float scale = 0.15f * size.y / extensionScale / background->size().y;
    const float width = scale * background->size().x;
    root->transform()->setLocalScale(Vector3::one() * scale);
    root->transform()->setLocalPosition({ left + width / 2, size.y / 2 - kHeaderDepth, -0.175f });
    return left + width;
}

ScrollAreaModule& PopupBand::CreateRow(int amount)
{
    SceneObject* selection = SceneObject::Create("SelectionRoot", object());
    selection->Add<BoxCollider>();
    selection->Add<ModularInputHandler>()->offerToGamepad = false;      // it scrolls along with what is framed
    // PlaceRow reads both the amount and mRow, so they are set before it is called.
    mAmountInRow = amount;
    mRow = selection->Add<ScrollAreaModule>();
    mRow->Init(*SceneObject::Create("ScrollArea", selection), ScrollAreaModule::ScrollDirection::kScrollHorizontal, 0.5f, 0, nullptr, true);
    PlaceRow();
    return *mRow;
}

void PopupBand::PlaceRow()
{
    const Vector2 size = SIZE();
    // The place after the last thing, less half a thing, is the row's end including its closing
    // gap. At a width of 4, 3 things give 4.5 - 0.5 = 4 and nothing to scroll; 5 things give 5.45,
    // so 1.45 can be scrolled.
    const float length = PlaceInRow(mAmountInRow) - 0.5f;
    mRow->Get<BoxCollider>()->setSize({ size, 0.1f });
    mRow->ChangeRange({ -size.x / 2, 0 }, std::max(length - size.x, 0.f));
}

static constexpr float kSmallestGap = 0.075f;

float PopupBand::GapInRow() const
{
    const auto things = static_cast<float>(mAmountInRow);
    // One gap more than there are things, as both ends have one: 3 things on a width of 4 get 0.25
    // each. Negative when the things alone are too wide.
    return (SIZE().x - things) / (things + 1);
}
bool PopupBand::FitsRow() const { return GapInRow() >= kSmallestGap; }

float PopupBand::PlaceInRow(int index) const
{
    const float gap = std::max(GapInRow(), kSmallestGap);
    return gap + 0.5f + (1 + gap) * static_cast<float>(index);
}

void PopupBand::CreateTitle(const std::string& title, Material* material, Color behind, float roomAtEdges)
{
    constexpr float kHeight = 0.2f;
    const Vector2 size = SIZE();
    mTitle = SceneObject::Create("Title", object());
    mTitle->transform()->setLocalPosition({ 0, size.y / 2 - kHeaderDepth - 0.025f, -0.1f });     // its rim keeps off the band's edge
    SceneObject* main = SceneObject::Create("Main", mTitle);
    main->transform()->setLocalPosition({ 0, 0, -0.1f });
    TextBox* text = Helper::CreateText(*main, material, title);
    FitTextBoxInSpace(*text, size.x - 2 * roomAtEdges, kHeight, kHeight);
    // Kept with the margin so that FollowScreen can fit the title again without building it anew.
    mTitleWidth = text->renderedWidth();
    mTitleMargin = roomAtEdges;
    const PopupProvider& look = *GlobalGameObjects::PopupProvider();
    Helper::CreateTextShadow(*text, look.materialBackground, { 0, -0.0132f }, 0, behind);
    Helper::CreateTextShadow(*text, look.materialShadow, { 0, -0.04f }, 0)->transform()->Translate({ 0, 0, 0.01f });
}

void PopupBand::PlaceBand()
{
    const ExperienceDisplay* experience = GlobalGameObjects::ExperienceDisplay();
    const float below = experience ? experience->GetBubbleSize().y / 2 : 0;
    const float free = static_cast<float>(Screen::Height()) - Config::GetAdHeight(true);
    const Vector3 middle = GlobalGameObjects::UICamera()->ScreenToWorld({ static_cast<float>(Screen::Width()) / 2, free / 2, 0 });
    transform()->setLocalScale(Vector3::one() * (extensionScale * Config::GetAvailableScreenHeight(true)));
    // Lowered by half the experience bubble, and lifted a little when the band is smaller: by
    // 0.096 at an extensionScale of 0.8, by nothing at 1.
    transform()->setPosition({ middle.x, middle.y - below + 0.48f * (1 - extensionScale), -1.5f });
    object()->SetLayer(LayerID::UI, true);
}

void PopupBand::FollowScreen()
{
    const float width = SIZE().x;
    mLeftEdge->transform()->setLocalPosition({ -width / 2, 0 });
    // Shrinks but never enlarges: a title 3.2 wide with margins of 0.5 on a width of 4 is scaled
    // by 3 / 3.2 = 0.94. Text and shadows shrink together, since both hang below mTitle.
    mTitle->transform()->setLocalScale(Vector3::one() * std::min((width - 2 * mTitleMargin) / mTitleWidth, 1.f));
    PlaceRow();
}

// Fast at first and slow at the end: halfway through, the band already has 0.71 of its height.
void PopupBand::UpdateFadeIn(float percentage) { mRoot->transform()->setLocalScale({ 1, std::sin(percentage * Maths::kPi / 2), 1 }); }
// At the end the cosine can come out a hair below zero through rounding; the clamp keeps the band
// from being flipped.
void PopupBand::UpdateFadeOut(float percentage) { mRoot->transform()->setLocalScale({ 1, Clamp01(std::cos(percentage * Maths::kPi / 2)), 1 }); }

void PopupBand::OnFadeOutFinished()
{
    // Optional; calling an empty std::function would throw.
    if (mFadeOutFinishedAction)
        mFadeOutFinishedAction();
}
