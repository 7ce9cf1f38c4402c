// PhoneAccount.h
// Who plays: one account for all services of the phone. Whoever has signed in stays signed in, also in the next game.
// Setting "host.signIn": "manual" (signed out at first), "auto" (signed in at first) or "refuse".
#pragma once

#include "Engine/Core/Event.h"

#include <string>

class PhoneAccount
{
public:
    static bool SignIn();                       // false: refused
    static void SignOut();
    static bool IsSignedIn();
    static std::string PlayerName();            // setting "host.player"

    static Event<bool>& OnChanged();              // somebody has signed in, or out
};
