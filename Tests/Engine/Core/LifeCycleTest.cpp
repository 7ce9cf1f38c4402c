/*
 * Checks when a component's hooks run, from its creation to the sweep that removes it, and what
 * references, searches, scene loads and copies see on the way. Components write each hook into a
 * shared string, and a test compares that string after a number of frames. A reaction can be hung
 * on a hook, which lets a test destroy, add or switch things in the middle of a pass. Destroy
 * marks an object and leaves the removal to the end of a frame, while DestroyNow removes it at
 * once; many of the tests turn on that difference.
 */
#include "Tests/Engine/Core/TestScene.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Physics.h"

namespace
{
std::string gSteps;

class Teller : public Behaviour
{
public:
    std::string tell;
    std::function<void(const std::string&)> reaction;

protected:
    void Created() override { Tell("Created"); }
    void Enabled() override { Tell("Enabled"); }
    void Start() override { Tell("Start"); }
    void Update() override { Tell("Update"); }
    void AfterUpdate() override { Tell("AfterUpdate"); }
    void Disabled() override { Tell("Disabled"); }
    void Destroyed() override { Tell("Destroyed"); }

private:
    // The hook is written down before the reaction runs, so whatever the reaction causes stands
    // behind it in the string.
    void Tell(const std::string& hook)
    {
        gSteps += tell + hook + " ";
        if (reaction)
            reaction(hook);
    }
};

// Has no tie to the component classes, so a Ref or a search for it has to find its way from the
// interface to the component that implements it.
class IGreeter
{
public:
    virtual ~IGreeter() = default;
    virtual int Greet() const = 0;
};

class Greeter : public Behaviour, public IGreeter
{
public:
    int Greet() const override { return 7; }
};

class LifeCycle : public EngineTest
{
protected:
    LifeCycle() { gSteps.clear(); }
    // Returns the steps so far and empties the string, so that the next comparison covers what
    // came since.
    static std::string Take() { return std::exchange(gSteps, {}); }
};
}

TEST_F(LifeCycle, HooksComeInTheirOrder)
{
    SceneObject* object = SceneObject::Create("Thing");
    object->Add<Teller>();
    // Both hooks run inside Add, before any frame; Start waits for the next step.
    EXPECT_EQ(Take(), "Created Enabled ");
    Steps(1);
    EXPECT_EQ(Take(), "Start Update AfterUpdate ");
    object->setActive(false);
    Steps(1);
    EXPECT_EQ(Take(), "Disabled ");
    object->setActive(true);
    Steps(1);
    // Start isn't repeated when the object comes back.
    EXPECT_EQ(Take(), "Enabled Update AfterUpdate ");
    Destroy(object);
    Steps(1);
    // The marked object still goes through the whole frame and gets its last two hooks in the
    // sweep after it.
    EXPECT_EQ(Take(), "Update AfterUpdate Disabled Destroyed ");
}

TEST_F(LifeCycle, AnInactiveObjectWaitsForItsFirstActivation)
{
    SceneObject* object = SceneObject::Create("Thing");
    object->setActive(false);
    auto* teller = object->Add<Teller>();
    teller->setEnabled(false);
    Steps(1);
    // Nothing is called on an inactive object, not even Created.
    EXPECT_EQ(Take(), "");
    object->setActive(true);
    Steps(1);
    // Created depends on the object's activity, Enabled and Start on the component's own switch as
    // well.
    EXPECT_EQ(Take(), "Created ");
    teller->setEnabled(true);
    Steps(1);
    EXPECT_EQ(Take(), "Enabled Start Update AfterUpdate ");
}

TEST_F(LifeCycle, WhatEndsItselfAtItsCreationNeverStarts)
{
    // Once by destroying the object, once by putting it away, both from within Created while the
    // activation is still going on.
    for (const bool destroys : { true, false })
    {
        SceneObject* object = SceneObject::Create("Thing");
        object->setActive(false);
        auto* teller = object->Add<Teller>();
        teller->reaction = [=](const std::string& hook) {
            if (hook == "Created")
                destroys ? Destroy(object) : object->setActive(false);
        };
        object->setActive(true);
        // The second frame would show a Start that was merely put off.
        Steps(2);
        EXPECT_EQ(Take().find("Start"), std::string::npos) << destroys;
    }
}

