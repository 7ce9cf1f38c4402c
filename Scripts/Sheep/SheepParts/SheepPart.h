// SheepPart.h
// A part of a sheep that game code looks for.
#pragma once

#include "Engine/Core/SceneObject.h"
#include "Scripts/General/Extensions.h"

class SheepPart : public Component
{
public:
    // The first object below this one with that component; none, with a line in the log, when there is none.
    template <class T> SceneObject* Find() const
    {
        if (const T* part = InChildren<T>())
            return part->object();
        Extensions::Log(*this, true, "Cannot find {0}", ClassInfo::Of<T>().name());
        return nullptr;
    }
};
