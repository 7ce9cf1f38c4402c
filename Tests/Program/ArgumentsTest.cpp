/*
 * Feeds the command line reader with arrays as main would get them. An empty string means that the
 * options were taken, and their values are then in the fields or in Settings; otherwise the text
 * quotes what was wrong.
 */
#include "Program/Arguments.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

class ArgumentsTest : public TemporaryFolder
{
protected:
    static std::string Problem(std::vector<const char*> given)
    {
        // The reader gets the program's name first, so the cases list only options.
        given.insert(given.begin(), "pellmoor2");
        return Arguments().Read(static_cast<int>(given.size()), given.data());
    }
};

TEST_F(ArgumentsTest, AreTaken)
{
    const char* const given[] = { "pellmoor2", "--size", "800x600", "--frames", "12", "--scene", "PadLogger", "--set", "host.player=Ann=Bo", "--development" };
    Arguments arguments;
    EXPECT_EQ(arguments.Read(std::size(given), given), "");
    EXPECT_EQ(arguments.engine.height, 600);
    EXPECT_EQ(arguments.frames, 12);
    EXPECT_EQ(arguments.scene, "PadLogger");
    // The first equals sign ends the key, so the value keeps the second.
    EXPECT_EQ(Settings::Text("host.player", ""), "Ann=Bo");
    EXPECT_TRUE(arguments.engine.development);
}

TEST_F(ArgumentsTest, WhatIsWrongIsNamed)
{
    const struct
    {
        const char* option;
        const char* value;
    } cases[] = { { "--frames", "abc" }, { "--frames", "3s" }, { "--frames", "-1" }, { "--size", "800" }, { "--size", "800x600x2" }, { "--scene", "ColliderEditr" }, { "--set", "host.player" } };
    for (const auto& [option, value] : cases)
        EXPECT_THAT(Problem({ option, value }), HasSubstr("'" + std::string(value) + "'"));
    EXPECT_THAT(Problem({ "--fast", "1" }), HasSubstr("'--fast'"));
    // Without a value to quote, the option itself is named.
    EXPECT_THAT(Problem({ "--data" }), HasSubstr("'--data'"));
}
