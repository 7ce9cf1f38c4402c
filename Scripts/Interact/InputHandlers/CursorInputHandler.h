// CursorInputHandler.h
// The cursor that a game pad moves over the pasture. It holds the pad whenever nobody else does.
#pragma once

#include "Scripts/Interact/IBackButtonReceiver.h"
#include "Scripts/Interact/IHighlightRequester.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"

class CursorInputHandler : public InputHandler, public IBackButtonReceiver, public IHighlightRequester
{
public:
    void Init(GamePadDevice& pad);

    InputHandler* ClaimedBy() const { return _claimedBy; }      // who holds the pad
    void SetIsClaimed(InputHandler* handler);
    void SetIsVisible(bool visible, bool instant);
    void SetScreenPosition(float x, float y, bool instant);
    Vector2 GetScreenPosition() const { return mScreenPosition; }
    bool HasInteractModule() const { return false; }            // an item rides on it

    bool WantsToClaim() override { return true; }
    Camera* GetReferenceCamera() override;
    HighlightProperties GetHighlightProperties() override;
    void OnBackButtonPressed() override;
    int GetBackButtonPriority() const override { return 0; }

protected:
    void UpdateTouches() override {}
    void UpdateMouse() override {}

private:
    static const ComponentClass<CursorInputHandler> registered;

    GamePadDevice* mGamePad = nullptr;
    Vector2 mScreenPosition;
    Ref<InputHandler> _claimedBy;
};
