/*
 * Keeps the players that the native platform library knows, with their controllers, avatars and
 * achievements, and turns the library's messages into events. Init passes the configuration on and
 * registers the receiver; from then on requests go out through a Profile, and
 * OnNativeMessageReceived brings the stored profile up to date before it raises the matching
 * event. The profiles are owned by mUserProfiles under their identifiers, and mDefaultUser and the
 * pointers in the events refer to them until the application quits. UserManagerExtensions joins a
 * request and its event into one operation that ends when the answer for that profile comes.
 */
#include "KZ.CoreFramework/UserManager.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Texture.h"
#include "Host/NativeLibrary.h"
#include "KZ.ContentManagement/RuntimeSettings.h"
#include "KZ.CoreFramework/EventAnswer.h"
#include "KZ.CoreFramework/RuntimeUtil.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

using namespace KZ;
using Profile = UserManager::Profile;

namespace
{
NativeFunction<void(const char*, const char*)> setBackendData("UserManager_setBackendData");
NativeFunction<int(int, const char* const*, int)> initModule("UserManager_initModule");
NativeFunction<char**(int*)> getDefaultUser("UserManager_getDefaultUser");
NativeFunction<void(uint64_t, bool)> openUserSelector("UserManager_openUserSelector");
NativeFunction<int(const char*)> isSignedIn("UserManager_isSignedIn");
NativeFunction<void(const char*)> signIn("UserManager_signIn");
NativeFunction<void(const char*)> signOut("UserManager_signOut");
NativeFunction<void(const char*)> requestAvatar("UserManager_requestAvatar");
NativeFunction<void(const char*)> requestAchievements("UserManager_requestAchievements");
NativeFunction<void(const char*)> showAchievements("UserManager_showAchievements");
NativeFunction<void(const char*)> resetAchievements("UserManager_resetAchievements");
NativeFunction<void(const char*, const char*, uint32_t, uint32_t)> updateAchievement("UserManager_updateAchievement");
NativeFunction<void(const char*, const char*, int32_t)> sendIntegerStat("UserManager_sendIntegerStat");
NativeFunction<void(const char*, const char*, float)> sendFloatStat("UserManager_sendFloatStat");
NativeFunction<void(const char*, const char*, const char*)> sendStringStat("UserManager_sendStringStat");
NativeFunction<void(const char*, const char*, const char* const*, int)> sendRichPresence("UserManager_sendRichPresence");

// The library picks these numbers, and OnNativeMessageReceived switches on them as they come.
enum CallbackMethods
{
    CALLBACK_FIRE_ON_INIT_FINISHED = 0,
    CALLBACK_FIRE_ON_USER_SELECTED = 1,
    CALLBACK_FIRE_ON_SIGNIN = 2,
    CALLBACK_FIRE_ON_SIGNOUT = 3,
    CALLBACK_FIRE_ON_AVATAR_RECEIVED = 4,
    CALLBACK_FIRE_ON_ACHIEVEMENTS_RECEIVED = 5,
    CALLBACK_FIRE_ON_ACHIEVEMENTS_UI_CLOSED = 6,
    CALLBACK_FIRE_ON_CONTROLLER_PAIRING_CHANGED = 7,
    CALLBACK_FIRE_ON_RESET_ACHIEVEMENTS = 8,
};

// Controllers have numbers of 64 bits, without a sign.
template <class Number> std::optional<Number> ReadNumber(const std::string& text)
{
    // The whole text has to fit: "12" gives 12, while "", "12a" and a value beyond the type's
    // range give nothing. For an unsigned type "-1" is refused as well.
    Number number = 0;
    const auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), number);
    return problem == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}
