/*
 * Sets several processes racing to answer the same letters and then counts what they left behind.
 * The test sends a hundred wishes, reads them once so that all work from the same ids, and forks a
 * process for each of three friends, who accept every wish. When all have ended, gifts and used-up
 * recipients must each come to 300.
 */
#include "Host/LocalFriends.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"

#include <sys/wait.h>
#include <unistd.h>

class LocalFriendsTest : public TemporaryFolder
{
};

// Each in a game of its own.
TEST_F(LocalFriendsTest, WhoAnswerOneWishInTheSameMomentAllGiveOnce)
{
    constexpr int kWishes = 100;
    const std::vector<std::string> friends = { "Ann", "Bob", "Cid" };
    LocalFriends::Enter("Eve");
    for (const std::string& name : friends)
        LocalFriends::Enter(name);
    for (int i = 0; i < kWishes; ++i)
        ASSERT_TRUE(LocalFriends::Send("Eve", LocalFriends::kWish, { 1, 2, 3 }));
    const std::vector<LocalFriends::Letter> wishes = LocalFriends::ReadAll("Eve");
    std::vector<pid_t> games;
    for (const std::string& name : friends)
        if (games.push_back(fork()); games.back() == 0)
        {
            bool good = true;
            for (const LocalFriends::Letter& wish : wishes)
                good &= LocalFriends::Accept(name, wish.id);
            // Ends the child here, so it neither goes on with the test nor runs the parent's exit
            // handlers.
            _exit(good ? 0 : 1);
        }
    for (const pid_t game : games)
    {
        int result = 1;
        waitpid(game, &result, 0);
        EXPECT_EQ(result, 0);
    }
    size_t gifts = 0, paid = 0;
    for (const LocalFriends::Letter& letter : LocalFriends::ReadAll("Eve"))
    {
        gifts += letter.kind == LocalFriends::kGift ? 1 : 0;
        for (const auto& [name, isUsedUp] : letter.recipients)
            paid += letter.kind == LocalFriends::kWish && isUsedUp ? 1 : 0;
    }
    EXPECT_EQ(gifts, friends.size() * kWishes);
    EXPECT_EQ(paid, friends.size() * kWishes) << "nobody can pay a second time";
}