TEST_F(LifeCycle, WhatIsAddedInAnUpdateStartsInTheSameFrame)
{
    SceneObject* object = SceneObject::Create("Thing");
    auto* teller = object->Add<Teller>();
    Steps(1);
    Take();
    teller->reaction = [=](const std::string& hook) {
        if (hook != "Update")
            return;
        teller->reaction = nullptr;
        object->Add<Teller>()->tell = "new";
    };
    Steps(1);
    // The newcomer is started within the running update pass but not updated in it, and it does
    // take part in the after pass. Created and Enabled come without its name, as tell is set after
    // Add has returned.
    EXPECT_EQ(Take(), "Update Created Enabled newStart AfterUpdate newAfterUpdate ");
    Steps(1);
    EXPECT_EQ(Take(), "Update newUpdate AfterUpdate newAfterUpdate ");
}

TEST_F(LifeCycle, DestructionWaitsForTheSweepAndEmptiesEveryReference)
{
    SceneObject* object = SceneObject::Create("Thing");
    SceneObject* child = SceneObject::Create("Child", object);
    // Held through the interface, to check that such a reference is emptied too.
    Ref<IGreeter> greeter = child->Add<Greeter>();
    const Ref<SceneObject> reference(child);
    const std::vector<Ref<IGreeter>> list{ greeter };
    Destroy(object);
    // A second call on a marked object must do no harm.
    Destroy(object);
    // The mark reaches the children, but until the sweep their components can still be called, as
    // the next lines do.
    EXPECT_TRUE(IsMarked(child));
    ASSERT_TRUE(greeter);
    EXPECT_EQ(greeter->Greet(), 7);
    Steps(1);
    EXPECT_FALSE(greeter);
    EXPECT_FALSE(reference);
    EXPECT_FALSE(list.front());

    SceneObject* other = SceneObject::Create("Other");
    greeter = other->Add<Greeter>();
    // No frame is needed here: the reference is empty as soon as the call returns.
    DestroyNow(other);
    EXPECT_FALSE(greeter);
}

TEST_F(LifeCycle, NothingBringsBackWhatHadItsLastHook)
{
    SceneObject* object = SceneObject::Create("Thing");
    auto* collider = object->Add<BoxCollider>();
    auto* first = object->Add<Teller>();
    auto* last = object->Add<Teller>();
    last->tell = "last";
    // Switched off, so that the reaction below can try to bring its shape into the physics world
    // during the destruction.
    collider->setEnabled(false);
    Steps(1);
    Take();
    // Runs in the last hook of the last component, when the first one has already had its own. It
    // tries the ways back: both switches, the object's activity and a new component.
    last->reaction = [=](const std::string& hook) {
        if (hook != "Destroyed")
            return;
        collider->setEnabled(true);
        first->setEnabled(false);
        first->setEnabled(true);
        object->setActive(false);
        object->setActive(true);
        object->Add<Teller>()->tell = "late";
    };
    DestroyNow(object);
    // The first teller says nothing more after its Destroyed. The late one is created and enabled,
    // unnamed as yet, and then has to be ended in the same call, or it would stay behind on a
    // destroyed object.
    EXPECT_EQ(Take(), "Disabled Destroyed lastDisabled lastDestroyed Created Enabled lateDisabled lateDestroyed ");
    EXPECT_FALSE(Physics::AnyInSphere({}, 1));
    Steps(2);                                           // would update freed memory
    EXPECT_EQ(Take(), "");
}

namespace
{
class EndsAnother : public Behaviour
{
public:
    Routine Hold(SceneObject* other)
    {
        // Owns nothing: its deleter marks the other object when the routine's frame is destroyed.
        // As the loop has no end, that happens when the routine is ended from outside.
        const std::shared_ptr<SceneObject> atTheEnd(other, [](SceneObject* object) { Destroy(object); });
        for (;;)
            co_await NextFrame();
    }
};
}

