/*
 * Builds a row of buttons, one for each supported asset bundle definition, and colours the one in
 * use. A press recolours the row, then has the button store its definition, save and reload the
 * game. The button's text is the definition's name and serves as the key for both the comparison
 * and the switch.
 */
#include "Scripts/OnScreen/OnScreenAssetBundles.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/AssetBundleDefinition.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/Constant.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/SaveGame/SaveGameManager.h"

const ComponentClass<OnScreenAssetBundles> OnScreenAssetBundles::registered =
    ComponentClass<OnScreenAssetBundles>("OnScreenAssetBundles").Base<OnScreenWindow>();

void OnScreenAssetBundles::PresetButton::SetActive(bool active) { color = active ? Constant::Color::green : Constant::Color::white; }

void OnScreenAssetBundles::PresetButton::ReloadAssetBundles() const
{
    AssetBundleManager* bundles = AssetBundleManager::instance();
    SaveGameManager* game = GlobalGameObjects::SaveGameManager();
    if (!game || text == bundles->GetDefinition())
        return;
    // Set before the save and the reload, so that both run with the new definition in place.
    bundles->SetDefinition(text);
    game->Save(SaveGameManager::SaveEventType::kTriggeredByUser, true);
    game->ReloadGame();
}

void OnScreenAssetBundles::Created()
{
    for (const AssetBundleDefinition* definition : AssetBundleManager::instance()->GetSupportedDefinitions())
    {
        // The callback keeps a reference to the element, which a deque leaves valid when it grows
        // at its end.
        PresetButton& preset = mBtnPresets.emplace_back(definition->name);
        preset.callback = [this, &preset] { OnPresetPressed(preset); };
    }
    OnScreenElement::LinkRow(mBtnPresets);
    if (!mBtnPresets.empty())
        firstSelected = &mBtnPresets.front();
}

void OnScreenAssetBundles::Mark(const std::string& definition)
{
    for (PresetButton& preset : mBtnPresets)
        preset.SetActive(preset.text == definition);
}

void OnScreenAssetBundles::OnWindowOpened()
{
    const std::string current = AssetBundleManager::instance()->GetDefinition();
    Mark(current);
    // Replaces the first button chosen in Created(); if no name matches, the earlier choice stays.
    for (PresetButton& preset : mBtnPresets)
        if (preset.text == current)
            firstSelected = &preset;
}

void OnScreenAssetBundles::OnPresetPressed(const PresetButton& pressed)
{
    Mark(pressed.text);
    pressed.ReloadAssetBundles();
}

void OnScreenAssetBundles::DrawWindow() { DrawRow(mBtnPresets); }
