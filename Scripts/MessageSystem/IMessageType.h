// IMessageType.h
// A normal message: by itself a banner below the bar of experience that fades in, stays for a while and fades out.
// A tap takes it away.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/SceneObject.h"

class Camera;
class Material;
class MessageSystem;
class Renderer;
class Sprite;
class StretchBox;

class IMessageType : public Behaviour
{
public:
    float timeActive = 0;                       // seconds left on the screen

    // ---- told by the lane
    virtual void Initialize();                  // its turn has come
    virtual void PauseMessage() { mPaused = true; }
    virtual void UnpauseMessage() { mPaused = false; }

protected:
    void Update() override;                     // counts down
    virtual Routine InitialCoroutine();         // fades in
    virtual Routine EndingCoroutine();          // fades out, and ends it
    virtual void OnTapped() { RemoveObject(); }
    virtual void RemoveObject();

    Camera* ReferenceCamera() const;
    StretchBox* CreateBackground();
    void InitializeRenderer();
    void AddInputComponents();
    Routine Fade(float from, float to);

    Ref<Renderer> mBackgroundRenderer;
    bool mIsRemoving = false;                   // it is fading out
    bool mPaused = false;

private:
    static const ComponentClass<IMessageType> registered;
};
