// UserManager.h
// Players as the platform knows them: who is signed in, with which controllers, with which picture and achievements. Every
// request is answered by an event.
#pragma once

#include "Engine/Core/Event.h"
#include "KZ.CoreFramework/AsyncOp.h"
#include "KZ.CoreFramework/Framework.h"

class Texture;

namespace KZ
{
// One achievement, in a list by the game's own names.
struct AchievementConfiguration
{
    std::string RemoteIdentifier;                       // the platform's name for it
    uint32_t TotalSteps = 1;                            // that unlock it
};

class UserManager final : public INativeMessageReceiver
{
public:
    struct Achievement
    {
        std::string AchievementIdentifier;
        uint32_t Progress = 0;                          // steps
        bool IsUnlocked = false;
    };
    using AchievementMap = std::map<std::string, Achievement>;

    class Profile
    {
    public:
        Profile(const std::string& profileIdentifier, const std::string& profileName, uint64_t controllerId);

        const std::string Identifier;
        const std::string Name;
        Ref<Texture> Avatar;                            // none until it was asked for
        std::optional<AchievementMap> Achievements;     // the same; signing out forgets them
        std::vector<uint64_t> Controllers;

        bool IsSignedIn() const;
        void SignIn();
        void SignOut();
        bool IsControllerAssigned(uint64_t controllerId) const;
        void AddController(uint64_t controllerId);
        void RemoveController(uint64_t controllerId) { std::erase(Controllers, controllerId); }

        void RequestAvatarImage();
        void RequestAchievements();
        void ResetAchievements();
        void ShowAchievementUI();
        void UpdateAchievement(const std::string& gameIdentifier, uint32_t steps);      // never back
        const Achievement* GetAchievement(const std::string& gameIdentifier) const;

        void SendStat(const std::string& statIdentifier, int32_t value);
        void SendStat(const std::string& statIdentifier, float value);
        void SendStat(const std::string& statIdentifier, const std::string& value);
        void SendRichPresence(const std::string& presenceString, const std::vector<std::string>& tokens = {});

    private:
        friend class UserManager;
        void UpdateAvatar(int32_t width, int32_t height, const Bytes& pixelData);
        void UpdateAchievements(const MessageArguments& achievementData);
    };

    static UserManager& Instance();
    // Once it has begun, this does nothing.
    void Init(const std::map<std::string, std::string>& backendData, const std::map<std::string, AchievementConfiguration>& achievementConfiguration);

    bool HasBegun() const { return mIsInitialized && !mIsInitializing; }

    Profile* DefaultUser();                             // none before the start, and when the platform has none
    void OpenUserSelector(uint64_t controllerId, bool allowGuest);
    Profile* UpdateProfile(const std::string& identifier, const std::string& userName, uint64_t controllerId);      // finds or makes it
    const AchievementConfiguration* FindAchievement(const std::string& gameIdentifier) const;

    // A profile that the manager doesn't know is none.
    Event<bool> InitFinished;
    Event<Profile*> AvatarReceived;
    Event<Profile*> AchievementsReceived;
    Event<Profile*, bool> AchievementsReset;
    Event<Profile*, bool> AchievementsUIClosed;
    Event<Profile*, uint64_t> UserSelected;
    Event<Profile*, bool> UserSignIn;
    Event<Profile*, bool> UserSignOut;
    Event<uint64_t, Profile*, Profile*> ControllerPairingChanged;           // who has it now, who had it before

    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

private:
    UserManager();
    void HandleInitFinished(bool success);
    Profile* FindProfile(const MessageArguments& arguments) const;
    std::string GetGameIdentifier(const std::string& platformIdentifier) const;

    std::map<std::string, AchievementConfiguration> mAchievementConfiguration;
    bool mIsInitialized = false;
    bool mIsInitializing = false;
    int mReceiverIdentifier = 0;
    Profile* mDefaultUser = nullptr;
    std::map<std::string, std::unique_ptr<Profile>> mUserProfiles;          // none is taken away before the game ends
};

class UserManagerExtensions
{
public:
    template <class T> using Op = std::shared_ptr<ContentManagement::AssetBundles::AsyncOp<T>>;
    using Profile = UserManager::Profile;

    static Op<bool> InitAsync(UserManager& manager, const std::map<std::string, AchievementConfiguration>& achievementConfiguration, const std::map<std::string, std::string>& customData = {});
    // The profile must be one that the manager handed out.
    static Op<bool> SignInAsync(Profile& profile);
    static Op<bool> SignOutAsync(Profile& profile);
    static Op<bool> ResetAchievementsAsync(Profile& profile);
    static Op<bool> ShowAchievementsUIAsync(Profile& profile);
    static Op<Texture*> RequestAvatarImageAsync(Profile& profile);
    static Op<UserManager::AchievementMap> RequestAchievementsAsync(Profile& profile);
};
}
