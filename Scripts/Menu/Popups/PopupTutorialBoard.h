// PopupTutorialBoard.h
// A small blackboard on which a moving picture shows what a tutorial wants, with a line above it that says so.
#pragma once

#include "Scripts/Menu/Popups/PopupBlackboard.h"
#include "Scripts/Menu/Popups/PopupQueue.h"

class PopupTutorialBoard : public PopupBlackboard
{
public:
    static Popup* Create(const PopupQueue::PopupTutorialBoardParameters& parameters);

    void ClosePopup() override;

private:
    static const ComponentClass<PopupTutorialBoard> registered;

    void CreateDescription(const std::string& text);
    void OnConfirmed(const Action& callback);
};
