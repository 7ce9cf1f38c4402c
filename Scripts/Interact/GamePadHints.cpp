/*
 * Shows which buttons do what, as rows of button pictures followed by a translated text. SetHints
 * receives the combinations from GamePadDevice and rebuilds the rows when they or the make of the
 * pad have changed, then measures how far they reach. AfterUpdate moves the whole block each frame
 * to the place that GetHintPositions finds for that size. GetArea reports the same place as a
 * rectangle.
 */
#include "Scripts/Interact/GamePadHints.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"

#include <algorithm>

using Device = GamePadHints::deviceTypesGamePad;
using Input = GamePadHints::inputTypesGamePad;

static const EnumNames<Device> deviceNames(GamePadHints::deviceTypesGamePadMembers);
static const RecordClass<GamePadHints::DeviceTypesToInputSprites> record =
    RecordClass<GamePadHints::DeviceTypesToInputSprites>("GamePadHints.DeviceTypesToInputSprites")
        .Field("deviceType", &GamePadHints::DeviceTypesToInputSprites::deviceType)
        .Field("inputSprites", &GamePadHints::DeviceTypesToInputSprites::inputSprites);

const ComponentClass<GamePadHints> GamePadHints::registered = ComponentClass<GamePadHints>("GamePadHints")
    .Field("spriteDatabase", &GamePadHints::spriteDatabase)
    .Field("textMaterial", &GamePadHints::textMaterial)
    .Field("textShadowMaterial", &GamePadHints::textShadowMaterial);

// Used for the size of a row as well as for the distance between rows, so both grow together with
// the density of the screen.
static float Scale() { return 0.2f * ScreenData::densityScale(); }

// ---------------------------------------------------------------- The pictures of the player's pad

Device GamePadHints::GetDeviceTypeForGamepad()
{
    const GamePadDevice* pad = GamePadController::GetGamePad(0);
    // Compared in lower case, and a part of the name is enough. Without a pad the name is empty,
    // matches nothing and leads to the default pictures.
    const std::string name = pad ? Text::Lower(pad->GetName()) : "";
    const std::pair<const char*, Device> makes[] = { { "xbox", Device::kXbox }, { "samsung", Device::kSamsung }, { "playstation", Device::kPlaystation } };
    for (const auto& [part, make] : makes)
        if (name.find(part) != std::string::npos)
            return make;
    return Device::kDefault;
}

static std::optional<Input> InputOf(GamePadButton button)
{
    switch (button)
    {
    case GamePadButton::kButtonA: return Input::kButtonA;
    case GamePadButton::kButtonB: return Input::kButtonB;
    case GamePadButton::kButtonX: return Input::kButtonX;
    case GamePadButton::kButtonY: return Input::kButtonY;
    case GamePadButton::kButtonLeftShoulderUpper: return Input::kButtonLeftShoulderUpper;
    case GamePadButton::kButtonRightShoulderUpper: return Input::kButtonRightShoulderUpper;
    // Both stick clicks share one picture. Start and Select have none.
    case GamePadButton::kButtonPushAnalogLeft:
    case GamePadButton::kButtonPushAnalogRight: return Input::kDPad;
    default: return {};
    }
}

Sprite* GamePadHints::GetSpriteForButton(GamePadButton button) const
{
    const std::optional<Input> input = InputOf(button);
    const Device make = GetDeviceTypeForGamepad();
    // The input's number is the place of its picture in the list, so the order of inputSprites has
    // to follow the enum. kButtonA merely fills in for a missing input, which the condition then
    // rejects. A list that is too short is passed over, and a make without an entry gets no
    // picture at all, not the default one.
    for (const DeviceTypesToInputSprites& one : spriteDatabase)
        if (const auto index = static_cast<size_t>(input.value_or(Input::kButtonA)); input && one.deviceType == make && index < one.inputSprites.size())
            return one.inputSprites[index];
    return nullptr;
}

// ---------------------------------------------------------------- The rows

void GamePadHints::SetHints(const std::vector<ButtonCombination>& combinations)
{
    // The measured size otherwise just grows, so the space kept for the hints doesn't shrink with
    // shorter ones. It starts anew once no pad is active.
    if (GamePadController::GetActiveGamePads().empty())
        mLargest = {};
    const Device make = GetDeviceTypeForGamepad();
    // The make counts because another pad may need other pictures for the same combinations. With
    // nothing to show it makes no difference.
    if (mShown == combinations && (mShownFor == make || mShown.empty()))
        return;
    mShown = combinations;
    mShownFor = make;
    Destroy(mRows);
    mRows = SceneObject::Create("Rows", object());
    mRows->transform()->setLocalPosition({});
    for (size_t i = 0; i < combinations.size(); ++i)
        DisplayGamePadHint(static_cast<int>(i), combinations[i]);
    // Done after the rows are built, so that their pictures and texts are there to receive the
    // layer.
    mRows->SetLayer(LayerID::UI, true);
    const Vector3 corner = transform()->position();
    // Measured from the corner to the right and downwards. With the corner at (-5, 3), a part that
    // reaches x = -3.2 and y = 2.4 gives 1.8 and 0.6; an earlier size of 2 by 0.5 becomes 2 by
    // 0.6. As the corner is subtracted, it doesn't matter where the block stands at that moment.
    for (const Renderer* part : mRows->AllInChildren<Renderer>())
        mLargest = { std::max(mLargest.x, part->bounds().max().x - corner.x), std::max(mLargest.y, corner.y - part->bounds().min().y) };
}

