/*
 * Passes a request for a film to one backend after another and reports to the receiver under its
 * own module name. Create fetches the turns, RequestInterstitial picks a backend, and the On
 * methods take the answers: a failure may lead to the next backend, a film ends the request.
 * mCurrentBackend ties the steps together, as the backend that was asked last is also the one that
 * is asked to show its film.
 */
#include "InterstitialManager/InterstitialBackendMetaConfig.h"

#include "CoreFramework/NativeMessageHandler.h"

using namespace kzinternal;
using kzutil::InterstitialError;

static kzutil::InterstitialManager& Manager() { return *kzutil::InterstitialManager::Instance(); }

std::unique_ptr<AbstractBackendConnector> InterstitialBackendMetaConfig::CreateBackend(const std::string& moduleIdentifier, const std::string& moduleType)
{
    return std::make_unique<InterstitialBackendMetaConfig>(moduleIdentifier, moduleType, "");
}

bool InterstitialBackendMetaConfig::Create()
{
    mBackends = ModuleRotation(Manager(), ModuleIdentifier);
    mCurrentBackend = mBackends.Begin(Manager(), this);
    // An empty name from Begin means that there is no backend to start with, and the module isn't
    // created.
    return !mCurrentBackend.empty();
}

// Every search begins one place further on, and doesn't go round.
bool InterstitialBackendMetaConfig::SelectNextPlatform()
{
    // With the turns A, B, A and the index at 0, a request asks B first. If B fails, the next
    // search begins at the last A; if that fails too, the one after begins at 0, finds all of them
    // in mFailedItems and gives up.
    mBackendIndex = (mBackendIndex + 1) % mBackends.turns.size();
    for (size_t i = mBackendIndex; i < mBackends.turns.size(); ++i)
        if (!mFailedItems.contains(mBackends.turns[i]))
        {
            mCurrentBackend = mBackends.turns[i];
            return true;
        }
    mCurrentBackend.clear();
    return false;
}

void InterstitialBackendMetaConfig::RequestInterstitial()
{
    if (mIsRequestPending)
        return;
    // Has to come before the search, or the backends that failed the last time would be passed
    // over again.
    mFailedItems.clear();
    mCurrentAttempts = 0;
    mIsRequestPending = SelectNextPlatform();
    if (mIsRequestPending)
        Manager().RequestInterstitial(mCurrentBackend);
    else
        Say(CALLBACK_FAILED_INTERSTITIAL, { std::to_string(static_cast<int>(InterstitialError::ERROR_NO_FILL)) });
}

bool InterstitialBackendMetaConfig::IsInterstitialReady() { return !mCurrentBackend.empty() && Manager().IsInterstitialReady(mCurrentBackend); }

void InterstitialBackendMetaConfig::ShowInterstitial()
{
    // With nobody to show a film, the dismissal is reported at once, so that a caller waiting for
    // the end gets one.
    if (mCurrentBackend.empty())
        Say(CALLBACK_DISMISS_INTERSTITIAL);
    else
        Manager().ShowInterstitial(mCurrentBackend);
}

// ---------------------------------------------------------------- What the networks say

void InterstitialBackendMetaConfig::Say(CallbackMethods what, const MessageArguments& arguments) const
{
    NativeMessageHandler::FireNativeCallback(Manager().GetReceiverId(), what, ModuleIdentifier, arguments);
}

void InterstitialBackendMetaConfig::OnFailedToReceiveInterstitial(const std::string&, InterstitialError errorCode)
{
    // With 3 attempts, the first two failures can each lead to another request and the third ends
    // it. A failure while no request is pending goes straight to the receiver.
    if (mIsRequestPending && ++mCurrentAttempts < mBackends.attempts)
    {
        mFailedItems.insert(mCurrentBackend);
        if (SelectNextPlatform())
            return Manager().RequestInterstitial(mCurrentBackend);
    }
    // Cleared before the answer goes out, so that a receiver who asks again at once isn't turned
    // away.
    mIsRequestPending = false;
    Say(CALLBACK_FAILED_INTERSTITIAL, { std::to_string(static_cast<int>(errorCode)) });
}

void InterstitialBackendMetaConfig::OnInterstitialReceived(const std::string&)
{
    mIsRequestPending = false;
    Say(CALLBACK_DEFAULT_INTERSTITIAL_RECEIVED);
}
void InterstitialBackendMetaConfig::OnRewardedInterstitialReceived(const std::string&, int32_t reward)
{
    mIsRequestPending = false;
    Say(CALLBACK_REWARDED_INTERSTITIAL_RECEIVED, { std::to_string(reward) });
}
void InterstitialBackendMetaConfig::OnRewardedInterstitialFinished(const std::string&, int32_t reward)
{
    Say(CALLBACK_REWARDED_INTERSTITIAL_FINISHED, { std::to_string(reward) });
}
void InterstitialBackendMetaConfig::OnPresentInterstitial(const std::string&) { Say(CALLBACK_PRESENT_INTERSTITIAL); }
void InterstitialBackendMetaConfig::OnInterstitialDismissed(const std::string&) { Say(CALLBACK_DISMISS_INTERSTITIAL); }
void InterstitialBackendMetaConfig::OnLeaveApplication(const std::string&) { Say(CALLBACK_LEAVE_APPLICATION); }
