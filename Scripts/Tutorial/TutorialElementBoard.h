// TutorialElementBoard.h
// A board on which a moving picture shows what to do. Afterwards a balloon reminds of it until the player has done it.
#pragma once

#include "Scripts/Tutorial/TutorialElement.h"

#include <string>

class TutorialElementBoard : public TutorialElement
{
public:
    TutorialElementBoard(Tutorial& tutorial, std::string description, std::string animationName, int xp);

    void Show() override;

private:
    void OnConfirm();

    std::string mDescription;
    std::string mAnimationName;
    int mXp;                                            // for doing it
};