// Stricter than ReadNumber: unreadable text throws, and the message in hand then raises no event.
template <class Number> Number NumberAt(const MessageArguments& arguments, int index)
{
    const std::optional<Number> number = ReadNumber<Number>(arguments.Text(index));
    return number ? *number : throw std::invalid_argument(Format("argument {0} is no such number: '{1}'", index, arguments.Text(index)));
}
// A missing argument counts as false.
bool FlagAt(const MessageArguments& arguments, int index) { return arguments.Has(index) && InteropUtil::StringToBool(arguments.Text(index)); }

// As the library takes them: with an empty place at the end.
std::vector<const char*> Pointers(const std::vector<std::string>& texts)
{
    // The pointers borrow the memory of the texts, so both the texts and the returned vector have
    // to last until the library call is over. The count that callers pass beside them leaves out
    // the null at the end: two texts give three entries and a count of 2.
    std::vector<const char*> pointers;
    for (const std::string& text : texts)
        pointers.push_back(text.c_str());
    pointers.push_back(nullptr);
    return pointers;
}
}

// ---------------------------------------------------------------- One player

Profile::Profile(const std::string& profileIdentifier, const std::string& profileName, uint64_t controllerId) : Identifier(profileIdentifier), Name(profileName)
{
    // 0 stands for no controller here, so the list starts empty.
    if (controllerId != 0)
        Controllers.push_back(controllerId);
}

// Asked of the library on each call; the profile keeps no sign-in state of its own.
bool Profile::IsSignedIn() const { return isSignedIn(Identifier.c_str()) != 0; }
void Profile::SignIn() { signIn(Identifier.c_str()); }
void Profile::SignOut() { signOut(Identifier.c_str()); }
bool Profile::IsControllerAssigned(uint64_t controllerId) const { return std::find(Controllers.begin(), Controllers.end(), controllerId) != Controllers.end(); }

void Profile::AddController(uint64_t controllerId)
{
    // Adding the same controller twice leaves one entry.
    if (!IsControllerAssigned(controllerId))
        Controllers.push_back(controllerId);
}

void Profile::RequestAvatarImage()
{
    // A picture that is already here is announced before this call returns, and the library isn't
    // asked again.
    if (Avatar)
        return Instance().AvatarReceived(this);
    requestAvatar(Identifier.c_str());
}

void Profile::UpdateAvatar(int32_t width, int32_t height, const Bytes& pixelData)
{
    // The sizes serve only as a check; the decoder gets the bytes alone.
    if (width <= 0 || height <= 0)
        return;
    std::optional<Image> picture = Image::Decode(pixelData);
    // Throwing here leaves the Avatar as it was.
    if (!picture)
        throw std::runtime_error("Failed to create avatar texture!");
    Avatar = new Texture(std::move(*picture));
}

void Profile::RequestAchievements()
{
    // As with the avatar, what is already here is announced within the call.
    if (Achievements)
        return Instance().AchievementsReceived(this);
    // Each configured achievement starts locked and without progress, so that GetAchievement and
    // UpdateAchievement find it before the library has answered.
    Achievements.emplace();
    for (const auto& [gameIdentifier, configuration] : Instance().mAchievementConfiguration)
        Achievements->emplace(gameIdentifier, Achievement{ configuration.RemoteIdentifier, 0, false });
    requestAchievements(Identifier.c_str());
}

