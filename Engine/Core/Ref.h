// Ref.h
// References to engine things: scene objects, components, assets. They test empty from the moment
// the thing is gone, whoever destroyed it. Ref<T> also works for an interface that a component has.
#pragma once

#include <cstdint>
#include <functional>
#include <type_traits>

class EngineObject;

// Whether one engine object still exists.
class Life
{
public:
    Life() = default;

    template <class T> static Life Of(const T* thing)
    {
        if constexpr (std::is_base_of_v<EngineObject, T>)
            return OfObject(static_cast<const EngineObject*>(thing));
        else if constexpr (std::is_polymorphic_v<T>)
            return OfObject(dynamic_cast<const EngineObject*>(thing));
        else
            return {};
    }
    static Life OfObject(const EngineObject* object);

    bool isAlive() const { return mSlot == 0 || sGenerations[mSlot] == mGeneration; }      // things outside the engine always are
    uint32_t slot() const { return mSlot; }

private:
    friend class EngineObject;
    static uint32_t* sGenerations;

    uint32_t mSlot = 0;
    uint32_t mGeneration = 0;
};

template <class T> class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* thing) : mThing(thing), mLife(Life::Of(thing)) {}
    template <class U>
        requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
    Ref(const Ref<U>& other) : mThing(other.get()), mLife(other.life())
    {
    }

    T* get() const { return mThing && mLife.isAlive() ? mThing : nullptr; }
    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }
    operator T*() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }
    void reset() { *this = Ref(); }

    const Life& life() const { return mLife; }

private:
    T* mThing = nullptr;
    Life mLife;
};

template <class T> struct std::hash<Ref<T>>
{
    // The same after the thing is gone: a table finds its entries again.
    size_t operator()(const Ref<T>& ref) const { return ref.life().slot(); }
};
