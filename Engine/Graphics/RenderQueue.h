// RenderQueue.h
// All renderers that are switched on, and what a camera makes of them: it picks those it sees, tells them,
// sorts them from the back to the front and has them drawn.
#pragma once

class Camera;
class Renderer;

class RenderQueue
{
public:
    static void Enter(Renderer& renderer);
    static void Leave(Renderer& renderer);

    static void Render(Camera& camera);

private:
    static void Collect(const Camera& camera);
    static void TellSeen();
    static void Sort(const Camera& camera);
    static void Draw(Camera& camera);
};
