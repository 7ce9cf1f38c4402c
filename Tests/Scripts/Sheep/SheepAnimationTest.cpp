// What sheep are seen doing when the game asks for it.

#include "Engine/Animation/Animator.h"
#include "Engine/Files/Xml.h"
#include "Scripts/Animation/AnimationLoader.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Sheep/Hats.h"
#include "Tests/Engine/Assets/TestAssets.h"
#include "Tests/Scripts/Sheep/ShippedSheep.h"

using A = Animations;
using Hat = HatSpriteProvider::Hat;
using HatType = AnimatedSprite::HatType;

// Adds nothing to ShippedSheep except a suite name of its own for the tests below.
class SheepAnimationTest : public ShippedSheep
{
};

TEST_F(SheepAnimationTest, MoodsChooseTheClip)
{
    // This test creates no sheep, so it sets up the animations itself before the cases refer to
    // them.
    A::Init();
    struct
    {
        const AnimationData& animation;
        float mood;
        const char* state;
    } cases[] = {
        { A::HeadDefault, 50, "head_normal_default" },
        { A::HeadDefault, 50.01f, "head_happy_default" },
        { A::HeadDefault, -50, "head_normal_default" },
        { A::HeadDefault, -50.01f, "head_angry_default" },
        { A::FullTiredYawn, -100, "animation_tired_yawn" },
    };
    // The limits themselves still belong to the normal mood: 50 is normal and 50.01 happy,
    // likewise -50 and -50.01. A clip with one name ignores the mood.
    for (const auto& [animation, mood, state] : cases)
        EXPECT_EQ(animation.GetName(mood), state) << mood;
    EXPECT_EQ(A::FullLanding_Hat, A::FullLandingLightning_Hat);
    EXPECT_FALSE(A::FullTrampolineBlend == A::FullTrampoline_01);
}

TEST_F(SheepAnimationTest, BlendsAreStatesOfTheRigs)
{
    const Animator* sheep = NewSheep().Get<Animator>();
    const Animator* lamb = NewLamb().Get<Animator>();
    for (const AnimationData* blend : { &A::BodyWalkingSeparated, &A::FullTrampolineBlend, &A::FullSwingBlend, &A::FullSeesawBlend,
             &A::FullSeesawJumpBlend, &A::FullSledgeWool, &A::FullSledgeNaked, &A::BabyFullTrampoline, &A::BabyFullSwing, &A::BabyFullSeesaw, &A::BabyFullSledge })
    {
        EXPECT_TRUE((blend->babyAnimation() ? lamb : sheep)->HasState(blend->GetHash(0))) << blend->ToString();
        // A clip whose length isn't in the files gets a tiny one, not an error, so asking for more
        // than 0.5 shows that it was found.
        EXPECT_GT(blend->GetDuration(0), 0.5f) << blend->ToString();
    }
}

TEST_F(SheepAnimationTest, LambsAndHatWearersHaveTheirOwnWay)
{
    // A hat changes the clip only if its type is kHat and the clip has a variant for it, so the
    // helmet and eating stay as asked. Lambs get their own counterpart, keep a clip that is theirs
    // already, and fall back to idling where there is none.
    struct
    {
        bool isBaby;
        HatType hat;
        const AnimationData& asked;
        const AnimationData& shown;
    } cases[] = {
        { false, HatType::kNone, A::FullLanding, A::FullLanding },
        { false, HatType::kHat, A::FullLanding, A::FullLanding_Hat },
        { false, HatType::kHelmet, A::FullLanding, A::FullLanding },
        { false, HatType::kHat, A::FullEating, A::FullEating },
        { true, HatType::kNone, A::FullSniffShort, A::BabyFullSniff },
        { true, HatType::kNone, A::BabyFullCry, A::BabyFullCry },
        { true, HatType::kNone, A::FullTrampolineBlend, A::BabyBodyIdle },      // lambs do nothing like it
    };
    for (const auto& [isBaby, hat, asked, shown] : cases)
    {
        // NewLamb and NewSheep return different types; the cast gives both branches the common
        // base.
        BaseAnimationController& sheep = isBaby ? static_cast<BaseAnimationController&>(NewLamb()) : NewSheep();
        sheep.SetHatSprite(Hat::kHatCowboy, hat);
        sheep.PlayAnimation(asked);
        EXPECT_EQ(sheep.currentAnim()->ToString(), shown.ToString()) << asked.ToString();
    }
    // Although a lamb asked for this clip shows its idle animation, the length is 0 and not that
    // of the substitute. Where a counterpart exists, its length counts.
    EXPECT_EQ(NewLamb().GetAnimationDuration(A::FullTrampolineBlend), 0);
    EXPECT_EQ(NewLamb().GetAnimationDuration(A::FullSniffShort), A::BabyFullSniff.GetDuration(0));
}

