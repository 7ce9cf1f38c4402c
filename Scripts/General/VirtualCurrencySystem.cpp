#include "Scripts/General/VirtualCurrencySystem.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<VirtualCurrencySystem> VirtualCurrencySystem::registered = ComponentClass<VirtualCurrencySystem>("VirtualCurrencySystem");
