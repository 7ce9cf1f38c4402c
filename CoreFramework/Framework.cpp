#include "CoreFramework/Framework.h"

#include <unistd.h>

int64_t kzutil::Framework::GetMemorySize() { return static_cast<int64_t>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE); }
