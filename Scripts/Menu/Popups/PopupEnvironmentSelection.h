// PopupEnvironmentSelection.h
// Where the flock can move: a card for each of the other environments. A tap buys it or moves there; a locked one
// says from which level on it can be had.
#pragma once

#include "Scripts/Menu/Popups/PopupAttributes.h"
#include "Scripts/Menu/Popups/PopupBand.h"
#include "Scripts/Menu/Popups/PopupQueue.h"

#include <memory>

class EnvironmentData;
class ScrollAreaModule;
class SpriteRenderer;

class PopupEnvironmentSelection : public PopupBand, public PopupSupportsResourceBarAttribute
{
public:
    PopupEnvironmentSelection();
    ~PopupEnvironmentSelection() override;

    static Popup* Create(const PopupQueue::PopupEnvironmentSelectionParameters& parameters);
    void UpdateDisplays();                              // what the player has changed meanwhile

protected:
    void Start() override;
    void FollowScreen() override;
    PopupInputhandler* AddPopupInputhandler() override;
    void Destroyed() override;

private:
    static const ComponentClass<PopupEnvironmentSelection> registered;

    class Environment;                                  // a card

    float CreateIcon(Sprite* background, Sprite* icon);         // how wide it is
    void CreateSelection(Vector2 cardSize);
    void PlaceCards();

    std::vector<std::unique_ptr<Environment>> mEnvironments;
};
