// The native library's players: there is one, who plays on this machine. His achievements are kept with the game's preferences.
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/Image.h"
#include "Host/NativeLibrary.h"
#include "Host/PhoneAccount.h"

#include <algorithm>
#include <cstdlib>
#include <map>

namespace
{
// Say passes these numbers on as they are, and the receiver tells the answers apart by them, so
// they can't be renumbered here alone. 7 is left out.
enum Answer
{
    kInitialised = 0,
    kSelected = 1,
    kSignedIn = 2,
    kSignedOut = 3,
    kAvatar = 4,
    kAchievements = 5,
    kAchievementsClosed = 6,
    kAchievementsReset = 8,
};

constexpr char kPlayer[] = "player";
constexpr char kPrefix[] = "player.achievement.";           // percents

int sReceiver = 0;
std::vector<std::string> sAchievements;

// The texts and bytes are copied into the lambda, since those of the caller may be gone when it
// runs.
void Say(Answer answer, const MessageArguments& arguments, const Bytes& data = {})
{
    NativeLibrary::After(0, [=] { NativeLibrary::Answer(sReceiver, answer, "", arguments, data); });
}

const char* Flag(bool flag) { return flag ? "1" : "0"; }
// The std::string on one side makes this compare the texts; two plain pointers would compare
// addresses.
bool IsKnown(const char* user) { return user == std::string(kPlayer); }
std::string Name() { return PhoneAccount::PlayerName().empty() ? "Player" : PhoneAccount::PlayerName(); }

// Copies the names, so the list needn't outlive the call. Another call replaces them but leaves
// the stored percents alone.
int Initialise(int receiver, const char* const* achievements, int count)
{
    sReceiver = receiver;
    sAchievements.assign(achievements, achievements + count);
    Say(kInitialised, { "1" });
    return 1;
}

// With room for whoever takes it to free each text and the list.
char** DefaultUser(int* size)
{
    // The same three texts that SelectUser answers with, "0" standing in the controller's place.
    const std::string texts[] = { kPlayer, Name(), "0" };
    auto** list = static_cast<char**>(std::calloc(std::size(texts), sizeof(char*)));
    std::transform(std::begin(texts), std::end(texts), list, &NativeLibrary::NewText);
    *size = static_cast<int>(std::size(texts));
    return list;
}

void SelectUser(uint64_t controller, bool) { Say(kSelected, { kPlayer, Name(), std::to_string(controller) }); }
int IsSignedIn(const char* user) { return IsKnown(user) && PhoneAccount::IsSignedIn(); }
// For an unknown user the account isn't asked at all, but an answer with "0" still goes out.
void SignIn(const char* user) { Say(kSignedIn, { user, Flag(IsKnown(user) && PhoneAccount::SignIn()) }); }

void SignOut(const char* user)
{
    if (IsKnown(user))
        PhoneAccount::SignOut();
    // The flag says whether the user was known, not how the signing out went.
    Say(kSignedOut, { user, Flag(IsKnown(user)) });
}

void SendAvatar(const char* user)
{
    static constexpr char kFace[] = R"(<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64" viewBox="0 0 64 64">
        <circle cx="32" cy="32" r="31" fill="#5fb8e8"/><circle cx="32" cy="26" r="20" fill="#fffaf0"/><circle cx="32" cy="36" r="16" fill="#5b4a42"/>
        <circle cx="26" cy="33" r="4" fill="#ffffff"/><circle cx="38" cy="33" r="4" fill="#ffffff"/></svg>)";
    // 64 units drawn at 2 make the 128 of the answer, so size, scale and answer have to change
    // together. If the drawing fails, the answer goes out with no bytes.
    const std::optional<Image> picture = Image::DrawSvg(ToBytes(kFace), 2);
    Say(kAvatar, { user, "128", "128" }, picture ? picture->ToPng() : Bytes());
}

// After the user come three texts for each achievement: name, percent, and whether it's unlocked.
// The last is "true" or "false" here, not the "1" or "0" of Flag.
void SendAchievements(const char* user)
{
    MessageArguments list{ user };
    for (const std::string& achievement : sAchievements)
    {
        const int percent = Preferences::GetInt(kPrefix + achievement);
        list.Add(achievement);
        list.Add(std::to_string(percent));
        list.Add(percent >= 100 ? "true" : "false");
    }
    Say(kAchievements, list);
}

// Steps are kept as percents. 1 of 3 gives (100 + 2) / 3 = 34, and 34 percent of 3 is 1 again when
// cut off. 199 of 200 would round up to 100 and is held at 99, as 100 means unlocked. A total of 0
// takes the first branch, so nothing is divided by it, and the product is made in 64 bits because
// it can exceed 32.
void UpdateAchievement(const char* user, const char* achievement, uint32_t steps, uint32_t totalSteps)
{
    // Rounded up, so that as many steps come back; 100 only with the last one.
    const int percent = steps >= totalSteps ? 100 : static_cast<int>(std::min<uint64_t>(99, (uint64_t(steps) * 100 + totalSteps - 1) / totalSteps));
    // Progress only rises: a report that comes late or twice changes nothing.
    if (IsKnown(user) && percent > Preferences::GetInt(kPrefix + std::string(achievement)))
        Preferences::SetInt(kPrefix + std::string(achievement), percent);
}

// No page is drawn: a line in the log says what would stand there.
void ShowAchievements(const char* user)
{
    const auto unlocked = std::count_if(sAchievements.begin(), sAchievements.end(), [](const std::string& name) { return Preferences::GetInt(kPrefix + name) >= 100; });
    LogInfo(Format("Page of the achievements: {0} of {1}", unlocked, sAchievements.size()));
    // The page counts as closed straight away, so that whoever waits for its end can go on.
    Say(kAchievementsClosed, { user, "1" });
}

// Goes through the names given to Initialise; percents stored under other names stay. The keys are
// deleted, which lets UpdateAchievement start from the bottom again.
void ResetAchievements(const char* user)
{
    if (IsKnown(user))
        for (const std::string& achievement : sAchievements)
            Preferences::DeleteKey(kPrefix + achievement);
    Say(kAchievementsReset, { user, Flag(IsKnown(user)) });
}

// One body for the three kinds of statistic in the table below; the values end in the log and
// aren't kept.
template <class Value> void LogStatistic(const char*, const char* name, Value value) { LogInfo(Format("Statistic {0}: {1}", name, value)); }

const NativeLibrary::Entry entries[] = {
    { "UserManager_setBackendData", +[](const char*, const char*) {} },
    { "UserManager_initModule", &Initialise },
    { "UserManager_getDefaultUser", &DefaultUser },
    { "UserManager_openUserSelector", &SelectUser },
    { "UserManager_isSignedIn", &IsSignedIn },
    { "UserManager_signIn", &SignIn },
    { "UserManager_signOut", &SignOut },
    { "UserManager_requestAvatar", &SendAvatar },
    { "UserManager_requestAchievements", &SendAchievements },
    { "UserManager_showAchievements", &ShowAchievements },
    { "UserManager_resetAchievements", &ResetAchievements },
    { "UserManager_updateAchievement", &UpdateAchievement },
    { "UserManager_sendIntegerStat", &LogStatistic<int32_t> },
    { "UserManager_sendFloatStat", &LogStatistic<float> },
    { "UserManager_sendStringStat", &LogStatistic<const char*> },
    { "UserManager_sendRichPresence", +[](const char*, const char* presence, const char* const*, int) { LogInfo(Format("The player's friends read: {0}", presence)); } },
};
}
