/*
 * Switches the target object on while at least one game pad is active and off otherwise, checked
 * at every update.
 */
#include "Scripts/Tutorial/TutorialGamepadHints.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Interact/GamePadController.h"

const ComponentClass<TutorialGamepadHints> TutorialGamepadHints::registered =
    ComponentClass<TutorialGamepadHints>("TutorialGamepadHints").Field("target", &TutorialGamepadHints::target);

void TutorialGamepadHints::Update()
{
    // Only a change calls setActive; an unset target is skipped.
    if (const bool hasPad = !GamePadController::GetActiveGamePads().empty(); target && target->active() != hasPad)
        target->setActive(hasPad);
}
