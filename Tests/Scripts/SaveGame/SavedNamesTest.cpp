// Saves outlive the program that wrote them: what a class once called its values, it calls them for ever.

#include "Engine/Core/ClassData.h"
#include "Engine/Core/Component.h"
#include "Engine/Core/Numbers.h"

#include <gtest/gtest.h>

#include <set>

// Each row is a promise to existing saves: the class must still be registered under this name and
// still save these properties with these kinds. A suffix after the colon names the kind, and no
// suffix means an ordinary saved value. HasAds:local, for example, fails when HasAds is gone and
// also when it is still saved but no longer as a local value.
static constexpr struct
{
    // Looked up literally, so a prefix such as the one in Cloud.CloudMaster belongs to the name.
    const char* className;
    // Separated by single spaces. The compiler joins neighbouring literals without adding
    // anything, so a literal that continues on the next line has to end with a space. Without the
    // one after CloudStoragePopupShown, that name and CurrentAssetBundleDefinition would be looked
    // for as a single property.
    const char* properties;                     // its own; new ones are added at the end
} kSaved[] = {
    { "Config",
        "uniqueId NumberOfGameStarts AllowGoogleAnalytics AnalyticsAnswered AllowNotifications AllowCloudStorage CloudStoragePopupShown "
        "CurrentAssetBundleDefinition:local HasAds:local ShowShop musicVolume soundVolume" },
    { "CameraController", "CameraPosition" },
    { "PuddleWaterController", "consumeValueLossPerMinute saveRainAmount startRainAmount:default" },
    { "ColorTarget", "targetColor" },
    { "PuddleMeshGenerator", "spriteIndex saveSize" },
    { "DayController", "timeValue" },
    { "EnvironmentsManager", "CurrentEnvironment EnvironmentStates EnvironmentUnseenUnlocks MinutesInEnvironment TimesEnvironmentWasChanged" },
    { "PastureLimitCheck", "isOutsidePasture" },
    { "PastureLimitter", "CurrentLimitsPerEnvironment" },
    { "WeatherController", "_currentWeatherCondition _timeToWeatherChange" },
    { "Cloud.CloudDensityController", "cloudTargetAmount" },
    { "Cloud.CloudMaster", "saveWindForce" },
    { "Cloud.SaveLoadCloud", "CloudPosition Size Velocity TapAchievementTriggered" },
    { "LoveHeartController", "position destinationHeight timeToRemove shouldAutoRemove" },
    { "SaveLoadBabySheepComponent",
        "SheepPosition SheepName SheepAge LifeTime WoolColor Gender foodValue waterValue healthValue loveValue heatValue "
        "sleepValue poisonValue mood wool reviveCount CurrentSheepPlan CurrentHat CurrentHatType" },
    { "SaveLoadSheepComponent", "WoolSize" },
    { "BaseAnimationController",
        "saveEditorAnimationClip:debug saveEditorHeadAnimationClip:debug saveEditorAnimationTime:debug "
        "saveEditorHeadAnimationTime:debug flipSheep:debug saveFreezeSheep:debug" },
    { "MapPieceInputHandler", "startPositionIsScreenPosition mStartPosition" },
    { "ResourceInputHandler", "position isCollected" },
    { "BalloonModule", "mIdentifier" },
    { "TutorialBalloon", "mDescription mAnimation mXp" },
    { "FlyTowardsScreenPosition", "mTimer mDuration mStartingPosition mTargetPosition mStartScale mShadowSize mMotionOffset" },
    { "FlyTowardsRessourceDisplay", "_resourceType" },
    { "EasterEggManager", "nextSpawnTime lastCollectedEasterEggs" },
    { "Consumable", "ForceInvestigate consumeValue FoodFactor PoisonFactor HealthFactor MoodFactor WaterFactor LoveFactor Position" },
    { "DecayHandler", "decayValue" },
    { "FruitTree", "fruitHarvests" },
    { "GrowingObject", "Duration Progress CurrentIndex mFinalObjectIndex" },
    { "InteractivePropLight", "variationIndex" },
    { "RandomizableObject", "startIndex:default currentIndex" },
    { "SaveableConsumable", "ConsumableTypeName" },
    { "SnowballController", "sheepData popoutTime lifetime stackedSnowballId currentVariationIndex flipState stackState" },
    { "StoveDecayHandler", "mCurrentStage mCurrentStageTimeLeft" },
    { "Tombstone",
        "poolVariation isSpecial sheepName sheepIconOnTomb _saveSheepGender _saveStatisticsLifetime _saveSheepHat "
        "_saveSheepColor hatType woolSize reviveCount _saveCauseOfDeath" },
    { "WateringCan", "mAmountOfPuddles mRange mPosition" },
    { "EasterEgg", "crackProgress primaryColorIndex patternColorIndex patternIndex" },
    { "PlaceableObject", "Position" },
    { "ItemSpawner", "usedCharges timeUntilAvailable" },
    { "ResourceManager", "ResourceAmounts ResourceMax" },
    { "DiscountManager", "nextDiscountTime lastDiscountItems" },
    { "ShopItem", "uses charges chargeReloadProgress cooldownProgress identifier isLocked isLoadedFromSavegame hasUnseenUnlock" },
    { "ChallengeController",
        "timeToNextChallenge timeSinceLastChallengeStart challengesToSolveUntilNextItemQuest saveSortedChallenges "
        "saveCurrentChallenges gemQuestStartTimes gemQuestEndTimes saveCurrentGemQuest allowGemQuests saveCurrentAdventure "
        "currentItemQuestReward saveCurrentItemQuest" },
    { "SheepChallengeHandler", "hasExclamationMark" },
    { "AchievementManager", "savedAchievements savedPlayerIdentifier" },
    { "StatisticsManager", "savedStatistics" },
    { "XpBoostManager", "timeLastBoostStarted boostActive" },
    { "ExpBubbles", "startingPosition timer duration amplitude waves offset expValue" },
    { "ExperienceDisplay", "lastSeenLevel" },
    { "PlayerStats", "Level Experience TimePlayed DueOffer" },
    { "ScreenshotManager", "showScreenshotButton" },
    { "AdventureDisplay", "adventurePicturesFound mapPiecesFound BookOwned" },
    { "TutorialObject", "tutorialName" },
    { "TutorialSystem", "tutorialStates tutorialTimer" },
    { "CloudStorageManager", "lastAutoSyncTime:local uniqueID:local knownGames" },
    { "DailyRewardManager", "consecutiveDays dateOfFirstAppStart timeLastPopupShow earlierRewards" },
    { "DialogSystem", "lastFacebookTime facebookTimeOutIndex pendingFacebookReward lastPopupTime xperiaRewardState" },
    { "NotificationController", "SAVEGAME_ONLY_lastGameEnd numberOfGameStarts" },
};