// The player, then of each achievement: the platform's name, percents, "true" when it's unlocked.
void Profile::UpdateAchievements(const MessageArguments& achievementData)
{
    // The map may be missing when the answer comes, for instance after a sign-out has dropped it.
    if (!Achievements)
        Achievements.emplace();
    // Index 0 holds the player, so the groups of three start at 1, 4, 7 and so on.
    for (int i = 1; i < achievementData.size(); i += 3)
    {
        const std::string& remote = achievementData.Text(i);
        const std::string gameIdentifier = Instance().GetGameIdentifier(remote);
        const AchievementConfiguration* configuration = Instance().FindAchievement(gameIdentifier);
        // Kept in 64 bits, so that the product with TotalSteps below isn't cut to 32.
        const uint64_t percent = NumberAt<uint32_t>(achievementData, i + 1);
        const bool isUnlocked = achievementData.Text(i + 2) == "true";
        // Without a configuration the number of steps isn't known, and the percents can't be
        // turned into progress.
        if (!configuration)
        {
            LogInfo("Unkown Achievement: " + remote);
            continue;
        }
        Achievement& achievement = Achievements->try_emplace(gameIdentifier, Achievement{ gameIdentifier, 0, false }).first->second;
        // Percents become steps, rounded down: 50 percent of 30 steps gives 15, and 33 percent of
        // 10 steps gives 3.
        achievement.Progress = static_cast<uint32_t>(percent * configuration->TotalSteps / 100);
        achievement.IsUnlocked = isUnlocked;
    }
}

void Profile::ResetAchievements() { resetAchievements(Identifier.c_str()); }
void Profile::ShowAchievementUI() { showAchievements(Identifier.c_str()); }

// Takes the steps reached in all, not the ones added since the last call.
void Profile::UpdateAchievement(const std::string& gameIdentifier, uint32_t steps)
{
    const AchievementConfiguration* configuration = Instance().FindAchievement(gameIdentifier);
    if (!configuration)
        return LogInfo("Failed to update Achievement: " + gameIdentifier);
    // A known entry holds back repeats: at 5 of 10 steps, a call with 3 or 5 sends nothing, 7 is
    // stored and sent, and 10 unlocks it as well. Once unlocked, nothing more is sent. Without a
    // known entry there is nothing to compare with, and the update goes straight to the library.
    if (const auto known = Achievements ? Achievements->find(gameIdentifier) : AchievementMap::iterator(); Achievements && known != Achievements->end())
    {
        Achievement& achievement = known->second;
        if (achievement.Progress >= steps || achievement.IsUnlocked)
            return;
        achievement.Progress = steps;
        achievement.IsUnlocked = steps >= configuration->TotalSteps;
    }
    updateAchievement(Identifier.c_str(), configuration->RemoteIdentifier.c_str(), steps, configuration->TotalSteps);
}

// Null when no achievements are held and when the name isn't among them. The pointer leads into
// the map, so it must not be kept beyond a sign-out, which drops the map.
const UserManager::Achievement* Profile::GetAchievement(const std::string& gameIdentifier) const
{
    if (!Achievements)
        return nullptr;
    const auto found = Achievements->find(gameIdentifier);
    return found == Achievements->end() ? nullptr : &found->second;
}

void Profile::SendStat(const std::string& statIdentifier, int32_t value) { sendIntegerStat(Identifier.c_str(), statIdentifier.c_str(), value); }
void Profile::SendStat(const std::string& statIdentifier, float value) { sendFloatStat(Identifier.c_str(), statIdentifier.c_str(), value); }
void Profile::SendStat(const std::string& statIdentifier, const std::string& value) { sendStringStat(Identifier.c_str(), statIdentifier.c_str(), value.c_str()); }
void Profile::SendRichPresence(const std::string& presenceString, const std::vector<std::string>& tokens)
{
    // The temporary list of pointers lives until the end of this statement, which covers the call
    // itself but nothing after it. No tokens go over as a null list with a count of 0.
    sendRichPresence(Identifier.c_str(), presenceString.c_str(), tokens.empty() ? nullptr : Pointers(tokens).data(), static_cast<int>(tokens.size()));
}

// ---------------------------------------------------------------- All of them

UserManager::UserManager()
{
    // The instance is static and stays after quitting, so its state is cleared by hand for the
    // next start. mDefaultUser has to go along with the profiles, since it points to one of them.
    RuntimeUtil::Quitting().Add([this] {
        mIsInitialized = mIsInitializing = false;
        mDefaultUser = nullptr;
        mUserProfiles.clear();
    });
}

UserManager& UserManager::Instance()
{
    static UserManager instance;
    return instance;
}

