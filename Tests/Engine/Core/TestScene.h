// TestScene.h
// Starts the engine without a window for one test, and ends it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/ClassData.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"

#include <gtest/gtest.h>

// Sets what designers set.
template <class V> void SetField(Component* component, const std::string& name, V value)
{
    for (const FieldData* field : component->classInfo().Fields())
        if (field->name == name)
            *static_cast<V*>(field->In(component)) = value;
}

class EngineTest : public testing::Test
{
protected:
    EngineTest()
    {
        Engine::Start({ .window = false, .sound = false });
        Time::SetSource([] { return 0.0; });            // only steps move the clocks, however busy the machine is
    }
    ~EngineTest() override
    {
        Engine::Stop();
        Time::SetSource(nullptr);
    }

    static void Steps(int frames, double seconds = 0.1)
    {
        for (int i = 0; i < frames; ++i)
            Engine::Step(seconds);
    }
};
