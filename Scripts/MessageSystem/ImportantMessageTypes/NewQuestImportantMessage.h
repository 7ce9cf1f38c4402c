// NewQuestImportantMessage.h
// A quest that is new or solved: the picture that its service has for it, a headline and its name.
#pragma once

#include "Scripts/MessageSystem/ImportantMessageTypes/ImportantMessageGems.h"

class NewQuestImportantMessage : public ImportantMessageGems
{
public:
    struct MessageData
    {
        Ref<Sprite> Icon;
        std::string Text;                       // the quest's name; may be empty
        std::string Heading;
    };
    MessageData QuestData;

    void Initialize(MessageSystem& messageSystem) override;

private:
    static const ComponentClass<NewQuestImportantMessage> registered;
};
