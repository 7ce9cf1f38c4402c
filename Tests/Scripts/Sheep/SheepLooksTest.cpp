// Wool, colours, hats and eyes.

#include "Engine/Assets/Assets.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Animation/CustomColor.h"
#include "Scripts/Sheep/Hats.h"
#include "Scripts/Sheep/SheepParts/SheepPartHead.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Sheep/WoolSpriteProvider.h"
#include "Tests/Scripts/Sheep/ShippedSheep.h"

#include <set>

using Hat = HatSpriteProvider::Hat;
using HatType = AnimatedSprite::HatType;
using WoolSize = WoolSizeController::WoolSize;

// Checks which sprites and colours a shipped sheep or lamb shows once its wool, dye, hat, gender
// or state is changed. Shown() is the main probe: it turns a list of part names into the names of
// the sprites that are drawn, so one string comparison covers what must show and what must be
// hidden. The tests take fresh animals from the fixture, call their controllers directly and step
// the engine where a clip has to advance. The last ones go through the hats, the wool sizes and a
// list of part classes, so that a gap in the shipped bundles is found.
class SheepLooksTest : public ShippedSheep
{
protected:
    // The pictures that show, of the named parts.
    static std::string Shown(const Component& sheep, const std::vector<const char*>& parts)
    {
        std::string shown;
        // The result follows the order of 'parts', not that of the scene, so an expected string
        // has to list its pictures in the same order.
        for (const char* part : parts)
        {
            const SceneObject* object = sheep.object()->FindNamed(part);
            const SpriteRenderer* renderer = object ? object->Get<SpriteRenderer>() : nullptr;
            // A part that isn't found, is switched off or has no sprite adds nothing. A misspelt
            // part name therefore looks just like a hidden part. The space after each name is why
            // the expected strings end in one.
            if (renderer && renderer->isActiveAndEnabled() && renderer->sprite())
                shown += renderer->sprite()->name() + " ";
        }
        return shown;
    }
};

TEST_F(SheepLooksTest, WoolGrowsFromShornToABall)
{
    WoolSizeController& wool = *NewSheep().Get<WoolSizeController>();
    // Just one pair of front and back wool may show per size. With kSizeBig, for example, front_4
    // and back_4 are drawn, and a leftover front_2 would put an extra name into the string.
    struct
    {
        WoolSize size;
        const char* shown;
    } cases[] = {
        { WoolSize::kSizeNone, "wool_stand_0 neck thigh wool_front_0 wool_back_0 " },
        { WoolSize::kSizeSmall, "wool_stand_2 thigh wool_front_2 wool_back_2 " },
        { WoolSize::kSizeBig, "wool_stand_4 wool_front_4 wool_back_4 " },
        { WoolSize::kSizeMaximum, "wool_stand_5 wool_puff_1 wool_front_5 wool_back_5 " },
    };
    for (const auto& [size, shown] : cases)
    {
        wool.SetWoolSize(size, false);
        EXPECT_EQ(Shown(wool, { "wool_main", "body_shorn", "neck", "thigh_left_back", "wool_1", "front_0", "back_0", "front_2", "back_2", "front_4", "back_4", "front_5", "back_5" }), shown);
    }
    // This needs the maximum to be the last case above: there is no larger size to grow to, so no
    // clip is played, the duration is 0 and the size stays.
    EXPECT_EQ(wool.IncreaseWoolsize(), 0);
    EXPECT_EQ(wool.GetWoolSize(), WoolSize::kSizeMaximum);
}

TEST_F(SheepLooksTest, WoolChangesInTheMiddleOfTheClip)
{
    WoolSizeController& wool = *NewSheep().Get<WoolSizeController>();
    Steps(1);
    // The size doesn't change with the call. It returns the length of the clip that was started,
    // and the new size is set while that clip runs.
    const float duration = wool.IncreaseWoolsize();
    EXPECT_EQ(duration, Animations::FullBodySize.GetDuration(0));
    // Ten steps of 0.053 reach 53% of the clip, where the old size must still be there. The
    // eleventh reaches 58.3%, and by then it must have changed. The moment of change may move only
    // within that gap.
    Steps(10, duration * 0.053f);
    EXPECT_EQ(wool.GetWoolSize(), WoolSize::kSizeMinimum);
    Steps(1, duration * 0.053f);
    EXPECT_EQ(wool.GetWoolSize(), WoolSize::kSizeSmall);
}

