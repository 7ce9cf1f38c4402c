// What a photo shows, and which challenges that counts for.
#include "Scripts/General/ScreenshotManager.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Maths/Geometry.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputArea.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Items/SnowballController.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/AI/PlanInteraction.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateFlashed.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialObject.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/PhysicObject.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <set>

class ChallengeAdventureFindGhost;
class ChallengePhotoCameraLook;
class ChallengePhotoConversation;
class ChallengePhotoCountSheep;
class ChallengePhotoDecoVariations;
class ChallengePhotoEasterDeco;
class ChallengePhotoFly;
class ChallengePhotoLightningSheep;
class ChallengePhotoMoaiSelfie;
class ChallengePhotoNaked;
class ChallengePhotoRoll;
class ChallengePhotoSilence;
class ChallengePhotoSnowman;

using enum ObjectPool::ObjectType;

// So much of a thing must be on the photo.
static constexpr float ENOUGH = 0.25f;
// Asked of a sheep before its state counts, such as naked or rolling.
static constexpr float MOST = 0.5f;
// Above this a sheep counts as wholly on the photo, whichever way it looks.
static constexpr float ALL = 0.9f;

// ---------------------------------------------------------------- How much of a thing is seen

namespace
{
// The corners aren't clipped and may lie outside the screen; only the visible part takes the
// screen's edges into account.
struct OnScreen
{
    Vector2 from;                                       // pixels
    Vector2 to;
    float visible = 0;                                  // 0..1
};
}

// Tells where a box lies on the screen and which part of its area is seen. Needs a game camera.
static OnScreen Project(const Bounds& bounds)
{
    const Camera& camera = *Camera::Game();
    // Depth is left out, so both corners are projected at the distance of the box's middle.
    const Vector3 half = { bounds.extents.x, bounds.extents.y };
    OnScreen result{ camera.WorldToScreen(bounds.center - half), camera.WorldToScreen(bounds.center + half) };
    const auto [from, to] = std::pair(result.from, result.to);
    const float area = (to.x - from.x) * (to.y - from.y);
    // What lies behind the banner at the top doesn't count as seen.
    const float top = static_cast<float>(Screen::Height()) - Config::GetAdHeight(true);
    // Clips to the screen: from -50 to 150 on a screen 1000 wide leaves 150 of 200 pixels, which
    // is 0.75 if the full height is seen.
    const float width = std::min(to.x, static_cast<float>(Screen::Width())) - std::max(from.x, 0.f);
    const float height = std::min(to.y, top) - std::max(from.y, 0.f);
    // A box without area stays at 0 and isn't divided by. Each side is held at 0 or more before
    // multiplying, because a box beyond two edges has two negative sides, whose product would be
    // positive.
    if (area > 0)
        result.visible = std::max(width, 0.f) * std::max(height, 0.f) / area;
    return result;
}

// Its own area, or else whatever the player can touch of it. None: nothing, right now.
static std::optional<Bounds> TouchBounds(const SceneObject& object)
{
    if (const auto* area = object.InChildren<InputArea>())
        return Bounds(area->GetCenter(), area->GetSize());
    // Starting empty lets the first collider set the box, instead of stretching some default one.
    std::optional<Bounds> all;
    for (const Collider* collider : object.AllInChildren<Collider>())
        if (collider->object()->layer() == LayerID::RaycastOnly)
        {
            if (all)
                all->Encapsulate(collider->bounds());
            else
                all = collider->bounds();
        }
    return all;
}

static bool IsVisible(const SceneObject& object)
{
    const std::optional<Bounds> bounds = TouchBounds(object);
    // Strictly more than a quarter: exactly 0.25 isn't enough.
    return bounds && Project(*bounds).visible > ENOUGH;
}

static bool AnyVisible(ObjectPool::ObjectType type)
{
    return std::ranges::any_of(ObjectPool::GetInstance().GetObjectsInPasture(type), [](const SceneObject* object) { return IsVisible(*object); });
}

// ---------------------------------------------------------------- Sheep

void ScreenshotManager::CountVisibleSheep()
{
    for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
        if (sheep)
            CountSheep(*sheep);
}

