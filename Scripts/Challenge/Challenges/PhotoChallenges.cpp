// Photos: what is to be seen on them, and whether they are shared.

#include "Scripts/Challenge/Challenges/PastureFacts.h"
#include "Scripts/Challenge/EverydayChallenges.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/EasterEggManager.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/Pasture/PastureLimitter.h"

#include <algorithm>

using namespace PastureFacts;
using enum ItemEnum;

// A function, as the priority is something to be called. The three Easter challenges below share
// it, and so rank alike.
static int Seasonal() { return Challenge::PRIORITY_SEASONAL; }

// ---------------------------------------------------------------- sheep

CHALLENGE(ChallengePhotoCameraLook, .text = "T_CHALLENGE_DESC_PHOTO_CAMERA_LOOK", .reward = Three)
CHALLENGE(ChallengePhotoConversation, .text = "T_CHALLENGE_DESC_PHOTO_CONVERSATION", .reward = Three)
CHALLENGE(ChallengePhotoFly, .text = "T_CHALLENGE_DESC_PHOTO_FLY", .reward = Three)
CHALLENGE(ChallengePhotoNaked, .text = "T_CHALLENGE_DESC_PHOTO_NAKED", .reward = Three)
CHALLENGE(ChallengePhotoRoll, .text = "T_CHALLENGE_DESC_PHOTO_ROLL", .reward = Three)

CHALLENGE(ChallengePhotoLightningSheep,
    .text = "T_CHALLENGE_DESC_PHOTO_LIGHTNING_SHEEP",
    .reward = Three,
    .available = [](int) { return Level() >= 5; })

CHALLENGE(ChallengePhotoCountSheep,
    .text = "T_CHALLENGE_DESC_PHOTO_COUNT_SHEEP",
    .target = [](int) { return std::clamp(SheepCount(), 4, 9); },
    .reward = Three,
    .available = [](int) { return SheepCount() > 1; })

// A photo without sheep needs more land than they stand on.
CHALLENGE(ChallengePhotoSilence,
    .text = "T_CHALLENGE_DESC_PHOTO_SILENCE",
    .reward = Three,
    .available = [](int) { return SheepCount() > 1 && GlobalGameObjects::PastureLimitter()->GetCurrentLimitRight() > 1; })

CHALLENGE(ChallengePhotoSnowman,
    .text = "T_CHALLENGE_DESC_PHOTO_SNOWMAN",
    .available = [](int) {
        // Any state but locked will do. This asks whether the player has access to winter, not
        // whether it is the present environment.
        return GlobalGameObjects::EnvironmentsManager()->GetEnvironmentData(Environments::kWinter).GetState() != EnvironmentData::State::kStateLocked;
    },
    .place = Environments::kWinter)

// ---------------------------------------------------------------- things

// Only while there is little to be seen, and enough to be bought.
CHALLENGE(ChallengePhotoDecoVariations,
    .text = "T_CHALLENGE_DESC_PHOTO_DECO_OBJECTS",
    .target = [](int difficulty) { return difficulty / 3 + 4; },
    .reward = Three,
    .priority = [] { return Otherwise(Spend(Resource::Wool), Spend(Resource::Wood)); },
    .available = [](int target) {
        // The list can be null, so it is tested before its size is read.
        const ShopItemHolder::Items* items = GlobalGameObjects::ShopItemHolder()->GetAvailableItemsForCategory(Category::kDecoObjects);
        // There must be at least as many kinds to choose from as the photo has to show: difficulty
        // 6 gives a target of 6 / 3 + 4 = 6, and a list of 5 items isn't enough.
        if (!items || static_cast<int>(items->size()) < target)
            return false;
        // Counts pieces, not kinds: five of one decoration and one of another make 6.
        int standing = 0;
        // Goes through the items that are available, so decorations outside that list don't count,
        // even if they stand on the pasture.
        for (const ShopItem* item : *items)
            standing += Objects(item->poolType);
        // Strictly fewer than the target: with a target of 6, five standing pieces still allow the
        // offer and six end it.
        return standing < target;
    })

CHALLENGE(ChallengePhotoEasterDeco,
    .text = "T_CHALLENGE_DESC_PHOTO_EASTER_DECO",
    .reward = Three,
    .priority = Seasonal,
    .available = [](int) { return EasterEggManager::IsEasterSeason() && IsUnlocked(ItemBunnyTree) && IsUnlocked(ItemEasterBasket); })

CHALLENGE(ChallengePhotoMoaiSelfie,
    .text = "T_CHALLENGE_DESC_PHOTO_MOAI_SELFIE",
    .reward = Three,
    .priority = Seasonal,
    .available = [](int) { return EasterEggManager::IsEasterSeason() && IsUnlocked(ItemEasterIslandStatue); })

// ---------------------------------------------------------------- sharing

CHALLENGE(ChallengePhotoShare, .text = "T_CHALLENGE_DESC_PHOTO_SHARE", .reward = Three)

class ChallengePhotoShareEasterEgg : public EverydayChallenge<ChallengePhotoShareEasterEgg>
{
public:
    // Four hours. Both the duration and the season test below read this number, so a longer
    // challenge also looks further ahead. It is public because the row reads it from outside the
    // class.
    static constexpr int SECONDS = 14400;
    // This override is why the challenge is written out as a class and a row, unlike its
    // neighbours.
    int GetDuration() const override { return SECONDS; }
};
// Offered only if the season still lasts when the four hours are over, so that a challenge
// accepted right away doesn't outlive it. Up to 7 eggs are allowed, an eighth prevents the offer,
// and IsEasterFor also asks for the player's level.
static const EverydayRow<ChallengePhotoShareEasterEgg> rowShareEasterEgg = { "ChallengePhotoShareEasterEgg", {
    .text = "T_CHALLENGE_DESC_PHOTO_SHARE_EASTER_EGG",
    .reward = Three,
    .priority = Seasonal,
    .available = [](int) { return IsEasterFor(ChallengePhotoShareEasterEgg::SECONDS, 7); },
} };
