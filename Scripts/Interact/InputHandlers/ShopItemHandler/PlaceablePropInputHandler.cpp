/*
 * Lets the player move a prop over the pasture, be it fresh from the pool for a purchase or
 * already standing there, and then accept, cancel, delete or randomize it. CreateObject adds the
 * handler to the prop; Begin puts the prop's own behaviour to rest, takes the input and shows the
 * display. Accept, cancel, delete and deactivation all come to FinishDrag, which sets mIsOver and
 * undoes what Begin did. IsFromShop tells the two kinds of prop apart, above all in whether the
 * prop goes to the pool or wakes where it stands.
 */
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputCollider.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlacementDisplay.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Interact/RegisterButtonCombination.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Items/Fountain.h"
#include "Scripts/Items/Prop.h"
#include "Scripts/Items/RandomizableObject.h"
#include "Scripts/Items/WellController.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Shop/ShopItems/ItemPlaceable.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ColorZones/ColorTarget.h"
#include "Scripts/World/ColorZones/ColorizableMesh.h"
#include "Scripts/World/ColorZones/LightZone.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/AbsorbShadow.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LightMeshGenerator.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/HandleDekoGrass.h"
#include "Scripts/World/MoveToGround.h"
#include "Scripts/World/PlaceableObject.h"
#include "Scripts/World/PlaceableObjectData.h"

#include <algorithm>

// Only named as template arguments for FinishTutorial in ReportMove.
class AdventureTreasureHuntParrot;
class AdventureTreasureHuntScarecrow;
class AdventureTreasureHuntStake;
class TutorialMoveObjects;

const ComponentClass<PlaceablePropInputHandler> PlaceablePropInputHandler::registered =
    ComponentClass<PlaceablePropInputHandler>("PlaceablePropInputHandler").Base<PlaceableObjectInputHandler>();

using Hint = RegisterButtonCombination<PlaceablePropInputHandler>;
// Randomize and delete share a shoulder button. They don't collide, because AddButtons allows the
// randomizer only where there is no dust bin.
static const Hint hints[] = {
    { "T_CONTROLS_CONFIRM", 1, { GamePadButton::kButtonA } },
    { "T_CONTROLS_CANCEL", 2, { GamePadButton::kButtonB } },
    { "T_GAMEPAD_HINT_RANDOMIZE_PROP", 3, { GamePadButton::kButtonRightShoulderUpper }, &PlaceablePropInputHandler::HasRandomizeButton },
    { "T_GAMEPAD_HINT_DELETE", 4, { GamePadButton::kButtonRightShoulderUpper }, &PlaceablePropInputHandler::HasDustBinButton },
};

// The one placement that is going on. Begin sets it, FinishDrag clears it, and CreateObject
// refuses another one while it is set.
Ref<PlaceablePropInputHandler> PlaceablePropInputHandler::current;

// Defined here because destroying mDisplay needs the complete type of PlacementDisplay.
PlaceablePropInputHandler::PlaceablePropInputHandler() = default;
PlaceablePropInputHandler::~PlaceablePropInputHandler() = default;

PlaceablePropInputHandler* PlaceablePropInputHandler::Current() { return current; }
SceneObject* PlaceablePropInputHandler::currentlyPlaced() { return current ? current->object() : nullptr; }

// ---------------------------------------------------------------- The beginning

PlaceablePropInputHandler* PlaceablePropInputHandler::CreateObject(ObjectPool::ObjectType objectType, int variation, AcceptButtonClicked confirmCallback,
    CancelButtonClicked cancelCallback, DustBinButtonClicked dustBinCallback, ShopItem* item, bool addDustBinButton,
    std::optional<Vector2> screenPosition)
{
    ObjectPool& pool = ObjectPool::GetInstance();
    SceneObject* object = pool.GetObject(objectType, variation);
    PlaceablePropInputHandler* handler = CreateObject(object, std::move(confirmCallback), std::move(cancelCallback), std::move(dustBinCallback), item,
        addDustBinButton, screenPosition);
    // A refused placement would otherwise leave the object just taken from the pool lying in the
    // scene.
    if (object && !handler)
        pool.PoolObject(object, objectType, variation, false);
    return handler;
}

