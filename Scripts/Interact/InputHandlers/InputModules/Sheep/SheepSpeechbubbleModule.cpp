/*
 * Keeps a sheep in StateTutorialTalk as long as it is spoken with. The state is forced at the
 * start and again after a long press, while a press shorter than Config::TapDuration() goes to the
 * base class, which closes the popup.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Sheep/SheepSpeechbubbleModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/Config.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateTutorialTalk.h"

const ComponentClass<SheepSpeechbubbleModule> SheepSpeechbubbleModule::registered =
    ComponentClass<SheepSpeechbubbleModule>("SheepSpeechbubbleModule").Base<SpeechbubbleModule>();

void SheepSpeechbubbleModule::Start()
{
    SpeechbubbleModule::Start();
    // A sheep that already talks isn't forced into the state a second time, and without a state
    // machine nothing happens.
    if (const auto* states = Get<SheepStateMachine>(); states && !states->Is<StateTutorialTalk>())
        Talk();
}

void SheepSpeechbubbleModule::Talk()
{
    if (auto* states = Get<SheepStateMachine>())
        states->Force<StateTutorialTalk>();
}

// A longer press only talks, too: it doesn't drag the sheep out of the conversation.
bool SheepSpeechbubbleModule::InputEnd(ActivatedByInputMethod inputMethod)
{
    if (inputTime() < Config::TapDuration())
        return SpeechbubbleModule::InputEnd(inputMethod);
    Talk();
    return true;
}
