// TombstoneManager.h
// Puts up the tombstones. There are none yet.
#pragma once

class FlockSheep;

class TombstoneManager
{
public:
    static void CreateTombstoneForSheep(FlockSheep&) {}
};
