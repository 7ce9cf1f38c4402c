// SheepEventController.h
// What happens to one sheep, told by name to whichever of its components wants to know.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"

#include <string_view>
#include <vector>

class CollisionInformation;

class SheepEventController : public Behaviour
{
public:
    using Contacts = std::vector<CollisionInformation>;

    Event<> OnSheepTapped;                              // a touch on it begins
    Event<> OnGamePadHighlighted;
    Event<> OnGamePadSelected;
    Event<const Contacts&> OnCollisionUpdate;           // what it touches, after each frame in which it touches something
    Event<> OnSheepInputUpdate;                         // a touch on it goes on
    Event<> OnSheepRolling;                             // in each frame of a roll
    Event<> OnSheepFalling;                             // in each frame of a fall
    Event<> OnSheepDied;
    Event<> OnSheepFlashed;

    // Raises the event of exactly that name; throws for any other name.
    void Throw(std::string_view eventName);
    void Throw(std::string_view eventName, const Contacts& contacts);

private:
    static const ComponentClass<SheepEventController> registered;
};
