/*
 * Checks how an Animator plays states, blends, fades and layers on a small tree of objects made in
 * code. The fixture writes the clips and layers by hand and gives them to the animator; each test
 * then plays a state or sets a parameter, steps frames and looks at the transforms and fields that
 * come out. A step is a tenth of a second, and times of a state are counted in lengths of its
 * clip, so ten steps are one round of a clip of one second.
 */
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/AnimatorData.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Tests/Engine/Core/TestScene.h"

using Move = AnimatorData::Move;

class AnimatedHat : public Behaviour
{
public:
    Vector2 orientation;
    bool shown = false;

private:
    static const ComponentClass<AnimatedHat> registered;
};
// The names given here are those a curve uses: "AnimatedHat.shown" is the component and its field.
const ComponentClass<AnimatedHat> AnimatedHat::registered =
    ComponentClass<AnimatedHat>("AnimatedHat").Field("orientation", &AnimatedHat::orientation).Field("shown", &AnimatedHat::shown);

// A key holds four numbers, of which count says how many are meant: 1 for a height or a flag, 2
// for the orientation. Linear, so that halfway in time is halfway in value.
static AnimatorData::Curve CurveOf(const std::string& part, const std::string& property, std::initializer_list<std::pair<float, Vector4>> keys, int count = 1)
{
    AnimatorData::Curve curve{ .parts = { part }, .property = property, .ease = AnimatorData::Ease::kLinear };
    curve.keys.count = count;
    for (const auto& [time, value] : keys)
        curve.keys.list.push_back({ time, value, nullptr });
    return curve;
}

// A sheep of three parts: its head nods on a layer of its own.
class Animators : public EngineTest
{
protected:
    // The objects below are made before this body runs, as member initialisers, so the rig is set
    // on a tree that is complete.
    Animators()
    {
        // The tiny depth is there to be lost: a test compares it exactly after the layers were
        // blended.
        head->transform()->setLocalPosition({ 1, 2, -0.0000001f });
        auto* data = new AnimatorData;
        // Entries add up by name: "*" gives each clip a length of 1, and walk_fast takes the raise
        // of "walk*" and its own, 0.5 + 0.5 = 1, but its own length of 0.5. The empty entries for
        // walk and idle just name clips that the patterns then fill.
        data->clips = {
            { .name = "*", .length = 1 },
            { .name = "walk*", .loop = true, .motions = { { .move = Move::kRaise, .parts = { "body" }, .amount = 0.5f } } },
            { .name = "walk_fast", .length = 0.5f, .motions = { { .move = Move::kRaise, .parts = { "body" }, .amount = 0.5f } } },
            { .name = "walk" },
            { .name = "idle" },
            { .name = "jump", .curves = { CurveOf("body", "position.y", { { 0, { 0, 0, 0, 0 } }, { 1, { 4, 0, 0, 0 } } }),
                                            CurveOf("", "AnimatedHat.orientation", { { 0, { 3, 4, 0, 0 } } }, 2), CurveOf("", "AnimatedHat.shown", { { 0, { 1, 0, 0, 0 } } }),
                                            CurveOf("body/tail", "active", { { 0, {} } }) } },
            { .name = "head_up", .motions = { { .move = Move::kRaise, .parts = { "head" }, .amount = 1 } } },
        };
        // The transition of jump has no condition and waits for the end of the clip; those of the
        // layer lead to jump and pace from other states. The head's layer starts with weight 0, so
        // it shows nothing until a test raises it.
        data->layers = {
            { .name = "body",
              .start = "idle",
              .clips = { "walk", "idle" },
              .states = { { .name = "jump", .tag = "air", .transitions = { { .to = "idle" } } },
                          { .name = "pace", .parameter = "speed", .blend = { { "walk", 0 }, { "walk_fast", 1 } } },
                          { .name = "hurry", .clip = "walk", .pace = "haste" } },
              .transitions = { { .to = "jump", .when = "jump" }, { .to = "pace", .when = "running" } } },
            { .name = "head", .weight = 0, .start = "head_up", .states = { { .name = "head_up" } } },
        };
        animator->setRig(data);
    }

    float BodyHeight() const { return body->transform()->localPosition().y; }