void GamePadHints::DisplayGamePadHint(int row, const ButtonCombination& combination)
{
    constexpr float kGap = 0.2f;
    const Sprite* picture = GetSpriteForButton(GamePadButton::kButtonA);
    // The picture of A sets the height for every row, whatever buttons the row shows, so the rows
    // stay evenly spaced.
    const float height = picture ? picture->size().y : 0.6f;
    SceneObject* line = SceneObject::Create(combination.CombiDescription, mRows);
    line->transform()->setLocalScale(Vector3::one() * Scale());
    // The half puts the middle of the first row half a height below the corner. With a height of
    // 0.6 and a scale of 0.2, the rows lie at -0.06, -0.18 and so on. The scale is multiplied in
    // because the row's own scale applies to its children, not to its position.
    line->transform()->setLocalPosition({ 0, -(static_cast<float>(row) + 0.5f) * height * Scale() });
    const float end = CreateSpriteCarrier(*line, combination.ButtonCombis);
    CreateText(*line, kzutil::Language::Get(combination.CombiDescription), end + kGap, false);
}

// Lines the pictures up from left to right and returns where the last one ends, in the row's units
// before scaling. Two pictures 0.6 wide are centred at 0.7 and 1.7 with the plus at 1.2, and the
// result is 2.0; the caller's text then starts at 2.2.
float GamePadHints::CreateSpriteCarrier(SceneObject& row, const std::vector<GamePadButton>& buttons) const
{
    constexpr float kPlus = 0.4f;
    float x = 0.4f;
    for (const GamePadButton button : buttons)
    {
        Sprite* picture = GetSpriteForButton(button);
        // A button without a picture takes its plus with it. If none has one, the text simply
        // starts near the left edge.
        if (!picture)
            continue;
        // x still has its starting value until the first picture is placed, so no plus stands in
        // front of that one.
        if (x > 0.4f)
        {
            CreatePlus(row, x + kPlus / 2);
            x += kPlus;
        }
        SceneObject* icon = SceneObject::Create("button", &row);
        icon->Add<SpriteRenderer>()->setSprite(picture);
        icon->transform()->setLocalScale(Vector3::one());
        icon->transform()->setLocalPosition({ x + picture->size().x / 2, 0 });
        x += picture->size().x;
    }
    return x;
}

void GamePadHints::CreatePlus(SceneObject& parent, float x) const { CreateText(parent, "+", x, true); }

// The meaning of x depends on centred: the middle of the text for a plus, its left edge for a
// description.
void GamePadHints::CreateText(SceneObject& parent, const std::string& text, float x, bool centred) const
{
    constexpr float kHeight = 0.42f;
    SceneObject* carrier = SceneObject::Create("textCarrier", &parent);
    TextBox* box = Helper::CreateText(*carrier, textMaterial, text);
    box->setAnchorX(centred ? TextBox::AnchorX::kCenter : TextBox::AnchorX::kLeft);
    box->setAlignment(centred ? TextBox::Alignment::kCenter : TextBox::Alignment::kLeft);
    carrier->transform()->setLocalPosition({ x, 0 });
    carrier->transform()->setLocalScale(Vector3::one() * kHeight);
    Helper::CreateTextShadow(*box, textShadowMaterial, { 0, -0.01f }, 0);
}

// ---------------------------------------------------------------- Where they are

// Beside the shop while that is open, and below a banner that would lie over them.
Vector3 GamePadHints::GetHintPositions() const
{
    constexpr float kBelowPauseButton = 0.42f;
    constexpr float kDepth = 1;
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    const MessageSystem* messages = GlobalGameObjects::MessageSystem();
    const float left = ScreenHelper::GetScreenLowerLeftCorner(true).x + (shop && shop->IsShopOnScreen() ? shop->GetShopExtentX() : 0);
    const float top = ScreenHelper::GetScreenUpperRightCorner(true, true).y - kBelowPauseButton * ScreenData::densityScale();
    // The rectangle starts at its lower left corner, hence the top minus the height: a top of 3
    // and a height of 0.6 give 2.4. The answer replaces the top, so a banner moves the hints down
    // but not sideways.
    return { left, messages ? messages->FindTopBelowBanners({ left, top - mLargest.y, mLargest.x, mLargest.y }) : top, kDepth };
}

// Worked out afresh instead of read from the transform, and with the largest size measured so far,
// so it can be bigger than the rows now shown.
Rect GamePadHints::GetArea() const
{
    const Vector3 corner = GetHintPositions();
    return { corner.x, corner.y - mLargest.y, mLargest.x, mLargest.y };
}

void GamePadHints::AfterUpdate()
{
    // Repeated each frame while there are rows, since the shop and the banners can come and go
    // without any change in the hints.
    if (!mShown.empty())
        transform()->setPosition(GetHintPositions());
}
