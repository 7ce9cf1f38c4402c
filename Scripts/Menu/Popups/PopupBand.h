// PopupBand.h
// The base of dialogs that lie across the whole screen: they unfold from their middle line, and have their title and
// the way back at the upper edge.
#pragma once

#include "Scripts/Menu/Popups/Popup.h"

class ScrollAreaModule;

class PopupBand : public Popup
{
public:
    void ClosePopup() override { RemovePopup(object()); }

protected:
    void UpdateFadeIn(float percentage) override;
    void UpdateFadeOut(float percentage) override;
    void OnFadeOutFinished() override;

    Vector2 SIZE() const;                               // as wide as the screen
    void CreateBand(Sprite* background);
    // The way back begins that far from the left edge. How much room it needs there.
    float CreateBackButton(Sprite* background, Sprite* arrow, float left);
    void CreateTitle(const std::string& title, Material* material, Color behind, float roomAtEdges);
    // Things that are one unit wide, side by side: spread over the width when they fit, to be scrolled when they don't.
    struct Row
    {
        ScrollAreaModule& scroll;
        SceneObject& content;                           // carries them
        float first;                                    // the x of the first one's middle
        float step;                                     // from one to the next
        bool fits;                                      // nothing has to be scrolled
        float PlaceOf(int index) const { return first + step * static_cast<float>(index); }
    };
    Row CreateRow(int amount);
    void PlaceBand();                                   // below the experience bar; last of all

    static constexpr float kHeaderDepth = 0.075f;       // of its middle, below the upper edge
    Action mFadeOutFinishedAction;
    float extensionScale = 1;                           // smaller: there is something below it. Set before the rest

private:
    static const ComponentClass<PopupBand> registered;
};
