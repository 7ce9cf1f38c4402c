// PopupVideoBalloon.h
// Offers a video for what a balloon carries. After a yes it stays, with a spinner on the button, until whoever shows
// the video closes it.
#pragma once

#include "Scripts/Menu/Popups/PopupYesNoText.h"

class PopupVideoBalloon : public PopupYesNoText
{
public:
    static Popup* Create(const PopupQueue::PopupVideoBalloonParameters& parameters);

    void EnableSpinner(bool enable);                    // yes can't be pressed any more, either way

    static Ref<PopupVideoBalloon> mBalloonPopup;        // the latest one

protected:
    void Update() override;

private:
    static const ComponentClass<PopupVideoBalloon> registered;

    Row GetButtons(const PopupQueue::PopupVideoBalloonParameters& parameters);
    void CreateSpinner(Sprite* sprite);

    Ref<SceneObject> mSpinner;                          // on the yes button
};
