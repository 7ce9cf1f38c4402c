// PopupUnlockedEnvironment.h
// The player's level has unlocked an environment: the dialog shows it and what it costs, and asks whether the flock
// shall move there.
#pragma once

#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"

class PopupUnlockedEnvironment : public Popup
{
public:
    static Popup* Create(const PopupQueue::PopupUnlockedEnvironmentParameters& parameters);
    void ClosePopup() override { RemovePopup(object()); }

protected:
    void Start() override;
    void Destroyed() override;

private:
    static const ComponentClass<PopupUnlockedEnvironment> registered;

    void CreateHeadlineText();
    void CreateAnswer(const char* name, Sprite* sprite, Vector2 place, const Action& callback);
    void CreateQuestion(const std::string& key);
    void CreatePrices(const PopupQueue::PopupUnlockedEnvironmentParameters& parameters);
    void CreateSale(int percentage);
    void CreateSpeechBubble(const std::string& text);
};
