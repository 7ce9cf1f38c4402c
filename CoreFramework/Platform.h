// Platform.h
// The native library's own affairs: it is started once and wants a turn each frame.
#pragma once

#include "Scripts/Localization/Locale.h"

#include <cstdint>
#include <map>
#include <string>

namespace kzinternal
{
class Platform
{
public:
    static void Initialize();
    static void UpdateFramework();
    static kzutil::Locale GetSystemLocale();
    static void OpenURL(const std::string& url);

    static uint32_t GetDetailedMemoryReportCategoryCount();
    static std::string GetDetailedMemoryReportCategoryName(uint32_t category);
    static void GetDetailedMemoryReport(uint64_t* values);              // one for each category
    static std::map<std::string, uint64_t> GetDetailedMemoryReport();
};
}
