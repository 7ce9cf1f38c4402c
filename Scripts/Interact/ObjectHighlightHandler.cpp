#include "Scripts/Interact/ObjectHighlightHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Interact/Highlightable.h"
#include "Scripts/Interact/IHighlightRequester.h"
#include "Scripts/Interact/InputHandlers/CollectableObjects/CollectableInputHandler.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/FlyingObjectModule.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/World/PlaceableObject.h"

#include <algorithm>
#include <limits>

const ComponentClass<ObjectHighlightHandler> ObjectHighlightHandler::registered = ComponentClass<ObjectHighlightHandler>("ObjectHighlightHandler");

static bool IsPlaying()
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    return !states || states->GetState() == StateHandler::State::Game;
}

// ---------------------------------------------------------------- Who looks for something

void ObjectHighlightHandler::AddHighlightRequester(IHighlightRequester* requester)
{
    if (!requester || Find(requester))
        return;
    mHighlightRequesters.push_back({ requester, {} });
    if (mHighlightCursors.size() < mHighlightRequesters.size())
        mHighlightCursors.push_back(CreateCursor());
    // At once: the press that wakes a pad is meant for what its cursor was left at.
    if (IsPlaying())
        UpdateRequest(mHighlightRequesters.back(), mHighlightCursors[mHighlightRequesters.size() - 1]);
}

void ObjectHighlightHandler::RemoveHighlightRequester(IHighlightRequester* requester)
{
    if (std::erase_if(mHighlightRequesters, [&](const Request& request) { return request.requester == requester; }) > 0)
        HideCursors();
}

InputHandler* ObjectHighlightHandler::GetHighlightedObject(const IHighlightRequester* requester) const
{
    const Request* request = Find(requester);
    return request ? request->highlighted.get() : nullptr;
}

const ObjectHighlightHandler::Request* ObjectHighlightHandler::Find(const IHighlightRequester* requester) const
{
    const auto found = std::find_if(
        mHighlightRequesters.begin(), mHighlightRequesters.end(), [&](const Request& request) { return requester && request.requester == requester; });
    return found == mHighlightRequesters.end() ? nullptr : &*found;
}

// ---------------------------------------------------------------- Each frame

void ObjectHighlightHandler::Update()
{
    if (!IsPlaying())
        return;
    if (std::erase_if(mHighlightRequesters, [](const Request& request) { return !request.requester; }) > 0)
        HideCursors();
    for (size_t i = 0; i < mHighlightRequesters.size(); ++i)
        UpdateRequest(mHighlightRequesters[i], mHighlightCursors[i]);
}

void ObjectHighlightHandler::UpdateRequest(Request& request, SceneObject* display)
{
    const HighlightProperties wanted = request.requester->GetHighlightProperties();
    InputHandler* closest = FindClosest(wanted);
    const bool changed = request.highlighted != closest;
    request.highlighted = closest;
    if (const auto* cursor = dynamic_cast<CursorInputHandler*>(request.requester.get()); cursor && changed && cursor->GetGamePad())
        cursor->GetGamePad()->UpdateGamePadHints();
    if (!display)
        return;
    display->setActive(closest != nullptr);
    if (closest)
        Frame(*closest, *display);
}

// ---------------------------------------------------------------- The nearest of the wanted kinds

static bool IsWanted(const InputHandler& handler, const HighlightProperties& wanted)
{
    const std::vector<Highlightable*> kinds = handler.object()->AllInChildren<Highlightable>();
    return std::any_of(kinds.begin(), kinds.end(), [&](const Highlightable* kind) { return (kind->GetHighlightMask() & wanted.bitmask) != 0; });
}

static float SqrDistance(InputHandler& handler, const HighlightProperties& wanted)
{
    const Vector3 position = handler.transform()->position();
    if (!wanted.useScreenSpace)
    {
        // Whoever is dragged over the ground onto a high toy, as one sees it, gets behind it.
        static constexpr float kBehindCounts = 0.5f;
        Vector3 way = position - wanted.position;
        way.z *= way.z < 0 ? kBehindCounts : 1;
        return way.sqrMagnitude();
    }
    const Camera* camera = handler.GetReferenceCamera();
    return camera ? (camera->WorldToScreen(position + handler.averageColliderCenter()) - wanted.position).sqrMagnitude()
                  : std::numeric_limits<float>::infinity();
}

// What one sees under a cursor is meant, even where the middle of something beside it is nearer. Through the holes of a picture
// one sees what stands behind it. What a sheep thinks of stands for the sheep.
static bool IsUnder(InputHandler& handler, Vector2 cursor)
{
    const Camera* camera = handler.GetReferenceCamera();
    if (!camera)
        return false;
    const Ray ray = camera->ScreenRay(cursor);
    const auto isSeenIn = [&ray](const SceneObject* thing) {
        return thing && std::ranges::any_of(thing->AllInChildren<SpriteRenderer>(), [&ray](const SpriteRenderer* one) { return one->IsHit(ray); });
    };
    const auto* sheep = handler.Get<FlockSheep>();
    return isSeenIn(handler.object()) || (sheep && isSeenIn(sheep->thought()));
}

// Sheep, pickups and what a lesson points at come before the scenery, as they do for fingers: half the way is enough.
static bool IsSought(const InputHandler& handler)
{
    return handler.GetPriority() >= InputHandler::PRIORITY_INGAME_HIGHLIGHT && handler.GetPriority() < InputHandler::PRIORITY_INGAME_UI;
}

// Pickups that there's no room for pile up. One is only meant by who points right at it.
static bool IsLeftOver(const InputHandler& handler)
{
    const auto* pickup = handler.Get<CollectableInputHandler>();
    return pickup && !pickup->CanBeAttracted();
}

