// StateSexChange.h
// A beam of light lifts the sheep up. What falls back to the pasture is a ram that was a ewe, or the other way round.
#pragma once

#include "Engine/Maths/Color.h"
#include "Scripts/SaveGame/ISaveGameObserver.h"
#include "Scripts/Sheep/States/ISheepState.h"

class ResurrectionBeam;
class SheepMover;

class StateSexChange : public ISheepState, public ISaveGameObserver
{
public:
    static void PlayLifted(BaseAnimationController& sheep);     // something carries it up

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType) const override { return mFinished; }
    void PreSaveGame(SaveGameManager::SaveEventType) override { TakeOtherSex(); }       // the beam isn't saved, and was paid for

private:
    static const ComponentClass<StateSexChange> registered;

    void CallBeam();
    Routine MoveOn();
    void ChangeSex();
    void TakeOtherSex();
    Routine ChangeColor(Color oldColor, Color newColor);        // of the beam

    Ref<SheepMover> mSheepMover;
    Ref<ResurrectionBeam> mBeam;
    bool mHasOtherSex = false;
    bool mFinished = false;
};
