// Extensions.h
// Small operations on engine values that nearly every part of the game uses, and the log line of
// components.
#pragma once

#include "Engine/Core/ClassInfo.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Routine.h"
#include "Engine/Maths/Color.h"

#include <algorithm>
#include <list>
#include <vector>

class Behaviour;
class CachedMesh;
class Mesh;
class ParticleSystem;
class SceneObject;
class Sprite;
class Transform;

namespace Extensions
{
void Reset(Transform& transform);                                   // local numbers to those of a new object
void SetEulerRotation(SceneObject& object, float x, float y, float z);
Transform* GetChildWithTag(Transform* transform, const std::string& tag);      // the own one first

// Each axis for itself; where the minimum lies above the maximum, the minimum wins.
Vector3 Clamp(Vector3 target, float xMin, float xMax, float yMin, float yMax, float zMin, float zMax);
Vector3 Clamp(Vector3 target, Vector3 min, Vector3 max);
Vector2 Clamp(Vector2 target, float xMin, float xMax, float yMin, float yMax);
Vector2 Clamp(Vector2 target, Vector2 min, Vector2 max);
Vector2 Rotate(Vector2 v, float angle);
Vector3 RotateVectorAroundPivot(Vector3 point, Vector3 pivot, Vector3 angles);
Vector3 AverageNormal(const std::vector<Vector3>& vectors);         // of length 1; zero when they cancel out
Color Grayscale(Color color);

void SetEmissionRate(ParticleSystem& system, float rate);
void SetEmissionRate(ParticleSystem& system, float minRate, float maxRate);
float GetEmissionRate(const ParticleSystem& system);                // the upper one
void SetEmissionEnabled(ParticleSystem& system, bool enabled);
void SetMesh(ParticleSystem& system, Mesh* mesh);                   // only where particles are born on a mesh

// A flat mesh over the pictures of the object and its children, in its own space: where sparks on it are born. The caller ends it.
Mesh* FrontOf(const SceneObject& object);
// A flat grid that shows the sprite, centred whatever its pivot.
void GenerateMesh(const Sprite& sprite, int quadsX, int quadsY, CachedMesh& mesh);

template <class List> auto& GetRandomElement(List& list) { return Random::Pick(list); }
template <class List, class T> void Populate(List& list, const T& value) { std::fill(std::begin(list), std::end(list), value); }

// One step in a ring.
template <class T> typename std::list<T>::iterator NextOrFirst(std::list<T>& list, typename std::list<T>::iterator current)
{
    return ++current == list.end() ? list.begin() : current;
}
template <class T> typename std::list<T>::iterator PreviousOrLast(std::list<T>& list, typename std::list<T>::iterator current)
{
    return --(current == list.begin() ? current = list.end() : current);
}

// Waits for that many ends of a frame, then for the next frame.
RoutineHandle WaitForFrames(Behaviour& behaviour, int amount);

// "PLM2 Cloud.CloudMaster: message [12.5]". {0}, {1} ... in the message take the values; braces in the
// values themselves are never read as placeholders.
void LogLine(ClassInfo target, bool error, const std::string& message);
template <class T, class... Values> void Log(const T& target, bool error, std::string_view message, const Values&... values)
{
    LogLine(ClassInfo::OfType(typeid(target)), error, Format(message, values...));
}
}
