// The light in which things stand: below clouds, beside fires, by day and by night; and what the player paints.
#include "Tests/Scripts/World/PastureTest.h"

#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/SphereCollider.h"
#include "Scripts/Animation/CustomColor.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/World/ActivateByDaytime.h"
#include "Scripts/World/ColorZones/ColorTarget.h"
#include "Scripts/World/ColorZones/ColorizableObject.h"
#include "Scripts/World/ColorZones/ColorizeManager.h"
#include "Scripts/World/ColorZones/LightZone.h"
#include "Scripts/World/ColorZones/ShadowZone.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ScaleByDaytime.h"

namespace
{
// A thing that takes shade and light like others but merely adds up the heat it gets. Tests set
// the sum back to 0 to see whether more arrives from then on.
class Thermometer : public ColorizableObject
{
public:
    float warmth = 0;
    void UpdateHeat(float change) override { warmth += change; }
};

// Starts at noon, when clouds darken fully. Tests put zones and things into the scene, let some
// steps pass so that they find each other, and read the result from the colour of the renderer.
class Light : public PastureTest
{
protected:
    Light()
    {
        day = Put<DayController>("Day", {});
        SetTime(0.5f);
    }

    void SetTime(float time)
    {
        day->setTimeValue(time);
        // A step of no length lets everything react to the new time without the clock moving on.
        Steps(1, 0);
    }

    // Its picture has a colour of its own.
    static Thermometer* PutThing(Vector3 position, Color color = Color::white())
    {
        SceneObject* thing = SceneObject::Create("Thing");
        thing->transform()->setPosition(position);
        // The colour is there before the Thermometer is, and has to come back once shade and light
        // are gone.
        thing->Add<SpriteRenderer>()->setColor(color);
        thing->Add<BoxCollider>()->setSize({ 0.1f, 0.1f, 0.1f });
        return thing->Add<Thermometer>();
    }
    static Color ColorOf(const Thermometer* thing) { return thing->Get<SpriteRenderer>()->color(); }

    template <class Zone> static Zone* PutZone(Vector3 position, float radius)
    {
        SceneObject* object = SceneObject::Create("Zone");
        object->transform()->setPosition(position);
        object->Add<Body>();
        auto* sphere = object->Add<SphereCollider>();
        sphere->setRadius(radius);
        sphere->setTrigger(true);
        // Comes last, when the body and the trigger with its radius are already in place.
        return object->Add<Zone>();
    }

