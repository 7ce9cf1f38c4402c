// OnScreenLog.h
// Shows what the game writes to its log, the newest first. The messages live as long as the program: after the
// pasture is loaded anew the next window has them too.
#pragma once

#include "Engine/Core/Log.h"
#include "Scripts/OnScreen/OnScreenButton.h"
#include "Scripts/OnScreen/OnScreenScrollArea.h"
#include "Scripts/OnScreen/OnScreenWindow.h"

#include <deque>
#include <memory>

class OnScreenLog : public OnScreenWindow
{
public:
    static constexpr int MAX_NUMBER_OF_MESSAGES = 100;

    class LogMessage
    {
    public:
        struct LogMessageButton : OnScreenButton
        {
            OnScreenScrollArea* parentArea = nullptr;           // scrolls to it when it gets the pad's focus
            void OnGamepadActive() override;
        };

        explicit LogMessage(const LogLine& line);
        void DrawMessage(float maxWidth);
        static std::string Wrap(const std::string& content, float maxWidth);

        LogLevel logType;
        bool foldout = false;                                   // the stack is shown
        std::string message;
        std::string stackTrace;
        LogMessageButton btnFold;
        LogMessageButton btnRemove;
    };

    std::string windowTitle() const override;
    void OnLogMessageReceived(const LogLine& line);             // one with "NO LOG" in it isn't shown

protected:
    void Created() override;
    void Start() override;
    void Update() override;
    void Destroyed() override;
    void DrawWindow() override;

private:
    static const ComponentClass<OnScreenLog> registered;
    static std::deque<std::unique_ptr<LogMessage>> mMessages;   // the newest first

    void CreateButtons();
    void Resize();
    void Adopt(LogMessage& message);
    void RequestRemoval(LogMessage& message);
    void Erase(const LogMessage* message);
    void ForgetFocus(const LogMessage& message);
    void ClearMessages();
    void BuildGamepadTree();
    OnScreenElement* ScrollArea_GamepadInput(GamePadDirection direction) const;

    bool mWindowActive = false;                                 // unfolded
    bool mTmpWindowActive = false;                              // from the next frame on. Set in the scene: it's open at once
    bool mSaveLogs = true;                                      // new messages are taken
    std::vector<const LogMessage*> mMessageRemovals;            // in the next frame
    OnScreenButton btnShowLog{ "Show Logs" };
    OnScreenButton btnSaveLog{ "Save Logs" };
    OnScreenButton btnClearLog{ "Clear Logs" };
    OnScreenScrollArea scrollArea;
};
