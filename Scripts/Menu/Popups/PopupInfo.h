// PopupInfo.h
// Who made the game, and with what: a long text to scroll through, and the way to the privacy policy.
#pragma once

#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupScrolledPage.h"

class PopupInfo : public PopupScrolledPage
{
public:
    static Popup* Create(const PopupQueue::PopupInfoParameters& parameters);

    static void ShowPrivacyPolicy();                    // in the browser
    // Around its own middle. The label takes at most that part of it.
    static SceneObject* CreatePrivacyPolicyButton(Vector2 size, float labelPart);

    void ClosePopup() override;

protected:
    PopupInputhandler* AddPopupInputhandler() override;

private:
    static const ComponentClass<PopupInfo> registered;
};