    Ref<DayController> day;
};

TEST_F(Light, CloudsDarkenWhatStandsBelow)
{
    auto* zone = PutZone<ShadowZone>({ 0, 0, 5 }, 2);
    zone->shadowColor = Color::gray();
    // Half way to the edge: 1 - 1.5 / 4 of the shade.
    Thermometer* thing = PutThing({ 1, 0, 5 }, { 1, 0.5f, 0 });
    // This is still within the radius of 2, but too close to the edge for any shade. The numbers
    // fit a falloff of 1 - 1.5 * (distance / radius)²: at 1.8 that is 1 - 1.215, below zero.
    Thermometer* outside = PutThing({ 1.8f, 0, 5 });
    Steps(3);
    // The shade has a strength of 0.625 and gray takes half of that away: 1 - 0.3125 = 0.6875,
    // multiplied with the thing's own 1, 0.5 and 0.
    EXPECT_EQ(ColorOf(thing), Color(0.6875f, 0.34375f, 0));
    EXPECT_EQ(ColorOf(outside), Color::white());

    // Weaker at night.
    SetTime(0);
    // Neither thing nor cloud has moved, so the thing is told to work out its colour again.
    thing->SetRequiresUpdate();
    Steps(1);
    // A fifth of the shade by day: 1 - 0.3125 / 5 = 0.9375.
    EXPECT_EQ(ColorOf(thing), Color(0.9375f, 0.46875f, 0));

    // The cloud drifts on.
    SetTime(0.5f);
    // Five units from the thing now, well beyond the radius, so its own colour returns.
    zone->transform()->setPosition({ -4, 0, 5 });
    Steps(3);
    EXPECT_EQ(ColorOf(thing), Color(1, 0.5f, 0));
}

TEST_F(Light, FiresTakeTheGreyOfTheNightAway)
{
    auto* fire = PutZone<LightZone>({ 0, 0, 5 }, 2);
    fire->lightColor = { 1, 0.5f, 0 };
    fire->heat = 2;
    Thermometer* thing = PutThing({ 1, 0, 5 }, { 0.5f, 0.5f, 0.5f });
    Steps(3);
    const float light = 1 - 1.5f / 4;
    // A tenth of the light's colour is added before the thing's own 0.5 is applied: red becomes (1
    // + 0.0625) / 2 = 0.53125. Alpha drops to 0.375, the part the light leaves over.
    EXPECT_EQ(ColorOf(thing), Color((1 + 0.1f * light) / 2, (1 + 0.05f * light) / 2, 0.5f, 1 - light));
    EXPECT_GT(thing->warmth, 0);

    // It goes out: still warm, but dark. Whoever doesn't want its light never gets any.
    fire->SetEnabled(false);
    thing->warmth = 0;
    Steps(2);
    EXPECT_EQ(ColorOf(thing), Color::gray());
    EXPECT_GT(thing->warmth, 0);
    Thermometer* dark = PutThing({ 0.5f, 0, 5 });
    // Set before the first step, so that no light arrives in between. It keeps the heat out as
    // well.
    dark->receiveLight = false;
    fire->SetEnabled(true);
    Steps(2);
    EXPECT_EQ(ColorOf(dark), Color::white());
    EXPECT_EQ(dark->warmth, 0);

    // The thing is still within reach when the fire vanishes, so the light must be taken back
    // without anybody moving away.
    Destroy(fire->object());
    Steps(2);
    EXPECT_EQ(ColorOf(thing), Color::gray());
}

TEST_F(Light, ShadesOfSeveralCloudsDontAddUp)
{
    for (const float x : { -1.f, 1.f })
        PutZone<ShadowZone>({ x, 0, 5 }, 2)->shadowColor = Color::gray();
    Thermometer* thing = PutThing({ 0, 0, 5 });
    Steps(3);
    // The thing is 1 away from both clouds. One alone gives 0.6875; adding both up would give 1 -
    // 2 * 0.3125 = 0.375.
    EXPECT_EQ(ColorOf(thing), Color(0.6875f, 0.6875f, 0.6875f));
    // Forgets the shade at once, although both clouds are still there.
    thing->OnDeactivated();
    EXPECT_EQ(ColorOf(thing), Color::white());
}

TEST_F(Light, GrassHasTheColourOfTheEnvironment)
{
    auto* manager = Put<ColorizeManager>("Colours", {});
    SetField(manager, "grassNames", std::vector<std::string>{ "grass" });
    auto* environments = Put<EnvironmentsManager>("Environments", {});
    // Written into the manager's own data, so later changes reach the things as well.
    environments->GetCurrentEnvironmentData().grassColor = { 1, 1, 0 };

    Thermometer* things[] = { PutThing({}), PutThing({}) };
    for (Thermometer* thing : things)
    {
        // The name of the picture decides what counts as grass; the tree is there to show that
        // other things keep their colour.
        thing->Get<SpriteRenderer>()->setSprite(new Sprite(thing == things[0] ? "grass" : "tree", nullptr, { 0, 0, 1, 1 }, {}));
        thing->UpdateColorTypes(false);
    }
    EXPECT_EQ(ColorOf(things[0]), Color(1, 1, 0));
    EXPECT_EQ(ColorOf(things[1]), Color::white());

    // A picture that comes later may come in the shade.
    Thermometer* late = PutThing({});
    // The manager's object merely serves as the source of the shade. A later call with the same
    // source replaces it, and white with strength 0 takes it away.
    late->SetShadow(manager->object(), Color::gray(), 1);
    late->UpdateColor(true);
    late->Get<SpriteRenderer>()->setSprite(things[1]->Get<SpriteRenderer>()->sprite());
    // The renderer is gray from the shade at this moment. If that were taken for the thing's own
    // colour, it would stay gray after the shade is gone.
    late->UpdateColorTypes(false);
    late->SetShadow(manager->object(), Color::white(), 0);
    late->UpdateColor(true);
    EXPECT_EQ(ColorOf(late), Color::white());

    // It changes, also where something was shaded before.
    things[0]->SetShadow(manager->object(), Color::gray(), 1);
    things[0]->UpdateColor(true);
    EXPECT_EQ(ColorOf(things[0]), Color(0.5f, 0.5f, 0));
    environments->GetCurrentEnvironmentData().grassColor = { 0, 1, 1 };
    things[0]->UpdateColorTypes(false);
    things[0]->UpdateColor(true);
    // The new colour replaces the old one beneath the shade: (0, 1, 1) times 0.5, with nothing
    // left of the yellow.
    EXPECT_EQ(ColorOf(things[0]), Color(0, 0.5f, 0.5f));
}

TEST_F(Light, ThingsCanBePainted)
{
    Thermometer* thing = PutThing({});
    auto* target = thing->object()->Add<ColorTarget>();
    SetField(target, "targetRenderer", std::vector<Ref<SpriteRenderer>>{ thing->Get<SpriteRenderer>() });
    target->SetColor(SheepColor::kWhite);

    // The target colour changes at once, while the renderer gets it in the course of the following
    // steps. Until then the thing can't be highlighted.
    target->ChangeColor(NO_ITEM, SheepColor::kBlue);
    EXPECT_EQ(target->GetHighlightMask(), 0);                   // one brush at a time
    EXPECT_EQ(target->targetColor(), SheepColor::kBlue);
    Steps(22);
    EXPECT_NE(target->GetHighlightMask(), 0);
    EXPECT_EQ(ColorOf(thing), CustomColor::GetColor(SheepColor::kBlue));
    thing->SetShadow(target->object(), Color::gray(), 1);       // the paint is the thing's own colour now
    thing->UpdateColor(true);
    EXPECT_EQ(ColorOf(thing), CustomColor::GetColor(SheepColor::kBlue) * Color::gray());

    target->Reset();
    EXPECT_EQ(target->targetColor(), SheepColor::kBlack);       // as the template has it
}

TEST_F(Light, LampsGoOnInTheEveningAndOutAgain)
{
    // On between 0.7 and 0.75, out between 0.9 and 0.1.
    using Span = ActivateByDaytime::TimeSpan;
    // The second span runs across midnight, from 0.9 to 0.1. Beginning and end may also be the
    // same, as in 'once'.
    const std::vector<Span> times = { { 0.7f, 0.75f, true }, { 0.9f, 0.1f, false } }, once = { { 0.4f, 0.4f, false } };
    // The first lies within the span for going out, the other two between spans, where the last
    // switch before them counts: out at 0.5, on at 0.8.
    struct { float now; bool lit; } cases[] = { { 0.05f, false }, { 0.5f, false }, { 0.8f, true } };
    for (const auto& c : cases)
    {
        // The time is set before the switches exist, so their first state has to come from the
        // time itself and not from a change they have seen.
        SetTime(c.now);
        SceneObject* lamp = SceneObject::Create("Lamp");
        auto* switches = Put<ActivateByDaytime>("Switches", {});
        // The neighbours must not disturb the lamp: one has other times, one has the lamp but no
        // times, and one has times but nothing to switch.
        SetField(switches, "elements", std::vector<ActivateByDaytime::Activatable>{ { once, { SceneObject::Create("Sign") } }, { times, { lamp } }, { {}, { lamp } }, { times, {} } });
        Steps(1, 0);
        EXPECT_EQ(lamp->active(), c.lit) << c.now;

        for (int minute = 1; minute <= 300; ++minute)
        {
            // Three days in steps of 0.01. Repeat wraps around at midnight: 0.8 + 0.25 becomes
            // 0.05.
            const float time = Repeat(c.now + static_cast<float>(minute) / 100, 1);
            SetTime(time);
            // Within a span either state is fine, so those times are left out, with 0.01 to spare.
            if (time > 0.11f && time < 0.69f)
                EXPECT_FALSE(lamp->active()) << c.now << " " << time;
            else if (time > 0.76f && time < 0.89f)
                EXPECT_TRUE(lamp->active()) << c.now << " " << time;
        }
        DestroyNow(switches->object());
    }
}

TEST_F(Light, ANightThatPassesInSecondsCountsAsADay)
{
    // Has to be there before the sun rises, or nobody counts the day.
    const auto* statistics = Put<StatisticsManager>("Statistics", {});
    SetTime(0.95f);
    EXPECT_EQ(DayController::dayTimeValue(), 0);
    day->LetSunRise();
    // Six seconds, in which the clock passes midnight and reaches full day.
    Steps(60, 0.1);
    EXPECT_EQ(DayController::dayTimeValue(), 1);
    // Still at 0.95 if the night hadn't passed; the limit also shows that the clock doesn't race
    // on through the day.
    EXPECT_LT(day->timeValue(), 0.35f);
    EXPECT_EQ(statistics->GetStatisticsTokenValue(StatisticsManager::StatisticsTokenIdentifier::GameDays), "1");
}

TEST_F(Light, AllThatSwitchAtTheSameTimeDo)
{
    using Activatable = ActivateByDaytime::Activatable;
    SceneObject* stars[3];
    std::vector<Activatable> elements;
    // A reference to the pointer, so that the array itself is filled.
    for (SceneObject*& star : stars)
    {
        star = SceneObject::Create("Star");
        elements.push_back({ { { 0.2f, 0.2f, false }, { 0.8f, 0.9f, true } }, { star } });
    }
    SetField(Put<ActivateByDaytime>("Switches", {}), "elements", elements);
    // Large jumps on purpose: a single change of time may pass a whole span or midnight, and all
    // three stars have to follow it together.
    for (const float time : { 0.5f, 0.95f, 0.1f, 0.25f, 0.5f, 0.95f, 0.25f })
    {
        SetTime(time);
        // None of the times lies between 0.8 and 0.9, where the stars may be either on or off.
        for (const SceneObject* star : stars)
            EXPECT_EQ(star->active(), time > 0.9f || time < 0.2f) << time;
    }
}

TEST_F(Light, LampsShineWiderByNight)
{
    SceneObject* glow = SceneObject::Create("Glow");
    auto* scaling = Put<ScaleByDaytime>("Lamp", {});
    SetField(scaling, "scaleNight", Vector3(3, 2, 1));
    SetField(scaling, "transforms", std::vector<Ref<Transform>>{ glow->transform() });
    // Back to noon at the end, so a scale that builds up instead of being set anew is noticed.
    for (const float time : { 0.5f, 0.f, 0.5f })
    {
        SetTime(time);
        Steps(1, 0);
        // A day value of 0 gives the full night scale of (3, 2, 1), and 1 or more gives the plain
        // size.
        EXPECT_EQ(glow->transform()->localScale(), Lerp(Vector3(3, 2, 1), Vector3::one(), Clamp01(DayController::dayTimeValue()))) << time;
    }
}
}
