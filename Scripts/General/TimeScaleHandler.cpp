/*
 * Counts the open stop requests in one shared number; each stop sets the time scale to 0, and
 * releasing the last sets it to 1.
 */
#include "Scripts/General/TimeScaleHandler.h"

#include "Engine/Core/Time.h"
#include "Scripts/General/GlobalGameObjects.h"

static const ResetHook resetting(ResetHook::Order::kTimeScaleHandler, &TimeScaleHandler::Reset);

int TimeScaleHandler::requestedPauses = 0;

void TimeScaleHandler::RequestStop()
{
    Time::SetScale(0);
    ++requestedPauses;
}

void TimeScaleHandler::RequestStart()
{
    if (requestedPauses == 0)
        return;
    // After two stops the first start only lowers the count to 1.
    if (--requestedPauses == 0)
        Time::SetScale(1);
}

bool TimeScaleHandler::IsPaused() { return requestedPauses > 0; }
void TimeScaleHandler::Reset() { requestedPauses = 0; }
