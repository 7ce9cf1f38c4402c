/*
 * Answers the game's calls for a social gaming service from this machine alone. Signing in goes to
 * PhoneAccount, scores and achievement progress to one JSON file, letters to LocalFriends and
 * quests to LocalQuests; what comes of a call goes back through Answer under the name of the
 * module that asked. getRequests and loadQuests also note that module, and LookAround uses the
 * note later to tell of new letters or a new week unasked. So create must have filled the list of
 * achievements before progress can be stored, and logout ends the unasked news.
 */
#include "Host/LocalSocialGaming.h"

#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Data.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/Image.h"
#include "Host/PhoneAccount.h"
#include "Host/WholeNumber.h"

#include <algorithm>
#include <climits>

// This object stands first because statics of one file are built from top to bottom, and the
// provider and the hook below both refer to it.
static LocalSocialGaming sSocialGaming;
static const PhoneService::Provider<SocialGamingService> provider(sSocialGaming);
static const FrameHook looking(Engine::Part::kDevices, 0, [] { sSocialGaming.LookAround(); });

// Players with a name of their own may meet others on this machine.
static std::string PlayerId() { return Settings::Text("host.player", "local-player"); }

// ---------------------------------------------------------------- The file: {"scores": {...}, "achievements": {...}}

static std::string Path() { return Files::DataFolder() + "gaming.json"; }

// Gives an empty record when the file can't be read, doesn't parse or holds something other than a
// record, so callers can look up names without checking. A text that doesn't parse is moved away
// first, since the next Raise would write over it.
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

// Nothing is kept in memory: each call reads the whole file again and so sees what Raise wrote
// last.
int64_t LocalSocialGaming::ReadNumber(const char* kind, const std::string& name) { return WholeNumber(ReadFile()[kind][name]); }

// Reads the file, changes one number and writes everything back, so that the other numbers
// survive. With 12 stored, a 9 leaves 12 and a 15 makes it 15. The result tells whether the file
// was written, not whether the number grew.
bool LocalSocialGaming::Raise(const char* kind, const std::string& name, int64_t number)
{
    Data file = ReadFile();
    // A kind that isn't there yet, or is no record, starts as an empty one.
    Data numbers = file[kind].isRecord() ? file[kind] : Data::Record();
    numbers.Set(name, std::max(static_cast<double>(number), numbers[name].number()));
    file.Set(kind, numbers);
    return Files::WriteText(Path(), file.ToJson(true));
}

// ---------------------------------------------------------------- Signing in

bool LocalSocialGaming::create(const std::string&, const std::string&, const BackendData& backendData)
{
    // A second call starts afresh: old achievements go, and modules that asked for letters or
    // quests before must ask again.
    mAchievements.clear();
    mReader.reset();
    mQuester.reset();
    // The keys count up from 0 and the first gap ends the list: with entries 0, 1 and 3 only the
    // first two are taken. An entry needs both its gameId and its steps.
    for (int i = 0;; ++i)
    {
        const std::string key = Format("googleplay.achievement.{0}.", i);
        const auto name = backendData.find(key + "gameId");
        const auto steps = backendData.find(key + "steps");
        if (name == backendData.end() || steps == backendData.end())
            return true;
        // Steps that are no number count as 1, an achievement reached in one go.
        mAchievements.emplace_back(name->second, static_cast<int>(Numbers::ReadInt(steps->second).value_or(1)));
    }
}

void LocalSocialGaming::init(const std::string& module)
{
    // Only a player who is signed in already is logged in here. For others nothing is answered,
    // and the game has to call login.
    if (PhoneAccount::IsSignedIn())
        login(module);
}

void LocalSocialGaming::login(const std::string& module)
{
    // Must be asked before SignIn, which makes it true for everybody.
    const bool wasKnown = PhoneAccount::IsSignedIn();
    if (!PhoneAccount::SignIn())
        return Answer(module, kLoginFailed);
    if (!wasKnown)                              // or the player would wonder what his tap has done
        PhonePage::Show(PhonePage::Text("T_GAMECENTER_TITLE"), { { PhonePage::Text("T_SIGNED_IN") } });
    // The player is described before the login is announced, so the game can already know the name
    // belonging to the id.
    Answer(module, kPlayer, { PlayerId(), PhoneAccount::PlayerName(), "" });
    Answer(module, kLogin, { PlayerId() });
}

