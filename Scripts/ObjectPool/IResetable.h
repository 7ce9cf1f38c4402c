// IResetable.h
// For components of pooled objects that must be as new when the object is handed out again. The pool
// enables every component then: whoever starts disabled switches itself off in here.
#pragma once

class IResetable
{
public:
    virtual ~IResetable() = default;

    virtual void Reset() = 0;
};
