/*
 * Passes a press that began on the interface to the handler behind it once it turns into a drag:
 * Begin remembers the handler and the starting point, Follow waits for enough way, and HandOn
 * changes the owner.
 */
#include "Scripts/Interact/InputHandlers/InputModules/DragBehind.h"

#include "Engine/Core/SceneObject.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/Fingertip.h"
#include "Scripts/Interact/InputMaster.h"

// Who holds a press isn't found again.
InputHandler* DragBehind::Begin(const Press& press, const InputHandler& display)
{
    InputMaster* master = GlobalGameObjects::InputMaster();
    const bool isBefore = master && !press.IsPad() && display.object()->layer() == LayerID::UI;
    InputHandler* found = isBefore ? master->HitTargets(press.position, {}, false, false) : nullptr;
    mBehind = found && found->object()->layer() != LayerID::UI ? found : nullptr;
    mStart = press.position;
    return mBehind;
}

bool DragBehind::Follow(const Press& press, InputHandler& display)
{
    const float wobble = 0.3f * Fingertip::Pixels();            // of a finger that taps
    // The way is measured from the start, so a slow drag gets there too. If the handler is held or
    // doesn't want the press, mBehind stays and the next call asks again.
    if (!mBehind || Distance(press.position, mStart) <= wobble || mBehind->HasUserInput() || !mBehind->WantsToClaim())
        return false;
    HandOn(press, display);
    return true;
}

// Needs a waiting handler, as mBehind is used unchecked; the reference is taken before End clears
// it.
void DragBehind::HandOn(const Press& press, InputHandler& display)
{
    InputHandler& behind = *mBehind;
    End();
    press.TakeFrom(display);
    press.GiveTo(behind);
}
