// PopupSpeechbubble.h
// What somebody says to the player: a sheep, the shop's chest, the book of adventures. The bubble follows its speaker
// and stays on the screen. The game goes on meanwhile; a tap on the bubble or on the speaker closes it.
#pragma once

#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"

class Camera;
class SpeechbubbleModule;

class PopupSpeechbubble : public Popup
{
public:
    static Popup* Create(const PopupQueue::PopupSpeechbubbleParameters& parameters);

    // Builds a bubble and answers its root. 'size' is the space for the text; afterwards it is that of the box.
    static SceneObject* CreateBackgroundWithText(Vector2& size, const std::string& text, bool arrowDown, SceneObject*& box, SceneObject*& arrow);
    // Puts it above a place on the screen, or below when the arrow points up. The offset is a part of its width.
    static void PlaceOnTarget(SceneObject& bubble, Vector2 size, Vector2 screenPosition, float offsetPercentageX, bool faceLeft, bool arrowDown);

    Vector3 GetTutorialArrowOffset() const;             // from the bubble to where a tutorial points at it
    bool facesLeft() const { return mFaceLeft; }

    void ClosePopup() override;

protected:
    Vector3 GetPositionForRootObject() override;
    void OnFadeInStarts() override;
    void OnFadeOutFinished() override;

private:
    static const ComponentClass<PopupSpeechbubble> registered;

    Vector2 TargetOnScreen() const;
    bool IsInWorld() const;
    void AddModule();
    void RemoveModule();
    void FocusTarget() const;
    Routine FollowTarget(float offsetPercentageX, bool faceLeft, bool arrowDown);

    Ref<SceneObject> mTarget;
    Vector2 mSize;                                      // of the box, before it is scaled
    Ref<Camera> mReferenceCamera;                       // that shows the target
    Ref<SpeechbubbleModule> mModule;                    // on the target
    bool mFaceLeft = true;
};
