// InteropUtil.h
// Flags on their way to the phone's side and back.
#pragma once

#include <string>

namespace kzinternal
{
class InteropUtil
{
public:
    static constexpr const char* STR_TRUE = "1";
    static constexpr const char* STR_FALSE = "0";

    static std::string BoolToString(bool b) { return b ? STR_TRUE : STR_FALSE; }
    static bool StringToBool(const std::string& s) { return s == STR_TRUE; }
    static bool StringIsInteropBool(const std::string& s) { return s == STR_TRUE || s == STR_FALSE; }
};
}
