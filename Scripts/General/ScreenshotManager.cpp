#include "Scripts/General/ScreenshotManager.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<ScreenshotManager> ScreenshotManager::registered = ComponentClass<ScreenshotManager>("ScreenshotManager");
