// PastureFacts.h
// What challenges ask about the pasture and the shop, before they offer themselves.
#pragma once

#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Shop/ShopItem.h"

namespace PastureFacts
{
using Category = ShopItem::ShopItemCategory;
using ObjectType = ObjectPool::ObjectType;

// ---- numbers
int Round(float value);                                     // halves to the even neighbour

// ---- what many challenges ask for and pay. The difficulty is 1 to 10
inline int HalfAndTwo(int difficulty) { return difficulty / 2 + 2; }
inline int QuarterAndOne(int difficulty) { return difficulty / 4 + 1; }
inline int AsMany(int, int target) { return target; }
inline int TwoThirds(int difficulty, int) { return Round(2 * static_cast<float>(difficulty) / 3); }
inline int Three(int, int) { return 3; }

// ---- the player and the shop
int Level();
bool IsUnlocked(ItemEnum item);                             // an item that doesn't exist counts as locked
int Available(Category category);                           // items that can be bought
int SumOf(const std::vector<ShopItem::CurrencyPrices>& price);
int Room(Resource resource);                                // so much more of it fits into the storage

// ---- priorities: whether the player had better earn a resource, or spend it
int Create(Resource resource);
int Spend(Resource resource);
int SpendFor(ItemEnum item);
inline int Otherwise(int priority, int other) { return priority != 0 ? priority : other; }

// ---- the flock
int SheepCount();                                           // with those that roll in a snowball
int MaxSheep();
bool IsCrowded();                                           // two thirds of the flock's room are taken
const std::vector<Ref<FlockSheep>>& Flock();
template <class Test> int CountSheep(Test test)
{
    int count = 0;
    for (const Ref<FlockSheep>& sheep : Flock())
        count += sheep && test(*sheep) ? 1 : 0;
    return count;
}
template <class Test> bool AnySheep(Test test) { return CountSheep(test) > 0; }
bool IsSleepyOrAsleep(FlockSheep& sheep);
int FlockPriority();                                        // a flock of one or two has to grow
int NeedPriority(const SheepValue& (*need)(const FlockSheep&));         // of one need, over the whole flock

// ---- things
int Objects(ObjectType type);
bool HasIntact(ObjectType type);
int CountCampfires(bool burning);                           // that stand, and burn or are out
int CountIntactCampfires();
int CountBurningStoves();
int ToyPriority(ObjectType type, ItemEnum item);            // without a whole one the player buys one first

// ---- the place and the weather
bool IsWinter();
bool IsNight();
bool HasManyClouds();
int CountHeavyClouds();                                     // that rain or thunder
bool IsEasterFor(int seconds, int eggs);                    // from now on, while there are no more eggs than that
}
