/*
 * Steps a particle system through time and checks how many particles live and where they are born.
 * Each test gets a playing system that makes 20 a second.
 */
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Tests/Engine/Core/TestScene.h"

class Particles : public EngineTest
{
protected:
    Particles()
    {
        system->setRate(20);
        system->setStartLifetime(0.5f);
    }
    // Initialised before the constructor's body runs, which already uses it.
    ParticleSystem* system = SceneObject::Create("Glitter")->Add<ParticleSystem>();
};

TEST_F(Particles, AreBornAtTheirRateAndPlayOutAfterAStop)
{
    Steps(10);
    EXPECT_NEAR(system->count(), 10, 1);                // 20 a second, each for half a second
    system->setMaxCount(3);
    system->Stop();
    // A stop ends births only; the system counts as stopped once its last particle has died.
    EXPECT_FALSE(system->stopped());
    Steps(6);
    EXPECT_TRUE(system->stopped());

    system->Emit(5);
    EXPECT_EQ(system->count(), 3);
    system->Play();
    // Without emission nothing is born, but the system is still playing, so it isn't stopped when
    // empty.
    system->setEmission(false);
    Steps(10);
    EXPECT_EQ(system->count(), 0);
    EXPECT_FALSE(system->stopped());
}

TEST_F(Particles, StandStillWithTheGameUnlessTheyUseRealTime)
{
    Time::SetScale(0);
    Steps(3);
    EXPECT_EQ(system->count(), 0);
    system->setUnscaledTime(true);
    Steps(3);
    EXPECT_GT(system->count(), 3);
    Time::SetScale(1);
}

TEST_F(Particles, ComeFromTheirMesh)
{
    system->Stop();
    // Without speed, particles stay where they were born.
    system->setStartSpeed(0);
    system->setShapeMesh(Mesh::Quad());
    system->transform()->setPosition({ 10, 0, 0 });
    system->Emit(100);
    const Bounds bounds = system->bounds();
    EXPECT_GT(bounds.extents.x, 0.4f);
    // The quad is 1 wide around x = 10, so births lie from 9.5 to 10.5.
    for (const Particle& particle : system->particles())
        EXPECT_LE(std::abs(particle.position.x - 10), 0.5f);
    system->setShapeMesh(nullptr);
    system->Clear();
    system->Emit(1);
    EXPECT_EQ(system->particles()[0].position, Vector3(10, 0, 0));
}
