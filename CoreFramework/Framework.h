// Framework.h
// What the game asks of the device it runs on.
#pragma once

#include "Scripts/Localization/Locale.h"

#include <cstdint>

namespace kzutil
{
class Framework
{
public:
    static int64_t GetMemorySize();                     // bytes
    static Locale GetCurrentLocale();                   // Locale::US when the system names none
};
}
