// FlockInView.h
// A player whose only sheep has flown out of the picture thinks that it's lost.
#pragma once

class SceneObject;

namespace FlockInView
{
void Follow(const SceneObject& sheep);          // the view goes after it, when there's no other
}
