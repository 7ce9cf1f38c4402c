// PhoneAccount.h
// Who plays: one account for all services of the phone. Setting "host.signIn": "manual" (signed out at
// first), "auto" (signed in from the start) or "refuse".
#pragma once

#include <string>

class PhoneAccount
{
public:
    static bool SignIn();                       // false: refused
    static void SignOut();
    static bool IsSignedIn();
    static std::string PlayerName();            // setting "host.player"
};
