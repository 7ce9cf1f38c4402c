/*
 * Helpers that set, limit, turn and average engine values, steer particle emission, write log
 * lines and build two kinds of flat mesh. Nothing here keeps state between calls. The Clamp
 * overloads all end in ClampAxis, which holds the rule for crossed limits. WaitForFrames starts
 * the CountFrames routine on the behaviour it is given.
 */
#include "Scripts/General/Extensions.h"

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"

namespace
{
// The inner max lifts an upper limit that lies below the lower one. With min 5 and max 2, a value
// of 3 gives 5 at once and a value of 7 gives min(7, 5) = 5. std::clamp would be undefined for
// such limits.
float ClampAxis(float value, float min, float max) { return value < min ? min : std::min(value, std::max(min, max)); }

Routine CountFrames(int amount)
{
    for (int i = 0; i < amount; ++i)
        co_await EndOfFrame();
    // An amount of 0 or less skips the loop, so this wait is then the whole routine.
    co_await NextFrame();
}
}

void Extensions::Reset(Transform& transform)
{
    transform.setLocalPosition(Vector3::zero());
    transform.setLocalRotation(Quaternion::identity());
    transform.setLocalScale(Vector3::one());
}

void Extensions::SetEulerRotation(SceneObject& object, float x, float y, float z)
{
    object.transform()->setLocalRotation(Quaternion::Euler(x, y, z));
}

Transform* Extensions::GetChildWithTag(Transform* transform, const std::string& tag)
{
    const SceneObject* found = transform->object()->FindTagged(tag);
    return found ? found->transform() : nullptr;
}

Vector3 Extensions::Clamp(Vector3 target, float xMin, float xMax, float yMin, float yMax, float zMin, float zMax)
{
    return { ClampAxis(target.x, xMin, xMax), ClampAxis(target.y, yMin, yMax), ClampAxis(target.z, zMin, zMax) };
}

Vector3 Extensions::Clamp(Vector3 target, Vector3 min, Vector3 max) { return Clamp(target, min.x, max.x, min.y, max.y, min.z, max.z); }

Vector2 Extensions::Clamp(Vector2 target, float xMin, float xMax, float yMin, float yMax)
{
    return { ClampAxis(target.x, xMin, xMax), ClampAxis(target.y, yMin, yMax) };
}

Vector2 Extensions::Clamp(Vector2 target, Vector2 min, Vector2 max) { return Clamp(target, min.x, max.x, min.y, max.y); }

Vector2 Extensions::Rotate(Vector2 v, float angle)
{
    // A positive angle, in degrees, turns x towards y: (1, 0) by 90 becomes (0, 1).
    const float radians = angle * Maths::kDegreesToRadians;
    return { v.x * std::cos(radians) - v.y * std::sin(radians), v.x * std::sin(radians) + v.y * std::cos(radians) };
}

Vector3 Extensions::RotateVectorAroundPivot(Vector3 point, Vector3 pivot, Vector3 angles)
{
    // The point is turned as an offset from the pivot and then moved back: (2, 0, 0) around (1, 0,
    // 0) by 90 about z ends at (1, 1, 0).
    return pivot + Quaternion::Euler(angles) * (point - pivot);
}

Vector3 Extensions::AverageNormal(const std::vector<Vector3>& vectors)
{
    if (vectors.empty())
        return {};
    Vector3 sum;
    // Each vector is brought to length 1 first, so long ones weigh no more than short ones: (2, 0,
    // 0) and (0, 5, 0) give about (0.71, 0.71, 0).
    for (const Vector3& v : vectors)
        sum += v.normalized();
    return (sum / static_cast<float>(vectors.size())).normalized();
}

Color Extensions::Grayscale(Color color)
{
    // The weights add up to 1, so white stays white; pure green becomes 0.59.
    const float grey = 0.3f * color.r + 0.59f * color.g + 0.11f * color.b;
    return { grey, grey, grey, color.a };
}

