/*
 * Checks which colliders are told of each other, when and how often. Things are boxes at a place
 * with a Counter that notes every hook; a Sheep is a Thing with a Body. A test moves, changes or
 * destroys them, then steps the engine, which finds the touching pairs and calls the hooks on both
 * sides. A pair counts if one side has a body, one is a trigger and the two don't belong to the
 * same body.
 */
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/SphereCollider.h"
#include "Tests/Engine/Core/TestScene.h"

#include <map>

namespace
{
// Counts as the game does: up when a collider comes, down when it goes.
class Counter : public Behaviour
{
public:
    // An entry goes when its count is back at 0, so an empty map means that each beginning has had
    // its end.
    std::map<Collider*, int> touching;
    int begun = 0;
    int stays = 0;
    int ended = 0;
    // Turns false for good as soon as one ending collider can no longer be referred to.
    bool referencesCounted = true;
    // Lets a test act from inside the hook, after the contact has been counted.
    std::function<void(Collider&)> whenBegun;

private:
    void ContactBegan(Collider& other) override
    {
        ++begun;
        ++touching[&other];
        if (whenBegun)
            whenBegun(other);
    }
    void ContactStays(Collider&) override { ++stays; }
    void ContactEnded(Collider& other) override
    {
        ++ended;
        // An end without a beginning would make this -1 and leave the entry, so a check for an
        // empty map finds that too.
        if (--touching[&other] == 0)
            touching.erase(&other);
        // A Ref tests false once its object is gone, so this asks whether the collider still
        // counts while its end is told.
        referencesCounted = referencesCounted && Ref<Collider>(&other);
    }
};
}

class ContactTest : public EngineTest
{
protected:
    // The boxes lie on top of each other, which makes several pairs from one meeting. All are
    // triggers; without a body, two Things don't notice each other.
    static SceneObject* Thing(Vector3 position, int boxes = 1, SceneObject* parent = nullptr)
    {
        SceneObject* object = SceneObject::Create("thing", parent);
        object->transform()->setPosition(position);
        for (int i = 0; i < boxes; ++i)
            object->Add<BoxCollider>()->setTrigger(true);
        object->Add<Counter>();
        return object;
    }
    static SceneObject* Sheep(Vector3 position, int boxes = 1)
    {
        SceneObject* sheep = Thing(position, boxes);
        sheep->Add<Body>();
        return sheep;
    }
    // Needs an object that has a Counter, as those from Thing and Sheep do.
    static Counter& Of(SceneObject* object) { return *object->Get<Counter>(); }
};

TEST_F(ContactTest, CountsPairsOfColliders)
{
    SceneObject* sheep = Sheep({ 0, 0, 0 }, 2);
    SceneObject* prop = Thing({ 5, 0, 0 }, 3);
    Of(prop).setEnabled(false);                                         // hears of them all the same
    Steps(1);
    EXPECT_EQ(Of(sheep).begun, 0);

    prop->transform()->setPosition({ 0.5f, 0, 0 });
    Steps(1);
    // Each of 2 boxes meets each of 3, which makes 6 pairs, and the one Counter on each side hears
    // of all of them.
    EXPECT_EQ(Of(sheep).begun, 6);
    EXPECT_EQ(Of(prop).begun, 6);
    // The step that begins a contact doesn't count as a stay. The two after it give 2 * 6 = 12.
    EXPECT_EQ(Of(sheep).stays, 0);
    Steps(2);
    EXPECT_EQ(Of(sheep).begun, 6);
    EXPECT_EQ(Of(prop).stays, 12);

    // The boxes are 1 wide, so at 1.2 there is a gap of 0.2 between them.
    prop->transform()->setPosition({ 1.2f, 0, 0 });
    Steps(1);
    EXPECT_EQ(Of(sheep).ended, 6);
    EXPECT_TRUE(Of(prop).touching.empty());
}

