/*
 * Keeps in the preferences whether the player is signed in, while the setting decides what holds
 * at first and whether signing in is possible.
 */
#include "Host/PhoneAccount.h"

#include "Engine/Files/Preferences.h"

static constexpr char kSignedIn[] = "signedIn";         // missing: nobody has decided yet

static std::string Choice() { return Settings::Text("host.signIn", "manual"); }

Event<bool>& PhoneAccount::OnChanged()
{
    static auto* event = new Event<bool>;               // services sign off when the program ends, in any order
    return *event;
}

static void Keep(bool signedIn)
{
    // Compared before storing and raised after it, so listeners hear only real changes and already
    // find the new state.
    const bool changes = PhoneAccount::IsSignedIn() != signedIn;
    Preferences::SetInt(kSignedIn, signedIn);
    if (changes)
        PhoneAccount::OnChanged().Raise(signedIn);
}

bool PhoneAccount::SignIn()
{
    if (Choice() == "refuse")
        return false;
    Keep(true);
    return true;
}
void PhoneAccount::SignOut() { Keep(false); }
// "refuse" wins over a stored sign-in.
bool PhoneAccount::IsSignedIn() { return Choice() != "refuse" && Preferences::GetInt(kSignedIn, Choice() == "auto") != 0; }
std::string PhoneAccount::PlayerName() { return Settings::Text("host.player", "Shepherd"); }
