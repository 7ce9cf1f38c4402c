/*
 * Keeps the list of living sheep and a separate number for those that are something else for a
 * while; the two together are the flock's size. Changes to the size or the limit go through
 * SheepAmountUpdate, which tells the listeners, the shop and the challenges. Sheep borrow slots
 * here before they show a need, and new ones get their gender and name from what the flock already
 * has.
 */
#include "Scripts/Sheep/Flock/FlockManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Items/SnowballController.h"
#include "Scripts/Items/Tombstone.h"
#include "Scripts/Items/TombstoneManager.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Sheep/SheepSaveData.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/Pasture/PastureLimitter.h"

#include <algorithm>

// The lessons serve only as template arguments here, so a declaration is enough.
class TutorialFlower;
class TutorialMoreSheep;
class TutorialPartnerFemale;
class TutorialPartnerMale;
class TutorialShop;

const ComponentClass<FlockManager> FlockManager::registered = ComponentClass<FlockManager>("FlockManager")
    .Field("nameMaleMaterial", &FlockManager::nameMaleMaterial)
    .Field("nameFemaleMaterial", &FlockManager::nameFemaleMaterial);

void FlockManager::Start()
{
    // Each name material is replaced by its translated one; where there is none, the one from the
    // scene stays.
    for (Ref<Material>* material : { &nameMaleMaterial, &nameFemaleMaterial })
        if (Material* translated = BitmapManager::GetMaterial(*material))
            *material = translated;
    AchievementManager::OnAchievementsReloaded.Add(this, &FlockManager::UpdateSheepCounterAchievment);
}

Material* FlockManager::GetNameMaterial(FlockSheep::SheepGender gender) const
{
    return gender == FlockSheep::SheepGender::Female ? nameFemaleMaterial : nameMaleMaterial;
}

// ---------------------------------------------------------------- Who belongs to it

int FlockManager::GetSheepCount() const { return static_cast<int>(mSheeps.size()) + mSheepObjects; }

void FlockManager::setMaxSheep(int sheep)
{
    // A lower limit takes no sheep away, so the flock can be larger than the limit afterwards.
    _maxSheep = sheep;
    SheepAmountUpdate();
}

void FlockManager::RegisterSheep(FlockSheep& sheep)
{
    // A second call for the same sheep ends here, so it is neither counted nor announced twice.
    if (std::find(mSheeps.begin(), mSheeps.end(), &sheep) != mSheeps.end())
        return;
    mSheeps.emplace_back(&sheep);
    SheepAmountUpdate();
    UpdateSheepCounterAchievment();
}

void FlockManager::UnregisterSheep(FlockSheep& sheep)
{
    // A sheep that died has already left the list through SheepDied, so its later deactivation
    // announces nothing.
    if (std::erase(mSheeps, &sheep) > 0)
        SheepAmountUpdate();
}

void FlockManager::RegisterSheepObject()
{
    ++mSheepObjects;
    SheepAmountUpdate();
}

void FlockManager::UnRegisterSheepObject()
{
    --mSheepObjects;
    SheepAmountUpdate();
}

void FlockManager::SheepDied(FlockSheep& sheep)
{
    // The sheep leaves the list before the rest runs, so the tutorial and the shop hint get the
    // count without it. If it isn't listed, there is no second tombstone either.
    if (std::erase(mSheeps, &sheep) == 0)
        return;
    SheepAmountUpdate();
    TutorialSystem::OnSheepDied(GetSheepCount());
    ShowHowToGetMoreSheep();
    if (TombstoneManager* tombstones = GlobalGameObjects::TombstoneManager())
        tombstones->CreateTombstoneForSheep(sheep);
}

void FlockManager::ShowHowToGetMoreSheep() const
{
    const bool knowsShop = TutorialSystem::IsTutorialFinished<TutorialShop>() || TutorialSystem::IsTutorialActive<TutorialShop>();
    const bool needsPartner = (TutorialSystem::IsTutorialFinished<TutorialFlower>() || TutorialSystem::IsTutorialActive<TutorialFlower>())
        && !TutorialSystem::IsTutorialFinished<TutorialPartnerFemale>() && !TutorialSystem::IsTutorialFinished<TutorialPartnerMale>();
    // Two cases call for the hint: an empty flock while the shop lesson has neither begun nor
    // ended, and fewer than two sheep once the flower lesson has begun and no partner lesson is
    // finished.
    if ((GetSheepCount() == 0 && !knowsShop) || (GetSheepCount() < 2 && needsPartner))
        if (ShopHud* shop = GlobalGameObjects::ShopHud())
            shop->ShowTutorial<TutorialMoreSheep>();
}

void FlockManager::SheepAmountUpdate()
{
    OnSheepAmountChanged();
    if (ShopItemHolder* shop = ShopItemHolder::GetInstance())
        shop->RefreshAllItems();
    ChallengeController::OnFlockSizeChange();
}

