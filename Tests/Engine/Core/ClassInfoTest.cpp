// A class can be named where nobody knows more of it than its name.

#include "Engine/Core/ClassInfo.h"

#include <gtest/gtest.h>

#include <algorithm>

class KnownLater;
class NeverWritten;
// Compiled while KnownLater is still an incomplete type, so it can't rest on the class's
// definition or its base.
static ClassInfo KnownByItsNameOnly() { return ClassInfo::OfDeclared<KnownLater>(); }
static ClassInfo UnknownForEver() { return ClassInfo::OfDeclared<NeverWritten>(); }

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"

class Fable
{
public:
    virtual ~Fable() = default;
    virtual int Pages() const = 0;
};
class KnownLater : public Fable
{
public:
    int Pages() const override { return 7; }
};
// Ties the name to the class and to Fable; the lookups by declaration and by name in the test
// below rest on it.
static const PlainClass<KnownLater> registered = PlainClass<KnownLater>("KnownLater").Base<Fable>();

// kMiddle has no number of its own and so follows kSmall as -1.
NAMED_ENUM(Size,
    kSmall = -2,            // with an apostrophe's comma, and a comment
    kMiddle,
    kLarge = 7,
);
// kTwo counts up to 1, the same as kOther, so that value couldn't be turned back into one name.
NAMED_ENUM(Twins, kOne, kTwo, kOther = 1);
NAMED_ENUM(Reckoned, kFirst = 1, kSecond = kFirst + 1);

TEST(EnumNames, AreThoseOfTheMembersAsWritten)
{
    const EnumNames<Size> names(SizeMembers);
    EXPECT_EQ(MembersOf<Size>(), (std::vector{ Size::kSmall, Size::kMiddle, Size::kLarge }));
    EXPECT_EQ(NameOf(Size::kMiddle), "kMiddle");
    EXPECT_EQ(FromName<Size>("kLarge"), Size::kLarge);
    EXPECT_FALSE(FromName<Size>("kHuge"));

    // Two that nobody could tell apart, and numbers that can't be read.
    EXPECT_THROW(EnumNames<Twins>{ TwinsMembers }, std::logic_error);
    EXPECT_THROW(EnumNames<Reckoned>{ ReckonedMembers }, std::logic_error);
}

TEST(ClassInfo, IsFoundByADeclarationAlone)
{
    ASSERT_TRUE(KnownByItsNameOnly());
    EXPECT_EQ(KnownByItsNameOnly(), ClassInfo::Of<KnownLater>());
    EXPECT_FALSE(UnknownForEver());
    // A class that is declared but not registered gives an empty ClassInfo, and its name is listed
    // once.
    EXPECT_EQ(std::ranges::count(ClassInfo::Unregistered(), "NeverWritten"), 1);

    // The caller owns what Make returns. It is deleted through Fable, which therefore needs its
    // virtual destructor.
    const std::unique_ptr<Fable> fable(KnownByItsNameOnly().Make<Fable>());
    EXPECT_EQ(fable->Pages(), 7);
    EXPECT_EQ(ClassInfo::Find<Fable>("KnownLater"), KnownByItsNameOnly());
}
