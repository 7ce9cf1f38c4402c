/*
 * Starts the game through a Player, spawns pooled objects at random places on the ground of the
 * pasture, and lets the game run on a little before anything is measured.
 */
#include "Tests/Benchmark/FullPasture.h"

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/World/WorldGenerator.h"

using Type = ObjectPool::ObjectType;

static void Put(Type type, int64_t count, float height)
{
    for (int64_t i = 0; i < count; ++i)
    {
        Vector3 place = GlobalGameObjects::SheepSpawner()->GetRandomPositionInPasture();
        place.y = height + GlobalGameObjects::WorldGenerator()->GetGroundHeight(place);
        ObjectPool::Spawn(type, place);
    }
}

FullPasture::FullPasture(const Things& things, const Player::Start& start) : player(start)
{
    Logging::SetQuiet(true);
    player.StartPlaying();
    Put(Type::kSheepAdult, things.sheep, 0);
    // Whole-number division among five kinds: 500 props give 100 of each, while 7 give one of each
    // and the other 2 are left out.
    for (const Type prop : { Type::kPropStone, Type::kPropFence, Type::kPropTree, Type::kPropBarrow, Type::kConsumableGrass })
        Put(prop, things.props / 5, 0);
    Put(Type::kCloudCloud, things.clouds, 4);
    player.Wait(5);
}

FullPasture::~FullPasture() { Logging::SetQuiet(false); }
