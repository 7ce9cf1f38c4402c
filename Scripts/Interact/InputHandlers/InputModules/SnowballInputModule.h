// SnowballInputModule.h
// The player's hand on a snowball. Dropped on another one it becomes the head of a snowman.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/TossableItem.h"

class SnowballController;

class SnowballInputModule : public TossableItem
{
protected:
    void Start() override;
    void OnObjectGrabbed() override;
    void OnObjectDragged() override;
    void OnObjectReleased() override;
    void OnObjectTapped() override;

private:
    static const ComponentClass<SnowballInputModule> registered;

    void BuildSnowman(SnowballController& below);

    Ref<SnowballController> mSnowballController;
};
