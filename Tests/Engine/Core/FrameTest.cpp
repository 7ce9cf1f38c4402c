// Who comes when in a frame.

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/BoxCollider.h"
#include "Tests/Engine/Core/TestScene.h"

namespace
{
// The hooks append their words here, so one comparison checks both which hooks ran and in what
// order. The fixture empties it, as it outlives a single test.
std::string gSteps;

class Witness : public Behaviour
{
public:
    explicit Witness(const char* name) : mName(name) {}
    std::function<void()> onUpdate;
    std::function<void()> onAfterUpdate;

protected:
    void Start() override { gSteps += mName + ":start "; }
    void Update() override
    {
        gSteps += mName + ":update ";
        // The callback is taken out before it is called, so it acts in one frame and not again in
        // the next.
        if (onUpdate)
            std::exchange(onUpdate, nullptr)();
    }
    void AfterUpdate() override
    {
        gSteps += mName + ":after ";
        if (onAfterUpdate)
            std::exchange(onAfterUpdate, nullptr)();
    }

    std::string mName;
};

class Usual : public Witness
{
public:
    Usual() : Witness("usual") {}
    // Shows two places in a frame: after NextFrame it goes on behind the updates, after EndOfFrame
    // behind the drawing.
    Routine Work()
    {
        co_await NextFrame();
        gSteps += "routine ";
        co_await EndOfFrame();
        gSteps += "end ";
    }

protected:
    void ContactBegan(Collider&) override { gSteps += "contact "; }
};
class Early : public Witness
{
public:
    Early() : Witness("early") {}
    static const ComponentClass<Early> registered;
};
// The two orders are set against each other: Early is first in Update and last in AfterUpdate,
// Late the reverse. A pass that used the wrong number would show at once.
const ComponentClass<Early> Early::registered = ComponentClass<Early>("Test.Early").Order(-100).AfterOrder(100);

class Late : public Witness
{
public:
    Late() : Witness("late") {}
    static const ComponentClass<Late> registered;
};
const ComponentClass<Late> Late::registered = ComponentClass<Late>("Test.Late").Order(100).AfterOrder(-100);

// Its hooks are its own business.
class Shy : public Behaviour
{
private:
    // The hooks are private here, and Heir below adds none of its own, so they have to be found
    // through the base class and whatever their access.
    void Update() override { gSteps += "shy:update "; }
    void AfterUpdate() override { gSteps += "shy:after "; }
    void ContactStays(Collider&) override { gSteps += "shy:contact "; }
    static const ComponentClass<Shy> registered;
};
const ComponentClass<Shy> Shy::registered = ComponentClass<Shy>("Test.Shy");

class Heir : public Shy
{
    static const ComponentClass<Heir> registered;
};
const ComponentClass<Heir> Heir::registered = ComponentClass<Heir>("Test.Heir");

class Frames : public EngineTest
{
protected:
    Frames() { gSteps.clear(); }

    // Boxes made here share one place and so overlap. As triggers they report the contact without
    // pushing each other apart.
    static SceneObject* Box(const char* name)
    {
        SceneObject* object = SceneObject::Create(name);
        object->Add<BoxCollider>()->setTrigger(true);
        object->Add<Body>();
        return object;
    }
};
}

TEST_F(Frames, GoInTheirOrder)
{
    SceneObject* eye = SceneObject::Create("Camera");
    // Moved back so that the quad at the origin is in view; otherwise there would be no draw step.
    eye->transform()->setPosition({ 0, 0, -5 });
    eye->Add<Camera>();
    SceneObject* thing = Box("Thing");
    Box("Neighbour");
    thing->Add<MeshFilter>()->setSharedMesh(Mesh::Quad());
    thing->Add<MeshRenderer>()->OnWillDraw.Add([] { gSteps += "draw "; });
    // Added in the opposite order to their updates, so that the order of adding can't pass for the
    // registered one.
    thing->Add<Late>();
    auto* usual = thing->Add<Usual>();
    thing->Add<Early>();
    usual->StartRoutine(usual->Work());

    Steps(1);
    // Starts follow the order of adding, then come contacts, then updates by their order, with
    // usual between -100 and 100. The routine goes on between the two passes, and its end comes
    // after the drawing.
    EXPECT_EQ(gSteps, "late:start usual:start early:start contact early:update usual:update late:update routine late:after usual:after early:after draw end ");
}

TEST_F(Frames, NothingIsDrawnBeforeItsStart)
{
    SceneObject* thing = SceneObject::Create("Thing");
    auto* usual = thing->Add<Usual>();
    // Late arrives when the updates are over. It is still started in this frame, but gets its
    // first update and after-update in the next.
    usual->onAfterUpdate = [=] { thing->Add<Late>(); };
    Steps(1);
    EXPECT_EQ(gSteps, "usual:start usual:update usual:after late:start ");
    gSteps.clear();
    Steps(1);
    EXPECT_EQ(gSteps, "usual:update late:update late:after usual:after ");
}

TEST_F(Frames, UpdatesGoOnWhileTimeStandsStill)
{
    SceneObject::Create("Thing")->Add<Early>();
    Time::SetScale(0);
    Steps(1);
    EXPECT_EQ(gSteps, "early:start early:update early:after ");
    // The hooks run with a time step of zero, so code that divides by it must expect that.
    EXPECT_EQ(Time::DeltaTime(), 0);
}

TEST_F(Frames, ABehaviourMayEndOthersInTheMiddleOfAPass)
{
    SceneObject* thing = SceneObject::Create("Thing");
    auto* usual = thing->Add<Usual>();
    auto* second = thing->Add<Usual>();
    // The second one has started and is next in the same pass, yet must not be updated once it is
    // destroyed.
    usual->onUpdate = [=] { DestroyNow(second); };
    thing->Add<Late>();
    Steps(1);
    EXPECT_EQ(gSteps, "usual:start usual:start late:start usual:update late:update late:after usual:after ");
}

TEST_F(Frames, HooksCountWhereverTheyAreWritten)
{
    SceneObject* thing = Box("Thing");
    Box("Neighbour");
    Steps(1);
    // Nobody listened when the boxes first touched. The contact must still be tracked, so that a
    // component added later hears that it stays.
    thing->Add<Heir>();                                     // later than the contact
    Steps(1);
    EXPECT_EQ(gSteps, "shy:contact shy:update shy:after ");
}
