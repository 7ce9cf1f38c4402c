/*
 * Builds a panel with a title, rows of icon and text, a button, and a second box of the same size
 * that serves as its cover. Create makes the parts with empty rows, Show fills them, and
 * UseSameSizes belongs after Show on both boxes, because it measures the texts they hold at that
 * moment. The cover's opacity is set in SetOverlay alone; ToggleOverlay either jumps to an end or
 * leaves a rate behind that Update works off in real time. A message hangs on the cover and exists
 * just between CreateSnapshotMessage and RemoveSnapshotMessage.
 */
#include "Scripts/Menu/Popups/SnapshotBox.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Constant.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

using Look = PopupConfiguration;

const ComponentClass<SnapshotBox> SnapshotBox::registered = ComponentClass<SnapshotBox>("SnapshotBox");

static constexpr float ROW_HEIGHT = 0.13f;
static constexpr float LEFT = 0.25f * SnapshotBox::SIZE.x;              // where texts begin; their icons stand before them
// Where the gems begin, on the same row as the sheep: 0.62 * 1.05 = 0.651, while LEFT is 0.2625.
static constexpr float MIDDLE = 0.62f * SnapshotBox::SIZE.x;

SnapshotBox* SnapshotBox::Create(SceneObject* parent, Vector3 position, const std::string& title, const std::string& buttonText, std::function<void()> pressed)
{
    SceneObject* object = SceneObject::Create("SnapshotBox", parent);
    object->transform()->setLocalPosition(position);
    auto* box = object->Add<SnapshotBox>();
    const auto background = [&](float depth) {
        return StretchBox::Create(SIZE.x, SIZE.y, 0.1f, Look::SettingsSliderBackground(), Look::PopupBackgroundMaterial(), true)->PlaceOn(object, { 0, 0, depth });
    };
    box->backgroundBox = background(0);
    // The depth of -0.2 puts the cover between the rows at -0.15 and the title at -0.25; the
    // button at -1 is further in front still.
    box->overlayBox = background(-0.2f);
    box->SetOverlay(0);

    SceneObject* name = SceneObject::Create("Title", object);
    name->transform()->setLocalPosition({ SIZE.x / 2, 0.89f * SIZE.y, -0.25f });
    box->titleLabel = Helper::CreateText(*name, Look::CloudStorageTitleMaterial(), title);
    box->titleLabel->setWordWrap(false);

    // The height of the first row: 0.89 * 1.06 - 0.2 = 0.7434. The others follow in steps of
    // ROW_HEIGHT, down to 0.3534 for the device.
    const float first = 0.89f * SIZE.y - 0.2f;
    box->dateLabel = box->CreateRow({ LEFT, first }, Look::CloudStorageDateIcon());
    box->timeLabel = box->CreateRow({ LEFT, first - ROW_HEIGHT }, Look::CloudStorageTimeIcon());
    box->sheepLabel = box->CreateRow({ LEFT, first - 2 * ROW_HEIGHT }, Look::CloudStorageSheepIcon());
    box->gemLabel = box->CreateRow({ MIDDLE, first - 2 * ROW_HEIGHT }, Look::CloudStorageGemIcon());
    box->deviceLabel = box->CreateRow({ LEFT, first - 3 * ROW_HEIGHT }, Look::CloudStorageDeviceIcon());

    box->mSpinner = box->overlayBox->AddIcon(Look::CloudStorageSpinner(), { SIZE.x / 2, SIZE.y / 2, -0.2f }, 0.25f);
    box->ToggleSpinner(false);
    box->mButton = BasicButton::CreateTextButton(buttonText, Look::CloudStorageButtonTextMaterial(), Look::SettingsProgressbarThumb(), Look::CloudStorageButtonMaterial(),
        { 0.9f * SIZE.x, 0.2f }, std::move(pressed), object, InputHandler::PRIORITY_HUD_POPUPS, true);
    box->mButton->transform()->setLocalPosition({ SIZE.x / 2, 0.15f, -1 });
    return box;
}

// The icon hangs on the background box and the text on an object of its own, 0.1 further right.
// Anchored on its left, the text begins at the given place however long it gets.
TextBox* SnapshotBox::CreateRow(Vector2 place, Sprite* icon)
{
    backgroundBox->AddIcon(icon, { place.x - 0.1f, place.y, -0.15f }, 0.11f);
    SceneObject* row = SceneObject::Create("Row", object());
    row->transform()->setLocalPosition({ place, -0.15f });
    TextBox* text = Helper::CreateText(*row, Look::CloudStorageMaterial(), "");
    text->setAlignment(TextBox::Alignment::kLeft);
    text->setAnchorX(TextBox::AnchorX::kLeft);
    text->setWordWrap(false);
    return text;
}

