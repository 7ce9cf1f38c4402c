// PopupSettingsPage.h
// The base of the settings and of the pages that open from them: a wooden frame with a headline and a close button,
// in the middle of the screen. It grows out of the button that opened the settings. A page that closes brings the
// settings back.
//
// Its origin is its lower left corner.
#pragma once

#include "Engine/Core/SceneObject.h"
#include "Scripts/Menu/Popups/Popup.h"

class PopupSettingsPage : public Popup
{
public:
    static constexpr Color CREAM = { 254 / 255.f, 254 / 255.f, 218 / 255.f };       // of boxes on the page
    static constexpr Color TRACK = { 196 / 255.f, 196 / 255.f, 143 / 255.f };       // of sliders and scrollbars

    void ClosePopup() override;

protected:
    static constexpr float BORDER = 0.2f;               // the frame's wood

    struct Frame
    {
        Vector2 size;
        Vector2 headlineSize;
        Sprite* icon = nullptr;                         // beside the headline
        Sprite* closeButton = nullptr;                  // none: it is left in another way
        Color color;                                    // behind both
        Sprite* back = nullptr;                         // the wood and the paper; none: those of the settings
        Sprite* front = nullptr;
    };
    // Above a 'target' without an object it grows out of the middle of the screen.
    template <class Page> static Page* NewPage(const char* name, const Frame& frame, const std::string& headline, SceneObject* target)
    {
        auto* page = SceneObject::Create(name)->Add<Page>();
        page->BuildFrame(frame, headline, target);
        return page;
    }
    void PlaceInMiddle();                               // when everything is built

    Vector3 GetPositionForRootObject() override { return screenPosition; }

    Vector3 screenPosition;                             // what it grows out of
    bool isMainmenu = false;

private:
    static const ComponentClass<PopupSettingsPage> registered;

    void BuildFrame(const Frame& frame, const std::string& headline, SceneObject* target);

    Vector2 mSize;
};
