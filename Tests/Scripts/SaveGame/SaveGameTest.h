// SaveGameTest.h
// A small pasture to save: a manager with a purse, and sheep from the pool.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Tests/Engine/Assets/TestAssets.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"

// Saved by the game, on the device only, and never.
class TestPurse : public Behaviour, public ISavegameSerializeable
{
public:
    int coins = 0;
    std::string notes;
    float volume = 1;
    std::string startingGift;
    std::vector<AttributeKinds> loads;

    void OnLoad(const AttributeKinds& kinds) override { loads.push_back(kinds); }
    static const ComponentClass<TestPurse> registered;
};

class TestFleece : public Behaviour, public ISavegameSerializeable
{
public:
    std::string sheepName;
    float age = 0;
    std::vector<int> friends;
    int loads = 0;

    Vector3 position() const;
    void setPosition(Vector3 position);
    void OnLoad(const AttributeKinds&) override { ++loads; }
    static const ComponentClass<TestFleece> registered;
};

// The engine saves once more when it ends: its folder comes first and goes last.
class SaveGameTest : public OwnDataFolder, public AssetsTest
{
protected:
    SaveGameTest();
    ~SaveGameTest() override;

    static TestPurse& Purse();
    static TestFleece& Born(const std::string& name, Vector3 position);         // from the pool
    static std::vector<TestFleece*> Flock();                                    // without the parked ones
    static void EmptyThePasture();
};