void LocalSocialGaming::logout(const std::string& module)
{
    PhoneAccount::SignOut();
    // Without these names LookAround has nobody to tell, until getRequests or loadQuests is called
    // again.
    mReader.reset();
    mQuester.reset();
    Answer(module, kLogout);
}

// A sheep's face for friends, a star for quests. The player himself has no picture.
void LocalSocialGaming::requestImage(const std::string& module, const std::string& whose, int kind, const std::string&)
{
    static constexpr char kFace[] = R"(<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64" viewBox="0 0 64 64">
        <circle cx="32" cy="32" r="31" fill="#a9d65c"/><circle cx="32" cy="26" r="20" fill="#fffaf0"/><circle cx="32" cy="36" r="16" fill="#5b4a42"/>
        <circle cx="26" cy="33" r="4" fill="#ffffff"/><circle cx="38" cy="33" r="4" fill="#ffffff"/>
        <circle cx="27" cy="34" r="2" fill="#2b211d"/><circle cx="37" cy="34" r="2" fill="#2b211d"/></svg>)";
    static constexpr char kStar[] = R"(<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64" viewBox="0 0 64 64">
        <circle cx="32" cy="32" r="31" fill="#5fb8e8"/>
        <path d="M32 10 L39 24 L54 27 L43 38 L45 53 L32 46 L19 53 L21 38 L10 27 L25 24 Z" fill="#ffd34d" stroke="#ffd34d" stroke-width="5" stroke-linejoin="round"/></svg>)";
    // The drawings are 64 units wide; drawn at 2 they give the 128 pixels told below.
    const std::optional<Image> picture = whose == PlayerId() ? std::nullopt : Image::DrawSvg(ToBytes(kind == 0 ? kFace : kStar), 2);
    // Without a picture both sides are told as 0 and no bytes go along, but the answer is still
    // sent.
    const auto side = [&](int pixels) { return std::to_string(picture ? pixels : 0); };
    Answer(module, kImage, { whose, std::to_string(kind), side(128), side(128) }, picture ? picture->ToPng() : Bytes());
}

void LocalSocialGaming::ShowPage(const std::string& module, const std::string& title, const std::vector<PhonePage::Line>& lines) const
{
    // The page outlives this call, so the module's name is copied into the function. Where no
    // window is open, PhonePage::Show calls it at once.
    PhonePage::Show(title, lines, [this, module] { Answer(module, kPageClosed); });
}

// ---------------------------------------------------------------- Scores and achievements

void LocalSocialGaming::sendScore(const std::string& module, const std::string& leaderboard, int64_t score)
{
    // Signed out, the file isn't touched. The answer repeats the score that was sent, even if a
    // higher one stays stored.
    const bool sent = PhoneAccount::IsSignedIn() && Raise("scores", leaderboard, score);
    Answer(module, sent ? kScoreSubmitted : kScoreFailed, { leaderboard, std::to_string(score) });
}

void LocalSocialGaming::requestScores(const std::string& module, const std::string& leaderboard, int, int, bool)
{
    if (!PhoneAccount::IsSignedIn())
        return Answer(module, kScoresFailed, { leaderboard });
    // The list has one entry, the player's own; context, time span and the wish to be included
    // make no difference.
    Answer(module, kScores, { leaderboard, PlayerId(), std::to_string(ReadNumber("scores", leaderboard)) });
}

void LocalSocialGaming::showLeaderboard(const std::string& module, const std::string& leaderboard, int, int)
{
    const std::string level = std::to_string(ReadNumber("scores", leaderboard));           // the game's scores are levels
    ShowPage(module, PhonePage::Text("T_LEADERBOARD_TITLE"), { { Text::Replace(PhonePage::Text("T_POPUP_LEVELS"), "{number}", level) } });
}

void LocalSocialGaming::requestAchievements(const std::string& module)
{
    if (!PhoneAccount::IsSignedIn())
        return Answer(module, kAchievementsFailed);
    // Four texts for each achievement in a flat list: name, progress, steps and whether it's
    // reached. With 3 of 5 steps done, the last three are "3", "5" and "0".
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
    // The largest int stands for all steps: setAchievementProgress cuts it down to the steps
    // needed before storing it.
    setAchievementProgress(module, achievement, INT_MAX, forceSend);
}

