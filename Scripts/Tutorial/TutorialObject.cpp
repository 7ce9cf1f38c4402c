/*
 * Keeps an object registered by name with the TutorialSystem while it may be found. Each update
 * tries to add or remove it, depending on its position, so a refused name or a missing system is
 * simply tried again. Removal, also on deactivation or destruction, is reported to the
 * TutorialSystem.
 */
#include "Scripts/Tutorial/TutorialObject.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/WorldConstraints.h"

const ComponentClass<TutorialObject> TutorialObject::registered = ComponentClass<TutorialObject>("TutorialObject")
    .Interface<IPoolable>()
    .Field("checkInsidePastureX", &TutorialObject::checkInsidePastureX)
    .Field("tutorialName", &TutorialObject::_tutorialName)
    .Saved("tutorialName", &TutorialObject::tutorialName, &TutorialObject::setTutorialName);

void TutorialObject::Start() { Update(); }

void TutorialObject::Update() { CheckInsidePastureX() ? AddTutorialObject() : RemoveTutorialObject(); }

void TutorialObject::Destroyed()
{
    // Reports only a registered object; the call after it covers one that wasn't.
    RemoveTutorialObject();
    TutorialSystem::OnObjectRemoved(object());
}

void TutorialObject::setTutorialName(const std::string& name)
{
    // Has to go while the old name still stands; the next update registers the new one.
    if (name != _tutorialName)
        RemoveTutorialObject();
    _tutorialName = name;
}

bool TutorialObject::CheckInsidePastureX() const
{
    const WorldConstraints* world = checkInsidePastureX ? GlobalGameObjects::WorldConstraints() : nullptr;
    const float x = transform()->position().x;
    // The borders themselves count as outside. Without the check or the constraints, every place
    // is inside.
    return !world || (x > world->worldMin.x && x < world->worldMax.x);
}

// An object whose name is taken waits until that name is free.
void TutorialObject::AddTutorialObject()
{
    if (_tutorialName.empty() || mRegistered || !isValid || !TutorialSystem::GetInstance())
        return;
    if (mRefused && TutorialSystem::GetTutorialObject(_tutorialName))
        return;
    TutorialSystem::AddTutorialObject(*this);
    // Looking the name up again shows whether this object or another one holds it.
    mRegistered = TutorialSystem::GetTutorialObject(_tutorialName) == this;
    mRefused = !mRegistered;
}

void TutorialObject::RemoveTutorialObject()
{
    if (!mRegistered)
        return;
    // Cleared first, so that a call coming back here from the system returns at once.
    mRegistered = false;
    TutorialSystem::RemoveTutorialObject(*this);
    TutorialSystem::OnObjectRemoved(object());
}
