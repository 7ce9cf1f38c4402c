// VideoInterstitialMessage.h
// Tells that a film is about to begin: a bar runs out in ten seconds. For a gem the player is spared it.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/MessageSystem/IMessageType.h"

#include <string>

class TextBox;

class VideoInterstitialMessage : public IMessageType
{
public:
    static constexpr int GEMS_TO_SKIP_INTERSTITIAL = 1;
    static constexpr float TIME_TO_SKIP = 10;           // seconds

    Event<> OnMessageSkipped;                           // there's no film after it
    void AbortMessage();                                // ends it at once, without a film

    void Initialize() override;
    void PauseMessage() override;
    void UnpauseMessage() override;

protected:
    void Update() override {}                           // its routine knows when it ends
    void OnTapped() override {}
    void RemoveObject() override;

private:
    static const ComponentClass<VideoInterstitialMessage> registered;

    static std::string CountdownText(int seconds);
    void CreateButton();
    void OnSkipButtonClicked();
    void OnSkipConfirmed();
    Routine UpdateMessage();
    Routine Open();
    Routine UpdateCounter();
    Routine Close();

    Ref<SceneObject> mRoot;
    Ref<StretchBox> mProgressbar;
    Ref<TextBox> mText;
    int mDisplayedTime = 0;
    bool mSkipped = false;
};
