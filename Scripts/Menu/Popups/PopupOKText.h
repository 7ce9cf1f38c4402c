// PopupOKText.h
// Tells the player something that needs more words.
#pragma once

#include "Scripts/Menu/Popups/PopupOK.h"

class PopupOKText : public PopupOK
{
public:
    static Popup* Create(const PopupQueue::PopupOKTextParameters& parameters);

private:
    static const ComponentClass<PopupOKText> registered;
};
