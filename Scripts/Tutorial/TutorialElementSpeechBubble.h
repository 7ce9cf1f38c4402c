// TutorialElementSpeechBubble.h
// What the tutorial's target says to the player, mostly a sheep. It goes on when the player taps the bubble.
#pragma once

#include "Scripts/Tutorial/TutorialElement.h"

#include <string>

class SceneObject;

class TutorialElementSpeechBubble : public TutorialElement
{
public:
    // A key, or a text as it is.
    TutorialElementSpeechBubble(Tutorial& tutorial, std::string description, bool useSmileAnimation);

    void Show() override;
    void SetDescription(std::string description) { mDescription = std::move(description); }

private:
    void OnConfirm();
    bool IsFollowedByBubble() const;
    SceneObject* GetAnchor() const;

    std::string mDescription;
    bool mUseSmileAnimation;
};
