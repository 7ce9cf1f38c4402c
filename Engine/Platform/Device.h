// Device.h
// The system around the game: its language, and other programs.
#pragma once

#include <string>
#include <vector>

namespace Device
{
std::string Locale();                                       // "de_AT"; empty when the system names no country's language

// Only http and https addresses. False when nothing can open them.
bool OpenLink(const std::string& address);

// Runs beside the game; nobody waits for it. The arguments reach the program as they are, never through a shell.
bool StartProgram(const std::vector<std::string>& arguments);
}