// Judges a sheep in steps. More than a quarter seen makes it count at all, more than half lets its
// state count, and for its look or conversation it must be almost whole or face the middle.
void ScreenshotManager::CountSheep(FlockSheep& sheep)
{
    const std::optional<Bounds> bounds = TouchBounds(*sheep.object());
    if (!bounds)
        return;
    const OnScreen place = Project(*bounds);
    if (place.visible <= ENOUGH)
        return;
    ++mFindings.sheepQuarter;

    const auto* states = sheep.Get<SheepStateMachine>();
    const auto* mover = sheep.Get<SheepMover>();
    if (place.visible > MOST)
    {
        // Each condition adds 0 or 1, so one sheep can count under several headings. A missing
        // state machine or mover adds nothing.
        mFindings.sheepNaked += !sheep.IsBaby() && sheep.GetWoolSize() == WoolSizeController::WoolSize::kSizeNone;
        mFindings.sheepRolling += states && states->Is<StateRoll>();
        mFindings.sheepLightning += states && states->Is<StateFlashed>();
        mFindings.sheepFlying += mover && mover->groundDistance() > 0.3f;
    }

    // A sheep at the edge belongs to the picture when it looks towards the middle.
    const bool facesLeft = sheep.transform()->localScale().x > 0;
    // The left edge of the sheep decides, not its middle: on a screen 1000 wide, one from 480 to
    // 620 is still at the left.
    const bool isLeft = place.from.x < static_cast<float>(Screen::Width() / 2);
    // With 0.6 seen at the left, a sheep facing left looks out of the picture and ends here, while
    // one facing right goes on. With 0.95 seen, both go on.
    if (place.visible <= ALL && facesLeft == isLeft)
        return;
    const auto* mind = sheep.Get<PlanController>();
    // The cast gives null for a plan of another kind, and then the sheep isn't in conversation.
    const auto* together = mind ? dynamic_cast<const PlanInteraction*>(mind->GetCurrentPlan()) : nullptr;
    mFindings.sheepConversation += together && together->interacting;
    mFindings.sheepCameraLook += sheep.IsLookingIntoCamera();
}

void ScreenshotManager::CountSnowballs()
{
    for (const SceneObject* object : ObjectPool::GetInstance().GetObjectsInPasture(kSheepSnowball))
    {
        const auto* ball = object->Get<SnowballController>();
        const auto* collider = object->InChildren<Collider>();
        if (!ball || !collider || Project(collider->bounds()).visible <= ENOUGH)
            continue;
        // Goes into the same count as the sheep, so a snowball also helps the sheep challenge and
        // spoils the one for an empty photo.
        ++mFindings.sheepQuarter;
        const auto* body = object->Get<PhysicObject>();
        // Only the bottom ball makes a snowman, so a stack counts once. Stacked balls in other
        // places add nothing beyond the count above.
        if (ball->stackState() == SnowballController::StackState::kStateStackedBottom)
            ++mFindings.snowmen;
        else if (ball->stackState() == SnowballController::StackState::kStateNotStacked && body)
        {
            mFindings.sheepFlying += !body->isGrounded();
            // A loose ball either flies or rolls, never both. On the ground it must move sideways,
            // in either direction, faster than 0.001.
            mFindings.sheepRolling += body->isGrounded() && std::abs(body->GetVelocity().x) > 0.001f;
        }
    }
}

// ---------------------------------------------------------------- Things

int ScreenshotManager::CountVisibleObjects(ObjectPool::ObjectType type)
{
    const std::vector<SceneObject*> objects = ObjectPool::GetInstance().GetObjectsInPasture(type);
    return static_cast<int>(std::ranges::count_if(objects, [](const SceneObject* object) { return IsVisible(*object); }));
}

