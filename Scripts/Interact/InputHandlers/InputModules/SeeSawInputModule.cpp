/*
 * Hands a tap on the toy to the SeeSawController on the same object; if there is none, the tap
 * does nothing.
 */
#include "Scripts/Interact/InputHandlers/InputModules/SeeSawInputModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Items/Toys/SeeSawController.h"

const ComponentClass<SeeSawInputModule> SeeSawInputModule::registered = ComponentClass<SeeSawInputModule>("SeeSawInputModule").Base<ToyInputModule>();

void SeeSawInputModule::OnTapped(Vector2 screenPosition)
{
    if (auto* seesaw = Get<SeeSawController>())
        seesaw->OnTapped(screenPosition, false);
}
