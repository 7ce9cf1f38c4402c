/*
 * Pins down the maths that drawing and movement rest on: vectors, rounding, rotations, matrices,
 * shapes, colours and curves. Most cases sit at the edges, such as lengths near zero, angles
 * across 360 degrees, axes scaled to nothing and times outside a curve. Rotations and matrices are
 * mostly judged by what they do to a point and not by their numbers, since different numbers can
 * describe the same rotation.
 */
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Curve.h"
#include "Engine/Maths/Geometry.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Maths/Matrix4.h"

#include <gtest/gtest.h>

#include <climits>

// Compares by distance, so the tolerance covers all three axes together. With a tolerance of 0 the
// points must be equal.
static void ExpectNear(Vector3 actual, Vector3 expected, float tolerance = 1e-4f)
{
    EXPECT_LE(Distance(actual, expected), tolerance)
        << "(" << actual.x << ", " << actual.y << ", " << actual.z << ") instead of (" << expected.x << ", " << expected.y << ", " << expected.z << ")";
}

TEST(Vectors, ShortOnesHaveNoDirection)
{
    // The limit lies between these two lengths: the shorter vector becomes zero, the longer one
    // gets length 1.
    EXPECT_EQ(Normalize(Vector3(1e-5f, 0, 0)).x, 0);
    EXPECT_EQ(Normalize(Vector3(2e-5f, 0, 0)).x, 1);
    EXPECT_EQ(Normalize(Vector2(0, -3)).y, -1);
    EXPECT_EQ(Angle(Vector3(), Vector3::up()), 0);
    // The directions are 0.0573 degrees short of opposite. An arc cosine in float is coarse there,
    // so the narrow tolerance matters.
    EXPECT_NEAR(Angle(Vector3(1, 0, 0), Vector3(-1, 1e-3f, 0)), 179.9427f, 1e-3f);
}

TEST(Vectors, MoveWithoutPassingTheirGoal)
{
    ExpectNear(MoveTowards(Vector3(), Vector3(10, 0, 0), 4), Vector3(4, 0, 0));
    ExpectNear(MoveTowards(Vector3(9, 0, 0), Vector3(10, 0, 0), 4), Vector3(10, 0, 0), 0);
    EXPECT_EQ(MoveTowards(1, -1, 0.5f), 0.5f);
    EXPECT_EQ(MoveTowards(1, -1, 5), -1);
}

TEST(Maths, RoundsToWholeNumbers)
{
    // Halves go to the even neighbour: 12.5 gives 12, but 37.5 gives 38. Values beyond the range
    // of int stop at its ends and NaN gives 0, since a plain cast would be undefined for both.
    struct { float value; int even; int floor; int ceil; } cases[] = {
        { 12.5f, 12, 12, 13 }, { 37.5f, 38, 37, 38 }, { -0.5f, 0, -1, 0 }, { -1.5f, -2, -2, -1 }, { 2.49f, 2, 2, 3 },
        { 3e9f, INT_MAX, INT_MAX, INT_MAX }, { -3e9f, INT_MIN, INT_MIN, INT_MIN }, { NAN, 0, 0, 0 },
    };
    for (auto& c : cases)
    {
        EXPECT_EQ(RoundEven(c.value), c.even) << c.value;
        EXPECT_EQ(FloorToInt(c.value), c.floor) << c.value;
        EXPECT_EQ(CeilToInt(c.value), c.ceil) << c.value;
    }
}

TEST(Maths, WrapsAnglesAndTimes)
{
    EXPECT_EQ(Repeat(-1, 360), 359);
    EXPECT_EQ(Repeat(720, 360), 0);
    // 360 minus so little rounds to 360 in float, which must then become 0 to stay below the
    // length.
    EXPECT_EQ(Repeat(-1e-9f, 360), 0);          // never the length itself
    EXPECT_EQ(DeltaAngle(350, 10), 20);
    EXPECT_EQ(DeltaAngle(10, 350), -20);
    // The short way from 350 to 10 is 20 degrees; a quarter of it gives 355.
    EXPECT_EQ(LerpAngle(350, 10, 0.25f), 355);
    EXPECT_EQ(Sign(0), 1);
}