TEST_F(SheepLooksTest, HelmetsCoverTheEars)
{
    // Hats and helmets have parts of their own, and both kinds are listed, so a picture left
    // behind in the other kind would be noticed.
    const std::vector<const char*> parts = { "ear_front", "ear_back", "hat_front", "hat_back", "helmet_front", "helmet_back" };
    struct
    {
        bool isBaby;
        Hat hat;
        HatType type;
        const char* shown;
    } cases[] = {
        { false, Hat::kHatNone, HatType::kNone, "ear ear " },
        { false, Hat::kHatPirate, HatType::kHat, "ear ear hat_pirate_front hat_pirate_back " },
        { false, Hat::kHatFootball, HatType::kHelmet, "hat_football_front hat_football_back " },
        { true, Hat::kHatPirate, HatType::kHat, "lamb_ear lamb_ear hat_pirate_front hat_pirate_back " },
        { true, Hat::kHatFootball, HatType::kHelmet, "hat_football_front hat_football_back " },
        { true, Hat::kHatNone, HatType::kHat, "lamb_ear lamb_ear " },
    };
    for (const auto& [isBaby, hat, type, shown] : cases)
    {
        // The two calls return unrelated reference types. Casting one to the base gives the
        // conditional a common type.
        BaseAnimationController& sheep = isBaby ? static_cast<BaseAnimationController&>(NewLamb()) : NewSheep();
        // Each animal wears a helmet first, so the second call also has to undo one: the viking
        // pictures must go, and the ears must come back unless the new hat is a helmet too.
        sheep.SetHatSprite(Hat::kHatViking, HatType::kHelmet);
        sheep.SetHatSprite(hat, type);
        EXPECT_EQ(Shown(sheep, parts), shown);
    }
}

TEST_F(SheepLooksTest, HatsTurnWithTheHead)
{
    SheepAnimationController& sheep = NewSheep();
    BabyAnimationController& lamb = NewLamb();
    for (BaseAnimationController* one : { static_cast<BaseAnimationController*>(&sheep), static_cast<BaseAnimationController*>(&lamb) })
    {
        one->SetHatSprite(Hat::kHatBasecap, HatType::kHat);
        one->PlayAnimation(Animations::FullSelectedTouch);
    }
    // Neither may look into the camera yet: the call only starts the clip, and the heads turn
    // within the next 0.3 seconds.
    EXPECT_FALSE(sheep.IsLookingIntoCamera() || lamb.IsLookingIntoCamera());
    Steps(3);
    EXPECT_TRUE(sheep.IsLookingIntoCamera() && lamb.IsLookingIntoCamera());
    // The adult keeps its hat part and gets another sprite in it. The lamb has two separate groups
    // of hats, and turning the head switches one off and the other on.
    EXPECT_EQ(Shown(sheep, { "hat_front" }), "hat_basecap_camera ");
    EXPECT_FALSE(lamb.object()->FindNamed("hats")->active());
    EXPECT_TRUE(lamb.object()->FindNamed("hats_camera")->active());
}

TEST_F(SheepLooksTest, WoolIsDyedAndFaded)
{
    SheepAnimationController& sheep = NewSheep();
    const SpriteRenderer* wool = sheep.object()->FindNamed("wool_main")->Get<SpriteRenderer>();
    const Color black = CustomColor::GetColor(SheepColor::kBlack);
    sheep.SetSheepColor(SheepColor::kBlack, true);
    EXPECT_EQ(wool->color(), black);
    // The third argument is the way from the first colour to the second, and it is clamped: 1.5
    // gives plain pink and -1 plain black, not a colour beyond either end.
    sheep.FadeSheepColor(SheepColor::kBlack, SheepColor::kPink, 1.5f, false);
    EXPECT_EQ(wool->color(), CustomColor::GetColor(SheepColor::kPink));
    sheep.FadeSheepColor(SheepColor::kBlack, SheepColor::kPink, -1, false);
    EXPECT_EQ(wool->color(), black);
    EXPECT_EQ(sheep.GetWoolColorType(), SheepColor::kBlack);
    // Dye belongs to the wool. The face has to keep its neutral white tint.
    EXPECT_EQ(sheep.object()->FindNamed("face")->Get<SpriteRenderer>()->color(), Color::white());
}

TEST_F(SheepLooksTest, EyesFollowTheGender)
{
    SheepAnimationController& sheep = NewSheep();
    Steps(1);
    // The same sheep changes from female to male without a frame in between, so setGender() itself
    // must show one pair of eyes and hide the other.
    for (const auto& [gender, shown] : { std::pair(FlockSheep::SheepGender::Female, "eyes_female_open "), std::pair(FlockSheep::SheepGender::Male, "eyes_male_open ") })
    {
        sheep.Get<FlockSheep>()->setGender(gender);
        EXPECT_EQ(Shown(sheep, { "eyes_female", "eyes_male" }), shown);
    }
}

