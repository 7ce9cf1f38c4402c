// ToyInputModule.h
// Taps on a toy that sheep push themselves off with: the seesaw and the swing.
#pragma once

#include "Scripts/Interact/Highlightable.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class Toy;

class ToyInputModule : public IInputModule, public IActivatableOnTap, public Highlightable
{
public:
    virtual void OnTapped(Vector2 screenPosition) = 0;
    bool WantsToClaim() override { return true; }
    void OnBackButtonPressed() override;                // a pad lets go of it
    int GetHighlightMask() const override;

    int GetPriority() const override { return 0; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return false; }

protected:
    void Init() override;
    void Destroyed() override;
    virtual void OnBecameVacant();                      // the last rider has left: nobody is to be pushed

private:
    static const ComponentClass<ToyInputModule> registered;
    Ref<Toy> mToy;
};
