// PopupConfiguration.h
// The look of all dialogs: their pictures, materials and colours, by name. Designers set them in the data asset
// "PopupConfiguration"; whoever builds a dialog, a message or a frame asks here.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Menu/Popups/PopupUnlockedEnvironmentParams.h"

#include <map>
#include <string>
#include <vector>

// The getters only pass pointers to these, so a declaration is enough here; whoever uses the
// object behind the pointer includes its own header.
class Material;
class SceneObject;
class Sprite;

// A static front for a single table: callers need no object, and every getter goes through
// instance(), so the first one called brings the table into being. The getters for pictures and
// materials look a name up in a map on each call and return null if it is not there, so a caller
// that needs the picture's size has to be sure of it. Colours, measures and templates are plain
// members and come without a lookup. Only HeadlineScale() changes anything, and only once.
class PopupConfiguration : public DataAsset
{
public:
    // ---- every dialog
    static Sprite* PopupBackgroundSprite() { return sprite("popupBackgroundSprite"); }
    static Sprite* PopupBackgroundOverlaySprite() { return sprite("popupBackgroundOverlaySprite"); }
    static Material* PopupBackgroundMaterial() { return material("popupBackgroundMaterial"); }

    // ---- buttons
    static Sprite* ButtonAccept() { return sprite("buttonAccept"); }
    // The string is the key in the asset's table, and the compiler does not check it. A getter can
    // be renamed freely, but a changed string needs the same change in the asset, or the lookup
    // gives null and is reported.
    static Sprite* ButtonIconCancel() { return sprite("buttonIconCancel"); }
    static Sprite* ButtonDustBin() { return sprite("buttonDustBin"); }
    static Sprite* ButtonBoardConfirm() { return sprite("buttonBoardConfirm"); }
    static Sprite* ButtonShadowRight() { return sprite("buttonShadowRight"); }
    // The two board arrows are filed under "button..." and not under "board...", so look for that
    // key when changing the picture in the asset.
    static Sprite* BoardArrowLeft() { return sprite("buttonArrowLeft"); }
    static Sprite* BoardArrowRight() { return sprite("buttonArrowRight"); }
    // A picture of its own, with its own key: changing the board's left arrow leaves this one as
    // it is.
    static Sprite* AdventureArrowLeft() { return sprite("adventureButtonArrowLeft"); }

    // ---- close buttons
    static Sprite* CloseStretchBox() { return sprite("closeStretchBox"); }
    static Sprite* CloseButton() { return sprite("closeButton"); }
    static Sprite* CloseButtonBack() { return sprite("closeButtonBack"); }
    static Sprite* CloseButtonOrange() { return sprite("closeButtonOrange"); }
    static Sprite* CloseButtonPurple() { return sprite("closeButtonPurple"); }
    static Sprite* CloseButtonYellow() { return sprite("closeButtonYellow"); }
    static Sprite* CloseButtonGreen() { return sprite("closeButtonGreen"); }

    // ---- settings
    static Sprite* IconSettingsGear() { return sprite("iconSettingsGear"); }
    // The keys of this group follow two patterns, some starting with "icon" and others with
    // "button" or "settings". Copy the key from here instead of forming it from the getter's name.
    static Sprite* IconGooglePlayServices() { return sprite("iconGooglePlayServices"); }
    static Sprite* ButtonHome() { return sprite("buttonHome"); }
    static Sprite* ButtonInfo() { return sprite("buttonInfo"); }
    static Sprite* ButtonHelp() { return sprite("buttonHelp"); }
    static Sprite* ButtonStats() { return sprite("buttonStats"); }
    static Sprite* ButtonNotifications() { return sprite("buttonNotifications"); }
    static Sprite* ButtonGoogleLeaderboard() { return sprite("buttonGoogleLeaderboard"); }
    static Sprite* ButtonGoogleAchievements() { return sprite("buttonGoogleAchievements"); }
    static Sprite* ButtonGoogleSavedGames() { return sprite("buttonGoogleSavedGames"); }
    static Sprite* SettingsBackgroundBack() { return sprite("settingsBackgroundBack"); }
    static Sprite* SettingsBackgroundFront() { return sprite("settingsBackgroundFront"); }
    static Sprite* SettingsSliderBackground() { return sprite("settingsSliderBackground"); }
    static Sprite* SettingsProgressbarBackground() { return sprite("settingsProgressbarBackground"); }
    static Sprite* SettingsProgressbarMusicIcon() { return sprite("settingsProgressbarMusicIcon"); }
    static Sprite* SettingsProgressbarSoundIcon() { return sprite("settingsProgressbarSoundIcon"); }
    static Sprite* SettingsProgressbarThumb() { return sprite("settingsProgressbarThumb"); }
    static Material* SettingsProgressbarMaterial() { return material("settingsProgressbarMaterial"); }

