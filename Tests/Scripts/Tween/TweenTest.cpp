/*
 * Runs lists of tweens frame by frame on a clock that the tests move themselves. A TweenComponent
 * takes one tween after the other: actions add letters to a text, moves shift an object, so order
 * is read from the letters and progress from the position. Clock and engine advance together by an
 * eighth of a second, which makes eight frames a second. The clock's source is shared by the whole
 * program and has to be given back after each test.
 */
#include "Scripts/Tween/TweenAction.h"
#include "Scripts/Tween/TweenComponent.h"
#include "Scripts/Tween/TweenDelay.h"
#include "Scripts/Tween/TweenDestroy.h"
#include "Scripts/Tween/TweenSequence.h"
#include "Scripts/Tween/TweenValueCustom.h"
#include "Scripts/Tween/TweenValueMove.h"
#include "Scripts/Tween/TweenValueMoveAxis.h"
#include "Scripts/Tween/TweenValueRotate.h"

#include "Engine/Core/Time.h"
#include "Scripts/General/RealTimesystem.h"
#include "Tests/Engine/Core/TestScene.h"

namespace
{
// Outside the fixture because the time source captures nothing. It is never set back, so time also
// runs forwards from one test to the next.
double gNow = 0;

class TweenTest : public EngineTest
{
protected:
    TweenTest()
    {
        Time::SetSource([] { return gNow; });
        // The result is thrown away; the call is made for its effect on the real clock, whose
        // source has just changed.
        RealTimesystem::RealDeltaTime();
        object = SceneObject::Create("Moved");
        tweens = object->Add<TweenComponent>();
        Frames(2);
    }
    // Otherwise later tests would read a time that stands still.
    ~TweenTest() override { Time::SetSource(nullptr); }

    static void Frames(int count)
    {
        for (int i = 0; i < count; ++i)
        {
            // Moved before the step, so that the frame already sees the new time.
            gNow += 0.125;
            Engine::Step(0.125);
        }
    }
    std::shared_ptr<Tween> Note(const std::string& what)
    {
        return std::make_shared<TweenAction>([this, what] { notes += what; });
    }
    // Starts from zero, not from where the object is, so a second move first brings it back to the
    // origin.
    std::shared_ptr<Tween> Move(Vector3 to, float seconds, Tween::TweenType type = Tween::TweenType::kTweenLinear)
    {
        return std::make_shared<TweenValueMove>(object->transform(), Vector3(), to, seconds, type);
    }
    float x() const { return object->transform()->localPosition().x; }

    SceneObject* object = nullptr;
    Ref<TweenComponent> tweens;
    std::string notes;
};
}

TEST(TweenValue, DividesTheWayByItsCurve)
{
    using enum Tween::TweenType;
    // The elastic curves mirror each other: 1.1125 at 0.643 going out is -0.1125 at 0.357 going
    // in. The quartic one goes there and back, reaching 1 half way and 0 at the end, with a jump
    // from about 2/3 to 1/3 shortly after 0.8333.
    const struct { Tween::TweenType type; float progress; float expected; } cases[] = {
        { kTweenLinear, 0.3f, 0.3f },         { kTweenSineIn, 0.5f, 0.29289f },        { kTweenSineOut, 0.5f, 0.70711f },
        { kTweenSineInOut, 0.25f, 0.14645f }, { kTweenElasticOut, 0.643f, 1.1125f },   { kTweenElasticOut, 1, 1 },
        { kTweenElasticIn, 0.357f, -0.1125f }, { kTweenElasticIn, 0, 0 },              { kTweenQuartic, 0, 0 },
        { kTweenQuartic, 0.1f, 0.24f },       { kTweenQuartic, 0.5f, 1 },              { kTweenQuartic, 0.8333f, 0.6667f },
        { kTweenQuartic, 0.8334f, 0.3332f },  { kTweenQuartic, 1, 0 },
    };
    for (const auto& c : cases)
        EXPECT_NEAR(TweenValue::CalculateProgress(c.progress, c.type), c.expected, 0.001f) << static_cast<int>(c.type) << " at " << c.progress;
}

TEST_F(TweenTest, RunsOneAfterTheOtherWhileTheGameIsPaused)
{
    // Tweens go by real time, so a game time that stands still doesn't stop them.
    Time::SetScale(0);
    tweens->RunInternally({ Move({ 8, 0, 0 }, 1), Note("a"), std::make_shared<TweenDelay>(0.5f), Note("b") });
    EXPECT_FLOAT_EQ(x(), 1);                    // the first value counts the frame in which it starts
    Frames(3);
    EXPECT_FLOAT_EQ(x(), 4);
    // Progress is that of the tween at work, half of the one-second move, not a share of the whole
    // list.
    EXPECT_FLOAT_EQ(tweens->GetProgress(), 0.5f);
    Frames(5);
    EXPECT_FLOAT_EQ(x(), 8);
    // The move has arrived, but the next tween gets its turn in a later frame.
    EXPECT_EQ(notes, "");
    Frames(2);
    EXPECT_EQ(notes, "a");
    EXPECT_TRUE(tweens->IsRunning());
    Frames(5);
    EXPECT_EQ(notes, "ab");
    EXPECT_FALSE(tweens);                       // it removed itself
    Time::SetScale(1);
}

