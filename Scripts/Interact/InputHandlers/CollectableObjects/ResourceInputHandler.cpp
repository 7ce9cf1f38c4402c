/*
 * Handles a resource on the pasture that is picked up by a hit or by the pad's cursor, and
 * describes it to the save system. With room in the storage, a hit adds one temporary unit, sends
 * the object flying to its counter and reports to the challenges. With a full storage the object
 * stays, a timer starts that gives it back to the pool, and a hit by input also offers more
 * storage. The flag mIsCollected ties these paths together: it turns away further hits and is
 * cleared when the object is activated again.
 */
#include "Scripts/Interact/InputHandlers/CollectableObjects/ResourceInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Items/Collectables/FlyTowardsRessourceDisplay.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Scripts/World/WorldGenerator.h"

// These serve only as template arguments below, so declaring them is enough.
class ChallengeCollectHappystarSingle;
class ChallengeCollectHappystars;
class ChallengeCollectPetals;
class ChallengeCollectWood;
class ChallengeCollectWool;
class GemChallengeCollectHappystars;
class GemChallengeCollectPetals;
class GemChallengeCollectWood;
class GemChallengeCollectWool;
class ItemChallengeCollectHappystars;
class ItemChallengeCollectPetals;
class ItemChallengeCollectWood;
class ItemChallengeCollectWool;
class TutorialIncreaseStorage;

// Neither saved value is a plain copy: the position is written as a point on the ground, and
// reading isCollected goes through SetCollected, which pays the unit and starts the flight.
const ComponentClass<ResourceInputHandler> ResourceInputHandler::registered = ComponentClass<ResourceInputHandler>("ResourceInputHandler")
    .Base<CollectableInputHandler>()
    .Interface<Highlightable>()
    .Interface<ISavegameSerializeable>()
    .Field("resourceType", &ResourceInputHandler::resourceType)
    .Saved("position", &ResourceInputHandler::GetPositionForSaveGame, &ResourceInputHandler::SetPosition)
    .Saved("isCollected", &ResourceInputHandler::isCollected, &ResourceInputHandler::SetCollected);

// Saves know the pickups of these three by names of their own.
class PetalInputHandler : public ResourceInputHandler
{
public:
    // Replaces the HappyStars default of the base class, so an object created under this name
    // alone already has the right resource.
    PetalInputHandler() { resourceType = Resource::Petal; }
};
class WoodInputHandler : public ResourceInputHandler
{
public:
    WoodInputHandler() { resourceType = Resource::Wood; }
};
class WoolInputHandler : public ResourceInputHandler
{
public:
    WoolInputHandler() { resourceType = Resource::Wool; }
};
static const ComponentClass<PetalInputHandler> petal = ComponentClass<PetalInputHandler>("PetalInputHandler").Base<ResourceInputHandler>();
static const ComponentClass<WoodInputHandler> wood = ComponentClass<WoodInputHandler>("WoodInputHandler").Base<ResourceInputHandler>();
static const ComponentClass<WoolInputHandler> wool = ComponentClass<WoolInputHandler>("WoolInputHandler").Base<ResourceInputHandler>();

void ResourceInputHandler::Start()
{
    CollectableInputHandler::Start();
    if (auto* handler = Get<InputHandler>())
        handler->SetPriority(InputHandler::PRIORITY_INGAME_RESOURCES);
    // It stays listed until Destroyed; neither OnActivated nor OnDeactivated here touches that
    // list.
    GamePadController::AddCollectable(this);
}

void ResourceInputHandler::Destroyed() { GamePadController::RemoveCollectable(this); }

void ResourceInputHandler::OnActivated()
{
    CollectableInputHandler::OnActivated();
    // An object used before still carries the flag of its last pickup. Left at true, OnHit would
    // return at once and it could not be collected again.
    mIsCollected = false;
    transform()->setLocalScale(Vector3::one() * 0.8f);
    if (auto* shadow = Get<ShadowMeshGenerator>())
        shadow->shadowSize = { 0.5f, 0.5f };
}

void ResourceInputHandler::OnDeactivated()
{
    // The flight component is added by FlyToCounter, so an object switched off without having been
    // collected has nothing to end here.
    if (auto* flight = Get<FlyTowardsRessourceDisplay>())
        flight->Arrive(false);
}

int ResourceInputHandler::GetHighlightMask() const
{
    // Being collected goes before the type: a star in flight reports the collected mask and no
    // longer the one for stars.
    if (mIsCollected)
        return HighlightProperties::HIGHLIGHT_RESOURCE_COLLECTED;
    return resourceType == Resource::HappyStars ? HighlightProperties::HIGHLIGHT_HAPPY_STAR : HighlightProperties::HIGHLIGHT_RESOURCE;
}

// ---------------------------------------------------------------- The pad's cursor

bool ResourceInputHandler::CanBeAttracted() const
{
    // The limit is asked for this resource alone, so a full store of wool doesn't keep the cursor
    // from a star. Without a manager nothing is attracted.
    const ResourceManager* purse = GlobalGameObjects::ResourceManager();
    return CollectableInputHandler::CanBeAttracted() && !mIsCollected && !DoNotCollect && purse && !purse->IsAtResourceLimit(resourceType);
}

// With a full storage only a press counts: it offers a larger one.
void ResourceInputHandler::CollectWithGamepad(GamePadDevice& gamePad)
{
    // At the limit CanBeAttracted is false, so only the tap lets the call through, and OnHit can
    // then make its offer.
    if (CanBeAttracted() || WasTapped(gamePad))
        CollectableInputHandler::CollectWithGamepad(gamePad);
}

// ---------------------------------------------------------------- Picking up

