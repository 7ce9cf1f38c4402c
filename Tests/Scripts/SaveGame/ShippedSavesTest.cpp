// What a new pasture consists of, in each environment.

#include "Engine/Assets/Assets.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Scripts/SaveGame/SavedObject.h"
#include "Tests/Engine/Core/TestScene.h"

// Adds nothing to EngineTest; it gives the test its own suite name.
class ShippedSaves : public EngineTest
{
};

TEST_F(ShippedSaves, NameObjectsThatThePoolHas)
{
    ObjectPool& pool = ObjectPool::GetInstance();
    // The variation counts below are asked of the pool, so it has to be filled first.
    pool.Initialize(true);
    for (const Environments environment : { Environments::kFarm, Environments::kPirate, Environments::kWildWest, Environments::kWinter })
    {
        const std::string name = "plm2_" + SaveGameFiles::GetFileNameForSpecificObject(environment);
        const TextAsset* save = Assets::Resource<TextAsset>("DefaultSaveGames/" + name);
        ASSERT_TRUE(save) << name;
        std::string problem;
        const std::vector<SavedObject> objects = SavedObject::ReadAll(save->text(), problem);
        EXPECT_EQ(problem, "") << name;
        EXPECT_GT(objects.size(), 10) << name;
        for (const SavedObject& object : objects)
        {
            // An identifier is a type name and a variation, as in kSheepAdult;0. The variation
            // counts from zero, so it must stay below the number of variations.
            const std::vector<std::string> parts = Text::Split(object.Identity("ObjectIdentifier"), ";");
            const auto type = FromName<ObjectPool::ObjectType>(parts[0]);
            // Ends the test here, because the next check dereferences the type.
            ASSERT_TRUE(type) << name << ": " << parts[0];
            EXPECT_LT(*Numbers::ReadInt(parts[1]), pool.GetVariationCount(*type)) << name << ": " << parts[0];
        }
    }
    ObjectPool::Reset();
}
