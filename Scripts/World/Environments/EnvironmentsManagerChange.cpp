// How the flock moves to another environment.

#include "Scripts/World/Environments/EnvironmentsManager.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/Camera/CameraEffect.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Items/Collectables/FlyTowardsRessourceDisplay.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/Experience/ExpBubbles.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/SaveGame/SaveGameObjectPoolSpecific.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepDied.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateChangeEnvironment.h"
#include "Scripts/Sheep/States/StateGrowUpBaby.h"
#include "Scripts/Shop/DiscountManager.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/ColorZones/ColorizableObject.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/Environments/EnvironmentSpecificObject.h"
#include "Scripts/World/WorldGenerator.h"

// Moves the flock to another environment, either at once while a game is loading or, for the
// player, as a routine over many frames behind a white picture. Both ways share
// ClearOldEnvironment, the OnEnvironmentChanged event, SetUpNewEnvironment, SpawnBackground and
// FinishChange; the player's way adds the exit of the sheep, two saves and the swap of bundles and
// pooled objects. mCurrentEnvironment is switched before the old place is cleared, so helpers that
// read it already work on the new one. From then until FinishChange allowSaveGame stays false,
// except around the one save in PutAwayOldEnvironment.
class ChallengeChangeEnvironment;

namespace
{
using State = StateHandler::State;

constexpr int kEffectPriority = 250;
constexpr float kFade = 1.5f;               // real seconds, all of them
constexpr float kZoom = 1.7f;
constexpr float kCaption = 0.5f;
constexpr float kPause = 0.5f;

// Each part of the game that takes part; a scene may lack it.
template <class Part, class Call> void Tell(Part* part, const Call& call)
{
    if (part)
        call(*part);
}

CameraEffect* Effect()
{
    const Camera* camera = GlobalGameObjects::UICamera();
    return camera ? camera->Get<CameraEffect>() : nullptr;
}

// Without a state handler the answer is State::Game, so ChangeByPlayer then handles the change
// like one made in play and sends the sheep up.
State GameState()
{
    const StateHandler* handler = GlobalGameObjects::StateHandler();
    return handler ? handler->GetState() : State::Game;
}

// Acts only in the menu state. ChangeByPlayer therefore calls it before Leave switches the state,
// and FinishChange after the former state is back; in between it would do nothing.
void HideMenuButtons(bool hide)
{
    if (GameState() == State::Menu)
        Tell(GlobalGameObjects::MainMenuController(), [&](MainMenuController& menu) { menu.HideButtons(hide); });
}

void RunDiscountTimers(bool run)
{
    Tell(GlobalGameObjects::DiscountManager(), [&](DiscountManager& discounts) { discounts.UpdateDiscountTimer(run); });
}

// Who was born, brought back or let go while the others left is above the picture with them; who was dying is gone,
// but for the wool.
void TakeLatecomersAlong()
{
    ObjectPool& pool = ObjectPool::GetInstance();
    for (SceneObject* birth : pool.GetObjectsInPasture(ObjectPool::ObjectType::kSheepBabyBirth))
        pool.TryToPoolObject(birth, true);
    for (const auto type : { ObjectPool::ObjectType::kSheepAdult, ObjectPool::ObjectType::kSheepBaby })
        for (SceneObject* sheep : pool.GetObjectsInPasture(type))
            if (auto* machine = sheep->Get<SheepStateMachine>(); machine->IsSheepDying())
            {
                // The wool takes over the sheep's place and colour, so both are read before the
                // sheep goes to the pool. If no wool can be spawned, the sheep is put away all the
                // same.
                if (const SceneObject* wool = ObjectPool::Spawn(ObjectPool::ObjectType::kSheepDying, sheep->transform()->position()))
                    wool->Get<SheepDied>()->RiseToSky(sheep->Get<BaseAnimationController>()->GetWoolColor());
                pool.TryToPoolObject(sheep, true);
            }
            else if (!machine->Is<StateChangeEnvironment>())
                machine->Force<StateChangeEnvironment>();
}
}

