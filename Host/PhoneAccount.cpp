#include "Host/PhoneAccount.h"

#include "Engine/Files/Preferences.h"

static constexpr char kSignedIn[] = "signedIn";         // missing: nobody has decided yet

static std::string Choice() { return Settings::Text("host.signIn", "manual"); }

bool PhoneAccount::SignIn()
{
    if (Choice() == "refuse")
        return false;
    Preferences::SetInt(kSignedIn, 1);
    return true;
}
void PhoneAccount::SignOut() { Preferences::SetInt(kSignedIn, 0); }
bool PhoneAccount::IsSignedIn() { return Choice() != "refuse" && Preferences::GetInt(kSignedIn, Choice() == "auto") != 0; }
std::string PhoneAccount::PlayerName() { return Settings::Text("host.player", "Shepherd"); }
