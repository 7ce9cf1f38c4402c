// Helper.h
// Waits, and the geometry of screens, colliders and texts that many parts share.
#pragma once

#include "Engine/Core/Random.h"
#include "Engine/Core/Routine.h"
#include "Engine/Maths/Vector.h"

#include <functional>
#include <string>

class Behaviour;
class SceneObject;

class Helper
{
public:
    // When this frame has been drawn; CallInNextFrame does the same, before the next frame begins. The call
    // is lost when the behaviour's object ends or is switched off before.
    static void CallAtEndOfFrame(std::function<void()> action, Behaviour& behaviour);
    static void CallInNextFrame(std::function<void()> action, Behaviour& behaviour);
    static Routine ExecuteAtEndOfFrame(std::function<void()> action);
    static Routine ExecuteInNextFrame(std::function<void()> action);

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

private:
    static Routine PlayWhenUnpaused(std::string soundGroup, Vector3 position);
};