    // ---- notifications
    static Sprite* NotificationsOn() { return sprite("iconNotificationsOn"); }
    static Sprite* NotificationsOff() { return sprite("iconNotificationsOff"); }
    static Sprite* NotificationsIcon() { return sprite("notificationsIcon"); }
    static Material* TextToggledOn() { return material("notificationTextToggled"); }
    // "Toggled" and "untoggled" in the keys stand for on and off in the getters.
    static Material* TextToggledOff() { return material("notificationTextUntoggled"); }
    static Material* NotificationTextDescription() { return material("notificationTextDescription"); }

    // ---- statistics and information
    static Sprite* StatisticsIcon() { return sprite("statisticsIcon"); }
    static Sprite* StatisticsScrollbarBack() { return sprite("statisticsScrollbarBack"); }
    // Getter and key are spelt differently, and it is the key that the asset has to match.
    static Sprite* StatisticsScollbarFront() { return sprite("statisticsScrollbarFront"); }
    static Sprite* InfoIcon() { return sprite("infoIcon"); }
    static Material* StatisticsTextLight() { return material("statisticsTextLight"); }
    static Material* StatisticsTextDark() { return material("statisticsTextDark"); }
    static Material* InfoText() { return material("infoText"); }

    // ---- saved games in the cloud
    static Sprite* CloudSaveBackgroundBack() { return sprite("cloudSaveBackgroundBack"); }
    static Sprite* CloudSaveBackgroundFront() { return sprite("cloudSaveBackgroundFront"); }
    static Sprite* CloudStorageOn() { return sprite("iconCloudStorageOn"); }
    static Sprite* CloudStorageOff() { return sprite("iconCloudStorageOff"); }
    // One of the five icons HeadlineScale() measures with. A wide one leaves less of the line to
    // the title than a tall one, so another picture here can make the headlines of all these
    // dialogs smaller.
    static Sprite* CloudStorageIcon() { return sprite("cloudStorageIcon"); }
    static Sprite* CloudStorageDateIcon() { return sprite("cloudStorageDateIcon"); }
    static Sprite* CloudStorageTimeIcon() { return sprite("cloudStorageTimeIcon"); }
    static Sprite* CloudStorageSheepIcon() { return sprite("cloudStorageSheepIcon"); }
    static Sprite* CloudStorageGemIcon() { return sprite("cloudStorageGemIcon"); }
    static Sprite* CloudStorageDeviceIcon() { return sprite("cloudStorageDeviceIcon"); }
    // A single picture and no animation: whoever shows it has to turn it.
    static Sprite* CloudStorageSpinner() { return sprite("cloudStorageSpinner"); }
    static Material* CloudStorageButtonMaterial() { return material("cloudStorageButtonMaterial"); }
    static Material* CloudStorageButtonTextMaterial() { return material("cloudStorageButtonTextMaterial"); }
    static Material* CloudStorageNotificationMaterial() { return material("cloudStorageNotificationMaterial"); }
    static Material* CloudStorageToggleMaterial() { return material("cloudStorageToggleMaterial"); }
    static Material* CloudStorageTitleMaterial() { return material("cloudStorageTitleMaterial"); }
    static Material* CloudStorageMaterial() { return material("cloudStorageMaterial"); }

    // ---- gifts and wishes of friends
    static Sprite* RequestIcon() { return sprite("requestIcon"); }

