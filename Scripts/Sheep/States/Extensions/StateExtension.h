// StateExtension.h
// What an environment adds to a state: in winter a rolling sheep gathers snow. It lives as long as the state.
#pragma once

template <class State> class StateExtension
{
public:
    virtual ~StateExtension() = default;

    void Init(State& state) { mState = &state; }
    virtual void BeginState() {}
    virtual void EndState() {}
    virtual bool Update() { return false; }             // true: the state is to end

protected:
    State* mState = nullptr;
};
