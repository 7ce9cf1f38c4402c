// ObjectHighlightHandler.h
// Frames the object that would receive what the player drags or points at: for everybody who looks for a
// target, the nearest one of the wanted kinds.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <vector>

class IHighlightRequester;
class InputHandler;
struct HighlightProperties;

class ObjectHighlightHandler : public Behaviour
{
public:
    void AddHighlightRequester(IHighlightRequester* requester);
    void RemoveHighlightRequester(IHighlightRequester* requester);
    InputHandler* GetHighlightedObject(const IHighlightRequester* requester) const;     // as of the last frame
    // Whether something of these kinds is seen there, or has its middle so many pixels beside it.
    static bool IsSeenAt(Vector2 place, int kinds, float beside);

protected:
    void Update() override;

private:
    struct Request
    {
        Ref<IHighlightRequester> requester;
        Ref<InputHandler> highlighted;
    };
    static const ComponentClass<ObjectHighlightHandler> registered;

    const Request* Find(const IHighlightRequester* requester) const;
    void UpdateRequest(Request& request, SceneObject* display);
    static InputHandler* FindClosest(const HighlightProperties& wanted);
    SceneObject* CreateCursor() const;
    void HideCursors();
    static void Frame(InputHandler& handler, SceneObject& cursor);

    std::vector<Request> mHighlightRequesters;
    std::vector<Ref<SceneObject>> mHighlightCursors;            // one for each requester; they stay for later ones
};
