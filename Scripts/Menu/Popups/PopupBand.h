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
    void FollowScreen() override;

    Vector2 SIZE() const;                               // as wide as the screen
    void CreateBand(Sprite* background);
    // The way back begins that far from the left edge. How much room it needs there.
    float CreateBackButton(Sprite* background, Sprite* arrow, float left);
    void CreateTitle(const std::string& title, Material* material, Color behind, float roomAtEdges);
    // Things that are one unit wide, side by side: spread over the width when they fit, to be scrolled when they don't. Its
    // scrolled object carries them.
    ScrollAreaModule& CreateRow(int amount);
    float PlaceInRow(int index) const;                  // the x of that one's middle
    bool FitsRow() const;                               // nothing has to be scrolled
    void PlaceBand();                                   // below the experience bar; last of all

    static constexpr float kHeaderDepth = 0.075f;       // of its middle, below the upper edge
    Ref<SceneObject> mLeftEdge;                         // of the screen: carries what belongs there
    Action mFadeOutFinishedAction;
    float extensionScale = 1;                           // smaller: there is something below it. Set before the rest

private:
    static const ComponentClass<PopupBand> registered;

    float GapInRow() const;                             // when it's spread over the width
    void PlaceRow();

    Ref<SceneObject> mTitle;
    float mTitleWidth = 0;
    float mTitleMargin = 0;                             // what it leaves free at each edge
    Ref<ScrollAreaModule> mRow;
    int mAmountInRow = 0;
};