// Does nothing while a change is running. A player's choice of an undefined or the current
// environment is ignored; a forced change skips that check, so it also sets up a place that is
// already current.
void EnvironmentsManager::SetEnvironment(Environments environment, bool forced)
{
    if (IsChanging())
        return;
    if (forced)
        return ChangeWhileLoading(environment);
    if (environment == Environments::kUndefined || environment == mCurrentEnvironment)
        return;
    mEnvironmentChangeAction = StartRoutine(ChangeByPlayer(environment));
}

void EnvironmentsManager::ChangeWhileLoading(Environments environment)
{
    RunDiscountTimers(false);
    allowSaveGame = false;
    // The former value is kept for ClearOldEnvironment, which deactivates it and then activates
    // whatever mCurrentEnvironment names. The standing environment follows at once here, since
    // this way doesn't pass through PutAwayOldEnvironment.
    const Environments previous = std::exchange(mCurrentEnvironment, environment);
    mStandingEnvironment = environment;
    ClearOldEnvironment(previous);
    // The flag tells listeners that the game is still loading. PastureLimitter, for one, then
    // leaves its limits alone until loading is done.
    OnEnvironmentChanged(true);
    SetUpNewEnvironment(true);
    // The scenery behind the pasture comes when everything else is loaded.
    if (SaveGameManager* manager = GlobalGameObjects::SaveGameManager(); manager && manager->TakesListeners())
        manager->OnFinishedLoading.Add(this, &EnvironmentsManager::SpawnBackground);
    FinishChange();
}

// Whatever fails in one of its steps is logged there. The next ones follow all the same, so that the player always gets
// back to the pasture.
Routine EnvironmentsManager::ChangeByPlayer(Environments environment)
{
    while (GameState() == State::Transition)                    // the camera arrives first
        co_await NextFrame();
    HideMenuButtons(true);
    // The state to return to. It is read after the wait, so it isn't State::Transition, and before
    // Leave sets State::EnvironmentChange.
    const State previousState = GameState();
    // Leave overwrites mCurrentEnvironment, so the old place has to be remembered here for
    // ClearOldEnvironment.
    const Environments previous = mCurrentEnvironment;
    const bool wasInGame = previousState == State::Game;
    Leave(environment);
    co_await Helper::WaitForRealSeconds(kPause);
    if (wasInGame)
        co_await AnimateSheepOnEnvironmentChange();
    Tell(Effect(), [](CameraEffect& effect) { effect.FadeToColor(Color::white(), kFade, kEffectPriority, true, true); });
    if (wasInGame)
        Tell(GlobalGameObjects::CameraController(), [](CameraController& camera) { camera.ZoomFieldOfView(kZoom, true); });
    // Fade and zoom run side by side. This wait gives the picture time to turn white before
    // anything behind it is taken apart.
    co_await Helper::WaitForRealSeconds(kFade);
    Tell(Effect(), [](CameraEffect& effect) { effect.ShowLoadingText(kCaption); });
    co_await Helper::WaitForRealSeconds(kCaption);

    // Has to run before PutAwayOldEnvironment, which lets all wool arrive and then saves. That way
    // the wool of a sheep that is dying at this very moment still arrives in time.
    if (wasInGame)
        EventBase::Guard([] { TakeLatecomersAlong(); });
    EventBase::Guard([&] { ClearOldEnvironment(previous); });
    EventBase::Guard([&] { PutAwayOldEnvironment(); });
    co_await ReplaceObjects();
    // Needs the bundles that ReplaceObjects has just reloaded, because the ground material comes
    // from one of them. The same goes for the prefab in SpawnBackground.
    EventBase::Guard([&] { SetUpNewEnvironment(false); });
    EventBase::Guard([&] { SpawnBackground(); });
    co_await Helper::WaitForRealSeconds(0.4f);

    // Back to the menu or to play while the picture is still white. This must precede
    // FinishChange, whose HideMenuButtons(false) acts only in the menu state.
    Tell(GlobalGameObjects::StateHandler(), [&](StateHandler& handler) { handler.SetState(previousState); });
    Tell(Effect(), [](CameraEffect& effect) { effect.HideLoadingText(kCaption); });
    co_await Helper::WaitForRealSeconds(kCaption);
    Tell(Effect(), [](CameraEffect& effect) { effect.FadeToNormal(kFade, kEffectPriority, true, true); });
    if (wasInGame)
        Tell(GlobalGameObjects::CameraController(), [](CameraController& camera) { camera.ZoomFieldOfView(kZoom, false); });
    Tell(GlobalGameObjects::MessageSystem(), [](MessageSystem& messages) { messages.Unpause(); });
    Tell(GlobalGameObjects::ShopHud(), [](ShopHud& shop) { shop.MoveShopIntoScreen(true); });
    // Only 0.5 of the 1.5 seconds of the fade are waited for, so input comes back while the
    // picture is still clearing.
    co_await Helper::WaitForRealSeconds(kPause);

    Tell(GamePadController::GetGamePad(0), [](GamePadDevice& pad) { pad.ShowCursorIfActive(false); });
    // Fired before FinishChange, which empties the listeners of both fade events; the other way
    // round nobody would hear it.
    FadeOutFinished();
    Tell(GlobalGameObjects::InputMaster(), [](InputMaster& input) { input.BlockAllInputs(false); });
    FinishChange();
    // Leave has already counted this change, so 1 stands for the first one.
    if (mTimesEnvironmentWasChanged == 1)
        StartRoutine(ShowFirstChangePopup());
}

