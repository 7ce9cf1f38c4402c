#include "Host/PhoneAccount.h"

#include "Engine/Core/Engine.h"
#include "Engine/Files/Preferences.h"

#include <optional>

static std::optional<bool> sIsSignedIn;         // none: nobody has decided yet
static const FrameHook ending(Engine::Part::kStop, 0, [] { sIsSignedIn.reset(); });

static std::string Choice() { return Settings::Text("host.signIn", "manual"); }

bool PhoneAccount::SignIn()
{
    sIsSignedIn = Choice() != "refuse";
    return *sIsSignedIn;
}
void PhoneAccount::SignOut() { sIsSignedIn = false; }
bool PhoneAccount::IsSignedIn() { return sIsSignedIn.value_or(Choice() == "auto"); }
std::string PhoneAccount::PlayerName() { return Settings::Text("host.player", "Shepherd"); }
