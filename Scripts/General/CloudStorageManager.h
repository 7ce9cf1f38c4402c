// CloudStorageManager.h
// Keeps a copy of the game where other devices find it. It can't do that yet.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <string>

class CloudStorageManager : public Behaviour
{
public:
    static bool IsCloudStorageAvailable() { return false; }
    static void ShowFirstCloudStoragePopup() {}         // whether the player wants that
    static void Synchronize() {}

    // ---- for developers
    static void ShowSnapshots(const std::string& /*title*/) {}
    static void DeleteSnapshots() {}
};