PlaceablePropInputHandler* PlaceablePropInputHandler::CreateObject(SceneObject* go, AcceptButtonClicked confirmCallback,
    CancelButtonClicked cancelCallback, DustBinButtonClicked dustBinCallback, ShopItem* item, bool addDustBinButton,
    std::optional<Vector2> screenPosition)
{
    if (!go || Current() || (item && item->itemType == ShopItem::ShopItemType::kUndefined))
        return nullptr;
    auto* data = go->Get<PlaceableObjectData>();
    // For a prop that is only moved, its own data names the item to show. Init still gets the item
    // as it was passed, so that showing one doesn't make a purchase of the move.
    const ShopItem* shown = item ? item : data ? data->GetShopItem() : nullptr;
    if (!data || !shown)
    {
        LogError("The shop doesn't know what to show for an object that is to be placed: " + go->name());
        return nullptr;
    }
    auto* handler = go->Add<PlaceablePropInputHandler>();
    if (confirmCallback)
        handler->OnAcceptButtonClicked.Add(std::move(confirmCallback));
    if (cancelCallback)
        handler->OnCancelButtonClicked.Add(std::move(cancelCallback));
    if (dustBinCallback)
        handler->OnDustBinButtonClicked.Add(std::move(dustBinCallback));
    // Both must be set before Begin, which asks IsFromShop and reads mObjectData.
    handler->Init(item);
    handler->mObjectData = data;
    handler->Begin(*shown, addDustBinButton && !TutorialSystem::IsTutorialTarget(go));
    if (screenPosition)
        handler->MoveTo(handler->GetTargetPosition(*screenPosition));
    // Taken last, after Begin and MoveTo have placed the prop. For a purchase it is thus the start
    // place on the pasture, and PutBack returns there.
    handler->mStartPosition = go->transform()->position();
    return handler;
}

void PlaceablePropInputHandler::Begin(const ShopItem& shown, bool addDustBinButton)
{
    current = this;
    mCameraController = GlobalGameObjects::CameraController();
    // Before the display is made, so that nothing the display may add to the prop is put to rest
    // with it.
    RestOwnBehaviour();
    if (InputMaster* master = GlobalGameObjects::InputMaster())
    {
        master->RegisterInputHandler(this);
        master->SetExclusiveHandler(this);
        master->AddBackButtonReceiver(this);
    }
    mDisplay = std::make_unique<PlacementDisplay>(*object(), *this, *mObjectData, shown);
    AddButtons(addDustBinButton);
    mHolds.Take(PopupHolds::Hold::kPauseButtonAway);
    mHolds.Take(PopupHolds::Hold::kPhotoButtonAway);
    mHolds.Take(PopupHolds::Hold::kExperienceAway);     // the buttons above a tall thing would lie behind it
    mHolds.Take(PopupHolds::Hold::kBookAway);
    mHolds.Take(PopupHolds::Hold::kMessagesWait);

    // What isn't bought yet isn't saved; what is moved is saved where it came from.
    if (IsFromShop())
    {
        if (auto* mark = Get<SaveGameObjectPool>())
            mark->save = false;
        mObjectData->startAtPasutreFront ? PlaceAtPastureFront() : PlaceInPastureCenter();
    }
    else
    {
        if (auto* place = Get<PlaceableObject>())
            place->StoreCurrentPosition();
        if (auto* decay = Get<DecayHandler>())
        {
            mDisplay->LeaveRoomForDecayBar();
            decay->ShowDecayBar(true);
        }
    }
    if (StateHandler* states = GlobalGameObjects::StateHandler())
        states->OnStateChanged.Add(this, &PlaceablePropInputHandler::OnStateChanged);
}

void PlaceablePropInputHandler::AddButtons(bool addDustBinButton)
{
    // Such a prop is settled by letting go of it, in InputEnd, and gets neither dust bin nor
    // randomizer.
    if (mObjectData->activateOnRelease)
        return;
    mDisplay->AddButtons([this] { OnAcceptClicked(); }, [this] { OnCancelClicked(); });
    mHasDustBin = addDustBinButton;
    mHasRandomizer = !mHasDustBin && Get<RandomizableObject>();
    if (mHasDustBin)
        mDisplay->AddDustBin([this] { OnDustBinClicked(); });
    else if (mHasRandomizer)
        mDisplay->AddRandomizer([this] { OnRandomizeClicked(); });
}

// Compares the exact class: one derived from a class in the list has to be listed itself.
template <class... T> static bool IsOneOf(const Behaviour& part) { return ((part.classInfo() == ClassInfo::Of<T>()) || ...); }

// Its looks and its place on the ground go on.
static bool GoesOnDuringPlacement(const Behaviour& part)
{
    // This handler is in the list because it is already on the prop when RestOwnBehaviour runs,
    // and would otherwise switch itself off.
    return IsOneOf<PlaceableObjectData, ColorizableObject, ColorizableMesh, LightZone, LightMeshGenerator, ShadowMeshGenerator,
        PlaceablePropInputHandler, AbsorbShadow, SaveGameObjectPool, WellController, MoveToGround, Fountain, HandleDekoGrass, ColorTarget>(part);
}