void UserManager::Init(const std::map<std::string, std::string>& backendData, const std::map<std::string, AchievementConfiguration>& achievementConfiguration)
{
    // A second call does nothing, neither while the first is under way nor after it succeeded.
    // After a failure both flags are false, and Init may run again.
    if (mIsInitialized || mIsInitializing)
        return;
    mAchievementConfiguration = achievementConfiguration;
    // Registered before initModule, which takes the receiver's number.
    mReceiverIdentifier = NativeMessageHandler::RegisterMessageReceiver(this);
    for (const auto& [key, value] : backendData)
        setBackendData(key.c_str(), value.c_str());
    // The library gets only its own names for the achievements; GetGameIdentifier leads back from
    // them to the game's.
    std::vector<std::string> remote;
    for (const auto& [name, achievement] : mAchievementConfiguration)
        remote.push_back(achievement.RemoteIdentifier);
    // The result tells only whether the start was taken on; the outcome comes later as
    // CALLBACK_FIRE_ON_INIT_FINISHED. Until then both flags are true, so DefaultUser and
    // OpenUserSelector already reach the library.
    mIsInitialized = initModule(mReceiverIdentifier, Pointers(remote).data(), static_cast<int>(remote.size())) != 0;
    mIsInitializing = mIsInitialized;
    if (!mIsInitialized)
        HandleInitFinished(false);                      // nothing else would come
}

void UserManager::HandleInitFinished(bool success)
{
    // Both flags are set before the event, so that its handlers already see the new state.
    mIsInitializing = false;
    mIsInitialized = success;
    InitFinished(success);
}

Profile* UserManager::DefaultUser()
{
    // Once found, the player is kept until the application quits. A miss isn't remembered, so the
    // next call asks the library again.
    if (mDefaultUser || !mIsInitialized)
        return mDefaultUser;
    int size = 0;
    char** texts = getDefaultUser(&size);
    const std::vector<std::string> user = NativeMessageHandler::MarshalStringArray(texts, size);
    // Identifier and name are the least that makes a player; what follows are controllers. With
    // "id", "name", "7", "9" the profile gets 7 from UpdateProfile and 9 from the loop.
    if (user.size() < 2)
        return nullptr;
    const auto controller = [&](size_t index) { return ReadNumber<uint64_t>(user[index]).value_or(0); };
    mDefaultUser = UpdateProfile(user[0], user[1], user.size() > 2 ? controller(2) : 0);
    // UpdateProfile gives null for an empty identifier or name, hence the check.
    for (size_t i = 3; mDefaultUser && i < user.size(); ++i)
        mDefaultUser->AddController(controller(i));
    return mDefaultUser;
}

void UserManager::OpenUserSelector(uint64_t controllerId, bool allowGuest)
{
    // Answers at once with no player, so that whoever listens to UserSelected isn't left waiting.
    if (!mIsInitialized)
        return UserSelected(nullptr, 0);
    openUserSelector(controllerId, allowGuest);
}

// Finds the player or makes a new one, and is the one place where profiles are created. For a
// known identifier only the controller is taken over; userName serves a new profile.
Profile* UserManager::UpdateProfile(const std::string& identifier, const std::string& userName, uint64_t controllerId)
{
    if (identifier.empty() || userName.empty())
        return nullptr;
    // The lookup makes an empty place for a new identifier, which is filled below. The map holds
    // pointers, so a profile keeps its address when others are added.
    std::unique_ptr<Profile>& profile = mUserProfiles[identifier];
    if (profile)
        profile->AddController(controllerId);
    else
        profile = std::make_unique<Profile>(identifier, userName, controllerId);
    return profile.get();
}

const AchievementConfiguration* UserManager::FindAchievement(const std::string& gameIdentifier) const
{
    const auto found = mAchievementConfiguration.find(gameIdentifier);
    return found == mAchievementConfiguration.end() ? nullptr : &found->second;
}

