/*
 * Gives a component the place and name of the scene object that holds it, and tells Activation
 * when the enabled flag really changes; setting the same value again has no effect.
 */
#include "Engine/Core/Component.h"

#include "Engine/Core/Activation.h"
#include "Engine/Core/ClassData.h"
#include "Engine/Core/SceneObject.h"

Component::~Component()
{
    if (mObject)
        --classInfo().data()->living;
}

Transform* Component::transform() const { return mObject->transform(); }
const std::string& Component::name() const { return mObject->name(); }

void Component::setEnabled(bool enabled)
{
    if (mEnabled == enabled)
        return;
    mEnabled = enabled;
    Activation::EnabledChanged(this);
}

bool Component::isActiveAndEnabled() const { return mEnabled && mObject && mObject->activeInTree(); }