    // The order matters: each object is made with its parent, which has to be declared above it.
    SceneObject* sheep = SceneObject::Create("Sheep");
    SceneObject* body = SceneObject::Create("body", sheep);
    SceneObject* tail = SceneObject::Create("tail", body);
    SceneObject* head = SceneObject::Create("head", body);
    AnimatedHat* hat = sheep->Add<AnimatedHat>();
    Animator* animator = sheep->Add<Animator>();
};

TEST_F(Animators, ChangeTheirStateInTheMiddleOfTheFrame)
{
    EXPECT_EQ(animator->Current().name, "idle");
    // Play just notes the wish. The state changes during the next frame and starts there at 0,
    // with its pose already written.
    animator->Play("walk");
    EXPECT_EQ(animator->Current().name, "idle");
    Steps(1);
    EXPECT_EQ(animator->Current().name, "walk");
    EXPECT_EQ(animator->Current().time, 0);
    EXPECT_FLOAT_EQ(BodyHeight(), 0.5f);
    Steps(25);
    // The time of a looping clip isn't wrapped: 25 steps are two and a half rounds.
    EXPECT_NEAR(animator->Current().time, 2.5f, 1e-4f);

    // An unknown state and a layer that doesn't exist both change nothing.
    animator->Play("no such state");
    animator->Play("idle", 7);
    Steps(1);
    EXPECT_TRUE(animator->Current().Is("walk"));
}

TEST_F(Animators, FollowTriggersAndTheEndOfClips)
{
    animator->SetTrigger("jump");
    // A transition needs one frame more than Play: idle is still current after the first step,
    // jump after the second.
    Steps(1);
    EXPECT_EQ(animator->Current().name, "idle");
    Steps(1);
    EXPECT_EQ(animator->Current().tag, "air");
    // The jump lasts ten steps, so twelve are enough to be back in idle.
    Steps(12);
    EXPECT_EQ(animator->Current().name, "idle") << "falls back, and the trigger is used up";

    animator->SetTrigger("jump");
    animator->ResetTrigger("jump");
    Steps(2);
    EXPECT_EQ(animator->Current().name, "idle");

    animator->SetBool("running", true);
    Steps(5);
    EXPECT_EQ(animator->Current().name, "pace");
    EXPECT_GT(animator->Current().time, 0) << "a lasting flag doesn't begin the state again and again";
}

TEST_F(Animators, WriteEverythingTheyAnimateInEveryFrame)
{
    // Starts the jump in its middle, where the body is at half of 4.
    animator->Play("jump", 0, 0.5f);
    Steps(1);
    EXPECT_FLOAT_EQ(BodyHeight(), 2);
    EXPECT_EQ(hat->orientation, Vector2(3, 4));
    EXPECT_TRUE(hat->shown);
    EXPECT_FALSE(tail->active());

    // Idle animates none of these, yet all go back to rest: what some clip of the rig animates is
    // written even when the current one leaves it out.
    animator->Play("idle");
    Steps(1);
    EXPECT_EQ(BodyHeight(), 0);
    EXPECT_EQ(hat->orientation, Vector2());
    EXPECT_FALSE(hat->shown);
    EXPECT_TRUE(tail->active());

    body->transform()->setLocalPosition({ 0, 5, 0 });
    Steps(1);
    EXPECT_EQ(BodyHeight(), 0) << "a correction by others doesn't add up";
}

TEST_F(Animators, FadeFromThePoseThatWasSeen)
{
    animator->Play("walk");
    Steps(1);
    animator->CrossFade("idle", 0.4f);                  // of a clip of one second
    Steps(1);
    EXPECT_EQ(animator->Current().name, "idle");
    EXPECT_TRUE(animator->InTransition());
    EXPECT_GT(BodyHeight(), 0.3f);
    Steps(1);
    const float onTheWay = BodyHeight();
    EXPECT_LT(onTheWay, 0.5f);
    EXPECT_GT(onTheWay, 0);
    // One step is a hundredth of ten seconds, so the height may hardly change. A fade that began
    // at the pose of idle instead of the mixed one would drop to about 0.
    animator->CrossFadeSeconds("walk", 10);
    Steps(1);
    EXPECT_NEAR(BodyHeight(), onTheWay, 0.01f);
    animator->CrossFadeSeconds("idle", 0.1f);
    Steps(3);
    EXPECT_FALSE(animator->InTransition());
    EXPECT_EQ(BodyHeight(), 0);
}

