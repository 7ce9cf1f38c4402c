#include "Host/LocalSocialGaming.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Data.h"
#include "Host/PhoneAccount.h"

#include <algorithm>
#include <climits>

static LocalSocialGaming sSocialGaming;
static const PhoneService::Provider<SocialGamingService> provider(sSocialGaming);

static constexpr char kPlayerId[] = "local-player";

// ---------------------------------------------------------------- The file: {"scores": {...}, "achievements": {...}}

static std::string Path() { return Files::DataFolder() + "gaming.json"; }

Data LocalSocialGaming::ReadFile()
{
    std::string text;
    if (!Files::ReadText(Path(), text))
        return Data::Record();
    try
    {
        const Data file = Data::Parse(text, Path());
        return file.isRecord() ? file : Data::Record();
    }
    catch (const DataError& error)
    {
        LogError(error.what());
        Files::Move(Path(), Path() + ".broken");                // somebody may still mend it
        return Data::Record();
    }
}

int64_t LocalSocialGaming::ReadNumber(const char* kind, const std::string& name) { return static_cast<int64_t>(ReadFile()[kind][name].number()); }

bool LocalSocialGaming::Raise(const char* kind, const std::string& name, int64_t number)
{
    Data file = ReadFile();
    Data numbers = file[kind].isRecord() ? file[kind] : Data::Record();
    numbers.Set(name, std::max(static_cast<double>(number), numbers[name].number()));
    file.Set(kind, numbers);
    return Files::WriteText(Path(), file.ToJson(true));
}

// ---------------------------------------------------------------- Signing in

bool LocalSocialGaming::create(const std::string&, const std::string&, const BackendData& backendData)
{
    mAchievements.clear();
    for (int i = 0;; ++i)
    {
        const std::string key = Format("googleplay.achievement.{0}.", i);
        const auto name = backendData.find(key + "gameId");
        const auto steps = backendData.find(key + "steps");
        if (name == backendData.end() || steps == backendData.end())
            return true;
        mAchievements.emplace_back(name->second, static_cast<int>(Numbers::ReadInt(steps->second).value_or(1)));
    }
}

void LocalSocialGaming::init(const std::string& module)
{
    if (PhoneAccount::IsSignedIn())
        login(module);
}

void LocalSocialGaming::login(const std::string& module)
{
    if (!PhoneAccount::SignIn())
        return Answer(module, kLoginFailed);
    Answer(module, kPlayer, { kPlayerId, PhoneAccount::PlayerName(), "" });
    Answer(module, kLogin, { kPlayerId });
}

void LocalSocialGaming::logout(const std::string& module)
{
    PhoneAccount::SignOut();
    Answer(module, kLogout);
}

void LocalSocialGaming::requestImage(const std::string& module, const std::string& whose, int kind, const std::string&)
{
    Answer(module, kImage, { whose, std::to_string(kind), "0", "0" });
}

// ---------------------------------------------------------------- Scores and achievements

void LocalSocialGaming::sendScore(const std::string& module, const std::string& leaderboard, int64_t score)
{
    const bool sent = PhoneAccount::IsSignedIn() && Raise("scores", leaderboard, score);
    Answer(module, sent ? kScoreSubmitted : kScoreFailed, { leaderboard, std::to_string(score) });
}

void LocalSocialGaming::requestScores(const std::string& module, const std::string& leaderboard, int, int, bool)
{
    if (!PhoneAccount::IsSignedIn())
        return Answer(module, kScoresFailed, { leaderboard });
    Answer(module, kScores, { leaderboard, kPlayerId, std::to_string(ReadNumber("scores", leaderboard)) });
}

void LocalSocialGaming::showLeaderboard(const std::string& module, const std::string& leaderboard, int, int)
{
    LogInfo(Format("Page of the leaderboard {0}: {1} {2}", leaderboard, PhoneAccount::PlayerName(), ReadNumber("scores", leaderboard)));
    Answer(module, kPageClosed);
}

void LocalSocialGaming::requestAchievements(const std::string& module)
{
    if (!PhoneAccount::IsSignedIn())
        return Answer(module, kAchievementsFailed);
    MessageArguments list;
    for (const auto& [name, steps] : mAchievements)
    {
        const int64_t progress = ReadNumber("achievements", name);
        for (const std::string& text : { name, std::to_string(progress), std::to_string(steps), std::string(progress >= steps ? "1" : "0") })
            list.Add(text);
    }
    Answer(module, kAchievements, list);
}

void LocalSocialGaming::unlockAchievement(const std::string& module, const std::string& achievement, bool forceSend)
{
    setAchievementProgress(module, achievement, INT_MAX, forceSend);
}

void LocalSocialGaming::setAchievementProgress(const std::string& module, const std::string& achievement, int steps, bool)
{
    const auto found = std::find_if(mAchievements.begin(), mAchievements.end(), [&](const auto& known) { return known.first == achievement; });
    if (!PhoneAccount::IsSignedIn() || found == mAchievements.end() || !Raise("achievements", achievement, std::min(steps, found->second)))
        return Answer(module, kAchievementFailed, { achievement });
    Answer(module, steps >= found->second ? kAchievementUnlocked : kAchievementSubmitted, { achievement });
}

void LocalSocialGaming::showAchievements(const std::string& module)
{
    const auto isUnlocked = [](const auto& known) { return ReadNumber("achievements", known.first) >= known.second; };
    const auto unlocked = std::count_if(mAchievements.begin(), mAchievements.end(), isUnlocked);
    LogInfo(Format("Page of the achievements: {0} of {1}", unlocked, mAchievements.size()));
    Answer(module, kPageClosed);
}
