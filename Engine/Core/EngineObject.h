// EngineObject.h
// The base of everything that a Ref can point to: scene objects, components and assets.
#pragma once

#include "Engine/Core/ClassInfo.h"
#include "Engine/Core/Ref.h"

class EngineObject;
namespace Casting
{
int NumberOf(const EngineObject& object);
}

class EngineObject
{
public:
    EngineObject(const EngineObject&) = delete;
    EngineObject& operator=(const EngineObject&) = delete;
    virtual ~EngineObject();

    int id() const { return mId; }              // never used twice in one run
    ClassInfo classInfo() const;                // of the exact class

protected:
    EngineObject();

private:
    friend class Life;
    friend class Destruction;
    friend int Casting::NumberOf(const EngineObject& object);
    void EndLife();                             // from now on every Ref to it tests empty

    Life mLife;
    int mId;
    mutable const ClassData* mClass = nullptr;
};

// "x as T", by base class or interface; none when it isn't one. Much faster than dynamic_cast.
template <class T> T* As(EngineObject* object);
template <class T> const T* As(const EngineObject* object) { return As<T>(const_cast<EngineObject*>(object)); }

namespace Casting
{
inline constexpr std::ptrdiff_t kUnknown = PTRDIFF_MAX;
inline constexpr std::ptrdiff_t kNever = PTRDIFF_MAX - 1;
// For one target: the way from the start of an EngineObject to it, for every class seen so far.
class Table
{
public:
    std::ptrdiff_t& Offset(int classNumber);

private:
    std::ptrdiff_t* mOffsets = nullptr;
    int mSize = 0;
};
int NumberOf(const EngineObject& object);
// Classes that nobody registered can be copied too, once one was added to an object.
bool Know(const std::type_info& type, EngineObject* (*make)());
}

template <class T> T* As(EngineObject* object)
{
    if (!object)
        return nullptr;
    static Casting::Table table;
    std::ptrdiff_t& offset = table.Offset(Casting::NumberOf(*object));
    if (offset == Casting::kUnknown)
    {
        T* target = dynamic_cast<T*>(object);
        offset = target ? reinterpret_cast<char*>(target) - reinterpret_cast<char*>(object) : Casting::kNever;
    }
    return offset == Casting::kNever ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(object) + offset);
}
