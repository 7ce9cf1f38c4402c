// Ghost.h
// Haunts the wild west. First it is seen at night only, for whoever brings a camera; later it stays until it is freed.
#pragma once

#include "Scripts/Tutorial/TutorialObject.h"

class Ghost : public TutorialObject
{
public:
    void Init();                                            // as far as the story is
    void ShowGhost();
    void HideGhost();                                       // it flies away

protected:
    void Start() override;

private:
    static const ComponentClass<Ghost> registered;

    void SetBounce(bool active) const;
    void SetShadow(bool visible) const;
    Routine UpdateVisibility();
    Routine UpdateAnimations();
    Routine UpdateHeight();
    Routine FlyAway();

    RoutineHandle mVisibilityAction;
    RoutineHandle mAnimationAction;
    RoutineHandle mHeightAction;
    Ref<SceneObject> mGhostObject;                          // what is seen of it; set in the template
};
