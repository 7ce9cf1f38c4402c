/*
 * Starts real processes with fork to check that a data folder can be claimed by one at a time. The
 * child claims the folder and reports through a pipe; the parent reads that byte before it tries
 * its own claim, which fixes the order. Children leave by _exit, since a normal return would run
 * the fixture's destructors and remove the folder the parent still uses.
 */
#include "Engine/Platform/OnlyInstance.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"

#include <csignal>
#include <sched.h>
#include <sys/wait.h>
#include <unistd.h>

class OnlyInstanceTest : public TemporaryFolder
{
};

TEST_F(OnlyInstanceTest, ASecondOneCallsTheFirst)
{
    int ready[2];
    ASSERT_EQ(pipe(ready), 0);
    const pid_t first = fork();
    if (first == 0)
    {
        const bool claimed = OnlyInstance::Claim(folder) && write(ready[1], "!", 1) == 1;
        // At most 3000 waits of 10 ms, about 30 seconds, should the call not come.
        for (int i = 0; claimed && i < 3000; ++i, usleep(10'000))
            if (OnlyInstance::TakeCall() && write(ready[1], "!", 1) == 1)
                sleep(30);
        _exit(1);
    }
    close(ready[1]);                                            // when the first one has gone, nobody waits for it
    char answer;
    ASSERT_EQ(read(ready[0], &answer, 1), 1);
    // The refused claim is also what calls the first process, whose second byte is read next.
    EXPECT_FALSE(OnlyInstance::Claim(folder));
    EXPECT_EQ(read(ready[0], &answer, 1), 1) << "it comes to the front";
    kill(first, SIGKILL);                                       // however it ends
    waitpid(first, nullptr, 0);
    EXPECT_TRUE(OnlyInstance::Claim(folder));
    close(ready[0]);
}

// From within a container the first one has no number.
TEST_F(OnlyInstanceTest, ASecondOneThatCantSeeTheFirstEndsToo)
{
    int ready[2];
    ASSERT_EQ(pipe(ready), 0);
    const pid_t first = fork();
    if (first == 0)
    {
        if (OnlyInstance::Claim(folder) && write(ready[1], "!", 1) == 1)
            sleep(30);
        _exit(1);
    }
    char answer;
    ASSERT_EQ(read(ready[0], &answer, 1), 1);
    constexpr int kNoContainers = 2;
    const pid_t container = fork();
    if (container == 0)
    {
        // A new process namespace holds for children made afterwards, not for the caller, hence
        // the second fork below. Where that isn't permitted, it is tried together with a user
        // namespace.
        if (unshare(CLONE_NEWPID) != 0 && unshare(CLONE_NEWUSER | CLONE_NEWPID) != 0)
            _exit(kNoContainers);
        const pid_t second = fork();                            // the first process inside
        if (second == 0)
            _exit(OnlyInstance::Claim(folder) ? 1 : 0);
        int status = 0;
        waitpid(second, &status, 0);
        _exit(WIFEXITED(status) ? WEXITSTATUS(status) : 1);
    }
    int status = 0;
    waitpid(container, &status, 0);
    kill(first, SIGKILL);
    waitpid(first, nullptr, 0);
    close(ready[0]);
    close(ready[1]);
    if (WEXITSTATUS(status) == kNoContainers)
        GTEST_SKIP() << "this system lets nobody make containers";
    EXPECT_EQ(WEXITSTATUS(status), 0);
}
