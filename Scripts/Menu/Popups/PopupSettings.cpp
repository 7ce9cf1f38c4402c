#include "Scripts/Menu/Popups/PopupSettings.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<PopupSettings> PopupSettings::registered = ComponentClass<PopupSettings>("PopupSettings").Base<Popup>();

Popup* PopupSettings::Create(const PopupQueue::PopupSettingsParameters&) { return nullptr; }
void PopupSettings::ClosePopup() { RemovePopup(object()); }
