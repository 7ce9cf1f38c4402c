/*
 * Checks how the locator finds the living object of a kind and how a reset clears state between
 * runs. A lookup gives nothing until a matching component exists, keeps to the first one while
 * that lives, and moves on to the next after it is destroyed.
 */
#include "Scripts/General/GlobalGameObjects.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Tests/Engine/Core/TestScene.h"

namespace
{
class LocatorTest : public EngineTest
{
};

class SpecialStateHandler : public StateHandler
{
};
}

TEST_F(LocatorTest, FindsTheOneThatLivesNow)
{
    EXPECT_FALSE(GlobalGameObjects::StateHandler());
    // A subclass isn't taken for the StateHandler itself, and neither is one on an inactive
    // object.
    SceneObject::Create("Other kind")->Add<SpecialStateHandler>();
    SceneObject* inactive = SceneObject::Create("Asleep");
    inactive->setActive(false);
    inactive->Add<StateHandler>();
    EXPECT_FALSE(GlobalGameObjects::StateHandler());

    StateHandler* first = SceneObject::Create("First")->Add<StateHandler>();
    EXPECT_EQ(GlobalGameObjects::StateHandler(), first);
    StateHandler* second = SceneObject::Create("Second")->Add<StateHandler>();
    EXPECT_EQ(GlobalGameObjects::StateHandler(), first);
    DestroyNow(first->object());
    EXPECT_EQ(GlobalGameObjects::StateHandler(), second);
}

TEST_F(LocatorTest, FindsTheInterfaceCameraByItsTag)
{
    EXPECT_FALSE(GlobalGameObjects::UICamera());
    SceneObject::Create("Game")->Add<Camera>();
    SceneObject* interface = SceneObject::Create("Interface");
    interface->setTag("UI_Camera");
    Camera* camera = interface->Add<Camera>();
    EXPECT_EQ(GlobalGameObjects::UICamera(), camera);
}

TEST_F(LocatorTest, ForgetsTheStateOfTheLastRunInAFixedOrder)
{
    static std::string calls;
    // The later hook is registered first, so "early late " can only come from sorting by Order.
    static const ResetHook late(ResetHook::Order::kOthers, [] { calls += "late "; });
    static const ResetHook early(ResetHook::Order::kConfig, [] { calls += "early "; });
    TimeScaleHandler::RequestStop();
    // The string is static and may hold text from an earlier reset.
    calls.clear();
    GlobalGameObjects::ResetAllGameObjects();
    EXPECT_EQ(calls, "early late ");
    EXPECT_FALSE(TimeScaleHandler::IsPaused());
}
