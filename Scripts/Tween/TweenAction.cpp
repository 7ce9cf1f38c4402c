#include "Scripts/Tween/TweenAction.h"

void TweenAction::Perform()
{
    mActionPerformed = true;            // first: the action itself may skip the tweens
    RunAction();
}

void TweenAction::Skip()
{
    if (!mActionPerformed)
        Perform();
}

Routine TweenAction::Run()
{
    const std::shared_ptr<Tween> self = weak_from_this().lock();
    Perform();
    co_return;
}
