// What the story of the book of adventures leads to stands in the landscapes, and a finger reaches it.
#include "Engine/Core/Scenes.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Tutorial/TutorialObject.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/Environments/Environments.h"
#include "Tests/Play/LivingPasture.h"

using LandmarksTest = LivingPastureTest;

// Travels first, then looks for each thing by its name as a tutorial object, so a landmark that is
// renamed or loses that component fails here. Being touchable means two things: it reacts to a
// tap, and its collider is more than one unit wide.
TEST_F(LandmarksTest, AreThereAndCanBeTouched)
{
    const struct
    {
        Environments environment;
        std::vector<const char*> names;
    } places[] = {
        { Environments::kWinter, { "Winter_House", "Winter_House2", "Winter_House3", "Winter_Train" } },
        { Environments::kPirate, { "Pirate_Ship" } },
        { Environments::kWildWest, { "Adventure_Tribe", "Waterfall" } },
    };
    for (const auto& place : places)
    {
        ASSERT_TRUE(player.TravelTo(place.environment));
        for (const char* name : place.names)
        {
            const TutorialObject* thing = TutorialSystem::GetTutorialObject(name);
            // Ends the test, since the next lines go through the pointer. The two checks after it
            // only note their failure, and the other landmarks still get their turn.
            ASSERT_TRUE(thing) << name;
            EXPECT_TRUE(thing->Get<ActivateOnTap>()) << name;
            EXPECT_GT(thing->Get<ModularInputHandler>()->colliderSize().x, 1) << name;
        }
    }
}
