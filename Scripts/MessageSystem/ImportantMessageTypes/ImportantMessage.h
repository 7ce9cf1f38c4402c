// ImportantMessage.h
// A banner that slides in from above the screen, stays for a while and slides back. It lies above dialogs, and
// nothing makes it wait. A tap sends it away.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class MessageSystem;

class ImportantMessage : public Behaviour
{
public:
    static constexpr float TIME_TO_FADE_MESSAGE = 0.33f;        // seconds, each way

    virtual void Initialize(MessageSystem& messageSystem) { mMessageSystem = &messageSystem; }      // its turn has come

protected:
    void AddInputComponents(Vector3 size);
    void StartMessage(Vector3 hiddenPosition, Vector3 visiblePosition, float timeVisible);
    virtual void OnTapped();
    virtual void RemoveMessage();

    Ref<MessageSystem> mMessageSystem;

private:
    static const ComponentClass<ImportantMessage> registered;

    Routine Run();
    Routine Slide(Vector3 from, Vector3 to);

    Vector3 mHiddenPosition;
    Vector3 mVisiblePosition;
    float mTimeVisible = 0;                     // seconds left
    bool mIsFading = false;                     // it slides
};
