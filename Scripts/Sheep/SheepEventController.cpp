/*
 * Turns an event's name into a call of the event member of that name. The collision event carries
 * contacts and is raised separately; the others take no arguments and are looked up in a table.
 */
#include "Scripts/Sheep/SheepEventController.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Sheep/CollisionInformation.h"

#include <stdexcept>

const ComponentClass<SheepEventController> SheepEventController::registered = ComponentClass<SheepEventController>("SheepEventController");

void SheepEventController::Throw(std::string_view eventName)
{
    // With an empty list even the collision event can be raised without contacts.
    Throw(eventName, {});
}

void SheepEventController::Throw(std::string_view eventName, const Contacts& contacts)
{
    if (eventName == "OnCollisionUpdate")
        return OnCollisionUpdate(contacts);

    using Self = SheepEventController;
    // Only events without arguments fit this type; a new one needs a row here, or its name ends in
    // the exception below.
    static constexpr std::pair<std::string_view, Event<> Self::*> events[] = {
        { "OnSheepTapped", &Self::OnSheepTapped },
        { "OnGamePadHighlighted", &Self::OnGamePadHighlighted },
        { "OnGamePadSelected", &Self::OnGamePadSelected },
        { "OnSheepInputUpdate", &Self::OnSheepInputUpdate },
        { "OnSheepRolling", &Self::OnSheepRolling },
        { "OnSheepFalling", &Self::OnSheepFalling },
        { "OnSheepDied", &Self::OnSheepDied },
        { "OnSheepFlashed", &Self::OnSheepFlashed },
    };
    for (const auto& [name, event] : events)
        if (name == eventName)
            return (this->*event)();
    throw std::invalid_argument("Unsupported event has been Thrown: " + std::string(eventName));
}
