// IObjectHandler.h
// Takes further things to look after.
#pragma once

template <class T> class IObjectHandler
{
public:
    virtual ~IObjectHandler() = default;

    virtual void AddObject(T* object) = 0;
    virtual void RemoveObject(T* object) = 0;
};
