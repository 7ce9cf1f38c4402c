// TutorialElementSpeechBubbleBook.h
// What the book of adventures says to the player.
#pragma once

#include "Scripts/Tutorial/TutorialElement.h"

#include <string>

class TutorialElementSpeechBubbleBook : public TutorialElement
{
public:
    TutorialElementSpeechBubbleBook(Tutorial& tutorial, std::string description);

    void Show() override;

private:
    void OnConfirm();

    std::string mDescription;
};
