// The page of the help board that tells what the pad's buttons do.

#include "Scripts/Menu/Popups/PopupHelpBoard.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/GamePadHints.h"
#include "Scripts/Localization/LocalizeText.h"
#include "Scripts/Tutorial/FormatTutorialText.h"

using enum GamePadButton;

namespace
{
// One line of the page: the pictures of its buttons, then the text.
struct PadRow
{
    // Several buttons are drawn in a row with a plus between them.
    std::vector<GamePadButton> buttons;
    // Must not be null, as its first character is read.
    const char* letter;                                 // on a stick: which one
    const char* text;
    // The left edge and the middle of the height, measured from the middle of the pad's page.
    Vector2 place;
};
}

static std::vector<PadRow> PadRows()
{
    // The columns start 0.76 apart and the rows are 0.22 apart, which the widths in ShowPadButtons
    // have to respect.
    constexpr float kLeft = -0.73f;
    constexpr float kRight = 0.03f;
    return {
        { { kButtonPushAnalogLeft }, "L", "T_OVERVIEW_GAMEPAD_MOVE_CURSOR", { kLeft, 0.33f } },
        { { kButtonPushAnalogRight }, "R", "T_OVERVIEW_GAMEPAD_MOVE_CAMERA", { kLeft, 0.11f } },
        { { kButtonA }, "", "T_OVERVIEW_GAMEPAD_CONFIRM", { kLeft, -0.11f } },
        { { kButtonB }, "", "T_OVERVIEW_GAMEPAD_CANCEL", { kLeft, -0.33f } },
        { { kButtonX }, "", "T_OVERVIEW_GAMEPAD_TRUNK", { kRight, 0.33f } },
        { { kButtonY }, "", "T_OVERVIEW_GAMEPAD_RESOURCES", { kRight, 0.11f } },
        { { kButtonLeftShoulderUpper, kButtonRightShoulderUpper }, "", "T_OVERVIEW_GAMEPAD_SCREENSHOT", { kRight, -0.11f } },
    };
}

void PopupHelpBoard::ShowPadButtons(SlideObject& slide, bool show) const
{
    constexpr float kColumn = 0.65f;
    constexpr float kIcon = 0.25f;                      // of its size
    constexpr float kText = 0.075f;
    constexpr float kPlus = 0.04f;
    // What an earlier page left on this slide goes first, whether or not new buttons follow.
    Destroy(slide.padButtons);
    slide.padButtons = nullptr;
    const GamePadHints* hints = GlobalGameObjects::GamePadHints();
    if (!show || !hints || !mTextMaterial)
        return;
    // Hangs on the slide, so the buttons move along when the page is turned.
    slide.padButtons = SceneObject::Create("PadButtons", slide.gameobject);
    slide.padButtons->transform()->setLocalPosition({ 0, -0.025f, 1 });
    auto* rows = slide.padButtons->Add<FormatTutorialText>();
    // The anchor also decides what the text is. On the left it is a key that gets translated
    // before it is measured; in the centre it is a sign or a letter, shown as given.
    const auto write = [&](const std::string& text, Vector3 place, float width, TextBox::AnchorX anchor) {
        SceneObject* label = SceneObject::Create("Text", slide.padButtons);
        TextBox* box = Helper::CreateText(*label, mTextMaterial, text);
        if (anchor == TextBox::AnchorX::kLeft)
        {
            rows->tutorialTexts.emplace_back(label->Add<LocalizeText>());
            rows->tutorialTexts.back()->Localize();     // it has to fit
        }
        FitTextBoxInSpace(*box, width, 0.16f, kText);
        box->setAnchorX(anchor);
        box->setAlignment(anchor == TextBox::AnchorX::kLeft ? TextBox::Alignment::kLeft : TextBox::Alignment::kCenter);
        label->transform()->setLocalPosition(place);
    };
    for (const PadRow& row : PadRows())
    {
        // Runs along the row. Two pictures 0.1 wide from 0.03 on end at 0.13 and 0.27, with the
        // plus in the 0.04 between them, and the text starts at 0.3.
        float x = row.place.x;
        for (const GamePadButton button : row.buttons)
        {
            Sprite* picture = hints->GetSpriteForButton(button);
            // A button without a picture takes no room and gets no letter. If it is the first one,
            // x hasn't moved and the plus is left out too.
            if (!picture)
                continue;
            if (x > row.place.x)                        // they are pressed together
            {
                write("+", { x + kPlus / 2, row.place.y }, kPlus, TextBox::AnchorX::kCenter);
                x += kPlus;
            }
            const float width = kIcon * picture->size().x;
            SceneObject* icon = SceneObject::Create("Button", slide.padButtons);
            auto* renderer = icon->Add<SpriteRenderer>();
            renderer->setSharedMaterial(mAnimationMaterial);
            renderer->setSprite(picture);
            // Keeps the first picture of the whole page; later ones don't replace it.
            if (!rows->lowestSprite)
                rows->lowestSprite = renderer;
            icon->transform()->setLocalScale(Vector3::one() * kIcon);
            icon->transform()->setLocalPosition({ x + width / 2, row.place.y });
            if (*row.letter)
                write(row.letter, { x + width / 2, row.place.y + 0.005f, -0.1f }, width, TextBox::AnchorX::kCenter);
            x += width;
        }
        // The text gets what the pictures left of the column. In the example above that is 0.03 +
        // 0.65 - 0.27 = 0.41.
        write(row.text, { x + 0.03f, row.place.y }, row.place.x + kColumn - x, TextBox::AnchorX::kLeft);
    }
    // Needed here, since the board set the layer of its children before these were made.
    slide.padButtons->SetLayer(LayerID::UI, true);
}
