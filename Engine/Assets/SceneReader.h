// SceneReader.h
// Scenes come from Assets/Scenes/, one file each.
#pragma once

#include <string>
#include <vector>

class SceneObject;

namespace SceneReader
{
// Builds the scene's objects without running any hook. False with an error when there is no such scene or its
// file is broken; a mistake inside is reported and the rest still stands.
bool Read(const std::string& name, std::vector<SceneObject*>& roots, std::string& error);
}
