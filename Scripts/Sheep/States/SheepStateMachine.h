// SheepStateMachine.h
// Holds the one thing that a sheep does right now. There is no table of transitions: whoever wants something of
// the sheep forces a state, and a state that has finished gives way to StateIdle, unless somebody chained the
// next one to its success or failure.
//
//     machine.Force<StateMove>([&](StateMove& move) { move.SetTarget(place); });
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/ObjectPool/IResetable.h"

class FlockSheep;
class ISheepState;
class InputHandler;
class SheepMover;

class SheepStateMachine : public Behaviour, public IResetable
{
public:
    // A state that was added to the sheep and filled in. A dying sheep takes none: it is destroyed then.
    void ForceState(ISheepState* state);
    template <class State, class FillIn> void Force(const FillIn& fillIn)
    {
        State* state = object()->template Add<State>();
        fillIn(*state);
        ForceState(state);
    }
    template <class State> void Force()
    {
        ForceState(object()->template Add<State>());
    }
    void ReplaceState(ISheepState* newState);
    void EndState();                                    // whoever listens to its end may force the next one

    // An item that was used on the sheep, and paid, takes effect as soon as its state allows items.
    using UseItem = std::function<void(InputHandler*)>;
    void UseItemLater(UseItem use) { mWaitingItems.push_back(std::move(use)); }

    ISheepState* GetCurrentState() const { return mState; }
    template <class State> bool Is() const { return dynamic_cast<const State*>(mState.get()) != nullptr; }     // or a kind of it

    void SheepDies() { mSheepDying = true; }            // from now on the state stays
    bool IsSheepDying() const { return mSheepDying; }

    void Reset() override;

    Event<> OnStateChanged;

protected:
    void Created() override;
    void Start() override;

private:
    static const ComponentClass<SheepStateMachine> registered;

    void UseWaitingItems();

    Ref<ISheepState> mState;
    Ref<SheepMover> mSheepMover;
    Ref<FlockSheep> mFlockSheep;
    bool mSheepDying = false;
    std::vector<UseItem> mWaitingItems;
};
