// FlockInView.h
// A player whose only sheep has flown out of the picture thinks that it's lost.
#pragma once

class SceneObject;

namespace FlockInView
{
void Welcome();                                 // a newcomer comes from the menu: the view begins where the first sheep stands
void Touched(SceneObject& sheep);               // by the player
void Follow(const SceneObject& sheep);          // the view goes after the one that was touched last, when there's no other
}
