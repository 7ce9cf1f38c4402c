#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"

const ComponentClass<IInputModule> IInputModule::registered = ComponentClass<IInputModule>("IInputModule");

void IInputModule::Start()
{
    setPriority(kPriorityDefault);
    Init();
    AddToInputHandler();
}

void IInputModule::setPriority(int priority)
{
    _prio = priority;
    if (auto* dispatcher = InParents<IInputModuleDispatcher>())
        dispatcher->SortModules();
}

void IInputModule::AddToInputHandler()
{
    if (auto* dispatcher = InParents<IInputModuleDispatcher>())
        dispatcher->AddInputModule(this);
}

void IInputModule::RemoveFromInputHandler()
{
    if (auto* dispatcher = Get<IInputModuleDispatcher>())
        dispatcher->RemoveInputModule(this);
}