TEST_F(ContactTest, NeedsABodyATriggerAndTwoThings)
{
    SceneObject* sheep = Sheep({ 0, 0, 0 });
    // It has no body of its own and counts as part of its parent's.
    Thing({ 0, 0, 0 }, 1, sheep);                                       // a part of the sheep
    SceneObject* first = Thing({ 0, 0, 0 });
    SceneObject* second = Thing({ 0, 0, 0 });                           // without a body between the two
    Steps(1);
    EXPECT_EQ(Of(sheep).touching.size(), 2u) << "own parts don't count";
    // The second thing lies there as well, but neither of the two has a body.
    EXPECT_EQ(Of(first).begun, 2) << "the sheep and its part";

    for (Collider* collider : sheep->AllInChildren<Collider>())
        collider->setTrigger(false);
    Steps(1);
    EXPECT_EQ(Of(first).touching.size(), 2u) << "one trigger is enough";
    // Now neither the sheep's boxes nor this one is a trigger. The second thing still is, but
    // there is no body between those two.
    first->Get<Collider>()->setTrigger(false);
    Steps(1);
    EXPECT_EQ(Of(first).touching.size(), 0u);

    // Body and trigger are both on the second thing now, which is enough for this pair; the sheep
    // stays unheard.
    second->Add<Body>();
    Steps(1);
    EXPECT_EQ(Of(first).touching.size(), 1u) << "a body counts from when it is added";
}

// Some move, some stand, some of both have bodies: each pair is found once, whoever came to whom.
TEST_F(ContactTest, FindsTheSameInACrowdAsAskingEachPair)
{
    // A fixed seed gives the same crowd and the same moves in each run.
    Random::Seed(3);
    const auto somewhere = [] { return Vector3(Random::Float(0, 8), 0, Random::Float(0, 8)); };
    std::vector<SceneObject*> crowd;
    // Every third one gets a body: 20 of the 60.
    for (int i = 0; i < 60; ++i)
        crowd.push_back(i % 3 ? Thing(somewhere()) : Sheep(somewhere()));
    for (int frame = 0; frame < 10; ++frame)
    {
        Steps(1);
        for (SceneObject* one : crowd)
        {
            // Worked out the slow way, by asking each pair directly. Each thing has one box, so a
            // count other than 1 would mean a pair found twice or an end forgotten.
            std::map<Collider*, int> expected;
            for (SceneObject* other : crowd)
                if (one != other && (one->Get<Body>() || other->Get<Body>()) && one->Get<Collider>()->Touches(*other->Get<Collider>()))
                    expected[other->Get<Collider>()] = 1;
            EXPECT_EQ(Of(one).touching, expected) << frame;
        }
        // Moved after the check, so that the next step has beginnings, endings and lasting
        // contacts all at once.
        for (SceneObject* one : crowd)
            if (Random::Float(0, 1) < 0.3f)
                one->transform()->setPosition(somewhere());
    }
}

TEST_F(ContactTest, TellsTheBodysObjectToo)
{
    // The body's object has no collider itself and is far away; it can hear of the sheep only
    // through its child.
    SceneObject* toy = Sheep({ 20, 0, 0 }, 0);
    SceneObject* seat = Thing({ 0, 0, 0 }, 1, toy);
    SceneObject* sheep = Sheep({ 0, 0, 0 });
    Steps(1);
    EXPECT_EQ(Of(toy).touching.count(sheep->Get<Collider>()), 1u);
    EXPECT_EQ(Of(seat).touching.count(sheep->Get<Collider>()), 1u);
    // Two objects hear of the sheep, but it is one pair of colliders, so the sheep hears once.
    EXPECT_EQ(Of(sheep).begun, 1);
}

