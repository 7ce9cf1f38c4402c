// What travels between players, byte for byte.
#include "Engine/Core/Log.h"
#include "Scripts/Social/ResourcePackage.h"

#include <gtest/gtest.h>

TEST(ResourcePackage, HasOneForm)
{
    // Bytes go in pairs of a tag and an amount: 0, 1 is the version, 2, 5 the first amount and 4,
    // 3 the third. An amount of zero is left out, so four zeros leave just the version pair.
    EXPECT_EQ(Request(5, 0, 3, 0).Bytes(), (Bytes{ 0, 1, 2, 5, 4, 3 }));
    EXPECT_EQ(Request(0, 0, 0, 0).Bytes(), (Bytes{ 0, 1 }));
    Logging::SetQuiet(true);
    const struct
    {
        Bytes bytes;
        int version, happyStars, wool;
    } cases[] = {
        { {}, 0, 0, 0 },
        { { 0, 1 }, 1, 0, 0 },
        { { 0, 1, 2, 5, 3, 255 }, 1, 5, 255 },
        { { 0, 1, 2, 5, 2, 0 }, 1, 0, 0 },
        { { 0, 2, 3, 4 }, 2, 0, 4 },
        { { 0, 1, 3 }, 0, 0, 0 },                               // cut off
    };
    for (const auto& c : cases)
    {
        Request request(c.bytes);
        EXPECT_EQ(request.Version(), c.version);
        // An empty or cut off package reads as version 0 and still counts as compatible. The
        // version 2 row doesn't, though its wool is read all the same.
        EXPECT_EQ(request.VersionCompatible(), c.version < 2);
        EXPECT_EQ(request.HappyStarAmount(), c.happyStars);
        EXPECT_EQ(request.WoolAmount(), c.wool);
        const Request again(request.Bytes());
        EXPECT_EQ(again.WoolAmount(), c.wool);
        request.SetBytes({ 1 });                                // nothing changes
        EXPECT_EQ(request.WoolAmount(), c.wool);
    }
    Logging::SetQuiet(false);
}
