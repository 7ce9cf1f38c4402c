// NativeLibrary.h
// The phone's native library: plain functions, found by their names, which answer later through a callback.
#pragma once

#include "Engine/Files/Files.h"
#include "Host/MessageArguments.h"

#include <functional>
#include <typeindex>

// One of its functions, looked up at the first call. A missing one throws then.
//     static NativeFunction<void(const char*)> openLink("Platform_openURL");
template <class Signature> class NativeFunction;

class NativeLibrary
{
public:
    // For whom, what, who says it; then the texts, each ended by a zero byte, with their length and number; then other bytes.
    // All of it is the library's: the callback copies what it needs.
    using Callback = void (*)(int callbackObject, int callbackMethod, const char* module, int moduleSize, const char* arguments, int argumentSize,
        int argumentCount, const uint8_t* data, int dataSize);

    static std::string TakeText(char* text);                    // copies a text that a function answered, and frees it

    // ---- for the library's own sources
    //     static const NativeLibrary::Entry entry("Platform_openURL", &OpenLink);
    struct Entry
    {
        template <class Signature> Entry(const char* name, Signature* function) { Add(name, typeid(Signature), reinterpret_cast<void (*)()>(function)); }
    };
    static char* NewText(const std::string& text);
    static void Answer(int receiver, int number, const std::string& module, const MessageArguments& arguments = {}, const Bytes& data = {});
    static void After(double seconds, std::function<void()> call);          // real seconds, but never before the next update

private:
    template <class Signature> friend class NativeFunction;
    static void Add(const char* name, std::type_index type, void (*function)());
    static void (*Find(const char* name, std::type_index type))();
};

template <class Result, class... Args> class NativeFunction<Result(Args...)>
{
public:
    explicit constexpr NativeFunction(const char* name) : mName(name) {}

    Result operator()(Args... args)
    {
        if (!mFunction)
            mFunction = reinterpret_cast<Result (*)(Args...)>(NativeLibrary::Find(mName, typeid(Result(Args...))));
        return mFunction(args...);
    }

private:
    const char* mName;
    Result (*mFunction)(Args...) = nullptr;
};
