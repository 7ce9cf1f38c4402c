/*
 * Lets a loose object be grabbed, dropped on a highlighted target or thrown, and takes it away
 * after a while if timeForAutoRemove is above 0. A grab puts its physics to sleep; a throw wakes
 * them through Fall, and so does a release that finds no use for the item. When the input ends,
 * CheckMotion waits for the object to come to rest. The hand and RemoveLater share mGrabbed, the
 * scene time up to which the object must not be removed.
 */
#include "Scripts/Interact/InputHandlers/InputModules/TossableItem.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/Dragable.h"
#include "Scripts/Interact/ObjectHighlightHandler.h"
#include "Scripts/Items/Die.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/PhysicObject.h"

#include <limits>

const ComponentClass<TossableItem> TossableItem::registered = ComponentClass<TossableItem>("TossableItem")
    .Base<DragAndTossable>()
    .Interface<IHighlightRequester>()
    .Interface<IResetable>()
    .Field("itemType", &TossableItem::itemType)
    .Field("timeForAutoRemove", &TossableItem::timeForAutoRemove)
    .Field("highlightProperties", &TossableItem::highlightProperties);

// No scene time gets past this value, so RemoveLater keeps waiting while mGrabbed holds it.
static constexpr float kHeld = std::numeric_limits<float>::max();

void TossableItem::Start()
{
    DragAndTossable::Start();
    mPhysicObject = Get<PhysicObject>();
    if (auto* move = Get<Dragable>())                   // which takes it out of the hand
    {
        move->draggingSuccessfulCallback.Add(this, &TossableItem::Fall);
        move->draggingCanceledCallback.Add(this, &TossableItem::Fall);
    }
    Reset();
}

void TossableItem::Destroyed()
{
    StopLookingForTargets();
    DragAndTossable::Destroyed();
}

void TossableItem::Reset()
{
    mGrabbed = -1;
    // Reset may run again on the same object, and a countdown still running from before would
    // remove it too early.
    StopRoutine(mRemoval);
    if (timeForAutoRemove > 0)
        mRemoval = StartRoutine(RemoveLater());
}

// ---------------------------------------------------------------- In the player's hand

void TossableItem::OnObjectGrabbed()
{
    mGrabbed = kHeld;
    if (!mPhysicObject)
        return;
    mPhysicObject->Sleep();
    mPhysicObject->PerformUpdate(false);
}

float TossableItem::GetCollisionHeight(Vector3 obstacle) const { return mPhysicObject ? mPhysicObject->GetCollisionHeight(obstacle) : obstacle.y; }

void TossableItem::InputUpdate(Vector2 delta, Vector2 screenPos, HeightMode heightMode)
{
    DragAndTossable::InputUpdate(delta, screenPos, heightMode);
    constexpr float nearby = 0.3f;                      // inches
    // At 200 dpi the finger must get more than 60 pixels away from its start before targets are
    // looked for, so a tap with a slight tremble asks for none.
    if (Distance(screenPos, inputStart()) <= nearby * ScreenData::dpi())
        return;
    if (ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler())
        highlights->AddHighlightRequester(this);
}

HighlightProperties TossableItem::GetHighlightProperties() { return { object(), highlightProperties, transform()->position(), false }; }

InputHandler* TossableItem::HighlightedTarget() const
{
    const ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler();
    return highlights ? highlights->GetHighlightedObject(this) : nullptr;
}

void TossableItem::StopLookingForTargets()
{
    if (ObjectHighlightHandler* highlights = GlobalGameObjects::ObjectHighlightHandler())
        highlights->RemoveHighlightRequester(this);
}

// ---------------------------------------------------------------- Let go

void TossableItem::InputEnd()
{
    DragAndTossable::InputEnd();
    // Comes after the base class has dealt with the end of the input, since HighlightedTarget
    // looks up the target under this requester.
    StopLookingForTargets();
    if (object()->isParked() || IsMarked(object()))     // it was used
        return;
    // After a quick second grab the check of the first may still be waiting; two of them could
    // call a sheep twice.
    StopRoutine(mMotionCheck);
    mMotionCheck = StartRoutine(CheckMotion());
}

void TossableItem::Fall()
{
    if (!mPhysicObject)
        return;
    mPhysicObject->PerformUpdate(true);
    mPhysicObject->WakeUp();
}

void TossableItem::OnObjectTossed(Vector3 force)
{
    // A throw at second 20 keeps RemoveLater waiting until second 25, even if the object lies
    // still sooner.
    mGrabbed = Time::SinceSceneLoad() + MIN_TIME_BETWEEN_LETTING_GO_AND_REMOVAL;
    Fall();
    // Fall has to come first, so that the force meets an object that is awake and updated again.
    if (mPhysicObject)
        mPhysicObject->AddForce(force * 1.5f);
}

void TossableItem::OnObjectReleased()
{
    mGrabbed = Time::SinceSceneLoad() + 2;
    const InputHandler* target = HighlightedTarget();
    // When UseItem returns true the object has been handed to the pool and must not be woken; on
    // false nothing has happened to it yet, and it has to fall.
    if (!target || !UseItem(target->object()))
        Fall();
}

// Needs a target with an InputHandler, a shop and an item of that type. If one is missing, it
// returns false before anything has changed; otherwise the effect and the challenges come first
// and the object goes to the pool last.
bool TossableItem::UseItem(SceneObject* target)
{
    const ShopItemHolder* shop = ShopItemHolder::GetInstance();
    InputHandler* handler = target ? target->Get<InputHandler>() : nullptr;
    ShopItem* item = shop && itemType != NO_ITEM ? shop->GetItem(itemType) : nullptr;
    if (!handler || !item)
        return false;
    item->ActivateItem(handler, true);
    item->UpdateChallenges(1, target);
    ObjectPool::GetInstance().TryToPoolObject(object(), true);
    return true;
}

// ---------------------------------------------------------------- Lying there

// Where it comes to rest, a sheep may want it.
Routine TossableItem::CheckMotion()
{
    // Waits before it looks, so an object just woken has a frame to get moving. Without a
    // PhysicObject the loop ends after that one frame.
    do
        co_await EndOfFrame();
    while (mPhysicObject && !mPhysicObject->isSleeping());
    // The player may have picked it up again by now, and then no sheep is called.
    if (!HasInputs())
        BounceOnTap::CallSheep(*object());
}

Routine TossableItem::RemoveLater()
{
    co_await Seconds(timeForAutoRemove);
    // Both must be over, the time set in mGrabbed and the motion: an object still rolling when its
    // time is up stays until it sleeps.
    while (mGrabbed >= Time::SinceSceneLoad() || (mPhysicObject && !mPhysicObject->isSleeping()))
        co_await NextFrame();
    object()->GetOrAdd<Die>();
    if (auto* collider = Get<Collider>())
        collider->setEnabled(false);
}