TEST_F(Animators, BlendLayersByTheirWeight)
{
    const Vector3 rest = head->transform()->localPosition();
    for (const float weight : { 0.f, 0.25f, 1.f })
    {
        // The raise of the head is 1, so the weight itself is the way it goes up: 0.25 lifts it
        // from 2 to 2.25.
        animator->SetLayerWeight(1, weight);
        Steps(1);
        EXPECT_FLOAT_EQ(head->transform()->localPosition().y, rest.y + weight);
        EXPECT_EQ(head->transform()->localPosition().z, rest.z) << "the smallest steps in depth survive";
    }
}

TEST_F(Animators, BlendClipsByAParameter)
{
    animator->Play("pace");
    // Walk stands at 0 and walk_fast at 1; speeds outside are held at the nearer end. At 0.25 the
    // length is 0.75 * 1 + 0.25 * 0.5 = 0.875 and the height 0.75 * 0.5 + 0.25 * 1 = 0.625, and
    // the clip named is the one with more weight.
    const struct { float speed; float length; const char* clip; float height; } cases[] = {
        { -1, 1, "walk", 0.5f }, { 0.25f, 0.875f, "walk", 0.625f }, { 0.75f, 0.625f, "walk_fast", 0.875f }, { 9, 0.5f, "walk_fast", 1 } };
    for (const auto& c : cases)
    {
        animator->SetFloat("speed", c.speed);
        Steps(1);
        EXPECT_FLOAT_EQ(animator->Current().length, c.length) << c.speed;
        EXPECT_EQ(animator->Current().clip, c.clip) << c.speed;
        EXPECT_FLOAT_EQ(BodyHeight(), c.height) << c.speed;
    }
}

TEST_F(Animators, RunAStateAtItsPace)
{
    animator->Play("hurry");
    Steps(1);
    const auto way = [&] {
        const float before = animator->Current().time;
        Steps(1);
        return animator->Current().time - before;
    };
    // A pace whose parameter was never set counts as 1, not as a standstill.
    EXPECT_NEAR(way(), 0.1f, 1e-5f) << "nobody is in haste";
    animator->SetFloat("haste", 1.8f);
    EXPECT_NEAR(way(), 0.18f, 1e-5f);
}

TEST_F(Animators, KeepToTheirOwnClock)
{
    Time::SetScale(0);
    Steps(3);
    EXPECT_EQ(animator->Current().time, 0);
    animator->setUnscaledTime(true);
    Steps(3);
    EXPECT_NEAR(animator->Current().time, 0.3f, 1e-5f);
    animator->setSpeed(0);
    animator->Play("walk", 0, 0.25f);
    Steps(3);
    EXPECT_EQ(animator->Current().time, 0.25f) << "a frozen one still takes a pose";
    // The scale is shared by everything that runs in this process, so it's put back.
    Time::SetScale(1);
}

TEST_F(Animators, BeginAnewAfterTheirObjectWasInactive)
{
    animator->Play("walk");
    Steps(2);
    // Switching off the component keeps its state; switching off the object sends it back to the
    // start state, at once and without a frame.
    animator->setEnabled(false);
    Steps(1);
    animator->setEnabled(true);
    Steps(1);
    EXPECT_EQ(animator->Current().name, "walk");
    sheep->setActive(false);
    sheep->setActive(true);
    EXPECT_EQ(animator->Current().name, "idle");
}

TEST_F(Animators, KnowHowACopyRestsThatWasMadeInAJump)
{
    animator->Play("jump", 0, 0.5f);
    Steps(1);
    // The copy is taken with the body at 2 and the tail inactive. It must still come to rest like
    // the original, not in the pose it was copied in.
    SceneObject* copy = Copy(sheep);
    Steps(1);
    EXPECT_EQ(copy->Get<Animator>()->Current().name, "idle");
    EXPECT_EQ(copy->Find("body")->transform()->localPosition().y, 0);
    EXPECT_TRUE(copy->Find("body/tail")->active());
}
