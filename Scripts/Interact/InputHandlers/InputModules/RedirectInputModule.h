// RedirectInputModule.h
// On something that lies over a thing and stands for it, like a tutorial's arrow: whatever is pressed here is pressed there.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UI/IObjectHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

class Collider;
class InputHandler;

class RedirectInputModule : public UIInputModule
{
public:
    void SetTarget(SceneObject* target);                // its handler, or the nearest below or above it; without one nothing changes

    bool WantsToClaim() override { return true; }
    bool PressBegin(const Press& press) override;

protected:
    void Disabled() override { CleanUpColliderReferenceList(); }

private:
    static const ComponentClass<RedirectInputModule> registered;

    void CreateColliderReferenceList();
    void CleanUpColliderReferenceList();

    Ref<InputHandler> mTargetInputHandler;
    std::vector<Ref<IObjectHandler<Collider>>> mColliderReferenceList;     // buttons that also click when the finger is lifted here
};
