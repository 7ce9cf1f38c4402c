// Starts the game, and ends it.
#include "Engine/Core/Engine.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/PictureOrder.h"
#include "Engine/Platform/OnlyInstance.h"
#include "Engine/Platform/Window.h"
#include "Program/Arguments.h"
#include "Program/LogFile.h"
#include "Scripts/SaveGame/AsyncOperation_LoadAssetBundles.h"

#include <cstdio>
#include <cstdlib>
#include <tuple>

namespace
{
constexpr int kDrawnAtLast = 3;         // of the frames played without waiting; the others only pass

// Developers' scenes show the game's pictures, but have no loading screen before them.
void OpenScene(const std::string& scene)
{
    const auto bundles = AsyncLoadOperation::Begin<AsyncOperation_LoadAssetBundles>();
    // Frames have to go on while the bundles load; the scene is opened only after they're done.
    while (!bundles->isDone())
        Engine::Frame();
    Scenes::Load(scene);
}

void ShowIcon()
{
    Bytes drawing;
    if (Files::Read(Files::AssetsFolder() + "Resources/Art/icon.svg", drawing))
        if (const std::optional<Image> picture = Image::DrawSvg(drawing, 1))
            Window::SetIcon(*picture);
}

// Whoever plays wants to see something. Developers may ask for a picture that nobody sees.
bool IsPlayable() { return Window::IsSeen() || std::getenv("SDL_VIDEODRIVER"); }

// Without a display there is none.
bool SavePicture(const std::string& file)
{
    // An empty PNG counts as a failure, and main then ends with 1.
    const Bytes png = Graphics::ReadWindow().ToPng();
    return !png.empty() && Files::Write(file, png);
}
}

int main(int argc, char** argv)
{
    Arguments arguments;
    const std::string problem = arguments.Read(argc, argv);
    if (!problem.empty())
    {
        std::fprintf(stderr, "%s\n%s", problem.c_str(), Arguments::kUsage);
        return 2;
    }
    if (arguments.help)
    {
        std::fputs(Arguments::kUsage, stdout);
        return 0;
    }
    // Comes after the arguments, since --data changes the folder, and before the log, since a
    // second start would otherwise move the files of the running game.
    if (!OnlyInstance::Claim(Files::DataFolder()))
    {
        std::fprintf(stderr, "The game is running already with '%s'.\n", Files::DataFolder().c_str());
        return 1;
    }
    // Any of --frames, --development and --scene makes it a developer's start, whose log isn't
    // sent to the file.
    const bool isForPlayer = arguments.frames == 0 && !arguments.engine.development && arguments.scene.empty();
    if (isForPlayer)
        LogFile::Begin();
    // A width of 0 means that no --size was given, because Take refuses 0.
    if (arguments.frames > 0 && arguments.engine.width == 0)
        std::tie(arguments.engine.width, arguments.engine.height) = std::pair(1280, 720);
    if (arguments.scene.empty())
        arguments.engine.scene = "Boot";
    Engine::Start(arguments.engine);
    // The window can be asked only once the engine has started, so the engine has to be stopped
    // again before leaving. Runs with a number of frames go on without a display.
    if (arguments.frames == 0 && !IsPlayable())
    {
        std::fputs("There's no display to play on.\n", stderr);
        Engine::Stop();
        return 1;
    }
    if (isForPlayer)
        std::fprintf(stderr, "Your pasture is kept in %s, the game's log in %s\n", Files::InternalFolder().c_str(), LogFile::Folder().c_str());
    ShowIcon();
    if (!arguments.scene.empty())
        OpenScene(arguments.scene);
    PictureOrder::SetFramesWait(arguments.frames > 0);
    // Returns when the game is over; the loop below then has no rounds, as frames is 0.
    if (arguments.frames == 0)
        Engine::Run();
    for (int i = 0; i < arguments.frames && !Engine::HasAskedToQuit(); ++i)
    {
        // Of 10 frames, those with i = 7, 8 and 9 are drawn; of 3 or fewer, all are.
        Graphics::SetDrawing(i + kDrawnAtLast >= arguments.frames);
        // Each step counts as a sixtieth of a second, however long it really took, so 60 frames
        // are one second of the game.
        Engine::Step(1 / 60.0);
    }
    // Has to come before the engine stops, as the picture is read from its window.
    const bool pictured = arguments.picture.empty() || SavePicture(arguments.picture);
    Engine::Stop();
    return pictured ? 0 : 1;
}
