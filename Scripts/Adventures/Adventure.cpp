/*
 * What adventures share: they begin from a certain level on, look for a target in the pasture, and
 * may wait until a shop item or an environment is unlocked. Registering for such a wait notes what
 * is awaited, when it began and the token of the handler. The handler ends the wait and, if it
 * took long enough, brings up the reminder of the book. Solving and skipping both go through
 * ClearRequirements, which takes off the handlers still registered.
 */
#include "Scripts/Adventures/Adventure.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputModules/HighlightableBounceOnTap.h"
#include "Scripts/Items/ResurrectionBeam.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialObject.h"
#include "Scripts/World/Environments/EnvironmentData.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/WorldGenerator.h"

#include <cmath>

// The name is enough here, as it serves only as a template argument.
class AdventureBookReminder;

static constexpr int kLowestLevelToAim = 5;                 // the book asks for higher ones

void Adventure::SpawnMapPiece(Vector3 position)
{
    if (AdventureDisplay* display = GlobalGameObjects::AdventureDisplay())
        display->AddMapPiece();
    ObjectPool::Spawn(ObjectPool::ObjectType::kPropMapPiece, position);
    Sound::Play("ResourceSpawned", { .position = position });
}

void Adventure::ShineOn(Vector3 position)
{
    // The caller's height is replaced by that of the ground, so only x and z count.
    position.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(position);
    const SceneObject* object = ObjectPool::Spawn(ObjectPool::ObjectType::kPropResurrection, position);
    if (!object)
        return;
    auto* beam = object->Get<ResurrectionBeam>();
    beam->soundName = "Beam";
    beam->Glitter();
    beam->KeepMessagesAway();
    if (auto* animator = object->InChildren<Animator>())
        animator->Play("ResurrectionAppear");
}

// ---------------------------------------------------------------- beginning and end

SceneObject* Adventure::FindTarget()
{
    if (GetTargetObjectType() == ObjectPool::ObjectType::kNone)
        return Tutorial::FindTarget();
    const Camera* camera = Camera::Game();
    SceneObject* nearest = nullptr;
    float least = 0;
    for (SceneObject* object : ObjectPool::GetInstance().GetObjectsInPasture(GetTargetObjectType()))
    {
        // Only the sideways distance from the middle of the screen counts. With a width of 1280
        // the middle is 640, so an object at x = 600 wins over one at 700, however high or far
        // away either is.
        const float distance = std::abs(camera->WorldToScreen(object->transform()->position()).x - static_cast<float>(camera->pixelWidth() / 2));
        // The first object is taken whatever its distance, so the 0 in least is never compared. Of
        // two equally near ones the earlier stays, and an empty pasture gives null.
        if (!nearest || distance < least)
        {
            nearest = object;
            least = distance;
        }
    }
    return nearest;
}

bool Adventure::OnStart()
{
    const PlayerStats* player = GlobalGameObjects::PlayerStats();
    // Without player stats the level isn't checked, and the adventure may begin.
    if (!player || player->Level() >= GetMinLevel())
        return Lesson::OnStart();
    // With a smallest level of 6 the player is given the adventure of levelling up; with 5 or less
    // this one merely doesn't start.
    if (ChallengeController* challenges = GlobalGameObjects::ChallengeController(); challenges && GetMinLevel() > kLowestLevelToAim)
        challenges->StartLevelUpAdventure();
    return false;
}

void Adventure::OnSolved()
{
    // The handlers are taken off before Next, so that nothing of this adventure still waits when
    // it moves on.
    Tutorial::OnSolved();
    ClearRequirements();
    Next();
}

void Adventure::OnSkip()
{
    Tutorial::OnSkip();
    ClearRequirements();
}

// ---------------------------------------------------------------- targets and the pasture

SceneObject* Adventure::Named(const std::string& tutorialObject)
{
    const TutorialObject* found = TutorialSystem::GetTutorialObject(tutorialObject);
    return found ? found->object() : nullptr;
}

SceneObject* Adventure::Book()
{
    const AdventureDisplay* display = GlobalGameObjects::AdventureDisplay();
    return display ? display->GetBook() : nullptr;
}

SceneObject* Adventure::VisibleBook()
{
    SceneObject* book = Book();
    // The book can be there without being shown; its first child tells which. It must therefore
    // have at least one child.
    return book && book->Child(0)->active() ? book : nullptr;
}

void Adventure::Bounce(bool active) const
{
    // A missing target, or one that can't bounce, is passed over.
    if (auto* bounce = mTarget ? mTarget->Get<HighlightableBounceOnTap>() : nullptr)
        bounce->setEnabled(active);
}

