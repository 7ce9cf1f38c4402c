#include "CoreFramework/Platform.h"

#include "Host/NativeLibrary.h"

using namespace kzinternal;

namespace
{
NativeFunction<void()> initFramework("Platform_initFramework");
NativeFunction<void()> updateFramework("Platform_updateFramework");
NativeFunction<char*()> getSystemLocale("Platform_getSystemLocale");
NativeFunction<void(const char*)> openURL("Platform_openURL");
NativeFunction<uint32_t()> getCategoryCount("Platform_getDetailedMemoryReportCategoryCount");
NativeFunction<char*(uint32_t)> getCategoryName("Platform_getDetailedMemoryReportCategoryName");
NativeFunction<void(uint64_t*)> getReport("Platform_getDetailedMemoryReport");
}

void Platform::Initialize() { initFramework(); }
void Platform::UpdateFramework() { updateFramework(); }
kzutil::Locale Platform::GetSystemLocale() { return kzutil::Locale(NativeLibrary::TakeText(getSystemLocale())); }
void Platform::OpenURL(const std::string& url) { openURL(url.c_str()); }

uint32_t Platform::GetDetailedMemoryReportCategoryCount() { return getCategoryCount(); }
std::string Platform::GetDetailedMemoryReportCategoryName(uint32_t category) { return NativeLibrary::TakeText(getCategoryName(category)); }
void Platform::GetDetailedMemoryReport(uint64_t* values) { getReport(values); }

std::map<std::string, uint64_t> Platform::GetDetailedMemoryReport()
{
    std::vector<uint64_t> values(GetDetailedMemoryReportCategoryCount());
    GetDetailedMemoryReport(values.data());
    std::map<std::string, uint64_t> report;
    for (uint32_t i = 0; i < values.size(); ++i)
        report[GetDetailedMemoryReportCategoryName(i)] = values[i];
    return report;
}
