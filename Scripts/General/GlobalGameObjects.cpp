/*
 * Finds shared objects by class name, tag, object name or asset name and remembers each in a slot
 * of its own. Nearly every accessor goes through Remember, which calls one of the finders while
 * its slot is empty and otherwise answers from the slot. The slots are also listed in Remembered,
 * so that ResetAllGameObjects can empty them together. ResetHook objects add their functions to a
 * second list, sorted by order, which the same reset runs first.
 */
#include "Scripts/General/GlobalGameObjects.h"

#include "Engine/Core/ClassData.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/Shop/ShopItemHolder.h"

#include <algorithm>

namespace
{
// One search result. The reference tells whether the object still exists; the bare address cannot,
// so it may be used only after the reference has been checked.
struct Found
{
    Ref<EngineObject> thing;
    void* address = nullptr;                // as its own class
};

// The registry knows the classes; this file need not.
Found AsItsClass(EngineObject* thing)
{
    // A failed search becomes an empty Found, which Remember takes as a reason to search again on
    // the next call.
    if (!thing)
        return {};
    // Most classes are only declared here, so the compiler cannot cast down to them from
    // EngineObject. The class data does that step and yields an address that fits a plain
    // static_cast from void* later.
    return { thing, thing->classInfo().data()->fromEngineObject(thing) };
}

Found InScene(const char* className)
{
    // The name must be the one the class is registered under, with a dot after a namespace, as in
    // "Cloud.CloudMaster". An unknown name gives an empty result, just like a scene without such a
    // component.
    const ClassInfo wanted = ClassInfo::Find<Component>(className);
    return AsItsClass(wanted ? Scenes::FirstOfClass(wanted) : nullptr);
}

Found InData(const char* assetName)
{
    // For assets that live in the "data" bundle and not in the scene.
    return AsItsClass(AssetBundleManager::instance()->GetAssetFromBundle<DataAsset>("data", assetName));
}

Found InterfaceCamera()
{
    const SceneObject* object = Scenes::Tagged("UI_Camera");
    // Both a missing tagged object and one without a Camera end as an empty result.
    Camera* camera = object ? object->Get<Camera>() : nullptr;
    // Camera is a complete type here, so its pointer can be stored directly without asking the
    // class data. The address must come from a Camera pointer, because Remember casts it back to
    // exactly that type.
    return { camera, camera };
}

Found Props()
{
    // Searched by object name, as what is wanted is the object itself and not a component on it.
    SceneObject* object = Scenes::Named("Props");
    return { object, object };
}

std::vector<Found*>& Remembered()
{
    // Built on first use and never deleted, so it can be used during the construction or
    // destruction of other statics.
    static auto* all = new std::vector<Found*>;
    return *all;
}

// Searches once: the result counts until that component is gone or everything is forgotten.
template <class T, class Find, class... Name> T* Remember(Find find, Name... name)
{
    // This static exists once per combination of template arguments, not once per name. InScene
    // and InData have the same signature, so two accessors with the same T would share one slot,
    // and the second would get the first one's object. Give each such accessor a T of its own.
    static Found* const found = Remembered().emplace_back(new Found);
    // Only success is remembered. While the object is missing, each call searches again, so an
    // object that appears later is still found, at the price of a search per call until then.
    if (!found->thing)
        *found = find(name...);
    // Null after a failed search, so callers must be ready for an empty answer.
    return static_cast<T*>(found->address);
}

// A function to call on reset, with the place it takes among the others.
struct Reset
{
    ResetHook::Order order;
    void (*call)();
};
std::vector<Reset>& Resets()
{
    // A static inside a function is built at the first call, so whichever hook is constructed
    // first finds the list ready.
    static auto* resets = new std::vector<Reset>;           // hooks register before main, in any order
    return *resets;
}
}

