/*
 * Asks the engine for each layer's number by name during static initialization; static
 * initializers in other files can't rely on these values being set yet.
 */
#include "Scripts/General/LayerID.h"

#include "Engine/Physics/Layers.h"

const int LayerID::Default = Layers::Number("Default");
const int LayerID::UI = Layers::Number("UI");
const int LayerID::RaycastOnly = Layers::Number("RaycastOnly");
const int LayerID::ExcludeFromScreenshot = Layers::Number("ExcludeFromScreenshot");
const int LayerID::ColorZone = Layers::Number("ColorZone");
const int LayerID::Terrain = Layers::Number("Terrain");
const int LayerID::CollisionObject3D = Layers::Number("CollisionObject3D");