// However a collider goes away, everybody who heard it come hears it go, while references to it still count.
TEST_F(ContactTest, EveryBeginningHasItsEnd)
{
    struct
    {
        const char* name;
        // The ways differ in when the collider really goes: at once, with the next step, or not at
        // all when it is only switched off or moved.
        void (*leave)(SceneObject*);
    } ways[] = {
        { "disabled", [](SceneObject* prop) { prop->Get<Collider>()->setEnabled(false); } },
        { "inactive", [](SceneObject* prop) { prop->setActive(false); } },
        { "parked", [](SceneObject* prop) { prop->SetParked(true); } },
        { "moved", [](SceneObject* prop) { prop->transform()->setPosition({ 50, 0, 0 }); } },
        { "collider destroyed", [](SceneObject* prop) { Destroy(prop->Get<Collider>()); } },
        { "destroyed", [](SceneObject* prop) { Destroy(prop); } },
        { "destroyed now", [](SceneObject* prop) { DestroyNow(prop); } },
        { "disabled, then destroyed", [](SceneObject* prop) { prop->Get<Collider>()->setEnabled(false); Destroy(prop); } },
    };
    for (const auto& way : ways)
    {
        SceneObject* sheep = Sheep({ 0, 0, 0 });
        SceneObject* prop = Thing({ 0, 0, 0 });
        // Some ways destroy the prop together with its Counter. The Ref tells whether it may still
        // be asked afterwards.
        const Ref<Counter> propCounter = &Of(prop);
        Steps(1);
        ASSERT_EQ(Of(sheep).touching.size(), 1u) << way.name;
        way.leave(prop);
        Steps(1);
        // Exactly one end, even where the prop is disabled and destroyed in the same frame.
        EXPECT_EQ(Of(sheep).ended, 1) << way.name;
        EXPECT_TRUE(Of(sheep).touching.empty()) << way.name;
        EXPECT_TRUE(Of(sheep).referencesCounted) << way.name;
        if (propCounter)
            EXPECT_TRUE(propCounter->touching.empty()) << way.name;
        // Makes room for the next way, which uses the same place. Props that are left over are
        // switched off or far away.
        DestroyNow(sheep);
    }
}

TEST_F(ContactTest, HooksMaySwitchOffWhatTheyMeet)
{
    SceneObject* sheep = Sheep({ 0, 0, 0 });
    SceneObject* star = Thing({ 0, 0, 0 });
    SceneObject* other = Thing({ 0, 0, 0 });
    // Kept only to compare addresses; the collider isn't used through it.
    const Collider* collected = star->Get<Collider>();
    // Runs in the middle of telling contacts, so one partner is switched off and the other
    // destroyed while the engine is still at it.
    Of(sheep).whenBegun = [&](Collider& met) {
        if (&met == collected)
            met.object()->setActive(false);
        else
            DestroyNow(met.object());
    };
    Steps(1);
    // Both contacts begin and end within the single step above.
    EXPECT_EQ(Of(sheep).begun, 2);
    EXPECT_EQ(Of(sheep).ended, 2);
    EXPECT_TRUE(Of(sheep).touching.empty());
    EXPECT_TRUE(Of(star).touching.empty());
    (void)other;
}

TEST_F(ContactTest, BeginsAndEndsWhileTheGameStandsStill)
{
    SceneObject* sheep = Sheep({ 0, 0, 0 });
    SceneObject* prop = Thing({ 0, 0, 0 });
    Time::SetScale(0);
    // Contacts are still looked for at scale 0, so the beginning is heard once. Stays belong to
    // the game's time and don't come.
    Steps(3);
    EXPECT_EQ(Of(sheep).begun, 1);
    EXPECT_EQ(Of(sheep).stays, 0);
    prop->transform()->setPosition({ 50, 0, 0 });
    Steps(1);
    EXPECT_EQ(Of(sheep).ended, 1);
    Time::SetScale(1);
}

TEST_F(ContactTest, BoxesMustTouchNotJustTheirSurroundings)
{
    SceneObject* sheep = Sheep({ 0, 0, 0 });
    SceneObject* ball = SceneObject::Create("ball");
    // The box's corner is at 0.5, 0.5. From 0.9, 0.9 that is about 0.57 away, more than the ball's
    // radius of 0.5, though the square around the ball overlaps the box.
    ball->transform()->setPosition({ 0.9f, 0.9f, 0 });
    ball->Add<SphereCollider>()->setTrigger(true);
    // Its near side is at 1.15 - 0.5 = 0.65, beyond the sheep's 0.5.
    SceneObject* turned = Thing({ 1.15f, 0, 0 });
    Steps(1);
    EXPECT_EQ(Of(sheep).begun, 0) << "the ball's corner is round";
    // Turned by 45 degrees the box reaches about 0.71 from its middle: 1.15 - 0.71 = 0.44, inside
    // the sheep's 0.5.
    turned->transform()->setLocalEulerAngles({ 0, 45, 0 });
    // Now the corner is about 0.42 away, within the radius.
    ball->transform()->setPosition({ 0.8f, 0.8f, 0 });
    Steps(1);
    EXPECT_EQ(Of(sheep).begun, 2);
}
