// IAnimationListener.h
// Hears which clip a sheep begins to play.
#pragma once

#include <string>

class IAnimationListener
{
public:
    virtual ~IAnimationListener() = default;

    virtual void OnAnimationChanged(const std::string& animation) = 0;
};
