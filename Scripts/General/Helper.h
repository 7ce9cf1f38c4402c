// Helper.h
// Waits, and the geometry of screens, colliders and texts that many parts share.
#pragma once

#include "Engine/Core/Random.h"
#include "Engine/Core/Routine.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"

#include <array>
#include <functional>
#include <optional>
#include <string>

class Behaviour;
class Camera;
class Collider;
class InputHandler;
class Material;
class SceneObject;
class TextBox;
class Transform;
struct Touch;

class Helper
{
public:
    // When this frame has been drawn; CallInNextFrame does the same, before the next frame begins. The call
    // is lost when the behaviour's object ends or is switched off before.
    static void CallAtEndOfFrame(std::function<void()> action, Behaviour& behaviour);
    static void CallInNextFrame(std::function<void()> action, Behaviour& behaviour);
    static Routine ExecuteAtEndOfFrame(std::function<void()> action);
    static Routine ExecuteInNextFrame(std::function<void()> action);

    // Once the game is loaded: now, or in its turn at the end of loading. Lost with the component.
    static void RunAfterLoading(Behaviour& component, std::function<void()> action);

    // Real time: the game may be paused. 0 or less ends without waiting for a frame.
    static Routine WaitForRealSeconds(float duration);
    static void PlaySoundWhenUnpaused(Behaviour& behaviour, const std::string& soundGroup, Vector3 position);
    // Bobs the object up and down for ever; neighbours with different numbers move out of step.
    static void AnimateSinY(Behaviour& behaviour, SceneObject* object, int timerOffset);
    static Routine AnimateSinY(SceneObject* object, int timerOffset);

    template <class T, class... More> static T Choose(T first, More... more)
    {
        const T values[] = { first, static_cast<T>(more)... };
        return values[Random::Int(0, static_cast<int>(1 + sizeof...(more)))];
    }

    // ---- screen and world
    static Vector3 GetWorldPositionForScreenPosition(Vector2 screenPosition);       // on the ground, as the game's camera sees it
    static Vector3 ProjectScreenToWorldPositionWithFixedZ(Vector2 screenPosition, float z);
    static Vector3 ProjectScreenToWorldPositionWithFixedY(Vector2 screenPosition, float y);
    static bool IsPointOnScreen(Vector2 screenPoint);
    static bool CheckIfScreenpositionIsOnCollider(const Collider& collider, Vector2 screenPosition);
    static bool GetTouchByFingerId(int fingerId, Touch& touch);                     // false, and an empty touch, when it isn't there
    // The frame around what can be touched, on the interface camera's plane: upper right, upper left, lower right, lower left.
    static std::array<Vector3, 4> CalculateCursorWorldPositionForInputHandler(InputHandler& inputHandler, const Camera& uiCamera);

    // ---- colliders
    // The box around those that count for touches, relative to the object's position. False when there is none;
    // the bounds are left as they are then.
    static bool CalculateCombinedBoundsForColliders(const std::vector<Collider*>& colliders, Vector3 objectPosition, Vector3& minBounds,
        Vector3& maxBounds, Vector3& avgCenter);
    // Lifts what moves with that footprint onto the target. False, and nothing changes, where it already lies high enough or doesn't reach it.
    static bool GetHighestCollisionPoint(const Collider& targetCollider, Vector3 center, Vector3 extents, Vector3& obstaclePosition);
    // Where the ray hits something that isn't ground, and whether one of the given layers is near.
    static bool CheckSphereOnGround(Vector2 screenPos, Vector3& worldPos, float radius, uint32_t terrainLayer, uint32_t sphereIgnoreLayer);
    static bool CheckEllipse(Vector3 ellipseCenter, Vector2 ellipseRadius, Vector3 point);      // lying on the ground, the border included
    static Vector3 GetGlobalScaleForTransform(const Transform& transform);

    // ---- texts: a title is the text, a background copy behind it and a shadow copy behind both
    static TextBox* CreateText(SceneObject& root, Material* material, const std::string& text);
    static TextBox* CreateTextBackground(TextBox& root, Material* material, float shift);
    static TextBox* CreateTextShadow(TextBox& root, Material* material, Vector2 offset, float shift, std::optional<Color> color = {});

    static Transform* GetSoundRoot();           // what positional sounds hang at

    static float iOSVersion();                  // the first number in the system's description; -1 when it has none

    // Sorts any things by a whole number.
    template <class T> struct SortingHelper
    {
        int key = 0;
        T value{};
        friend bool operator<(const SortingHelper& a, const SortingHelper& b) { return a.key < b.key; }
    };
    template <class T> struct ObjectWithSqrDistance
    {
        float distSqr = 0;
        T obj{};
    };

private:
    static Routine PlayWhenUnpaused(std::string soundGroup, Vector3 position);
};
