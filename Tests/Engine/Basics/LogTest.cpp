/*
 * Checks who hears a log line and when. The fixture collects lines through a listener of its own
 * and keeps the log quiet meanwhile; both are undone after each test, because the logger is shared
 * by the whole process.
 */
#include "Engine/Core/Event.h"
#include "Engine/Core/Log.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <thread>

class LogTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Logging::SetQuiet(true);
        mToken = Logging::OnLine().Add([this](const LogLine& line) { lines.push_back(line); });
    }
    void TearDown() override
    {
        Logging::OnLine().Remove(mToken);
        Logging::SetQuiet(false);
    }

    std::vector<LogLine> lines;

private:
    EventToken mToken = 0;
};

TEST_F(LogTest, ListenersHearEveryLine)
{
    LogInfo("one");
    LogError("two");
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0].text, "one");
    EXPECT_TRUE(lines[0].stack.empty());
    EXPECT_EQ(lines[1].level, LogLevel::kError);
    EXPECT_FALSE(lines[1].stack.empty());
}

TEST_F(LogTest, LinesOfOtherThreadsWaitForTheFrame)
{
    std::thread([] { LogWarning("elsewhere"); }).join();
    // The other thread has already ended, yet nothing has arrived: its line waits until this
    // thread asks for it.
    EXPECT_TRUE(lines.empty());
    Logging::DeliverPosted();
    // The second call must not deliver the same line again.
    Logging::DeliverPosted();
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0].text, "elsewhere");
}

TEST_F(LogTest, AListenerThatFailsIsNotCalledForItsOwnFailure)
{
    int calls = 0;
    const EventToken token = Logging::OnLine().Add(
        [&](const LogLine&)
        {
            ++calls;
            LogInfo("again");
            throw std::runtime_error("broken listener");
        });
    LogInfo("one");
    LogInfo("two");
    Logging::OnLine().Remove(token);
    // One call for each of the two outer lines. Neither "again" nor a report of the exception
    // comes back to the listeners, which would otherwise never end, and the fixture's listener
    // still hears both lines.
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(lines.size(), 2u);
}
