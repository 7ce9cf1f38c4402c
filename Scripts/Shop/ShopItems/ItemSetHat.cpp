/*
 * Sets the hat of a sheep and plays the clip and, if there is one, the sound. A default Hat means
 * none, so the same class also takes hats off, and that brings no progress. A sheep that already
 * wears this hat is refused before anything is paid.
 */
#include "Scripts/Shop/ShopItems/ItemSetHat.h"

#include "Engine/Sound/Sound.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Shop/ShopItems/SheepItemParts.h"

class ChallengeHatRandom;

const ComponentClass<ItemSetHat> ItemSetHat::registered = ComponentClass<ItemSetHat>("ItemSetHat")
    .Base<ShopItemSheep>()
    .Field("hat", &ItemSetHat::hat)
    .Field("type", &ItemSetHat::type)
    .Field("soundName", &ItemSetHat::soundName);

bool ItemSetHat::CanBeUsedOn(const InputHandler& target) const
{
    const auto* look = target.Get<BaseAnimationController>();
    return look && look->GetHatSprite() != hat && ShopItemSheep::CanBeUsedOn(target);
}

void ItemSetHat::UseItem(InputHandler& sheep)
{
    if (hat != HatSpriteProvider::Hat())
    {
        ReportChallenge<ChallengeHatRandom>(sheep);
        AchievementManager::AddProgress(Achievements::BAAD_HATTER, 1);
    }
    sheep.Get<BaseAnimationController>()->SetHatSprite(hat, type);
    PlayClip(sheep, Animations::FullHat);
    // The name picks a variation within the group; if it is empty, the hat is put on silently.
    if (!soundName.empty())
        Sound::Play("Hats", { .variation = soundName, .position = sheep.transform()->position() });
}
