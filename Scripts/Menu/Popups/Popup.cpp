/*
 * Takes a dialog from opening to its end. Open stores the holds and may add the dark plane; Start
 * registers for input, builds the root and runs FadeIn; FadeOutPopup blocks the buttons and runs
 * FadeOut, which ends in Finish. There the holds go back, manager and queue are told, and the root
 * is destroyed with the dialog in it. The back button and a press outside both lead to
 * CloseFromOutside. Growing and shrinking change only the root's scale and the plane's opacity.
 */
#include "Scripts/Menu/Popups/Popup.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/Menu/PopupInputhandler.h"
#include "Scripts/Interact/InputHandlers/ModalPlaneInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Menu/Popups/InputPreventer.h"
#include "Scripts/Menu/Popups/PopupAttributes.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Tween/TweenValue.h"

#include <utility>

const ComponentClass<Popup> Popup::registered = ComponentClass<Popup>("Popup").Interface<IBackButtonReceiver>();

// The action is emptied before it is called, so a call that leads back here can't run it again,
// and one that sets a new action doesn't lose it.
static void RunOnce(Popup::Action& action)
{
    if (const Popup::Action call = std::exchange(action, nullptr))
        call();
}

// ---------------------------------------------------------------- It opens

void Popup::Open(PopupHolds holds, bool shouldPause, bool addBackgroundPlane)
{
    // Has to come before Take, or the assignment would throw away the hold on the time.
    mHolds = std::move(holds);
    if (shouldPause)
        mHolds.Take(PopupHolds::Hold::kTimeStands);
    if (addBackgroundPlane)
        AddBackgroundPlane();
}

void Popup::Created() { Config::OnLayoutChanged.Add(this, &Popup::OnLayoutChanged); }

void Popup::Start()
{
    InputMaster* input = GlobalGameObjects::InputMaster();
    input->AddBackButtonReceiver(this);
    if (mBlockInputs)
        input->ReleaseAllInputs(true);

    PopupInputhandler* pad = AddPopupInputhandler();
    pad->defaultInputHandler = defaultInputHandler;
    pad->popup = this;
    const auto* attribute = As<PopupBaseAttribute>(this);
    // A dialog with the attribute brings its own module; the others get the plain one, whose
    // methods do nothing.
    pad->module = attribute ? attribute->CreateModule(*this) : std::make_unique<PopupGamePadModule>(*this);
    // These are the handlers FadeOutPopup blocks later. One that is added to the dialog after this
    // point isn't among them.
    for (ModularInputHandler* handler : object()->AllInChildren<ModularInputHandler>(Inactive::Include))
        mInputHandlers.push_back(handler);

    // FadeIn scales the root, so the root has to exist first.
    CreateRoot();
    StartRoutine("FadeIn", FadeIn());
    if (const StateHandler* states = GlobalGameObjects::StateHandler(); states && states->GetState() != StateHandler::State::Menu)
    {
        mHolds.Take(PopupHolds::Hold::kPauseButtonAway);
        mHolds.Take(PopupHolds::Hold::kPhotoButtonAway);
    }
}

PopupInputhandler* Popup::AddPopupInputhandler() { return object()->GetOrAdd<PopupInputhandler>(); }

void Popup::CreateRoot()
{
    constexpr float kDepth = -1.5f;
    Vector3 place = transform()->position();
    // Brings the dialog to -1.5 at least: -1 becomes -1.5, while -3 stays. This precedes the
    // root's placing, which takes over this depth.
    place.z = std::min(place.z, kDepth);
    transform()->setPosition(place);

    mRoot = SceneObject::Create("Popup");
    mRoot->transform()->setPosition(GetPositionForRootObject());
    // The root stands in the middle of the screen, so scaling it makes the dialog grow from there,
    // wherever the dialog itself lies.
    object()->SetParent(mRoot);
    if (!mBlockInputs)
        return;
    mInputPreventer = InputPreventer::Create(*this, customInputPreventer);
    // Otherwise the preventer still swallows the presses, but none of them closes the dialog.
    if (!mBlockAndIgnoreInputs)
        mInputPreventer->fallbackAction.Add(this, &Popup::CloseFromOutside);
}

Vector3 Popup::GetPositionForRootObject()
{
    const Vector3 middle = GlobalGameObjects::UICamera()->ViewportToWorld({ 0.5f, 0.5f, 0 });
    return { middle.x, middle.y, transform()->position().z };
}

void Popup::AddBackgroundPlane()
{
    const Camera& camera = *GlobalGameObjects::UICamera();
    SceneObject* plane = SceneObject::Create("ModalPlane");
    plane->setLayer(LayerID::UI);
    plane->transform()->setPosition(camera.ViewportToWorld({ 0.5f, 0.5f, 0 }) + Vector3::forward());
    plane->transform()->setLocalScale({ 2 * GetScreenWorldWidth(), GetScreenWorldHeight(), 1 });        // the window may become wider
    plane->Add<MeshFilter>()->setSharedMesh(Mesh::Quad());
    mPlaneRenderer = plane->Add<MeshRenderer>();
    mPlaneRenderer->material()->setShader(ShaderID::Unlit());
    // Transparent until FadeIn sets the opacity.
    SetPlaneOpacity(0);
    plane->Add<ModalPlaneInputHandler>();
}

// The part runs from 0 to 1 and is a share of the target: 0.5 of a target of 0.6 gives an alpha of
// 0.3. Without a plane nothing happens.
void Popup::SetPlaneOpacity(float part)
{
    if (mPlaneRenderer)
        mPlaneRenderer->material()->setColor({ 0, 0, 0, part * mModalTargetOpacity });
}

