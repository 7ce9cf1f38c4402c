/*
 * Pins down the text form of single saved values. GoesThrough checks a value in both directions,
 * and the other tests feed in text that doesn't fit: broken text throws SavedTextError, while an
 * unknown enum name drops only its entry. The last test covers records, whose fields are found by
 * their position.
 */
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Scripts/World/Environments/Environments.h"
#include "Scripts/World/ResourceSystem/Resource.h"

#include <gtest/gtest.h>

using namespace SaveGameValueSerializer;

// T has to be named when reading, as it can't be deduced from the text.
template <class T> static void GoesThrough(const T& value, const std::string& text)
{
    EXPECT_EQ(ToSaveGameValue(value), text);
    EXPECT_EQ(FromSaveGameValue<T>(text), value) << text;
}

TEST(SavedValues, HaveTheirTextAndComeBack)
{
    const Date afternoon(2016, 3, 27, 14, 5, 0);
    const Date evening(2016, 12, 1, 20, 0, 9);
    GoesThrough(Environments::kWildWest, "kWildWest");
    GoesThrough(std::vector<int>{ 5, -7 }, "5,-7,");
    GoesThrough(std::vector<int>(), "");
    GoesThrough(CountedNumbers{ 5, 7 }, "2,5,7,");
    GoesThrough(CountedNumbers(), "0,");
    GoesThrough(1234567.0625, "1234567.0625");                  // seconds of two weeks
    GoesThrough(std::vector<Date>{ afternoon, evening }, "2016,3,27,14,5,0,||2016,12,1,20,0,9,||");
    GoesThrough(std::deque<Date>{ evening, afternoon }, "2016,12,1,20,0,9,\n2016,3,27,14,5,0,\n");
    GoesThrough(std::map<Resource, int>{ { Resource::HappyStars, 120 }, { Resource::Wool, 4 } }, "HappyStars 120,Wool 4,");
    GoesThrough(std::map<Environments, std::string>{ { Environments::kFarm, "2||-1" } }, "kFarm,2||-1\n");
}

TEST(SavedValues, RefuseWhatDoesNotFit)
{
    // The leading number is the count: three announced but two present is an error, while a
    // surplus is ignored, so 1,5,7, gives just 5.
    EXPECT_THROW(FromSaveGameValue<CountedNumbers>("3,5,7,"), SavedTextError);
    EXPECT_THROW(FromSaveGameValue<CountedNumbers>(""), SavedTextError);
    EXPECT_EQ(FromSaveGameValue<CountedNumbers>("1,5,7,"), CountedNumbers{ 5 });
    EXPECT_THROW(FromSaveGameValue<std::vector<int>>("5,x,"), SavedTextError);
    using Amounts = std::map<Resource, int>;
    // An unknown name doesn't excuse a broken amount, and a key that comes twice is refused.
    for (const char* text : { "Wool", "Wool x,", "Gold x,", "Wool 4,Wool 5," })
        EXPECT_THROW(FromSaveGameValue<Amounts>(text), SavedTextError) << text;
    // 1E38 is refused although a float could hold it.
    for (const char* text : { "Vector3(1E38|0|0)", "Vector3(0|-Infinity|0)", "Vector3(0|0)" })
        EXPECT_THROW(FromSaveGameValue<Vector3>(text), SavedTextError) << text;
    EXPECT_THROW(FromSaveGameValue<float>("Infinity"), SavedTextError);
}

// A newer game has more of them, and its saves come here through the cloud.
TEST(SavedValues, AnUnknownNameCostsOnlyItsOwnEntry)
{
    EXPECT_EQ((FromSaveGameValue<std::map<Resource, int>>("Gold 7,Gem 84,Wool 4,")), (std::map<Resource, int>{ { Resource::Gem, 84 }, { Resource::Wool, 4 } }));
    EXPECT_EQ(FromSaveGameValue<std::deque<Environments>>("kWinter\nkMoon\nkFarm\n"), (std::deque{ Environments::kWinter, Environments::kFarm }));
    EXPECT_EQ(FromSaveGameValue<std::vector<Environments>>("kMoon\n"), std::vector<Environments>());
}

TEST(SavedValues, AnEmptyFieldKeepsTheOthersInTheirPlaces)
{
    // The line break inside the second field becomes a blank, so that field remains one line and
    // 12 stays at index 3.
    const std::vector<std::string> lines = ReadRecord(WriteRecord({ "", "Two\nlines", "", "12" }));
    EXPECT_EQ(lines, (std::vector<std::string>{ "", "Two lines", "", "12" }));
    int age = 3;
    int charges = 4;
    // Field 2 is empty and leaves age alone; index 4 below lies past the end and gives the
    // default.
    TrySetValue(lines, 2, age);
    TrySetValue(lines, 3, charges);
    EXPECT_EQ(age, 3);
    EXPECT_EQ(charges, 12);
    EXPECT_EQ(TryGetValue(lines, 4, 7), 7);
    EXPECT_THROW(ReadRecord(""), SavedTextError);
}
