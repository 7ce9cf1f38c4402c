// What two sheep do together: chat, court, cuddle.

#include "Tests/Play/CalmSky.h"

#include "Engine/Core/Time.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/AI/MakeLoveConnector.h"
#include "Scripts/Sheep/AI/PlanMakeLove.h"
#include "Scripts/Sheep/AI/PlanMoveRandomly.h"
#include "Scripts/Sheep/AI/PlanTalkToSheep.h"
#include "Scripts/Sheep/AI/TalkToSheepConnector.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateCuddling.h"
#include "Scripts/Sheep/States/StateFlirting.h"
#include "Scripts/Sheep/States/StateLaughing.h"
#include "Scripts/Sheep/States/StateTalk.h"
#include "Scripts/Sheep/States/StateUserInputLook.h"
#include "Scripts/Sheep/States/StateWaiting.h"
#include "Scripts/World/WorldConstraints.h"

using enum ObjectPool::ObjectType;

namespace
{
// Lets two animals talk or make love in a running pasture and checks where they stand, which way
// they look and how they part. A plan in the mind of each drives the states of its body, so the
// tests watch both: IsBusy() asks the plan, StateOf() the body. Most of the waiting is done in a
// condition that also records what happens on the way, since a passing state couldn't be seen
// afterwards. Tests that repeat a scene clear the pasture between the rounds.
class TwoSheepTest : public CalmSkyTest
{
protected:
    FlockSheep& InLove(FlockSheep& sheep, FlockSheep::SheepGender gender)
    {
        sheep.setGender(gender);
        // Love counts downwards: the further below zero, the stronger the wish. A fulfilled one is
        // back at 0.
        sheep.love.setValue(-60);
        return sheep;
    }
    template <class Interaction, class Connector> void Begin(const FlockSheep& a, const FlockSheep& b)
    {
        // The extra parentheses keep the comma between the template arguments from splitting the
        // macro's argument. A failure here leaves only this helper, not the test that called it.
        ASSERT_TRUE((MindOf(a).StartNewInteractionPlan<Interaction, Connector>(&MindOf(b), false)));
    }
    static bool IsBusy(const FlockSheep& sheep) { return As<PlanInteraction>(MindOf(sheep).GetCurrentPlan()); }
    static bool LookAtEachOther(const FlockSheep& a, const FlockSheep& b)
    {
        // A flipped sheep looks to the right. With a at -1 and b at 1, b is on the right, so a
        // must be flipped and b must not. At equal x, b counts as the left one.
        const bool bIsRight = b.transform()->position().x > a.transform()->position().x;
        return a.Get<SheepMover>()->IsFlipped() == bIsRight && b.Get<SheepMover>()->IsFlipped() != bIsRight;
    }
    static float DistanceOf(const FlockSheep& a, const FlockSheep& b) { return Distance(a.transform()->position(), b.transform()->position()); }
};
}

TEST_F(TwoSheepTest, ACoupleCourtsCuddlesAndLeavesAHeart)
{
    struct { bool broughtTogether; } cases[] = { { false }, { true } };
    for (const auto& c : cases)
    {
        FlockSheep& ram = InLove(NewSheep({ -1, 0, 3 }), FlockSheep::SheepGender::Male);
        FlockSheep& ewe = InLove(NewSheep({ 1.5f, 0, 4 }), FlockSheep::SheepGender::Female);
        for (const FlockSheep* sheep : { &ram, &ewe })
            MindOf(*sheep).StopCurrentPlan();                   // whatever they have begun already
        // Either the ram decides by himself, or he guesses what the player meant by bringing the
        // two together. In the second case they skip the flirting.
        c.broughtTogether ? MindOf(ram).StartGuessIntention() : MindOf(ram).DecideNewPlan();
        bool flirted = false;
        ASSERT_TRUE(player.WaitUntil([&] {
            // Flirting is over by the time both cuddle, so it has to be noted while waiting.
            flirted |= StateOf(ram).Is<StateFlirting>();
            return StateOf(ram).Is<StateCuddling>() && StateOf(ewe).Is<StateCuddling>();
        }));
        EXPECT_EQ(flirted, !c.broughtTogether);
        EXPECT_TRUE(LookAtEachOther(ram, ewe));
        EXPECT_NEAR(DistanceOf(ram, ewe), 1.5f, 0.25f);

        ASSERT_TRUE(player.WaitUntil([] { return ObjectPool::GetInstance().GetObjectCount(kSheepHeart) == 1; }, 10));
        EXPECT_EQ(ewe.love.value(), 0);
        ASSERT_TRUE(player.WaitUntil([&] { return !IsBusy(ram) && !IsBusy(ewe); }, 5));
        // Counted again when both are free: the couple leaves one heart, not one for each partner.
        EXPECT_EQ(ObjectPool::GetInstance().GetObjectCount(kSheepHeart), 1);
        // The next case waits for exactly one heart and needs a couple of its own, so hearts and
        // sheep have to go.
        for (SceneObject* heart : ObjectPool::GetInstance().GetObjectsInPasture(kSheepHeart))
            ObjectPool::GetInstance().TryToPoolObject(heart, true);
        for (FlockSheep* sheep : Flock())
            ObjectPool::GetInstance().TryToPoolObject(sheep->object(), true);
    }
}

