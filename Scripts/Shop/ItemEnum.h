// ItemEnum.h
// Every item of the shop. Data and saves carry the members' names.
#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Scripts/Shop/NoItem.h"

// The groups are there for the reader alone: the numbers run across them, so a new member can't
// simply count on from its neighbour. Each number is used once; 139 is the highest, and 32 and 65
// to 72 are free. A new name for a member no longer matches data and saves that carry the old one.
// Zero is a real item, ItemAddHappyStar, so a variable set to zero doesn't mean "no item"; start
// it with NO_ITEM instead.
NAMED_ENUM(ItemEnum,
    // cheats
    ItemAddHappyStar = 0, ItemFellgro = 1, ItemBananaTree = 7, ItemCake = 17, ItemPuberty = 56, ItemSleepingPill = 61,

    // for a sheep
    ItemApple = 2, ItemBanana = 6, ItemBlackberry = 11, ItemBuySheep = 16, ItemCoffee = 19, ItemHotWaterBottle = 50, ItemInjection = 51,
    ItemMilkBottle = 53, ItemPerfume = 54, ItemScissors = 58, ItemWater = 81, ItemSexChange = 127, ItemGoblet = 128,

    // trees
    ItemAppleTree = 3, ItemBlackberryBush = 12, ItemTree001 = 75, ItemTree002 = 76, ItemTree003 = 77, ItemTree004 = 78, ItemTree005 = 79,
    ItemConifer = 114,

    // plants
    ItemAppleTreeSeedling = 4, ItemBananaTreeSeedling = 8, ItemFlowerSeedling = 34, ItemGrassSeedling = 36, ItemHerbSeedling = 48,
    ItemTreeSeedling = 80, ItemBlackberryBushSeedling = 89, ItemWateringCan = 98, ItemConiferSeedling = 113,

    // of the Wild West
    ItemAxe = 5, ItemGold = 35, ItemLamp = 52, ItemSkeleton = 60, ItemStake = 62, ItemLeather = 85, ItemSaddle = 87, ItemSkull = 88,
    ItemCactus = 90, ItemBottles = 99,

    // of the farm
    ItemBarrow = 9, ItemBirdhouse = 10, ItemBrokenWheel = 15, ItemHeylevers = 49, ItemPinwheel = 55, ItemScareCrow = 57,

    // of the pirates
    ItemBottle = 13, ItemFigurehead = 33, ItemSteeringWheel = 63, ItemSaber = 86, ItemAnchor = 91, ItemTreasure = 92, ItemFishTrap = 93,
    ItemBottleShip = 94, ItemReeling = 95, ItemParrot = 96,

    // decoration everywhere
    ItemBrokenBarrel = 14, ItemFence001 = 31, ItemStone001 = 64, ItemBunnyTree = 131, ItemEasterBasket = 132, ItemEasterIslandStatue = 133,
    ItemFabergeEgg = 134,

    // toys and buildings
    ItemCampFire = 18, ItemSeeSaw = 59, ItemSwing = 73, ItemTrampoline = 74, ItemWell = 82, ItemRamp = 115, ItemStove = 120,
    ItemSledge = 126, ItemFountainOfYouth = 137,

    // wool colours
    ItemColorBeige = 20, ItemColorBlack = 21, ItemColorBlue = 22, ItemColorBrightBlue = 23, ItemColorBrightGreen = 24,
    ItemColorBrightGrey = 25, ItemColorBrightOrange = 26, ItemColorDarkBrown = 27, ItemColorGrey = 28, ItemColorPink = 29,
    ItemColorWhite = 30, ItemColorPurple = 111, ItemColorBrightBrown = 112, ItemColorYellow = 135, ItemColorTurquois = 136,
    ItemColorDarkRed = 138, ItemColorDarkBlue = 139,

    // hats
    ItemHatBasecap = 37, ItemHatBeret = 38, ItemHatChinese = 39, ItemHatCowboy = 40, ItemHatFootball = 41, ItemHatNone = 42,
    ItemHatPirate = 43, ItemHatScarf = 44, ItemHatSombrero = 45, ItemHatViking = 46, ItemHatZylinder = 47, ItemHatFloppy = 100,
    ItemHatShepherd = 101, ItemHatFeather = 102, ItemHatSoldier = 103, ItemHatFemale01 = 104, ItemHatFemale02 = 105, ItemHatFemale03 = 106,
    ItemHatFemale04 = 107, ItemHatFemale05 = 108, ItemHatFemale06 = 109, ItemHatChristmas = 116, ItemHatEarMuffs = 117, ItemHatFur = 118,
    ItemHatWoolenCap = 119, ItemHatBunny = 129, ItemHatEasterBasket = 130,

    // of the winter
    ItemIceSculpture = 121, ItemIlluminatedSheep = 122, ItemSki = 123, ItemSingingSanta = 124, ItemStreetLight = 125,

    // not in the shop; PlaceHolder stands for no item
    PlaceHolder = 83, ItemBarrel = 84, Tombstone = 97, ItemCactusSeedling = 110,
);
// NoItem.h declares the enum without its members and so has to write 83 as a bare number. If
// PlaceHolder got another number, the build would stop here; without this check, NO_ITEM would
// quietly stand for a different item or for none, and comparisons with it would go wrong in code
// that never includes this header.
static_assert(NO_ITEM == ItemEnum::PlaceHolder);
