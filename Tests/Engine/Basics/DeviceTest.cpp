/*
 * Checks which locale the device reports for given environment variables, and that an accepted
 * link reaches another program unchanged. The tests change the environment of their own process;
 * the fixture notes the former values and restores them in its destructor, so that tests run later
 * don't inherit them. Nothing real is opened: a small script placed first on the search path
 * writes its argument to a file, and the test waits for that file.
 */
#include "Engine/Platform/Device.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"

#include <chrono>
#include <map>
#include <optional>
#include <thread>

// With variables of the environment that are given back.
class DeviceTest : public TemporaryFolder
{
protected:
    ~DeviceTest() override
    {
        for (const auto& [name, value] : mOld)
            value ? setenv(name.c_str(), value->c_str(), 1) : unsetenv(name.c_str());
    }
    void Set(const std::string& name, const std::string& value)
    {
        const char* old = std::getenv(name.c_str());
        // Only the first call for a name stores anything. When the cases below set LANG seven
        // times, the entry still holds the value from before the test. A variable that didn't
        // exist is kept as nullopt, so it is unset at the end and not left as an empty text.
        mOld.try_emplace(name, old ? std::optional<std::string>(old) : std::nullopt);
        setenv(name.c_str(), value.c_str(), 1);
    }

private:
    std::map<std::string, std::optional<std::string>> mOld;
};

TEST_F(DeviceTest, TellsItsLanguage)
{
    struct { const char* all; const char* lang; const char* locale; } cases[] = {
        { "", "de_AT.UTF-8", "de_AT" }, { "pt_BR@euro", "de_AT", "pt_BR" }, { "C", "de_AT", "" }, { "", "", "" }, { "", "de", "de_DE" }, { "", "en", "en_US" }, { "", "POSIX", "" },
    };
    Set("LC_MESSAGES", "");
    for (auto& c : cases)
    {
        Set("LC_ALL", c.all);
        Set("LANG", c.lang);
        EXPECT_EQ(Device::Locale(), c.locale) << c.all << " " << c.lang;
    }
}

TEST_F(DeviceTest, OpensWebAddressesOnly)
{
    // The script writes to "part" and renames it when done, so the loop below can't see "opened"
    // half written.
    Files::WriteText(folder + "xdg-open", "#!/bin/sh\nprintf %s \"$1\" > '" + folder + "part'\nmv '" + folder + "part' '" + folder + "opened'\n");
    std::filesystem::permissions(folder + "xdg-open", std::filesystem::perms::owner_all);
    // The old search path has to stay behind the folder, because the script itself needs mv.
    Set("PATH", folder + ":" + std::getenv("PATH"));

    for (const char* address : { "file:///etc/passwd", "--help", "javascript:1", "" })
        EXPECT_FALSE(Device::OpenLink(address)) << address;
    // A shell would split or replace these characters, so the text only arrives whole if it is
    // passed on as one plain argument.
    const std::string address = "https://example.org/?a=1&b=$(id);'\"`";
    ASSERT_TRUE(Device::OpenLink(address));

    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!Files::Exists(folder + "opened") && std::chrono::steady_clock::now() < end)
        std::this_thread::yield();
    std::string opened;
    Files::ReadText(folder + "opened", opened);
    EXPECT_EQ(opened, address);
    EXPECT_FALSE(Device::StartProgram({ folder + "missing" }));
}
