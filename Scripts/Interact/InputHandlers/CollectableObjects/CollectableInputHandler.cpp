#include "Scripts/Interact/InputHandlers/CollectableObjects/CollectableInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/RealTimesystem.h"

const ComponentClass<CollectableInputHandler> CollectableInputHandler::registered = ComponentClass<CollectableInputHandler>("CollectableInputHandler")
    .Base<IInputModule>()
    .Interface<IActivatableOnTap>()
    .Interface<IPoolable>()
    .Field("autoCollect", &CollectableInputHandler::autoCollect)
    .Field("autoCollectTimer", &CollectableInputHandler::autoCollectTimer);

void CollectableInputHandler::Start()
{
    IInputModule::Start();
    if (auto* tap = Get<ActivateOnTap>())
        tap->RegisterActivatable(this);
}

void CollectableInputHandler::OnActivated()
{
    mWasTapped = false;
    autoCollect = true;
    autoCollectTimer = mDefaultCollectTimer;
}

void CollectableInputHandler::Update()
{
    const Vector3 position = transform()->position();
    if (autoCollect && position == mLastTickPosition)
        autoCollectTimer -= Time::DeltaTime();
    mLastTickPosition = position;
    if (autoCollect && autoCollectTimer <= 0 && !RealTimesystem::IsPaused())
        UseObject(false);
}

void CollectableInputHandler::UseObject(bool isInput)
{
    if (mWasTapped && !isInput)
        return;
    mWasTapped = true;
    OnHit(isInput);
}

bool CollectableInputHandler::OnTapSuccess(Vector2, bool, ActivatedByInputMethod)
{
    UseObject(true);
    return true;
}