TEST(Quaternions, TurnAsTheScreenShowsIt)
{
    const float a = 30 * Maths::kDegreesToRadians;
    ExpectNear(Quaternion::Euler(0, 0, 90) * Vector3::right(), Vector3::up());                             // counter-clockwise
    ExpectNear(Quaternion::Euler(30, 0, 0) * Vector3::up(), Vector3(0, std::cos(a), std::sin(a)));         // the top leans away
    ExpectNear(Quaternion::Euler(0, 90, 0) * Vector3::forward(), Vector3::right());
    // z first, then x, then y.
    ExpectNear(Quaternion::Euler(90, 90, 90) * Vector3::right(), Quaternion::Euler(0, 90, 0) * (Quaternion::Euler(90, 0, 0) * Vector3::up()));
}

TEST(Quaternions, GiveTheirAnglesBack)
{
    // Angles come back between 0 and 360: 350 stays 350 and doesn't become -10.
    for (const Vector3 angles : { Vector3(12, 0, 200), Vector3(12, 0, 0), Vector3(0, 0, 359), Vector3(350, 181, 20), Vector3(89, 40, 300), Vector3() })
        ExpectNear(Quaternion::Euler(angles).eulerAngles(), angles, 0.01f);

    // Looking straight up or down, only the sum of two angles is left; the rotation must still be the same one.
    for (const Vector3 angles : { Vector3(90, 30, 50), Vector3(270, 200, 10), Vector3(90.01f, 10, 20), Vector3(135, 20, 30) })
    {
        const Quaternion rotation = Quaternion::Euler(angles);
        const Vector3 read = rotation.eulerAngles();
        EXPECT_LT(Angle(Quaternion::Euler(read), rotation), 0.05f) << angles.x;
        for (const float angle : { read.x, read.y, read.z })
            EXPECT_TRUE(angle >= 0 && angle < 360) << angle;
    }
}

TEST(Quaternions, TurnFromOneDirectionToAnother)
{
    // The pairs include equal and opposite directions. Both have a cross product of zero, so no
    // axis follows from it and one has to be chosen for the half turn.
    const Vector3 directions[] = { Vector3::right(), Vector3::left(), Vector3::up(), Vector3(1, 2, -3).normalized(), Vector3(-1, -2, 3).normalized() };
    for (const Vector3 from : directions)
        for (const Vector3 to : directions)
            ExpectNear(Quaternion::FromTo(from, to) * from, to, 2e-3f);
}

TEST(Quaternions, BlendTheShortWay)
{
    // From 350 to 30 it is 40 degrees across zero, so the middle is 10. Averaging the numbers
    // would give 190.
    const Quaternion middle = Quaternion::Slerp(Quaternion::Euler(0, 0, 350), Quaternion::Euler(0, 0, 30), 0.5f);
    EXPECT_EQ(middle, Quaternion::Euler(0, 0, 10));
    // An amount above 1 stops at the goal.
    EXPECT_EQ(Quaternion::Slerp(Quaternion::identity(), middle, 7), middle);
}

TEST(Matrices, InvertWhatCanBeInverted)
{
    // One axis is mirrored and another is scaled to 0.0001. That is small but not zero, so the
    // inverse must not treat the axis as flat.
    const Matrix4 parent = Matrix4::TRS(Vector3(1, 2, 3), Quaternion::Euler(10, 20, 30), Vector3(-2, 0.5f, 1e-4f));
    const Matrix4 child = parent * Matrix4::TRS(Vector3(0, 5, 0), Quaternion::Euler(0, 0, 45), Vector3(1, 3, 1));
    const Vector3 point(0.3f, -0.7f, 2);
    ExpectNear(child.Inverse().Point(child.Point(point)), point, 1e-2f);

    const Matrix4 projection = Matrix4::Perspective(60, 1.5, 0.3, 100);
    ExpectNear(projection.Inverse().ProjectPoint(projection.ProjectPoint(point)), point);
}

