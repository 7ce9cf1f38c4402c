#include "Scripts/Interact/InputHandlers/Menu/PopupInputhandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Menu/Popups/Popup.h"

const ComponentClass<PopupInputhandler> PopupInputhandler::registered = ComponentClass<PopupInputhandler>("PopupInputhandler").Base<InputHandler>();
