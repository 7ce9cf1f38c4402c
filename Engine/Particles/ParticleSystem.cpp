/*
 * Emits, moves and draws small pictures that face the camera. SwitchedOn puts the system into
 * gRunning, which the frame hook walks to call Simulate; that ages and moves the particles,
 * removes expired ones and emits new ones while playing. Stop ends only the emission, so particles
 * in flight live out their time. Positions are in the object's space if mFollowsObject is set and
 * in the world otherwise, and MakeParticle, localBounds and DrawPicture must agree on that.
 */
#include "Engine/Particles/ParticleSystem.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/Sprite.h"

#include <algorithm>

const ComponentClass<ParticleSystem> ParticleSystem::registered = ComponentClass<ParticleSystem>("ParticleSystem")
    .Base<Renderer>()
    .Field("sprites", &ParticleSystem::mSprites)
    .Field("playOnStart", &ParticleSystem::mPlayOnStart)
    .Field("loop", &ParticleSystem::mLoop)
    .Field("duration", &ParticleSystem::mDuration)
    .Field("emission", &ParticleSystem::mEmission)
    .Field("rate", &ParticleSystem::mRate)
    .Field("burst", &ParticleSystem::mBurst)
    .Field("shape", &ParticleSystem::mShape)
    .Field("shapeSize", &ParticleSystem::mShapeSize)
    .Field("shapeMesh", &ParticleSystem::mShapeMesh)
    .Field("direction", &ParticleSystem::mDirection)
    .Field("spread", &ParticleSystem::mSpread)
    .Field("startSpeed", &ParticleSystem::mStartSpeed)
    .Field("startLifetime", &ParticleSystem::mStartLifetime)
    .Field("startSize", &ParticleSystem::mStartSize)
    .Field("startRotation", &ParticleSystem::mStartRotation)
    .Field("spin", &ParticleSystem::mSpin)
    .Field("startColor", &ParticleSystem::mStartColor)
    .Field("gravity", &ParticleSystem::mGravity)
    .Field("drag", &ParticleSystem::mDrag)
    .Field("sizeOverLife", &ParticleSystem::mSizeOverLife)
    .Field("colorOverLife", &ParticleSystem::mColorOverLife)
    .Field("followsObject", &ParticleSystem::mFollowsObject)
    .Field("unscaledTime", &ParticleSystem::mUnscaledTime)
    .Field("maxCount", &ParticleSystem::mMaxCount);

static const EnumNames<ParticleSystem::Shape> shapes(ParticleSystem::ShapeMembers);

namespace
{
// Borrowed pointers: a system is listed from SwitchedOn to SwitchedOff, and must not go away while
// it is in here.
std::vector<ParticleSystem*> gRunning;

void SimulateAll()
{
    for (size_t i = 0; i < gRunning.size(); ++i)
        gRunning[i]->Simulate(gRunning[i]->unscaledTime() ? Time::UnscaledDelta() : Time::DeltaTime());
}
const FrameHook hook(Engine::Part::kParticles, 0, &SimulateAll);

// Equal ends give exactly that value and use up no random number.
float Between(Vector2 range) { return range.x == range.y ? range.x : Random::Float(range.x, range.y); }

Vector3 SomewhereOn(const Mesh& mesh)
{
    const int count = static_cast<int>(mesh.triangles.size()) / 3;
    if (count == 0)
        return {};
    // The upper end has to be exclusive, as count * 3 lies past the last index. Area plays no part
    // in the choice, so finely divided regions of a mesh get more particles.
    const int triangle = Random::Int(0, count) * 3;
    const auto corner = [&](int i) { return mesh.vertices[static_cast<size_t>(mesh.triangles[static_cast<size_t>(triangle + i)])]; };
    // A point of the square across the diagonal is one of the triangle, seen from its other side.
    float a = Random::Value();
    float b = Random::Value();
    // For example 0.8 and 0.7 add up to 1.5 and become 0.2 and 0.3, back inside the triangle.
    if (a + b > 1)
    {
        a = 1 - a;
        b = 1 - b;
    }
    return corner(0) + (corner(1) - corner(0)) * a + (corner(2) - corner(0)) * b;
}
}

void ParticleSystem::SwitchedOn()
{
    Renderer::SwitchedOn();
    gRunning.push_back(this);
    if (mPlayOnStart)
        Play();
}

void ParticleSystem::SwitchedOff()
{
    Renderer::SwitchedOff();
    std::erase(gRunning, this);
    // Play returns at once while this is set; left true, it would keep the next SwitchedOn from
    // restarting the clock and the burst.
    mPlaying = false;
    Clear();
}

void ParticleSystem::Play()
{
    // Playing an already playing system changes nothing; the burst isn't repeated.
    if (mPlaying)
        return;
    mPlaying = true;
    mTime = 0;
    mDue = 0;
    if (mEmission)
        Emit(mBurst);
}

