/*
 * Passes a strike on to the SnowballController of the same object, which is looked up once in
 * OnCreated(). If there is none, a strike has no effect here.
 */
#include "Scripts/World/ThunderTargets/SnowballThunderTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Items/SnowballController.h"

const ComponentClass<SnowballThunderTarget> SnowballThunderTarget::registered = ComponentClass<SnowballThunderTarget>("SnowballThunderTarget")
    .Base<ThunderTarget>()
    .Interface<IPoolable>();

void SnowballThunderTarget::OnCreated() { mSnowballController = Get<SnowballController>(); }

void SnowballThunderTarget::HitByThunder(int)
{
    if (mSnowballController)
        mSnowballController->HitByThunder();
}