TEST_F(TweenTest, SkipJumpsToTheEndOfEverythingThatIsLeft)
{
    // Keeps the component after a run, so that it can be used again.
    tweens->destroyOnFinish = false;
    tweens->RunInternally({ Note("a"), Move({ 8, 0, 0 }, 1), Move({ 0, 3, 0 }, 1, Tween::TweenType::kTweenQuartic), Note("b") });
    Frames(2);
    tweens->Skip();
    EXPECT_EQ(notes, "ab");
    EXPECT_EQ(object->transform()->localPosition(), Vector3());         // there and back ends where it began
    Frames(20);
    EXPECT_EQ(notes, "ab");
    EXPECT_TRUE(tweens->IsRunning());           // until the next run

    // The way back, as menus do it.
    tweens->RunInternally({ Move({ 8, 0, 0 }, 1) });
    Frames(12);
    EXPECT_FLOAT_EQ(x(), 8);
    EXPECT_FALSE(tweens->IsRunning());
    EXPECT_FLOAT_EQ(tweens->GetProgress(), 1);
}

TEST_F(TweenTest, AnActionMaySkipOrStartTheNextRun)
{
    tweens->destroyOnFinish = false;
    // The action skips the very run it belongs to. What follows is done once, and the action isn't
    // run again.
    tweens->RunInternally({ std::make_shared<TweenAction>([this] { tweens->Skip(); }), Note("a") });
    EXPECT_EQ(notes, "a");

    // A run begun by an action replaces the one around it, so the last note is never reached.
    tweens->RunInternally({ Note("b"), std::make_shared<TweenAction>([this] { tweens->RunInternally({ Move({ 4, 0, 0 }, 0.5f), Note("c") }); }), Note("never") });
    Frames(8);
    EXPECT_EQ(notes, "abc");
    EXPECT_FLOAT_EQ(x(), 4);

    tweens->RunInternally({ std::make_shared<TweenAction>([this] { tweens->RunInternally({ Move({ 9, 0, 0 }, 9) }); }) });
    Frames(2);
    tweens->Skip();
    Frames(2);
    EXPECT_FLOAT_EQ(x(), 9);                    // the run that the action began was the one to skip
}

TEST_F(TweenTest, ValuesKeepToTheirRangeButMovesMaySwingPastTheEnd)
{
    float highest = 0;
    float farthest = 0;
    // The curve swings to 1.1125, which would be 2.225 here. The value is held at 2, while the
    // move below is let past its end to about 2.22.
    const auto value = std::make_shared<TweenValue>(0.f, 2.f, 2.f, Tween::TweenType::kTweenElasticOut, [&](float v) { highest = std::max(highest, v); });
    tweens->destroyOnFinish = false;
    tweens->RunInternally({ value });
    Frames(20);
    tweens->RunInternally({ Move({ 2, 0, 0 }, 2, Tween::TweenType::kTweenElasticOut) });
    for (int i = 0; i < 20; ++i, Frames(1))
        farthest = std::max(farthest, x());
    EXPECT_FLOAT_EQ(highest, 2);
    EXPECT_NEAR(farthest, 2.22f, 0.02f);

    // Skipping a value that is already over may report its end again, but nothing beyond it.
    value->Skip();
    EXPECT_FLOAT_EQ(highest, 2);
}

TEST_F(TweenTest, TurnsTheShortWayAndMovesOnlyTheAxesThatDiffer)
{
    object->transform()->setLocalPosition({ 0, 5, 6 });
    const TweenValueRotate turn(object->transform(), { 0, 0, 350 }, { 0, 0, 10 }, 1, Tween::TweenType::kTweenLinear);
    // From 350 to 10 it's 20 degrees forwards, and three quarters of that lead to 365, which is 5.
    // Going back through 180 would give 95.
    turn.UpdateValue.Raise(0.75f);
    EXPECT_NEAR(object->transform()->localEulerAngles().z, 5, 0.001f);

    const TweenValueMoveAxis move(object->transform(), { 1, 0, 0 }, { 3, 0, 0 }, 1, Tween::TweenType::kTweenLinear);
    move.UpdateValue.Raise(0.5f);
    // Start and end differ in x alone, so y and z keep what the object had.
    EXPECT_EQ(object->transform()->localPosition(), Vector3(2, 5, 6));
}

TEST_F(TweenTest, AZeroDurationHoldsTheEndUntilItIsSkipped)
{
    // The move is at its end from the start, yet it doesn't hand over to the note by itself.
    // Progress of a zero delay is 1, not a division by zero.
    tweens->RunInternally({ Move({ 3, 0, 0 }, 0), Note("a") });
    Frames(5);
    EXPECT_FLOAT_EQ(x(), 3);
    EXPECT_EQ(notes, "");
    tweens->Skip();
    EXPECT_EQ(notes, "a");
    EXPECT_FLOAT_EQ(TweenDelay(0).GetProgress(), 1);
}

TEST_F(TweenTest, RepeatsForEverWithoutHoldingUpTheFrame)
{
    tweens->repeatForever = true;
    // An empty list that repeats for ever has to return as well. The list after it runs once in
    // the call and once in each of three frames, hence four letters.
    tweens->RunInternally({});
    tweens->RunInternally({ Note("a") });
    Frames(3);
    EXPECT_EQ(notes, "aaaa");
}

TEST_F(TweenTest, OutlivesWhatItMoves)
{
    SceneObject* other = SceneObject::Create("Runs");
    const Ref<TweenSequence> sequence = other->Add<TweenSequence>();
    // The first tween destroys what the second one moves. The sequence must get past that to the
    // note, then remove itself but not the object it sits on.
    sequence->StartRoutine(sequence->Run({ std::make_shared<TweenDestroy>(object), Move({ 1, 0, 0 }, 0.25f), Note("a") }));
    Frames(8);
    EXPECT_EQ(notes, "a");
    EXPECT_FALSE(sequence);
    EXPECT_TRUE(Scenes::Named("Runs"));
    EXPECT_FALSE(Scenes::Named("Moved"));
}
