// PopupYesNoText.h
// Asks the player a question that needs more words.
#pragma once

#include "Scripts/Menu/Popups/PopupYesNo.h"

class PopupYesNoText : public PopupYesNo
{
public:
    static Popup* Create(const PopupQueue::PopupYesNoTextParameters& parameters);

private:
    static const ComponentClass<PopupYesNoText> registered;
};
