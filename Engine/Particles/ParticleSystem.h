// ParticleSystem.h
// Many small pictures that are born, fly, change and fade: glitter, smoke, hearts, drops.
#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Engine/Graphics/Renderer.h"
#include "Engine/Maths/Curve.h"

class Mesh;
class Sprite;

struct Particle
{
    Vector3 position;               // in the world, or in the system's own space
    Vector3 velocity;
    Color startColor;               // times the colour of its age
    float size = 1;                 // of the picture's longer side
    float rotation = 0;             // degrees
    float spin = 0;                 // degrees a second
    float age = 0;                  // seconds
    float lifetime = 1;
    int picture = 0;                // of the system's sprites
};

class ParticleSystem final : public Renderer
{
public:
    NAMED_ENUM(Shape, kPoint, kBox, kSphere, kMesh);

    void Play();                                // nothing when it plays already
    void Stop();                                // no new ones; the living play out
    void Clear();
    void Emit(int count);                       // now, also while stopped
    void Simulate(float seconds);
    bool stopped() const;                       // not playing, and none alive
    bool isPlaying() const { return mPlaying; }

    const std::vector<Ref<Sprite>>& sprites() const { return mSprites; }
    void setSprites(const std::vector<Ref<Sprite>>& sprites) { mSprites = sprites; }        // as many as before, while some live
    bool emission() const { return mEmission; }
    void setEmission(bool on) { mEmission = on; }
    Vector2 rate() const { return mRate; }      // new ones a second: at least, at most
    void setRate(float rate) { mRate = { rate, rate }; }
    void setRate(float low, float high) { mRate = { low, high }; }
    Shape shape() const { return mShape; }
    void setShape(Shape shape) { mShape = shape; }
    Vector3 shapeSize() const { return mShapeSize; }
    Mesh* shapeMesh() const;
    void setShapeMesh(Mesh* mesh);              // none: they come from a point

    // Ranges: at least, at most.
    Vector2 startSpeed() const { return mStartSpeed; }
    void setStartSpeed(float speed) { mStartSpeed = { speed, speed }; }
    Vector2 startLifetime() const { return mStartLifetime; }
    void setStartLifetime(float seconds) { mStartLifetime = { seconds, seconds }; }
    Vector2 startSize() const { return mStartSize; }
    Color startColor() const { return mStartColor; }
    void setStartColor(Color color) { mStartColor = color; }
    bool unscaledTime() const { return mUnscaledTime; }
    void setUnscaledTime(bool unscaled) { mUnscaledTime = unscaled; }

    int count() const { return static_cast<int>(mParticles.size()); }
    int maxCount() const { return mMaxCount; }
    void setMaxCount(int count) { mMaxCount = count; }
    std::vector<Particle>& particles() { return mParticles; }       // the living ones; may be changed

    Bounds localBounds() const override;

private:
    void SwitchedOn() override;
    void SwitchedOff() override;
    void Draw(DrawList& list, const Camera& camera) override;
    void DrawPicture(DrawList& list, int picture, Vector3 right, Vector3 up) const;
    Particle MakeParticle() const;
    Vector3 StartPosition() const;
    Vector3 StartDirection() const;
    static const ComponentClass<ParticleSystem> registered;

    std::vector<Ref<Sprite>> mSprites;          // each particle takes one of them
    bool mPlayOnStart = true;
    bool mLoop = true;
    float mDuration = 5;                        // of one round of emission, without a loop the only one
    bool mEmission = true;
    Vector2 mRate = { 10, 10 };
    int mBurst = 0;                             // at once when it begins
    Shape mShape = Shape::kPoint;
    Vector3 mShapeSize = Vector3::one();
    Ref<Mesh> mShapeMesh;
    Vector3 mDirection = Vector3::up();
    float mSpread = 0;                          // degrees around the direction; 180: everywhere
    Vector2 mStartSpeed = { 1, 1 };
    Vector2 mStartLifetime = { 1, 1 };
    Vector2 mStartSize = { 0.1f, 0.1f };
    Vector2 mStartRotation;
    Vector2 mSpin;
    Color mStartColor;
    float mGravity = 0;                         // downwards, units a second each second
    float mDrag = 0;                            // part of the speed lost in a second
    Curve mSizeOverLife;                        // none: 1
    Gradient mColorOverLife;                    // none: white
    bool mFollowsObject = false;                // living ones move along with the object
    bool mUnscaledTime = false;
    int mMaxCount = 200;

    std::vector<Particle> mParticles;
    bool mPlaying = false;
    float mTime = 0;                            // since Play
    float mDue = 0;                             // parts of a particle that wait to be born
};
