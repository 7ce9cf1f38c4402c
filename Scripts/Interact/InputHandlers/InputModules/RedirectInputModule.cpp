#include "Scripts/Interact/InputHandlers/InputModules/RedirectInputModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"

const ComponentClass<RedirectInputModule> RedirectInputModule::registered = ComponentClass<RedirectInputModule>("RedirectInputModule").Base<UIInputModule>();

void RedirectInputModule::SetTarget(SceneObject* target)
{
    InputHandler* handler = target ? target->InChildren<InputHandler>() : nullptr;
    if (!handler && target)
        handler = target->InParents<InputHandler>();
    if (!handler)
        return;
    CleanUpColliderReferenceList();
    mTargetInputHandler = handler;
    CreateColliderReferenceList();
}

void RedirectInputModule::CreateColliderReferenceList()
{
    auto* collider = Get<Collider>();
    if (!collider)
        return;
    for (auto* button : mTargetInputHandler->object()->GetAll<IObjectHandler<Collider>>())
    {
        button->AddObject(collider);
        mColliderReferenceList.emplace_back(button);
    }
}

void RedirectInputModule::CleanUpColliderReferenceList()
{
    for (const auto& button : mColliderReferenceList)
        if (button)
            button->RemoveObject(Get<Collider>());
    mColliderReferenceList.clear();
}

bool RedirectInputModule::PressBegin(const Press&)
{
    if (auto* handler = Get<InputHandler>(); handler && mTargetInputHandler)
        handler->GiveInputsToHandler(*mTargetInputHandler);
    return false;
}