TEST_F(SheepAnimationTest, TheLastRequestOfAFrameIsSeenInTheNext)
{
    SheepAnimationController& sheep = NewSheep();
    Steps(2);
    int changes = 0;
    // Added after two steps, so the animation the sheep starts with isn't counted.
    sheep.animationChangedCallback.Add([&](const AnimationData*, const AnimationData&) { ++changes; });
    sheep.PlayAnimation(A::FullEating);
    sheep.PlayAnimation(A::FullEating);
    sheep.PlayAnimation(A::BodyWalkingSeparated);
    Steps(2);
    const Animator* animator = sheep.Get<Animator>();
    // Three requests make two changes, because asking again for the running animation is none. The
    // callback hears of eating even though only walking, the last request, is seen in the
    // animator.
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(animator->Current().name, "walking_normal_blend");
    EXPECT_EQ(animator->GetLayerWeight(BaseAnimationController::HEAD_ANIMATION_LAYER), 1);
}

TEST_F(SheepAnimationTest, APoisonedSheepYawnsOnceItIsBetter)
{
    SheepAnimationController& sheep = NewSheep();
    PoisonSheepValue& poison = sheep.Get<FlockSheep>()->poison;
    sheep.PlayAnimation(A::BodyTumble);
    poison.setValue(-80);
    // While the sheep is poisoned the yawn isn't shown, but it isn't forgotten either: once the
    // poison is back at 0 a single step starts it without another request.
    sheep.PlayAnimation(A::FullTiredYawn);
    Steps(5);
    EXPECT_EQ(sheep.currentAnim(), &A::BodyTumble);
    poison.setValue(0);
    Steps(1);
    EXPECT_EQ(sheep.currentAnim(), &A::FullTiredYawn);
}

TEST_F(SheepAnimationTest, ItemsFindSheepByWhatTheyAre)
{
    SheepAnimationController& sheep = NewSheep();
    WoolSizeController* wool = sheep.Get<WoolSizeController>();
    // The mask combines age and wool, and shearing takes away only the bit for the wool. A lamb
    // has a single bit of its own.
    EXPECT_EQ(sheep.GetHighlightMask(), HighlightProperties::HIGHLIGHT_SHEEP_ADULT | HighlightProperties::HIGHLIGHT_SHEEP_WITH_HAIR);
    wool->SetWoolSize(WoolSizeController::WoolSize::kSizeNone, false);
    EXPECT_EQ(sheep.GetHighlightMask(), HighlightProperties::HIGHLIGHT_SHEEP_ADULT);
    EXPECT_EQ(NewLamb().GetHighlightMask(), HighlightProperties::HIGHLIGHT_SHEEP_BABY);
}

// ---- the files with the clips' lengths

class AnimationLoaderTest : public AssetsTest, public testing::WithParamInterface<const char*>
{
protected:
    // The lengths are kept as long as the program runs: the next test needs the shipped ones.
    static void TearDownTestSuite()
    {
        // Runs once after the last test of a suite. The engine is started without window and sound
        // just so that Init can read the shipped files again.
        Engine::Start({ .window = false, .sound = false });
        AnimationLoader::Init();
        Engine::Stop();
    }
};

TEST_F(AnimationLoaderTest, EveryElementAfterTheMarkIsAClip)
{
    // The mark is AnimationData. Elements inside it, nested ones and those after its end count,
    // while early stands before it. The second file has no mark, so nothing in it is a clip.
    Write("Resources/AnimationSystem/a.xml", "<Clips><early Duration='9'/><AnimationData><jump Duration='1.5'><twist Duration='2'/></jump></AnimationData><late Duration='3'/></Clips>");
    Write("Resources/AnimationSystem/b.xml", "<Notes><other Duration='4'/></Notes>");
    AnimationLoader::Init();
    struct
    {
        const char* clip;
        float duration;
    } cases[] = { { "jump", 1.5f }, { "twist", 2 }, { "late", 3 }, { "early", 0.000001f }, { "other", 0.000001f }, { "", 0 } };
    // An unknown clip gets a tiny length instead of 0; only the empty name gives 0.
    for (const auto& [clip, duration] : cases)
        EXPECT_EQ(AnimationLoader::GetAnimationDuration(clip), duration) << clip;
}

TEST_P(AnimationLoaderTest, AMistakeInTheFilesIsNotPassedOver)
{
    // This file is correct by itself, so the error has to come from the second one or from the two
    // together.
    Write("Resources/AnimationSystem/a.xml", "<Clips><AnimationData/><jump Duration='1'/></Clips>");
    Write("Resources/AnimationSystem/b.xml", std::string("<Clips><AnimationData/>") + GetParam() + "</Clips>");
    EXPECT_THROW(AnimationLoader::Init(), XmlError);
}
// In order: a clip that the first file already has, one without a length, one whose length is no
// number, and a tag that is never closed.
INSTANTIATE_TEST_SUITE_P(Mistakes, AnimationLoaderTest, testing::Values("<jump Duration='2'/>", "<run/>", "<run Duration='long'/>", "<run Duration='1'"));
