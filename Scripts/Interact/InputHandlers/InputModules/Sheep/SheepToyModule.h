// SheepToyModule.h
// The player's hand on a sheep that rides a toy: a short touch taps the toy, a drag pulls the sheep off it.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class ModularInputHandler;
class StateUseToy;

class SheepToyModule : public IInputModule
{
public:
    void Activate(StateUseToy* toyState);               // the ride begins
    void Deactivate(bool canceled);                     // it is over

    bool PressBegin(const Press& press) override;
    bool PressUpdate(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;

protected:
    void Init() override;

private:
    static const ComponentClass<SheepToyModule> registered;

    void InputBegin(Vector2 screenPosition);
    void InputUpdate(Vector2 screenPosition);
    bool InputEnd(Vector2 screenPosition, ActivatedByInputMethod inputMethod);
    static Vector3 GetWorldPosition(Vector2 screenPosition);

    bool mActive = false;                               // the sheep rides
    Ref<ModularInputHandler> mInputHandler;
    Ref<StateUseToy> mToyState;
    float mInputTime = 0;                               // seconds of this press
    Vector3 mDelta;                                     // how far the finger has moved over the pasture
    Vector3 mLastInputPosition;
};
