// ExpansionFileConnector.h
// A module that sees to the game's large files.
#pragma once

#include "CoreFramework/AbstractBackendConnector.h"

namespace kzinternal
{
class ExpansionFileConnector : public AbstractBackendConnector
{
public:
    enum CallbackMethods
    {
        CALLBACK_ON_EXPANSIONFILE_AVAILABLE = 0,
    };

    using AbstractBackendConnector::AbstractBackendConnector;
    virtual void CheckForExpansionFiles() = 0;
};
}
