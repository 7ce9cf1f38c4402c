#include "Engine/Core/Random.h"
#include "Tests/OwnHome.h"
#include "Tests/TestSeed.h"

#include <gtest/gtest.h>

// Tests run side by side: testing::TempDir() is another folder in each process.
int main(int argc, char** argv)
{
    const OwnHome home([](const std::string& path) { ADD_FAILURE() << "A test must not write '" << path << "': it isn't its own"; });
    setenv("TEST_TMPDIR", home.path().c_str(), 1);
    testing::InitGoogleTest(&argc, argv);
    Random::Seed(TestSeed());                                   // the same test, the same chances
    return RUN_ALL_TESTS();
}