    // ---- levels and experience
    static Sprite* LevelBubble() { return sprite("levelBubble"); }
    static Sprite* ExperienceBackground() { return sprite("experienceBackground"); }
    static Sprite* LevelAdventurePictureLocked() { return sprite("levelAdventurePictureLocked"); }
    // Upper and lower case count in the lookup, so the key needs the capital L in "UnLocked" just
    // as it is written here.
    static Sprite* LevelAdventurePictureUnLocked() { return sprite("levelAdventurePictureUnLocked"); }
    static Sprite* XpBoostIcon() { return sprite("xpBoostIcon"); }
    static Sprite* XpBoostCooldown() { return sprite("xpBoostCooldown"); }
    static Material* LevelTextMaterial() { return material("levelTextMaterial"); }
    static Material* LevelTextMaterialLocked() { return material("levelTextMaterialLocked"); }
    static Material* LevelItemMaterialLocked() { return material("levelItemMaterialLocked"); }
    static Material* LevelPictureNumber() { return material("levelPictureNumber"); }
    static Material* LevelTitle() { return material("levelTitle"); }

    // ---- boards and speech bubbles
    static Sprite* TutorialBoard() { return sprite("tutorialBoard"); }
    static Sprite* BoardDescriptionBackground() { return sprite("boardDescriptionBackground"); }
    static Sprite* PageCounter() { return sprite("pageCounter"); }
    static Sprite* SpeechbubbleStretchbox() { return sprite("speechbubbleStretchbox"); }
    static Sprite* SpeechbubbleArrow() { return sprite("speechbubbleArrow"); }
    static Sprite* SpeechbubbleArrowTop() { return sprite("speechbubbleArrowTop"); }
    static Sprite* TransparentBubble() { return sprite("transparentBubble"); }
    static Material* UnlitColorMaterial() { return material("unlitColorMaterial"); }
    static Material* PageCounterMaterial() { return material("pageCounterMaterial"); }

    // ---- the book of adventures
    static Sprite* AdventureStretchbox() { return sprite("adventureStretchbox"); }
    static Material* AdventureMaterial() { return material("adventureMaterial"); }
    // The key has an extra "Text" in it, unlike those of its neighbours.
    static Material* AdventureDescriptionMaterial() { return material("adventureDescriptionTextMaterial"); }
    static Material* AdventurePageNumberMaterial() { return material("adventurePageNumberMaterial"); }
    static Material* AdventureRewardNumberMaterial() { return material("adventureRewardNumberMaterial"); }

    // ---- challenges and rewards
    static Sprite* ChallengeDescriptionBackground() { return sprite("challengeDescriptionBackground"); }
    static Sprite* ChallengeDescriptionBackgroundOverlay() { return sprite("challengeDescriptionBackgroundOverlay"); }
    static Sprite* ChallengeRewardBackground() { return sprite("challengeRewardBackground"); }
    static Sprite* RewardBackground() { return sprite("rewardBackground"); }
    // PopupDailyReward divides by the height of this picture to fit it to the row of gems, so a
    // picture of another resolution appears in the same size there, but a missing one cannot be
    // measured.
    static Sprite* RewardGlow() { return sprite("rewardGlow"); }
    // PopupDailyReward draws it twice for a gem, the second time in black at 0.3 opacity, so its
    // outline is also that of the shadow. The gems that fly off when the dialog closes use it as
    // well.
    static Sprite* RewardGem() { return sprite("rewardGem"); }
    static Sprite* Checkmark() { return sprite("checkmark"); }
    static Material* RewardTextMaterial() { return material("rewardTextMaterial"); }
    static Material* RewardTitleMaterial() { return material("rewardTitleMaterial"); }

    // ---- environments
    static Sprite* EnvironmentBackground() { return sprite("environmentBackground"); }
    static Sprite* EnvironmentStretchboxFront() { return sprite("environmentStretchboxFront"); }
    static Sprite* EnvironmentStretchboxBack() { return sprite("environmentStretchboxBack"); }
    static Sprite* EnvironmentStretchboxActive() { return sprite("environmentStretchboxActive"); }
    static Sprite* LockIcon() { return sprite("lockIcon"); }
    static Material* EnvironmentTitleMaterial() { return material("environmentTitleMaterial"); }
    static Material* EnvironmentIconTitleMaterial() { return material("environmentIconTitleMaterial"); }
    static Material* SaturationMaterial() { return material("saturationMaterial"); }
    static Material* LockedTextMaterial() { return material("lockedTextMaterial"); }

