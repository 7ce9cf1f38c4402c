// PictureTest.h
// Starts the engine with a small window that needs no display, and a camera that sees 2 x 2 units of it.
#pragma once

#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"

#include <gtest/gtest.h>

// Lets a test build a scene, run a frame and compare pixels. Positions passed to Shown and At are
// in units from the middle, from -1 up to but not including 1, since 1 itself would fall just past
// the last pixel.
class PictureTest : public testing::Test
{
protected:
    PictureTest()
    {
        // SDL reads this when its video part starts, so it must be set before the engine starts.
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        Engine::Start({ .width = 64, .height = 64, .sound = false });
        camera = SceneObject::Create("Camera")->Add<Camera>();
        camera->setOrthographic(true);
        // Half the height of the view, so 64 pixels show 2 units and one unit is 32 pixels.
        camera->setSize(1);
        camera->setNearPlane(-20);
        camera->setFarPlane(20);
    }
    ~PictureTest() override { Engine::Stop(); }

    void SetUp() override
    {
        // Skipping in SetUp keeps the test's body from running.
        if (!Graphics::HasContext())
            GTEST_SKIP() << "no OpenGL here";
    }

    // A square of 1 x 1 units around the middle.
    static MeshRenderer* Square(Material* material, Vector3 position = {}, Color color = {})
    {
        SceneObject* object = SceneObject::Create("Square");
        object->transform()->setPosition(position);
        // The colours are written into a copy, so other users of the quad keep theirs.
        Mesh* mesh = Mesh::Quad()->Clone();
        mesh->colors.assign(4, color);
        object->Add<MeshFilter>()->setSharedMesh(mesh);
        auto* renderer = object->Add<MeshRenderer>();
        renderer->setSharedMaterial(material);
        return renderer;
    }

    static Color At(const Image& image, float x, float y)
    {
        return image.GetPixel(static_cast<int>((x + 1) / 2 * static_cast<float>(image.width())), static_cast<int>((y + 1) / 2 * static_cast<float>(image.height())));
    }
    // In units from the middle.
    static Color Shown(float x = 0, float y = 0)
    {
        // Each call runs a frame first, so changes made just before it are in the picture.
        Engine::Step(0.1);
        return At(Graphics::ReadWindow(), x, y);
    }
    static void ExpectColor(Color shown, Color wanted, const std::string& what)
    {
        for (const auto& [a, b] : { std::pair(shown.r, wanted.r), std::pair(shown.g, wanted.g), std::pair(shown.b, wanted.b) })
            EXPECT_NEAR(a, b, 0.012f) << what << ": " << shown.r << " " << shown.g << " " << shown.b;
    }

    Camera* camera;
};
