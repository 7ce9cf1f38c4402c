// Reminders.h
// Messages that the desktop shows while the game is closed. Each is a timer of the user's service manager, which forgets
// it when it has rung, when the user signs out, or when the game takes it back. None rings when the game has been removed.
#pragma once

#include "Engine/Core/Date.h"

#include <string>

namespace Reminders
{
bool ArePossible();                                         // there is such a manager, and something that shows messages
void Add(const std::string& title, const std::string& message, Date due);
void RemoveAll();                                           // also those of earlier starts
}