void PlaceablePropInputHandler::RestOwnBehaviour()
{
    // Only what is enabled now is remembered, so that WakeOwnBehaviour doesn't enable something
    // that was off before.
    for (Behaviour* part : object()->AllInChildren<Behaviour>())
        if (part->enabled() && part->object()->layer() != LayerID::UI && !GoesOnDuringPlacement(*part))
        {
            part->setEnabled(false);
            components.emplace_back(part);
        }
    // A press on any collider of the prop now comes here. The inactive ones are included, so that
    // a part that becomes active during the placement answers to this handler too.
    for (InputCollider* collider : object()->AllInChildren<InputCollider>(Inactive::Include))
    {
        mInputColliders.emplace_back(collider, collider->handler);
        collider->handler = this;
    }
    if (mObjectData->renderOnTop)
        for (SpriteRenderer* renderer : object()->AllInChildren<SpriteRenderer>())
        {
            // All sprites get the same order, so each one's old value is needed to bring back how
            // they lay over each other.
            mSortingOrders.emplace_back(renderer, renderer->sortingOrder());
            renderer->setSortingOrder(10);
        }
}

// What goes back to the pool stays as it is: the pool wakes it.
void PlaceablePropInputHandler::WakeOwnBehaviour()
{
    // Done for a prop from the shop as well: it would otherwise go to the pool with colliders that
    // point to a handler about to be destroyed.
    for (const auto& [collider, handler] : mInputColliders)
        if (collider)
            collider->handler = handler;
    for (const auto& [renderer, order] : mSortingOrders)
        if (renderer)
            renderer->setSortingOrder(order);
    for (const Ref<Behaviour>& part : components)
        if (part && !IsFromShop())
            part->setEnabled(true);
}

// ---------------------------------------------------------------- The buttons

static bool IsDialogOpen()
{
    const PopupManager* dialogs = GlobalGameObjects::PopupManager();
    return dialogs && dialogs->IsPopupOpen();
}

// Lets one press through per frame. With 80 stored, a press in frame 120 compares 80 with 120 and
// passes; a second one in that frame finds 120 and is refused. Once the placement is over nothing
// passes, and nothing is stored.
bool PlaceablePropInputHandler::CheckAndUpdateValidInput() { return !mIsOver && std::exchange(mLastFrameWithButtonPress, Time::Frame()) != Time::Frame(); }

void PlaceablePropInputHandler::OnAcceptClicked()
{
    if (mIsOver)
        return;
    // Comes before the frame test, so a press that only makes the icon pulse doesn't use up the
    // frame.
    if (!mCanBeUsed || IsDialogOpen())
        return mDisplay->PulseIcon();
    if (!CheckAndUpdateValidInput())
        return;
    if (!IsFromShop())
        return OnSuccess();
    auto* placeable = As<ItemPlaceable>(mItem.get());
    // Other items get the handler and do the rest themselves; OnSuccess isn't called from here for
    // them.
    if (!placeable)
        return mItem->ActivateItem(this, false);
    // The player may be asked first, and the answer may come when this has ended.
    const Ref<PlaceablePropInputHandler> self = this;
    const auto refuse = [self] {
        // OnCancelClicked does nothing in the frame of the accepted press, so a refusal that comes
        // at once leaves a prop with buttons in placement. A prop without buttons couldn't be
        // ended by the player afterwards, so it is cancelled directly.
        if (self && !self->mIsOver)
            self->mObjectData->activateOnRelease ? self->Cancel() : self->OnCancelClicked();
    };
    placeable->ActivateItem(this, [self] { self ? self->OnSuccess() : void(); }, refuse);
}

void PlaceablePropInputHandler::OnSuccess()
{
    if (mIsOver)
        return;
    // The listeners come first, while the placement still stands and the prop is where it was
    // accepted.
    OnAcceptButtonClicked(this);
    MoveConsumablesAway();
    if (!IsFromShop())
        ReportMove();
    FinishDrag();
    ReturnToPool();
}

