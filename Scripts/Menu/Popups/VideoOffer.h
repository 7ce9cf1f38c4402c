// VideoOffer.h
// Below a dialog: what a film brings, and a button that plays it. While the film still loads, the button is grey and
// a spinner turns on it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

#include <functional>
#include <string>

class Sprite;

class VideoOffer : public Behaviour
{
public:
    // It unfolds in a moment, halfway between the dialog and the lower edge of the screen.
    static VideoOffer* Create(SceneObject& dialog, float dialogsLowerEdge, Sprite* icon, const std::string& text, std::function<void()> play);

    void SetWaiting(bool isWaiting);
    void Close() { mIsOpen = false; }

protected:
    void Update() override;

private:
    static const ComponentClass<VideoOffer> registered;
    void CreateButton(std::function<void()> play, float x);

    Ref<SceneObject> mPlayButton;
    Ref<SceneObject> mSpinner;
    bool mIsOpen = true;
    float mDelay = 0.5f;                                // real seconds until it unfolds
    float mProgress = 0;                                // 0..1
    Vector3 mOpenScale;
};
