// The first lessons, played by somebody who only taps what the game points at.

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Tests/Play/Player.h"

#include <cstdlib>
#include <gtest/gtest.h>

using State = Tutorial::TutorialState;

static bool IsShown(const char* name)
{
    const SceneObject* object = Scenes::Named(name);
    return object && object->activeInTree();
}

TEST(DISABLED_TutorialPictures, Look)
{
    const char* size = std::getenv("SIZE");
    int width = 1280, height = 720;
    if (size)
        sscanf(size, "%dx%d", &width, &height);
    const std::string out = std::string("/tmp/tutorial/") + (size ? size : "") + (std::getenv("LANG") ? std::getenv("LANG") : "");
    Player player({ .width = width, .height = height, .window = true, .lessons = true });
    ASSERT_TRUE(player.StartPlaying());
    int number = 0;
    const auto picture = [&](const char* what) { player.SavePicture(out + "_" + std::to_string(number++) + "_" + what + ".png"); };
    EXPECT_TRUE(player.WaitUntil([] { return IsShown("TutorialHighlight"); }));
    player.Wait(1);
    picture("arrow");
    player.Tap(Scenes::Named("Arrow"));
    for (int i = 0; i < 3; ++i)
    {
        EXPECT_TRUE(player.WaitUntil([] { return IsShown("Popup_Speechbubble"); }, 10)) << i;
        player.Wait(1);
        picture("bubble");
        player.Tap(Scenes::Named("StretchBox"));
        player.Wait(0.6f);
    }
    EXPECT_TRUE(player.WaitUntil([] { return IsShown("Popup_TutorialBoard"); }, 10));
    player.Wait(1.5f);
    picture("board");
    player.Tap(Scenes::Named("ButtonConfirm"));
    player.Wait(2);
    picture("grass");
    for (const std::string& problem : player.TakeProblems())
        ADD_FAILURE() << problem;
}