void PlaceablePropInputHandler::ReportMove() const
{
    SceneObject* prop = object();
    const Vector3 checkmark = transform()->position() + Checkmark::OFFSET_SHEEP;
    TutorialSystem::FinishTutorial<TutorialMoveObjects>(0, false, checkmark);
    const auto* mark = Get<SaveGameObjectPool>();
    if (!mark || !Get<Prop>())
        return;
    // One offset further than the first checkmark, so that the two don't cover each other when one
    // move finishes both tutorials.
    const Vector3 higher = checkmark + Checkmark::OFFSET_SHEEP;
    using enum ObjectPool::ObjectType;
    if (mark->type == kPropParrot)
        TutorialSystem::FinishTutorial<AdventureTreasureHuntParrot>(0, false, higher, prop);
    if (mark->type == kPropStake)
        TutorialSystem::FinishTutorial<AdventureTreasureHuntStake>(0, false, higher, prop);
    if (mark->type == kPropScarecrow)
        TutorialSystem::FinishTutorial<AdventureTreasureHuntScarecrow>(0, false, higher, prop);
}

void PlaceablePropInputHandler::OnCancelClicked()
{
    if (CheckAndUpdateValidInput())
        Cancel();
}

// Doesn't test mIsOver itself: the callers have to, or the listeners would be told twice. They
// hear of it before the prop goes back, and so still find it where it was dragged to.
void PlaceablePropInputHandler::Cancel()
{
    ResetGamepadCursor();
    OnCancelButtonClicked();
    PutBack();
    FinishDrag();
    ReturnToPool();
}

void PlaceablePropInputHandler::PutBack()
{
    // The prop moves first, as the shadows and the grass are then brought up to date for its new
    // place.
    transform()->setPosition(mStartPosition);
    for (ShadowMeshGenerator* shadow : object()->AllInChildren<ShadowMeshGenerator>())
        shadow->UpdatePosition();
    DuckGrass();
}

void PlaceablePropInputHandler::OnDustBinClicked()
{
    if (mIsOver)
        return;
    // Unlike accept and cancel, the listeners come last here. They get a prop that stands at its
    // start with the drag over, so if they take it away, OnDeactivated finds mIsOver set and
    // doesn't report a cancel as well.
    PutBack();
    FinishDrag();
    OnDustBinButtonClicked();
}

void PlaceablePropInputHandler::OnRandomizeClicked()
{
    // While the icon is shown in place of the prop, a change couldn't be seen.
    if (mIsOver || mDisplay->IsIconShown())
        return;
    Get<RandomizableObject>()->ActivateNextObject();
    // The next variant may have another size than the one before.
    RecalculateColliderSize();
}

void PlaceablePropInputHandler::OnStateChanged(StateHandler::State, StateHandler::State state)
{
    // Goes straight to Cancel, so a button press in the same frame can't hold it up.
    if (state == StateHandler::State::EnvironmentChange && !mIsOver)
        Cancel();
}

// ---------------------------------------------------------------- The end

void PlaceablePropInputHandler::FinishDrag()
{
    // Needs the display and the claimed pad, so it has to run before both are given up below.
    ResetGamepadCursor();
    // Set early, so that whatever the steps below set off, such as an InputEnd or a deactivation,
    // finds the placement over and returns.
    mIsOver = true;
    current = nullptr;
    ReleaseConsumables();
    mDisplay.reset();
    mHolds.GiveBack();
    if (InputMaster* master = GlobalGameObjects::InputMaster())
    {
        master->SetExclusiveHandler(nullptr);
        master->RemoveBackButtonReceiver(this);
    }
    WakeOwnBehaviour();
    // Begin showed the bar only for a prop that was the player's already.
    if (auto* decay = Get<DecayHandler>(); decay && !IsFromShop())
        decay->HideDecayBar(true);
    if (auto* place = Get<PlaceableObject>())
        place->ReleaseStoredPosition();
    ReleaseAllInputs(false);
    Destroy(this);
}

// What came from the shop is only a picture of what was bought. It stays where it is until the frame ends: the
// purchase reports its place.
void PlaceablePropInputHandler::ReturnToPool()
{
    if (!IsFromShop())
        return;
    // The call holds the prop and not this handler, which FinishDrag has already given to Destroy.
    Helper::CallAtEndOfFrame([prop = Ref<SceneObject>(object())] { ObjectPool::GetInstance().TryToPoolObject(prop, false); }, *mItem);
}

// Somebody else took the prop off the pasture, or the scene ends.
void PlaceablePropInputHandler::OnDeactivated()
{
    if (mIsOver)
        return;
    // Listeners hear a cancel, but the prop is neither put back nor pooled here, since somebody
    // else has it now.
    OnCancelButtonClicked();
    FinishDrag();
}

void PlaceablePropInputHandler::Destroyed()
{
    // The Destroy in FinishDrag leads here too, with mIsOver set. When the game quits or a scene
    // loads, nobody is told, as the objects that FinishDrag turns to may be going as well.
    if (!mIsOver && !Engine::IsQuitting() && !Scenes::IsLoading())
        OnDeactivated();
    PlaceableObjectInputHandler::Destroyed();
}

