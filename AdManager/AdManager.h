// AdManager.h
// The banner at the top of the screen. A network failure is tried again after a while, as long as no banner
// has come yet.
#pragma once

#include "AdManager/AdConnector.h"
#include "CoreFramework/AbstractManager.h"
#include "Engine/Core/NamedEnum.h"

#include <set>

namespace kzutil
{
// The numbers are part of the message format: OnNativeMessageReceived casts the first argument
// straight to this type, so a 1 must go on meaning ERROR_NETWORK.
NAMED_ENUM(AdError,
    ERROR_NO_IDENTIFIER = 0,
    ERROR_NETWORK = 1,
    ERROR_NO_FILL = 2,
    ERROR_INVALID_REQUEST = 3,
    ERROR_UNKNOWN = 4,
);

// All six answers are pure virtual, so a listener has to implement each of them, even those it
// ignores.
class AdListener
{
public:
    virtual ~AdListener() = default;
    virtual void OnAdReceived(const std::string& moduleIdentifier) = 0;
    virtual void OnAdFailed(const std::string& moduleIdentifier, AdError errorCode) = 0;
    virtual void OnPresentAd(const std::string& moduleIdentifier) = 0;              // it covers the game
    virtual void OnAdDismissed(const std::string& moduleIdentifier) = 0;
    virtual void OnLeaveApplication(const std::string& moduleIdentifier) = 0;
    virtual void OnRemoveAdButtonPressed(const std::string& moduleIdentifier) = 0;
};

class AdManager : public kzinternal::AbstractManager<AdManager, kzinternal::AdConnector, AdListener>
{
public:
    using Error = AdError;
    using Delegate = AdListener;

    void RequestAd(const std::string& moduleIdentifier = "");
    void SetAdVisibility(bool visible, const std::string& moduleIdentifier = "");
    bool GetAdVisibility(const std::string& moduleIdentifier = "") const;
    // Gives a default Vector2 when no module is ready.
    Vector2 GetAdDimension(const std::string& moduleIdentifier = "") const;         // pixels
    void StartRemoveAdButtonAnimation(const std::string& moduleIdentifier = "");
    void StopRemoveAdButtonAnimation(bool reenableButton, const std::string& moduleIdentifier = "");

    // Only the received and failed messages touch the manager's state; the others just go on to
    // the listeners.
    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

protected:
    Module CreateDummyConnector(const std::string& moduleIdentifier) override;

private:
    void ScheduleAdFix(const std::string& moduleIdentifier);
    void UnscheduleAdFix(const std::string& moduleIdentifier) { mScheduledAdFix.erase(moduleIdentifier); }
    // Takes its text by value: the routine lives on after ScheduleAdFix has returned, when a
    // reference might point to nothing.
    Routine RequestAdFix(std::string moduleIdentifier);

    // Identifiers whose retry is still wanted. Taking one out doesn't stop the routine, it only
    // makes the routine do nothing when it wakes.
    std::set<std::string> mScheduledAdFix;
};
}
