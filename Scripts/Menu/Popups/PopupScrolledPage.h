// PopupScrolledPage.h
// A page of the settings with more to read than it has room for: a box whose content is dragged up and down, and a
// scrollbar beside it.
#pragma once

#include "Engine/Maths/Geometry.h"
#include "Scripts/Menu/Popups/PopupSettingsPage.h"

class ScrollAreaModule;

class PopupScrolledPage : public PopupSettingsPage
{
public:
    void ClosePopup() override;
    void ForceScroll(float value);                      // 1: to the beginning

protected:
    static constexpr float TEXT_SCALE = 0.1f;
    static constexpr float MARGIN = 0.07f;              // around what is in the box

    // The content hangs from its own origin, and is as long as that.
    void CreateTextBox(Rect box, SceneObject& content, float length);
    // Texts of that material are seen only inside the box. How large that is, the material says.
    void CutOff(Material* textMaterial);

    void AfterUpdate() override;

private:
    static const ComponentClass<PopupScrolledPage> registered;

    Ref<SceneObject> mBox;
    Ref<ScrollAreaModule> mScrollModule;
    std::vector<Ref<Material>> mTextMaterials;
};
