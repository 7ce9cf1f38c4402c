#include "Scripts/Challenge/EverydayChallenges.h"

class ChallengeSheepEat : public EverydayChallenge<ChallengeSheepEat> {};
class ChallengeSheepDrink : public EverydayChallenge<ChallengeSheepDrink> {};

static int HalfAndTwo(int difficulty) { return difficulty / 2 + 2; }
static int Target(int, int target) { return target; }

static const EverydayRow<ChallengeSheepEat> sheepEat = { "ChallengeSheepEat", { .text = "T_CHALLENGE_DESC_SHEEP_EAT", .target = HalfAndTwo, .reward = Target } };
static const EverydayRow<ChallengeSheepDrink> sheepDrink = { "ChallengeSheepDrink", { .text = "T_CHALLENGE_DESC_SHEEP_DRINK", .target = HalfAndTwo, .reward = Target } };