TEST(Matrices, FlattenedAxesComeBackAsZero)
{
    // A factor of 0 loses that coordinate for good. The inverse gives 0 for it and still brings
    // the others back: with scale (2, -3, 0) the point (4, 5, 6) returns as (4, 5, 0).
    struct { Vector3 scale; Vector3 expected; } cases[] = {
        { Vector3(2, -3, 0), Vector3(4, 5, 0) },
        { Vector3(0, 0, 7), Vector3(0, 0, 6) },
        { Vector3(), Vector3() },
    };
    for (auto& c : cases)
    {
        const Matrix4 matrix = Matrix4::TRS(Vector3(10, 20, 30), Quaternion::Euler(10, 20, 30), c.scale);
        ExpectNear(matrix.Inverse().Point(matrix.Point(Vector3(4, 5, 6))), c.expected, 1e-3f);
    }
}

TEST(Matrices, KeepTheSmallStepsBetweenLayers)
{
    // Near 200, neighbouring floats are about 0.000015 apart, so a step of 0.0000001 would vanish.
    // The matrix has to keep its numbers and multiply them in double.
    const Matrix4 parent = Matrix4::TRS(Vector3(100, 50, 200), Quaternion::identity(), Vector3::one());
    const Matrix4 lower = parent * Matrix4::Translate(Vector3(0, 0, 1e-7f));
    EXPECT_NEAR(lower.m[2][3] - parent.m[2][3], 1e-7, 1e-12);
}

TEST(Matrices, ProjectWhatLiesAhead)
{
    const Matrix4 orthographic = Matrix4::Orthographic(-2, 2, -1, 1, 0, 10);
    // Depth runs from -1 at the near plane to 1 at the far one.
    ExpectNear(orthographic.ProjectPoint(Vector3(2, 1, 10)), Vector3(1, 1, 1));
    ExpectNear(orthographic.ProjectPoint(Vector3(-2, -1, 0)), Vector3(-1, -1, -1));

    const Matrix4 perspective = Matrix4::Perspective(90, 1, 1, 11);
    // With 90 degrees, x and y are just divided by the depth: 5 / 5 = 1. The depth becomes 12 / 10
    // - 22 / (10 * 5) = 0.76.
    ExpectNear(perspective.ProjectPoint(Vector3(5, -5, 5)), Vector3(1, -1, 0.76f));
    // At depth 0 there is nothing to divide by, and the result is the zero point, not infinity.
    ExpectNear(perspective.ProjectPoint(Vector3(1, 1, 0)), Vector3());

    float columns[16];
    Matrix4::Translate(Vector3(7, 8, 9)).ToFloats(columns);
    // The shift lies in elements 12 to 14, so the floats are written column by column.
    EXPECT_EQ(columns[12], 7);
    EXPECT_EQ(columns[14], 9);
}

TEST(Shapes, BoxesAnswerForTheirEdges)
{
    // Built from centre and size: the box reaches from -1 to 1 in x and y and has no depth. Its
    // edges belong to it.
    Bounds box(Vector3(0, 0, 0), Vector3(2, 2, 0));
    EXPECT_TRUE(box.Contains(Vector3(1, -1, 0)));
    EXPECT_FALSE(box.Contains(Vector3(0, 0, 0.1f)));
    // This box begins at x = 1, just where the other one ends, and touching counts as meeting.
    // With its centre at 2.1 it begins at 1.1 and misses.
    EXPECT_TRUE(box.Intersects(Bounds(Vector3(2, 0, 0), Vector3(2, 1, 0))));
    EXPECT_FALSE(box.Intersects(Bounds(Vector3(2.1f, 0, 0), Vector3(2, 1, 0))));
    ExpectNear(box.ClosestPoint(Vector3(5, 0.5f, 3)), Vector3(1, 0.5f, 0));
    box.Encapsulate(Vector3(3, 0, 0));
    ExpectNear(box.min(), Vector3(-1, -1, 0));
    ExpectNear(box.max(), Vector3(3, 1, 0));
}

