/*
 * Passes a press on this object on to the input handler of another one. SetTarget picks that
 * handler and registers this object's collider with the buttons on its object. PressBegin then
 * gives the press away at once, unless a flock sheep lies behind: in that case mBehind keeps it,
 * PressUpdate follows it, and PressEnded hits the target if it is still waiting.
 */
#include "Scripts/Interact/InputHandlers/InputModules/RedirectInputModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputModules/FlyingObjectModule.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"

const ComponentClass<RedirectInputModule> RedirectInputModule::registered = ComponentClass<RedirectInputModule>("RedirectInputModule").Base<UIInputModule>();

void RedirectInputModule::SetTarget(SceneObject* target)
{
    InputHandler* handler = target ? target->InChildren<InputHandler>() : nullptr;
    if (!handler && target)
        handler = target->InParents<InputHandler>();
    if (!handler)
        return;
    // The old buttons are left first, or the collider would stay registered with the former
    // target. The new list is built from mTargetInputHandler, so that has to be set before.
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

// It stays where it is, and has nothing to give to who taps it.
static bool MayWaitForSheep(const InputHandler& target)
{
    const auto* gifts = target.InChildren<ItemSpawner>();
    return target.object()->layer() != LayerID::UI && !target.Get<FlockSheep>() && !target.Get<FlyingObjectModule>() && !(gifts && gifts->canBeHarvested());
}

bool RedirectInputModule::PressBegin(const Press& press)
{
    auto* handler = Get<InputHandler>();
    if (!handler || !mTargetInputHandler)
        return false;
    // mBehind is only asked if the target may wait; for other targets behind is null and the press
    // goes on at once.
    const InputHandler* behind = MayWaitForSheep(*mTargetInputHandler) ? mBehind.Begin(press, *handler) : nullptr;
    if (behind && behind->Get<FlockSheep>())
        return false;                                   // a tap or a drag?
    mBehind.End();
    handler->GiveInputsToHandler(*mTargetInputHandler);
    return false;
}

bool RedirectInputModule::PressUpdate(const Press& press) { return mBehind.Follow(press, *Get<InputHandler>()); }

bool RedirectInputModule::PressEnded(const Press& press, bool)
{
    // Still waiting: the press that PressBegin held back has gone nowhere else, so the target gets
    // it now.
    if (mBehind.IsWaiting() && mTargetInputHandler)
        press.device == ActivatedByInputMethod::kMouse ? mTargetInputHandler->HitMouseInput(press.number) : mTargetInputHandler->HitTouch(press.number);
    mBehind.End();
    return false;
}