// The configuration is sorted by the game's names, so this goes through it one by one, and the
// first match wins.
std::string UserManager::GetGameIdentifier(const std::string& platformIdentifier) const
{
    for (const auto& [name, achievement] : mAchievementConfiguration)
        if (achievement.RemoteIdentifier == platformIdentifier)
            return name;
    return "";
}

// ---------------------------------------------------------------- Answers

// The player whom an answer is about: the first argument names him.
Profile* UserManager::FindProfile(const MessageArguments& arguments) const
{
    const auto found = arguments.Has(0) ? mUserProfiles.find(arguments.Text(0)) : mUserProfiles.end();
    return found == mUserProfiles.end() ? nullptr : found->second.get();
}

void UserManager::OnNativeMessageReceived(int callbackMethod, const std::string&, const MessageArguments& arguments, const Bytes& binaryData)
{
    // Looked up for each message, though the first argument isn't a player in all of them: after
    // init it is a flag and for a pairing a controller. Those cases leave profile unused.
    Profile* profile = FindProfile(arguments);
    // For the two messages that consist of just a player and a flag; with another count or an
    // unknown player they are reported as a failure without a player.
    const bool isAboutProfile = profile && arguments.size() == 2;
    switch (callbackMethod)
    {
    case CALLBACK_FIRE_ON_INIT_FINISHED:
        return HandleInitFinished(FlagAt(arguments, 0));

    case CALLBACK_FIRE_ON_USER_SELECTED:
        // Too few arguments are reported as a selection without a player.
        if (arguments.size() < 3)
            return UserSelected(nullptr, 0);
        return UserSelected(UpdateProfile(arguments.Text(0), arguments.Text(1), NumberAt<uint64_t>(arguments, 2)), NumberAt<uint64_t>(arguments, 2));

    case CALLBACK_FIRE_ON_SIGNIN:
        return UserSignIn(profile, InteropUtil::StringToBool(arguments.Text(1)));

    case CALLBACK_FIRE_ON_SIGNOUT:
    {
        const bool success = InteropUtil::StringToBool(arguments.Text(1));
        // Dropped before the event, so that a handler which requests the achievements gets them
        // from the library anew.
        if (profile)
            profile->Achievements.reset();
        return UserSignOut(profile, success);
    }

    case CALLBACK_FIRE_ON_AVATAR_RECEIVED:
        // The event comes even without picture data, so that a waiting RequestAvatarImageAsync
        // ends, with whatever Avatar holds then.
        if (profile && !binaryData.empty() && arguments.size() >= 3)
            profile->UpdateAvatar(arguments.Int(1), arguments.Int(2), binaryData);
        return AvatarReceived(profile);

    case CALLBACK_FIRE_ON_ACHIEVEMENTS_RECEIVED:
        if (profile)
            profile->UpdateAchievements(arguments);
        return AchievementsReceived(profile);

    case CALLBACK_FIRE_ON_ACHIEVEMENTS_UI_CLOSED:
        return AchievementsUIClosed(isAboutProfile ? profile : nullptr, isAboutProfile && FlagAt(arguments, 1));

    case CALLBACK_FIRE_ON_CONTROLLER_PAIRING_CHANGED:
    {
        // The order is the controller, the new player's identifier and name, then those of the
        // previous player.
        if (arguments.size() < 5)
            return;
        const uint64_t controller = NumberAt<uint64_t>(arguments, 0);
        // Either player is null when his identifier or name is empty, and the event passes that
        // on.
        Profile* newUser = UpdateProfile(arguments.Text(1), arguments.Text(2), controller);
        Profile* previousUser = UpdateProfile(arguments.Text(3), arguments.Text(4), 0);
        if (previousUser)
            previousUser->RemoveController(controller);
        return ControllerPairingChanged(controller, newUser, previousUser);
    }

    case CALLBACK_FIRE_ON_RESET_ACHIEVEMENTS:
    {
        // Success implies isAboutProfile and so a profile, which is why the next line may use it
        // without a check.
        const bool success = isAboutProfile && FlagAt(arguments, 1);
        if (success && profile->Achievements)
            for (auto& [name, achievement] : *profile->Achievements)
                achievement.Progress = 0;
        return AchievementsReset(isAboutProfile ? profile : nullptr, success);
    }

    default:
        return;
    }
}

