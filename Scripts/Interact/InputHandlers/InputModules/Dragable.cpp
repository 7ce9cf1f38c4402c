/*
 * Turns a long press on a prop into a placement and deals with the outcome. The wait is timed by a
 * LongPressable if the object has one, else by InputUpdate, and both lead to StartMoveObject. That
 * hands the press to a placement handler with callbacks for accepting, cancelling and the dustbin.
 * While it is placed, the shop's hold is taken and the listed parts are inactive;
 * StopDraggingObject undoes both on each way out.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Dragable.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Interact/InputHandlers/InputModules/MoveCamera.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Items/Tombstone.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupYesNo.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/PlaceableObjectData.h"

class ChallengeRemoveObject;
class ChallengeReviveSheep;
class TutorialMoveObjects;

const ComponentClass<Dragable> Dragable::registered = ComponentClass<Dragable>("Dragable")
    .Base<IInputModule>()
    .Field("requiresLongpress", &Dragable::requiresLongpress)
    .Field("deactivateDuringDrag", &Dragable::deactivateDuringDrag);

void Dragable::Init()
{
    auto* longPress = Get<LongPressable>();
    mLongPressIndicatorAvailable = longPress != nullptr;
    if (longPress)
        longPress->callbackSuccess.Add(this, &Dragable::OnLongPress);
}

// ---------------------------------------------------------------- The press

bool Dragable::IsValidLongpressLocation(Vector2)
{
    auto* data = Get<PlaceableObjectData>();
    return data && data->GetShopItem();
}

// Also called in each frame in which a pad's button is up, so the wait and the starting place
// count from the last such frame.
void Dragable::CountAnew()
{
    mTimer = 0;
    mDrag = {};
    mStartPosition = transform()->position();
}

void Dragable::InputBegin()
{
    // Has to come first, as StartMoveObject puts the object back to mStartPosition.
    CountAnew();
    if (!requiresLongpress)
        StartMoveObject();
}

void Dragable::InputUpdate(Vector2 movement)
{
    const Camera* camera = Camera::Game();
    // With a LongPressable its callback starts the move, and a second clock here would start it
    // again.
    if (mLongPressIndicatorAvailable || !camera)
        return;
    constexpr float depth = 10;
    constexpr float farthest = 0.5f;
    const Vector2 middle = Vector2(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())) / 2;
    // Two points at the same depth, one of them shifted by the movement, give the way in world
    // units. It is a sum with signs: beyond 0.5 the clock stands still, and it goes on from where
    // it was if the press comes back.
    mDrag += camera->ScreenToWorld({ middle + movement, depth }) - camera->ScreenToWorld({ middle, depth });
    if (mDrag.magnitude() >= farthest)
        return;
    mTimer += Time::DeltaTime();
    if (mTimer > Config::LongPressDuration())
        StartMoveObject();
}

bool Dragable::PressBegin(const Press&)
{
    InputBegin();
    return false;
}

bool Dragable::PressUpdate(const Press& press)
{
    const bool isHeld = !press.pad || press.pad->GetButton(GamePadButton::kButtonA);        // a pad may stay longer than its button
    if (isHeld)
        InputUpdate(press.movement);
    else
        CountAnew();
    return false;
}

// ---------------------------------------------------------------- Moving it

void Dragable::StartMoveObject()
{
    const InputMaster* master = GlobalGameObjects::InputMaster();
    const Camera* camera = Camera::Game();
    // Leaves before the timer is reset and before any callback, so a press that is still held
    // tries again in the next frame.
    if (!master || !camera || master->HasExclusiveHandler() || PopupQueue::IsOpenWith<PopupQueue::PopupSpeechbubbleParameters>())
        return;
    mTimer = 0;
    startedDraggingCallback();
    transform()->setPosition(mStartPosition);           // what can be thrown has been lifted by now
    const Vector2 place = camera->WorldToScreen(transform()->position());
    auto* placement = PlaceablePropInputHandler::CreateObject(
        object(), [this](InputHandler*) { OnDragAccepted(); }, [this] { OnDragCanceled(); }, [this] { OnDustBin(); }, nullptr, true, place);
    // The start has been announced already, so listeners need the cancel to match it. Nothing is
    // held or hidden yet, and there is nothing else to undo.
    if (!placement)
        return draggingCanceledCallback();
    placement->SaveOffset();
    mHolds.Take(PopupHolds::Hold::kShopAway);
    if (auto* handler = Get<ModularInputHandler>())
    {
        handler->GiveInputsToHandler(*placement);
        handler->ReleaseAllInputs(false);
    }
    if (auto* camera = Get<MoveCamera>())
        camera->ReleaseCamera();
    for (SceneObject* part : deactivateDuringDrag)
        if (part)
            part->setActive(false);
}

void Dragable::StopDraggingObject()
{
    mHolds.GiveBack();
    for (SceneObject* part : deactivateDuringDrag)
        if (part)
            part->setActive(true);
}

void Dragable::OnDragAccepted()
{
    // Undone before the callback, so that listeners find the parts active again.
    StopDraggingObject();
    draggingSuccessfulCallback();
}

void Dragable::OnDragCanceled()
{
    StopDraggingObject();
    draggingCanceledCallback();
}

// ---------------------------------------------------------------- Throwing it away

void Dragable::OnDustBin()
{
    // The hold goes back while the question is open, but the parts stay inactive until the answer.
    // Both answers reach StopDraggingObject, by way of RemoveObject or OnDragCanceled.
    mHolds.GiveBack();
    auto question = std::make_shared<PopupQueue::PopupYesNoParameters>();
    question->Title = "T_POPUP_DELETE_OBJECT";
    // The answer comes later, when the object may be gone, so the callbacks keep a Ref and test
    // it.
    question->CallbackConfirm = [self = Ref<Dragable>(this)] { self ? self->RemoveObject() : void(); };
    question->CallbackCancel = [self = Ref<Dragable>(this)] { self ? self->OnDragCanceled() : void(); };
    PopupQueue::CreatePopup<PopupYesNo>(question);
}

void Dragable::RemoveObject()
{
    // The parts are switched on before the object goes to the pool, or it could come back without
    // them. Pooling stays last, as the callbacks and the checkmark still need the object and its
    // position.
    StopDraggingObject();
    objectRemovedCallback();
    const Vector3 checkmark = transform()->position() + Checkmark::OFFSET_SHEEP;
    TutorialSystem::FinishTutorial<TutorialMoveObjects>(0, false, checkmark);
    ChallengeController::OnChallengeProgress<ChallengeRemoveObject>(checkmark);
    if (Get<Tombstone>())
        ChallengeController::OnChallengeProgress<ChallengeReviveSheep>(checkmark);
    TutorialSystem::OnObjectRemoved(object());
    ObjectPool::GetInstance().TryToPoolObject(object(), true);
}