TEST_F(SheepLooksTest, ARollingSheepKeepsItsFaceColourAndHat)
{
    SheepAnimationController& sheep = NewSheep();
    // All looks are set before the roll begins. The ball is an object of its own with its own
    // eyes, ears, hat and body, so the state has to carry each of them over.
    sheep.Get<FlockSheep>()->setGender(FlockSheep::SheepGender::Female);
    sheep.Get<WoolSizeController>()->SetWoolSize(WoolSize::kSizeNone, false);
    sheep.SetSheepColor(SheepColor::kPink, true);
    sheep.SetHatSprite(Hat::kHatFootball, HatType::kHelmet);
    sheep.Get<SheepStateMachine>()->Force<StateRoll>();

    const SceneObject* ball = sheep.object()->FindNamed("ball");
    // Without the ball the lines below would follow a null pointer, so the test has to stop here.
    ASSERT_TRUE(ball);
    EXPECT_TRUE(ball->FindNamed("eyes_female")->activeInTree());
    EXPECT_FALSE(ball->FindNamed("eyes_male")->activeInTree());
    // The helmet hides the ears on the ball as it does on the standing sheep.
    EXPECT_FALSE(ball->FindNamed("ears")->activeInTree());
    // Shown() searches below the object of the component it is given. Passing the ball's transform
    // keeps the hat of the standing sheep out of the result.
    EXPECT_EQ(Shown(*ball->transform(), { "hat" }), "hat_football_camera ");
    EXPECT_EQ(ball->FindNamed("body")->Get<SpriteRenderer>()->color(), CustomColor::GetColor(SheepColor::kPink));
}

// Reads the text of the drawing behind a sprite. A file that can't be read fails the running test
// under the sprite's name but doesn't stop it.
static std::string DrawingOf(const Sprite& sprite)
{
    std::string drawing;
    EXPECT_TRUE(Files::ReadText(Assets::BundleFolder() + "Linux/spritesheets/sheep/" + sprite.name() + ".svg", drawing)) << sprite.name();
    return drawing;
}

TEST_F(SheepLooksTest, EveryHatAndEverySizeOfWoolHasPictures)
{
    const HatSpriteProvider& hats = *GlobalGameObjects::HatSpriteProvider();
    for (const Hat hat : MembersOf<Hat>())
    {
        // No hat means no pictures to look up.
        if (hat == Hat::kHatNone)
            continue;
        // Adults and lambs have separate sets, and both need the views kDown and kFront.
        // contains() has to come first, because at() throws when the key is missing.
        for (const HatSpriteProvider::HatSprites* views : { &hats.GetHatSprites(hat).front, &hats.GetBabyHatSprites(hat).front })
            for (const auto view : { HatSpriteAnimationData::HatOrientation::kDown, HatSpriteAnimationData::HatOrientation::kFront })
                EXPECT_TRUE(views->contains(view) && views->at(view)) << NameOf(hat);
        // Compares the contents of the files, not the sprite names: insert() answers false in
        // 'second' when the same drawing is already there under another name. A hat whose views
        // look alike wouldn't seem to turn. The view kUp is exempt.
        std::set<std::string> drawings;
        for (const auto& [view, sprite] : hats.GetHatSprites(hat).front)
            if (view != HatSpriteAnimationData::HatOrientation::kUp)
                EXPECT_TRUE(drawings.insert(DrawingOf(*sprite)).second) << NameOf(hat) << " doesn't turn to the player";
    }
    const WoolSpriteProvider& wool = *GlobalGameObjects::WoolSpriteProvider();
    // Each size needs three pictures: standing, rolling and sleeping.
    for (const WoolSize size : MembersOf<WoolSize>())
        EXPECT_TRUE(wool.GetSpriteForWoolSize(size) && wool.GetRollSpriteForWoolSize(size) && wool.GetSleepingSpriteForWoolSize(size)) << NameOf(size);
}

template <class... Parts> static void ExpectOneOfEach(const Component& sheep)
{
    // A parameter pack can't be looped over, so it is expanded into an array with one name and
    // result per class. The loop can then say which class failed and on which animal.
    const std::pair<std::string, bool> parts[] = { { ClassInfo::Of<Parts>().name(), sheep.object()->Only<Parts>() != nullptr }... };
    for (const auto& [name, isThereOnce] : parts)
        EXPECT_TRUE(isThereOnce) << name << " of " << sheep.name();
}

TEST_F(SheepLooksTest, EveryPartIsThereOnce)
{
    for (const Component* sheep : { static_cast<const Component*>(&NewSheep()), static_cast<const Component*>(&NewLamb()) })
        ExpectOneOfEach<SheepPartBody, SheepPartHead, SheepPartEarLeft, SheepPartEarRight, SheepPartLegLeftBack, SheepPartLegLeftFront, SheepPartLegRightBack,
            SheepPartLegRightFront, SheepPartTail, SheepPartTailCollider, SheepPartTailSource, SheepPartPoisonFX>(*sheep);
    // These three are asked of the adult alone.
    ExpectOneOfEach<SheepPartEyesFemale, SheepPartEyesMale, SheepPartWoolOverlay>(NewSheep());
}