TEST_F(LifeCycle, WhatDiesWithARoutineGoesInTheSameSweep)
{
    const Ref<SceneObject> other = SceneObject::Create("Other");
    auto* owner = SceneObject::Create("Owner")->Add<EndsAnother>();
    owner->StartRoutine(owner->Hold(other));
    Destroy(owner->object());
    Steps(1);
    // The mark is set while the sweep is already removing the owner, so the sweep has to look
    // again for new marks before it finishes.
    EXPECT_FALSE(other);
}

TEST_F(LifeCycle, ALoadLeavesOnlyWhatIsKept)
{
    SceneObject* kept = SceneObject::Create("Kept");
    kept->KeepAcrossScenes();
    bool isLoading = false;
    // Makes a new object while the old scene is being taken down. It belongs to neither scene and
    // must not slip into the new one.
    SceneObject::Create("Old")->Add<Teller>()->reaction = [&](const std::string& hook) {
        if (hook != "Destroyed")
            return;
        isLoading = Scenes::IsLoading();
        SceneObject::Create("Made at the last moment")->Add<Teller>()->tell = "late";
    };
    // A source that succeeds and adds no objects, so whatever is left afterwards survived the
    // load.
    Scenes::SetSource([](const std::string&, std::vector<SceneObject*>&, std::string&) { return true; });
    Scenes::Load("Empty");
    Steps(1);
    EXPECT_TRUE(isLoading);
    EXPECT_EQ(Scenes::Roots(), std::vector<SceneObject*>{ kept });
    // The late object wasn't just dropped from the roots; its component got its last hook.
    EXPECT_NE(Take().find("lateDestroyed"), std::string::npos);
}

TEST_F(LifeCycle, SearchesPreferWhatIsNotMarked)
{
    SceneObject* object = SceneObject::Create("Thing");
    auto* old = object->Add<Greeter>();
    Destroy(old);
    // With nothing better to offer, a search still returns the marked component, so a result may
    // be one that goes at the end of the frame.
    EXPECT_EQ(object->Get<IGreeter>(), old);
    EXPECT_EQ(object->GetExact<Greeter>(), old);
    EXPECT_EQ(Scenes::First<IGreeter>(), old);
    EXPECT_EQ(Scenes::FindExact<Greeter>(), old);
    auto* fresh = object->Add<Greeter>();
    // Now the unmarked one wins, although it was added later.
    EXPECT_EQ(object->Get<IGreeter>(), fresh);
    EXPECT_EQ(object->GetExact<Greeter>(), fresh);
    EXPECT_EQ(Scenes::First<IGreeter>(), fresh);
    EXPECT_EQ(Scenes::FindExact<Greeter>(), fresh);
    // Lists leave the marked one out altogether.
    EXPECT_EQ(object->GetAll<IGreeter>().size(), 1u);
    EXPECT_EQ(Scenes::All<IGreeter>().size(), 1u);
    Steps(1);
    EXPECT_EQ(object->Only<Greeter>(), fresh);

    // A list that is built anew, in the frame in which the old one goes.
    SceneObject* oldRow = SceneObject::Create("Row", object);
    SceneObject::Create("Title", oldRow)->setTag("Balloon");
    Destroy(oldRow);
    // The old row is found as long as it is the sole one of that name.
    EXPECT_EQ(object->Find("Row"), oldRow);
    SceneObject* row = SceneObject::Create("Row", object);
    SceneObject* title = SceneObject::Create("Title", row);
    title->setTag("Balloon");
    // The path has to go through the new row; stopping at the first Row would lead to the title
    // that is about to go.
    EXPECT_EQ(object->Find("Row/Title"), title);
    EXPECT_EQ(object->FindNamed("Title"), title);
    EXPECT_EQ(object->FindTagged("Balloon"), title);
    // The preference doesn't hide anything from a search that begins inside the marked row.
    EXPECT_EQ(oldRow->FindNamed("Title"), oldRow->Child(0));
    EXPECT_FALSE(object->Find("Row/Nothing"));
}

