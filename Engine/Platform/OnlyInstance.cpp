#include "Engine/Platform/OnlyInstance.h"

#include "Engine/Core/Engine.h"
#include "Engine/Files/Files.h"
#include "Engine/Platform/Window.h"

#include <cerrno>
#include <csignal>
#include <fcntl.h>
#include <unistd.h>

static volatile std::sig_atomic_t gIsCalled = 0;

// Also while the game is paused in the background.
static const FrameHook listening(Engine::Part::kDevices, 100, [] {
    if (OnlyInstance::TakeCall())
        Window::ComeToFront();
});

// The program that holds the lock; 0: this one does, now. The system frees it however a program ends.
static pid_t Lock(int file)
{
    struct flock lock = {};
    lock.l_type = F_WRLCK;
    lock.l_whence = SEEK_SET;
    if (fcntl(file, F_SETLK, &lock) == 0 || (errno != EACCES && errno != EAGAIN))
        return 0;                               // some disks know no locks: that's no reason not to play
    return fcntl(file, F_GETLK, &lock) == 0 && lock.l_type != F_UNLCK ? lock.l_pid : -1;
}

bool OnlyInstance::Claim(const std::string& folder)
{
    std::signal(SIGUSR1, [](int) { gIsCalled = 1; });           // before anybody can find this program
    Files::MakeFolder(folder);
    const int file = open((folder + "running").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
    const pid_t holder = file < 0 ? 0 : Lock(file);
    if (holder == 0)
        return true;                            // the file stays open: closing it would free the lock
    if (holder > 0)
        kill(holder, SIGUSR1);
    // It may just be ending.
    for (int tries = 0; tries < 10; ++tries)
    {
        usleep(100'000);
        if (Lock(file) == 0)
            return true;
    }
    close(file);
    return false;
}

bool OnlyInstance::TakeCall()
{
    if (!gIsCalled)
        return false;                           // and leaves it alone: a call may come right now
    gIsCalled = 0;
    return true;
}