// Brings a registered property into the spelling of the table, so that name and kind are compared
// as one string: lastAutoSyncTime with the local kind becomes lastAutoSyncTime:local.
static std::string Describe(const SavedProperty& property)
{
    switch (property.kind)
    {
    case SaveKind::kLocalSaveGameValue: return property.name + ":local";
    case SaveKind::kDefaultSaveGameValue: return property.name + ":default";
    case SaveKind::kDebugSaveGameValue: return property.name + ":debug";
    // Ordinary values end up here, and so would a kind without a case of its own; a new kind needs
    // its own suffix to be told apart.
    default: return property.name;
    }
}

// Compares in one direction only: what the table lists must exist in the class. A property that a
// class saves beyond its row passes silently, so it is protected against renaming only once it has
// been added to the table.
TEST(SavedNames, StayWhatTheyAre)
{
    for (const auto& [className, properties] : kSaved)
    {
        const ClassInfo info = ClassInfo::Find<Component>(className);
        // Without a class there is no data to read below. The failure is recorded without ending
        // the test, so one run reports every class and property that is missing.
        if (!info)
        {
            ADD_FAILURE() << "there's no class '" << className << "' any more: its values in saved games are lost";
            continue;
        }
        // A set makes the order of registration irrelevant; properties may be moved around within
        // a class.
        std::set<std::string> own;
        for (const SavedProperty& property : info.data()->saved)
            own.insert(Describe(property));
        // The row of PuddleMeshGenerator, for example, gives spriteIndex and saveSize, and each is
        // looked up by itself, so a failure names the one that is lost.
        for (const std::string& property : Text::Split(properties, " "))
            EXPECT_TRUE(own.contains(property)) << className << " no longer saves '" << property << "': players lose it with the next version";
    }
}
