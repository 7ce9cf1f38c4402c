// TutorialElementSpeechBubbleShop.h
// What the shop's chest says to the player.
#pragma once

#include "Scripts/Tutorial/TutorialElement.h"

#include <string>

class TutorialElementSpeechBubbleShop : public TutorialElement
{
public:
    TutorialElementSpeechBubbleShop(Tutorial& tutorial, std::string description);

    void Show() override;

private:
    void OnConfirm();

    std::string mDescription;
};
