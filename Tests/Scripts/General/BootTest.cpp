// From the logos to the loading screen, and what the player sees there.

#include "Engine/Core/Date.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/LoadingScreen.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/World/CustomMeshGeneration/ProgressBar.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Tests/Engine/Assets/TestAssets.h"
#include "Tests/Play/Player.h"

#include <set>

// The shipped scenes, without the manager that would load the whole game.
class BootTest : public AssetsTest
{
protected:
    BootTest()
    {
        ScriptedInput::Reset();
        for (const char* shipped : { "Resources", "Fonts", "Scenes" })
            CopyShipped(shipped);
        std::string text;
        Files::ReadText(Files::AssetsFolder() + "Scenes/LoadingScene.json", text);
        // Works line by line, so the scene file must keep each mention of SaveGameManager on a
        // line that can go without breaking the JSON. The result replaces the copied scene and is
        // kept for tests that vary it.
        for (const std::string& line : Text::Split(text, "\n"))
            if (line.find("SaveGameManager") == std::string::npos)
                mLoadingScene += line + "\n";
        Write("Scenes/LoadingScene.json", mLoadingScene);
        BitmapManager::LoadResourceData();
    }
    // PicturesOfTheSeason sets the date, which is static and would otherwise stay for later tests.
    ~BootTest() override { Date::SetNow(Date::Min()); }

    // Rounds to whole frames: 0.4 seconds are 12.8 frames and become 13. A frame of 1/32 second
    // has an exact binary value, so many frames add up without drift.
    static void Wait(float seconds) { Steps(static_cast<int>(seconds * 32 + 0.5f), 1 / 32.0); }
    static bool IsLoading() { return Scenes::Active() == "LoadingScene"; }

    void Open(const std::string& scene)
    {
        Scenes::Load(scene);
        RealTimesystem::Spawn();
        Steps(2, 1 / 32.0);
        screen = Scenes::First<LoadingScreen>();
    }
    // 1 hides the scene behind the overlay, 0 leaves it in full view.
    static float OverlayAlpha() { return Scenes::Named("Overlay")->Get<Renderer>()->material()->color().a; }
    static Vector3 SizeOf(const char* name) { return Scenes::Named(name)->transform()->localScale(); }

    Ref<LoadingScreen> screen;
    std::string mLoadingScene;
};

TEST_F(BootTest, ShowsBothLogosThenLoads)
{
    Open("Boot");
    struct
    {
        // The times count from the opening of the scene. The overlay does the fading, while the
        // logos beneath it are switched at once, which is why their alpha is compared exactly.
        float until, overlay, maker, engine;
    } cases[] = { { 0.4f, 1, 1, 0 }, { 1, 0.5f, 1, 0 }, { 2, 0, 1, 0 }, { 3.5f, 1, 1, 0 }, { 5.4f, 0, 0, 1 } };
    float time = 0;
    for (const auto& c : cases)
    {
        // std::exchange stores the new time and returns the old one, so each round waits for the
        // difference: from 0.4 to 1 that is 0.6 seconds, or 19 frames.
        Wait(c.until - std::exchange(time, c.until));
        EXPECT_NEAR(OverlayAlpha(), c.overlay, 0.15f) << c.until;
        EXPECT_EQ(Scenes::Named("LogoMaker")->Get<SpriteRenderer>()->color().a, c.maker) << c.until;
        EXPECT_EQ(Scenes::Named("LogoEngine")->Get<SpriteRenderer>()->color().a, c.engine) << c.until;
    }
    Wait(0.9f);
    EXPECT_FALSE(IsLoading());
    Wait(0.4f);
    EXPECT_TRUE(IsLoading());
}

TEST_F(BootTest, ATapSkipsTheLogos)
{
    for (const float time : { 0.1f, 3.f })
    {
        Open("Boot");
        Wait(time);
        EXPECT_FALSE(IsLoading());
        // Pressed and lifted without a frame between them, so even the shortest tap has to be
        // noticed.
        ScriptedInput::PressFinger(0, { 10, 10 });
        ScriptedInput::LiftFinger(0);
        Steps(3);
        EXPECT_TRUE(IsLoading()) << time;
    }
}

TEST_F(BootTest, TheLoadingScreenBuildsUpAndGoes)
{
    Open("LoadingScene");
    EXPECT_EQ(OverlayAlpha(), 1);
    Wait(screen->StartFadeIn());
    // The returned length covers the whole build-up. The checks below look at its start, at 1.5
    // seconds and at 2.5 seconds, when the three parts already have their full size.
    EXPECT_EQ(screen->StartAnimation(), 2.75f);
    const auto sizes = [] { return std::vector<Vector3>{ SizeOf("LoadingTextRoot"), SizeOf("HintRoot"), Scenes::First<ProgressBar>()->transform()->localScale() }; };
    EXPECT_EQ(sizes(), std::vector<Vector3>(3));
    Wait(1.5f);
    EXPECT_NEAR(OverlayAlpha(), 0, 0.001f);
    EXPECT_EQ(SizeOf("HintRoot").x, 1);             // only its height grows
    EXPECT_LT(SizeOf("HintRoot").y, 1);
    Wait(1);
    EXPECT_EQ(sizes(), std::vector<Vector3>(3, Vector3::one()));
    screen->SetProgress(1.3f);
    EXPECT_EQ(screen->GetProgress(), 1);

    screen->StartRoutine(screen->FadeOutScreen(1.5f));
    Wait(2.2f);
    EXPECT_EQ(OverlayAlpha(), 1);
    EXPECT_EQ(sizes(), std::vector<Vector3>(3));
    // Removing takes the camera and the renderers along, so nothing of the loading screen can
    // cover the scene that follows.
    screen->Remove();
    Steps(2);
    EXPECT_FALSE(screen);
    EXPECT_TRUE(Camera::All().empty());
    EXPECT_FALSE(Scenes::First<Renderer>());
}

