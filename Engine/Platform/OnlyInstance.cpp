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

static struct flock WholeFile()
{
    struct flock lock = {};
    lock.l_type = F_WRLCK;
    lock.l_whence = SEEK_SET;
    return lock;
}

// Whether this program holds the lock now. The system frees it however a program ends.
static bool Lock(int file)
{
    struct flock lock = WholeFile();
    return fcntl(file, F_SETLK, &lock) == 0 || (errno != EACCES && errno != EAGAIN);        // some disks know no locks: that's no reason not to play
}

// A holder in another container can't be seen from here, nor called.
static void CallHolder(int file)
{
    struct flock lock = WholeFile();
    if (fcntl(file, F_GETLK, &lock) == 0 && lock.l_type != F_UNLCK && lock.l_pid > 0)
        kill(lock.l_pid, SIGUSR1);
}

bool OnlyInstance::Claim(const std::string& folder)
{
    std::signal(SIGUSR1, [](int) { gIsCalled = 1; });           // before anybody can find this program
    Files::MakeFolder(folder);
    const int file = open((folder + "running").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
    if (file < 0 || Lock(file))
        return true;                            // the file stays open: closing it would free the lock
    CallHolder(file);
    // It may just be ending.
    for (int tries = 0; tries < 10; ++tries)
    {
        usleep(100'000);
        if (Lock(file))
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
