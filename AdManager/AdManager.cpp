#include "AdManager/AdManager.h"

kzutil::AdManager* kzutil::AdManager::Instance()
{
    static AdManager manager;
    return &manager;
}
