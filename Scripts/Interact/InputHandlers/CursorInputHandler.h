// CursorInputHandler.h
// The cursor that a game pad moves over the pasture. It holds the pad whenever nobody else does, and what lies
// nearest to it is framed; while another handler holds the pad its four corners frame that one.
#pragma once

#include "Scripts/Interact/IBackButtonReceiver.h"
#include "Scripts/Interact/IHighlightRequester.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"

#include <array>

class CursorInteractModule;
class SpriteRenderer;

class CursorInputHandler : public InputHandler, public IBackButtonReceiver, public IHighlightRequester
{
public:
    static constexpr float DEFAULT_DISTANCE = 0.06f;            // from its middle to each corner, on the interface

    void Init(GamePadDevice& pad);
    GamePadDevice* GetGamePad() const;

    static float Wobble(float seconds);                         // how far the corners of any frame stand out then

    InputHandler* ClaimedBy() const { return _claimedBy; }      // who holds the pad
    void SetIsClaimed(InputHandler* handler);
    void SetIsVisible(bool visible, bool instant);
    void SetScreenPosition(float x, float y, bool instant);
    Vector2 GetScreenPosition() const { return mScreenPosition; }
    void SetInteractModule(CursorInteractModule* module);       // an item of the shop rides on it; none: it is dropped
    bool HasInteractModule() const { return mCursorInteractModule != nullptr; }

    bool WantsToClaim() override { return true; }
    Camera* GetReferenceCamera() override;
    bool AllowShopHudToBeOpened() override { return !HasInteractModule(); }
    bool AllowResourceShopToBeOpened() override;
    bool AllowScreenshot() override;
    HighlightProperties GetHighlightProperties() override;
    void OnBackButtonPressed() override;
    int GetBackButtonPriority() const override { return HasInteractModule() ? 4 : 0; }

protected:
    void AfterUpdate() override;
    void Destroyed() override;
    void UpdateTouches() override {}                            // only ever a pad
    void UpdateMouse() override {}
    void GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

private:
    static const ComponentClass<CursorInputHandler> registered;

    void OnGamePadBecameActive();
    void OnGamePadBecameInactive();
    InputHandler* Target() const;
    void Move();
    void CreatePicture();
    void Fade(bool show, bool instant);
    void PlaceCorners(InputHandler* target);
    float GetPulse();

    int mGamePadIndex = -1;
    Vector2 mCursorDirection;                                   // how far it is to move in this frame, in pixels
    Vector2 mScreenPosition;
    bool mIsVisible = false;
    float mCurrentCursorAlpha = 0;
    float mWobbleTime = 0;
    float mHighlightedTime = 0;                                 // what it carries can be used for so long
    std::vector<Ref<SpriteRenderer>> mCorners;                  // upper right, lower left, lower right, upper left
    std::array<Vector3, 4> mCornerOffsets;                      // from the cursor's middle
    Ref<InputHandler> _claimedBy;
    Ref<InputHandler> mPressedBefore;                           // on the pasture, until the cursor leaves its middle
    Ref<CursorInteractModule> mCursorInteractModule;
};