    // ---- a larger pasture
    static Sprite* IconFlocksize() { return sprite("iconFlocksize"); }
    static Sprite* ProgressbarStretchbox() { return sprite("progressbarStretchbox"); }

    // ---- photos
    static Sprite* ScreenshotPopupBackground() { return sprite("screenshotPopupBackground"); }
    static Sprite* ScreenshotPopupFrame() { return sprite("screenshotPopupFrame"); }
    static Sprite* ScreenshotPopupGlow() { return sprite("screenshotPopupGlow"); }
    static Sprite* ScreenshotZoomButton() { return sprite("screenshotZoomButton"); }
    static Sprite* ScreenshotSaveLocalButton() { return sprite("screenshotSaveLocalButton"); }
    static Sprite* ScreenshotSaveSuccessfulButton() { return sprite("screenshotSaveSuccessfulButton"); }
    static Sprite* ScreenshotShareButton() { return sprite("screenshotShareButton"); }
    static Material* ScreenshotMaterial() { return material("screenshotMaterial"); }

    // ---- daily reward
    static Sprite* DailyRewardDoubleIcon() { return sprite("doubleRewardIcon"); }
    // The pictures of this group are filed under "doubleReward...", the materials below them under
    // "dailyReward...".
    static Sprite* DailyRewardDoubleButton() { return sprite("doubleRewardButton"); }
    static Sprite* DailyRewardDoubleSpinner() { return sprite("doubleRewardSpinner"); }
    static Material* DailyRewardOutlineMaterialInner() { return material("dailyRewardOutlineMaterialInner"); }
    // Lies behind the inner one: the counter writes the number of a past day twice, first with
    // this and then with the inner material slightly nearer.
    static Material* DailyRewardOutlineMaterialOuter() { return material("dailyRewardOutlineMaterialOuter"); }
    static Material* DailyRewardHighlightedMaterial() { return material("dailyRewardHighlightedMaterial"); }
    // For the days after today, while today itself gets the highlighted material.
    static Material* DailyRewardLaterMaterial() { return material("dailyRewardLaterMaterial"); }

    // ---- the question about analytics
    static Sprite* PrivacyPolicyButtonBack() { return sprite("privacyPolicyButtonBack"); }
    static Sprite* PrivacyPolicyButtonFront() { return sprite("privacyPolicyButtonFront"); }
    static Material* PrivacyPolicyTextMaterial() { return material("privacyPolicyTextMaterial"); }
    static Material* TextShadowSmall() { return material("textShadowSmall"); }
    static Material* PressToContinueTextMaterial() { return material("pressToContinueTextMaterial"); }

    // ---- colours, measures and templates
    static Color PopupBackgroundOverlayColor() { return instance().popupBackgroundOverlayColor; }
    // A copy, so tinting it for one dialog does not reach the table or the other dialogs.
    static Color ChallengeDescriptionBackgroundOverlayColor() { return instance().challengeDescriptionBackgroundOverlayColor; }
    // Zero as long as no asset is loaded, as is the headline's width percentage, so neither should
    // be divided by unchecked.
    static float StretchBoxBorderSize() { return instance().stretchBoxBorderSize; }
    static float HeadlineWidthPercentage() { return instance().headlineWidthPercentage; }
    // A reference into the table, not a copy. It is empty without the asset, so check the size
    // before taking a corner by its index.
    static const std::vector<Ref<Sprite>>& HighlightFrames() { return instance().highlightFrames; }       // the pad's: four corners
    static const PopupUnlockedEnvironmentParams& UnlockedEnvironmentParams() { return instance().unlockedEnvironmentParams; }
    // Null when the asset sets none. This and the two below are shared by everyone who asks, so a
    // caller works on a copy and leaves the template unchanged.
    static SceneObject* TutorialAnimationPrefab() { return instance().tutorialAnimationPrefab; }
    static SceneObject* AdventureBookEyesPrefab() { return instance().adventureBookEyesPrefab; }
    static SceneObject* AdventureBookBlobs() { return instance().adventureBookBlobs; }