TEST_F(TwoSheepTest, AMealOfFlowersIsEnoughToFallInLove)
{
    const FlockSheep& sheep = NewSheep();
    ObjectPool::Spawn(kConsumableFlower, Vector3(1.5f, 0, 3));
    player.Frames(3);
    MindOf(sheep).StartGuessIntention();
    ASSERT_TRUE(player.WaitUntil([&] { return sheep.love.value() < -75; }, 10));
    player.Wait(60);                                            // the player brings the other one meanwhile
    // From just below -75 the wish may fade by about 25 during that wait and still be strong
    // enough.
    EXPECT_LT(sheep.love.value(), -50);
}

TEST_F(TwoSheepTest, ChatsTakeTurnsAndThenBothWanderOff)
{
    FlockSheep& sheep = NewSheep({ -1, 0, 3 });
    FlockSheep& lamb = NewLamb({ 1, 0, 3 });
    bool laughed = false;
    // With a chance of one in three, forty chats without a laugh happen about once in eleven
    // million runs.
    for (int chat = 0; chat < 40 && !laughed; ++chat)           // they laugh in one of three
    {
        Begin<PlanTalkToSheep, TalkToSheepConnector>(sheep, lamb);
        int lines = 0;
        bool talked = false;
        ASSERT_TRUE(player.WaitUntil([&] {
            const bool talks = StateOf(sheep).Is<StateTalk>() || StateOf(lamb).Is<StateTalk>();
            EXPECT_FALSE(StateOf(sheep).Is<StateTalk>() && StateOf(lamb).Is<StateTalk>());
            EXPECT_TRUE(!talks || LookAtEachOther(sheep, lamb));
            // Counts the beginnings of speech, not the frames: silent, talking, talking, silent,
            // talking makes 2. When one speaker follows the other without a pause, both count as
            // one.
            lines += talks && !talked;
            talked = talks;
            laughed |= StateOf(sheep).Is<StateLaughing>();
            return !IsBusy(sheep) && !IsBusy(lamb);
        }));
        EXPECT_GE(lines, 1);
        EXPECT_TRUE(As<PlanMoveRandomly>(MindOf(sheep).GetCurrentPlan()));
        EXPECT_TRUE(As<PlanMoveRandomly>(MindOf(lamb).GetCurrentPlan()));
    }
    EXPECT_TRUE(laughed);
}

// Whenever and however one is taken away.
TEST_F(TwoSheepTest, NobodyWaitsForAPartnerThatIsGone)
{
    const std::function<void(const FlockSheep&)> interruptions[] = {
        [](const FlockSheep& sheep) { MindOf(sheep).StartNewPlan<PlanMoveRandomly>(); },
        [](const FlockSheep& sheep) { StateOf(sheep).Force<StateUserInputLook>(); },
        [](const FlockSheep& sheep) { ObjectPool::GetInstance().TryToPoolObject(sheep.object(), true); },
    };
    // Three ways, five moments and either partner make 30 rounds.
    for (const auto& interrupt : interruptions)
        for (const float after : { 0.f, 0.5f, 3.f, 5.f, 9.f })
            for (const bool first : { true, false })
            {
                FlockSheep& ram = InLove(NewSheep({ -1, 0, 3 }), FlockSheep::SheepGender::Male);
                FlockSheep& ewe = InLove(NewSheep({ 1, 0, 3 }), FlockSheep::SheepGender::Female);
                Begin<PlanMakeLove, MakeLoveConnector>(ram, ewe);
                // At 0 the first way interrupts before any frame has passed, the other two after
                // one frame. The address tells the first entry apart, which works because the loop
                // takes the entries by reference.
                after > 0 ? player.Wait(after) : player.Frames(&interrupt == interruptions ? 0 : 1);
                const FlockSheep& other = first ? ewe : ram;
                // The plan must still be going on at every one of these moments, up to 9, or the
                // interruption would prove nothing.
                ASSERT_TRUE(IsBusy(other)) << after;
                interrupt(first ? ram : ewe);
                // The partner is released within the interrupting call itself. No frame passes
                // before this check.
                EXPECT_FALSE(IsBusy(other)) << after;
                EXPECT_TRUE(MindOf(other).IsAvailable()) << after;
                player.Frames(2);
                EXPECT_FALSE(IsBusy(ram)) << after;
                for (FlockSheep* sheep : Flock())
                    ObjectPool::GetInstance().TryToPoolObject(sheep->object(), true);
            }
}

TEST_F(TwoSheepTest, ThereIsRoomForBothAtTheEdgeOfThePasture)
{
    const float edge = GlobalGameObjects::WorldConstraints()->worldMax.x;
    // Both start at the largest x of the pasture, one behind the other, so they can't make room
    // for each other further to the right.
    const FlockSheep& near = NewSheep({ edge, 0, 3 });
    const FlockSheep& far = NewSheep({ edge, 0, 5 });
    Begin<PlanTalkToSheep, TalkToSheepConnector>(near, far);
    ASSERT_TRUE(player.WaitUntil([&] { return StateOf(near).Is<StateTalk>() || StateOf(far).Is<StateTalk>(); }));
    EXPECT_TRUE(LookAtEachOther(near, far));
    // Each keeps MAX_DISTANCE from the middle, which makes twice that between them.
    EXPECT_NEAR(DistanceOf(near, far), PlanTalkToSheep::MAX_DISTANCE * 2, 0.25f);
}
