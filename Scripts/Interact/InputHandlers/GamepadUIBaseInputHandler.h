// GamepadUIBaseInputHandler.h
// The pad's way through a menu or a dialog: a frame goes from one button to the next where the stick points, and A
// presses what it frames. The latest one that is open has the pad; when it goes away, the next one below gets it, or
// the game.
#pragma once

#include "Scripts/Interact/InputHandlers/InputHandler.h"

#include <array>
#include <vector>

class SpriteRenderer;

class GamepadUIBaseInputHandler : public InputHandler
{
public:
    Ref<InputHandler> defaultInputHandler;                      // framed first; none: the first one found

    void Activate();                                            // it's open: the pad is its own whenever somebody uses one
    void ReleaseInputs();                                       // it's over
    static GamepadUIBaseInputHandler* Current();                // the one that the player sees; none: the pad is the game's

    virtual void FindInputHandlers();                           // there are other buttons now
    virtual void HighlightInputHandler(InputHandler* ih);       // none: hides the frame. One that can't be pressed changes nothing
    InputHandler* GetHighlightedInputHandler() const { return mHighlightedInputHandler; }

    bool WantsToClaim() override { return true; }
    void ClaimControllerInput(int number) override;
    bool AllowScreenshot() override { return false; }

protected:
    void Start() override;
    void AfterUpdate() override;
    void Destroyed() override;
    void GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;

    virtual void OnDirectionalInput(float x, float y);          // the frame goes there, once for each push
    void Navigate(Vector2 push);                                // the same, and again while the stick is held
    virtual void PressHighlighted(GamePadDevice& gamePad);      // with A
    static Vector2 GetPush(GamePadDevice& gamePad);             // of stick and cross
    bool HasJustGotThePad() const;                              // what is pressed now was meant for somebody else

    std::vector<Ref<InputHandler>> mInputHandlers;              // what can be framed

private:
    static const ComponentClass<GamepadUIBaseInputHandler> registered;

    std::vector<InputHandler*> FindOwnHandlers() const;
    InputHandler* GetInputHandlerWithGamepadInput(float x, float y) const;
    void FrameDefault();
    void FindLostFrame();
    bool ShouldShowFrame() const;
    void SetupHighlighting();
    void UpdateCursorHighlight();

    Ref<InputHandler> mHighlightedInputHandler;
    bool mAlreadyMoved = false;                                 // since the stick was last let go, or a moment ago
    float mTimeSinceLastMove = 0;                               // real seconds
    int mFrameOfClaim = -1;
    float mTimeWithoutTarget = 0;                               // what is framed has been gone for so long

    Ref<SceneObject> mHighLightCursorCarrier;
    std::array<Ref<SpriteRenderer>, 4> mHighlightCursorParts;   // upper left, upper right, lower left, lower right
    float mWobbleTime = 0;
};
