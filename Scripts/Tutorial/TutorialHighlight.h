// TutorialHighlight.h
// An arrow on the interface, with a few words behind it, that follows what it points at. A tap on the arrow counts as
// a tap on its target. ArrowPlace says where it stands. While the open shop is in front of the target, the arrow leads
// to the chest, which closes it.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Core/Routine.h"
#include "Scripts/Tutorial/ArrowPlace.h"
#include "Scripts/Tutorial/TutorialElementArrow.h"

class Collider;
class InputArea;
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
    const ArrowPlace& place() const { return mPlace; }
    bool isSeen() const { return mIsSeen; }
    SceneObject* target() const { return mTarget; }
    static Rect FindThing(const SceneObject& target);   // on the interface: what can be touched of it, or seen
    bool IsAvailable() const { return !mIsTaken && !mFadeAction && !mFollowAction; }      // for another target

private:
    static constexpr float HIGHLIGHT_SCALE = 0.25f;

    void Layout(const std::string& description);
    void Fade(bool fadeIn, bool removeOnFadeOut);
    Routine FadeHighlight(bool fadeIn, bool removeOnFadeOut);
    Routine HighlightFollowTarget(Ref<SceneObject> target, Vector3 offset);
    void Place(const SceneObject& target, Vector3 tip);
    ArrowQuestion Ask(const SceneObject& target, Vector2 tip, const std::vector<Collider*>& others) const;
    void StandFor(SceneObject* tapped);
    bool CanBeSeen(const ArrowQuestion& question, const std::vector<Collider*>& others) const;
    void TurnArrow();

    TutorialDisplay& mTutorialDisplay;
    Ref<SceneObject> mHighlight;
    Ref<SceneObject> mArrowRoot;                        // its lower end; turned as the arrow points
    Ref<SpriteRenderer> mArrow;
    Ref<InputArea> mShape;
    Ref<StretchBox> mBackground;
    Ref<TextBox> mText;
    Ref<RedirectInputModule> mRedirectModule;
    Ref<SceneObject> mTarget;
    Ref<SceneObject> mTapped;                           // what a tap counts for: the target, or the chest in front of it
    RoutineHandle mFadeAction;
    RoutineHandle mFollowAction;
    Vector2 mTail;                                      // from the tip to the other end, as the lesson wants it
    Vector2 mWords;                                     // their size; 0: there are none
    ArrowPlace mPlace;
    float mFadeProgress = 0;                            // 1: shown
    bool mIsSeen = false;                               // it can be, and so can its target, or the way there
    bool mHideIfOutOfScreen = false;
    bool mWillBeRemoved = false;
    bool mIsTaken = false;                              // until whoever showed it hides it, even when its target is gone
};
