// PastureTest.h
// A pasture without anything on it: its bounds, its hilly ground and a camera that sees all of it.
#pragma once

#include "Engine/Core/Log.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"
#include "Tests/Engine/Core/TestScene.h"

class PastureTest : public EngineTest
{
protected:
    PastureTest()
    {
        GlobalGameObjects::ResetAllGameObjects();
        SceneObject* world = SceneObject::Create("World");
        bounds = world->Add<WorldConstraints>();
        Logging::SetQuiet(true);                    // there are no templates of tufts
        ground = world->Add<WorldGenerator>();
        Logging::SetQuiet(false);
        SceneObject::Create("ShadowRoot")->setTag("ShadowRoot");
        SceneObject* eye = SceneObject::Create("Camera");
        eye->setTag("MainCamera");
        eye->transform()->setPosition({ 0, 5, -30 });
        camera = eye->Add<Camera>();
    }

    template <class T> static T* Put(const std::string& name, Vector3 position)
    {
        SceneObject* object = SceneObject::Create(name);
        object->transform()->setPosition(position);
        return object->Add<T>();
    }

    Ref<WorldConstraints> bounds;
    Ref<WorldGenerator> ground;
    Ref<Camera> camera;
};