// ---------------------------------------------------------------- Finger, mouse and pad

void PlaceablePropInputHandler::TouchBegin(int fingerId)
{
    if (Touch touch; mGetOffset && Helper::GetTouchByFingerId(fingerId, touch))
    {
        // Keeps the prop from jumping under the finger. A finger at (420, 310) on a prop seen at
        // (400, 300) gives (20, 10); when it moves to (430, 310), TouchUpdate puts the prop at
        // (410, 300).
        mInputOffset = touch.position - ScreenPosition();
        mInputStart = touch.position;
    }
    // A false flag holds back the offset for one press only: the begin of finger, mouse and pad
    // each set it again.
    mGetOffset = true;
    InputBegin();
}

void PlaceablePropInputHandler::MouseBegin(int)
{
    if (mGetOffset)
        mInputOffset = Input::MousePosition() - ScreenPosition();
    mInputStart = Input::MousePosition();
    mGetOffset = true;
    InputBegin();
}

void PlaceablePropInputHandler::GamePadBegin(int)
{
    // The pad needs no offset, since its movement is added to the place of the prop itself.
    mInputStart = ScreenPosition();
    mGetOffset = true;
    InputBegin();
}

void PlaceablePropInputHandler::TouchUpdate(int, Vector2, const Touch& touch) { InputUpdate(touch.position - mInputOffset); }
void PlaceablePropInputHandler::MouseUpdate(int, Vector2) { InputUpdate(Input::MousePosition() - mInputOffset); }

void PlaceablePropInputHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2 movement)
{
    // Moves the prop first, so that A accepts it where this frame has brought it.
    PlaceableObjectInputHandler::GamePadUpdate(gamePad, movement);
    const bool trigger = std::abs(gamePad.GetAxis(GamePadAxis::kAxisShoulderRight)) > Config::AxisPressedRatio();
    // The trigger is an axis and counts once, when it passes the ratio: with a ratio of 0.5, the
    // values 0.2, 0.7 and 0.8 give a press at 0.7 only.
    const bool center = gamePad.GetButtonDown(GamePadButton::kButtonRightShoulderUpper) || (trigger && !mRightTriggerWasPressed);
    mRightTriggerWasPressed = trigger;
    mScrollCamera = mCameraController && mCameraController->PointIsCloseToScreenEdge(gamePad.GetCursorScreenPosition(false));
    // One action per frame at most, since each of them may end the placement.
    if (gamePad.GetButtonDown(GamePadButton::kButtonA))
        OnAcceptClicked();
    else if (gamePad.GetButtonDown(GamePadButton::kButtonX) && HasShopButton())
        OnCancelClicked();
    else if (center && HasDustBinButton())
        OnDustBinClicked();
    else if (center && HasRandomizeButton())
        OnRandomizeClicked();
}

void PlaceablePropInputHandler::InputEnd()
{
    mScrollCamera = false;
    // A prop with buttons stays where it was let go and waits for one of them.
    if (!mObjectData->activateOnRelease || mIsOver)
        return;
    mCanBeUsed ? OnAcceptClicked() : Cancel();          // it has no buttons
}

void PlaceablePropInputHandler::ResetGamepadCursor()
{
    GamePadDevice* pad = GamePadController::GetGamePad(GetClaimedGamepadIndex());
    const Camera* game = Camera::Game();
    if (!pad || !game)
        return;
    // The cursor goes to the middle of the colliders; while the icon is shown it goes to the
    // position of the prop itself.
    const Vector3 middle = mDisplay && mDisplay->IsIconShown() ? Vector3() : averageColliderCenter();
    pad->SetCursorScreenPosition(game->WorldToScreen(transform()->position() + middle), true);
}

// ---------------------------------------------------------------- How it is seen

void PlaceablePropInputHandler::ShowProp() { mDisplay->SetFits(true); }

Vector3 PlaceablePropInputHandler::GetPositionForDecayBar()
{
    constexpr float offset = 0.1f;
    // Above the icon while that is shown, a little higher so that the two don't touch; otherwise
    // where the base puts it.
    return mDisplay && mDisplay->IsIconShown() ? mDisplay->PositionAboveIcon() + Vector3::up() * offset : InputHandler::GetPositionForDecayBar();
}

Camera* PlaceablePropInputHandler::GetCameraForCursorHighlights()
{
    // The icon is seen through the UI camera and the prop through the game's, so the highlight has
    // to follow whichever is shown.
    return mDisplay && mDisplay->IsIconShown() ? GlobalGameObjects::UICamera() : Camera::Game();
}
