// GoogleAnalyticsHandler.h
// What the player does, reported in one form: an event has a category by the player's level, and a label
// in capitals. Nothing leaves before the player has agreed.
#pragma once

#include <string>

// Keeps the names for views and events in one place and declares the calls that report them. A
// caller picks a constant and hands it to LogView as the scene name or to LogEvent as the
// identifier, where a label and a number go with it. The category isn't a parameter of LogEvent;
// GetEventCategory works it out from the player. Everything is static, so callers need no object,
// and reports held until the player has answered are shared by the whole program.
// ReleaseHeldReports settles these in one go.
class GoogleAnalyticsHandler
{
public:
    // Names of views. The text is what identifies a view in the reports, so a changed text starts
    // a new series beside the old one, while renaming the constant changes nothing outside the
    // code. Being constexpr, the pointers are ready before any constructor of a global object
    // runs. A call to LogView turns them into a temporary std::string.
    static constexpr const char* ANALYTICS_ENTER_VIEW_INFO_POPUP = "INFO_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_HELP_POPUP = "HELP_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_QUEST_POPUP = "QUEST_POPUP";
    // The same text as ANALYTICS_EVENT_INTERSTITIAL below: one is meant as a view, the other as an
    // event, and only the call used keeps them apart.
    static constexpr const char* ANALYTICS_ENTER_VIEW_INTERSTITIAL = "INTERSTITIAL";
    static constexpr const char* ANALYTICS_ENTER_VIEW_REVIVE_POPUP = "REVIVE_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_INGAME_SCREEN = "INGAME_SCREEN";
    static constexpr const char* ANALYTICS_ENTER_VIEW_LOADING_SCENE = "LOADING_SCENE";
    static constexpr const char* ANALYTICS_ENTER_VIEW_TOO_MANY_SHEEP = "TOO_MANY_SHEEP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_TUTORIAL_POPUP = "TUTORIAL_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_SETTINGS_POPUP = "SETTINGS_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_QUIT_GAME_POPUP = "QUIT_GAME_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_SKIP_QUEST_POPUP = "SKIP_QUEST_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_MAIN_MENU_SCREEN = "MAIN_MENU_SCREEN";
    static constexpr const char* ANALYTICS_ENTER_VIEW_STATISTICS_POPUP = "STATISTICS_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_GEM_TEASER_POPUP = "GEM_TEASER_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_SCREENSHOT_POPUP = "SCREENSHOT_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_NOTIFICATION_POPUP = "NOTIFICATION_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_DAILY_REWARD_POPUP = "DAILY_REWARD_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_SKIP_COOLDOWN_POPUP = "SKIP_COOLDOWN_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_SPECIAL_QUEST_POPUP = "SPECIAL_QUEST_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_ADVENTURE_QUEST_POPUP = "ADVENTURE_QUEST_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_REBUILD_OBJECT_POPUP = "REBUILD_OBJECT_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_REWARDED_VIDEO_POPUP = "REWARDED_VIDEO_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_INCREASE_PASTURE_POPUP = "INCREASE_PASTURE_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_INCREASE_STORAGE_POPUP = "INCREASE_STORAGE_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_SKIP_INTERSTITIAL_POPUP = "SKIP_INTERSTITIAL_POPUP";
    // The resource shop has a name for each of its five resources, so the reports show which one
    // was open and not just that the shop was.
    static constexpr const char* ANALYTICS_ENTER_VIEW_RESOURCE_SHOP_POPUP_GEMS = "RESOURCE_SHOP_POPUP_GEMS";
    static constexpr const char* ANALYTICS_ENTER_VIEW_RESOURCE_SHOP_POPUP_WOOL = "RESOURCE_SHOP_POPUP_WOOL";
    static constexpr const char* ANALYTICS_ENTER_VIEW_RESOURCE_SHOP_POPUP_WOOD = "RESOURCE_SHOP_POPUP_WOOD";
    static constexpr const char* ANALYTICS_ENTER_VIEW_RESOURCE_SHOP_POPUP_STARS = "RESOURCE_SHOP_POPUP_STARS";
    static constexpr const char* ANALYTICS_ENTER_VIEW_RESOURCE_SHOP_POPUP_PETALS = "RESOURCE_SHOP_POPUP_PETALS";
    static constexpr const char* ANALYTICS_ENTER_VIEW_NOT_ENOUGH_RESOURCES_POPUP = "NOT_ENOUGH_RESOURCES_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_CLOUD_STORAGE_POPUP = "CLOUD_STORAGE_POPUP";
    static constexpr const char* ANALYTICS_ENTER_VIEW_CLOUD_STORAGE_RESOLVE_POPUP = "CLOUD_STORAGE_RESOLVE_POPUP";

