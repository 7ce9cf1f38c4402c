/*
 * Starts the animator's clip part of the way through and lets it run on unscaled time while the
 * game is in the menu.
 */
#include "Scripts/World/Train.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"

const ComponentClass<Train> Train::registered = ComponentClass<Train>("Train")
    .Field("animationName", &Train::animationName)
    .Field("normalizedTime", &Train::normalizedTime);

void Train::Start()
{
    if (auto* body = Get<Animator>())
        body->Play(animationName, 0, normalizedTime);
    if (StateHandler* game = GlobalGameObjects::StateHandler())
    {
        game->OnStateChanged.Add(this, &Train::OnStateChanged);
        // Called once by hand, because the train may start long after the last change and would
        // otherwise wait for the next one.
        OnStateChanged(game->GetLastState(), game->GetState());
    }
}

void Train::Destroyed()
{
    if (StateHandler* game = GlobalGameObjects::StateHandler())
        game->OnStateChanged.Remove(this, &Train::OnStateChanged);
}

void Train::OnStateChanged(StateHandler::State, StateHandler::State current)
{
    using State = StateHandler::State;
    auto* body = Get<Animator>();
    // Other states leave the clock as it was.
    if (body && (current == State::Game || current == State::Transition || current == State::Menu))
        body->setUnscaledTime(current == State::Menu);
}
