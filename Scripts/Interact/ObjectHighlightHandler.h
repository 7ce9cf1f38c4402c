// ObjectHighlightHandler.h
// Frames the object that would receive what the player drags or points at: for everybody who looks for a
// target, the nearest one of the wanted kinds.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class Camera;
class IHighlightRequester;
class InputHandler;
struct HighlightProperties;

class ObjectHighlightHandler : public Behaviour
{
public:
    void AddHighlightRequester(IHighlightRequester* requester);
    void RemoveHighlightRequester(IHighlightRequester* requester);
    InputHandler* GetHighlightedObject(const IHighlightRequester* requester) const;     // as of the last frame

protected:
    void Start() override;
    void Update() override;

private:
    struct Request
    {
        Ref<IHighlightRequester> requester;
        Ref<InputHandler> highlighted;
    };
    static const ComponentClass<ObjectHighlightHandler> registered;

    void Init();
    void UpdateRequest(Request& request, SceneObject& cursor);
    InputHandler* FindClosestOnScreen(const HighlightProperties& wanted) const;
    InputHandler* FindClosestInWorld(const HighlightProperties& wanted) const;
    SceneObject* CreateCursor() const;
    void Frame(InputHandler& handler, SceneObject& cursor) const;

    std::vector<Request> mHighlightRequesters;
    std::vector<Ref<SceneObject>> mHighlightCursors;            // one for each requester; they stay for later ones
    Ref<Camera> mUiCamera;
    bool mIsInitialized = false;
};
