// A class can be named where nobody knows more of it than its name.

#include "Engine/Core/ClassInfo.h"

#include <gtest/gtest.h>

class KnownLater;
class NeverWritten;
static ClassInfo KnownByItsNameOnly() { return ClassInfo::OfDeclared<KnownLater>(); }
static ClassInfo UnknownForEver() { return ClassInfo::OfDeclared<NeverWritten>(); }

#include "Engine/Core/ComponentClass.h"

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
static const PlainClass<KnownLater> registered = PlainClass<KnownLater>("KnownLater").Base<Fable>();

TEST(ClassInfo, IsFoundByADeclarationAlone)
{
    ASSERT_TRUE(KnownByItsNameOnly());
    EXPECT_EQ(KnownByItsNameOnly(), ClassInfo::Of<KnownLater>());
    EXPECT_FALSE(UnknownForEver());

    const std::unique_ptr<Fable> fable(KnownByItsNameOnly().Make<Fable>());
    EXPECT_EQ(fable->Pages(), 7);
    EXPECT_EQ(ClassInfo::Find<Fable>("KnownLater"), KnownByItsNameOnly());
}
