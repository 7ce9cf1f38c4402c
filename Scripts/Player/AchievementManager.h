// AchievementManager.h
// Counts what the player achieves over the whole game, saves it, and tells the social-gaming service. What was reached
// without a connection or on another device isn't lost: the service's list is merged with the game's own.
//
//     AchievementManager::AddProgress(Achievements::GOD_OF_THUNDER, 1);
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Scripts/Player/Achievements.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "SocialGamingManager/SocialGaming.h"

#include <string>
#include <vector>

class AchievementManager : public Behaviour, public ISavegameSerializeable
{
public:
    static constexpr const char* MODULE_IDENTIFIER = "DefaultModule";

    struct Achievement
    {
        std::string identifier;
        int progress = 0;                                       // may exceed the steps
        int steps = 1;                                          // that it takes

        bool IsDone() const { return progress >= steps; }
    };

    inline static Event<> OnAchievementsReloaded;               // from the service

    static void AddProgress(const std::string& identifier, int steps);
    static void SetProgress(const std::string& identifier, int newProgress);    // raises it
    static void ShowAchievementPopup();                         // a page of the social-gaming service

    const Achievement* GetAchievementByIdentifier(const std::string& identifier) const;

    // ---- what the service answers
    void RequestAchievementInformation();
    void OnAchievementsReceived(const std::vector<kzutil::SocialGaming::Achievement>& list);
    void OnFailedToReceiveAchievements();
    void OnFailedToSubmitAchievement(const std::string& identifier);

    void OnLoad(const AttributeKinds&) override { RequestAchievementInformation(); }

protected:
    void Created() override;
    void Update() override;

private:
    static const ComponentClass<AchievementManager> registered;

    struct Report
    {
        std::string identifier;
        int steps = 0;
        bool isSum = false;                                     // else so many more
    };

    Achievement* Find(const std::string& identifier);
    void Count(const Report& report);
    void Send(const Achievement& achievement);
    void EndRequest();
    std::string savedAchievements() const;
    void setSavedAchievements(const std::string& text);

    std::vector<Achievement> mAchievements;
    std::string savedPlayerIdentifier;                          // whose list was merged last
    bool logStatus = false;                                     // set in the scene

    std::map<std::string, float> mResendList;                   // seconds until it is sent again
    std::vector<Report> mWaitingReports;                        // until the service's list is there
    bool mPendingInformationRequest = false;
    float mRequestTimer = 0;                                    // seconds until it is given up, or tried again
};
