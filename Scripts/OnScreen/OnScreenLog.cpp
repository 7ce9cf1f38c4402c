/*
 * Collects log lines, draws them in a scroll area and lets the pad walk through them. A new line
 * goes to the front, is bound to this window by Adopt(), and the pad's links are built again. The
 * buttons only ask for a message's removal or for folding the window; Update() carries it out,
 * outside the drawing. The list is static and outlives the window, so whatever in it points to a
 * window has to be renewed by the next one.
 */
#include "Scripts/OnScreen/OnScreenLog.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Dev/DevGui.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/Constant.h"
#include "Scripts/OnScreen/OnScreenWindowManager.h"

#include <algorithm>

const ComponentClass<OnScreenLog> OnScreenLog::registered = ComponentClass<OnScreenLog>("OnScreenLog").Base<OnScreenWindow>()
    .Field("unfolded", &OnScreenLog::mTmpWindowActive);

std::deque<std::unique_ptr<OnScreenLog::LogMessage>> OnScreenLog::mMessages;

static Color ColorOfSwitch(bool on) { return on ? Constant::Color::green : Constant::Color::red; }

void OnScreenLog::Created()
{
    Logging::OnLine().Add(this, &OnScreenLog::OnLogMessageReceived);
    rect.x = rect.y = 20;
    Resize();
    CreateButtons();
    // Messages from an earlier window still have that window's scroll area and callback; both are
    // replaced here.
    for (const auto& message : mMessages)
        Adopt(*message);
    BuildGamepadTree();
}

void OnScreenLog::Start()
{
    OnScreenWindow::Start();
    setShow(mTmpWindowActive);
}

void OnScreenLog::Destroyed()
{
    // Without this the event would go on calling a window that is gone.
    Logging::OnLine().RemoveAll(this);
    OnScreenWindow::Destroyed();
}

void OnScreenLog::CreateButtons()
{
    btnShowLog.color = ColorOfSwitch(mWindowActive);
    btnShowLog.callback = [this] { mTmpWindowActive = !mTmpWindowActive; };
    btnSaveLog.color = ColorOfSwitch(mSaveLogs);
    btnSaveLog.callback = [this] {
        mSaveLogs = !mSaveLogs;
        btnSaveLog.color = ColorOfSwitch(mSaveLogs);
    };
    btnClearLog.callback = [this] { ClearMessages(); };
    scrollArea.updateRect = true;
    scrollArea.customGamepadHandler = [this](GamePadDirection direction) { return ScrollArea_GamepadInput(direction); };

    OnScreenElement::Link(btnShowLog, btnSaveLog);
    OnScreenElement::Link(btnSaveLog, btnClearLog);
    for (OnScreenButton* button : { &btnShowLog, &btnSaveLog, &btnClearLog })
        OnScreenElement::LinkBelow(*button, scrollArea);        // from there up to the last one
    firstSelected = &btnShowLog;
}

void OnScreenLog::Resize()
{
    const auto width = static_cast<float>(Screen::Width());
    const auto height = static_cast<float>(Screen::Height());
    // On a 1920 x 1080 screen: 960 x about 617 unfolded, 384 x about 196 folded.
    rect.width = mWindowActive ? width * 0.5f : width / 5;
    rect.height = mWindowActive ? height / 1.75f : height / 5.5f;
}

std::string OnScreenLog::windowTitle() const { return Format("Log ({0})", mMessages.size()); }

// ---------------------------------------------------------------- The messages

void OnScreenLog::OnLogMessageReceived(const LogLine& line)
{
    // Lines that come while saving is off are dropped, not kept for later.
    if (!mSaveLogs || Text::Contains(line.text, "NO LOG"))
        return;
    mMessages.push_front(std::make_unique<LogMessage>(line));
    Adopt(*mMessages.front());
    // One line comes in at a time, so removing one from the back is enough to hold the limit: the
    // 101st pushes out the oldest.
    if (mMessages.size() > MAX_NUMBER_OF_MESSAGES)
        Erase(mMessages.back().get());
    BuildGamepadTree();
}

void OnScreenLog::Adopt(LogMessage& message)
{
    message.btnFold.parentArea = message.btnRemove.parentArea = &scrollArea;
    message.btnRemove.callback = [this, &message] { RequestRemoval(message); };
}

void OnScreenLog::RequestRemoval(LogMessage& message)
{
    // Only noted here: this runs inside the callback of the message's own button, often in the
    // middle of DrawMessage(), and erasing would destroy both under the running code.
    mMessageRemovals.push_back(&message);
    if (selected)
        Select(firstSelected);
}

void OnScreenLog::ForgetFocus(const LogMessage& message)
{
    if (selected == &message.btnFold || selected == &message.btnRemove)
        Select(firstSelected);
}

void OnScreenLog::Erase(const LogMessage* message)
{
    // Compares addresses without reading the message, so a pointer noted twice is simply not found
    // the second time.
    const auto found = std::find_if(mMessages.begin(), mMessages.end(), [&](const auto& one) { return one.get() == message; });
    if (found == mMessages.end())
        return;
    // The focus leaves first; otherwise selected would point into the destroyed message.
    ForgetFocus(**found);
    std::erase(mMessageRemovals, message);
    mMessages.erase(found);
}

void OnScreenLog::ClearMessages()
{
    // Clears at once, unlike the removal of a single message: the button is drawn before the loop
    // over the messages starts. The focus and the noted removals go first, as both point into
    // them.
    for (const auto& message : mMessages)
        ForgetFocus(*message);
    mMessageRemovals.clear();
    mMessages.clear();
}

