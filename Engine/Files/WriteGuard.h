// WriteGuard.h
// Asked before a file is written, moved or deleted. Tests keep to folders of their own with it.
#pragma once

#include <functional>
#include <string>

class WriteGuard
{
public:
    using Question = std::function<bool(const std::string& path)>;

    static void Set(const Question& mayWrite);                  // before other threads write
    static bool Allows(const std::string& path);                // always, as long as nobody has set one
};
