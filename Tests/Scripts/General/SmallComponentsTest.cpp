/*
 * Exercises four small script components in a stepped test scene: the ordered list behind the
 * resource bar, a particle effect that removes itself, a shared position offset, and white vertex
 * colours for a mesh. The tests build their objects in code, advance frames with Steps and then
 * compare the outcome. The resource bar is reached through static calls, so its test resets it at
 * both ends to keep its elements out of other tests.
 */
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Scripts/General/AddVertexColorToMesh.h"
#include "Scripts/General/GlobalOffset.h"
#include "Scripts/General/GlobalOffsetMaster.h"
#include "Scripts/General/ParticleSystemHandler.h"
#include "Scripts/General/ResourceBarManager.h"
#include "Tests/Engine/Core/TestScene.h"

namespace
{
class SmallComponentsTest : public EngineTest
{
};

class Counter : public Behaviour, public IResourceBarElement
{
public:
    void ActivateElement() override {}
    bool BelongsToCurrentPopup() override { return false; }
    bool IsActive() override { return true; }
    int GetOrder() override { return order; }
    InputHandler* GetInputHandler() override { return nullptr; }
    int order = 0;
};

Counter* AddCounter(int order)
{
    Counter* counter = SceneObject::Create("Counter")->Add<Counter>();
    counter->order = order;
    // The order has to be set before this call, so that it is in place when the list is sorted.
    ResourceBarManager::AddElement(counter);
    return counter;
}
}

TEST_F(SmallComponentsTest, TheResourceBarKeepsItsOrderAndForgetsWhatIsGone)
{
    ResourceBarManager::Reset();
    Counter* gifts = AddCounter(6);
    Counter* wool = AddCounter(1);
    Counter* gems = AddCounter(4);
    // Wool is in the list already, and a second entry would show up as 1, 1, 4, 6.
    ResourceBarManager::AddElement(wool);
    const auto orders = [] {
        std::vector<int> list;
        // The references are followed without a check, so the list must have dropped destroyed
        // elements by the time it is returned.
        for (const Ref<IResourceBarElement>& element : ResourceBarManager::GetList())
            list.push_back(element->GetOrder());
        return list;
    };
    EXPECT_EQ(orders(), (std::vector<int>{ 1, 4, 6 }));
    ResourceBarManager::RemoveObject(wool);
    // Removing an element that is no longer listed must change nothing.
    ResourceBarManager::RemoveObject(wool);
    DestroyNow(gems->object());                 // without signing off
    AddCounter(9);
    EXPECT_EQ(orders(), (std::vector<int>{ 6, 9 }));
    DestroyNow(gifts->object());
    EXPECT_EQ(orders(), (std::vector<int>{ 9 }));
    ResourceBarManager::Reset();
}

TEST_F(SmallComponentsTest, AnEffectWithoutAPoolEndsWithItsLastParticle)
{
    SceneObject* effect = SceneObject::Create("Effect");
    ParticleSystem* glitter = SceneObject::Create("Glitter", effect)->Add<ParticleSystem>();
    glitter->setStartLifetime(0.5f);
    // With no rate, the three emitted particles alone decide how long the effect lives.
    glitter->setRate(0);
    const Ref<ParticleSystemHandler> handler = effect->Add<ParticleSystemHandler>();
    Steps(3);
    EXPECT_TRUE(handler);                       // it was never told to go

    handler->OnActivated();
    EXPECT_TRUE(glitter->isPlaying());
    glitter->Emit(3);
    glitter->Stop();
    handler->destroyOnFinish = true;
    // Three steps lie within the lifetime of 0.5, and the four further ones outlast it.
    Steps(3);
    EXPECT_TRUE(handler);
    Steps(4);
    EXPECT_FALSE(handler);
}

TEST_F(SmallComponentsTest, ObjectsAreShiftedOnceByTheCommonOffset)
{
    SceneObject* alone = SceneObject::Create("Alone");
    alone->Add<GlobalOffset>();
    // This step passes without a master, so the object stays at the origin even after one appears.
    Steps(1);
    GlobalOffsetMaster* master = SceneObject::Create("Master")->Add<GlobalOffsetMaster>();
    master->GlobalOffsetX = 2;
    master->GlobalOffsetY = 3;
    SceneObject* shifted = SceneObject::Create("Shifted");
    shifted->Add<GlobalOffset>();
    // Several steps show that the offset is not added again per frame, which would move the object
    // beyond (2, 3, 0).
    Steps(3);
    EXPECT_EQ(alone->transform()->position(), Vector3());
    EXPECT_EQ(shifted->transform()->position(), Vector3(2, 3, 0));
}

TEST_F(SmallComponentsTest, AMeshGetsItsOwnWhiteCorners)
{
    SceneObject* object = SceneObject::Create("Ground");
    MeshFilter* filter = object->Add<MeshFilter>();
    object->Add<AddVertexColorToMesh>();        // without a mesh nothing happens
    filter->setSharedMesh(Mesh::Quad());
    object->Add<AddVertexColorToMesh>();
    EXPECT_EQ(filter->mesh()->colors, std::vector<Color>(filter->mesh()->vertices.size(), Color::white()));
    // The colours must go to the filter's own mesh, since the shared quad is used by others too.
    EXPECT_TRUE(Mesh::Quad()->colors.empty());
}