// ---------------------------------------------------------------- Waiting for the answer

UserManagerExtensions::Op<bool> UserManagerExtensions::InitAsync(UserManager&, const std::map<std::string, AchievementConfiguration>& achievementConfiguration,
    const std::map<std::string, std::string>& customData)
{
    // The manager isn't used here: the platform's runtime settings carry out the start.
    return ContentManagement::Runtime::RuntimeSettings::Platform().InitUserManager(achievementConfiguration, customData);
}

// The common path of the operations below. WaitForAnswer subscribes before it calls the request,
// so an answer raised within that call, as for an avatar that is already here, isn't missed. Only
// an answer for this very profile fits, so answered is never null when read gets it. The profile
// is held by reference and has to live until the operation ends.
template <class Result, class... Args, class Read>
static UserManagerExtensions::Op<Result> AskFor(Profile& profile, Event<Profile*, Args...>& event, void (Profile::*request)(), Read read)
{
    using ContentManagement::AssetBundles::AsyncOp;
    return ContentManagement::AssetBundles::NewAsyncOp<Result>([&profile, &event, request, read](std::shared_ptr<AsyncOp<Result>> op) {
        return WaitForAnswer(event, [&profile, request] { (profile.*request)(); }, [&profile](Profile* answered, Args...) { return answered == &profile; },
            [op, read](Profile* answered, Args... args) { op->Finish(read(*answered, args...)); });
    });
}

// For events that carry just a flag: a refusal ends the operation too, with false as its result.
static constexpr auto kSuccess = [](Profile&, bool success) { return success; };

UserManagerExtensions::Op<bool> UserManagerExtensions::SignInAsync(Profile& profile)
{
    return AskFor<bool>(profile, UserManager::Instance().UserSignIn, &Profile::SignIn, kSuccess);
}
UserManagerExtensions::Op<bool> UserManagerExtensions::SignOutAsync(Profile& profile)
{
    return AskFor<bool>(profile, UserManager::Instance().UserSignOut, &Profile::SignOut, kSuccess);
}
UserManagerExtensions::Op<bool> UserManagerExtensions::ResetAchievementsAsync(Profile& profile)
{
    return AskFor<bool>(profile, UserManager::Instance().AchievementsReset, &Profile::ResetAchievements, kSuccess);
}
UserManagerExtensions::Op<bool> UserManagerExtensions::ShowAchievementsUIAsync(Profile& profile)
{
    return AskFor<bool>(profile, UserManager::Instance().AchievementsUIClosed, &Profile::ShowAchievementUI, kSuccess);
}
UserManagerExtensions::Op<Texture*> UserManagerExtensions::RequestAvatarImageAsync(Profile& profile)
{
    // Null when the answer came without a picture and the profile had none before.
    return AskFor<Texture*>(profile, UserManager::Instance().AvatarReceived, &Profile::RequestAvatarImage, [](Profile& answered) { return answered.Avatar.get(); });
}
UserManagerExtensions::Op<UserManager::AchievementMap> UserManagerExtensions::RequestAchievementsAsync(Profile& profile)
{
    // The result is a copy, empty when the profile holds no achievements; later progress doesn't
    // show in it.
    return AskFor<UserManager::AchievementMap>(profile, UserManager::Instance().AchievementsReceived, &Profile::RequestAchievements,
        [](Profile& answered) { return answered.Achievements.value_or(UserManager::AchievementMap()); });
}
