// RedirectInputModule.h
// On something that lies over a thing and stands for it, like a tutorial's arrow: whatever is pressed here is pressed there.
// Only a sheep behind it that is to be brought there can be dragged away from under it.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/DragBehind.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/IObjectHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

class Collider;

class RedirectInputModule : public UIInputModule
{
public:
    void SetTarget(SceneObject* target);                // its handler, or the nearest below or above it; without one nothing changes

    bool WantsToClaim() override { return true; }
    bool PressBegin(const Press& press) override;
    bool PressUpdate(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;

protected:
    void Disabled() override { CleanUpColliderReferenceList(); }

private:
    static const ComponentClass<RedirectInputModule> registered;

    void CreateColliderReferenceList();
    void CleanUpColliderReferenceList();

    Ref<InputHandler> mTargetInputHandler;
    DragBehind mBehind;
    std::vector<Ref<IObjectHandler<Collider>>> mColliderReferenceList;     // buttons that also click when the finger is lifted here
};
