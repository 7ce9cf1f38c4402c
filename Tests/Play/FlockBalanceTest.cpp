// How flocks of all sizes get on: alone, with a careless player, and with a good one.
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Tests/Play/Player.h"
#include "Tests/Play/Shepherd.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateHappyStarGain.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/Pasture/PastureLimitter.h"

#include <gtest/gtest.h>

#include <cmath>
#include <map>
#include <set>

namespace
{
// The names that the PLAYER variable accepts. The lookup uses at(), so another name throws instead
// of quietly playing without a player.
const std::map<std::string, Shepherd::Kind> kPlayers = {
    { "none", Shepherd::Kind::kNone }, { "careless", Shepherd::Kind::kCareless }, { "good", Shepherd::Kind::kGood }
};

// The sums of one run. Times are weighted with the flock, so 30 sheep in 2 minutes make 60
// sheep-minutes, and dividing by sheepMinutes gives a share that can be compared between flocks of
// different size.
struct Figures
{
    struct Need
    {
        int shown = 0;
        int answered = 0;                       // it went away, and the sheep is alive
        // Taken over from the game's own statistics, while the other two are counted by the diary.
        int deadly = 0;
    };
    std::map<SheepNeeds, Need> needs;
    int struckDead = 0;
    int alive = 0;
    int stars = 0;
    float sheepMinutes = 0;
    float sad = 0;                              // sheep-minutes, like the next three
    float bored = 0;
    float hungry = 0;
    float thirsty = 0;
    float mood = 0;                             // the sum over all sheep-minutes
    float happy = 0;                            // sheep-minutes in which it would give a star
    float angry = 0;
    float minutes = 0;
    float firstAngry = 0;                       // minutes until one was; 0: never
    float firstDeath = 0;

