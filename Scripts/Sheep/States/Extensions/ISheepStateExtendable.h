// ISheepStateExtendable.h
// A state to which environments can add something. It calls BeginState and EndState of this base from its own,
// and UpdateExtension once a frame.
//
// An extension registers itself in its own source file:
//     static const StateExtensionAttribute<StateRoll, StateExtensionRollWinter> inWinter(Environments::kWinter);
#pragma once

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Sheep/States/Extensions/StateExtension.h"
#include "Scripts/Sheep/States/ISheepState.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <memory>

template <class State> class ISheepStateExtendable : public ISheepState
{
public:
    void BeginState(ISheepState*) override
    {
        mExtension = MakeExtension();
        if (!mExtension)
            return;
        mExtension->Init(static_cast<State&>(*this));
        mExtension->BeginState();
    }
    void EndState(ISheepState*) override
    {
        if (mExtension)
            mExtension->EndState();
    }

protected:
    bool UpdateExtension() { return mExtension && mExtension->Update(); }       // true: the state is to end

private:
    template <class, class> friend class StateExtensionAttribute;

    struct Possible
    {
        Environments environment;
        std::unique_ptr<StateExtension<State>> (*make)();
    };
    static std::vector<Possible>& Extensions()
    {
        static std::vector<Possible> extensions;
        return extensions;
    }
    static std::unique_ptr<StateExtension<State>> MakeExtension()
    {
        const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
        if (!environments || environments->IsChanging())        // on the way there's nothing of either place
            return nullptr;
        for (const Possible& possible : Extensions())
            if (possible.environment == environments->CurrentEnvironment())
                return possible.make();
        return nullptr;
    }

    std::unique_ptr<StateExtension<State>> mExtension;
};

template <class State, class Extension> class StateExtensionAttribute
{
public:
    explicit StateExtensionAttribute(Environments environment)
    {
        ISheepStateExtendable<State>::Extensions().push_back(
            { environment, []() -> std::unique_ptr<StateExtension<State>> { return std::make_unique<Extension>(); } });
    }
};
