// ISaveGameAuthorizer.h
// May refuse a save while the game is in a state that must not be kept.
#pragma once

class ISaveGameAuthorizer
{
public:
    virtual ~ISaveGameAuthorizer() = default;

    virtual bool AllowSaveGame() = 0;
};
