// SheepSuccessor.h
// A sheep of the other age takes the place of one: of a lamb that has grown up, and of whoever drank from the fountain
// of youth.
#pragma once

class SceneObject;

struct SheepSuccessor
{
    // It stands just behind the old one in a cloud of sparks, and has its name, its looks, its needs and its age. What it
    // does first is for the caller to say, who also ends the old one. None when the pool has no sheep.
    static SceneObject* Spawn(const SceneObject& old);
};
