// ChallengeBalloon.h
// The balloon of a challenge that runs: it shows how much is done, and a tap tells what the task was. When it's solved,
// the balloon pays.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/Balloons/BalloonModule.h"

#include <memory>

class Challenge;
class TextBox;

class ChallengeBalloon : public BalloonModule
{
public:
    virtual void InitData(const std::shared_ptr<Challenge>& challenge);
    bool HasChallenge() const { return mChallenge != nullptr; }
    void OnProgress(float absoluteProgress);                    // 1: solved
    void DestroyBallon(bool success) override;

protected:
    void OnLoad(const AttributeKinds& kinds) override;
    void ShowPopup(Vector2 screenPosition) override;
    virtual void PayReward(Vector3 position);

    std::shared_ptr<Challenge> mChallenge;

private:
    static const ComponentClass<ChallengeBalloon> registered;

    Ref<SceneObject> checkMark;                                 // set in the template
    Ref<TextBox> mProgress;
};
