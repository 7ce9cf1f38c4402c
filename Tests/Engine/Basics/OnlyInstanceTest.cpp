#include "Engine/Platform/OnlyInstance.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"

#include <csignal>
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
        for (int i = 0; claimed && i < 3000; ++i, usleep(10'000))
            if (OnlyInstance::TakeCall() && write(ready[1], "!", 1) == 1)
                sleep(30);
        _exit(1);
    }
    close(ready[1]);                                            // when the first one has gone, nobody waits for it
    char answer;
    ASSERT_EQ(read(ready[0], &answer, 1), 1);
    EXPECT_FALSE(OnlyInstance::Claim(folder));
    EXPECT_EQ(read(ready[0], &answer, 1), 1) << "it comes to the front";
    kill(first, SIGKILL);                                       // however it ends
    waitpid(first, nullptr, 0);
    EXPECT_TRUE(OnlyInstance::Claim(folder));
    close(ready[0]);
}