void SnapshotBox::Show(const SnapshotData::Texts& texts)
{
    dateLabel->setText(texts.date);
    timeLabel->setText(texts.playTime);
    sheepLabel->setText(texts.sheep);
    gemLabel->setText(texts.gems);
    deviceLabel->setText(texts.deviceName);
}

// Fits each text of a group by itself, then gives the whole group the smallest scale that came
// out, so that the two boxes look alike. Scales of 0.1, 0.08, 0.1 and 0.09 all become 0.08.
void SnapshotBox::UseSameSizes(SnapshotBox& one, SnapshotBox& other)
{
    const auto fit = [](std::initializer_list<TextBox*> texts, float width, float height) {
        float scale = height;
        for (TextBox* text : texts)
        {
            Popup::FitTextBoxInSpace(*text, width, height, height);
            scale = std::min(scale, text->transform()->localScale().x);
        }
        for (TextBox* text : texts)
            text->transform()->setLocalScale(Vector3::one() * scale);
    };
    constexpr float kHeight = 0.1f;
    fit({ one.titleLabel, other.titleLabel }, 0.85f * SIZE.x, 0.125f);
    fit({ one.dateLabel, other.dateLabel, one.timeLabel, other.timeLabel }, SIZE.x - LEFT - 0.06f, kHeight);
    // Sheep and gems share a row, so both get the narrower space right of MIDDLE: 1.05 - 0.651 -
    // 0.06 = 0.339, against 0.7275 for date and time.
    fit({ one.sheepLabel, other.sheepLabel, one.gemLabel, other.gemLabel }, SIZE.x - MIDDLE - 0.06f, kHeight);
    // Any name may stand there: a long one doesn't make the other's smaller.
    fit({ one.deviceLabel }, SIZE.x - LEFT - 0.06f, kHeight);
    fit({ other.deviceLabel }, SIZE.x - LEFT - 0.06f, kHeight);
}

void SnapshotBox::ToggleSpinner(bool enable) { mSpinner->object()->setActive(enable); }
void SnapshotBox::UpdateButton(bool enable) { mButton->setActive(enable); }

// ---------------------------------------------------------------- The cover

void SnapshotBox::SetOverlay(float opacity)
{
    // The clamp makes a fade end at exactly 0 or 1, which the comparisons in Update and
    // ToggleOverlay rely on.
    mOpacity = Clamp(opacity, 0.f, 1.f);
    overlayBox->SetColor(Constant::Color::white.WithAlpha(mOpacity));
}

void SnapshotBox::ToggleOverlay(bool enable, bool fade)
{
    constexpr float kPerSecond = 2;
    const float end = enable ? 1 : 0;
    if (!fade)
        SetOverlay(end);
    // At the wanted end the rate is 0, so a jump also stops a fade that was under way. Otherwise
    // the fade goes on from the present opacity: a full one takes half a second, one turned back
    // at 0.4 takes 0.2 seconds.
    overlayFade = mOpacity == end ? 0 : enable ? kPerSecond : -kPerSecond;
}

void SnapshotBox::Update()
{
    if (mSpinner->object()->active())
        mSpinner->transform()->Rotate(Vector3::forward(), -180 * RealTimesystem::RealDeltaTime());
    if (overlayFade == 0)
        return;
    SetOverlay(mOpacity + overlayFade * RealTimesystem::RealDeltaTime());
    if (mOpacity == 0 || mOpacity == 1)
        overlayFade = 0;
}

void SnapshotBox::CreateSnapshotMessage(const std::string& key)
{
    // A second message reuses the text of the first, so there is one at most.
    if (!mSnapshotNotification)
    {
        SceneObject* message = SceneObject::Create("Notification", overlayBox->object());
        message->transform()->setLocalPosition({ SIZE.x / 2, 0.55f * SIZE.y, -0.05f });
        mSnapshotNotification = Helper::CreateText(*message, Look::CloudStorageMaterial(), "");
        // The text is made later than the rest of the box, so it takes over the layer that the box
        // has by now.
        message->SetLayer(object()->layer(), true);
    }
    mSnapshotNotification->setText(kzutil::Language::Get(key));
    // Fitted again for each message, as the scale of the last one needn't suit the new text.
    Popup::FitTextBoxInSpace(*mSnapshotNotification, 0.8f * SIZE.x, 0.5f * SIZE.y, 0.1f);
    ToggleOverlay(true, false);
}

// Takes away the message but leaves the cover as it is; ToggleOverlay lifts that.
bool SnapshotBox::RemoveSnapshotMessage()
{
    if (!mSnapshotNotification)
        return false;
    Destroy(mSnapshotNotification->object());
    // Cleared at once, so that the next CreateSnapshotMessage makes a new text and doesn't write
    // to the destroyed one.
    mSnapshotNotification.reset();
    return true;
}