void FlockManager::ShowTooManySheepPopup()
{
    using Side = PastureLimitter::PastureSide;
    PastureLimitter* pasture = GlobalGameObjects::PastureLimitter();
    const bool isOverfull = GetSheepCount() > _maxSheep;
    // A flock at its limit is offered more pasture first, the right side before the left. One
    // above it gets the text instead: with a limit of 10, 10 sheep can lead to the offer, while 12
    // lead to the popup that names both numbers.
    if (!isOverfull && pasture && pasture->signsVisible())
        for (const Side side : { Side::kSideRight, Side::kSideLeft })
            if (pasture->CanIncreasePasture(side))
                return pasture->OpenPastureIncreasePopup(side);

    const std::string max = std::to_string(_maxSheep);
    const std::string count = std::to_string(GetSheepCount());
    auto parameters = std::make_shared<PopupQueue::PopupOKTextParameters>();
    parameters->Title = kzutil::Language::Get("T_POPUP_FLOCK_SIZE_MAX_TITLE");
    parameters->Text = isOverfull
        ? kzutil::Language::GetStringWithParams({ "T_POPUP_FLOCK_SIZE_MAX_TEXT_MORE", "max", max, "number", count })
        : kzutil::Language::GetStringWithParams({ "T_POPUP_FLOCK_SIZE_MAX_TEXT", "number", max });
    parameters->FlockSizeVisibility = PopupQueue::Visibility::kShow;
    GoogleAnalyticsHandler::LogView("TOO_MANY_SHEEP");
    PopupQueue::CreatePopup<PopupOKText>(std::move(parameters));
}

void FlockManager::UpdateSheepCounterAchievment()
{
    AchievementManager::SetProgress(Achievements::SHEEP_COUNTER, GetSheepCount());
}

// ---------------------------------------------------------------- Who shows a need

int FlockManager::maxFlockSlots() const
{
    const auto count = static_cast<float>(GetSheepCount());
    // Slots grow ever more slowly with the flock: 1 sheep gives 1, 5 give 3, 10 give 4, and 20
    // give 4.8, rounded to 5. The 5 in the divisor also keeps an empty flock from dividing by
    // zero; it gets 0.
    return RoundEven(6 * count / (count + 5));
}

bool FlockManager::RequestSlot(FlockSheep& sheep, bool forceSlot)
{
    // A forced request may exceed the limit, but it still can't take a second slot for the same
    // sheep.
    if (!forceSlot && static_cast<int>(mSheepActionSlots.size()) >= maxFlockSlots())
        return false;
    // False doesn't always mean that the flock is full: a sheep that already holds a slot gets it,
    // too, and keeps the slot.
    if (std::find(mSheepActionSlots.begin(), mSheepActionSlots.end(), &sheep) != mSheepActionSlots.end())
        return false;
    mSheepActionSlots.emplace_back(&sheep);
    return true;
}

void FlockManager::ReleaseSlot(FlockSheep& sheep)
{
    std::erase(mSheepActionSlots, &sheep);
}

// ---------------------------------------------------------------- New sheep

FlockSheep::SheepGender FlockManager::DecideGender() const
{
    const auto isFemale = [](const FlockSheep* sheep) { return sheep->gender() == FlockSheep::SheepGender::Female; };
    const auto females = std::count_if(mSheeps.begin(), mSheeps.end(), isFemale);
    // The share of females is the chance of a male, which pulls the flock towards balance: 3
    // females among 4 sheep give 0.75. An empty flock has no share to divide, so it gets an even
    // chance.
    const float chanceOfMale = mSheeps.empty() ? 0.5f : static_cast<float>(females) / static_cast<float>(mSheeps.size());
    return Random::Value() <= chanceOfMale ? FlockSheep::SheepGender::Male : FlockSheep::SheepGender::Female;
}

std::string FlockManager::GetUniqueSheepName(FlockSheep::SheepGender gender) const
{
    const char* key = gender == FlockSheep::SheepGender::Female ? "T_NAME_FEMALE_{0:00}" : "T_NAME_MALE_{0:00}";
    std::vector<std::string> names;
    // The two-digit format yields the keys 01 to 50 for the gender.
    for (int number = 1; number <= 50; ++number)
        names.push_back(Format(key, number));

    // The full list is kept beside the candidates for the case that all 50 names are taken; then
    // one is used a second time.
    std::vector<std::string> candidates = names;
    for (const std::string& used : UsedNames())
        std::erase(candidates, used);
    return Random::Pick(candidates.empty() ? names : candidates);
}

// Names of dead sheep count as used, too, and so do those of sheep that are something else for a while.
std::vector<std::string> FlockManager::UsedNames() const
{
    std::vector<std::string> names;
    for (const auto type : { ObjectPool::ObjectType::kPropTombstone, ObjectPool::ObjectType::kPropTombstoneSpecial })
        for (const SceneObject* object : ObjectPool::GetInstance().GetObjectsInPasture(type))
            if (const auto* tombstone = object->Get<Tombstone>())
                names.push_back(tombstone->sheepName);
    // A sheep inside a snowball isn't in mSheeps, so its name comes from the data that the
    // snowball carries, if it has any.
    for (const SceneObject* object : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kSheepSnowball))
        if (const auto* snowball = object->Get<SnowballController>(); snowball && snowball->sheepData())
            names.push_back(snowball->sheepData()->name);
    for (const FlockSheep* sheep : mSheeps)
        names.push_back(sheep->Name());
    return names;
}