// Several of a kind are one. What the shop sells as a building is no decoration.
int ScreenshotManager::CountDecoVariations()
{
    using Category = ShopItem::ShopItemCategory;
    int kinds = 0;
    std::set<ObjectPool::ObjectType> seen;
    for (const ShopItem* item : GlobalGameObjects::ShopItemHolder()->GetAllShopItems())
    {
        const Category parent = ShopItemCategoryRelations::GetParentCategoryFor(item->category);
        // An item in a subcategory counts under its parent; kNone means that its category has no
        // parent.
        const Category category = parent == Category::kNone ? item->category : parent;
        // Looking for a visible object projects the things in the pasture, so it comes last, after
        // the cheap checks.
        if ((category != Category::kDecoObjects && category != Category::kBuilding) || seen.contains(item->poolType) || !AnyVisible(item->poolType))
            continue;
        // Buildings are noted too, though they add 0: a later decoration with the same poolType is
        // then skipped. Two visible decorations of one type and one of another make 2.
        seen.insert(item->poolType);
        kinds += category == Category::kDecoObjects;
    }
    return kinds;
}

// ---------------------------------------------------------------- All of it

void ScreenshotManager::AnalyzeScreenshot()
{
    // The counting methods for sheep and snowballs only add up, so without this the numbers of the
    // last photo would run into this one.
    mFindings = {};
    CountVisibleSheep();
    CountSnowballs();
    mFindings.decoVariations = CountDecoVariations();
    mFindings.moai = CountVisibleObjects(kPropEasterIslandStatue);
    mFindings.bunnyBushes = CountVisibleObjects(kPropBunnyTree);
    mFindings.easterBaskets = CountVisibleObjects(kPropEasterBasket);
    mFindings.easterEggs = CountVisibleObjects(kPropEasterEgg);
    // Must come last, because it reads all the counts gathered above.
    ReportFindings();
}

static bool ShowsGhost()
{
    const DayController* day = GlobalGameObjects::DayController();
    const TutorialObject* ghost = TutorialSystem::GetTutorialObject("Ghost");
    // By day the ghost's object doesn't count, even if it is in view.
    return day && day->IsNight() && ghost && IsVisible(*ghost->object());
}

void ScreenshotManager::ReportFindings() const
{
    const Camera& camera = *Camera::Game();
    const Vector3 middle = camera.ScreenToWorld({ static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2, camera.nearPlane() });
    // The type comes in as an empty value, so that the lambda can deduce T from an ordinary call.
    const auto shows = [&]<class T>(std::type_identity<T>, bool isSeen) {
        if (isSeen)
            ChallengeController::OnChallengeProgress<T>(middle);
    };
    // All of a kind must be on the same photo.
    const auto counts = [&]<class T>(std::type_identity<T>, int amount) {
        // Unlike shows, this reports in any case, also an amount of 0.
        ChallengeController::OnChallengeProgress<T>(amount, false, NO_ITEM, middle);
    };
    const Findings& seen = mFindings;
    shows(std::type_identity<ChallengeAdventureFindGhost>(), ShowsGhost());
    counts(std::type_identity<ChallengePhotoCountSheep>(), seen.sheepQuarter);
    // Empty means that neither a sheep nor a snowball is seen by more than a quarter.
    shows(std::type_identity<ChallengePhotoSilence>(), seen.sheepQuarter == 0);
    shows(std::type_identity<ChallengePhotoCameraLook>(), seen.sheepCameraLook >= 1);
    shows(std::type_identity<ChallengePhotoNaked>(), seen.sheepNaked >= 1);
    shows(std::type_identity<ChallengePhotoRoll>(), seen.sheepRolling >= 1);
    shows(std::type_identity<ChallengePhotoFly>(), seen.sheepFlying >= 1);
    shows(std::type_identity<ChallengePhotoLightningSheep>(), seen.sheepLightning >= 1);
    // Each sheep in conversation adds one, so a single partner on the photo isn't enough.
    shows(std::type_identity<ChallengePhotoConversation>(), seen.sheepConversation >= 2);
    counts(std::type_identity<ChallengePhotoDecoVariations>(), seen.decoVariations);
    counts(std::type_identity<ChallengePhotoSnowman>(), seen.snowmen);
    // The statue and the look must come from the same photo, which holds because the findings
    // start afresh each time.
    shows(std::type_identity<ChallengePhotoMoaiSelfie>(), seen.moai >= 1 && seen.sheepCameraLook >= 1);
    shows(std::type_identity<ChallengePhotoEasterDeco>(), seen.bunnyBushes >= 1 && seen.easterBaskets >= 1);
}