static bool IsOnInterface(const InputHandler& handler) { return handler.object()->layer() == LayerID::UI; }

static InputHandler* FindInSky(const InputMaster& master, Vector2 place)
{
    InputHandler* taker = nullptr;
    InputHandler* listener = nullptr;
    if (const Camera* game = Camera::Game())
        master.FindTargets(game->ScreenRay(place), place, taker, listener);
    return taker && taker->Get<FlyingObjectModule>() ? taker : nullptr;
}

// What a finger would get there, and not what that hides. Only a cloud comes before the level's bar that lies over it: a finger
// taps the one and drags the other, but a pad's press is for one of them, and the long bar can be pointed at beside the cloud.
static InputHandler* FindPressed(InputMaster& master, const HighlightProperties& wanted)
{
    InputHandler* listener = nullptr;
    InputHandler* taker = master.HitTargets(wanted.position, [&](InputHandler& handler) { listener = &handler; }, false, false);
    InputHandler* pressed = taker ? taker : listener;
    if (InputHandler* cloud = pressed && pressed->Get<ExperienceDisplay>() ? FindInSky(master, wanted.position) : nullptr)
        pressed = cloud;
    // A press leaves the cursor on the thing's middle, which a button may hide. Who presses on still means the thing.
    if (InputHandler* before = wanted.pressedBefore; before && pressed && IsOnInterface(*pressed) && IsWanted(*before, wanted))
        return before;
    return pressed && pressed->object() != wanted.highlightRequester ? pressed : nullptr;
}

namespace
{
// The less the better: what is seen under the cursor comes before anything beside it, and there the foremost.
struct Fit
{
    bool isBeside = true;
    float depth = 0;                                    // of what lies under the cursor
    float sqrDistance = std::numeric_limits<float>::infinity();         // of what lies beside it
    auto operator<=>(const Fit&) const = default;
};
}

// Of two that fit alike the first one stays.
InputHandler* ObjectHighlightHandler::FindClosest(const HighlightProperties& wanted)
{
    InputMaster* master = GlobalGameObjects::InputMaster();
    if (!master)
        return nullptr;
    InputHandler* pressed = wanted.isPress ? FindPressed(*master, wanted) : nullptr;
    if (pressed && IsWanted(*pressed, wanted))
        return pressed;
    const float farthest = wanted.useScreenSpace ? 250 * ScreenData::densityScale() : 2;
    InputHandler* closest = nullptr;
    Fit best;
    for (InputHandler* handler : master->CurrentlyActiveInputHandlers())
    {
        if (!handler || handler->object() == wanted.highlightRequester)
            continue;
        const float sqrDistance = SqrDistance(*handler, wanted);
        const bool canTakeIt = wanted.useScreenSpace ? handler->isActiveAndEnabled() : handler->WantsToClaim();
        if (sqrDistance > farthest * farthest || !canTakeIt || !IsWanted(*handler, wanted))
            continue;
        // Who points at a bucket may mean the sheep beside it, but neither moves the well there nor takes a photo. A lesson's arrow,
        // though, stands for the button that it points at.
        if (pressed && (handler->Get<PlaceableObject>() || (IsOnInterface(*handler) && !IsOnInterface(*pressed))))
            continue;
        const bool isUnder = wanted.useScreenSpace && IsUnder(*handler, wanted.position);
        const Fit fit = isUnder ? Fit{ false, 1 - handler->GetInputValue(wanted.position), 0 }
                                : Fit{ true, 0, sqrDistance / (wanted.isPress && IsSought(*handler) ? 4 : 1) };
        if (fit >= best || (wanted.useScreenSpace && fit.isBeside && IsLeftOver(*handler)))
            continue;
        closest = handler;
        best = fit;
    }
    return closest;
}

bool ObjectHighlightHandler::IsSeenAt(Vector2 place, int kinds, float beside)
{
    const HighlightProperties wanted = { .bitmask = kinds, .position = place, .useScreenSpace = true };
    InputHandler* closest = FindClosest(wanted);
    return closest && (IsUnder(*closest, place) || SqrDistance(*closest, wanted) < beside * beside);
}

// ---------------------------------------------------------------- The frame around it

SceneObject* ObjectHighlightHandler::CreateCursor() const
{
    const Camera* interface = GlobalGameObjects::UICamera();
    SceneObject* look = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "HighlightCursor");
    if (!interface || !look)
        return nullptr;
    SceneObject* carrier = SceneObject::Create("Highlighting", interface->object());
    SceneObject* cursor = Copy(look, carrier);
    cursor->transform()->setLocalPosition({});
    cursor->setName("HighlightingCursor_" + std::to_string(mHighlightRequesters.size()));
    cursor->setActive(false);
    return cursor;
}

void ObjectHighlightHandler::HideCursors()
{
    for (SceneObject* cursor : mHighlightCursors)
        if (cursor)
            cursor->setActive(false);
}

void ObjectHighlightHandler::Frame(InputHandler& handler, SceneObject& cursor)
{
    const Camera* interface = GlobalGameObjects::UICamera();
    if (!interface)
        return;
    const auto [upperRight, upperLeft, lowerRight, lowerLeft] = Helper::CalculateCursorWorldPositionForInputHandler(handler, *interface);
    const Vector3 corners[] = { upperRight, lowerLeft, lowerRight, upperLeft };       // in the order of the look's sprites
    const std::vector<SpriteRenderer*> sprites = cursor.AllInChildren<SpriteRenderer>();
    for (size_t i = 0; i < std::min(sprites.size(), std::size(corners)); ++i)
    {
        sprites[i]->transform()->setPosition(corners[i]);
        sprites[i]->setColor(Color::white());
    }
}
