// GlobalGameObjects.h
// Where the parts of the game find each other: the one manager, display or controller of each kind in
// the game scene, and a few data assets that many share. Ask as often as you like: what was found is
// remembered until its object is gone. The answer is empty where the scene has no such thing.
#pragma once

namespace Cloud
{
class CloudDensityController;
class CloudMaster;
class CloudSpriteProvider;
}

class GlobalGameObjects
{
public:
    static class WorldConstraints* WorldConstraints();
    static class PauseHandler* PauseHandler();
    static class InputMaster* InputMaster();
    static class CameraController* CameraController();
    static class DayController* DayController();
    static class FlockManager* FlockManager();
    static Cloud::CloudMaster* CloudMaster();
    static class ShopItemHolder* ShopItemHolder();
    static class Camera* UICamera();
    static class SceneObject* PropsParent();
    static class ShopHud* ShopHud();
    static class ResourceDisplay* ResourceDisplay();
    static class PopupProvider* PopupProvider();
    static class ChallengeController* ChallengeController();
    static class CheckmarkController* CheckmarkController();
    static class LightningController* LightningController();
    static class ResourceManager* ResourceManager();
    static class ConsumablesSpawnManager* ConsumablesSpawnManager();
    static class WorldGenerator* WorldGenerator();
    static Cloud::CloudSpriteProvider* CloudSpriteProvider();
    static Cloud::CloudDensityController* CloudDensityController();
    static class ObjectHighlightHandler* ObjectHighlightHandler();
    static class GamePadHints* GamePadHints();
    static class PopupManager* PopupManager();
    static class ExperienceDisplay* ExperienceDisplay();
    static class Cheats* Cheats();
    static class MessageSystem* MessageSystem();
    static class PlayerStats* PlayerStats();
    static class PastureLimitter* PastureLimitter();
    static class SheepSpawner* SheepSpawner();
    static class WoolSpriteProvider* WoolSpriteProvider();
    static class HatSpriteProvider* HatSpriteProvider();
    static class TutorialDisplay* TutorialDisplay();
    static class Config* Config();
    static class FlockSizeDisplay* FlockSizeDisplay();
    static class PauseButtonController* PauseButtonController();
    static class SheepNeedManager* SheepNeedManager();
    static class StateHandler* StateHandler();
    static class MainMenuController* MainMenuController();
    static class EnvironmentsManager* EnvironmentsManager();
    static class SaveGameManager* SaveGameManager();
    static class AmbientMusicController* AmbientMusicController();
    static class WeatherController* Weathercontroller();
    static class NotificationController* NotificationController();
    static class DailyRewardManager* DailyRewardManager();
    static class ScreenshotDisplay* ScreenshotDisplay();
    static class ScreenshotManager* ScreenshotManager();
    static class ColorizeManager* ColorizeManager();
    static class InterstitialManagerPM2* InterstitialManager();
    static class TombstoneManager* TombstoneManager();
    static class AchievementManager* AchievementManager();
    static class LeaderboardManager* LeaderboardManager();
    static class StatisticsManager* StatisticsManager();
    static class VirtualCurrencySystem* VirtualCurrencySystem();
    static class DialogSystem* DialogSystem();
    static class CloudStorageManager* CloudStorageManager();
    static class DecayManager* DecayManager();
    static class DiscountManager* DiscountManager();
    static class AdventureDisplay* AdventureDisplay();
    static class EasterEggManager* EasterEggManager();
    static class XpBoostManager* XpBoostManager();

    // Before the game scene is loaded, for the first time or again: forgets what was found, and whatever the
    // classes with a ResetHook keep for one run of the scene.
    static void ResetAllGameObjects();
};

// Lets a class forget its state of one run whenever the game scene is loaded anew:
//     static const ResetHook resetting(ResetHook::Order::kPopupQueue, &PopupQueue::Reset);
class ResetHook
{
public:
    enum class Order
    {
        kConfig,
        kTimeScaleHandler,
        kGamePadController,
        kPopupQueue,
        kSnowballController,
        kResourceBarManager,
        kEasterEggManager,
        kLookupTextureManager,
        kXpBoostManager,
        kOthers,
    };
    ResetHook(Order order, void (*reset)());
};
