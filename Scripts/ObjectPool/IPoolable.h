// IPoolable.h
// For components of pooled objects: they hear when their object comes and goes.
#pragma once

class IPoolable
{
public:
    virtual ~IPoolable() = default;

    virtual void OnActivated() {}                       // just handed out; the highest priority hears it first
    virtual void OnDeactivated() {}                     // about to be parked; the lowest priority hears it first
    virtual void OnCreated() {}                         // once, when the pool made the object
    virtual int GetPoolPriority() const { return 0; }
};
