// PopupYesNoText.h
// Asks the player a question that needs more words.
#pragma once

#include "Scripts/Menu/Popups/PopupYesNo.h"

class PopupYesNoText : public PopupYesNo
{
public:
    static Popup* Create(const PopupQueue::PopupYesNoTextParameters& parameters);

protected:
    // Yes is an answer here also when nobody waits for it.
    Row GetButtons(float width, PopupQueue::PopupYesNoParameters parameters);

private:
    static const ComponentClass<PopupYesNoText> registered;
};