TEST_F(LifeCycle, AHookThatThrowsDoesNotStopTheFrame)
{
    SceneObject* object = SceneObject::Create("Thing");
    object->Add<Teller>()->reaction = [](const std::string& hook) {
        if (hook == "Update")
            throw std::runtime_error("broken on purpose");
    };
    object->Add<Teller>()->tell = "second";
    Steps(1);
    // The first teller throws in its Update, and the second one behind it must still get its own.
    EXPECT_NE(Take().find("secondUpdate"), std::string::npos);
}

namespace
{
struct Seat
{
    Ref<SceneObject> place;
    int row = 0;
};
// Makes the members of a plain struct known by name, so that copying can reach the reference
// inside each seat of a list.
const RecordClass<Seat> seatRecord = RecordClass<Seat>("Seat").Field("place", &Seat::place).Field("row", &Seat::row);

class Bus : public Behaviour
{
public:
    std::vector<Seat> seats;
    Ref<Bus> itself;
    Ref<SceneObject> elsewhere;
    // Left out of the registration below, like OnStop, to show that a copy takes over registered
    // fields and leaves others at their defaults.
    int unregistered = 0;
    Event<> OnStop;
    static const ComponentClass<Bus> registered;
};
const ComponentClass<Bus> Bus::registered =
    ComponentClass<Bus>("Test.Bus").Field("seats", &Bus::seats).Field("itself", &Bus::itself).Field("elsewhere", &Bus::elsewhere);
}

TEST_F(LifeCycle, ReferencesInsideACopyPointIntoTheCopy)
{
    SceneObject* object = SceneObject::Create("Bus");
    SceneObject* seat = SceneObject::Create("Seat", object);
    SceneObject* stop = SceneObject::Create("Stop");
    auto* bus = object->Add<Bus>();
    // One reference below the object, one to the component itself and one outside: the three cases
    // a copy has to tell apart.
    bus->seats = { { seat, 3 } };
    bus->itself = bus;
    bus->elsewhere = stop;
    bus->unregistered = 9;
    bus->OnStop.Add([] {});

    SceneObject* copy = Copy(object, { 1, 2, 3 }, Quaternion::identity());
    auto* copied = copy->Get<Bus>();
    EXPECT_EQ(copy->name(), "Bus(Clone)");
    EXPECT_EQ(copy->transform()->position(), Vector3(1, 2, 3));
    // References into the copied tree are turned to their counterparts: itself to the new Bus, the
    // seat to the copy's own child. The stop lies outside the tree and stays shared.
    EXPECT_EQ(copied->itself, copied);
    ASSERT_EQ(copied->seats.size(), 1u);
    EXPECT_EQ(copied->seats[0].place, copy->Child(0));
    EXPECT_EQ(copied->seats[0].row, 3);
    EXPECT_EQ(copied->elsewhere, stop);
    EXPECT_EQ(copied->unregistered, 0);
    EXPECT_FALSE(copied->OnStop.Any());
}

TEST_F(LifeCycle, TheRegistryAnswersOnlyBelowTheWantedBase)
{
    // The part after the dot is enough to find Test.Bus, and the full name works too.
    EXPECT_TRUE((ClassInfo::Find<Behaviour>("Bus")));
    EXPECT_TRUE((ClassInfo::Find<Component>("Test.Bus")));
    // A name that exists under another base isn't an answer, so a caller can't be handed a class
    // of the wrong kind.
    EXPECT_FALSE((ClassInfo::Find<Seat>("Bus")));
    EXPECT_FALSE((ClassInfo::Find<Behaviour>("Seat")));
    // Seat is registered but is no component, so nothing is added and the result is null.
    EXPECT_EQ(SceneObject::Create("x")->AddByClass(ClassInfo::Of<Seat>()), nullptr);
}
