/*
 * Gives each object a slot in one shared table, where a generation number tells handles whether
 * the object they were made for still lives. Construction reuses a freed slot or appends one, and
 * destruction raises the generation before giving the slot back. An object's class is looked up on
 * first demand and then kept, and its number picks the stored offset with which As casts.
 */
#include "Engine/Core/EngineObject.h"

#include "Engine/Core/ClassData.h"
#include "Engine/Core/Destruction.h"

#include <algorithm>

namespace
{
struct Slots
{
    std::vector<uint32_t> generations{ 0 };             // slot 0 stands for things outside the engine
    std::vector<EngineObject*> objects{ nullptr };
    std::vector<uint32_t> free;
};
Slots& TheSlots()
{
    static Slots* slots = new Slots;                    // outlives every static object
    return *slots;
}
int gLastId = 0;
}

uint32_t* Life::sGenerations = nullptr;

Life Life::OfObject(const EngineObject* object) { return object ? object->mLife : Life(); }

EngineObject::EngineObject() : mId(++gLastId)
{
    Slots& slots = TheSlots();
    if (slots.free.empty())
    {
        slots.generations.push_back(1);
        slots.objects.push_back(this);
        mLife.mSlot = static_cast<uint32_t>(slots.generations.size() - 1);
        // The push_back above may have moved the array, so the pointer that Life uses is fetched
        // again. Reusing a slot moves nothing.
        Life::sGenerations = slots.generations.data();
    }
    else
    {
        mLife.mSlot = slots.free.back();
        slots.free.pop_back();
        slots.objects[mLife.mSlot] = this;
    }
    mLife.mGeneration = slots.generations[mLife.mSlot];
}

EngineObject::~EngineObject()
{
    // The generation must rise before the slot is free again: an object that got slot 5 with
    // generation 1 leaves it at 2, so old handles with 1 don't match the next object there.
    EndLife();
    Slots& slots = TheSlots();
    slots.objects[mLife.mSlot] = nullptr;
    slots.free.push_back(mLife.mSlot);
}

void EngineObject::EndLife()
{
    // Once ended, a life isn't ended again, so the destructor can follow an earlier call without
    // raising the number twice.
    if (mLife.isAlive())
        ++TheSlots().generations[mLife.mSlot];
}

ClassInfo EngineObject::classInfo() const
{
    // The answer is kept, and during construction typeid names only the class built so far, so the
    // first call must come after the constructors are done.
    if (!mClass)
        mClass = &Registry::Of(typeid(*this));
    return ClassInfo(mClass);
}

std::vector<EngineObject*> Destruction::Leftovers()
{
    std::vector<EngineObject*> left;
    for (EngineObject* object : TheSlots().objects)
        if (object)
            left.push_back(object);
    return left;
}

int Casting::NumberOf(const EngineObject& object) { return object.classInfo().data()->number; }

bool Casting::Know(const std::type_info& type, EngineObject* (*make)())
{
    ClassData& data = Registry::Of(type);
    if (!data.makeEngineObject)
        data.makeEngineObject = make;
    return true;
}

std::ptrdiff_t& Casting::Table::Offset(int classNumber)
{
    if (classNumber >= mSize)
    {
        // At least doubles: from size 6, class 6 gives max(7, 12) = 12. Growing frees the old
        // array, so a returned reference holds only until the next growth.
        const int size = std::max(classNumber + 1, mSize * 2);
        auto* offsets = new std::ptrdiff_t[static_cast<size_t>(size)];
        std::copy(mOffsets, mOffsets + mSize, offsets);
        std::fill(offsets + mSize, offsets + size, kUnknown);
        delete[] mOffsets;
        mOffsets = offsets;
        mSize = size;
    }
    return mOffsets[classNumber];
}
