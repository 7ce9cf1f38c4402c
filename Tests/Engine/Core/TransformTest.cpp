/*
 * Checks how a transform follows its ancestors: conversion between world and local positions, the
 * flag for changes further up the tree, and what a new parent leaves untouched. Each test builds a
 * small tree and reads the answers straight back, with no engine step between.
 */
#include "Tests/Engine/Core/TestScene.h"

namespace
{
class Transforms : public EngineTest
{
};
}

TEST_F(Transforms, WorldAndLocalAgreeUnderMirroredAndFlattenedParents)
{
    SceneObject* parent = SceneObject::Create("Parent");
    SceneObject* child = SceneObject::Create("Child", parent);
    parent->transform()->setLocalPosition({ 10, 0, 0 });
    parent->transform()->setLocalRotation(Quaternion::Euler(0, 0, 90));
    parent->transform()->setLocalScale({ -2, 1, 1 });
    child->transform()->setLocalPosition({ 1, 0, 0 });
    // Scale comes first, then rotation, then the offset: (1, 0, 0) becomes (-2, 0, 0), a quarter
    // turn about z makes that (0, -2, 0), and the parent's 10 is added.
    EXPECT_EQ(child->transform()->position(), Vector3(10, -2, 0));
    EXPECT_LT(child->transform()->worldScale().x, 0);
    child->transform()->setPosition({ 3, 4, 5 });
    EXPECT_EQ(child->transform()->position(), Vector3(3, 4, 5));

    parent->transform()->setLocalScale({ 0, 1, 1 });
    // A scale of 0 cannot be divided away, so x must come out as 0 and y must stay finite.
    const Vector3 local = child->transform()->parent()->InversePoint({ 3, 4, 5 });
    EXPECT_EQ(local.x, 0);
    EXPECT_TRUE(std::isfinite(local.y));
}

TEST_F(Transforms, ChangesOfAncestorsAreSeen)
{
    SceneObject* parent = SceneObject::Create("Parent");
    SceneObject* child = SceneObject::Create("Child", SceneObject::Create("Middle", parent));
    // Clears the flag, whatever building the tree has left in it.
    child->transform()->TakeChanged();
    EXPECT_FALSE(child->transform()->TakeChanged());
    parent->transform()->setLocalPosition({ 1, 0, 0 });
    EXPECT_TRUE(child->transform()->TakeChanged());
    EXPECT_FALSE(child->transform()->TakeChanged());
}

TEST_F(Transforms, ANewParentKeepsTheWorldPoseOrTheLocalNumbers)
{
    SceneObject* parent = SceneObject::Create("Parent");
    parent->transform()->setLocalPosition({ 5, 0, 0 });
    parent->transform()->setLocalScale({ 2, 2, 2 });
    for (const Keep keep : { Keep::World, Keep::Local })
    {
        SceneObject* child = SceneObject::Create("Child");
        child->transform()->setLocalPosition({ 1, 2, 3 });
        child->SetParent(parent, keep);
        EXPECT_EQ(keep == Keep::World ? child->transform()->position() : child->transform()->localPosition(), Vector3(1, 2, 3));
        // Under a parent of scale 2, a child keeps its world size of 1 only with 0.5 of its own.
        EXPECT_EQ(child->transform()->localScale(), keep == Keep::World ? Vector3(0.5f, 0.5f, 0.5f) : Vector3::one());
    }
}
