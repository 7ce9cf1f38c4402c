// CloudStorageDisplay.h
// The small line at the screen's lower edge: that the game looks up at the cloud, and how that ended.
#pragma once

#include "Engine/Core/Behaviour.h"

class SpriteRenderer;
class TextBox;

class CloudStorageDisplay : public Behaviour
{
public:
    enum class NotificationState
    {
        None = 0,
        Pending = 1,
        Failed = 2,
        Succeeded = 3,
        Interrupted = 4,
    };

    static CloudStorageDisplay* Create();       // on the interface's camera

    // An end is shown only once, and only after a beginning was.
    void ChangeNotification(NotificationState state, const char* text = nullptr);       // without one it's the state's own
    NotificationState State() const { return currentState; }

protected:
    void Update() override;

private:
    static const ComponentClass<CloudStorageDisplay> registered;

    void BeginState();
    void Arrange();
    float PulsingAlpha();
    void SetAlpha(float alpha);

    Ref<SpriteRenderer> cloudStorageRenderer;
    Ref<TextBox> cloudStorageText;
    NotificationState currentState = NotificationState::None;
    const char* mText = nullptr;
    bool stateChange = false;
    bool firstVisualization = false;            // it comes up from nothing; later it only pulses
    bool visualizeSync = false;                 // a beginning was shown
    float fadeTimer = 0;
};