void ResourceInputHandler::OnHit(bool isInput)
{
    const ResourceManager* purse = GlobalGameObjects::ResourceManager();
    // A second hit during the flight would otherwise add a second unit. Without a manager the
    // object simply remains collectable.
    if (mIsCollected || !purse)
        return;
    // Asked afresh at each hit, so a pickup refused once can still be collected if room is made
    // before its time runs out.
    if (!purse->IsAtResourceLimit(resourceType))
        return CollectResource();

    mWasTapped = false;                                         // there may be room later
    // Started once and not prolonged: with refused hits at 0 and 30 seconds it is still lost at
    // 60.
    if (!mGettingLost)
        mGettingLost = StartRoutine(GetLost());
    // Other hits start the timer as well, but only the player's own input may bring up an offer.
    if (isInput)
        OfferLargerStorage();
}

void ResourceInputHandler::CollectResource()
{
    // Set before the inputs are released and the unit is added, so a hit set off by either would
    // be turned away in OnHit.
    mIsCollected = true;
    if (auto* handler = Get<InputHandler>())
        handler->ReleaseAllInputs(true);
    // No test for null is needed, as OnHit, the only caller, has just made it.
    GlobalGameObjects::ResourceManager()->AddTemporary(resourceType, 1);
    // A derived class may play something else here, but only FlyToCounter stops the timer of an
    // earlier refused hit. An override that never gets there would let the object be pooled when
    // that time is up.
    PlayOnHitAnimation();
    ReportChallenges();
}

// Adds nothing to the storage: CollectResource and SetCollected have done that before they get
// here, and any other caller has to see to it as well.
void ResourceInputHandler::FlyToCounter()
{
    mIsCollected = true;
    // After a refused hit the timer may still be running, and it would pool the object in the
    // middle of its flight.
    StopRoutine(mGettingLost);
    object()->Add<FlyTowardsRessourceDisplay>()->Init(resourceType);
}

Routine ResourceInputHandler::GetLost()
{
    // Nothing is tested after the wait, because collecting stops this routine through
    // FlyToCounter.
    co_await Seconds(TIME_WITH_FULL_STORAGE);
    ObjectPool::GetInstance().TryToPoolObject(object(), true);
}

void ResourceInputHandler::OfferLargerStorage()
{
    ResourceDisplay* display = GlobalGameObjects::ResourceDisplay();
    if (!display)
        return;
    display->ShowTutorial(resourceType);
    // While this tutorial is available it takes the place of both the animation and the popup.
    if (TutorialSystem::GetTutorialState<TutorialIncreaseStorage>() == Tutorial::TutorialState::kStateAvailable)
        return;
    display->PlayResourceAnimation(resourceType, ResourceDisplay::ResourceAnimation::kFull);

    auto offer = std::make_shared<PopupQueue::PopupStorageIncreaseParameters>();
    offer->resourceType = resourceType;
    offer->resourceInputHandler = this;
    offer->ShouldPause = false;
    offer->ShopVisibility = PopupQueue::Visibility::kShow;
    offer->PopupPriority = PopupQueue::PopupPriorities::kLow;
    // The queue is searched for this very offer, the open popup only for its kind: an open offer
    // for wool also holds back one for wood.
    if (!PopupQueue::PopupAlreadyInQueue(*offer) && !PopupQueue::IsOpenWith<PopupQueue::PopupStorageIncreaseParameters>())
        PopupQueue::CreatePopup<PopupStorageIncrease>(offer);
}

// Calls OnChallengeProgress once for each listed type, from left to right, with the same position.
template <class... Challenges> static void Report(Vector3 position)
{
    (ChallengeController::OnChallengeProgress<Challenges>(position), ...);
}

void ResourceInputHandler::ReportChallenges() const
{
    const Vector3 position = transform()->position() + Checkmark::OFFSET_SHEEP;
    switch (resourceType)
    {
    case Resource::HappyStars:
        Report<ChallengeCollectHappystars, GemChallengeCollectHappystars, ItemChallengeCollectHappystars>(position);
        return ChallengeController::OnChallengeProgress<ChallengeCollectHappystarSingle>(5, true, NO_ITEM, position);
    case Resource::Wool:
        return Report<ChallengeCollectWool, GemChallengeCollectWool, ItemChallengeCollectWool>(position);
    case Resource::Wood:
        return Report<ChallengeCollectWood, GemChallengeCollectWood, ItemChallengeCollectWood>(position);
    case Resource::Petal:
        return Report<ChallengeCollectPetals, GemChallengeCollectPetals, ItemChallengeCollectPetals>(position);
    case Resource::Gem:
        return;
    }
}

// ---------------------------------------------------------------- Saved games

// On the ground, wherever it jumps at the moment.
Vector3 ResourceInputHandler::GetPositionForSaveGame() const
{
    Vector3 position = transform()->position();
    // Only the height is replaced. Without a world generator the current one is kept.
    if (WorldGenerator* ground = GlobalGameObjects::WorldGenerator())
        position.y = ground->GetGroundHeight(position);
    return position;
}

void ResourceInputHandler::SetPosition(Vector3 position) { transform()->setPosition(position); }

// A pickup saved in mid-flight adds its unit on loading and starts its flight over. This bypasses
// CollectResource, so the challenges aren't told again, and the storage limit isn't asked. For
// false there is nothing to do, since a new object starts that way.
void ResourceInputHandler::SetCollected(bool collected)
{
    ResourceManager* purse = GlobalGameObjects::ResourceManager();
    if (!collected || !purse)
        return;
    purse->AddTemporary(resourceType, 1);
    FlyToCounter();
}