void LocalSocialGaming::setAchievementProgress(const std::string& module, const std::string& achievement, int steps, bool)
{
    const auto found = std::find_if(mAchievements.begin(), mAchievements.end(), [&](const auto& known) { return known.first == achievement; });
    // The order matters: the steps may be looked up only once the achievement is found, and Raise
    // writes only for a player who is signed in. Of 12 steps sent for an achievement of 10, 10 are
    // stored.
    if (!PhoneAccount::IsSignedIn() || found == mAchievements.end() || !Raise("achievements", achievement, std::min(steps, found->second)))
        return Answer(module, kAchievementFailed, { achievement });
    // This goes by the steps sent now, not by those stored: where 10 are needed, 12 answers
    // unlocked and 4 answers submitted.
    Answer(module, steps >= found->second ? kAchievementUnlocked : kAchievementSubmitted, { achievement });
}

void LocalSocialGaming::showAchievements(const std::string& module)
{
    std::vector<PhonePage::Line> lines;
    // The title's key is made from what follows the last dot: "sheep.first" looks for
    // T_ACHIEVEMENT_FIRST. Without a dot, rfind gives npos, adding 1 wraps to 0, and the whole
    // name is used.
    for (const auto& [name, steps] : mAchievements)
        lines.push_back({ PhonePage::Text("T_ACHIEVEMENT_" + Text::Upper(name.substr(name.rfind('.') + 1))), ReadNumber("achievements", name), steps });
    ShowPage(module, PhonePage::Text("T_GAMECENTER_TITLE"), lines);
}

// ---------------------------------------------------------------- Gifts and wishes

void LocalSocialGaming::sendRequest(const std::string& module, int kind, const Bytes& content, const Bytes&, const std::string&)
{
    // Nothing is sent for a player who is signed out. There's no letter to name in the failure,
    // hence the "0".
    if (!PhoneAccount::IsSignedIn() || !LocalFriends::Send(PlayerId(), kind, content))
        return Answer(module, kSendRequestFailed, { "0" });
    Answer(module, kRequestSent);
    TellOfNewLetters();                                 // the game hears who got it
}

void LocalSocialGaming::getRequests(const std::string& module, bool)
{
    if (!PhoneAccount::IsSignedIn())
        return Answer(module, kRequestsFailed);
    LocalFriends::Enter(PlayerId());
    // From now on LookAround tells this module of letters that come later. A later caller takes
    // its place.
    mReader = module;
    // Emptied, so that this module hears of letters an earlier one was told of.
    mReadLetters.clear();
    // The answer starts with "0" and then names the letters, so with no letters it's the "0"
    // alone. Each letter is described before the closing list refers to it by id.
    MessageArguments list = { "0" };
    for (const LocalFriends::Letter& letter : LocalFriends::ReadNew(PlayerId(), mReadLetters))
    {
        TellOfLetter(module, letter);
        list.Add(letter.id);
    }
    Answer(module, kRequests, list);
}

void LocalSocialGaming::TellOfLetter(const std::string& module, const LocalFriends::Letter& letter) const
{
    // Whoever is named in a letter is introduced as a player first. Friends have no id besides
    // their name, so it's given twice.
    Answer(module, kPlayer, { letter.sender, letter.sender, "" });
    Answer(module, kRequest, { letter.id, letter.sender, std::to_string(letter.kind) }, letter.content);
    for (const auto& [name, isUsedUp] : letter.recipients)
    {
        Answer(module, kPlayer, { name, name, "" });
        Answer(module, kRecipient, { letter.id, name, isUsedUp ? "1" : "0", isUsedUp ? "1" : "0" });
    }
}

void LocalSocialGaming::TellOfNewLetters()
{
    // Until a module has asked, letters aren't read here, and so they stay new for getRequests.
    if (!mReader)
        return;
    for (const LocalFriends::Letter& letter : LocalFriends::ReadNew(PlayerId(), mReadLetters))
    {
        TellOfLetter(*mReader, letter);
        Answer(*mReader, kRequestReceived, { letter.id });
    }
}

