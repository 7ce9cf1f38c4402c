/*
 * Copies the template into its slots on creation and passes each request to the next slot, so
 * marks asked for in quick succession can be seen together.
 */
#include "Scripts/Challenge/CheckmarkController.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Challenge/Checkmark.h"

const ComponentClass<CheckmarkController> CheckmarkController::registered =
    ComponentClass<CheckmarkController>("CheckmarkController").Field("checkMark", &CheckmarkController::checkMark);

void CheckmarkController::Created()
{
    for (Ref<Checkmark>& checkmark : mCheckMarks)
        if (checkMark)
            checkmark = Copy(checkMark, object())->Get<Checkmark>();
}

void CheckmarkController::ShowCheckmark(Vector3 position)
{
    if (Checkmark* checkmark = mCheckMarks[mCurrentCheckmarkIndex])
        checkmark->ShowCheckmark(position);
    // After slot 2 comes (2 + 1) % 3 = 0: a fourth request restarts the first mark.
    mCurrentCheckmarkIndex = (mCurrentCheckmarkIndex + 1) % NUM_CHECKMARKS;
}
