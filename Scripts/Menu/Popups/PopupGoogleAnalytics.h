// PopupGoogleAnalytics.h
// Asks at the first start whether the game may count how it is played. Whoever wants to know more first reads the
// privacy policy; the question waits.
#pragma once

#include "Scripts/Menu/Popups/PopupYesNoText.h"

class PopupGoogleAnalytics : public PopupYesNoText
{
public:
    static Popup* Create(const PopupQueue::PopupGoogleAnalyticsParameters& parameters);

private:
    static const ComponentClass<PopupGoogleAnalytics> registered;

    Row GetButtons(float width, const PopupQueue::PopupYesNoParameters& parameters);
};