void LocalSocialGaming::acceptRequest(const std::string& module, const std::string& request)
{
    Answer(module, PhoneAccount::IsSignedIn() && LocalFriends::Accept(PlayerId(), request) ? kRequestAccepted : kAcceptRequestFailed, { request });
}
void LocalSocialGaming::dismissRequest(const std::string& module, const std::string& request)
{
    Answer(module, PhoneAccount::IsSignedIn() && LocalFriends::Dismiss(PlayerId(), request) ? kRequestDismissed : kDismissRequestFailed, { request });
}

// ---------------------------------------------------------------- Quests

void LocalSocialGaming::TellOfQuests(const std::string& module, const std::vector<LocalQuests::Quest>& quests) const
{
    // Eleven texts in a fixed order, with the reward as bytes. The quest's text fills two places,
    // and the two empty ones must stay, or the texts behind them would move up.
    for (const LocalQuests::Quest& quest : quests)
        Answer(module, kQuest, { quest.id, PhonePage::Text(quest.text), PhonePage::Text(quest.text), quest.id + "-1", std::to_string(quest.progress), std::to_string(quest.total), "", "",
            std::to_string(quest.begin), std::to_string(quest.end), std::to_string(quest.state) }, quest.reward);
}

void LocalSocialGaming::loadQuests(const std::string& module)
{
    if (!PhoneAccount::IsSignedIn())
        return Answer(module, kQuestsFailed);
    mQuester = module;
    // Noted before the quests are read: should the week turn in between, LookAround still finds a
    // difference and tells of it.
    mWeek = LocalQuests::ThisWeek();
    TellOfQuests(module);
    Answer(module, kQuestsLoaded);
}

void LocalSocialGaming::showQuests(const std::string& module, const std::string& only)
{
    std::vector<PhonePage::Line> lines;
    // An empty name shows all quests of the week, another only the quest with that id.
    for (const LocalQuests::Quest& quest : LocalQuests::OfThisWeek())
        if (only.empty() || quest.id == only)
            lines.push_back({ PhonePage::Text(quest.text), quest.progress, quest.total });
    ShowPage(module, PhonePage::Text("T_BONUS_QUEST"), lines);
}

void LocalSocialGaming::acceptQuest(const std::string& module, const std::string& quest)
{
    if (!PhoneAccount::IsSignedIn() || !LocalQuests::Accept(quest))
        return Answer(module, kAcceptQuestFailed, { quest });
    // The quests are told again before the answer, so that the game has their new state when it
    // hears of the success. claimQuest does the same.
    TellOfQuests(module);
    Answer(module, kQuestAccepted, { quest });
}

void LocalSocialGaming::claimQuest(const std::string& module, const std::string& quest, const std::string&)
{
    if (!PhoneAccount::IsSignedIn() || !LocalQuests::Claim(quest))
        return Answer(module, kClaimQuestFailed, { quest });
    TellOfQuests(module);
    Answer(module, kQuestClaimed, { quest });
}

void LocalSocialGaming::sendQuestEvent(const std::string& module, const std::string& event, int32_t increment)
{
    // Signed out, the event isn't counted, and no answer says so.
    if (!PhoneAccount::IsSignedIn())
        return;
    // The event is counted once; the loop runs over the quests that Count gives back, and tells of
    // the whole week before naming each.
    for (const LocalQuests::Quest& quest : LocalQuests::Count(event, increment))
    {
        TellOfQuests(module);
        Answer(module, kQuestCompleted, { quest.id });
    }
}

// ---------------------------------------------------------------- While the game runs

void LocalSocialGaming::LookAround()
{
    // After a look at 100 the next is due at 101. Calls between 99 and 101 do nothing, while a
    // clock that fell back to 5 is below 99 and looks at once instead of waiting for 101.
    if (const double now = Time::RealNowExact(); now >= mNextLook || now < mNextLook - 2)      // the clock may have begun anew
        mNextLook = now + 1;
    else
        return;
    TellOfNewLetters();
    if (!mQuester || mWeek == LocalQuests::ThisWeek())
        return;
    // The player begins anew with the quests of another week.
    TellOfQuests(*mQuester, LocalQuests::OfWeek(mWeek));
    // The name is taken out before login runs, so this happens once for each change of week, and a
    // loadQuests that follows from the login can set it again without being wiped.
    login(*std::exchange(mQuester, std::nullopt));
}
