/*
 * Builds a box with a toggle in its middle and the words for off and on at its sides. Create makes
 * the labels before the toggle, because ShowState restyles both words along with the thumb's icon.
 * A new value from the toggle passes through a wrapper that updates the look first and then tells
 * the caller's callback. The value itself is kept by the toggle alone.
 */
#include "Scripts/Menu/Popups/SwitchBox.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupSettingsPage.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/CustomMeshGeneration/Toggle.h"

using Pictures = PopupConfiguration;

const ComponentClass<SwitchBox> SwitchBox::registered = ComponentClass<SwitchBox>("SwitchBox");

static constexpr Color FILLING = { 110 / 255.f, 159 / 255.f, 202 / 255.f };

SwitchBox* SwitchBox::Create(SceneObject* parent, Vector3 position, const Look& look, bool value, std::function<void(bool)> callback)
{
    SceneObject* object = SceneObject::Create("ToggleBox", parent);
    object->transform()->setLocalPosition(position);
    StretchBox::Create(look.size.x, look.size.y, 0.1f, Pictures::SettingsSliderBackground(), Pictures::PopupBackgroundMaterial(), true)
        ->PlaceOn(object, {})
        ->SetColor(PopupSettingsPage::CREAM);
    auto* box = object->Add<SwitchBox>();
    // CreateLabel and CreateToggle read their sizes from mLook, so it has to be set before them.
    box->mLook = look;
    box->textBoxOff = box->CreateLabel("TextOff", "T_NOTIFICATION_OFF", -1);
    box->textBoxOn = box->CreateLabel("TextOn", "T_NOTIFICATION_ON", 1);
    // The longer word decides for both: fitted scales of 0.1 and 0.07 make both 0.07.
    const float scale = std::min(box->textBoxOff->transform()->localScale().x, box->textBoxOn->transform()->localScale().x);
    for (TextBox* text : { box->textBoxOff.get(), box->textBoxOn.get() })
        text->transform()->setLocalScale(Vector3::one() * scale);
    box->CreateToggle(value, std::move(callback));
    return box;
}

// The side is -1 for left of the switch and 1 for right of it. In a box 1 wide with a switch of
// 0.3, fromMiddle is 0.214: the left word ends at 0.286, the right one begins at 0.714, and each
// may be 0.27 wide, which leaves 0.016 to the edge.
TextBox* SwitchBox::CreateLabel(const char* name, const char* key, float side)
{
    constexpr float kGap = 0.064f;
    const float fromMiddle = mLook.switchSize.x / 2 + kGap;
    SceneObject* label = SceneObject::Create(name, object());
    label->transform()->setLocalPosition({ mLook.size.x / 2 + side * fromMiddle, mLook.size.y / 2, -0.075f });
    TextBox* text = Helper::CreateText(*label, Pictures::TextToggledOff(), kzutil::Language::Get(key));
    text->setAnchorX(side < 0 ? TextBox::AnchorX::kRight : TextBox::AnchorX::kLeft);
    Popup::FitTextBoxInSpace(*text, mLook.size.x / 2 - fromMiddle - kGap / 4, mLook.size.y / 2, 0.1f);
    return text;
}

void SwitchBox::CreateToggle(bool value, std::function<void(bool)> callback)
{
    // Both halves of the track share one sprite and differ in colour. The thumb starts with the
    // icon for on, whatever the value; ShowState puts that right at the end.
    const Slider::Look look = {
        .backgroundSprite = Pictures::SettingsProgressbarBackground(), .backColor = PopupSettingsPage::TRACK,
        .foregroundSprite = Pictures::SettingsProgressbarBackground(), .frontColor = FILLING,
        .thumbSprite = Pictures::SettingsProgressbarThumb(), .thumbIcon = mLook.iconOn,
    };
    SceneObject* object = SceneObject::Create("Toggle", this->object());
    object->transform()->setLocalPosition({ 0, 0, -0.05f });
    auto* toggle = object->Add<Toggle>();
    const auto changed = [this, callback = std::move(callback)](bool newValue) {
        // The toggle reports its first value from within Init, when mToggle isn't set yet and
        // ShowState couldn't use it. The caller's callback still hears of it, before Create has
        // returned the box.
        if (mToggle)
            ShowState(newValue);
        callback(newValue);
    };
    // Half of what the switch leaves free on each axis centres it: (1 - 0.3) / 2 = 0.35 from the
    // left.
    toggle->Init((mLook.size - mLook.switchSize) / 2, mLook.switchSize, InputHandler::PRIORITY_HUD_POPUPS, 0.1f * mLook.size.y, look, value,
        mLook.material ? mLook.material : Pictures::SettingsProgressbarMaterial(), changed);
    mToggle = toggle;
    ShowState(value);
}

void SwitchBox::ShowState(bool value)
{
    mToggle->ReplaceToggleSprite(value ? mLook.iconOn : mLook.iconOff);
    BitmapManager::SetupMaterial(textBoxOn, value ? Pictures::TextToggledOn() : Pictures::TextToggledOff(), false);
    BitmapManager::SetupMaterial(textBoxOff, value ? Pictures::TextToggledOff() : Pictures::TextToggledOn(), false);
}

void SwitchBox::SetEnabled(bool enable)
{
    // The toggle keeps its value while disabled, so enabling asks it which word to highlight.
    mToggle->UpdateButtonToggle(enable);
    if (enable)
        return ShowState(mToggle->GetValue());
    for (TextBox* text : { textBoxOn.get(), textBoxOff.get() })
        BitmapManager::SetupMaterial(text, Pictures::TextToggledOff(), false);
}

InputHandler* SwitchBox::GetInputHandler() const { return mToggle->Get<InputHandler>(); }
