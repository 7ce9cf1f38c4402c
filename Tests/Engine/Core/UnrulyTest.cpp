// Behaviours whose every hook does something unexpected to the scene: whatever they do, each of them lives by the rules.

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Physics.h"
#include "Tests/Engine/Core/TestScene.h"

namespace
{
// Limits how many objects the list may hold before AddOne and the copying case stop adding.
constexpr size_t kMostObjects = 60;
std::vector<Ref<SceneObject>> gObjects;
// How many DoSomething calls are under way inside each other, since a change to the scene can run
// hooks that change it again.
int gDepth = 0;

// Keeps its own record of the hooks it got and checks each new one against it. The flags are set
// before DoSomething runs, because that call may bring the next hook of the same component.
class Unruly : public Behaviour
{
public:
    static const ComponentClass<Unruly> registered;

protected:
    void Created() override
    {
        EXPECT_FALSE(std::exchange(mIsCreated, true));
        DoSomething();
    }
    void Enabled() override
    {
        // The exchange returns the old value while setting the new one, so a second Enabled
        // without a Disabled between them fails here.
        EXPECT_TRUE(mIsCreated && !mIsDestroyed && !std::exchange(mIsEnabled, true));
        DoSomething();
    }
    void Start() override
    {
        // Nothing resets mIsStarted, so Start may come once in a lifetime, however often the
        // component is enabled again.
        EXPECT_TRUE(mIsEnabled && !std::exchange(mIsStarted, true));
        DoSomething();
    }
    void Update() override { Work(); }
    void AfterUpdate() override { Work(); }
    void Disabled() override
    {
        EXPECT_TRUE(std::exchange(mIsEnabled, false));
        DoSomething();
    }
    void Destroyed() override
    {
        EXPECT_TRUE(mIsCreated && !mIsEnabled && !std::exchange(mIsDestroyed, true));
        DoSomething();
    }
    void ContactBegan(Collider&) override { DoSomething(); }
    void ContactEnded(Collider&) override { DoSomething(); }

private:
    void Work()
    {
        EXPECT_TRUE(mIsStarted && mIsEnabled && !mIsDestroyed);
        DoSomething();
    }
    Routine Wander()
    {
        // The deleter runs when the coroutine's frame goes, also when the routine is dropped
        // halfway, so the scene is changed even during that clean-up.
        const std::shared_ptr<int> atTheEnd(new int, [](const int* number) {
            delete number;
            DoSomething();
        });
        for (int i = 0; i < 5; ++i)
        {
            co_await NextFrame();
            EXPECT_TRUE(object()->activeInTree());
            DoSomething();
            // The inner routine gets here in its own third pass as well, so the chain goes deeper
            // until something stops it.
            if (i == 2)
                co_await Wander();
        }
    }
    static void DoSomething();

    bool mIsCreated = false;
    bool mIsEnabled = false;
    bool mIsStarted = false;
    bool mIsDestroyed = false;
};
const ComponentClass<Unruly> Unruly::registered = ComponentClass<Unruly>("Test.Unruly");

SceneObject* Any()
{
    // References to objects that are gone count as false and are dropped here, so a pick is made
    // among living ones.
    std::erase_if(gObjects, [](const Ref<SceneObject>& object) { return !object; });
    return gObjects.empty() ? nullptr : Random::Pick(gObjects).get();
}

void AddOne(SceneObject* parent)
{
    if (gObjects.size() >= kMostObjects)
        return;
    SceneObject* object = SceneObject::Create("Unruly", parent);
    gObjects.emplace_back(object);
    object->Add<BoxCollider>()->setTrigger(true);
    object->Add<Body>();
    // This comes last because hooks of the new component may destroy the object, and its pointer
    // is not used afterwards.
    object->Add<Unruly>();
}

void Unruly::DoSomething()
{
    SceneObject* object = Any();
    // Five calls may work inside each other, with gDepth from 0 to 4; the next one returns. Of the
    // others, about four in ten go on.
    if (gDepth > 4 || !object || !Random::Chance(0.4f))
        return;
    ++gDepth;
    auto* unruly = object->Get<Unruly>();
    switch (Random::Int(0, 14))
    {
    case 0: AddOne(Any()); break;
    case 1: AddOne(nullptr); break;
    case 2: Destroy(object); break;
    case 3: DestroyNow(object); break;
    case 4: object->setActive(!object->active()); break;
    case 5: object->setActive(true); break;
    case 6: object->SetParent(Any()); break;
    case 7: object->SetParked(Random::Chance(0.3f)); break;
    case 8: object->transform()->setPosition({ Random::Float(-3, 3), 0, 0 }); break;
    case 9: Destroy(unruly); break;
    case 10:
        if (gObjects.size() < kMostObjects)
            gObjects.emplace_back(Copy(object, Any()));
        break;
    case 11: object->Add<Unruly>(); break;
    case 12:
        // The object may have lost its Unruly through an earlier case, so there may be nothing to
        // switch.
        if (unruly)
            unruly->setEnabled(!unruly->enabled());
        break;
    case 13:
        if (unruly)
            unruly->StartRoutine(unruly->Wander());
        break;
    }
    --gDepth;
}

class UnrulyTest : public EngineTest
{
};
}

TEST_F(UnrulyTest, NobodyGetsAHookThatIsNotDue)
{
    Logging::SetQuiet(true);                    // routines on inactive objects are refused with a line each
    // A failure ends both loops, so the trace names the seed that led to it.
    for (uint64_t seed = 1; seed <= 20 && !HasFailure(); ++seed)
    {
        SCOPED_TRACE(seed);
        Random::Seed(seed);
        for (int frame = 0; frame < 200 && !HasFailure(); ++frame)
        {
            // Hooks may destroy objects while others are being added, so this goes by the size of
            // the list and not by a count of calls.
            while (gObjects.size() < 10)
                AddOne(nullptr);
            Steps(1);
            Physics::AnyInSphere({}, 3);
        }
        Engine::Stop();
        // Any also empties the list of dead references, so the next seed starts without leftovers.
        EXPECT_EQ(Any(), nullptr);
        // The last round starts the engine too, which leaves one running for the fixture's
        // destructor to stop.
        Engine::Start({ .window = false, .sound = false });
    }
    Logging::SetQuiet(false);
}
