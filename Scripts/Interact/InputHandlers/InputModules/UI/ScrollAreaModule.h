// ScrollAreaModule.h
// A window whose content is longer than it is: the content moves along one axis under the finger, glides on when it
// is let go and springs back from beyond its ends. It sits on the window's object, beside its collider.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"
#include "Scripts/Interact/TrackDelta.h"

#include <array>

class BoxCollider;
class InputHandler;
class ModularInputHandler;
class Scrollbar;

class ScrollAreaModule : public UIInputModule
{
public:
    enum class ScrollDirection
    {
        kScrollHorizontal = 0,
        kScrollVertical = 1,
    };

    // The content can be moved by 'size' from where it is now, and dragged a little further. The scrollbar may be none.
    void Init(SceneObject& content, ScrollDirection scrollDirection, float maxOvershoot, float size, Scrollbar* scrollbar, bool useLocalPosition);
    void SetDefaultPosition(Vector3 position);          // where its beginning is seen
    void ChangeRange(Vector3 position, float size);     // likewise, and how far it can be moved. Scrolled content stays
    // So far that the handler lies in the window, with that much room around it.
    void MoveOnScreen(InputHandler& handler, float paddingTop, float paddingBottom, float paddingLeft, float paddingRight);
    void ForcePosition(float percent);                  // in the next frame, also while it is paused. Vertical: 1 is the beginning
    void PauseUpdate(bool pause) { mPauseUpdate = pause; }          // until the next press
    Transform* GetScrollTransform() const { return mScrollTransform; }
    bool IsValidInputPosition(Vector2 screenPosition) const;        // inside the window

    // For buttons on the content: the window holds their press, too.
    void Claim(const Press& press);
    void Release(const Press& press);

    bool WantsToClaim() override { return true; }
    bool PressBegin(const Press& press) override;
    bool PressUpdate(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;
    void ReleasePress(const Press&) override { LetGo(); }
    bool GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) override;
    bool GamePadEnd(int index, bool justCleanUp) override;
    void HitControllerInput(int number) override { TakePad(number); }
    void OnBackButtonPressed() override { GiveBackPad(); }
    std::function<Vector3()> GetHighlightPositionMethodPointer() override;      // the scrollbar's thumb, while it is held
    std::function<Vector3()> GetHighlightSizeMethodPointer() override;

protected:
    using IInputModule::Init;
    void Start() override;
    void AfterUpdate() override;

private:
    static const ComponentClass<ScrollAreaModule> registered;

    bool IsVertical() const { return mScrollDirection == ScrollDirection::kScrollVertical; }
    float& Along(Vector3& vector) const { return IsVertical() ? vector.y : vector.x; }
    float Along(const Vector3& vector) const { return IsVertical() ? vector.y : vector.x; }
    Vector3 OnlyAlong(Vector3 vector) const { return IsVertical() ? Vector3(0, vector.y) : Vector3(vector.x, 0); }
    float Lowest() const;                               // of the coordinate that changes, and the highest
    float Highest() const;
    Vector3 ContentPosition() const;
    Vector3 At(float along) const;

    void InputBegin();
    void InputUpdate(Vector2 movement);
    void InputEnd();
    void LetGo();
    void ScrollByInputValue(Vector2 value, bool timeDependent);
    void Move();
    void TakeWheel();
    void FollowWheel(float seconds);
    void SlowDown(float seconds);
    void KeepInRange(float seconds);
    void Apply();

    Ref<Transform> mScrollTransform;
    ScrollDirection mScrollDirection = ScrollDirection::kScrollVertical;
    float mMaxOvershoot = 1;
    float mSize = 0;
    Ref<ModularInputHandler> mInputHandler;
    bool mHasInput = false;
    Vector3 mDelta;                                     // held: the last movement; else the speed of its glide
    Vector3 mTarget;                                    // where the content goes next
    Vector3 mDefaultPosition;
    std::array<TrackDelta, 50> mTrackedDelta;           // the latest movements; the next one replaces the oldest
    size_t mTrackedIndex = 0;
    float mScrollReduceFactor = 0.045f;
    float mScrollStartFactor = 0.025f;
    bool mForced = false;
    bool mPauseUpdate = false;
    Ref<Scrollbar> mScrollbar;
    bool mUseLocalPosition = false;
    float mWheelWay = 0;                                // how far the mouse's wheel still moves it
    bool mHasTmpInput = false;                          // the pad pushed it in this frame
};