TEST_F(BootTest, HintsChangeNowAndThenWhileItLoads)
{
    Open("LoadingScene");
    screen->StartAnimation();
    Ref<SceneObject> hint = Scenes::Named("HintRoot");
    // A change needs both enough time and a middling progress. After 8 seconds the time is ripe,
    // but 0.1 is too early and 0.95 too late; 0.5 then brings a new hint. The waiting starts
    // afresh with it: 5 seconds are too few, 6.2 are enough, and 0.94 still counts.
    struct
    {
        float wait, progress;
        bool changes;
    } cases[] = { { 7, 0.5f, false }, { 1, 0.1f, false }, { 0, 0.95f, false }, { 0, 0.5f, true }, { 5, 0.5f, false }, { 1.2f, 0.94f, true } };
    for (const auto& c : cases)
    {
        Wait(c.wait);
        screen->SetProgress(c.progress);
        Steps(1, 0.01);
        // A new hint is a new object, so the Ref to the old one turns false. It has to be fetched
        // again for the next round.
        EXPECT_EQ(!hint, c.changes) << &c - cases;
        hint = Scenes::Named("HintRoot");
        EXPECT_EQ(hint->transform()->localScale(), Vector3::one());
    }
    // Time and progress would allow another hint here, but once the screen fades out the old one
    // must stay.
    screen->StartRoutine(screen->FadeOutScreen(20));
    Wait(7);
    screen->SetProgress(0.5f);
    Steps(1);
    EXPECT_TRUE(hint);
}

TEST_F(BootTest, TheHintStaysAsWideAsTheWindow)
{
    // The window's size is shared by the tests, so it is put back at the end.
    const Vector2 before(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
    Open("LoadingScene");
    screen->StartAnimation();
    Wait(2.75f);
    const std::string text = Scenes::Named("HintText")->Get<TextBox>()->text();
    for (const float progress : { 0.05f, 0.5f, 0.97f })
    {
        const float aspect = progress == 0.5f ? 2 : 1.5f;
        Screen::SetSize(static_cast<int>(600 * aspect), 600);
        screen->SetProgress(progress);
        Steps(1);
        // The view is two units high, so the width is twice the aspect: 3 for 900 by 600 and 4 for
        // 1200 by 600.
        EXPECT_NEAR(Scenes::Named("HintRoot")->InChildren<StretchBox>()->width(), 2 * aspect, 0.01f) << progress;
        EXPECT_EQ(Scenes::Named("HintText")->Get<TextBox>()->text(), text);
    }
    Screen::SetSize(static_cast<int>(before.x), static_cast<int>(before.y));
}

TEST_F(BootTest, PicturesOfTheSeason)
{
    struct
    {
        int month;
        const char* winterPicture;                  // where the winter's picture belongs
        bool isWinter;
    } cases[] = {
        { 1, "kWinter", true }, { 12, "kWinter", true }, { 7, "kWinter", false }, { 1, "kPirate", false } };
    for (const auto& c : cases)
    {
        // Moving the winter's picture to "kPirate" shows that January alone does not bring it up.
        // The date is set before the scene opens, as the picture is chosen then.
        Write("Scenes/Season.json", Text::Replace(mLoadingScene, "kWinter", c.winterPicture));
        Date::SetNow(Date(2026, c.month, 10));
        Open("Season");
        EXPECT_GE(Scenes::Named("Lamb")->parent()->Find("Background")->Get<Renderer>()->bounds().size().x, 5.2f) << "fills the widest window";
        EXPECT_EQ(Scenes::Named("Winter(Clone)") || Scenes::Named("WinterNight(Clone)"), c.isWinter) << c.month << c.winterPicture;
    }
}

TEST(LoadingHints, GreetNewPlayers)
{
    for (uint64_t seed = 1; seed <= 5; ++seed)
    {
        Player player({ .scene = "LoadingScene", .seed = seed, .lessons = true });
        // Has to stop the test on failure, because the hint's text is read through this object
        // below.
        ASSERT_TRUE(player.WaitUntil([] { return Scenes::Named("HintText") != nullptr; }));
        std::set<std::string> greetings;
        for (int i = 1; i <= 9; ++i)
            greetings.insert(kzutil::Language::Get(Format("T_FIRST_LOADING_HINT_{0:00}", i)));
        const std::string hint = Scenes::Named("HintText")->Get<TextBox>()->text();
        EXPECT_TRUE(greetings.contains(hint)) << hint;
        // A key that came back untranslated could be in the set as well, so it is ruled out
        // separately.
        EXPECT_FALSE(hint.starts_with("T_"));
    }
}
