// ServiceStart.h
// Begins the newer framework's services that this game can do without: players, saves in the cloud, packages and resources.
#pragma once

#include "KZ.ContentManagement/RuntimeSettings.h"

namespace KZ::ContentManagement
{
class ServiceStart
{
public:
    static Routine Run(Runtime::Achievements achievements);             // a line in the log tells how it went
    static bool IsDone();
};
}
