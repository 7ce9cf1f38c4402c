// Playing with sheep: throws, rolls, toys and ramps.

#include "Scripts/Challenge/Challenges/PastureFacts.h"
#include "Scripts/Challenge/EverydayChallenges.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Tutorial/TutorialSystem.h"

// Only the name is needed, for the template argument in ChallengeTurnSheepSingle, which is offered
// until that tutorial is finished.
class TutorialTurnSheep;

using namespace PastureFacts;
using enum ItemEnum;

// Takes difficulty and target only to fit the form of a reward, and uses neither. A birth at the
// trampoline challenge pays this much at any difficulty.
static int Five(int, int) { return 5; }
// Asks the object pool for grown sheep instead of counting the flock, so a pasture with nothing
// but babies gets no offer to roll. The argument is there only because availability tests are
// called with one.
static bool HasAdults(int) { return Objects(ObjectType::kSheepAdult) > 0; }
// Two sheep are enough, and as SheepCount includes those in snowballs, one of the two may be
// rolling at the moment.
static bool HasCompany(int) { return SheepCount() > 1; }

// Asks for 2 throws at difficulty 1 and 7 at difficulty 10, and pays one for each. It sets no
// condition of its own. Here and in the rows below whole-number division makes steps, so
// neighbouring difficulties often ask for the same: the trampoline takes 6 * (4 / 2) + 12 = 24 at
// difficulty 4 and at 5, and pays 24 / 8 = 3. The far roll rounds to even instead: difficulty 2
// gives 0.5, rounded to 0, and pays 1, while difficulty 6 gives 1.5, rounded to 2, and pays 3.
CHALLENGE(ChallengeThrowSheep,
    .text = "T_CHALLENGE_DESC_THROW_SHEEP",
    .target = HalfAndTwo,
    .reward = AsMany)

CHALLENGE(ChallengeSheepRoll,
    .text = "T_CHALLENGE_DESC_SHEEP_ROLL",
    .target = HalfAndTwo,
    .reward = TwoThirds,
    .available = HasAdults)

CHALLENGE(ChallengeFarRoll,
    .text = "T_CHALLENGE_DESC_FAR_ROLL",
    .target = HalfAndTwo,
    .reward = [](int difficulty, int) { return Round(static_cast<float>(difficulty) / 4) + 1; },
    .available = HasAdults)

CHALLENGE(ChallengeHitSheep,
    .text = "T_CHALLENGE_DESC_HIT_SHEEP",
    .target = [](int difficulty) { return difficulty / 5 + 1; },
    .reward = [](int, int target) { return 2 * target; },
    .available = HasCompany)

CHALLENGE(ChallengeSheepImpact,
    .text = "T_CHALLENGE_DESC_SHEEP_IMPACT",
    .target = QuarterAndOne,
    .reward = TwoThirds,
    .available = HasCompany)

CHALLENGE(ChallengeParrotRoll,
    .text = "T_CHALLENGE_DESC_PARROT_ROLL",
    .target = QuarterAndOne,
    .reward = [](int, int target) { return target / 3 + 2; },
    .available = [](int) { return IsUnlocked(ItemParrot); },
    .place = Environments::kPirate)

// Never offered any more; one in a save runs to its end.
CHALLENGE(ChallengeTurnSheep,
    .text = "T_CHALLENGE_DESC_TURN_SHEEP",
    .target = [](int difficulty) { return difficulty / 3 + 3; },
    .reward = AsMany,
    .available = [](int) { return false; })

CHALLENGE(ChallengeTurnSheepSingle,
    .text = "T_CHALLENGE_DESC_TURN_SHEEP_SINGLE",
    .target = [](int) { return 3; },
    .reward = [](int, int) { return 1; },
    .available = [](int) { return !TutorialSystem::IsTutorialFinished<TutorialTurnSheep>(); })

// ---------------------------------------------------------------- toys

CHALLENGE(ChallengePlayTrampoline,
    .text = "T_CHALLENGE_DESC_TRAMPOLINE",
    .target = [](int difficulty) { return 6 * (difficulty / 2) + 12; },
    .reward = [](int, int target) { return target / 8; },
    .priority = [] { return ToyPriority(ObjectType::kPropTrampoline, ItemTrampoline); },
    .available = [](int) { return IsUnlocked(ItemTrampoline); })

CHALLENGE(ChallengeSomersault,
    .text = "T_CHALLENGE_DESC_SOMERSAULT",
    .reward = Three,
    .priority = [] { return ToyPriority(ObjectType::kPropTrampoline, ItemTrampoline); },
    .available = [](int) { return Level() >= 4 && IsUnlocked(ItemTrampoline); })

CHALLENGE(ChallengeBabyTrampoline,
    .text = "T_CHALLENGE_DESC_BABY_TRAMPOLINE",
    .reward = Five,
    .priority = FlockPriority,
    .available = [](int) { return Level() >= 6 && IsUnlocked(ItemTrampoline) && SheepCount() < MaxSheep() / 2; })

CHALLENGE(ChallengePlaySwing,
    .text = "T_CHALLENGE_DESC_SWING",
    .target = HalfAndTwo,
    .reward = AsMany,
    .priority = [] { return ToyPriority(ObjectType::kPropSwing, ItemSwing); },
    .available = [](int) { return IsUnlocked(ItemSwing); })

CHALLENGE(ChallengeFullLoop,
    .text = "T_CHALLENGE_DESC_SWING_FULL_LOOP",
    .reward = Three,
    .priority = [] { return ToyPriority(ObjectType::kPropSwing, ItemSwing); },
    .available = [](int) { return Level() >= 6 && IsUnlocked(ItemSwing); })

CHALLENGE(ChallengePlaySeesaw,
    .text = "T_CHALLENGE_DESC_SEESAW",
    .target = HalfAndTwo,
    .reward = AsMany,
    .priority = [] { return ToyPriority(ObjectType::kPropSeesaw, ItemSeeSaw); },
    .available = [](int) { return IsUnlocked(ItemSeeSaw); })

// ---------------------------------------------------------------- ramps and sledges

CHALLENGE(ChallengeRamp,
    .text = "T_CHALLENGE_DESC_RAMP",
    .target = HalfAndTwo,
    .reward = AsMany,
    .available = [](int) { return IsUnlocked(ItemRamp); })

CHALLENGE(ChallengeRampStart,
    .text = "T_CHALLENGE_DESC_START_RAMP",
    .target = HalfAndTwo,
    .reward = AsMany,
    .available = [](int) { return IsUnlocked(ItemRamp); })

CHALLENGE(ChallengeSled,
    .text = "T_CHALLENGE_DESC_SLED",
    .target = [](int difficulty) { return difficulty / 2 + 3; },
    .reward = [](int, int target) { return target / 2; },
    .available = [](int) { return IsUnlocked(ItemSledge); },
    .place = Environments::kWinter)

CHALLENGE(ChallengeSledRamp,
    .text = "T_CHALLENGE_DESC_SLED_RAMP",
    .target = [](int difficulty) { return difficulty / 3 + 1; },
    .reward = AsMany,
    .available = [](int) { return IsUnlocked(ItemSledge) && IsUnlocked(ItemRamp); },
    .place = Environments::kWinter)
