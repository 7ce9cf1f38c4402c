/*
 * Asks ArrowQuestion where an arrow and its words go, given a screen, taken areas, sheep and a
 * thing to point at. Answer gets the place it gave before, or an empty one for a fresh choice. A
 * fresh choice avoids sheep where it can, while an earlier place is kept even when sheep come to
 * stand on it.
 */
#include "Scripts/Tutorial/ArrowPlace.h"

#include <gtest/gtest.h>

// Only beside the thing there's room for the arrow, and behind the arrow none for its words.
TEST(ArrowPlaceTest, WordsStandAboveALevelArrowRatherThanNowhere)
{
    ArrowQuestion question;
    question.screen = { 0, 0, 4, 3 };
    // What's left is x from 1 to 3.3 and y from 1 to 2.2. An upright arrow would reach from 1.8 to
    // 2.25, too high. Right of the thing there are 1.3, enough for the arrow but not for the arrow
    // and 1.2 of words in a row.
    question.taken = { { 0, 2.2f, 4, 0.8f }, { 0, 0, 4, 1 }, { 0, 1, 1, 1.2f }, { 3.3f, 1, 0.7f, 1.2f } };
    question.thing = { 1.5f, 1.25f, 0.5f, 0.5f };
    question.tip = { 1.75f, 1.8f };
    question.tail = { 0, 1 };
    question.arrow = { 0.4f, 0.45f };
    question.words = { 1.2f, 0.25f };
    const ArrowPlace place = question.Answer({});
    EXPECT_TRUE(place.isFree);
    EXPECT_EQ(place.tail, Vector2(1, 0));
    EXPECT_GT(place.words.y, place.arrow.yMax());
    EXPECT_LT(place.words.xMax(), 3.3f);
}

TEST(ArrowPlaceTest, ItBeginsBesideOtherSheepButDoesNotFleeFromThoseThatCome)
{
    ArrowQuestion question;
    question.screen = { 0, 0, 4, 3 };
    question.thing = { 1.75f, 1.25f, 0.5f, 0.5f };
    question.tip = { 2, 1.8f };
    question.tail = { 0, 1 };
    question.arrow = { 0.4f, 0.45f };
    const ArrowPlace alone = question.Answer({});
    question.sheep = { { 1.75f, 1.75f, 0.5f, 0.5f } };
    EXPECT_EQ(question.Answer(alone).tail, question.tail);
    const ArrowPlace beside = question.Answer({});
    EXPECT_TRUE(beside.isFree);
    EXPECT_NE(beside.tail, question.tail);
    EXPECT_EQ(question.Answer(beside).tail, beside.tail);
    question.sheep.push_back(question.screen);
    EXPECT_EQ(question.Answer({}).tail, question.tail) << "there's no better place";

    // It shows the way to one that's left of the screen.
    question.thing.x = -2;
    // This sheep covers the left edge from y 1 to 2, level with the thing, so the arrow has to lie
    // wholly below or above it.
    question.sheep = { { 0, 1, 0.5f, 1 } };
    const ArrowPlace atEdge = question.Answer({});
    EXPECT_TRUE(atEdge.isFree);
    EXPECT_TRUE(atEdge.arrow.yMax() <= 1 || atEdge.arrow.y >= 2);
    question.sheep = { question.screen };
    EXPECT_EQ(question.Answer(atEdge).tip, atEdge.tip);
    EXPECT_TRUE(question.Answer({}).isFree);
}
