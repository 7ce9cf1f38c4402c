/*
 * Runs a countdown for each of five kinds of plant and, when one runs out, looks for a free spot
 * on the pasture and has WorldGenerator put a plant there. Start must come first: it binds the
 * spawn actions and then keeps a copy of the settings as defaults. After that Update asks IsDue,
 * and SpawnAtRandomPosition narrows the world to a Rect, cuts it into cells and tests random
 * points in them. Spawning is switched off and on through the timers alone, so direct calls to the
 * two spawn methods still work while it's off.
 */
#include "Scripts/Items/ConsumablesSpawnManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

static const RecordClass<ConsumableSpawnData> dataRecord = RecordClass<ConsumableSpawnData>("ConsumableSpawnData")
    .Field("minTimeBetweenSpawns", &ConsumableSpawnData::minTimeBetweenSpawns)
    .Field("maxTimeBetweenSpawns", &ConsumableSpawnData::maxTimeBetweenSpawns)
    .Field("triesBeforeAbort", &ConsumableSpawnData::triesBeforeAbort)
    .Field("minDistanceToObject", &ConsumableSpawnData::minDistanceToObject)
    .Field("minDistnaceToBorder", &ConsumableSpawnData::minDistnaceToBorder)
    .Field("timer", &ConsumableSpawnData::timer)
    .Field("minSheepForSpawnRate", &ConsumableSpawnData::minSheepForSpawnRate)
    .Field("maxSheepForSpawnRate", &ConsumableSpawnData::maxSheepForSpawnRate)
    .Field("objectType", &ConsumableSpawnData::objectType)
    .Field("maxObjects", &ConsumableSpawnData::maxObjects);

const ComponentClass<ConsumablesSpawnManager> ConsumablesSpawnManager::registered = ComponentClass<ConsumablesSpawnManager>("ConsumablesSpawnManager")
    .Field("spawnAtStart", &ConsumablesSpawnManager::spawnAtStart)
    .Field("grass", &ConsumablesSpawnManager::grass)
    .Field("flowers", &ConsumablesSpawnManager::flowers)
    .Field("mushrooms", &ConsumablesSpawnManager::mushrooms)
    .Field("herbs", &ConsumablesSpawnManager::herbs)
    .Field("clovers", &ConsumablesSpawnManager::clovers);

void ConsumablesSpawnManager::Start()
{
    mWorldGen = GlobalGameObjects::WorldGenerator();
    mWorldConstraints = GlobalGameObjects::WorldConstraints();
    const auto action = [this](SceneObject* (WorldGenerator::*spawn)(Vector3, bool)) {
        return [this, spawn](Vector3 position, bool forcePlacement) { return mWorldGen ? (mWorldGen.get()->*spawn)(position, forcePlacement) : nullptr; };
    };
    grass.spawnAction = action(&WorldGenerator::SpawnGrass);
    clovers.spawnAction = action(&WorldGenerator::SpawnClover);
    flowers.spawnAction = action(&WorldGenerator::SpawnFlower);
    herbs.spawnAction = action(&WorldGenerator::SpawnHerb);
    mushrooms.spawnAction = action(&WorldGenerator::SpawnMushroom);

    // Counts the field itself down to 0, trying one plant of each kind per round. maxObjects isn't
    // looked at here.
    for (; spawnAtStart > 0; --spawnAtStart)
        for (const ConsumableSpawnData* data : { &grass, &mushrooms, &herbs, &flowers, &clovers })
            SpawnAtRandomPosition(*data, 1, nullptr, false);
    // Has to follow the binding above: a reset copies the whole struct, so defaults taken earlier
    // would wipe spawnAction and nothing would come up any more.
    for (const ConsumableSpawnData* data : All())
        mDefaultConsumableSpawnData[data->objectType] = *data;
}

std::array<ConsumableSpawnData*, 5> ConsumablesSpawnManager::All() { return { &grass, &flowers, &mushrooms, &herbs, &clovers }; }

// ---------------------------------------------------------------- Over time

void ConsumablesSpawnManager::Update()
{
    const StateHandler* game = GlobalGameObjects::StateHandler();
    if (!game || game->GetState() != StateHandler::State::Game)
        return;
    for (ConsumableSpawnData* data : All())
        if (IsDue(*data))
            SpawnAtRandomPosition(*data, 1, nullptr, false);
}

