// Sheep become others: shorn, dyed, turned into a ram or a ewe, grown up.
#include "Tests/Play/LivingPasture.h"

#include "Engine/Animation/Animator.h"
#include "Scripts/Animation/CustomColor.h"
#include "Scripts/Animation/SheepAnimationController.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Hats.h"
#include "Scripts/Sheep/ItemEffectController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateChangeColor.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateFlashed.h"
#include "Scripts/Sheep/States/StateGrowUpAdult.h"
#include "Scripts/Sheep/States/StateGrowUpBaby.h"
#include "Scripts/Sheep/States/StateIdle.h"
#include "Scripts/Sheep/States/StateSexChange.h"
#include "Scripts/Sheep/States/StateShearWool.h"

using AbortType = ISheepState::AbortType;
using Type = ObjectPool::ObjectType;
using WoolSize = WoolSizeController::WoolSize;

namespace
{
// The tests push a sheep into a state, by force or through its plan, let game time run through the
// player, and then read the outcome from the sheep's components and the object pool. They look at
// results, not at the inside of the states.
class TransformationsTest : public LivingPastureTest
{
protected:
    static int CountOf(Type type) { return ObjectPool::GetInstance().GetObjectCount(type); }
    static SheepColor ColorOf(const FlockSheep& sheep) { return sheep.Get<BaseAnimationController>()->GetWoolColorType(); }
};
}

TEST_F(TransformationsTest, ScissorsTakeTheWoolInTwoCutsAndNeverLeaveSome)
{
    FlockSheep& sheep = NewSheep();
    auto* wool = sheep.Get<WoolSizeController>();
    wool->SetWoolSize(WoolSize::kSizeMaximum, false);
    StateOf(sheep).Force<StateShearWool>();
    // Ends at the first change of size, so the check below sees what the first cut alone has left.
    // A fixed wait might run on into the second cut.
    ASSERT_TRUE(player.WaitUntil([&] { return wool->GetWoolSize() != WoolSize::kSizeMaximum; }, 3));
    EXPECT_EQ(wool->GetWoolSize(), WoolSize::kSizeSmall);
    EXPECT_EQ(CountOf(Type::kDefaultResourceWool), 3);
    ASSERT_TRUE(player.WaitUntil([&] { return !StateOf(sheep).Is<StateShearWool>(); }, 3));
    EXPECT_EQ(wool->GetWoolSize(), WoolSize::kSizeNone);

    wool->SetWoolSize(WoolSize::kSizeBig, false);
    player.Wait(10);
    // Counted after the wait, because wool of the first shearing may have been taken away
    // meanwhile. Only the difference of 4 matters below.
    const int before = CountOf(Type::kDefaultResourceWool);
    StateOf(sheep).Force<StateShearWool>();
    player.Wait(0.2f);
    StateOf(sheep).Force<StateIdle>();                          // the player takes the sheep away
    // No time passes since StateIdle was forced, so leaving the shearing state must itself take
    // off the rest of the wool and drop it.
    EXPECT_EQ(wool->GetWoolSize(), WoolSize::kSizeNone);
    EXPECT_EQ(CountOf(Type::kDefaultResourceWool), before + 4);
}

TEST_F(TransformationsTest, ABrushDyesTheWool)
{
    // Both are created before the first pass, so the lamb already stands on the pasture while the
    // grown sheep is dyed.
    for (FlockSheep* sheep : { &NewSheep(), &NewLamb({ 3, 0, 3 }) })
    {
        const auto paint = [&](SheepColor color) { StateOf(*sheep).Force<StateChangeColor>([&](StateChangeColor& state) { state.targetColor = color; }); };
        paint(SheepColor::kBlack);
        sheep->Get<ItemEffectController>()->PlayItemEffect(sheep->IsBaby() ? "item_brush_baby" : "item_brush_man", { 0, 0, -0.05f },
            CustomColor::GetColor(SheepColor::kBlack), { "fx7_sprite" });
        // With the brush playing, the state lasts longer than three seconds and is over after
        // four. Without it, further down, two are enough.
        player.Wait(3);
        EXPECT_TRUE(StateOf(*sheep).Is<StateChangeColor>());
        EXPECT_TRUE(sheep->InChildren<Animator>()->Current().Is(sheep->IsBaby() ? "babyanimation_colorize" : "animation_colorize")) << "it tickles";
        player.Wait(1);
        EXPECT_FALSE(StateOf(*sheep).Is<StateChangeColor>());
        EXPECT_EQ(ColorOf(*sheep), SheepColor::kBlack);
        // The instance is still asked for after the effect has ended, so it has to be kept and
        // only switched off.
        EXPECT_FALSE(sheep->Get<ItemEffectController>()->GetEffectInstance()->active());

        paint(SheepColor::kBeige);                              // but nobody holds a brush
        player.Wait(2);
        EXPECT_FALSE(StateOf(*sheep).Is<StateChangeColor>());
        EXPECT_EQ(ColorOf(*sheep), SheepColor::kBeige);
    }
}

