// TalkToSheepConnector.h
// What two sheep chat: one of three conversations.
#pragma once

#include "Scripts/Sheep/AI/InteractionConnector.h"

class TalkToSheepConnector : public InteractionConnector
{
public:
    int dialogCounter = 0;                              // how much of it is over

protected:
    void OnArrived() override;

private:
    void GoOn(PlanInteraction& sender);

    int mConversation = 0;
};
