// MoreGamesService.h
// The phone's page with other games. When the player leaves it to play, it answers 0.
#pragma once

#include "Host/PhoneService.h"

class MoreGamesService : public PhoneService
{
public:
    virtual void displayMoreGames(const std::string&) {}
};
