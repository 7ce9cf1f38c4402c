/*
 * Waits for the game to be in its Game state, counts down three seconds in the log and then shows
 * a quest message filled from the scene's values.
 */
#include "Scripts/DebugStuff/Dummy.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/MessageSystem/ImportantMessageTypes/NewQuestImportantMessage.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/Social/SocialQuestManager.h"

const ComponentClass<Dummy> Dummy::registered =
    ComponentClass<Dummy>("Dummy").Field("icon", &Dummy::Icon).Field("text", &Dummy::Text).Field("heading", &Dummy::Heading);

void Dummy::Start()
{
    if (SocialQuestManager::GOOGLE_QUESTS())
        StartRoutine(ShowMessage());
}

Routine Dummy::ShowMessage()
{
    while (GlobalGameObjects::StateHandler()->GetState() != StateHandler::State::Game)
        co_await NextFrame();
    // The state isn't asked again during the countdown.
    for (int seconds = 3; seconds > 0; --seconds)
    {
        LogInfo("Important message in: " + std::to_string(seconds));
        co_await Seconds(1);
    }
    // The message is shown first and gets its content through the returned pointer; the three
    // values must keep the order of QuestData's fields.
    if (MessageSystem* messages = GlobalGameObjects::MessageSystem())
        messages->ShowImportantMessage<NewQuestImportantMessage>()->QuestData = { Icon, Text, Heading };
}
