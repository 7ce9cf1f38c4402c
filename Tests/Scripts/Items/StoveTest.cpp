// The stove's fire, from the first flame to the last.

#include "Engine/Core/ClassData.h"
#include "Scripts/Items/FireController.h"
#include "Scripts/Items/StoveDecayHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/World/ColorZones/LightZone.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LightMeshGenerator.h"
#include "Tests/Scripts/Items/ThingsTest.h"

using Stage = StoveDecayHandler::Stage;

// Follows one stove through its stages and compares heat, light and wear with what belongs to the
// stage. A test either waits for the fire to burn down or loads a saved state close to the moment
// it is about. Stage, time left and wear are loaded together, because the same stage can mean
// different things with different wear.
class StoveTest : public ThingsTest
{
protected:
    static void Wait(float seconds) { Steps(static_cast<int>(seconds * 10), 0.1); }
    // Looks once a second and stops at the stage it was told, or gives up after atMost seconds. It
    // returns at once if the stove is already there.
    static bool WaitFor(const StoveDecayHandler& stove, Stage stage, int atMost = 95)
    {
        for (int i = 0; i < atMost && stove.currentStage() != stage; ++i)
            Wait(1);
        return stove.currentStage() == stage;
    }
    static void Load(StoveDecayHandler& stove, const char* stage, const char* secondsLeft, const char* wear)
    {
        const ClassInfo info = ClassInfo::Of<StoveDecayHandler>();
        info.FindSaved("decayValue")->read(stove, wear);
        info.FindSaved("mCurrentStage")->read(stove, stage);
        info.FindSaved("mCurrentStageTimeLeft")->read(stove, secondsLeft);
        // This comes after the three fields are filled, so that it finds the loaded state. The
        // short wait lets light and heat follow.
        stove.OnLoad({ SaveKind::kSaveGameValue });
        Wait(0.2f);
    }
};

TEST_F(StoveTest, TheFireBurnsDownInStagesAndEachCostsTheStoveALittle)
{
    SceneObject* object = New(kPropStove);
    const auto& stove = *object->Get<StoveDecayHandler>();
    const auto* zone = object->InChildren<LightZone>();
    const auto* light = object->InChildren<LightMeshGenerator>();
    // The rows are in the order in which the fire burns down. A sixth of the wear is lost on the
    // way from SMALL to EMBER, and the embers cost nothing more.
    struct { Stage stage; float heat; float light; float wear; } stages[] = {
        { Stage::BIG, FireController::FIRE_HEAT, 5, 1 },
        { Stage::SMALL, FireController::FIRE_HEAT, 4, 1 },
        { Stage::EMBER, 0, 2, 5 / 6.f },
        { Stage::OFF, 0, 0, 5 / 6.f },
    };
    for (const auto& expected : stages)
    {
        ASSERT_TRUE(WaitFor(stove, expected.stage)) << static_cast<int>(expected.stage);
        // The light changes size gradually and needs this time to arrive.
        Wait(1.5f);
        EXPECT_EQ(zone->heat, expected.heat);
        EXPECT_NEAR(light->shadowSize.x, expected.light, 0.01f);
        EXPECT_NEAR(stove.decayValue(), expected.wear, 0.01f);
    }
    Wait(200);
    EXPECT_EQ(stove.currentStage(), Stage::OFF);
}

TEST_F(StoveTest, ALoadedStoveBurnsOnWhereItWas)
{
    SceneObject* object = New(kPropStove);
    auto& stove = *object->Get<StoveDecayHandler>();
    const auto* zone = object->InChildren<LightZone>();
    Load(stove, "SMALL", "20", "0.5");
    EXPECT_EQ(stove.currentStage(), Stage::SMALL);
    EXPECT_EQ(zone->heat, FireController::FIRE_HEAT);
    Wait(15);
    EXPECT_EQ(stove.currentStage(), Stage::SMALL);
    // With the 0.2 seconds spent in loading, 15.2 of the 20 are over before this wait and 21.2
    // after it.
    Wait(6);
    EXPECT_EQ(stove.currentStage(), Stage::EMBER);

    Load(stove, "BROKEN", "-1", "1");                           // it was being rebuilt
    // A broken stage with full wear means that the stove was repaired, so it starts burning.
    EXPECT_TRUE(stove.IsBurning());

    for (const char* cold : { "OFF", "BROKEN" })
    {
        // BROKEN is loaded with no wear left, which makes it different from the case above; OFF
        // gets half.
        Load(stove, cold, "-1", cold[0] == 'B' ? "0" : "0.5");
        EXPECT_EQ(zone->heat, 0) << cold;
        object->setActive(false);                               // the player moves it
        object->setActive(true);
        Wait(0.2f);
        EXPECT_EQ(zone->heat, 0) << cold;
    }
}

TEST_F(StoveTest, TheLastFireBreaksIt)
{
    SceneObject* object = New(kPropStove);
    auto& stove = *object->Get<StoveDecayHandler>();
    // The wear left is just the sixth that a fire costs. When SMALL ends, the stove is used up and
    // goes to BROKEN instead of EMBER.
    Load(stove, "SMALL", "5", "0.1666667");
    Wait(6);
    EXPECT_TRUE(stove.isDecayed());
    EXPECT_EQ(stove.currentStage(), Stage::BROKEN);
    Wait(1);
    EXPECT_TRUE(object->Find("Broken")->active());
    EXPECT_EQ(object->InChildren<LightZone>()->heat, 0);
}
