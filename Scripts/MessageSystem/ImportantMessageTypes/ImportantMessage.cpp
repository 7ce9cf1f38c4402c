/*
 * Moves a banner from a hidden place to a visible one and back, then destroys it. Initialize just
 * stores the message system; a derived class builds the look, calls AddInputComponents for the
 * taps and StartMessage for the movement. Run then does the rest in order: slide in, wait, slide
 * out, remove.
 */
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/ImportantMessageTypes/ImportantMessage.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"

const ComponentClass<ImportantMessage> ImportantMessage::registered = ComponentClass<ImportantMessage>("ImportantMessage");

void ImportantMessage::AddInputComponents(Vector3 size)
{
    object()->setLayer(LayerID::UI);
    object()->Add<BoxCollider>()->setSize(size);
    object()->Add<ModularInputHandler>()->SetPriority(InputHandler::PRIORITY_HUD_IMPORTANT_MESSAGE);
    auto* button = object()->Add<ButtonInputHandler>();
    button->ShouldBounce(false);
    button->OnInputEnd.Add(this, &ImportantMessage::OnTapped);
}

void ImportantMessage::StartMessage(Vector3 hiddenPosition, Vector3 visiblePosition, float timeVisible)
{
    mHiddenPosition = hiddenPosition;
    mVisiblePosition = visiblePosition;
    mTimeVisible = timeVisible;
    StartRoutine(Run());
}

Routine ImportantMessage::Run()
{
    co_await Slide(mHiddenPosition, mVisiblePosition);
    // OnTapped ends this wait by setting the time to 0, so the way out is the same with and
    // without a tap.
    for (; mTimeVisible > 0; mTimeVisible -= RealTimesystem::RealDeltaTime())
        co_await NextFrame();
    co_await Slide(mVisiblePosition, mHiddenPosition);
    RemoveMessage();
}

Routine ImportantMessage::Slide(Vector3 from, Vector3 to)
{
    mIsFading = true;
    for (float time = 0; time < TIME_TO_FADE_MESSAGE;)
    {
        // The cap makes the last step end exactly at the target: 0.32 plus a frame of 0.016
        // becomes 0.33, a share of 1.
        time = std::min(time + RealTimesystem::RealDeltaTime(), TIME_TO_FADE_MESSAGE);
        transform()->setPosition(from + (to - from) * (time / TIME_TO_FADE_MESSAGE));
        co_await NextFrame();
    }
    mIsFading = false;
}

void ImportantMessage::OnTapped()
{
    // Taps during a slide are ignored, so one on the way in doesn't cost the banner its waiting
    // time.
    if (!mIsFading)
        mTimeVisible = 0;
}

void ImportantMessage::RemoveMessage() { Destroy(object()); }
