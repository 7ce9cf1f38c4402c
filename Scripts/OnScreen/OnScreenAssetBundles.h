// OnScreenAssetBundles.h
// Changes to another set of asset bundles; the game is loaded anew then.
#pragma once

#include "Scripts/OnScreen/OnScreenButton.h"
#include "Scripts/OnScreen/OnScreenWindow.h"

#include <deque>

class OnScreenAssetBundles : public OnScreenWindow
{
public:
    struct PresetButton : OnScreenButton        // named after its definition
    {
        using OnScreenButton::OnScreenButton;
        void SetActive(bool active);
        void ReloadAssetBundles() const;        // unless they are loaded already
    };

    std::string windowTitle() const override { return "AssetBundles"; }
    void OnWindowOpened() override;

protected:
    void Created() override;
    void DrawWindow() override;

private:
    static const ComponentClass<OnScreenAssetBundles> registered;
    void OnPresetPressed(const PresetButton& pressed);
    void Mark(const std::string& definition);

    std::deque<PresetButton> mBtnPresets;
};