// Besides answering, it counts the timer down and winds it up again, so call it once per kind and
// frame. A turn that meets no sheep or a full pasture is used up: the next chance comes after
// another whole wait.
bool ConsumablesSpawnManager::IsDue(ConsumableSpawnData& data)
{
    data.timer -= Time::DeltaTime();
    if (data.timer > 0)
        return false;

    // The flock shortens the wait in whole steps.
    const FlockManager* flock = GlobalGameObjects::FlockManager();
    const int sheep = flock ? flock->GetSheepCount() : 0;
    const int range = data.maxSheepForSpawnRate - data.minSheepForSpawnRate;
    // Whole division: with limits of 1 and 10 the range is 9, so 1 to 9 sheep give 0 steps and 10
    // to 18 give 1. Equal limits would divide by zero, hence the check.
    const int steps = range == 0 ? 0 : (sheep - data.minSheepForSpawnRate) / range;
    // With waits of 30 and 60, 0 steps give 60 down to 45 seconds and 1 step gives 45 down to 30.
    // Adding instead of assigning carries over what the timer ran below 0.
    data.timer += Lerp(data.maxTimeBetweenSpawns, data.minTimeBetweenSpawns, (Random::HalfOpen(0, 1) + static_cast<float>(steps)) * 0.5f);
    if (sheep < 1)
        return false;
    return data.maxObjects < 0 || ObjectPool::GetInstance().GetObjectCount(data.objectType) < data.maxObjects;
}

void ConsumablesSpawnManager::EnableSpawnOfConsumables()
{
    // The flag starts out true, so the first call resets the data even if nothing was prevented.
    // Further calls leave running timers alone.
    if (!mConsumableSpawnDisabled)
        return;
    mConsumableSpawnDisabled = false;
    ResetConsumableSpawnData();
}

void ConsumablesSpawnManager::PreventSpawnOfConsumables()
{
    // A frame's time is too small to change a float of this size, so the timers don't run down
    // until a reset puts the defaults back.
    mConsumableSpawnDisabled = true;
    for (ConsumableSpawnData* data : All())
        data->timer = std::numeric_limits<float>::max();
}

void ConsumablesSpawnManager::ResetConsumableSpawnData()
{
    for (ConsumableSpawnData* data : All())
        if (const ConsumableSpawnData* defaults = GetDefaultSpawnData(data->objectType))
            data->copyValuesFrom(*defaults);
}

const ConsumableSpawnData* ConsumablesSpawnManager::GetDefaultSpawnData(ObjectPool::ObjectType type) const
{
    const auto found = mDefaultConsumableSpawnData.find(type);
    return found == mDefaultConsumableSpawnData.end() ? nullptr : &found->second;
}

// ---------------------------------------------------------------- Where

bool ConsumablesSpawnManager::CheckPosition(Vector3 position, float minDistToObject) const
{
    static const uint32_t layers = Layers::Mask({ "CollideWithSheep", "Items", "CollisionObject3D" });
    return !Physics::AnyInSphere(position, minDistToObject, layers);
}

// Seen from above: its y is the depth.
Rect ConsumablesSpawnManager::AreaFor(const ConsumableSpawnData& data, const SceneObject* awayFrom) const
{
    const float border = data.minDistnaceToBorder;
    const Vector2 corner = mWorldConstraints->worldMin + Vector2(border, border);
    const Vector2 size = mWorldConstraints->worldMax - Vector2(border, border) - corner;
    if (!awayFrom)
        return { corner.x, corner.y, size.x, size.y };

    // The next third but one, in front of it.
    const Vector3 object = awayFrom->transform()->position();
    const float third = size.x / 3;
    const float first = corner.x + third;
    const float second = corner.x + 2 * third;
    // Picks a third that the object isn't in. With a corner at -15 and a width of 30 the bounds
    // are -5 and 5: x = 0 gives the right third, -12 or 12 the middle one, and exactly 5 the left
    // one.
    const float left = object.x == second ? corner.x : object.x < first || object.x > second ? first : second;
    // The area ends in front of the object: z = 4 ends it at 2, z = -3 at -3. If that isn't beyond
    // the near edge, the depth is 0 or less and CellsOf gives no cells.
    const float back = object.z > 0 ? object.z / 2 : object.z;
    return { left, corner.y, third, back - corner.y };
}

