#include "Scripts/Interact/InputHandlers/InputModules/RedirectInputModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputModules/FlyingObjectModule.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"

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

// It stays where it is: sheep are brought there.
static bool IsOnGround(const InputHandler& target)
{
    return target.object()->layer() != LayerID::UI && !target.Get<FlockSheep>() && !target.Get<FlyingObjectModule>();
}

bool RedirectInputModule::PressBegin(const Press& press)
{
    auto* handler = Get<InputHandler>();
    if (!handler || !mTargetInputHandler)
        return false;
    const InputHandler* behind = IsOnGround(*mTargetInputHandler) ? mBehind.Begin(press, *handler) : nullptr;
    if (behind && behind->Get<FlockSheep>())
        return false;                                   // a tap or a drag?
    mBehind.End();
    handler->GiveInputsToHandler(*mTargetInputHandler);
    return false;
}

bool RedirectInputModule::PressUpdate(const Press& press) { return mBehind.Follow(press, *Get<InputHandler>()); }

bool RedirectInputModule::PressEnded(const Press& press, bool)
{
    if (mBehind.IsWaiting() && mTargetInputHandler)
        press.device == ActivatedByInputMethod::kMouse ? mTargetInputHandler->HitMouseInput(press.number) : mTargetInputHandler->HitTouch(press.number);
    mBehind.End();
    return false;
}