void Adventure::Report(ClassInfo challenge, Vector3 offset) const
{
    // Counts one step of the challenge. Without a target no position goes along, rather than a
    // zero one, and the offset is dropped.
    ChallengeController::OnChallengeProgress(challenge, 1, true, NO_ITEM,
        mTarget ? std::optional(mTarget->transform()->position() + offset) : std::nullopt);
}

void Adventure::UnlockPicture(int count)
{
    if (AdventureDisplay* display = GlobalGameObjects::AdventureDisplay())
        display->UnlockAdventurePicture(count);
}

// ---------------------------------------------------------------- waiting for something: as long as there are tutorials

void Adventure::HighlightItem(ItemEnum item)
{
    if (ShopHud* shop = GlobalGameObjects::ShopHud())
        shop->HighlightItem({ item });
}

void Adventure::RegisterForUnlockItem(ItemEnum item)
{
    // Comes before the checks, so the item is highlighted even if it's unlocked already or another
    // one is awaited.
    HighlightItem(item);
    ShopItem* wanted = GlobalGameObjects::ShopItemHolder()->GetItem(item);
    // Only one item is awaited at a time. A second registration would overwrite mItemToken, and
    // the first handler could no longer be removed.
    if (!wanted || !wanted->IsLocked() || requiredItem != NO_ITEM)
        return;
    mAdventureStarted = Date::Now();
    requiredItem = item;
    // The handler holds a pointer to this adventure, so it must be taken off by the token before
    // the adventure goes away.
    mItemToken = wanted->OnItemUnlocked.Add(TutorialSystem::GetInstance(), [this] { OnItemUnlocked(); });
}

void Adventure::OnItemUnlocked()
{
    ShopItem* item = GlobalGameObjects::ShopItemHolder()->GetItem(requiredItem);
    // If the item is still locked, the wait and its handler stay as they are.
    if (!item || item->IsLocked())
        return;
    // The handler is removed while requiredItem still names the item; after the reset,
    // ClearRequirements would no longer look for it.
    item->OnItemUnlocked.Remove(mItemToken);
    requiredItem = NO_ITEM;
    RequestReminder();
}

void Adventure::RegisterForUnlockEnvironment(Environments environment)
{
    EnvironmentsManager* manager = GlobalGameObjects::EnvironmentsManager();
    // As with items, there's one environment at a time, and only a locked one is worth waiting
    // for. Both kinds of wait share mAdventureStarted, so the later registration sets the time for
    // both.
    if (!manager || manager->GetEnvironmentData(environment).GetState() != EnvironmentData::State::kStateLocked || requiredEnvironment != Environments::kUndefined)
        return;
    mAdventureStarted = Date::Now();
    requiredEnvironment = environment;
    mEnvironmentToken = manager->OnEnvironmentUnlocked.Add(TutorialSystem::GetInstance(), [this] { OnEnvironmentUnlocked(); });
}

void Adventure::OnEnvironmentUnlocked()
{
    EnvironmentsManager* manager = GlobalGameObjects::EnvironmentsManager();
    // The state is asked again because the event doesn't say here which environment was unlocked;
    // another one leaves the wait in place.
    if (!manager || requiredEnvironment == Environments::kUndefined || manager->GetEnvironmentData(requiredEnvironment).GetState() == EnvironmentData::State::kStateLocked)
        return;
    manager->OnEnvironmentUnlocked.Remove(mEnvironmentToken);
    requiredEnvironment = Environments::kUndefined;
    RequestReminder();
}

void Adventure::RequestReminder()
{
    // Whoever unlocks it within these minutes gets no reminder; exactly at the limit still counts
    // as within.
    if (mAdventureStarted.AddMinutes(MINUTES_UNTIL_REMINDER) >= Date::Now())
        return;
    TutorialSystem::ShowTutorial<AdventureBookReminder>();
}

void Adventure::ClearRequirements()
{
    // The manager and the shop are looked up only if something is awaited, so a second call, or
    // one without any wait, removes no handler.
    if (EnvironmentsManager* manager = requiredEnvironment != Environments::kUndefined ? GlobalGameObjects::EnvironmentsManager() : nullptr)
        manager->OnEnvironmentUnlocked.Remove(mEnvironmentToken);
    requiredEnvironment = Environments::kUndefined;
    if (const ShopItemHolder* shop = requiredItem != NO_ITEM ? GlobalGameObjects::ShopItemHolder() : nullptr)
        if (ShopItem* item = shop->GetItem(requiredItem))
            item->OnItemUnlocked.Remove(mItemToken);
    requiredItem = NO_ITEM;
    TutorialSystem::FinishTutorial<AdventureBookReminder>();           // perhaps of an earlier evening
}
