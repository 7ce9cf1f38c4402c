// MoreGamesConnector.h
// A module that shows the maker's other games.
#pragma once

#include "CoreFramework/AbstractBackendConnector.h"

namespace kzinternal
{
class MoreGamesConnector : public AbstractBackendConnector
{
public:
    enum CallbackMethods
    {
        CALLBACK_ON_PLAY_BUTTON_CLICKED = 0,
    };

    using AbstractBackendConnector::AbstractBackendConnector;
    virtual void DisplayMoreGames() = 0;
};
}