void OnScreenLog::Update()
{
    if (!mMessageRemovals.empty())
    {
        // A copy, because Erase() takes entries out of mMessageRemovals during the loop.
        for (const LogMessage* message : std::vector<const LogMessage*>(mMessageRemovals))
            Erase(message);
        // The neighbours of an erased message still lead to it until the links are built again.
        BuildGamepadTree();
    }
    if (mTmpWindowActive == mWindowActive)
        return;
    mWindowActive = mTmpWindowActive;
    btnShowLog.color = ColorOfSwitch(mWindowActive);
    Resize();
}

// ---------------------------------------------------------------- Drawing

void OnScreenLog::DrawWindow()
{
    DevGui::BeginRow(mWindowActive ? 3 : 1);
    btnShowLog.Draw();
    if (mWindowActive)
    {
        btnSaveLog.Draw();
        btnClearLog.Draw();
    }
    DevGui::EndRow();
    if (!mWindowActive)
        return;
    scrollArea.Begin();
    // By index, as a button's callback that logs a line would push to the front of the deque and
    // invalidate an iterator.
    for (size_t i = 0; i < mMessages.size(); ++i)
        mMessages[i]->DrawMessage(rect.width - OnScreenWindowManager::SCROLLBAR_WIDTH() - 50);
    scrollArea.End();
}

OnScreenLog::LogMessage::LogMessage(const LogLine& line) : logType(line.level), message(line.text), stackTrace(line.stack)
{
    btnFold.text = ">";
    // Captures this, so a message must keep its address; the list therefore holds pointers.
    btnFold.callback = [this] { foldout = !foldout; };
    btnRemove.text = "x";
    // The pad's code needs both places: to find a visible message and to scroll to a focused one.
    btnFold.updateRect = btnRemove.updateRect = true;
}

void OnScreenLog::LogMessage::DrawMessage(float maxWidth)
{
    // Leaves room for two buttons as wide as they are high: with a height of 40, 400 leaves 320
    // for the text. The lower bound keeps the width positive in a narrow window.
    const float textWidth = std::max(maxWidth - 2 * OnScreenWindowManager::BUTTON_HEIGHT(), 1.f);
    DevGui::BeginRow(3, maxWidth);
    DevGui::Box(Wrap(foldout ? message + "\n\n" + stackTrace : message, textWidth), textWidth);
    btnFold.Draw();
    btnRemove.Draw();
    DevGui::EndRow();
}

// The longest beginning that fits; one letter in any case, or it would never end.
static size_t FittingLetters(const std::u32string& line, float maxWidth)
{
    size_t fits = 1;
    // Tries steps that halve each time. With 10 letters of which 7 fit: 10 is too much, 5 leads to
    // 6, 2 is too much, 1 leads to 7.
    for (size_t step = line.size(); step > 0; step /= 2)
        while (fits + step <= line.size() && DevGui::BoxWidth(Text::ToUtf8(line.substr(0, fits + step))) <= maxWidth)
            fits += step;
    return fits;
}

std::string OnScreenLog::LogMessage::Wrap(const std::string& content, float maxWidth)
{
    std::vector<std::string> lines;
    // The pair is replaced first; otherwise "\r\n" would become two line breaks.
    for (const std::string& line : Text::Split(Text::Replace(Text::Replace(content, "\r\n", "\n"), "\r", "\n"), "\n", false))
    {
        // Cut as whole code points, since a cut in the UTF-8 bytes could split a character.
        std::u32string rest = Text::FromUtf8(line);
        // A single letter is accepted even if it's too wide. As at least one letter is taken off
        // in each round, the loop ends.
        while (rest.size() > 1 && DevGui::BoxWidth(Text::ToUtf8(rest)) > maxWidth)
        {
            const size_t letters = FittingLetters(rest, maxWidth);
            lines.push_back(Text::ToUtf8(rest.substr(0, letters)));
            rest.erase(0, letters);
        }
        lines.push_back(Text::ToUtf8(rest));
    }
    return Text::Join(lines, "\n");
}

// ---------------------------------------------------------------- The pad

void OnScreenLog::BuildGamepadTree()
{
    for (const auto& message : mMessages)
    {
        // Old links may lead to an erased message, such as the way down from the one that is now
        // last, so all are dropped before new ones are set.
        message->btnFold.gamepadNeighbours.clear();
        message->btnRemove.gamepadNeighbours.clear();
    }
    for (size_t i = 0; i < mMessages.size(); ++i)
    {
        LogMessage& message = *mMessages[i];
        OnScreenElement::Link(message.btnFold, message.btnRemove);
        // The way back out; ScrollArea_GamepadInput() leads in to the same button with Left.
        message.btnRemove.gamepadNeighbours[GamePadDirection::Right] = &scrollArea;
        if (i == 0)
            continue;
        OnScreenElement::LinkBelow(mMessages[i - 1]->btnFold, message.btnFold);
        OnScreenElement::LinkBelow(mMessages[i - 1]->btnRemove, message.btnRemove);
    }
}

// Into the messages: to the first one that can be seen.
OnScreenElement* OnScreenLog::ScrollArea_GamepadInput(GamePadDirection direction) const
{
    // For other directions nullptr lets the area's ordinary neighbours decide.
    if (direction != GamePadDirection::Left)
        return nullptr;
    const Rect& area = scrollArea.rect;
    for (const auto& message : mMessages)
        if (const Rect& button = message->btnRemove.rect(); button.y <= area.yMax() && button.yMax() >= area.y)
            return &message->btnRemove;
    return nullptr;
}

void OnScreenLog::LogMessage::LogMessageButton::OnGamepadActive()
{
    OnScreenButton::OnGamepadActive();
    // Moves the button to the area's upper edge, by the places of the last drawing: a button at
    // 300 in an area at 100 scrolls by 200.
    if (parentArea)
        parentArea->scrollPosition.y += rect().y - parentArea->rect.y;
}
