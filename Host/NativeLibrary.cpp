/*
 * Keeps a table of plain functions by name and signature, and carries answers back through one
 * callback. Entries fill the table before main, and Find serves NativeFunction from it. Work put
 * off with After waits in a list until the game calls Platform_updateFramework, which runs what is
 * due.
 */
#include "Host/NativeLibrary.h"

#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Time.h"
#include "Engine/Platform/Device.h"

#include <cstdlib>
#include <cstring>
#include <map>
#include <stdexcept>
#include <unistd.h>

namespace
{
struct Function
{
    std::type_index type;
    void (*address)();
};
std::map<std::string, Function>& Functions()
{
    static auto* functions = new std::map<std::string, Function>;           // filled before main, in any order
    return *functions;
}

struct Later
{
    double time;
    std::function<void()> call;
};
std::vector<Later> sLater;
NativeLibrary::Callback sCallback = nullptr;

// Calls still waiting at the end are dropped without being run.
const FrameHook ending(Engine::Part::kStop, 0, [] { sLater.clear(); });
}

// The first function under a name stays; insert doesn't replace it.
void NativeLibrary::Add(const char* name, std::type_index type, void (*function)()) { Functions().insert({ name, { type, function } }); }

// Another signature counts as missing, because the caller casts the address back to the type it
// asked for.
void (*NativeLibrary::Find(const char* name, std::type_index type))()
{
    const auto found = Functions().find(name);
    if (found == Functions().end() || found->second.type != type)
        throw std::runtime_error(std::string("The native library has no ") + name);
    return found->second.address;
}

std::string NativeLibrary::TakeText(char* text)
{
    // A null becomes an empty text, and free accepts it too. Other texts must come from malloc, as
    // those of NewText do through strdup.
    const std::string copy = text ? text : "";
    std::free(text);
    return copy;
}

char* NativeLibrary::NewText(const std::string& text) { return strdup(text.c_str()); }

void NativeLibrary::Answer(int receiver, int number, const std::string& module, const MessageArguments& arguments, const Bytes& data)
{
    if (!sCallback)
        return;
    std::string block;
    // The texts "ab" and "" make a block of four bytes, two letters and two zeros, with a count of
    // 2.
    for (int i = 0; i < arguments.size(); ++i)
        block.append(arguments.Text(i)).push_back('\0');
    sCallback(receiver, number, module.data(), static_cast<int>(module.size()), block.data(), static_cast<int>(block.size()), arguments.size(), data.data(),
        static_cast<int>(data.size()));
}

void NativeLibrary::After(double seconds, std::function<void()> call) { sLater.push_back({ Time::RealNowExact() + seconds, std::move(call) }); }

// ---------------------------------------------------------------- the library itself

static void Update()
{
    const double now = Time::RealNowExact();
    // Due calls are moved out before any of them runs, since a call may use After and change the
    // list. What it adds waits for the next update, even with 0 seconds.
    std::vector<Later> due;
    std::erase_if(sLater, [&](Later& later) {
        if (later.time > now)
            return false;
        due.push_back(std::move(later));
        return true;
    });
    for (const Later& later : due)
        later.call();
}

static uint32_t CountCategories() { return 1; }
static char* NameCategory(uint32_t) { return NativeLibrary::NewText("Resident"); }
// The second number in statm is the resident pages, and strtoull skips the space before it. If the
// file can't be read, the value is 0.
static void ReportMemory(uint64_t* values)
{
    std::string pages;
    Files::ReadText("/proc/self/statm", pages);
    const size_t second = pages.find(' ');
    values[0] = second == std::string::npos ? 0 : std::strtoull(pages.c_str() + second, nullptr, 10) * static_cast<uint64_t>(sysconf(_SC_PAGESIZE));
}

// The plus turns a lambda into a function pointer, from which Entry can deduce the signature.
static const NativeLibrary::Entry entries[] = {
    { "Platform_initFramework", +[] {} },
    { "Platform_updateFramework", &Update },
    { "Platform_getSystemLocale", +[] { return NativeLibrary::NewText(Device::Locale()); } },
    { "Platform_openURL", +[](const char* url) { Device::OpenLink(url); } },
    { "Platform_getDetailedMemoryReportCategoryCount", &CountCategories },
    { "Platform_getDetailedMemoryReportCategoryName", &NameCategory },
    { "Platform_getDetailedMemoryReport", &ReportMemory },
    { "NativeMessageHandler_RegisterCallbackObject", +[](NativeLibrary::Callback callback, int, bool) { sCallback = callback; } },
};
