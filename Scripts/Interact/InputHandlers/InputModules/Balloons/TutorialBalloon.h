// TutorialBalloon.h
// Goes with a step of a tutorial: it shows how much is done, and a tap shows again how it's done.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/Balloons/BalloonModule.h"

class TutorialBalloon : public BalloonModule
{
public:
    void InitData(const std::string& identifier, const std::string& description, const std::string& animation, int xp);
    void OnProgress(float absoluteProgress);                    // 1: the step is done
    void DestroyBallon(bool success) override;

protected:
    void OnLoad(const AttributeKinds& kinds) override;
    void ShowPopup(Vector2 screenPosition) override;
    bool UpdatePositionOnDestroy() const override { return true; }

private:
    static const ComponentClass<TutorialBalloon> registered;

    std::string mDescription;                                   // a key. These three are saved
    std::string mAnimation;
    int mXp = 0;
    Ref<SceneObject> icon;                                      // shown when it's done; set in the template
};