// About as deep as there are sectors, in whole units.
static float RowHeight(float depth, int sectors)
{
    if (sectors < 1)
        return 0;
    const int whole = FloorToInt(depth);
    // Drops sectors until a row is at least 1 deep: depth 2.4 with 5 sectors ends at 2 sectors and
    // a height of 1. A depth below 1 gives 0, which means no cells.
    for (; sectors > 1 && whole / sectors <= 0; --sectors) {}
    return static_cast<float>(whole / sectors);
}

ConsumablesSpawnManager::Cells ConsumablesSpawnManager::CellsOf(const Rect& area, int sectorCountZ)
{
    Cells cells;
    cells.size.y = RowHeight(area.height, sectorCountZ);
    // How many squares as deep as the area fit side by side. An area narrower than it is deep
    // gives 0 and so no cells.
    const float squares = std::floor(area.width / area.height);
    if (cells.size.y <= 0 || !(squares >= 1))
        return cells;
    // Widens the cells to use up what the squares leave over: 30 by 8 with 2 sectors has 3 squares
    // and rows of 4, so cells are 5 wide, in 6 columns and 2 rows. The 0.001 keeps a quotient like
    // 5.9999 from losing a column.
    cells.size.x = area.width / (area.height * squares) * cells.size.y;
    cells.columns = FloorToInt(area.height * squares / cells.size.y + 0.001f);
    cells.rows = FloorToInt(area.height / cells.size.y);
    return cells;
}

SceneObject* ConsumablesSpawnManager::SpawnAtRandomPosition(const ConsumableSpawnData& data, int sectorCountZ, const SceneObject* awayFrom,
    bool forcePlacement)
{
    if (!mWorldGen || !mWorldConstraints || !data.spawnAction)
        return nullptr;
    const Rect area = AreaFor(data, awayFrom);
    const Cells cells = CellsOf(area, sectorCountZ);
    // Cells are numbered row by row: with 6 columns, cell 8 is column 2 of row 1. Without cells
    // the passes below test nothing.
    std::vector<int> order(static_cast<size_t>(cells.columns * cells.rows));
    std::iota(order.begin(), order.end(), 0);
    // Smallest for a column whose centre is 3 units to either side of the object: centres 2.5 and
    // 7.5 away give 0.5 and 4.5. The sort is stable, so equal cells keep their shuffled order.
    const auto detour = [&](int cell) {
        constexpr float kSteps = 3;
        const float x = area.x + cells.size.x * (static_cast<float>(cell % cells.columns) + 0.5f);
        return std::abs(std::abs(x - awayFrom->transform()->position().x) - kSteps);
    };
    for (int pass = 0; pass < data.triesBeforeAbort; ++pass)
    {
        Random::Shuffle(order);
        if (awayFrom)
            std::ranges::stable_sort(order, {}, detour);        // a few steps away: a narrow screen shows both
        for (const int cell : order)
        {
            const float x = area.x + cells.size.x * (static_cast<float>(cell % cells.columns) + Random::HalfOpen(0, 1));
            const float z = area.y + cells.size.y * (static_cast<float>(cell / cells.columns) + Random::HalfOpen(0, 1));
            const Vector3 position(x, mWorldGen->GetGroundHeight(x, z), z);
            if (CheckPosition(position, data.minDistanceToObject))
                return data.spawnAction(position, forcePlacement);
        }
    }
    // Forced, it goes to x = 0, z = 0 without a check for free ground.
    return forcePlacement ? data.spawnAction({ 0, mWorldGen->GetGroundHeight(0, 0), 0 }, true) : nullptr;
}

SceneObject* ConsumablesSpawnManager::SpawnAtClosePosition(const ConsumableSpawnData& data, Vector3 location, bool forcePlacement)
{
    // 1 to 2 units to either side, drawn per axis, so the spot is about 1.4 to 2.8 units from the
    // location, seen from above.
    const auto offset = [] { return Random::Float(1, 2) * (Random::Value() > 0.5f ? -1.f : 1.f); };
    if (!mWorldGen || !data.spawnAction)
        return nullptr;
    for (int i = 0; i < data.triesBeforeAbort; ++i)
    {
        Vector3 position(location.x + offset(), 0, location.z + offset());
        position.y = mWorldGen->GetGroundHeight(position);
        if (CheckPosition(position, data.minDistanceToObject))
            return data.spawnAction(position, forcePlacement);
    }
    return SpawnAtRandomPosition(data, 1, nullptr, forcePlacement);
}
