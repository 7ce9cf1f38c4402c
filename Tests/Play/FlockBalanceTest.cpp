// How flocks of all sizes get on: alone, with a careless player, and with a good one.
#include "Tests/Play/Player.h"
#include "Tests/Play/Shepherd.h"

#include "Engine/Core/Random.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/Pasture/PastureLimitter.h"

#include <gtest/gtest.h>

#include <array>
#include <map>
#include <numeric>

namespace
{
const std::map<std::string, Shepherd::Kind> kPlayers = {
    { "none", Shepherd::Kind::kNone }, { "careless", Shepherd::Kind::kCareless }, { "good", Shepherd::Kind::kGood }
};

struct Figures
{
    float sheepMinutes = 0;
    int alive = 0;
    float firstDeath = 0;                       // minutes
    std::array<int, 5> deaths{};                // by their cause
    std::map<SheepNeeds, int> asked;            // how often a need came up
    float bored = 0;                            // sheep-minutes, like the next two
    float hungry = 0;
    float thirsty = 0;

    int DeathsInAll() const { return std::accumulate(deaths.begin(), deaths.end(), 0); }
    float UnfedPart() const { return (hungry + thirsty) / sheepMinutes; }
    int AskedInAll() const
    {
        int sum = 0;
        for (const auto& [need, times] : asked)
            sum += times;
        return sum;
    }
};

void MoveTo(Player& player, Environments land)
{
    EnvironmentsManager& lands = *GlobalGameObjects::EnvironmentsManager();
    if (lands.CurrentEnvironment() == land)
        return;
    lands.SetEnvironment(land);
    EXPECT_TRUE(player.WaitUntil([&] { return lands.CurrentEnvironment() == land && !lands.IsChanging(); }, 60));
    player.Wait(2);
    if (PopupQueue::GetCurrentPopup())                          // tells a newcomer about it
        player.Back();
}

// A flock that just fits onto its pasture, with wool as it has grown, and a player who has come so far.
void Settle(int sheep)
{
    using Side = PastureLimitter::PastureSide;
    PastureLimitter& pasture = *GlobalGameObjects::PastureLimitter();
    FlockManager& flock = *GlobalGameObjects::FlockManager();
    for (int step = 0; flock.maxSheep() < sheep; ++step)
        pasture.IncreasePasture(step % 2 ? Side::kSideLeft : Side::kSideRight, false);
    GlobalGameObjects::PlayerStats()->SetLevel(1 + sheep / 3);
    const SheepSpawner& places = *GlobalGameObjects::SheepSpawner();
    for (int missing = sheep - flock.GetSheepCount(); missing > 0; --missing)
        GlobalGameObjects::SheepSpawner()
            ->SpawnSheep(places.GetRandomPositionInPasture(), true)
            ->Get<WoolSizeController>()
            ->SetWoolSize(static_cast<WoolSizeController::WoolSize>(Random::Int(1, 5)), false);
}

class Diary
{
public:
    void Write(float minute)
    {
        constexpr float kSecond = 1 / 60.f;
        std::map<const FlockSheep*, const SheepValue*> asking;
        for (const FlockSheep* sheep : GlobalGameObjects::FlockManager()->mSheeps)
        {
            if (sheep->attentionValue && mAsking[sheep] != sheep->attentionValue)
                ++mFigures.asked[sheep->attentionValue->need];
            asking[sheep] = sheep->attentionValue;
            mFigures.sheepMinutes += kSecond;
            mFigures.bored += sheep->playValue.value() < SheepValue::LIMIT_LOW ? kSecond : 0;
            mFigures.hungry += sheep->food.value() < SheepValue::LIMIT_LOW ? kSecond : 0;
            mFigures.thirsty += sheep->water.value() < SheepValue::LIMIT_LOW ? kSecond : 0;
        }
        mAsking = asking;
        using enum StatisticsManager::StatisticsTokenIdentifier;
        size_t cause = 0;
        for (const auto token : { DeathHunger, DeathThirst, DeathLightning, DeathPoison, DeathFrozen })
            mFigures.deaths[cause++] = static_cast<int>(GlobalGameObjects::StatisticsManager()->GetStatisticsTokenByIdentifier(token)->number());
        if (mFigures.firstDeath == 0 && mFigures.DeathsInAll() > 0)
            mFigures.firstDeath = minute;
        mFigures.alive = GlobalGameObjects::FlockManager()->GetSheepCount();
    }
    const Figures& figures() const { return mFigures; }

private:
    Figures mFigures;
    std::map<const FlockSheep*, const SheepValue*> mAsking;
};

// A meal is due.
void MakeHungry()
{
    for (FlockSheep* sheep : GlobalGameObjects::FlockManager()->mSheeps)
        for (SheepValue* need : { &sheep->food, &sheep->water })
            need->setValue(-25);
}

Figures Live(Shepherd::Kind kind, int sheep, int minutes, bool beginsHungry, const std::function<void(int minute, const Figures&)>& tell = {},
    Environments land = Environments::kFarm)
{
    Player player;
    EXPECT_TRUE(player.StartPlaying());
    MoveTo(player, land);
    Settle(sheep);
    player.Frames(2);
    if (beginsHungry)
        MakeHungry();
    Shepherd shepherd(kind, player);
    shepherd.BuyThings();
    Diary diary;
    for (int second = 0; second < minutes * 60; ++second)
    {
        shepherd.Watch();
        diary.Write(static_cast<float>(second) / 60);
        if (tell && second % 600 == 599)
            tell(second / 60 + 1, diary.figures());
    }
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
    return diary.figures();
}

int Number(const char* name, int otherwise)
{
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}
}