void Extensions::SetEmissionRate(ParticleSystem& system, float rate) { system.setRate(rate); }
void Extensions::SetEmissionRate(ParticleSystem& system, float minRate, float maxRate) { system.setRate(minRate, maxRate); }
float Extensions::GetEmissionRate(const ParticleSystem& system) { return system.rate().y; }
void Extensions::SetEmissionEnabled(ParticleSystem& system, bool enabled) { system.setEmission(enabled); }

void Extensions::SetMesh(ParticleSystem& system, Mesh* mesh)
{
    // With another shape the system keeps what it has, and the warning is the only sign of it.
    if (system.shape() != ParticleSystem::Shape::kMesh)
        return LogWarning("Try to set mesh on ParticleSystem (" + system.name() + "), but shapeType is not set to mesh!");
    system.setShapeMesh(mesh);
}

RoutineHandle Extensions::WaitForFrames(Behaviour& behaviour, int amount) { return behaviour.StartRoutine(CountFrames(amount)); }

void Extensions::LogLine(ClassInfo target, bool error, const std::string& message)
{
    const std::string stamp = Time::Now() == 0 ? "Startup" : Numbers::General(Time::Now());
    ::Log(error ? LogLevel::kError : LogLevel::kInfo, "PLM2 " + target.name() + ": " + message + " [" + stamp + "]");
}

Mesh* Extensions::FrontOf(const SceneObject& object)
{
    Bounds area;
    // Corners go from the picture's space through the world into the object's space. Inactive
    // pictures count too.
    for (const SpriteRenderer* picture : object.AllInChildren<SpriteRenderer>(Inactive::Include))
        for (const Vector3 corner : { picture->localBounds().min(), picture->localBounds().max() })
            area.Encapsulate(object.transform()->InversePoint(picture->transform()->Point(corner)));
    const Vector3 low = area.min();
    const Vector3 high = area.max();
    auto* mesh = new Mesh("Front");
    mesh->vertices = { { low.x, low.y }, { high.x, low.y }, { low.x, high.y }, { high.x, high.y } };
    // Vertices run lower left, lower right, upper left, upper right. Both triangles turn clockwise
    // with y up and share the diagonal from 0 to 3.
    mesh->triangles = { 0, 2, 3, 0, 3, 1 };
    mesh->RecalculateBounds();
    return mesh;
}

void Extensions::GenerateMesh(const Sprite& sprite, int quadsX, int quadsY, CachedMesh& mesh)
{
    const Vector2 size = sprite.size();
    const Rect rect = sprite.rect();
    const Vector2 texture = sprite.textureSize();
    // A row has one vertex more than quads: 2 by 1 quads need 3 * 2 = 6 vertices and 2 * 1 * 6 =
    // 12 indices.
    const int columns = quadsX + 1;
    mesh.UpdateVertexAmount(columns * (quadsY + 1));
    mesh.UpdateTriangleAmount(quadsX * quadsY * 6);

    size_t index = 0;
    for (int y = 0; y <= quadsY; ++y)
        for (int x = 0; x <= quadsX; ++x)
        {
            const int corner = y * columns + x;
            const auto at = static_cast<size_t>(corner);
            // Runs from 0 to 1 with both edges included. Both quad counts are divisors here and
            // must be at least 1.
            const Vector2 part(static_cast<float>(x) / static_cast<float>(quadsX), static_cast<float>(y) / static_cast<float>(quadsY));
            mesh.vertices()[at] = { size.x * (part.x - 0.5f), size.y * (part.y - 0.5f) };
            mesh.uv()[at] = { (rect.x + rect.width * part.x) / texture.x, (rect.y + rect.height * part.y) / texture.y };
            mesh.colors()[at] = Color::white();
            // The last column and row only close the quads before them and start none, which keeps
            // index within the amount set above.
            if (x < quadsX && y < quadsY)
                for (const int vertex : { corner + columns + 1, corner + 1, corner, corner + columns, corner + columns + 1, corner })
                    mesh.triangles()[index++] = vertex;
        }
    mesh.Changed();
}
