/*
 * Logs the reports of the advert manager, and pauses the game from when an advert is presented or
 * the application is left until the advert is dismissed.
 */
#include "Scripts/General/AdDelegate.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Log.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Menu/PauseHandler.h"

#include <utility>

static const EnumNames<kzutil::AdError> errorNames(kzutil::AdErrorMembers);

void AdDelegate::OnAdReceived(const std::string& module) { LogInfo("onAdReceived(" + module + ")"); }
void AdDelegate::OnAdFailed(const std::string& module, kzutil::AdError errorCode) { LogInfo("onAdFailed(" + module + "," + NameOf(errorCode) + ")"); }
void AdDelegate::OnRemoveAdButtonPressed(const std::string& module) { LogInfo("onRemoveAdButtonPressed(" + module + ")"); }

void AdDelegate::OnPresentAd(const std::string& module)
{
    LogInfo("onPresentAd(" + module + ")");
    Pause();
}

void AdDelegate::OnLeaveApplication(const std::string& module)
{
    LogInfo("onLeaveApplication(" + module + ")");
    Pause();
}

void AdDelegate::OnAdDismissed(const std::string& module)
{
    LogInfo("onAdDismissed(" + module + ")");
    // Forgets the handler while taking it, so the next advert can pause again. If nothing was
    // paused, nothing is resumed.
    if (PauseHandler* pause = std::exchange(mPaused, nullptr))
        pause->UnPause();
}

void AdDelegate::Pause()
{
    // Presenting and leaving may both be reported for one advert. The second must not pause again,
    // as one dismissal resumes only once.
    if (mPaused)
        return;
    mPaused = GlobalGameObjects::PauseHandler();
    if (mPaused)
        mPaused->Pause();
}