// A short run of each player. Lightning, poison and cold nights may take a sheep.
TEST(FlockBalance, ASmallFlockAsksNowAndThenAndIsNotBored)
{
    const Figures alone = Live(Shepherd::Kind::kNone, 5, 12, false);
    EXPECT_GT(alone.AskedInAll(), 3);
    EXPECT_LT(alone.bored, alone.sheepMinutes / 10);
    EXPECT_LT(alone.UnfedPart(), 0.05f);
}

TEST(FlockBalance, AHungryFlockFindsEnoughWithACarelessPlayer)
{
    EXPECT_LT(Live(Shepherd::Kind::kCareless, 25, 7, true).UnfedPart(), 0.12f);
}

TEST(FlockBalance, AGoodPlayerFeedsAHungryFlock)
{
    EXPECT_LT(Live(Shepherd::Kind::kGood, 25, 7, true).UnfedPart(), 1.5f / 25);        // one may stand far from all water
}

// Fills the table in FlockBalance.md, which tells how to call it.
TEST(FlockBalance, DISABLED_FiguresForTheTable)
{
    const char* player = std::getenv("PLAYER");
    const int sheep = Number("SHEEP", 30);
    const std::string name = player ? player : "none";
    Live(kPlayers.at(name), sheep, Number("MINUTES", 60), false, [&](int minute, const Figures& f) {
        const auto part = [&](float time) { return static_cast<int>(100 * time / f.sheepMinutes + 0.5f); };
        const auto asked = [&](SheepNeeds need) { return f.asked.contains(need) ? f.asked.at(need) : 0; };
        std::printf("%-8s %2d sheep %3d min: %2d alive, first death %5.1f, died hunger %d thirst %d lightning %d poison %d cold %d | "
                    "bored %d%% hungry %d%% thirsty %d%% | asks/min %.2f (eat %d drink %d play %d heat %d energy %d love %d poison %d health %d) | "
                    "grass %d puddles %d buckets %d stones %d\n",
            name.c_str(), sheep, minute, f.alive, static_cast<double>(f.firstDeath), f.deaths[0], f.deaths[1], f.deaths[2], f.deaths[3], f.deaths[4],
            part(f.bored), part(f.hungry), part(f.thirsty), static_cast<double>(f.AskedInAll()) / minute, asked(SheepNeeds::kEat),
            asked(SheepNeeds::kDrink), asked(SheepNeeds::kPlay), asked(SheepNeeds::kHeat), asked(SheepNeeds::kEnergy), asked(SheepNeeds::kLove),
            asked(SheepNeeds::kPoison), asked(SheepNeeds::kHealth), ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kConsumableGrass),
            ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kPuddlePuddle),
            ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kDefaultWaterBucket),
            ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kPropTombstone)
                + ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kPropTombstoneSpecial));
        std::fflush(stdout);
    }, static_cast<Environments>(Number("LAND", 0)));
}
