// SheepNeedHandler.h
// Shows what a sheep wishes for when the player asks it with a long press. If it gets just that later, it is happy.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/Sheep/Needs/SheepNeedSolution.h"

#include <optional>

class FlockSheep;
class ThoughtBubble;

class SheepNeedHandler : public Behaviour, public IPoolable
{
public:
    static constexpr float MOOD_INCREASE_PER_SOLVED_NEED = 25;
    static constexpr float PLAY_INCREASE_PER_SOLVED_PLAY_NEED = 25;

    void DisplayMostUrgentNeed();                       // nothing while a wish is shown
    void OnNeedSolved(SheepNeedSolution::Solution solution);        // the sheep got it, wished for or not
    const std::optional<SheepNeedSolution>& currentNeed() const { return mCurrentNeed; }
    bool IsShowingWish() const { return static_cast<bool>(mThoughtBubble); }
    const ThoughtBubble* thoughtBubble() const { return mThoughtBubble; }       // with the wish

    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void Created() override;
    void Disabled() override;

private:
    static const ComponentClass<SheepNeedHandler> registered;

    bool IsStillWished() const;
    Sprite* PictureOfWish() const;
    void CreateThoughtBubble(Sprite* sprite);
    Routine ShowThoughtBubble();
    void CloseThoughtBubble();
    void OnCurrentNeedSolved();

    Ref<FlockSheep> mFlockSheep;
    Ref<SceneObject> mSheepHead;                        // what the bubble floats above
    Ref<ThoughtBubble> mThoughtBubble;
    std::optional<SheepNeedSolution> mCurrentNeed;      // the last one shown, until it is fulfilled
};
