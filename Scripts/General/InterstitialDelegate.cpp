/*
 * Translates between the game's names for films and the older service's module names, in both
 * directions. Requests come in with an item, are looked up in one table, and go to the service
 * only if it has the module. Its answers come back with a module and are passed on under the
 * item's name to the scene's InterstitialManagerPM2. Between the start and the end of a film with
 * a reward, mUnfinished remembers its module, so that a dismissal can be told from a completed
 * showing.
 */
#include "Scripts/General/InterstitialDelegate.h"

#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/InterstitialManagerPM2.h"

using kzutil::InterstitialManager;

namespace
{
// One row per film. A film without a row is refused by ModuleOf, and Tell drops answers for its
// module.
struct Film
{
    std::string item;                           // what the game and the newer service call it
    std::string module;                         // of the older one
};
const Film kFilms[] = {
    { Config::VIDEO_INTERSTITIALS_ITEM_IDENTIFIER, Config::VIDEO_INTERSTITIALS_MODULE_IDENTIFIER },
    { Config::REWARDED_INTERSTITIALS_ITEM_IDENTIFIER, Config::REWARDED_INTERSTITIALS_MODULE_IDENTIFIER },
    { Config::DOUBLE_DAILY_INTERSTITIALS_ITEM_IDENTIFIER, Config::DOUBLE_DAILY_INTERSTITIALS_MODULE_IDENTIFIER },
    { Config::XP_BOOST_INTERSTITIALS_ITEM_IDENTIFIER, Config::XP_BOOST_INTERSTITIALS_MODULE_IDENTIFIER },
};

// Empty when the older service doesn't have it.
std::string ModuleOf(const std::string& item)
{
    // A matching row isn't enough: the service must also report a type for the module. Unknown
    // items and missing modules both end in the empty text.
    for (const Film& film : kFilms)
        if (film.item == item && !InterstitialManager::Instance()->GetModuleType(film.module).empty())
            return film.module;
    return "";
}

// Taken comes from the method's signature and Given from the arguments, deduced separately so that
// a plain 0 may convert to the parameter's type. Without a manager in the scene the answer is
// lost.
template <class... Taken, class... Given>
void Tell(void (InterstitialManagerPM2::*operation)(const std::string&, Taken...), const std::string& module, Given... given)
{
    InterstitialManagerPM2* films = GlobalGameObjects::InterstitialManager();
    for (const Film& film : kFilms)
        if (films && film.module == module)
            (films->*operation)(film.item, given...);
}
}

bool InterstitialDelegate::RequestInterstitial(const std::string& item)
{
    const std::string module = ModuleOf(item);
    if (!module.empty())
        InterstitialManager::Instance()->RequestInterstitial(module);
    // True means that the older service was asked, not that a film is ready; that arrives later
    // through the callbacks.
    return !module.empty();
}

bool InterstitialDelegate::ShowInterstitial(const std::string& item)
{
    const std::string module = ModuleOf(item);
    if (!module.empty())
        InterstitialManager::Instance()->ShowInterstitial(module);
    return !module.empty();
}

// Without a reward the amount is 0, so both kinds of film arrive through the same OnLoaded.
void InterstitialDelegate::OnInterstitialReceived(const std::string& module) { Tell(&InterstitialManagerPM2::OnLoaded, module, 0); }
void InterstitialDelegate::OnRewardedInterstitialReceived(const std::string& module, int32_t reward) { Tell(&InterstitialManagerPM2::OnLoaded, module, reward); }
void InterstitialDelegate::OnFailedToReceiveInterstitial(const std::string& module, kzutil::InterstitialError)
{
    Tell(&InterstitialManagerPM2::OnFailed, module);
}

void InterstitialDelegate::OnPresentInterstitial(const std::string& module)
{
    // Plain videos aren't remembered, as they have no reward to lose.
    mUnfinished = module == Config::VIDEO_INTERSTITIALS_MODULE_IDENTIFIER ? "" : module;
    Tell(&InterstitialManagerPM2::OnShowStarted, module);
}
void InterstitialDelegate::OnLeaveApplication(const std::string& module) { Tell(&InterstitialManagerPM2::OnShowStarted, module); }

void InterstitialDelegate::OnRewardedInterstitialFinished(const std::string& module, int32_t reward)
{
    // Cleared before the dismissal that may follow, which then finds no match and doesn't report a
    // failure after the completion.
    mUnfinished.clear();
    Tell(&InterstitialManagerPM2::OnShowCompleted, module, reward);
}

// Who leaves a film before its end gets nothing for it.
void InterstitialDelegate::OnInterstitialDismissed(const std::string& module)
{
    // For a plain video the dismissal is the completion, with reward 0. For the others, a
    // dismissal while the module is still remembered counts as failed; std::exchange forgets it at
    // the same time, so a second dismissal reports nothing.
    if (module == Config::VIDEO_INTERSTITIALS_MODULE_IDENTIFIER)
        Tell(&InterstitialManagerPM2::OnShowCompleted, module, 0);
    else if (std::exchange(mUnfinished, "") == module)
        Tell(&InterstitialManagerPM2::OnFailed, module);
}
