#include "Engine/Core/Random.h"
#include "Tests/TestSeed.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

// Tests run side by side: testing::TempDir() is another folder in each process.
int main(int argc, char** argv)
{
    std::string folder = (std::filesystem::temp_directory_path() / "tests-XXXXXX").string();
    setenv("TEST_TMPDIR", mkdtemp(folder.data()), 1);
    testing::InitGoogleTest(&argc, argv);
    Random::Seed(TestSeed());                                   // the same test, the same chances
    const int result = RUN_ALL_TESTS();
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    return result;
}
