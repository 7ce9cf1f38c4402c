// Event.h
// Something happened: calls everybody who asked to hear of it, in the order in which they asked.
//
// A raise walks a copy of the list, so that handlers may add, remove or clear; one that is removed
// during the raise still runs this once. Handlers of an engine object that is gone are skipped.
#pragma once

#include "Engine/Core/Ref.h"

#include <cstring>
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <typeinfo>
#include <type_traits>
#include <vector>

using EventToken = uint64_t;            // 0: none

class EventBase
{
public:
    static EventToken NextToken();
    // Runs one handler or hook: what it throws is logged, and the frame goes on.
    template <class Call> static void Guard(const Call& call)
    {
        try
        {
            call();
        }
        catch (...)
        {
            Report();
        }
    }

private:
    static void Report();               // what is being caught
};

template <class... Args> class Event
{
public:
    using Handler = std::function<void(Args...)>;

    struct Entry
    {
        EventToken token = 0;
        Handler handler;
        Life owner;                     // of an engine object; else it always counts as living
        const void* address = nullptr;  // owner and member function, to find the entry again
        std::string member;

        bool isAlive() const { return owner.isAlive(); }
    };
    using List = std::vector<std::shared_ptr<const Entry>>;

    Event() = default;
    Event(const Event&) {}              // a copy has no listeners
    Event& operator=(const Event&) { return *this; }

    EventToken Add(Handler handler) { return Push({ EventBase::NextToken(), std::move(handler), {}, nullptr, {} }); }

    // The same, but it ends with the owner.
    template <class Owner> EventToken Add(const Owner* owner, Handler handler)
    {
        return Push({ EventBase::NextToken(), std::move(handler), Life::Of(owner), owner, {} });
    }

    template <class Owner, class Class, class Result, class... Taken> EventToken Add(Owner* owner, Result (Class::*member)(Taken...))
    {
        return Push({ EventBase::NextToken(), [owner, member](Args... args) { (owner->*member)(args...); }, Life::Of(owner), owner, Name(member) });
    }

    // The last subscription of that member function. Unknown ones are ignored.
    template <class Owner, class Class, class Result, class... Taken> void Remove(Owner* owner, Result (Class::*member)(Taken...))
    {
        const std::string name = Name(member);
        for (size_t i = mEntries.size(); i-- > 0;)
            if (mEntries[i]->address == owner && mEntries[i]->member == name)
                return Erase(i);
    }
    void Remove(EventToken token)
    {
        for (size_t i = 0; i < mEntries.size(); ++i)
            if (mEntries[i]->token == token)
                return Erase(i);
    }
    void RemoveAll(const void* owner)
    {
        for (size_t i = mEntries.size(); i-- > 0;)
            if (mEntries[i]->address == owner)
                Erase(i);
    }

    bool Any() const { return !mEntries.empty(); }
    void Clear() { mEntries.clear(); }
    List Snapshot() const { return mEntries; }

    void Raise(Args... args) const
    {
        if (mEntries.empty())
            return;
        const List entries = mEntries;
        for (const auto& entry : entries)
            if (entry->isAlive())
                EventBase::Guard([&] { entry->handler(args...); });
    }
    void operator()(Args... args) const { Raise(args...); }

private:
    // Listeners whose owner is gone leave here, so that an event that outlives scenes doesn't gather them.
    EventToken Push(Entry entry)
    {
        for (size_t i = mEntries.size(); i-- > 0;)
            if (!mEntries[i]->isAlive())
                Erase(i);
        const EventToken token = entry.token;
        mEntries.push_back(std::make_shared<const Entry>(std::move(entry)));
        return token;
    }
    void Erase(size_t index) { mEntries.erase(mEntries.begin() + static_cast<std::ptrdiff_t>(index)); }

    // Member functions can be compared only within one type: type and bytes together tell them apart.
    template <class Member> static std::string Name(Member member)
    {
        std::string name(sizeof(member), '\0');
        std::memcpy(name.data(), &member, sizeof(member));
        return name + typeid(member).name();
    }

    List mEntries;
};