// The game is saved before anything else happens. Until the new place stands it is saved once more only, when the old one
// is put away.
void EnvironmentsManager::Leave(Environments environment)
{
    RunDiscountTimers(false);
    Tell(GlobalGameObjects::StateHandler(), [](StateHandler& handler) { handler.SetState(State::EnvironmentChange); });
    // Comes before allowSaveGame goes false and before mCurrentEnvironment changes, so that it
    // stores the place the player is leaving.
    Tell(GlobalGameObjects::SaveGameManager(), [](SaveGameManager& manager) { manager.Save(SaveGameManager::SaveEventType::kEnvironmentChange, true); });
    allowSaveGame = false;
    Tell(GlobalGameObjects::MessageSystem(), [](MessageSystem& messages) { messages.Pause(); });
    Tell(GlobalGameObjects::ShopHud(), [](ShopHud& shop) { shop.MoveShopIntoScreen(false); });
    ++mTimesEnvironmentWasChanged;
    ChallengeController::OnChallengeProgress<ChallengeChangeEnvironment>();

    // Logs the name of the new place with the minutes from the old one, so it must stay above the
    // reset of the start time and the minutes.
    GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_ENVIRONMENT, NameOf(environment), MinutesInEnvironment());
    mEnvironmentStartTime = Date::Now();
    mMinutesInEnvironment = 0;
    // From here until the end of PutAwayOldEnvironment two fields differ: mCurrentEnvironment
    // names the goal, mStandingEnvironment the place whose objects still stand.
    mCurrentEnvironment = environment;
    GetCurrentEnvironmentData().UnlockSeen();
    Tell(GlobalGameObjects::InputMaster(), [](InputMaster& input) { input.BlockAllInputs(true); });
}

