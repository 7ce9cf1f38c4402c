// The older kind of films: a still picture, and the reward that the module's settings name.
#include "Host/Advert.h"
#include "Host/InterstitialService.h"
#include "Host/NativeLibrary.h"

#include <set>

namespace
{
// A module requests a picture, hears after the loading time whether there is one, and can then
// show it once. The reward is fixed by create() and decides which messages are sent.
class LocalInterstitials : public InterstitialService
{
public:
    bool create(const std::string& module, const std::string&, const BackendData& backendData) override
    {
        const auto reward = backendData.find("reward");
        mRewards[module] = reward == backendData.end() ? "" : reward->second;
        return true;
    }
    void dispose(const std::string& module) override { mLoaded.erase(module); }

    void requestInterstitial(const std::string& module) override
    {
        // The module is copied into the function, as the caller's string may be gone when it runs.
        NativeLibrary::After(Advert::LoadingSeconds(), [this, module] {
            if (!Advert::AreThereAny())
                return Answer(module, kFailed, { kNoFill });
            mLoaded.insert(module);
            const std::string& reward = mRewards[module];
            // With a reward the module is told at loading time what it can earn; without one it
            // gets the plain message.
            reward.empty() ? Answer(module, kReceived) : Answer(module, kRewardedReceived, { reward });
        });
    }
    bool isInterstitialReady(const std::string& module) override { return mLoaded.contains(module); }
    void showInterstitial(const std::string& module) override
    {
        // Erasing both checks and uses up what was loaded: a second show without a new request
        // fails.
        if (mLoaded.erase(module) == 0)
            return Answer(module, kFailed, { kInvalidRequest });
        Answer(module, kPresented);
        Advert::Show([this, module](bool isLeft) {
            // Leaving early forfeits the reward. The dismissal is reported either way, and after
            // the reward, so it is the last message of a showing.
            if (const std::string& reward = mRewards[module]; !isLeft && !reward.empty())
                Answer(module, kRewardedFinished, { reward });
            Answer(module, kDismissed);
        });
    }

private:
    static constexpr char kNoFill[] = "1";
    static constexpr char kInvalidRequest[] = "2";

    std::map<std::string, std::string> mRewards;                // by module; empty: none
    std::set<std::string> mLoaded;
} sInterstitials;

const PhoneService::Provider<InterstitialService> provider(sInterstitials);
}