    // Names of events, for the first parameter of LogEvent. What differs from case to case belongs
    // in the label or the value, so that one identifier gathers all reports of its kind.
    static constexpr const char* ANALYTICS_EVENT_ITEM_PURCHASED = "ITEM_PURCHASED";
    static constexpr const char* ANALYTICS_EVENT_INCREASE_PASTURE = "INCREASE_PASTURE";
    static constexpr const char* ANALYTICS_EVENT_CHALLENGE_SOLVED = "CHALLENGE_SOLVED";
    static constexpr const char* ANALYTICS_EVENT_CHALLENGE_SKIPPED = "CHALLENGE_SKIPPED";
    static constexpr const char* ANALYTICS_EVENT_TUTORIAL_SOLVED = "TUTORIAL_SOLVED";
    // Distinct from ANALYTICS_EVENT_ENVIRONMENT further down; the two texts share a beginning but
    // count separately.
    static constexpr const char* ANALYTICS_EVENT_ENVIRONMENT_PURCHASED = "ENVIRONMENT_PURCHASED";
    static constexpr const char* ANALYTICS_EVENT_SPECIAL_CHALLENGE_SOLVED = "SPECIAL_CHALLENGE_SOLVED";
    static constexpr const char* ANALYTICS_EVENT_SPECIAL_CHALLENGE_MISSED = "SPECIAL_CHALLENGE_MISSED";
    static constexpr const char* ANALYTICS_EVENT_INTERSTITIAL = "INTERSTITIAL";
    static constexpr const char* ANALYTICS_EVENT_REWARDED_VIDEO = "REWARDED_VIDEO";
    static constexpr const char* ANALYTICS_EVENT_DOUBLE_DAILY_REWARD_VIDEO = "DOUBLE_DAILY_REWARD_VIDEO";
    static constexpr const char* ANALYTICS_EVENT_XP_BOOST_VIDEO = "XP_BOOST_VIDEO";
    static constexpr const char* ANALYTICS_EVENT_DAILY_REWARD = "DAILY_REWARD";
    // Free gems are told apart by where they come from: each of these five sources has an
    // identifier of its own, so another source needs another constant.
    static constexpr const char* ANALYTICS_EVENT_FACEBOOK_LIKE_FREE_GEMS = "FACEBOOK_LIKE_FREE_GEMS";
    static constexpr const char* ANALYTICS_EVENT_XPERIA_USER_FREE_GEMS = "XPERIA_USER_FREE_GEMS";
    static constexpr const char* ANALYTICS_EVENT_SPONSORPAY_OFFERWALL_FREE_GEMS = "SPONSORPAY_OFFERWALL_FREE_GEMS";
    static constexpr const char* ANALYTICS_EVENT_SUPERSONIC_OFFERWALL_FREE_GEMS = "SUPERSONIC_OFFERWALL_FREE_GEMS";
    static constexpr const char* ANALYTICS_EVENT_METACONFIG_OFFERWALL_FREE_GEMS = "METACONFIG_OFFERWALL_FREE_GEMS";
    // Says what the report is about but not how it turned out. The label is the one text parameter
    // LogEvent has for that, here the cause.
    static constexpr const char* ANALYTICS_EVENT_SHEEP_DEATH_CAUSE = "SHEEP_DEATH_CAUSE";
    static constexpr const char* ANALYTICS_EVENT_ENVIRONMENT = "ENVIRONMENT";
    static constexpr const char* ANALYTICS_EVENT_NEW_SHEEP = "NEW_SHEEP";
    static constexpr const char* ANALYTICS_EVENT_TAKE_PHOTO = "TAKE_PHOTO";
    static constexpr const char* ANALYTICS_EVENT_STORAGE_INCREASE = "STORAGE_INCREASE";
    static constexpr const char* ANALYTICS_EVENT_PURCHASED_CATEGORY = "PURCHASED_CATEGORY";
    static constexpr const char* ANALYTICS_EVENT_SPENT_RESOURCE = "SPENT_RESOURCE";
    static constexpr const char* ANALYTICS_EVENT_MUSIC_SETTINGS = "MUSIC_SETTINGS";
    static constexpr const char* ANALYTICS_EVENT_SOUND_SETTINGS = "SOUND_SETTINGS";
    // Each toy has its own identifier instead of one shared event with the toy as label; a new toy
    // therefore needs a line here.
    static constexpr const char* ANALYTICS_EVENT_TOY_TRAMPOLINE = "TOY_TRAMPOLINE";
    static constexpr const char* ANALYTICS_EVENT_TOY_SWING = "TOY_SWING";
    static constexpr const char* ANALYTICS_EVENT_TOY_SEESAW = "TOY_SEESAW";
    static constexpr const char* ANALYTICS_EVENT_CLOUD_STORAGE_RESOLVE = "CLOUD_STORAGE_RESOLVE";
    static constexpr const char* ANALYTICS_EVENT_CLOUD_STORAGE_SETTNGS = "CLOUD_STORAGE_SETTINGS";
    static constexpr const char* ANALYTICS_EVENT_CLOUD_STORAGE_UPDATE = "CLOUD_STORAGE_UPDATE";
    static constexpr const char* ANALYTICS_EVENT_CLOUD_STORAGE_CONFLICT = "CLOUD_STORAGE_CONFLICT";

    // Because 0 stands for no value, a measured zero can't be told from a missing one. Where zero
    // matters, it has to go into the label.
    static void LogEvent(const std::string& eventIdentifier, const std::string& eventLabel, int value);     // 0: without a value
    // Takes just the name: a view has neither label nor value.
    static void LogView(const std::string& sceneName);
    // Returned by value, so the text stays as it was even if the player's level changes
    // afterwards. Callers have to expect the empty text, for instance before a player is loaded.
    static std::string GetEventCategory();              // empty when there is no player
    static bool IsAnalyticsAvailable();
    // Reports from before the player answered the question: sent, or forgotten.
    static void ReleaseHeldReports(bool send);
};
