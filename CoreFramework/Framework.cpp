#include "CoreFramework/Framework.h"

#include "Engine/Platform/Device.h"

#include <unistd.h>

int64_t kzutil::Framework::GetMemorySize() { return static_cast<int64_t>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE); }

kzutil::Locale kzutil::Framework::GetCurrentLocale()
{
    const std::string locale = Device::Locale();
    return locale.size() < 5 ? Locale::US : Locale(locale);
}
