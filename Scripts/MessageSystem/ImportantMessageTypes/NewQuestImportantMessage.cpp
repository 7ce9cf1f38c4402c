/*
 * Fills the title, text and look of the base class from QuestData and lets it build the banner, so
 * QuestData has to be complete before Initialize runs; without an icon the success look keeps its
 * own.
 */
#include "Scripts/MessageSystem/ImportantMessageTypes/NewQuestImportantMessage.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/MessageSystem/MessageSystem.h"

const ComponentClass<NewQuestImportantMessage> NewQuestImportantMessage::registered =
    ComponentClass<NewQuestImportantMessage>("NewQuestImportantMessage").Base<ImportantMessageGems>();

// The message looks like that of a success.
void NewQuestImportantMessage::Initialize(MessageSystem& messageSystem)
{
    title = QuestData.Heading;
    text = QuestData.Text;
    data = messageSystem.iapSuccessMessageData;
    if (QuestData.Icon)
        data.icon = QuestData.Icon;
    ImportantMessageGems::Initialize(messageSystem);
}
