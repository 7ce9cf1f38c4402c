// TutorialHighlight.h
// An arrow on the interface, with a few words behind it, that follows what it points at. A tap on the arrow counts as
// a tap on its target. It stays on the screen, also when its target doesn't.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Core/Routine.h"
#include "Engine/Maths/Geometry.h"
#include "Scripts/Tutorial/TutorialElementArrow.h"

class RedirectInputModule;
class SpriteRenderer;
class StretchBox;
class TextBox;
class TutorialDisplay;

class TutorialHighlight
{
public:
    using Direction = TutorialElementArrow::Direction;

    explicit TutorialHighlight(TutorialDisplay& display);

    void ShowHighlight(SceneObject* target, const std::string& description, Direction direction, Vector3 objectOffset, float height, bool hideIfOutOfScreen);
    void HideHighlight();                               // for good
    void DisableHighlight();                            // until it is enabled again
    void EnableHighlight();
    Rect caption() const { return mCaption; }           // where its words are, in units of the interface; empty: it shows none
    Rect arrow() const { return mArrowPlace; }          // the same of its arrow
    bool IsAvailable() const { return !mIsTaken && !mFadeAction && !mFollowAction; }      // for another target

private:
    static constexpr float HIGHLIGHT_SCALE = 0.25f;

    void Layout(const std::string& description, Direction direction, Vector3 objectOffset);
    void Fade(bool fadeIn, bool removeOnFadeOut);
    Routine FadeHighlight(bool fadeIn, bool removeOnFadeOut);
    Routine HighlightFollowTarget(Ref<SceneObject> target, Vector3 offset);
    void KeepOnScreen();

    TutorialDisplay& mTutorialDisplay;
    Ref<SceneObject> mHighlight;
    Ref<SceneObject> mArrowRoot;                        // its lower end; turned as the arrow points
    Ref<SpriteRenderer> mArrow;
    Ref<StretchBox> mBackground;
    Ref<TextBox> mText;
    Ref<RedirectInputModule> mRedirectModule;
    RoutineHandle mFadeAction;
    RoutineHandle mFollowAction;
    Vector3 mPointing;                                  // from the tip to the other end
    Vector2 mBoxPlace;                                  // of its lower left corner, when there's room for it
    float mTipAhead = 0;                                // of the arrow's root: those that point upwards begin at their tail
    Rect mCaption;
    Rect mArrowPlace;
    float mFadeProgress = 0;                            // 1: shown
    bool mIsTargetInWorld = false;                      // not on the interface
    bool mIsTargetOnScreen = false;
    bool mHideIfOutOfScreen = false;
    bool mWillBeRemoved = false;
    bool mIsTaken = false;                              // until whoever showed it hides it, even when its target is gone
};
