// TestAssets.h
// An assets folder of its own for one test, filled file by file.
#pragma once

#include "Engine/Assets/Assets.h"
#include "Engine/Core/Log.h"
#include "Tests/Engine/Core/TestScene.h"

#include <filesystem>

// Puts the engine on a temporary folder named after the running test and puts the real one back
// afterwards, so tests neither see the shipped files nor each other's.
class AssetsTest : public EngineTest
{
protected:
    AssetsTest() : mOldFolder(Files::AssetsFolder()), mFolder(testing::TempDir() + "assets_" + testing::UnitTest::GetInstance()->current_test_info()->name())
    {
        // A run that was broken off may have left files here.
        std::filesystem::remove_all(mFolder);
        Files::SetAssetsFolder(mFolder);
        Assets::TakeProblems();
        // These tests cause problems on purpose, and they check them through TakeProblems().
        Logging::SetQuiet(true);
    }
    ~AssetsTest() override
    {
        Logging::SetQuiet(false);
        Files::SetAssetsFolder(mOldFolder);
        std::filesystem::remove_all(mFolder);
    }

    // 'path' lies below the assets folder.
    static void Write(const std::string& path, std::string_view text) { ASSERT_TRUE(Files::WriteText(Files::AssetsFolder() + path, text)); }
    // What the game ships there.
    void CopyShipped(const std::string& path) const
    {
        // The target's parent folder has to exist before copying. mFolder has no slash at its end,
        // unlike mOldFolder, so one is added.
        std::filesystem::create_directories(std::filesystem::path(mFolder + "/" + path).parent_path());
        std::filesystem::copy(mOldFolder + path, mFolder + "/" + path, std::filesystem::copy_options::recursive);
    }
    static void WriteBundle(const std::string& path, std::string_view text) { Write("AssetBundles/Linux/" + path, text); }

    static Operation Request(const std::string& name)
    {
        const Operation operation = Assets::RequestBundle(Assets::BundleFolder() + "Linux/" + name);
        // A request isn't finished when it returns; one step completes it.
        Steps(1);
        return operation;
    }
    static Bundle* Open(const std::string& name) { return As<Bundle>(Request(name).result()); }

private:
    // Read before the constructor's body changes the folder, or the real one would be lost.
    std::string mOldFolder;
    std::string mFolder;
};