// The sheep leave one after the other, the whole flock within about a second.
Routine EnvironmentsManager::AnimateSheepOnEnvironmentChange()
{
    const Ref<FlockManager> flock = GlobalGameObjects::FlockManager();
    if (!flock)
        co_return;
    // A lamb that is growing up becomes another sheep, which joins the flock a frame later.
    for (const Ref<FlockSheep>& lamb : std::vector(flock->mSheeps))
        if (auto* machine = lamb ? lamb->Get<SheepStateMachine>() : nullptr; machine && machine->Is<StateGrowUpBaby>())
            machine->EndState();
    co_await NextFrame();
    // Copied after the extra frame, so that grown lambs are in it, and as a copy, so that the
    // indexes below hold even if the flock's own list changes. Empty references are skipped but
    // still use up their share of the time.
    const std::vector<Ref<FlockSheep>> sheep = flock->mSheeps;
    // The average gap between two sheep. Four sheep would get 0.8 / 4 = 0.2, which is capped at
    // 0.125, so the last leaves after about 0.5 seconds; forty get 0.02 each, about 0.8 seconds in
    // all. For an empty flock the cap applies too, but the loop doesn't run and time stays 0.
    const float step = std::min(0.8f / static_cast<float>(sheep.size()), 0.125f);
    float time = 0;
    for (size_t i = 0; i < sheep.size(); ++i)
    {
        // Times add up, so each random shift of up to 0.05 seconds also moves the sheep that come
        // after it.
        time += step + Random::Float(-0.05f, 0.05f);
        if (auto* machine = sheep[i] ? sheep[i]->Get<SheepStateMachine>() : nullptr)
            machine->Force<StateChangeEnvironment>([&](StateChangeEnvironment& change) {
                change.timeToMoveUp = time;
                // The wait grows with the index, which spreads the flock out on its way down: the
                // first sheep gets 0, the eleventh between 2.5 and 5.
                change.timeUntilFalling = static_cast<float>(i) * Random::Float(0.25f, 0.5f);
            });
    }
    // By now time is the departure of the last sheep, so the routine goes on when that one is due
    // to leave.
    co_await Helper::WaitForRealSeconds(time);
}

// The old place lived on while the flock left. What was earned there arrives now, and what is saved is what is put away:
// otherwise it would count again at the next visit, or be gone.
void EnvironmentsManager::PutAwayOldEnvironment()
{
    Tell(GlobalGameObjects::ShopHud(), [](ShopHud& shop) { shop.ResetItemSelection(); });
    // Whatever is still on its way is made to arrive before the save below; flights that are
    // already in the hud are left alone.
    for (FlyTowardsRessourceDisplay* flight : Scenes::All<FlyTowardsRessourceDisplay>())
        if (!flight->isInHud)
            flight->Arrive(true);
    for (const SceneObject* bubble : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kDefaultExpBubble))
        bubble->Get<ExpBubbles>()->Arrive();
    for (SheepDied* wool : Scenes::All<SheepDied>())
        wool->Arrive();
    // Opened for this single save. It belongs between the arrivals above and the pooling below:
    // earlier the last earnings would be missing, later the things to be saved would be gone from
    // the pasture.
    allowSaveGame = true;
    Tell(GlobalGameObjects::SaveGameManager(), [](SaveGameManager& manager) { manager.Save(SaveGameManager::SaveEventType::kEnvironmentChange, true); });
    allowSaveGame = false;
    ObjectPool::GetInstance().PoolAllObjects<SaveGameObjectPoolSpecific>();
    // The old objects are in the pool now, so both environment fields agree again.
    mStandingEnvironment = mCurrentEnvironment;
}

// What was saved in the new place comes back.
Routine EnvironmentsManager::ReplaceObjects()
{
    // The bundle type is set first, since the reload of the bundles and then of the object pool
    // has to bring the assets of the new place.
    AssetBundleManager::instance()->SetBundleType(GetAssetBundleTypeForEnvironment(mCurrentEnvironment));
    co_await ObjectPool::RemovedUnusedObjects();
    co_await AssetBundleManager::instance()->ReloadBundles();
    for (const auto reload = ObjectPool::GetInstance().ReloadObjectPool(); !reload->isDone();)
        co_await NextFrame();
    // Listeners adapt before the saved things return. PastureLimitter moves the fence here, so a
    // PastureLimitCheck that is activated by the next step compares its position with the new
    // limits and not with the old ones.
    OnEnvironmentChanged(false);
    Tell(GlobalGameObjects::SaveGameManager(), [&](SaveGameManager& manager) { manager.ReloadSpecificObjectsForEnvironment(mCurrentEnvironment); });
}