    // ---- headlines of the settings and what opens from them
    static Vector2 SettingsHeadlineSize() { return instance().settingsHeadlineSize; }
    // This and the other sizes are the very boxes HeadlineScale() measures against. A dialog that
    // lays out its headline in a smaller box than the one given here can no longer count on the
    // title fitting.
    static Vector2 NotificationsHeadlineSize() { return instance().notificationsHeadlineSize; }
    static Vector2 CloudStorageHeadlineSize() { return instance().cloudStorageHeadlineSize; }
    // The extended dialog has the same title and icon as the plain one but more room, 1.875
    // against 1.5, so the plain one is the tighter of the two.
    static Vector2 CloudStorageExtendedHeadlineSize() { return instance().cloudStorageExtendedHeadlineSize; }
    static Vector2 StatisticsHeadlineSize() { return instance().statisticsHeadlineSize; }
    static Vector2 InfoHeadlineSize() { return instance().infoHeadlineSize; }
    // The first call builds and measures six titles, so it costs more than the later ones, and the
    // texts and icons have to be loaded by then.
    static float HeadlineScale();               // the same for all of them: so small that the longest one fits

private:
    // Defined in the source file, where the members are paired with their names. It sits inside
    // the class because those members are private.
    static const AssetClass<PopupConfiguration> registered;

    // Not const, since HeadlineScale() stores its result in the table. It gives a reference and
    // never null, because an empty table stands in for a missing asset.
    static PopupConfiguration& instance();
    // The name must match a key letter by letter. Null comes back for a missing name and also for
    // an entry that holds no picture; only the first of these is reported.
    static Sprite* sprite(const char* name);
    static Material* material(const char* name);
    // Gives the scale for one title in one box, at most 0.22, and touches nothing in the table;
    // taking the smallest of them is left to HeadlineScale().
    static float FittingHeadlineScale(const std::string& title, Vector2 size, const Sprite& icon);

    // By name and not as a member each, so a new picture takes one getter and one entry in the
    // asset, and the registration stays as it is.
    std::map<std::string, Ref<Sprite>> sprites;
    // Apart from the pictures, so a material and a picture may share a name.
    std::map<std::string, Ref<Material>> materials;
    Color popupBackgroundOverlayColor;
    Color challengeDescriptionBackgroundOverlayColor;
    // These defaults are what callers get when the table was made without an asset.
    float stretchBoxBorderSize = 0;
    float headlineWidthPercentage = 0;
    std::vector<Ref<Sprite>> highlightFrames;
    PopupUnlockedEnvironmentParams unlockedEnvironmentParams;
    Ref<SceneObject> tutorialAnimationPrefab;
    Ref<SceneObject> adventureBookEyesPrefab;
    Ref<SceneObject> adventureBookBlobs;

    // Limit and result in one: the asset may set it, and the first measuring lowers it in place,
    // never raises it. A title that fits at 0.22 therefore still gets 0.19.
    float headlineScale = 0.19f;                // at most
    // Belongs to the running game and not to the asset, so it is left out of the registered fields
    // and each start measures afresh.
    bool mHeadlinesMeasured = false;
    // Keys for Language::Get(), not the words themselves. The measuring therefore follows the
    // length of the translation: one long title in one language makes all headlines smaller there.
    std::string settingsHeadline = "T_SETTINGS_TITLE";
    std::string notificationsHeadline = "T_NOTIFICATION_TITLE";
    // Measured twice, once for each of the two cloud sizes below.
    std::string cloudStorageHeadline = "T_CLOUD_SETTINGS_HEADLINE";
    std::string statisticsHeadline = "T_STATISTICS_TITLE";
    std::string infoHeadline = "T_INFO_TITLE";
    // Width and height of the space that icon and title share. With a square icon, the height of
    // 0.15 gives it 0.25 of this width, which leaves 1.3875 for the title after the gap of 0.05.
    Vector2 settingsHeadlineSize = { 1.6875f, 0.15f };
    Vector2 notificationsHeadlineSize = { 1.5f, 0.15f };
    Vector2 cloudStorageHeadlineSize = { 1.5f, 0.15f };
    Vector2 cloudStorageExtendedHeadlineSize = { 1.875f, 0.15f };
    // The widest boxes of all, together with the one for information, so a title here can be
    // longer than elsewhere before it shrinks the rest.
    Vector2 statisticsHeadlineSize = { 1.95f, 0.15f };
    Vector2 infoHeadlineSize = { 1.95f, 0.15f };
};
