// InputPreventer.h
// Lies under an open dialog and over everything else: whatever misses the dialog's buttons ends here. A press beside
// the dialog closes it.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"

class Popup;
class Renderer;

class InputPreventer : public InputHandler
{
public:
    // What counts as inside; none: the largest thing of the dialog that is seen. It stays as large as the screen
    // while the dialog grows, so it isn't below it.
    static InputPreventer* Create(Popup& popup, Renderer* customRenderer);

    Event<> fallbackAction;                             // a press outside, while the dialog is fully open

    bool WantsToClaim() override { return true; }
    bool ContinueOnPause() override { return true; }
    float GetInputValue(Vector2) override { return 1; }

protected:
    void MouseBegin(int mouseBtn) override;
    void TouchBegin(int fingerId) override;

private:
    static const ComponentClass<InputPreventer> registered;

    void PressAt(Vector2 screenPosition);
    const Renderer* Inside() const;

    Ref<Popup> mPopup;
    Ref<Renderer> mCustomRenderer;
};