// As if it had its full size, which it may still be growing to.
void Popup::OnLayoutChanged()
{
    if (!mRoot)
        return FollowScreen();                          // it begins in this frame
    const Vector3 grown = mRoot->transform()->localScale();
    mRoot->transform()->setLocalScale(Vector3::one());
    FollowScreen();
    mRoot->transform()->setLocalScale(grown);
}

// ---------------------------------------------------------------- It grows and shrinks

void Popup::PlaySound(const std::string& variation) const
{
    const Camera* camera = Camera::Game();
    if (!variation.empty() && camera)
        Sound::Play("Popup", { .variation = variation, .pitch = Random::Float(0.93f, 1.07f), .position = camera->transform()->position() });      // it's heard often
}

void Popup::UpdateFadeIn(float percentage)
{
    mRoot->transform()->setLocalScale(Vector3::one() * TweenValue::CalculateProgress(percentage, Tween::TweenType::kTweenSineOut));
}

// Takes the part of the time that has passed and turns it round: after 0.25 of it, the curve is
// asked for 0.75.
void Popup::UpdateFadeOut(float percentage)
{
    mRoot->transform()->setLocalScale(Vector3::one() * TweenValue::CalculateProgress(1 - percentage, Tween::TweenType::kTweenSineIn));
}

// Between two dialogs that darken the screen it stays dark.
static bool DarkensScreen(const std::shared_ptr<PopupQueue::PopupParameters>& neighbour) { return neighbour && neighbour->AddBackgroundPlane; }

Routine Popup::FadeIn()
{
    OnFadeInStarts();
    // If the previous dialog darkened the screen too, the plane starts at full opacity, or the
    // screen would flash bright between them.
    const bool planeStays = DarkensScreen(PopupQueue::GetLastPopupParameters());
    SetPlaneOpacity(planeStays ? 1 : 0);
    PlaySound(mSoundAppear);
    UpdateFadeIn(0);
    // Two frames pass at size zero before the time begins to count.
    co_await NextFrame();
    co_await NextFrame();
    for (float time = 0; time < GetFadeDuration();)
    {
        time += RealTimesystem::RealDeltaTime();
        const float part = std::min(time / GetFadeDuration(), 1.f);
        UpdateFadeIn(part);
        SetPlaneOpacity(planeStays ? 1 : part);
        co_await NextFrame();
    }
    mRoot->transform()->setLocalScale(Vector3::one());
    // Set before the call below, so what runs there finds the dialog open.
    mOpened = true;
    OnFadeInFinished();
}

void Popup::FadeOutPopup()
{
    // A second request to close ends here, so there is one FadeOut and one Finish.
    if (std::exchange(mClosed, true))
        return;
    for (ModularInputHandler* handler : mInputHandlers)
        if (handler)
            handler->BlockInput(true);
    StartRoutine(FadeOut());
}

Routine Popup::FadeOut()
{
    co_await Helper::WaitForRealSeconds(0.15f);
    // FadeIn may still run after the wait, and both would write the scale in turn.
    StopRoutine("FadeIn");                              // something more important came in between
    PlaySound(mSoundDisappear);
    const bool planeStays = DarkensScreen(PopupQueue::GetNextPopupParameters());
    for (float part = 0; part < 1;)
    {
        // A duration of 0.2 and frames of 0.05 add 0.25 each, so four steps do it. The cut at 1
        // lets the last step land exactly on the end and stops the loop.
        part = std::min(part + RealTimesystem::RealDeltaTime() / GetFadeDuration(), 1.f);
        UpdateFadeOut(part);
        SetPlaneOpacity(planeStays ? 1 : 1 - part);
        co_await NextFrame();
    }
    Finish();
}

// The order matters. Derived dialogs get their call while everything still exists, the holds are
// back before manager and queue hear of the end, and the queue gets this dialog before its root is
// destroyed. The check of the queue comes last and touches no member of this object.
void Popup::Finish()
{
    mRoot->transform()->setLocalScale({});
    OnFadeOutFinished();
    mHolds.GiveBack();
    GlobalGameObjects::PopupManager()->PopupClosed();
    PopupQueue::PopupClosed(*this);
    Destroy(mRoot);
    PopupQueue::CheckCurrentPopupQueue();
}

void Popup::Destroyed()
{
    if (InputMaster* input = GlobalGameObjects::InputMaster())
        input->RemoveBackButtonReceiver(this);
    // Preventer and plane were created outside the root, so destroying the root doesn't take them
    // along.
    Destroy(mInputPreventer ? mInputPreventer->object() : nullptr);
    Destroy(mPlaneRenderer ? mPlaneRenderer->object() : nullptr);
}

// ---------------------------------------------------------------- It closes

void Popup::RemovePopup(SceneObject* rootObject)
{
    Popup* popup = rootObject->InChildren<Popup>(Inactive::Include);
    if (!popup)
        return;
    // What the handlers hold is let go first; FadeOutPopup then blocks new input.
    for (ModularInputHandler* handler : rootObject->AllInChildren<ModularInputHandler>(Inactive::Include))
        handler->ReleaseAllInputs(false);
    popup->FadeOutPopup();
}

void Popup::OnBackButtonPressed()
{
    // The closing waits for the end of the frame, and CloseFromOutside asks again, because the
    // dialog may have stopped taking input by then.
    if (CanProcessInputs())
        Helper::CallAtEndOfFrame([this] { CloseFromOutside(); }, *this);
}

void Popup::CloseFromOutside()
{
    if (!CanProcessInputs())                            // a button was faster
        return;
    RunOnce(backbuttonCallback);
    ClosePopup();
}
