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

bool HasProgram(const std::string& name);                   // where the system looks for programs

// Runs beside the game, and on when that ends; nobody waits for it. The arguments reach the program as they are, never through a shell.
bool StartProgram(const std::vector<std::string>& arguments);
}
