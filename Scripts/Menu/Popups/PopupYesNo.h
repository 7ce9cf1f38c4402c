// PopupYesNo.h
// Asks the player a question. The back key and a press beside it mean no; the dialog answers once.
#pragma once

#include "Scripts/Menu/Popups/PopupOK.h"

class PopupYesNo : public PopupOK
{
public:
    static Popup* Create(const PopupQueue::PopupYesNoParameters& parameters);

    void ClosePopup() override;

protected:
    // No on the left, yes on the right, where the pad begins.
    Row GetButtons(float width, const PopupQueue::PopupYesNoParameters& parameters);

private:
    static const ComponentClass<PopupYesNo> registered;
};