    // Hunger and thirst are added, so a sheep that suffers both counts twice and the result can go
    // up to 2. It needs at least one entry with a living sheep, or it divides by zero.
    float UnfedPart() const { return (hungry + thirsty) / sheepMinutes; }
    int Shown(std::initializer_list<SheepNeeds> kinds) const
    {
        int sum = 0;
        // A need that never came up has no entry, and at() would throw for it.
        for (const SheepNeeds need : kinds)
            sum += needs.contains(need) ? needs.at(need).shown : 0;
        return sum;
    }
};

// What the player has an answer to from the beginning.
constexpr std::initializer_list<SheepNeeds> kAnswerable = { SheepNeeds::kEat, SheepNeeds::kDrink, SheepNeeds::kPlay, SheepNeeds::kHeat, SheepNeeds::kPoison };

int Number(const char* name, int otherwise)
{
    // Without the variable the default holds. A text that isn't a number gives 0, not the default.
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

// A flock that just fits onto its pasture, with wool as it has grown, each at its own time of day, and a player who has
// come so far.
void Settle(Player& player, int sheep)
{
    using Side = PastureLimitter::PastureSide;
    PastureLimitter& pasture = *GlobalGameObjects::PastureLimitter();
    FlockManager& flock = *GlobalGameObjects::FlockManager();
    // Grows to the right and to the left in turn until the flock fits. ROOM can ask for more space
    // than that, never for less.
    for (int step = 0; flock.maxSheep() < std::max(sheep, Number("ROOM", 0)); ++step)
        pasture.IncreasePasture(step % 2 ? Side::kSideLeft : Side::kSideRight, false);
    // 5 sheep make level 2, 25 make level 9 and 30 make level 11.
    GlobalGameObjects::PlayerStats()->SetLevel(1 + sheep / 3);
    const SheepSpawner& places = *GlobalGameObjects::SheepSpawner();
    // The number is taken once, in front of the loop, since new sheep don't join the flock until
    // they start. If there are enough already, none is added.
    for (int missing = sheep - flock.GetSheepCount(); missing > 0; --missing)
        GlobalGameObjects::SheepSpawner()
            ->SpawnSheep(places.GetRandomPositionInPasture(), true)
            ->Get<WoolSizeController>()
            ->SetWoolSize(static_cast<WoolSizeController::WoolSize>(Random::Int(1, 5)), false);
    player.Frames(2);                                           // they join the flock when they start
    for (FlockSheep* each : flock.mSheeps)
    {
        each->health.setValue(0);
        // Above the 50 from which the diary calls a sheep happy, so each begins in good spirits.
        each->mood = Random::Float(60, 100);
        // Spread out, so that the needs don't all come due in the same minute. The casts give the
        // differing members one common pointer type, without which the list wouldn't compile.
        for (SheepValue* need : { static_cast<SheepValue*>(&each->food), static_cast<SheepValue*>(&each->water), static_cast<SheepValue*>(&each->energy), static_cast<SheepValue*>(&each->playValue) })
            need->setValue(Random::Float(0, 80));
    }
}

// Turns the state of the flock, looked at again and again, into events and times. Each Write
// compares a sheep with what was remembered of it the last time, so that a need or a star that
// lasts for many steps is counted once.
class Diary
{
public:
    void Write(float seconds)
    {
        const float time = seconds / 60;
        // Added before the sheep are looked at, so the minute noted for the first angry sheep or
        // the first death is above 0, and 0 can stand for never.
        mFigures.minutes += time;
        // Built anew from the sheep that are there now. One that died drops out together with its
        // open needs, which therefore don't count as answered.
        std::map<const FlockSheep*, Moment> flock;
        for (FlockSheep* sheep : GlobalGameObjects::FlockManager()->mSheeps)
        {
            // Carries over what was remembered; a sheep seen for the first time starts with an
            // empty Moment.
            Moment& now = flock[sheep] = mFlock[sheep];
            // The insertion succeeds only if this need wasn't open yet, so asking without a break
            // through a hundred steps counts as one.
            if (sheep->attentionValue && now.asksFor.insert(sheep->attentionValue).second)
                ++mFigures.needs[sheep->attentionValue->need].shown;
            // A need stays open until its value is back at the limit, even when the sheep
            // meanwhile asks for something else. The bool adds 1 or 0.
            std::erase_if(now.asksFor, [&](const SheepValue* value) {
                const bool isOver = value->value() >= SheepValue::LIMIT_LOW;
                mFigures.needs[value->need].answered += isOver;
                return isOver;
            });
            const bool givesStar = sheep->Get<SheepStateMachine>()->Is<StateHappyStarGain>();
            // Counts the step in which the state begins and not those in which it lasts.
            mFigures.stars += givesStar && !now.givesStar;
            now.givesStar = givesStar;
            mFigures.sheepMinutes += time;
            mFigures.sad += sheep->HasNeeds() || sheep->moodModified() < -50 ? time : 0;
            mFigures.bored += sheep->playValue.value() < SheepValue::LIMIT_LOW ? time : 0;
            mFigures.hungry += sheep->food.value() < SheepValue::LIMIT_LOW ? time : 0;
            mFigures.thirsty += sheep->water.value() < SheepValue::LIMIT_LOW ? time : 0;
            mFigures.mood += sheep->mood * time;
            mFigures.happy += sheep->mood > 50 ? time : 0;
            mFigures.angry += sheep->moodModified() < -50 ? time : 0;
            if (sheep->moodModified() < -50 && mFigures.firstAngry == 0)
                mFigures.firstAngry = mFigures.minutes;
        }
        mFlock = flock;
        using enum StatisticsManager::StatisticsTokenIdentifier;
        const auto deaths = [](StatisticsManager::StatisticsTokenIdentifier cause) {
            return static_cast<int>(GlobalGameObjects::StatisticsManager()->GetStatisticsTokenByIdentifier(cause)->number());
        };
        // Totals since the beginning, so they are set and not added.
        mFigures.needs[SheepNeeds::kEat].deadly = deaths(DeathHunger);
        mFigures.needs[SheepNeeds::kDrink].deadly = deaths(DeathThirst);
        mFigures.needs[SheepNeeds::kPoison].deadly = deaths(DeathPoison);
        mFigures.needs[SheepNeeds::kHeat].deadly = deaths(DeathFrozen);
        mFigures.struckDead = deaths(DeathLightning);
        const int alive = GlobalGameObjects::FlockManager()->GetSheepCount();
        // The first Write can't report a death, since alive is still 0 then.
        if (alive < mFigures.alive && mFigures.firstDeath == 0)
            mFigures.firstDeath = mFigures.minutes;
        mFigures.alive = alive;
    }
    const Figures& figures() const { return mFigures; }

private:
    // What has to be known of a sheep from one step to the next. The pointers lead into the sheep
    // itself and are followed only while it's in the flock.
    struct Moment
    {
        std::set<const SheepValue*> asksFor;
        bool givesStar = false;
    };
    Figures mFigures;
    std::map<const FlockSheep*, Moment> mFlock;
};

// A meal is due.
void MakeHungry()
{
    for (FlockSheep* sheep : GlobalGameObjects::FlockManager()->mSheeps)
        for (SheepValue* need : { &sheep->food, &sheep->water })
            need->setValue(-25);
}

// Plays one whole run in a game of its own and returns a copy of its figures. The checks here are
// EXPECT, because ASSERT can't be used in a function that returns something.
Figures Live(Shepherd::Kind kind, int sheep, int minutes, bool beginsHungry, Shepherd::Pace pace = Shepherd::Pace::kQuick,
    const std::function<void(int minute, const Figures&)>& tell = {}, Environments land = Environments::kFarm)
{
    Player player;
    EXPECT_TRUE(player.StartPlaying());
    EXPECT_TRUE(GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment() == land || player.TravelTo(land));
    Settle(player, sheep);
    // Must come after Settle, which gives food and water values from 0 to 80 and would undo it.
    if (beginsHungry)
        MakeHungry();
    Shepherd shepherd(kind, player, pace);
    shepherd.BuyThings();
    Diary diary;
    // The diary is written from within Watch, through this event. It's connected after the
    // shopping, so that time isn't counted.
    shepherd.OnTimePassed.Add([&](float seconds) { diary.Write(seconds); });
    for (int minute = 0; minute < minutes;)
    {
        // Goes on in blocks of 20 minutes with a shorter one at the end: 60 minutes are told at
        // 20, 40 and 60, 30 at 20 and 30. What counts is the time in the diary, however long a
        // single Watch takes.
        minute = std::min(minute + 20, minutes);
        while (diary.figures().minutes < static_cast<float>(minute))
            shepherd.Watch();
        if (tell)
            tell(minute, diary.figures());
    }
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
    return diary.figures();
}

}

// A short run of each player. Lightning, poison and cold nights may take a sheep.
TEST(FlockBalance, ASmallFlockLeftAloneFeedsItselfButIsBored)
{
    // About 150 sheep-minutes if none dies. Boredom needs only more than one of them, while hunger
    // and thirst together must stay below a tenth.
    const Figures alone = Live(Shepherd::Kind::kNone, 5, 30, false);
    EXPECT_GT(alone.Shown(kAnswerable), 1);
    EXPECT_GT(alone.bored, 1);
    EXPECT_LT(alone.UnfedPart(), 0.1f);
}

TEST(FlockBalance, AHungryFlockFindsEnoughWithACarelessPlayer)
{
    // 25 sheep in 7 minutes make up to 175 sheep-minutes, so the limit lies near 43 of them hungry
    // or thirsty, although all begin that way.
    EXPECT_LT(Live(Shepherd::Kind::kCareless, 25, 7, true).UnfedPart(), 0.25f);
}

TEST(FlockBalance, AGoodPlayerFeedsAHungryFlock)
{
    // The same flock and the same start, but less than half of the careless player's limit: about
    // 21 sheep-minutes.
    EXPECT_LT(Live(Shepherd::Kind::kGood, 25, 7, true).UnfedPart(), 0.12f);
}

// Fills the table in FlockBalance.md, which tells how to call it.
TEST(FlockBalance, DISABLED_FiguresForTheTable)
{
    // Googletest skips it because of the prefix unless disabled tests are asked for. The run is
    // set up through environment variables, each with a default.
    const char* player = std::getenv("PLAYER");
    const int sheep = Number("SHEEP", 30);
    const std::string name = player ? player : "none";
    std::string alive;
    const auto tell = [&](int minute, const Figures& f) {
        const auto part = [&](float time) { return static_cast<int>(std::lround(100 * time / f.sheepMinutes)); };
        const auto need = [&](SheepNeeds kind) {
            const Figures::Need count = f.needs.contains(kind) ? f.needs.at(kind) : Figures::Need();
            return Format("{0}, {1}, {2}", count.shown, count.answered, count.deadly);
        };
        const auto count = [](ObjectPool::ObjectType type) { return ObjectPool::GetInstance().GetObjectCount(type); };
        // Kept between the calls, so each row repeats the earlier numbers and adds its own, such
        // as 30, 29, 27.
        alive += (alive.empty() ? "" : ", ") + std::to_string(f.alive);
        // The first figure after the struck ones is the minutes per need shown, with at least 1 as
        // divisor in case none was. Stars are given per sheep and hour: 15 in 600 sheep-minutes
        // make 1.5. Grass, clover, puddles and buckets are counted at this moment and aren't
        // averages.
        std::printf("| %s | %d | %s | %s | %s | %s | %s | %s | %d | %.1f | %d %% | %d | %.1f | after %d min: hungry %d thirsty %d bored %d tired %d love %d, "
                    "grass %d clover %d puddles %d buckets %d | happy %d angry %d first angry %.0f first death %.0f\n",
            name.c_str(), sheep, alive.c_str(), need(SheepNeeds::kEat).c_str(), need(SheepNeeds::kDrink).c_str(), need(SheepNeeds::kPlay).c_str(),
            need(SheepNeeds::kHeat).c_str(), need(SheepNeeds::kPoison).c_str(), f.struckDead,
            static_cast<double>(minute) / std::max(f.Shown(kAnswerable), 1), part(f.sad), static_cast<int>(std::lround(f.mood / f.sheepMinutes)),
            static_cast<double>(60 * static_cast<float>(f.stars) / f.sheepMinutes), minute, part(f.hungry), part(f.thirsty), part(f.bored),
            f.Shown({ SheepNeeds::kEnergy }), f.Shown({ SheepNeeds::kLove }), count(ObjectPool::ObjectType::kConsumableGrass),
            count(ObjectPool::ObjectType::kConsumableClover), count(ObjectPool::ObjectType::kPuddlePuddle),
            count(ObjectPool::ObjectType::kDefaultWaterBucket), part(f.happy), part(f.angry), static_cast<double>(f.firstAngry), static_cast<double>(f.firstDeath));
        // A run takes long, and so each row can be read as soon as it's there, even if the output
        // goes into a file.
        std::fflush(stdout);
    };
    Live(kPlayers.at(name), sheep, Number("MINUTES", 60), false, std::getenv("QUICK") ? Shepherd::Pace::kQuick : Shepherd::Pace::kLikeTheGame, tell,
        static_cast<Environments>(Number("LAND", 0)));
}