// Expects mCurrentEnvironment to be the new place already, because its last step activates that
// one. Deactivating comes first, so a forced change to the same environment ends with it active.
void EnvironmentsManager::ClearOldEnvironment(Environments previous)
{
    FadeInFinished();
    Tell(GlobalGameObjects::DayController(), [](DayController& day) { day.ForceSkyColorUpdate(); });
    DestroyNow(mBackground);
    EnvironmentData& old = GetEnvironmentData(previous);
    old.Deactivate();
    for (const std::string& name : old.environmentSpecificObjects)
        for (EnvironmentSpecificObject* component : object()->GetAll<EnvironmentSpecificObject>())
            if (component->classInfo().shortName() == name)
            {
                // The component hears of the change while it still exists, and is destroyed after
                // that. Its successors are added by SetUpNewEnvironment from the new place's own
                // list of names.
                component->OnChanged();
                Destroy(component);
            }
    GetCurrentEnvironmentData().Activate();
}

void EnvironmentsManager::SetUpNewEnvironment(bool isGameStart)
{
    const EnvironmentData& data = GetCurrentEnvironmentData();
    for (const std::string& name : data.environmentSpecificObjects)
    {
        // Components are found by their class name. A name without a matching class is logged, and
        // the rest of the list is still worked through.
        const ClassInfo kind = ClassInfo::Find<EnvironmentSpecificObject>(name);
        if (auto* component = kind ? As<EnvironmentSpecificObject>(object()->AddByClass(kind)) : nullptr)
            component->Initialze(isGameStart);
        else
            Extensions::Log(*this, true, "No such component of an environment: {0}", name);
    }
    for (ColorizableObject* colorizable : Scenes::All<ColorizableObject>())
        colorizable->UpdateColorTypes(false);
    if (WorldGenerator* ground = GlobalGameObjects::WorldGenerator())
        ground->SetGroundMaterial(AssetBundleManager::instance()->GetAssetFromBundle<Material>("materials", data.materialName));
    // Comes after the ground has its new material, so that assets used only by the old place are
    // no longer held by it.
    Assets::UnloadUnused();
}

void EnvironmentsManager::SpawnBackground()
{
    DestroyNow(mBackground);                        // a second save may have been read after a damaged one
    const std::string& name = GetCurrentEnvironmentData().resourceName;
    if (auto* scenery = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", name))
        mBackground = Copy(scenery, Vector3::zero(), Quaternion());
    else
        Extensions::Log(*this, false, "Couldn't load environment background: {0}", name);
}

// Undoes what both ways switched off at their beginning. The listeners of the fade events are
// dropped as well, so whoever wants to hear of the next change has to register again.
void EnvironmentsManager::FinishChange()
{
    FadeInFinished.Clear();
    FadeOutFinished.Clear();
    RunDiscountTimers(true);
    allowSaveGame = true;
    HideMenuButtons(false);
}

// The player looks at the new place first, and sees the flock come down.
Routine EnvironmentsManager::ShowFirstChangePopup()
{
    co_await Helper::WaitForRealSeconds(1.5f);
    // Looks once per frame until no input is active, so that the popup doesn't come up in the
    // middle of a touch or drag.
    for (const InputMaster* input = GlobalGameObjects::InputMaster(); input && input->HasActiveInputs();)
        co_await NextFrame();
    auto parameters = std::make_shared<PopupQueue::PopupOKTextParameters>();
    parameters->Title = kzutil::Language::Get("T_ENVIRONMENT_CHANGED_TITLE");
    parameters->Text = kzutil::Language::Get("T_ENVIRONMENT_CHANGED_TEXT");
    parameters->TextBoxHeight = 0.4f;
    parameters->size = { 2, 0.75f };
    parameters->ShopVisibility = PopupQueue::Visibility::kHide;
    parameters->ResourceDisplayVisibility = PopupQueue::Visibility::kHide;
    parameters->XpBarVisibility = PopupQueue::Visibility::kHide;
    PopupQueue::CreatePopup<PopupOKText>(parameters);
}