void ParticleSystem::Stop() { mPlaying = false; }
void ParticleSystem::Clear() { mParticles.clear(); }
// After Stop this stays false until the last particle has expired or Clear is called.
bool ParticleSystem::stopped() const { return !mPlaying && mParticles.empty(); }

Mesh* ParticleSystem::shapeMesh() const { return mShapeMesh; }

void ParticleSystem::setShapeMesh(Mesh* mesh)
{
    mShapeMesh = mesh;
    // Null leaves the shape as it was; a mesh shape without a mesh then emits from the origin.
    if (mesh)
        mShape = Shape::kMesh;
}

void ParticleSystem::Emit(int count)
{
    // Whatever exceeds mMaxCount is dropped, not made up for later.
    for (int i = 0; i < count && static_cast<int>(mParticles.size()) < mMaxCount; ++i)
        mParticles.push_back(MakeParticle());
}

Vector3 ParticleSystem::StartPosition() const
{
    switch (mShape)
    {
    case Shape::kPoint: return {};
    // mShapeSize holds full edge lengths, and for the sphere full diameters, so unequal values
    // make an ellipsoid. The point and mesh shapes ignore it.
    case Shape::kBox: return Multiply({ Random::Float(-0.5f, 0.5f), Random::Float(-0.5f, 0.5f), Random::Float(-0.5f, 0.5f) }, mShapeSize);
    case Shape::kSphere: return Multiply(Random::InsideSphere(0.5f), mShapeSize);
    case Shape::kMesh: return mShapeMesh ? SomewhereOn(*mShapeMesh) : Vector3();
    }
    return {};
}

Vector3 ParticleSystem::StartDirection() const
{
    // Without spread, a direction too short to normalize gives zero and the particle starts at
    // rest.
    if (mSpread <= 0)
        return Normalize(mDirection);
    // Evenly over the cap of a ball around the direction.
    const float height = Random::Float(std::cos(std::min(mSpread, 180.f) * Maths::kDegreesToRadians), 1);
    // A spread of 60 draws the height from 0.5 to 1, one of 180 from -1 to 1, the whole ball.
    // Bands of equal height have equal area on a ball, so the height is drawn and not the angle.
    const float around = Random::Float(0, 2 * Maths::kPi);
    // The radius at that height, which makes the vector's length 1; the max keeps rounding from
    // giving the root a negative number.
    const float width = std::sqrt(std::max(0.f, 1 - height * height));
    // The cap is built around up, then turned as a whole so that up falls on the wanted direction.
    return Quaternion::FromTo(Vector3::up(), Normalize(mDirection)) * Vector3(width * std::cos(around), height, width * std::sin(around));
}

Particle ParticleSystem::MakeParticle() const
{
    Particle particle;
    particle.position = StartPosition();
    particle.velocity = StartDirection() * Between(mStartSpeed);
    particle.startColor = mStartColor;
    particle.size = Between(mStartSize);
    particle.rotation = Between(mStartRotation);
    particle.spin = Between(mSpin);
    particle.lifetime = Between(mStartLifetime);
    particle.picture = mSprites.empty() ? 0 : Random::Int(0, static_cast<int>(mSprites.size()));
    // Converted once, at birth: such particles stay behind when the object moves on.
    if (!mFollowsObject)
    {
        particle.position = transform()->Point(particle.position);
        particle.velocity = transform()->Direction(particle.velocity);
    }
    return particle;
}

