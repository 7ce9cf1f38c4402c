// Framework.h
// What the game asks of the device it runs on.
#pragma once

#include <cstdint>

namespace kzutil
{
class Framework
{
public:
    static int64_t GetMemorySize();                     // bytes
};
}
