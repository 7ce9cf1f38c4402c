/*
 * Ranks itself one step below PRIORITY_HUD_POPUPS and gives its object a flat box collider, so
 * that there is something to hit behind the dialog.
 */
#include "Scripts/Interact/InputHandlers/ModalPlaneInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/BoxCollider.h"

const ComponentClass<ModalPlaneInputHandler> ModalPlaneInputHandler::registered =
    ComponentClass<ModalPlaneInputHandler>("ModalPlaneInputHandler").Base<InputHandler>();

void ModalPlaneInputHandler::Start()
{
    InputHandler::Start();
    SetPriority(PRIORITY_HUD_POPUPS - 1);
    object()->Add<BoxCollider>()->setSize({ 1, 1, 0 });
}