void ParticleSystem::Simulate(float seconds)
{
    for (Particle& particle : mParticles)
    {
        particle.age += seconds;
        // This is the y axis of the space the particles live in, so for those that follow the
        // object it turns with the object.
        particle.velocity.y -= mGravity * seconds;
        // With a drag of 2, a step of 0.1 keeps 0.8 of the speed. A step of 0.6 would give -0.2
        // and reverse the motion; the max stops the particle instead.
        particle.velocity *= std::max(0.f, 1 - mDrag * seconds);
        particle.position += particle.velocity * seconds;
        particle.rotation += particle.spin * seconds;
    }
    // Done before emitting, so the places freed under mMaxCount can be filled in the same step.
    std::erase_if(mParticles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
    if (!mPlaying)
        return;

    mTime += seconds;
    if (mEmission)
    {
        // Fractions carry over between steps: at a rate of 30 and 60 steps a second mDue grows by
        // 0.5, so every second step emits one particle.
        mDue += Between(mRate) * seconds;
        const int count = static_cast<int>(mDue);
        mDue -= static_cast<float>(count);
        Emit(count);
    }
    // Checked after emitting, so the step that reaches the end still gives its particles. A
    // looping system simply runs on, without another burst.
    if (!mLoop && mTime >= mDuration)
        mPlaying = false;
}

Bounds ParticleSystem::localBounds() const
{
    if (mParticles.empty())
        return {};
    const Matrix4 toLocal = mFollowsObject ? Matrix4() : transform()->worldToLocal();
    // Starts at a particle, not at a default box, which would pull the origin into the bounds.
    Bounds bounds(toLocal.Point(mParticles.front().position), {});
    float largest = 0;
    for (const Particle& particle : mParticles)
    {
        bounds.Encapsulate(toLocal.Point(particle.position));
        largest = std::max(largest, particle.size);
    }
    // Expand spreads the amount over two sides, so each moves out by one largest size. A square of
    // size 1 reaches about 0.71 from its centre when turned by 45 degrees.
    bounds.Expand(largest * 2);
    return bounds;
}

// The pictures face the camera.
void ParticleSystem::Draw(DrawList& list, const Camera& camera)
{
    // One axis sets the scale for both directions, so uneven scaling doesn't distort the pictures,
    // and the absolute value keeps a mirrored object from flipping them.
    const float scale = std::abs(transform()->worldScale().y);
    const Vector3 right = camera.transform()->right() * scale;
    const Vector3 up = camera.transform()->up() * scale;
    // Runs at least once: without sprites, particles carry picture 0 and are drawn as plain
    // squares.
    for (int picture = 0; picture < std::max(static_cast<int>(mSprites.size()), 1); ++picture)
        DrawPicture(list, picture, right, up);
}

// Adds one piece for all particles that show this picture, since each sprite brings its own
// texture. Particles are therefore ordered by picture first and by their place in mParticles
// second.
void ParticleSystem::DrawPicture(DrawList& list, int picture, Vector3 right, Vector3 up) const
{
    // Without a sprite it's the whole texture of the material.
    static const std::vector<Vector2> corners = { { -0.5f, -0.5f }, { -0.5f, 0.5f }, { 0.5f, 0.5f }, { 0.5f, -0.5f } };
    static const std::vector<Vector2> cornerUv = { { 0, 0 }, { 0, 1 }, { 1, 1 }, { 1, 0 } };
    static const std::vector<uint16_t> quad = { 0, 1, 2, 0, 2, 3 };
    const Sprite* sprite = mSprites.empty() ? nullptr : mSprites[static_cast<size_t>(picture)].get();
    const std::vector<Vector2>& vertices = sprite ? sprite->vertices() : corners;
    const std::vector<Vector2>& uv = sprite ? sprite->uv() : cornerUv;
    const std::vector<uint16_t>& triangles = sprite ? sprite->triangles() : quad;
    // Makes the sprite's longer side 1, so a particle's size is that side's length: a 2 by 1
    // sprite gets 0.5 and is drawn 1 by 0.5 at size 1. The 1e-5 prevents a division by 0.
    const float unit = sprite ? 1 / std::max({ sprite->size().x, sprite->size().y, 1e-5f }) : 1;

    const auto isShown = [picture](const Particle& particle) { return particle.picture == picture; };
    // The piece is requested at its exact size, so the count and the loop below must use the same
    // test, or the writes would not match the space.
    const auto count = static_cast<size_t>(std::count_if(mParticles.begin(), mParticles.end(), isShown));
    if (count == 0)
        return;
    Texture* texture = sprite ? sprite->texture() : nullptr;
    const DrawList::Piece piece = list.Add(*sharedMaterial(), texture, static_cast<int>(count * vertices.size()), static_cast<int>(count * triangles.size()));
    DrawVertex* vertex = piece.vertices;
    uint32_t* index = piece.indices;
    uint32_t first = 0;
    const Matrix4 toWorld = mFollowsObject ? transform()->localToWorld() : Matrix4();
    for (const Particle& particle : mParticles)
    {
        if (!isShown(particle))
            continue;
        const float life = particle.age / particle.lifetime;
        const float size = particle.size * unit * (mSizeOverLife.keys().empty() ? 1 : mSizeOverLife.Evaluate(life));
        const uint32_t color = PackColor(particle.startColor * (mColorOverLife.keys().empty() ? Color::white() : mColorOverLife.Evaluate(life)));
        const float angle = particle.rotation * Maths::kDegreesToRadians;
        // The camera's axes turned by the angle: at 90 degrees x becomes up and y becomes minus
        // right, a counter-clockwise turn on the screen.
        const Vector3 x = (right * std::cos(angle) + up * std::sin(angle)) * size;
        const Vector3 y = (up * std::cos(angle) - right * std::sin(angle)) * size;
        // Only the centre goes through the object's matrix; right and up are world directions
        // already, so turning the object doesn't tilt the pictures.
        const Vector3 center = toWorld.Point(particle.position);
        for (size_t i = 0; i < vertices.size(); ++i)
            *vertex++ = { center + x * vertices[i].x + y * vertices[i].y, uv[i], {}, color };
        for (const uint16_t corner : triangles)
            *index++ = first + corner;
        // Each particle has its own copy of the vertices, so its indices start after those of the
        // particles before it.
        first += static_cast<uint32_t>(vertices.size());
    }
}