TEST(Shapes, RaysMeetPlanesAhead)
{
    float distance = -1;
    EXPECT_TRUE(Meets({ Vector3(0, 5, 0), Vector3::down() }, Vector3(3, 1, 3), Vector3::up(), distance));
    EXPECT_EQ(distance, 4);
    // The plane lies behind the ray here. In the next case the ray runs parallel to it and never
    // arrives.
    EXPECT_FALSE(Meets({ Vector3(0, 5, 0), Vector3::up() }, Vector3(), Vector3::up(), distance));
    EXPECT_FALSE(Meets({ Vector3(0, 5, 0), Vector3::right() }, Vector3(), Vector3::up(), distance));
}

TEST(Colors, ReadTheirTexts)
{
    EXPECT_EQ(Color::Hex("#ff0080"), Color(1, 0, 128 / 255.f));
    EXPECT_EQ(Color::Hex("#00000080"), Color(0, 0, 0, 128 / 255.f));
    // Texts that can't be read give magenta. "#-12345" has the right length, but a number parser
    // would accept the sign, so the digits must be checked themselves.
    for (const char* broken : { "", "fff6e0", "#fff", "#fff6eg", "#-12345" })
        EXPECT_EQ(Color::Hex(broken), Color(1, 0, 1)) << broken;
}

TEST(Curves, RunThroughTheirKeys)
{
    EXPECT_EQ(Curve().Evaluate(1), 0);
    const Curve line = Curve::Linear({ { 0, 0 }, { 2, 4 }, { 3, 0 } });
    // Outside its keys the curve holds the first or last value. At 2.25 it has gone a quarter of
    // the way from 4 down to 0, which gives 3.
    struct { float time; float value; } cases[] = { { -1, 0 }, { 0.5f, 1 }, { 2, 4 }, { 2.25f, 3 }, { 9, 0 } };
    for (auto& c : cases)
        EXPECT_NEAR(line.Evaluate(c.time), c.value, 1e-5f) << c.time;

    Curve step;
    // An infinite slope makes a step: the value stays 3 until the next key's time and is 5 from
    // there on. The later key is added first, so the order of adding must not matter.
    step.AddKey({ 1, 5, Maths::kInfinity, 0 });
    step.AddKey({ 0, 3, 0, Maths::kInfinity });
    EXPECT_EQ(step.Evaluate(0.99f), 3);
    EXPECT_EQ(step.Evaluate(1), 5);
}

TEST(Curves, SmoothOnesDontOvershoot)
{
    // The steep rise between 1 and 1.1 lies between flat parts. Slopes averaged from the
    // neighbours would carry the curve below 0 before it and above 1 after it.
    const Curve curve = Curve::Smooth({ { 0, 0 }, { 1, 0 }, { 1.1f, 1 }, { 3, 1 }, { 4, 0.5f } });
    for (float time = 0; time <= 4; time += 0.01f)
    {
        EXPECT_GE(curve.Evaluate(time), -1e-5f) << time;
        EXPECT_LE(curve.Evaluate(time), 1 + 1e-5f) << time;
    }
}

TEST(Curves, GradientsBlendBetweenKeys)
{
    // The keys are given from last to first, and the gradient still has to run from black at 0 to
    // white at 1.
    const Gradient gradient{ { 1, Color::white() }, { 0, Color::black() } };
    EXPECT_EQ(gradient.Evaluate(0.25f), Color(0.25f, 0.25f, 0.25f));
    EXPECT_EQ(gradient.Evaluate(2), Color::white());
}