TEST_F(TransformationsTest, ABeamMakesARamAEwe)
{
    FlockSheep& sheep = NewSheep();
    sheep.setGender(FlockSheep::SheepGender::Male);
    StateOf(sheep).Force<StateSexChange>();
    player.Frames(5);
    const Vector2 finger = player.PlaceOf(sheep.object());
    player.Tap(finger);                                         // nobody takes it out of the beam
    player.Drag(finger, finger + Vector2(100, 0), 0.1f);
    player.Wait(1.5f);
    EXPECT_GT(sheep.transform()->position().y, 3);
    // Even kAbortForced is refused here, while the next test gets StateFlashed in by calling Force
    // on the state machine.
    EXPECT_FALSE(StateOf(sheep).GetCurrentState()->CanBeAborted(AbortType::kAbortForced));
    ASSERT_TRUE(player.WaitUntil([&] { return StateOf(sheep).Is<StateFalling>(); }, 3));
    EXPECT_EQ(sheep.gender(), FlockSheep::SheepGender::Female);
    EXPECT_NE(sheep.Name().find("FEMALE"), std::string::npos);

    player.Wait(5);
    EXPECT_LT(sheep.Get<SheepMover>()->groundDistance(), 0.1f);
    EXPECT_EQ(CountOf(Type::kPropResurrection), 0);
}

TEST_F(TransformationsTest, LightningInTheBeamDoesNotWasteIt)
{
    FlockSheep& sheep = NewSheep();
    sheep.setGender(FlockSheep::SheepGender::Female);
    StateOf(sheep).Force<StateSexChange>();
    player.Wait(1);
    StateOf(sheep).Force<StateFlashed>();
    // Checked right after the flash, without any waiting: the interrupted beam has to finish its
    // change on the way out.
    EXPECT_EQ(sheep.gender(), FlockSheep::SheepGender::Male);
    // It looks for FEMALE because that word contains MALE, so a search for MALE would match both
    // names.
    EXPECT_EQ(sheep.Name().find("FEMALE"), std::string::npos);
    player.Wait(8);
    // Asked again after the fall, since a second change would make her female once more.
    EXPECT_EQ(sheep.gender(), FlockSheep::SheepGender::Male);
    EXPECT_LT(sheep.Get<SheepMover>()->groundDistance(), 0.1f);
}

TEST_F(TransformationsTest, ClosingTheGameDuringTheBeamDoesNotWasteIt)
{
    FlockSheep& sheep = NewSheep();
    sheep.setGender(FlockSheep::SheepGender::Male);
    StateOf(sheep).Force<StateSexChange>();
    player.Wait(1);
    // The restart builds the flock anew, so the old reference isn't used after it and the sheep is
    // looked up again.
    player.Restart();
    ASSERT_TRUE(player.StartPlaying());
    ASSERT_EQ(Flock().size(), 1u);
    EXPECT_EQ(Flock()[0]->gender(), FlockSheep::SheepGender::Female);
    EXPECT_NE(Flock()[0]->Name().find("FEMALE"), std::string::npos);
}

TEST_F(TransformationsTest, AGrownLambIsStillTheSameSheep)
{
    FlockSheep& lamb = NewLamb();
    auto* look = lamb.Get<BaseAnimationController>();
    look->SetSheepColor(SheepColor::kBeige, true);
    look->SetHatSprite(HatSpriteProvider::Hat::kHatBeret, AnimatedSprite::HatType::kHat);
    lamb.Get<SheepMover>()->TurnAround(true, true);
    lamb.food.setValue(-30);
    lamb.mood = 40;
    lamb.statisticsLifeTime = 500;
    const std::string name = lamb.Name();
    const float x = lamb.transform()->position().x;
    MindOf(lamb).StartNewPlanWithState(ClassInfo::Of<StateGrowUpBaby>());
    // Growing up replaces the lamb by another object, so the flock is watched instead of the lamb,
    // and may be empty in between.
    ASSERT_TRUE(player.WaitUntil([] { return !Flock().empty() && !Flock()[0]->IsBaby(); }, 4));

    ASSERT_EQ(Flock().size(), 1u);
    const FlockSheep& sheep = *Flock()[0];
    EXPECT_TRUE(StateOf(sheep).Is<StateGrowUpAdult>());
    EXPECT_EQ(sheep.Name(), name);
    EXPECT_EQ(sheep.gender(), lamb.gender());
    // Needs, mood and age go on changing while it grows, hence the margins: food may end between
    // -33 and -27.
    EXPECT_NEAR(sheep.food.value(), -30, 3);
    EXPECT_NEAR(sheep.mood, 40, 5);
    EXPECT_NEAR(sheep.statisticsLifeTime, 500, 5);
    EXPECT_EQ(ColorOf(sheep), SheepColor::kBeige);
    EXPECT_EQ(sheep.Get<BaseAnimationController>()->GetHatSprite(), HatSpriteProvider::Hat::kHatBeret);
    EXPECT_TRUE(sheep.Get<SheepMover>()->IsFlipped());
    // The grown sheep stands 0.1 further left than the lamb did: from x = 2 it comes to between
    // 1.88 and 1.92.
    EXPECT_NEAR(sheep.transform()->position().x, x - 0.1f, 0.02f);
    EXPECT_EQ(CountOf(Type::kSheepBaby), 0);
}