// The word "class" is needed because the method has the same name as the class and hides it inside
// the body. The string is what the search uses; the compiler does not check that it matches the
// type, so change both together.
class WorldConstraints* GlobalGameObjects::WorldConstraints() { return Remember<class WorldConstraints>(InScene, "WorldConstraints"); }
class PauseHandler* GlobalGameObjects::PauseHandler() { return Remember<class PauseHandler>(InScene, "PauseHandler"); }
class InputMaster* GlobalGameObjects::InputMaster() { return Remember<class InputMaster>(InScene, "InputMaster"); }
class CameraController* GlobalGameObjects::CameraController() { return Remember<class CameraController>(InScene, "CameraController"); }
class DayController* GlobalGameObjects::DayController() { return Remember<class DayController>(InScene, "DayController"); }
class FlockManager* GlobalGameObjects::FlockManager() { return Remember<class FlockManager>(InScene, "FlockManager"); }
Cloud::CloudMaster* GlobalGameObjects::CloudMaster() { return Remember<Cloud::CloudMaster>(InScene, "Cloud.CloudMaster"); }
// Goes to the holder's own GetInstance and has no slot here, so the loop over the slots does not
// touch it. A name before :: is looked up among types and namespaces only, so the method of the
// same name is not in the way.
class ShopItemHolder* GlobalGameObjects::ShopItemHolder() { return ShopItemHolder::GetInstance(); }
class Camera* GlobalGameObjects::UICamera() { return Remember<Camera>(InterfaceCamera); }
class SceneObject* GlobalGameObjects::PropsParent() { return Remember<SceneObject>(Props); }
class ShopHud* GlobalGameObjects::ShopHud() { return Remember<class ShopHud>(InScene, "ShopHud"); }
class ResourceDisplay* GlobalGameObjects::ResourceDisplay() { return Remember<class ResourceDisplay>(InScene, "ResourceDisplay"); }
class PopupProvider* GlobalGameObjects::PopupProvider() { return Remember<class PopupProvider>(InScene, "PopupProvider"); }
class ChallengeController* GlobalGameObjects::ChallengeController() { return Remember<class ChallengeController>(InScene, "ChallengeController"); }
class CheckmarkController* GlobalGameObjects::CheckmarkController() { return Remember<class CheckmarkController>(InScene, "CheckmarkController"); }
class LightningController* GlobalGameObjects::LightningController() { return Remember<class LightningController>(InScene, "LightningController"); }
class ResourceManager* GlobalGameObjects::ResourceManager() { return Remember<class ResourceManager>(InScene, "ResourceManager"); }
class ConsumablesSpawnManager* GlobalGameObjects::ConsumablesSpawnManager() { return Remember<class ConsumablesSpawnManager>(InScene, "ConsumablesSpawnManager"); }
class WorldGenerator* GlobalGameObjects::WorldGenerator() { return Remember<class WorldGenerator>(InScene, "WorldGenerator"); }
// A data asset, so it is fetched from the bundle by asset name, without a namespace in front.
Cloud::CloudSpriteProvider* GlobalGameObjects::CloudSpriteProvider() { return Remember<Cloud::CloudSpriteProvider>(InData, "CloudSpriteProvider"); }
Cloud::CloudDensityController* GlobalGameObjects::CloudDensityController() { return Remember<Cloud::CloudDensityController>(InScene, "Cloud.CloudDensityController"); }
class ObjectHighlightHandler* GlobalGameObjects::ObjectHighlightHandler() { return Remember<class ObjectHighlightHandler>(InScene, "ObjectHighlightHandler"); }
class GamePadHints* GlobalGameObjects::GamePadHints() { return Remember<class GamePadHints>(InScene, "GamePadHints"); }
class PopupManager* GlobalGameObjects::PopupManager() { return Remember<class PopupManager>(InScene, "PopupManager"); }
class ExperienceDisplay* GlobalGameObjects::ExperienceDisplay() { return Remember<class ExperienceDisplay>(InScene, "ExperienceDisplay"); }
class Cheats* GlobalGameObjects::Cheats() { return Remember<class Cheats>(InScene, "Cheats"); }
class MessageSystem* GlobalGameObjects::MessageSystem() { return Remember<class MessageSystem>(InScene, "MessageSystem"); }
class PlayerStats* GlobalGameObjects::PlayerStats() { return Remember<class PlayerStats>(InScene, "PlayerStats"); }
class PastureLimitter* GlobalGameObjects::PastureLimitter() { return Remember<class PastureLimitter>(InScene, "PastureLimitter"); }
class SheepSpawner* GlobalGameObjects::SheepSpawner() { return Remember<class SheepSpawner>(InScene, "SheepSpawner"); }
class WoolSpriteProvider* GlobalGameObjects::WoolSpriteProvider() { return Remember<class WoolSpriteProvider>(InData, "WoolSpriteProvider"); }
class HatSpriteProvider* GlobalGameObjects::HatSpriteProvider() { return Remember<class HatSpriteProvider>(InData, "HatSpriteProvider"); }
class TutorialDisplay* GlobalGameObjects::TutorialDisplay() { return Remember<class TutorialDisplay>(InScene, "TutorialDisplay"); }
class Config* GlobalGameObjects::Config() { return Remember<class Config>(InScene, "Config"); }
class FlockSizeDisplay* GlobalGameObjects::FlockSizeDisplay() { return Remember<class FlockSizeDisplay>(InScene, "FlockSizeDisplay"); }
class PauseButtonController* GlobalGameObjects::PauseButtonController() { return Remember<class PauseButtonController>(InScene, "PauseButtonController"); }
class SheepNeedManager* GlobalGameObjects::SheepNeedManager() { return Remember<class SheepNeedManager>(InScene, "SheepNeedManager"); }
class StateHandler* GlobalGameObjects::StateHandler() { return Remember<class StateHandler>(InScene, "StateHandler"); }
class MainMenuController* GlobalGameObjects::MainMenuController() { return Remember<class MainMenuController>(InScene, "MainMenuController"); }
class EnvironmentsManager* GlobalGameObjects::EnvironmentsManager() { return Remember<class EnvironmentsManager>(InScene, "EnvironmentsManager"); }
class SaveGameManager* GlobalGameObjects::SaveGameManager() { return Remember<class SaveGameManager>(InScene, "SaveGameManager"); }
class AmbientMusicController* GlobalGameObjects::AmbientMusicController() { return Remember<class AmbientMusicController>(InScene, "AmbientMusicController"); }
class WeatherController* GlobalGameObjects::Weathercontroller() { return Remember<class WeatherController>(InScene, "WeatherController"); }
class NotificationController* GlobalGameObjects::NotificationController() { return Remember<class NotificationController>(InScene, "NotificationController"); }
class DailyRewardManager* GlobalGameObjects::DailyRewardManager() { return Remember<class DailyRewardManager>(InScene, "DailyRewardManager"); }
class ScreenshotDisplay* GlobalGameObjects::ScreenshotDisplay() { return Remember<class ScreenshotDisplay>(InScene, "ScreenshotDisplay"); }
class ScreenshotManager* GlobalGameObjects::ScreenshotManager() { return Remember<class ScreenshotManager>(InScene, "ScreenshotManager"); }
class ColorizeManager* GlobalGameObjects::ColorizeManager() { return Remember<class ColorizeManager>(InScene, "ColorizeManager"); }
// The class name differs from the accessor's name; the search needs the class name.
class InterstitialManagerPM2* GlobalGameObjects::InterstitialManager() { return Remember<class InterstitialManagerPM2>(InScene, "InterstitialManagerPM2"); }
class TombstoneManager* GlobalGameObjects::TombstoneManager() { return Remember<class TombstoneManager>(InScene, "TombstoneManager"); }
class AchievementManager* GlobalGameObjects::AchievementManager() { return Remember<class AchievementManager>(InScene, "AchievementManager"); }
class LeaderboardManager* GlobalGameObjects::LeaderboardManager() { return Remember<class LeaderboardManager>(InScene, "LeaderboardManager"); }
class StatisticsManager* GlobalGameObjects::StatisticsManager() { return Remember<class StatisticsManager>(InScene, "StatisticsManager"); }
class VirtualCurrencySystem* GlobalGameObjects::VirtualCurrencySystem() { return Remember<class VirtualCurrencySystem>(InScene, "VirtualCurrencySystem"); }
class DialogSystem* GlobalGameObjects::DialogSystem() { return Remember<class DialogSystem>(InScene, "DialogSystem"); }
class CloudStorageManager* GlobalGameObjects::CloudStorageManager() { return Remember<class CloudStorageManager>(InScene, "CloudStorageManager"); }
class DecayManager* GlobalGameObjects::DecayManager() { return Remember<class DecayManager>(InScene, "DecayManager"); }
class DiscountManager* GlobalGameObjects::DiscountManager() { return Remember<class DiscountManager>(InScene, "DiscountManager"); }
class AdventureDisplay* GlobalGameObjects::AdventureDisplay() { return Remember<class AdventureDisplay>(InScene, "AdventureDisplay"); }
class EasterEggManager* GlobalGameObjects::EasterEggManager() { return Remember<class EasterEggManager>(InScene, "EasterEggManager"); }
class XpBoostManager* GlobalGameObjects::XpBoostManager() { return Remember<class XpBoostManager>(InScene, "XpBoostManager"); }

void GlobalGameObjects::ResetAllGameObjects()
{
    // Hooks run before the slots are emptied, so anything a hook looks up through the accessors is
    // forgotten too. A hook must not construct another ResetHook, since inserting into this list
    // would break the loop.
    for (const Reset& reset : Resets())
        reset.call();
    // The slots are emptied in place and never removed, because the static pointers in Remember
    // keep pointing at them.
    for (Found* found : Remembered())
        *found = {};
}

ResetHook::ResetHook(Order order, void (*reset)())
{
    // upper_bound places the new hook behind all of equal order: with kConfig and kOthers present,
    // kPopupQueue goes between them and a second kOthers goes last. Hooks of equal order thus run
    // as they were registered.
    const auto place = std::upper_bound(Resets().begin(), Resets().end(), order, [](Order a, const Reset& b) { return a < b.order; });
    Resets().insert(place, { order, reset });
}
